#include "game_ui/event/event_hub.h"

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/endpoints/story.h"
#include "api/records/event.h"
#include "api/records/exchange.h"
#include "api/store/memory_db.h"
#include "assets/text_videos.h"
#include "assets/textures.h"
#include "base/loop.h"
#include "base/patience.h"
#include "game_ui/exchange/exchange.h"
#include "game_ui/kit/notices.h"
#include "game_ui/mission/mission.h"
#include "game_ui/services/badge_service.h"
#include "game_ui/services/notifications_broker.h"

void EventHubController::Arrive(i64 group) {
  eventGroup = group;
  IsOpen = false;
  Stand({.Header = HeaderArgs()});
  visit.Run([this] { return Visit(Showing()); }).Forget();
}

Task<> EventHubController::Visit(StopToken stop) {
  if (!co_await Introduce() || stop.stop_requested()) co_return;
  if (HasMovieToShow()) co_await PlayMovie(stop);
  if (!stop.stop_requested()) co_await Open(stop);
}

bool EventHubController::HasMovieToShow() const {
  ref<EventGroupMaster> group(eventGroup);
  return !played.contains(eventGroup) && !std::string_view(group->MovieAssetId).empty() &&
         !db.EventGroups.Naming(group).First()->IsFirstViewed;
}

Task<> EventHubController::PlayMovie(StopToken stop) {
  co_await notifications.AllTold(stop);
  std::stop_callback leaving(stop, [this] { Film.Stop(); });
  if (!co_await Film.Play(films.LoadEventVideo(ref<EventGroupMaster>(eventGroup)->MovieAssetId))) co_return;
  played.insert(eventGroup);
  co_await api.Note(GetApiEventSetFirstViewed, eventGroup);
}

Task<> EventHubController::Open(StopToken stop) {
  using enum HeaderFlags;
  auto event = rules.FirstEventOf(eventGroup);
  Face = FaceOf(*ref<EventGroupMaster>(eventGroup));
  co_await EndWaitAfter(0.5, Refresh());  // what the server has to say joins in
  if (stop.stop_requested()) co_return;

  HeaderArgs header{.EnableFlags = Title | Gem | Menu | Point | Footer,
                    .TitleText = "イベント",
                    .PointMasterId = rules.PointItemOf(eventGroup),
                    .ExchangeType = ExchangeTypes::Event};
  auto* point = Face->IsQuestClose ? nullptr : GuidedAt();
  if (point) header.Guide = HeaderTitleGuide{.PerformAt = point, .UiModel = guideUi, .Types = GuideTypes::Tutorial};
  PageFrame frame{.Background = Scenery(Face->Picture), .Header = std::move(header)};
  if (auto own = std::string_view(event->BgmAssetId); !own.empty()) frame.Music = music.GetBgmArgsByAssetId(own);
  Stand(std::move(frame));
  IsOpen = true;
  newDay.Follow(stop, [this] {  // parts of it open day by day
    Face = FaceOf(*ref<EventGroupMaster>(eventGroup));
    tasks.Start(Refresh());
  });
  if (point) guide.PerformIfRequired(point, guideUi).Forget();
}

EventFace EventHubController::FaceOf(const EventGroupMaster& group) const {
  bool isClosed = time.Now() > group.QuestCloseDate;
  return {
      .Logo = LoadEventLogoTexture(group.LogoAssetId),
      .PeriodText = isClosed ? UntilText("報酬受取期間", group.EndDate) : UntilText("開催期間", group.QuestCloseDate),
      .IsQuestClose = isClosed,
      .CanReceiveMissionRewards = badges.CanReceiveEventMissionRewards(group.Id)};
}

Task<> EventHubController::MoveToExchange() {
  auto args = ExchangeFor(ExchangeTypes::Event);
  // Several events can run at once, each with an exchange of its own.
  if (auto own = rules.ExchangeOf(eventGroup)) {
    args->FirstExchangeType = std::nullopt;
    args->FirstExchangeMasterId = own->Id;
  }
  co_await MoveTo(navigator, std::move(args));
}

Task<> EventHubController::MoveToMission() {
  return MoveTo(navigator, EventMissionArgs{.EventGroupMasterId = eventGroup});
}

void RegisterEvent(Scope& root) {
  RegisterChallengeEvent(root);
  RegisterStoryEvent(root);
}
