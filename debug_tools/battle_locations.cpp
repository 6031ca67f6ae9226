/*
 * Lets a developer start a battle by narrowing down three lists: a category of locations, a
 * location in it, and a node with a quest. Each pick fills the next list from the master tables,
 * with the id in the row's Number as the link. Picking a node finds the player's party for that
 * kind of quest, asks the server for the battle and moves to it. The window is opened through its
 * args type, which the function at the end registers.
 */
#include "api/endpoints/debug.h"
#include "api/records/party.h"
#include "api/records/quest.h"
#include "debug_tools/debug_tools.h"
#include "debug_tools/searched_list.h"
#include "game_ui/kit/failure.h"
#include "game_ui/services/battles.h"
#include "game_ui/simulation/simulation_rules.h"
#include "ui_framework/views.h"

namespace {

std::string Numbered(i64 id, std::string_view name) { return fmt::format("{}:{}", id, name); }

class DebugBattleLocationListWindowController : public Controller<> {
  IApiClient& api = Given();
  IBattles& battles = Given();
  IMemoryDB& db = Given();
  IToastComponent& toast = Given();

 public:
  DebugBattleLocationListWindowController() {
    using Row = SearchedList::Row;
    // Taking the lambda itself by value puts its captures into the coroutine's frame, so they do
    // not depend on the stored lambda. The co_return is needed to make a coroutine of a body that
    // waits for nothing.
    Categories.Picked = [this](this auto, const Row& row) -> Task<> {
      ShowLocations(LocationTypes(row.Number));
      co_return;
    };
    Locations.Picked = [this](this auto, const Row& row) -> Task<> {
      ShowNodes(row.Number);
      co_return;
    };
    // No coroutine of its own: it returns the task of StartBattle, which gets the number by value.
    Nodes.Picked = [this](const Row& row) { return StartBattle(row.Number); };
    std::vector<Row> types;
    for (int type = 0; type <= int(LocationTypes::CircleBattleMockBattle); ++type) {
      auto name = name_of(LocationTypes(type));
      // Numbers without a named type come out empty or as digits and are left out, so gaps in the
      // enum make no rows.
      if (!name.empty() && !std::isdigit(name[0])) types.push_back({Numbered(type, name), type});
    }
    Categories.Set(std::move(types));
  }
  void Close() { ControllerBase::Close(); }

  SearchedList Categories, Locations, Nodes;
  FIELDS(Categories, Locations, Nodes)
  ACTIONS(Close)

 private:
  template <class Rows, class Is>
  static std::vector<SearchedList::Row> RowsOf(const Rows& all, Is is) {
    std::vector<SearchedList::Row> rows;
    for (auto row : all) {
      if (is(*row)) rows.push_back({Numbered(row->Id, row->Name), row->Id});
    }
    // Sorted by id, so the list does not depend on the order in which the table is walked.
    std::ranges::sort(rows, {}, &SearchedList::Row::Number);
    return rows;
  }
  void ShowLocations(LocationTypes type) {
    Locations.Set(RowsOf(db.LocationsMaster, [=](auto& location) { return location.Type == type; }));
    // The nodes shown belong to a location of the category just left, so they are cleared until a
    // new one is picked.
    Nodes.Set({});
  }
  void ShowNodes(i64 location) {
    // Nodes without a quest are left out, because StartBattle dereferences QuestMasterId.
    Nodes.Set(RowsOf(db.LocationNodesMaster,
                     [=](auto& node) { return node.LocationMasterId == location && node.QuestMasterId; }));
  }

  /// With the party that such quests are fought with.
  PartyTypes PartyFor(const LocationMaster& location) const {
    switch (location.Type) {
      case LocationTypes::Normal:
      case LocationTypes::Hard: return PartyTypes::MainQuest;
      case LocationTypes::Simulation: return PartyOfCourse(location);
      case LocationTypes::SchoolTactic: return PartyTypes::Tactic;
      case LocationTypes::EventQuestNormal:
      case LocationTypes::EventQuestHard: return PartyTypes::EventQuest;
      case LocationTypes::Challenge: return PartyTypes::Challenge;
      case LocationTypes::CircleBattleFirstHalf:
      case LocationTypes::CircleBattleSecondHalf:
      case LocationTypes::CircleBattleMockBattle: return PartyTypes::CircleBattle;
      default: return {};
    }
  }
  PartyTypes PartyOfCourse(const LocationMaster& location) const {
    auto course = db.SimulationsMaster.First([&](auto& row) { return row.LocationMasterId == location.Id; });
    // The location must have a row in SimulationsMaster. When its attribute maps to None, the
    // party of the All series is used.
    auto type = SimulateTypeOf(course->Attribute);
    return SeriesOf(type == SimulateTypes::None ? SimulateTypes::All : type).Party;
  }

  Task<> StartBattle(i64 id) {
    auto node = db.LocationNodesMaster[id];
    auto type = PartyFor(*node->LocationMasterId);
    auto party = db.Parties.First([=](auto& party) { return party.Type == type; });
    // The type is tested as well as the party: PartyFor gives the default type for locations it
    // does not know, and a stored party of that type must not be taken for a match.
    if (type == PartyTypes() || !party) co_return toast.ThrowWarning("このクエスト用のパーティがありません");
    auto fought = co_await api(PostApiDebugRetryBattle,
                               StartBattlePayload{.UPartyId = party->Id, .MQuestId = i64(*node->QuestMasterId)});
    if (HasFailed(toast, fought)) co_return;
    co_await battles.MoveToBattle(std::make_shared<BattleArguments>(
        BattleArguments{.Result = *fought, .WayBack = {.VictoryAdditionalMoveBackCount = -1}}));
  }
};

}  // namespace

void RegisterDebugBattles(Scope& root) {
  AddWindow<DebugBattleLocationListWindowController, DebugBattleLocationListArgs>(
      root, "debug_tools/DebugBattleLocationListWindow.qml");
}
