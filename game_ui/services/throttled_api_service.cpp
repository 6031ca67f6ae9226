#include "game_ui/services/throttled_api_service.h"

#include "api/endpoints/circle.h"
#include "api/endpoints/friends.h"
#include "api/endpoints/home.h"
#include "api/endpoints/quest.h"
#include "api/records/all.h"

template <class T, class Call>
Task<T> ThrottledApiService::Ask(Cached<T>& cached, Failures failures, Call call) {
  if (cached.At && time.Now() - *cached.At < ApiThrottleInterval) co_return cached.Answer;
  co_return (co_await OnItsOwn(Renew(cached, failures, std::move(call)))).Data;
}

template <class T, class Call>
Task<Result<T>> ThrottledApiService::Renew(Cached<T>& cached, Failures failures, Call call) {
  auto before = clearings;
  auto answer = co_await call();
  bool isOvertaken = clearings != before;  // it tells how things were, or of another player
  if (!isOvertaken && (answer || failures == Failures::Remembered)) cached = {answer.Data, time.Now()};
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
  return Ask(circleStatus, Failures::Forgotten, [this] { return api.Meanwhile(::GetApiCircleCurrentStatus); });
}
Task<Result<one<CircleCurrentStatusResult>>> ThrottledApiService::RenewCircleStatus() {
  return Renew(circleStatus, Failures::Forgotten, [this] { return api(::GetApiCircleCurrentStatus); });
}
Task<one<SurveyOpenResult>> ThrottledApiService::PostApiSurveyOpen() {
  return Ask(survey, Failures::Forgotten, [this] { return api.Meanwhile(::PostApiSurveyOpen); });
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
