#include "game_ui/simulation/simulate.h"

#include <algorithm>

#include <fmt/format.h>

#include "api/connection/adjusted_time.h"
#include "api/records/quest.h"
#include "api/records/story.h"
#include "api/records/tutorial.h"
#include "api/store/memory_db.h"
#include "assets/textures.h"
#include "game_ui/kit/notices.h"
#include "game_ui/page/introduced.h"
#include "game_ui/page/new_day.h"
#include "game_ui/ranking/ranking.h"
#include "game_ui/services/location_service.h"
#include "game_ui/simulation/simulation_parts.h"
#include "game_ui/simulation/simulation_rules.h"
#include "game_ui/tutorial_guide/guide.h"

namespace {

/// The door to a course.
struct SimulateButton {
  SimulateTypes Type{};
  std::string Name, Picture, NextStageText, InactiveText;
  bool IsActive{};
  i32 Cleared{}, Stages{};
  FIELDS(Type, Name, Picture, NextStageText, InactiveText, IsActive, Cleared, Stages)
};

class SimulateController : public PageController {
  IAdjustedTime& time = Given();
  ILocationService& locations = Given();

 public:
  void Show() {
    using enum HeaderFlags;
    PageFrame frame{.Music = music.GetBgmArgs(BgmTypes::BravePreBattle1),
                    .Header = HeaderArgs{.EnableFlags = Title | Money | Gem | Menu | Footer,
                                         .TitleText = "バトルシミュレート",
                                         .Guide = HeaderTitleGuide{.PerformAt = GuidePerformanceAt::BattleSimulator,
                                                                   .UiModel = GuideUi()},
                                         .AtPresent = FooterButtonFlags::Quest,
                                         .EnabelButtonAtPresent = true,
                                         .GameGuideType = GameGuideTypes::BattleSimulation}};
    auto& scenery = SimulationOf(db, SimulateTypes::All)->LocationMasterId->AssetId;
    if (!scenery.empty()) frame.Background = Scenery(AcquireAdventureBackgroundAssetKey(scenery));
    Stand(std::move(frame));
    Refresh();
    newDay.Follow(Showing(), [this] { Refresh(); });  // each weekday has its courses
  }
  /// The story of how the simulations came about.
  opt<i64> Introduction() const {
    auto story = SimulationOf(db, SimulateTypes::All)->IntroductionEpisodeMasterId;
    return story && db.Episodes.Naming(*story).empty() ? opt<i64>(i64(*story)) : opt<i64>();
  }

  Task<> Select(std::size_t place) {
    if (place >= Buttons->size()) co_return;
    auto button = Buttons->at(place);
    if (!button.IsActive) co_return toast.ThrowWarning(button.InactiveText);
    co_await MoveTo(navigator, SimulateStageSelectionArgs{button.Type});
  }
  Task<> MoveToRanking() { return MoveTo(navigator, RankingArgs{}); }

  Property<std::vector<SimulateButton>> Buttons;
  FIELDS(Buttons)
  ACTIONS(Select, MoveToRanking)

 private:
  void Refresh() {
    std::vector<SimulateButton> buttons;
    for (auto course : db.SimulationsMaster) buttons.push_back(ButtonOf(*course));
    Buttons = std::move(buttons);
  }
  SimulateButton ButtonOf(const SimulationMaster& course) const {
    SimulateButton button{.Type = SimulateTypeOf(course.Attribute),
                          .Name = course.Name,
                          .Picture = course.Attribute ? LoadAttributeTexture(*course.Attribute) : ""};
    auto type = course.Attribute ? UnlockFunctionTypes::AttributeBattleSimulator : UnlockFunctionTypes::BattleSimulator;
    auto function = db.UnlockFunctionsMaster.First([&](auto& row) { return row.UnlockFunctionType == type; });
    if (!function || db.UnlockFunctions.Naming(function).empty()) {
      if (function) button.InactiveText = db.UnlockFunctionTriggersMaster.Naming(function).First()->Description;
      return button;
    }
    button.Stages = i32(db.LocationNodesMaster.GetByLocationMasterId[course.LocationMasterId].size());
    button.Cleared = db.Locations.Naming(course.LocationMasterId).First()->ClearedSequence;
    auto access = locations.CanAceessSimulate(course);
    auto open = access.DayOfWeekFlags;
    bool isClosedToday = open != DayOfWeekFlags::None && !Has(open, WeekdayOf(time.Now()));
    button.NextStageText = access.AllClear ? "-" : std::to_string(access.NextSequence);
    button.IsActive = !isClosedToday && (access.CanAccess || access.AllClear);
    if (isClosedToday) button.InactiveText = DayOfWeekText(open) + "曜日に解放されます";
    else if (!button.IsActive)
      button.InactiveText = fmt::format("他シミュレーションのステージ{}クリアで挑戦可能", access.MaxSequence);
    return button;
  }

  NewDay newDay;
};

struct SimulateComponent : Introduced<TellingPage, SimulateController, SimulateArgs> {
  Use<IGuideComponent> guide;

 private:
  Task<> Tell() override {
    if (co_await BeginsWithStory()) co_return;
    guide->PerformIfRequired(GuidePerformanceAt::BattleSimulator, GuideUi()).Forget();
  }
};

}  // namespace

void RegisterSimulation(Scope& root) {
  AddView<SimulateComponent>(root, "game_ui/simulation/Simulate.qml");
  RegisterSimulationStages(root);
  RegisterSubContent(root);
}
