/*
 * Shows a newcomer's missions day by day, with rewards to receive, a gauge of points and a
 * countdown to the end, and a window to choose between several groups. The page finds the player's
 * group first, builds one panel per day from the master data and the player's progress, and copies
 * the current day's panel into the properties on show. After a reward, a jump or a new day the
 * panels are built again from the store and the same day is shown. Receiving goes through one
 * routine, which then claims the point rewards too.
 */
#include "game_ui/seven_days/seven_days.h"

#include <algorithm>

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/endpoints/home.h"
#include "api/records/item.h"
#include "api/records/mission.h"
#include "api/records/tutorial.h"
#include "api/store/memory_db.h"
#include "assets/keys.h"
#include "assets/textures.h"
#include "base/text_format.h"
#include "game_ui/icons/icon_args_from_thing.h"
#include "game_ui/icons/icon_detail_navigator.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/mission/mission_list.h"
#include "game_ui/mission/mission_points.h"
#include "game_ui/page/new_day.h"
#include "game_ui/page/page.h"
#include "game_ui/services/jump_helper.h"
#include "game_ui/services/mission_service.h"
#include "game_ui/services/notifications_broker.h"
#include "game_ui/services/unlock_function_service.h"
#include "game_ui/tutorial_guide/guide.h"

namespace {

using Button = MissionButtonTypes;

/// One day's missions. Days open one after the other, from the player's own first day on.
struct MissionPanelViewModel {
  i64 Id{};  // of the `GradualMissionMaster`
  std::string Text, Icon, Badge;
  // These three and the missions are not among the fields for the view. The controller reads them
  // itself, and Turn publishes those of the current day.
  bool IsLock = false, IsAllClear = false, CanBulkReceive = false;
  std::vector<MissionListCell> Missions;
  FIELDS(Text, Icon, Badge)
};

struct SevenDaysMissionViewModel {
  std::string Logo;
  FIELDS(Logo)
};

// Show has to succeed before the other methods run, since it sets `group` and `kept`, which they
// use without a test.
class SevenDaysMissionController : public PageController {
  IApiClient& api = Given();
  IAdjustedTime& time = Given();
  IGameNotificationsMessageBroker& notifications = Given();
  IIconArgsFromThing& icons = Given();
  IIconDetailNavigator& details = Given();
  IJumpHelper& jumps = Given();
  IMissionService& descriptions = Given();
  IUnlockFunctionService& functions = Given();

 public:
  bool Show(SevenDaysMissionArgs& args) {
    // The arguments are held by address because Pick writes the chosen day into them; they have to
    // live as long as the page uses them.
    kept = &args;
    group = db.GradualMissionGroups.Naming(ref<GradualMissionGroupMaster>(args.GradualMissionGroupsMasterId)).First();
    // Without a record of the group for this player there is nothing to show, and false is
    // returned before anything has been set up.
    if (!group) return false;
    auto master = group->GradualMissionGroupMasterId;
    using enum HeaderFlags;
    Stand({.Music = music.GetHomeBgmArgs(),
           .Background = BackgroundManagerArgs{.Type = BackgroundTypes::DirectTexture,
                                               .Key = direct::AcquireSevenDaysMissionBackgroundAssetKey(
                                                   master->BackgroundAssetId)},
           .Header = HeaderArgs{.EnableFlags = Title | Money | Gem | Menu,
                                .TitleText = "ミッション",
                                .GameGuideType = GameGuideTypes::Mission}});
    Model = SevenDaysMissionViewModel{LoadSevenDaysMissionLogoTexture(master->AssetId)};
    RefreshMissionPanels();
    // The first open day with something left to do is chosen. If day 1 is cleared and day 2 is
    // open, this gives index 1; if no day fits, index 0. A day stored in the arguments goes before
    // both.
    auto next = std::ranges::find_if(*Days, [](auto& day) { return !day.IsAllClear && !day.IsLock; });
    Turn(std::size_t(args.Day.value_or(next == Days->end() ? 0 : static_cast<int>(next - Days->begin()))));
    // The gauge is emptied first, since its points are filled in by Arrive, which runs as a task
    // of its own.
    Points.Clear();
    tasks.Start(Arrive());
    countdown.Run([this] { return CountDown(); }).Forget();
    // Locks are worked out only when a panel is built, so a day that opens while the page is up
    // needs the panels to be rebuilt.
    newDay.Follow(Showing(), [this] { Refresh(); });
    return true;
  }

  void Pick(std::size_t day) {
    if (day >= Days->size()) return;
    // A locked day leaves both the current day and the stored one as they were.
    if (Days->at(day).IsLock) return toast.ThrowWarning("ミッションが解放されていません");
    kept->Day = static_cast<int>(day);
    Turn(day);
  }
  Task<> Press(std::size_t row) {
    if (row >= Missions->size()) co_return;
    // The cell is copied because a refresh replaces the list while this coroutine is waiting.
    auto mission = Missions->at(row);
    // A row whose button is disabled passes this test by and ends at the next one, without a
    // message.
    if (mission.ButtonType == Button::Receive && !mission.DisableButon) {
      co_return co_await Receive(api(PostApiMissionsReceiveCurrentRewards, mission.Id));
    }
    if (mission.ButtonType != Button::Challenge) co_return;
    // A mission whose target is still locked tells how to unlock it instead of jumping there.
    if (!mission.LockText.empty()) co_return toast.ThrowWarning(mission.LockText);
    co_await jumps.MoveTo(mission.JumpType, mission.JumpTargetId);
    Refresh();  // a window may have fulfilled it
  }
  Task<> ReceiveBulkRewards() {
    if (!CanBulkReceive.Value()) co_return toast.ThrowWarning("受け取れる報酬がありません");
    // The request names the day by its master id, not by its position. Looking it up cannot go out
    // of range: Turn leaves CanBulkReceive false for a position without a panel.
    co_await Receive(api(PostApiMissionsReceiveGradualRewards, Days->at(std::size_t(Current.Value())).Id));
  }
  Task<> OpenDetailWindow(std::size_t row, std::size_t icon) {
    if (row >= Missions->size() || icon >= Missions->at(row).RewardIcons.size()) co_return;
    co_await details.OpenDetailWindow(Missions->at(row).RewardIcons[icon]);
  }
  Task<> OpenPointReward(std::size_t chest) {
    // A chest without rewards has no icon, as CountPoints leaves it empty, so there are no details
    // to open.
    if (chest >= Points.View->Chests.size() || Points.View->Chests[chest].Icon.empty()) co_return;
    co_await details.OpenDetailWindow(Points.View->Chests[chest].Icon.front());
  }

  Property<SevenDaysMissionViewModel> Model;
  Property<std::vector<MissionPanelViewModel>> Days;
  Property<int> Current;
  Property<std::vector<MissionListCell>> Missions;  // of the current day
  Property<bool> CanBulkReceive;
  Property<std::string> CountdownText;
  PointGauge Points;
  FIELDS(Model, Days, Current, Missions, CanBulkReceive, CountdownText, Points)
  ACTIONS(Pick, Press, ReceiveBulkRewards, OpenDetailWindow, OpenPointReward)

 private:
  SevenDaysMissionArgs* kept{};

  void Turn(std::size_t day) {
    // The panel is a copy, so moving its missions out leaves `Days` whole for the next turn. A
    // position past the end, such as 0 when there are no days, gives an empty panel.
    auto today = day < Days->size() ? Days->at(day) : MissionPanelViewModel();
    Current = static_cast<int>(day);
    Missions = std::move(today.Missions);
    CanBulkReceive = today.CanBulkReceive;
  }

  void Refresh() {
    RefreshMissionPanels();
    // The position is kept, not the day's id, so the master data has to list the days in the same
    // order each time.
    Turn(std::size_t(Current.Value()));
  }
  void RefreshMissionPanels() {
    std::vector<MissionPanelViewModel> panels;
    for (const auto& day : db.GradualMissionsMaster.Naming(group->GradualMissionGroupMasterId)) {
      // Current, Pick and the stored day count these panels from 0, whereas `day.Days` is the
      // number that is displayed.
      panels.push_back(PanelOf(*day));
    }
    Days = std::move(panels);
  }
  MissionPanelViewModel PanelOf(const GradualMissionMaster& day) const {
    MissionPanelViewModel panel{.Id = day.Id};
    for (const auto& mission : db.MissionsMaster.Naming(ref<GradualMissionMaster>(day.Id))) {
      for (auto& stage : db.MissionStagesMaster.GetByMissionMasterId[mission->Id]) {
        panel.Missions.push_back(CellOf(*mission, *stage));
      }
    }
    // What can be received comes first, then what is still open, and what has been received sinks
    // to the end. The sort is stable, so within these three the order of the master data remains.
    std::ranges::stable_sort(panel.Missions, {}, [](auto& cell) {
      return cell.ButtonType == Button::Receive ? 0 : cell.ButtonType == Button::Received ? 2 : 1;
    });
    auto is = [&](Button button) { return [=](auto& cell) { return cell.ButtonType == button; }; };
    // Time since the start is rounded up to whole days. After 30 hours 1.25 becomes 2, so days 1
    // and 2 are open and day 3 is locked. At exactly 24 hours the result is still 1, and day 2
    // opens just after.
    panel.IsLock = day.Days > std::chrono::ceil<std::chrono::days>(time.Now() - group->StartDate).count();
    // A day without missions counts as cleared, because `all_of` holds for an empty list.
    panel.IsAllClear = std::ranges::all_of(panel.Missions, is(Button::Received));
    panel.CanBulkReceive = std::ranges::any_of(panel.Missions, is(Button::Receive));
    panel.Text = std::to_string(day.Days) + "日目";
    // The lock goes before the check mark, and a locked day shows no badge even if something in it
    // could be received.
    panel.Icon = panel.IsLock ? "lock" : panel.IsAllClear ? "check" : "calendar";
    panel.Badge = panel.CanBulkReceive && !panel.IsLock ? "!" : "";
    return panel;
  }
  /// Each stage of a mission has a row of its own. They are received one after the other.
  MissionListCell CellOf(const MissionMaster& mission, const MissionStageMaster& stage) const {
    auto progress = db.Missions.Naming(ref<MissionMaster>(mission.Id)).First();
    // Both orders tell how far the player has come, not which single stage was meant: a received
    // order of 2 covers stages 1 and 2.
    bool isReceived = progress->RewardReceivedStageOrder >= stage.MissionStageOrder;
    bool isCleared = progress->ClearedStageOrder >= stage.MissionStageOrder;
    // A stage with a description of its own counts stages: with two cleared, the third reads 2 of
    // 3. Without one, the mission's count is set against the goal of the stage.
    bool countsStages = !stage.Description.empty();
    auto access = functions.CanAccess(mission.JumpType ? *mission.JumpType : JumpTypes::Unknown, mission.TargetId);
    // With stage 1 received and stages 2 and 3 cleared, row 2 can be received because 2 is 1 + 1,
    // while row 3 stays disabled until then. A stage that is not cleared is not disabled, so its
    // button can still lead to the jump.
    MissionListCell cell{
        .Id = mission.Id,
        .Description = descriptions.GetDescriptionText(stage),
        .CurrentCount = countsStages ? progress->ClearedStageOrder : progress->CurrentCount,
        .StageGoalValue = countsStages ? stage.MissionStageOrder : stage.StageGoalValue,
        .JumpType = mission.JumpType,
        .JumpTargetId = mission.TargetId,
        .ButtonType = GenerateButtonType(isReceived, isCleared, 1, mission.JumpType),
        .DisableButon = isReceived || (isCleared && stage.MissionStageOrder != progress->RewardReceivedStageOrder + 1),
        .LockText = access.CanAccess ? "" : access.UnlockMessage};
    for (auto& reward : db.RewardsMaster.GetByRewardPackageMasterId[stage.RewardPackageMasterId]) {
      // Points appear in the gauge instead of the row. An icon's position is therefore not the
      // position of its reward in the package.
      if (reward->ThingType == ThingTypes::MissionPoint) continue;
      cell.RewardIcons.push_back(IconOf(*reward, isReceived, IconOverlayFlags::GrayOut | IconOverlayFlags::CheckMark));
    }
    return cell;
  }
  IconArgs IconOf(const RewardMaster& reward, bool isReceived, IconOverlayFlags received) const {
    // Just the main part of the icon is taken over; the overlay is set here, so it depends on
    // nothing but whether the reward has been received.
    return {.MainArgs = icons.From(reward).Args.MainArgs,
            .OverlayArgs = {.Flags = isReceived ? received : IconOverlayFlags::None}};
  }

  /// The run has a mission of its own whose stages are the points to reach.
  PointMissionViewModel CountPoints() const {
    // This mission is looked up by the group, whereas PanelOf looks up missions by the day.
    auto mission = db.MissionsMaster.Naming(group->GradualMissionGroupMasterId).First();
    auto points = PointsOf(db, mission, MissionPointTypes::GradualMission);
    points.PointCategory = MissionCategories::GradualMissionPoint;
    for (auto& chest : points.Chests) {
      if (chest.RewardMasters.empty()) continue;
      // The first reward stands for the whole chest, and its icon turns grey once the chest is
      // open.
      chest.Icon = {IconOf(*chest.RewardMasters.front(), chest.IsOpen, IconOverlayFlags::GrayOut)};
    }
    return points;
  }

  /// What a mission brings is shown, then its points, and at last what these have reached.
  Task<> Receive(Task<Result<list<one<ReceivedThing>>>> call) {
    // The pause has to be held in a named variable: it then lasts until the coroutine ends, over
    // the point rewards as well.
    auto quiet = notifications.Pause();
    auto received = co_await std::move(call);
    // The panels are rebuilt before the result is tested, so they follow the store after a failure
    // too.
    Refresh();
    if (HasFailed(toast, received)) co_return;
    co_await Points.ShowRewards(*received);
    // The gauge has to show the new points before ReceivePointRewards, which hands out what they
    // have reached.
    co_await Points.Show(CountPoints());
    co_await ReceivePointRewards();
  }
  Task<> ReceivePointRewards() {
    // The lambda takes itself by value (`this auto`), so its captured `this` lives in the
    // coroutine's own frame and outlasts the closure passed in here.
    co_await Points.HandOut(api(PostApiMissionsReceiveAllCurrentRewards, MissionCategories::GradualMissionPoint),
                            [this](this auto) -> Task<PointMissionViewModel> { co_return CountPoints(); });
  }
  /// A chest may have stayed closed when the player left, or the connection did.
  Task<> Arrive() {
    // The gauge is filled first, because the test below reads what it shows.
    co_await Points.Show(CountPoints());
    if (Points.View->NeedsReceivePointRewards) co_await ReceivePointRewards();
  }

  Task<> CountDown() {
    // At the end date the loop stops and the last text stays; nothing is computed for a time
    // already past.
    while (time.Now() < group->EndDate) {
      CountdownText = GetFormattedTimeUntilTarget(time.Now(), group->EndDate,
                                                  {.MinUnitType = TimeUnits::Second, .MinUnitThreshold = 0});
      co_await Delay(1, Showing());
    }
  }

  one<GradualMissionGroup> group;
  Latest countdown;
  NewDay newDay;
};

struct SevenDaysMissionComponent : PageComponent<SevenDaysMissionController, SevenDaysMissionArgs> {
  Use<IGuideComponent> guide;
  Use<IApiClient> api;

  Task<> ProcessOnComplete() override {
    GuideUiViewModel ui{.Screen = Owner(), .Owner = Hold()};
    // The guide finds this step by its name; the request is made with the client that the
    // component holds.
    ui.Callbacks["GUIDE_PostTutorialProgress"] = [this](const GuideDetailViewModel& detail) {
      return PostTutorialProgress(*api, detail.TutorialMaster);
    };
    // The guide runs on its own, so the page does not wait for the player to get through it.
    guide->PerformIfRequired(GuidePerformanceAt::SevenDaysMission, std::move(ui)).Forget();
    co_return;
  }
};

struct SevenDaysMissionListCell {
  i64 GradualMissionGroupsMasterId{};
  std::string Banner, Name, RemainingDate;
  FIELDS(Banner, Name, RemainingDate)
};

class SevenDaysMissionListWindowController : public ModalController<opt<i64>> {
  IMemoryDB& db = Given();
  IAdjustedTime& time = Given();

 public:
  void Show(const SevenDaysMissionListArgs& args) {
    Frame = ClosingFrame("ミッション一覧");
    std::vector<SevenDaysMissionListCell> cells;
    for (auto id : args.GradualMissionGroupsMasterIds) {
      auto group = db.GradualMissionGroups.Naming(ref<GradualMissionGroupMaster>(id)).First();
      // Ids for which the player has no group are passed over, so the rows may be fewer than the
      // ids in the arguments.
      if (!group) continue;
      auto master = group->GradualMissionGroupMasterId;
      cells.push_back({.GradualMissionGroupsMasterId = id,
                       .Banner = LoadSevenDaysMissionBannerTexture(master->AssetId),
                       .Name = std::string(master->Title),
                       .RemainingDate = "あと" + GetFormattedTimeUntilTarget(time.Now(), group->EndDate,
                                                                             {.MinUnitType = TimeUnits::Hour})});
    }
    Cells = std::move(cells);
  }
  void Choose(std::size_t row) {
    // The id is read from the row itself, since its position need not match that in the arguments.
    // A row out of range leaves the window open.
    if (row < Cells->size()) Close(opt<i64>(Cells->at(row).GradualMissionGroupsMasterId));
  }

  Property<std::vector<SevenDaysMissionListCell>> Cells;
  FIELDS_OF(ModalController, Cells)
  ACTIONS_OF(ModalController, Choose)
};

}  // namespace

void RegisterSevenDays(Scope& root) {
  AddView<SevenDaysMissionComponent>(root, "game_ui/seven_days/SevenDaysMission.qml");
  AddWindow<SevenDaysMissionListWindowController, SevenDaysMissionListArgs>(
      root, "game_ui/seven_days/SevenDaysMissionListWindow.qml");
}
