#include "game_ui/maze_status/maze_status.h"

#include "api/connection/adjusted_time.h"
#include "api/records/character.h"
#include "api/records/maze.h"
#include "api/store/memory_db.h"
#include "assets/keys.h"
#include "base/log.h"
#include "base/text_format.h"
#include "game_ui/icons/student_icon.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/maze_status/maze_icons.h"
#include "game_ui/maze_status/recommended_students.h"
#include "game_ui/party_bonus/party_bonus.h"
#include "game_ui/services/maze_state_service.h"
#include "ui_framework/views.h"

namespace {

/// Relics side by side, one of which is told about.
struct RelicShelfView {
  std::vector<IconArgs> Icons;
  std::optional<IconArgs> Icon;  // of that one
  std::string Name = "--", Description;
  FIELDS(Icons, Icon, Name, Description)
};
class RelicShelf {
 public:
  void Show(list<one<MazeRelic>> next, i64 selected = 0) {
    relics = std::move(next);
    Select(selected);
  }
  void Select(i64 place) {
    RelicShelfView shelf{.Icons = IconsOf(relics)};
    if (place >= 0 && place < std::ssize(relics)) {
      auto& relic = relics[static_cast<std::size_t>(place)];
      shelf.Icon = shelf.Icons[static_cast<std::size_t>(place)];
      shelf.Icons[static_cast<std::size_t>(place)].OverlayArgs.Flags = IconOverlayFlags::Select;
      if (!relic->Name.empty()) shelf.Name = relic->Name;
      shelf.Description = relic->Description;
    }
    View = std::move(shelf);
  }
  Property<RelicShelfView> View;
  ACTIONS(Select)

 private:
  list<one<MazeRelic>> relics;
};

struct SearchStatusView {
  std::string Area, ProgressText, Ore, OrePicture;
  std::vector<MazeMemberView> Characters;
  std::vector<IconArgs> Memories, Recommended;
  FIELDS(Area, ProgressText, Ore, OrePicture, Characters, Memories, Recommended)
};

class SearchStatusController : public ModalController<> {
  IMemoryDB& db = Given();
  IAdjustedTime& time = Given();
  IGameNavigator& navigator = Given();
  IIconDetailNavigator& details = Given();
  IMazeStateService& maze = Given();

 public:
  /// Only the phases in which the player chooses tell of all this.
  bool Show(const MazeSearchStatusArgs&) {
    Frame = ClosingFrame("探索状況");
    auto state = *maze.State;
    bool isKnown = state && state->PhaseData.Visit<RouteSelectionPhaseData, RelicSelectionPhaseData, ShopPhaseData,
                                                   HelpOptionPhaseData, HelpDecisionPhaseData>(
                                [&](auto& phase) { ShowRun(*state, phase); });
    if (!isKnown) Log::Warning("there is no search to tell about");
    return isKnown;
  }

  Task<> OpenOre() { return OpenOreDetail(details); }
  /// What it brings to have those along whom the maze favours.
  Task<> OpenBonus() {
    PartyBonusArgs bonus{.MazeMasterId = maze.MazeMasterId(), .CharacterMasterIds = walkers};
    co_await Open(navigator, std::move(bonus), IGameNavigator::DoNotCloseExisting);
  }

  Property<SearchStatusView> Model;
  RelicShelf Relics;
  FIELDS_OF(ModalController, Model, Relics)
  ACTIONS_OF(ModalController, OpenOre, OpenBonus)

 private:
  template <class Phase>
  void ShowRun(const MazeState& state, const Phase& phase) {
    constexpr std::size_t LeastMemories = GameConst::PartyMemoryMaxCount;
    auto& progress = phase.Progress;
    SearchStatusView status{
        .Area = state.MazeLevelMasterId
                    ? "エリア" + std::to_string(db.MazeLevelsMaster[*state.MazeLevelMasterId]->LevelNumber)
                    : "",
        .ProgressText =
            "<size=50>" + std::to_string(progress->CurrentStep) + "</size>/" + std::to_string(progress->TotalSteps),
        .Ore = ToUiString(state.OreAmount),
        .OrePicture = AcquireOreIconKey(),
        .Characters = PlacesOf(phase.Characters),
        .Recommended = RecommendedStudents(db, maze.MazeMasterId(), time.Now()).CharacterIcons};
    walkers.clear();
    for (auto& character : phase.Characters) walkers.push_back(character->CharacterMasterId);
    auto memories = phase.Memories;
    std::ranges::stable_sort(memories, {}, [](auto& memory) { return *memory->Position; });
    status.Memories = IconsOf(db, memories);
    while (status.Memories.size() < LeastMemories) {
      status.Memories.push_back({.MainArgs = IconEmptyArgs{.EmptyType = IconEmptyTypes::Blank}});
    }
    Model = std::move(status);
    Relics.Show(phase.Relics);
  }
  std::vector<i64> walkers;
};

struct RelicResultView {
  struct Relic {
    IconArgs Icon;
    std::string Name;
    FIELDS(Icon, Name)
  };
  std::vector<Relic> Received, Lost;
  FIELDS(Received, Lost)
};
class RelicResultController : public ModalController<> {
 public:
  void Show(const MazeEventRelicResultArgs& args) {
    Frame = ClosingFrame("レリック");
    Model = RelicResultView{.Received = Named(args.ReceivedRelics), .Lost = Named(args.LostRelics)};
  }
  Property<RelicResultView> Model;
  FIELDS_OF(ModalController, Model)

 private:
  static std::vector<RelicResultView::Relic> Named(const list<one<MazeRelic>>& relics) {
    std::vector<RelicResultView::Relic> named;
    for (auto& relic : relics) named.push_back({IconOfRelic(*relic), relic->Name});
    return named;
  }
};

class RelicDetailsController : public ModalController<> {
 public:
  void Show(const RelicDetailsArgs& args) {
    Frame = ClosingFrame("レリック詳細");
    Relics.Show(args.Relics, args.Position);
  }
  RelicShelf Relics;
  FIELDS_OF(ModalController, Relics)
};

/// Icons that only show who was there.
class MazeIconsController : public ModalController<> {
 public:
  Property<std::vector<IconArgs>> Icons;
  FIELDS_OF(ModalController, Icons)
};

class CharacterDetailsController : public MazeIconsController {
  IMemoryDB& db = Given();

 public:
  /// The player's own students are as they are now, others as they begin.
  void Show(const MazeCharacterDetailsArgs& args) {
    Frame = ClosingFrame("使用キャラ詳細");
    std::vector<IconArgs> icons;
    for (auto& character : args.Characters) {
      ref<CharacterMaster> master = character->CharacterMasterId;
      auto own = character->CharacterId ? db.Characters[*character->CharacterId] : nullptr;
      icons.push_back(IconWithoutRole(*master, {.CharacterRarity = own->CharacterRarity, .Level = character->Level}));
    }
    Icons = std::move(icons);
  }
};

class MemoryDetailsController : public MazeIconsController {
  IMemoryDB& db = Given();

 public:
  void Show(const MazeMemoryDetailsArgs& args) {
    Frame = ClosingFrame("使用メモリー詳細");
    Icons = IconsOf(db, args.Memories);
  }
};

}  // namespace

void RegisterMazeStatus(Scope& root) {
  AddWindow<SearchStatusController, MazeSearchStatusArgs>(root, "game_ui/maze_status/MazeSearchStatusWindow.qml");
  AddWindow<RelicResultController, MazeEventRelicResultArgs>(root,
                                                             "game_ui/maze_status/MazeEventRelicResultWindow.qml");
  AddWindow<RelicDetailsController, RelicDetailsArgs>(root, "game_ui/maze_status/RelicDetailsWindow.qml");
  AddWindow<CharacterDetailsController, MazeCharacterDetailsArgs>(root, "game_ui/maze_status/MazeIconsWindow.qml");
  AddWindow<MemoryDetailsController, MazeMemoryDetailsArgs>(root, "game_ui/maze_status/MazeIconsWindow.qml");
}
