#include "game_ui/mission/mission.h"

#include <algorithm>
#include <set>

#include "api/connection/api_client.h"
#include "api/endpoints/circle.h"
#include "api/endpoints/home.h"
#include "api/records/circle.h"
#include "api/records/event.h"
#include "api/records/item.h"
#include "api/store/memory_db.h"
#include "assets/textures.h"
#include "game_ui/icons/icon_detail_navigator.h"
#include "game_ui/kit/failure.h"
#include "game_ui/mission/mission_list.h"
#include "game_ui/mission/mission_points.h"
#include "game_ui/page/new_day.h"
#include "game_ui/page/page.h"
#include "game_ui/page/ticker.h"
#include "game_ui/services/event_service.h"
#include "game_ui/services/jump_helper.h"
#include "game_ui/services/notifications_broker.h"

using enum MissionCategories;

namespace {

struct Category {
  MissionCategories Type{};
  std::string Text, Icon, Badge;
  FIELDS(Text, Icon, Badge)
};
const Category Categories[] = {{Daily, "デイリー", "sun"},
                               {Weekly, "ウィークリー", "calendar"},
                               {Goal, "目標", "flag"},
                               {EventDaily, "デイリー", "sun"},
                               {EventGoal, "目標", "flag"},
                               {CircleDaily, "デイリー", "sun"},
                               {CircleWeekly, "ウィークリー", "calendar"}};

struct MissionViewModel {
  std::vector<MissionListCell> Missions;
  bool CanReceive = false, CanReceiveInBulk = false;
  bool IsCompleted = false;
  std::string EmptyText;
  FIELDS(Missions, CanReceive, CanReceiveInBulk, IsCompleted, EmptyText)
};

class MissionController : public PageController {
  IApiClient& api = Given();
  IEventService& events = Given();
  IGameNotificationsMessageBroker& notifications = Given();
  IIconDetailNavigator& details = Given();
  IJumpHelper& jumps = Given();
  MissionLists lists;

 public:
  void Show(MissionArgs& args) { Begin({Daily, Weekly, Goal}, args.Category); }
  void Show(CircleMissionArgs& args) { Begin({CircleDaily, CircleWeekly}, args.Category, GameGuideTypes::Circle); }
  void Show(EventMissionArgs& args) {
    eventGroup = args.EventGroupMasterId;
    EventLogo = LoadEventLogoTexture(db.EventGroupsMaster[*eventGroup]->LogoAssetId);
    Begin(lists.WithMissions({EventDaily, EventGoal}, *eventGroup), args.Category);
  }

  void Pick(std::size_t tab) {
    Current = static_cast<int>(tab);
    *kept = CurrentType();
    RefreshMission();
    FollowPoints();
  }

  Task<> Press(std::size_t row) {
    if (row >= Model->Missions.size()) co_return;
    auto mission = Model->Missions[row];
    using enum MissionButtonTypes;
    if (mission.ButtonType == Receive) co_return co_await ReceiveReward(mission.Id);
    if (mission.ButtonType != Challenge || mission.DisableButon) co_return;
    if (!mission.LockText.empty()) co_return toast.ThrowWarning(mission.LockText);
    co_await jumps.MoveTo(mission.JumpType, mission.JumpTargetId);
    RefreshMission();  // a window may have fulfilled it
  }
  Task<> ReceiveBulkRewards() {
    if (!Model->CanReceive) co_return toast.ThrowWarning("完了しているミッションがありません");
    co_await Receive(api(PostApiMissionsReceiveAllCurrentRewards, CurrentType()));
  }

  Task<> OpenDetailWindow(std::size_t row, std::size_t icon) {
    if (row >= Model->Missions.size() || icon >= Model->Missions[row].RewardIcons.size()) co_return;
    co_await details.OpenDetailWindow(Model->Missions[row].RewardIcons[icon]);
  }

  Property<std::vector<Category>> Tabs;
  Property<int> Current;
  Property<MissionViewModel> Model;
  Property<std::string> RemainTimeSpanText, EventLogo;
  PointGauge Points;
  FIELDS(Tabs, Current, Model, RemainTimeSpanText, EventLogo, Points)
  ACTIONS(Pick, Press, ReceiveBulkRewards, OpenDetailWindow)

 private:
  void Begin(std::vector<MissionCategories> categories, opt<MissionCategories>& category,
             GameGuideTypes help = GameGuideTypes::Mission) {
    using enum HeaderFlags;
    Stand({.Music = music.GetHomeBgmArgs(),
           .Background = BuiltIn(BuiltInBackgroundTypes::Cyber),
           .Header = HeaderArgs{
               .EnableFlags = Title | Money | Gem | Menu, .TitleText = "ミッション", .GameGuideType = help}});
    kept = &category;
    refused.clear();
    Points.Clear();
    std::vector<Category> tabs;
    for (auto type : categories) tabs.push_back(*std::ranges::find(Categories, type, &Category::Type));
    Tabs = std::move(tabs);
    auto wanted = category ? std::ranges::find(categories, *category) : categories.begin();
    Current = wanted == categories.end() ? 0 : static_cast<int>(wanted - categories.begin());
    RefreshMission();
    FollowPoints();
    clock.Follow(Showing(), [this] { RefreshMission(); }, 60);
    newDay.Follow(Showing(), [this] {
      RefreshMission();
      FollowPoints();
    });
  }
  MissionCategories CurrentType() const {
    return Tabs->empty() ? Unknown : Tabs->at(std::size_t(Current.Value())).Type;
  }

  void RefreshMission() {
    Tabs.Update([this](auto& tabs) {
      for (auto& tab : tabs) tab.Badge = lists.Of(tab.Type, eventGroup).CanReceiveInBulk ? "!" : "";
    });
    auto list = lists.Of(CurrentType(), eventGroup);
    RemainTimeSpanText = lists.RemainingText(list.ExpiredTime);
    Model = MissionViewModel{.Missions = std::move(list.Missions),
                             .CanReceive = list.CanReceive,
                             .CanReceiveInBulk = list.CanReceiveInBulk,
                             .IsCompleted = list.IsCompleted,
                             .EmptyText = lists.EmptyText(CurrentType(), eventGroup)};
  }

  // ---- What is received

  Task<> ReceiveReward(i64 mission) {
    auto quiet = notifications.Pause();  // until the rewards have been shown
    co_await Receive(api(PostApiMissionsReceiveCurrentRewards, mission));
  }
  Task<> Receive(Task<Result<list<one<ReceivedThing>>>> call) {
    auto received = co_await std::move(call);
    if (HasFailed(toast, received)) co_return RefreshMission();
    co_await Points.ShowRewards(*received);
    if (eventGroup) co_await TellOfNewStory(*received);
    RefreshMission();
    refused.clear();
    FollowPoints();
  }
  Task<> TellOfNewStory(const list<one<ReceivedThing>>& things) {
    i64 points = 0;
    for (auto& thing : things) {
      if (thing->Type == ThingTypes::LocationUnlockPoint) points += thing->Quantity;
    }
    if (events.IsNewStoryUnlockedByUnlockPoint(*eventGroup, static_cast<i32>(points))) {
      co_await events.OpenUnlockedNewStoryQuest(*eventGroup);
    }
  }

  // ---- Points, and the chests that they open

  void FollowPoints() {
    celebration.Run([this] { return Celebrate(PointCategoryOf(CurrentType())); }).Forget();
  }
  /// The chests that the gauge has reached are handed out by themselves, and so are those of the other tabs, which would
  /// be lost with their day or week.
  Task<> Celebrate(MissionCategories category) {
    if (category == Unknown) Points.Clear();
    else co_await Points.Show(co_await Count(category));
    if (Points.View->NeedsReceivePointRewards) co_await ReceivePointRewards(category);
    for (auto& tab : std::vector(Tabs.Value())) {
      auto other = PointCategoryOf(tab.Type);
      bool isOther = other != Unknown && other != category;
      if (isOther && PointsOf(db, other).NeedsReceivePointRewards) co_await ReceivePointRewards(other);
    }
  }
  Task<PointMissionViewModel> Count(MissionCategories category) {
    if (category != CircleWeekly) co_return PointsOf(db, category);
    auto circle = co_await api(GetApiCircleMyCircle);
    co_return CirclePoints(db, circle && *circle ? circle->RewardPoint : Points.View->Point);
  }
  /// What the server refuses is asked for again after the next gain, or on the next visit.
  Task<> ReceivePointRewards(MissionCategories category) {
    if (refused.contains(category)) co_return;
    auto claim = category == CircleWeekly ? api(PostApiCircleReceiveReward)
                                          : api(PostApiMissionsReceiveAllCurrentRewards, category);
    bool isPaid = co_await Points.HandOut(std::move(claim), [this] { return Count(PointCategoryOf(CurrentType())); });
    if (!isPaid) co_return void(refused.insert(category));
    RefreshMission();
  }

  opt<i64> eventGroup;
  opt<MissionCategories>* kept{};  // the page, in the arguments of the screen
  std::set<MissionCategories> refused;
  Latest celebration;
  Ticker clock;
  NewDay newDay;
};

}  // namespace

void RegisterMission(Scope& root) {
  AddPage<MissionController, MissionArgs>(root, "game_ui/mission/Mission.qml");
  AddPage<MissionController, EventMissionArgs>(root, "game_ui/mission/Mission.qml");
  AddPage<MissionController, CircleMissionArgs>(root, "game_ui/mission/Mission.qml");
}
