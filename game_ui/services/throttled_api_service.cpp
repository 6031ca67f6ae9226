#include "game_ui/services/throttled_api_service.h"

#include <algorithm>
#include <utility>

#include "api/endpoints/circle.h"
#include "api/endpoints/friends.h"
#include "api/endpoints/home.h"
#include "api/endpoints/quest.h"
#include "api/records/all.h"

Instant AskAgainAt(Instant::Duration& pause, Instant now) {
  constexpr Instant::Duration First = std::chrono::seconds(30), Longest = ApiThrottleInterval;
  auto present = std::exchange(pause, std::clamp(2 * pause, First, Longest));
  return present.count() ? now + present : Instant();  // the clock may be set back a little
}

template <class T, class Call>
Task<T> ThrottledApiService::Ask(Cached<T>& cached, Failures failures, Call call) {
  if (time.Now() < cached.Until) co_return cached.Answer;
  co_return (co_await OnItsOwn(Renew(cached, failures, std::move(call)))).Data;
}

template <class T, class Call>
Task<Result<T>> ThrottledApiService::Renew(Cached<T>& cached, Failures failures, Call call) {
  auto before = clearings;
  auto answer = co_await call();
  bool isOvertaken = clearings != before;  // it tells how things were, or of another player
  if (isOvertaken) co_return answer;
  auto now = time.Now();
  if (answer || failures == Failures::Remembered) {
    cached = {answer.Data, now + ApiThrottleInterval};
  } else if (failures == Failures::Paused && cached.Until <= now) {  // another call has told nothing newer
    cached.Answer = {};
    cached.Until = AskAgainAt(cached.Pause, now);
  }
  co_return answer;
}

Task<list<one<UserProfile>>> ThrottledApiService::GetApiFriendsReceivedRequests() {
  return Ask(receivedRequests, Failures::Remembered, [this] { return api.Meanwhile(::GetApiFriendsReceivedRequests); });
}
Task<list<one<FriendLocationResult>>> ThrottledApiService::GetApiMainQuestFriendLocations(i64 mLocationId) {
  return Ask(friendLocations[mLocationId], Failures::Remembered,
             [this, mLocationId] { return api.Meanwhile(::GetApiMainQuestFriendLocations, mLocationId); });
}
Task<list<one<FriendLocationResult>>> ThrottledApiService::GetApiMainQuestChapterProgress(opt<i64> chapterMasterId) {
  return Ask(chapterProgress[*chapterMasterId], Failures::Remembered,
             [this, chapterMasterId] { return api.Meanwhile(::GetApiMainQuestChapterProgress, chapterMasterId); });
}
Task<one<GameGuideData>> ThrottledApiService::GetApiAnnouncementsGameGuides() {
  return Ask(gameGuides, Failures::Forgotten, [this] { return api(::GetApiAnnouncementsGameGuides); });
}
Task<one<CircleCurrentStatusResult>> ThrottledApiService::GetApiCircleCurrentStatus() {
  return Ask(circleStatus, Failures::Paused, [this] { return api.Meanwhile(::GetApiCircleCurrentStatus); });
}
Task<Result<one<CircleCurrentStatusResult>>> ThrottledApiService::RenewCircleStatus() {
  return Renew(circleStatus, Failures::Forgotten, [this] { return api(::GetApiCircleCurrentStatus); });
}
Task<one<SurveyOpenResult>> ThrottledApiService::PostApiSurveyOpen() {
  return Ask(survey, Failures::Paused, [this] { return api.Meanwhile(::PostApiSurveyOpen); });
}
Task<> ThrottledApiService::PostApiInboxesCheck() {
  constexpr double Patience = 1;  // what it brings comes by itself
  co_await EndWaitAfter(Patience,
                        Ask(inboxes, Failures::Remembered, [this] { return api.Meanwhile(::PostApiInboxesCheck); }));
}

void ThrottledApiService::ClearCache() {
  ++clearings;
  receivedRequests = {};
  // Calls under way write into their entries.
  for (auto* entries : {&friendLocations, &chapterProgress}) {
    for (auto& [id, cached] : *entries) cached = {};
  }
}

void ThrottledApiService::ForgetAll() {
  ClearCache();
  gameGuides = {};
  circleStatus = {};
  survey = {};
  inboxes = {};
}
