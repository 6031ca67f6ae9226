/*
 * Shows part of a simulation course and sends the player into its next stage. Show settles the
 * type, reads how far the course is cleared and publishes a window of at most six stages in
 * Course. Select takes a place within that window, not within the whole course, and checks
 * maintenance, status and party before it moves to the quest preparation. It uses the type and
 * background key that Show stored, so Show has to run first; until then the list is empty and
 * Select returns at once.
 */
#include <algorithm>

#include "api/records/by_name.h"
#include "api/records/item.h"
#include "api/records/party.h"
#include "api/records/quest.h"
#include "api/store/memory_db.h"
#include "assets/textures.h"
#include "game_ui/flows/closed_features.h"
#include "game_ui/icons/icon_args_from_thing.h"
#include "game_ui/item_detail/item_detail.h"
#include "game_ui/kit/notices.h"
#include "game_ui/page/page.h"
#include "game_ui/quest_preparation/quest_preparation.h"
#include "game_ui/services/location_service.h"
#include "game_ui/simulation/simulation_parts.h"
#include "game_ui/simulation/simulation_rules.h"

namespace {

ENUMERATION(SimulateStageStatusTypes, None, Clear, Now, Next)
struct SimulateStage {
  i64 QuestMasterId{};
  ByName<SimulateStageStatusTypes> Status{};
  std::string StageText, Picture;
  std::optional<IconArgs> Reward;  // gems for those who are here for the first time
  FIELDS(QuestMasterId, Status, StageText, Picture, Reward)
};
struct SimulateCourse {
  std::string Name, AttributePicture;
  std::vector<SimulateStage> Stages;
  int Reached{};  // stages that the line leads to
  FIELDS(Name, AttributePicture, Stages, Reached)
};

class StageSelectionController : public PageController {
  IFunctionBlocker& functions = Given();
  IIconArgsFromThing& icons = Given();
  ILocationService& locations = Given();

 public:
  void Show(SimulateStageSelectionArgs& args) {
    using enum HeaderFlags;
    // None has no row in SeriesOf, which would throw when Select asks for it, so it becomes All
    // here.
    type = args.SimulateType == SimulateTypes::None ? SimulateTypes::All : args.SimulateType;
    auto course = SimulationOf(db, type);
    scenery = AcquireAdventureBackgroundAssetKey(course->LocationMasterId->AssetId);
    Stand({.Music = music.GetBgmArgs(BgmTypes::BravePreBattle1),
           .Background = Scenery(scenery),
           .Header = HeaderArgs{.EnableFlags = Title | Money | Gem | Menu,
                                .TitleText = "バトルシミュレート",
                                .GameGuideType = GameGuideTypes::BattleSimulation}});
    SimulateCourse view{.Name = course->Name,
                        .AttributePicture = course->Attribute ? LoadAttributeTexture(*course->Attribute) : ""};
    auto nodes = db.LocationNodesMaster.GetByLocationMasterId[course->LocationMasterId];
    auto cleared = db.Locations.Naming(course->LocationMasterId).First()->ClearedSequence;
    // The index of the first stage that isn't cleared. With 10 stages and 3 cleared it finds
    // sequence 4 at index 3, and the window runs from 3 up to, but not including, 9. With all 10
    // cleared nothing matches, so next is 10 and the window runs from 4 to 10. This counts on
    // nodes in the order of Sequence.
    auto next = std::ranges::find(nodes, cleared + 1, [](auto& node) { return node->Sequence; }) - nodes.begin();
    auto [from, to] = StagesAround(static_cast<std::size_t>(next), nodes.size());
    for (auto i = from; i < to; ++i) {
      view.Stages.push_back(StageOf(*nodes[i], cleared));
      // Counts the stages in the window only, with the open one included: 1 when 3 of 10 are
      // cleared, 6 when all 10 are.
      if (nodes[i]->Sequence <= cleared + 1) ++view.Reached;
    }
    Course = std::move(view);
  }

  Task<> Select(std::size_t place) {
    if (place >= Course->Stages.size()) co_return;
    // A copy, since Show may replace Course while the check below is awaited.
    auto stage = Course->Stages[place];
    constexpr auto Scope = IFunctionBlocker::FeatureMaintenanceScopes::Simulation;
    if (!co_await IsQuestStillOpen(navigator, functions, Scope)) co_return;
    if (stage.Status == SimulateStageStatusTypes::Clear) co_return toast.ThrowWarning("クリア済みのステージです");
    if (stage.Status == SimulateStageStatusTypes::Next)
      co_return toast.ThrowWarning("前のステージをクリアしていません");
    auto& series = SeriesOf(type);
    // Each course has a party type of its own, so a party kept for another course doesn't count.
    auto party = db.Parties.First([&](auto& party) { return party.Type == series.Party; });
    if (!party) co_return toast.ThrowWarning("このステージに出撃できる部隊がありません");
    // Where the next stage isn't open yet, the way back from the battle passes over this page.
    bool goesBack = locations.CanAceessSimulate(*SimulationOf(db, type)).CannotProceedToNextStage;
    // The background and music of this page go along, so that the scene stays the same. The
    // attribute is empty for the course open to everybody.
    co_await MoveTo(navigator, QuestPreparationArgs{.QuestMasterId = stage.QuestMasterId,
                                                    .PartyId = party->Id,
                                                    .SpecifiedAttribute = series.Attribute,
                                                    .WayBack = {.VictoryAdditionalMoveBackCount = goesBack},
                                                    .MoveFrom = JumpTypes::Simulation,
                                                    .BackgroundAssetKey = scenery,
                                                    .BgmType = BgmTypes::BravePreBattle1});
  }
  Task<> OpenReward() { return OpenItemDetailWindow(navigator, {.ThingType = ThingTypes::FreeGem}); }

  Property<SimulateCourse> Course;
  FIELDS(Course)
  ACTIONS(Select, OpenReward)

 private:
  SimulateStage StageOf(const LocationNodeMaster& node, i32 cleared) const {
    using enum SimulateStageStatusTypes;
    // With 3 stages cleared, sequence 3 is Clear, 4 is Now and 5 is Next.
    SimulateStage stage{.QuestMasterId = *node.QuestMasterId,
                        .Status = node.Sequence <= cleared       ? Clear
                                  : node.Sequence == cleared + 1 ? Now
                                                                 : Next,
                        .StageText = std::to_string(node.Sequence),
                        .Picture = node.AssetId.empty() ? "" : AcquireCharacterVerticalIllustAssetKey(node.AssetId)};
    auto package = node.QuestMasterId->FirstClearRewardPackageMasterId;
    // A quest without a first clear package looks up id 0. Where no free gem is found, Reward
    // stays empty; the status plays no part, so a cleared stage can have one too.
    auto gems = db.RewardsMaster.GetByRewardPackageMasterId[package ? i64(*package) : 0].First(
        [](auto& reward) { return reward.ThingType == ThingTypes::FreeGem; });
    if (gems) stage.Reward = icons.From(*gems).Args;
    return stage;
  }

  SimulateTypes type{};
  std::string scenery;
};

}  // namespace

void RegisterSimulationStages(Scope& root) {
  AddPage<StageSelectionController, SimulateStageSelectionArgs>(root, "game_ui/simulation/SimulateStageSelection.qml");
}
