#pragma once

#include <map>
#include <optional>

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "base/same.h"

struct CircleCurrentStatusResult;
struct FriendLocationResult;
struct GameGuideData;
struct SurveyOpenResult;
struct UserProfile;

/// As long as an answer holds that only marks something.
constexpr std::chrono::seconds ApiThrottleInterval(300);

/// When a mark is asked for again whose call has failed: at once, since answers get lost, after the second failure in half
/// a minute, and then less and less often. For each lost answer the player's rows are read anew, upon which the menu closes
/// and everything is marked anew. `pause` begins with none, also after each answer.
Instant AskAgainAt(Instant::Duration& pause, Instant now);

/// Answers of the server that many screens and badges ask for again and again: each holds for five minutes.
class IThrottledApiService {
 public:
  virtual ~IThrottledApiService() = default;
  // A failed call counts as an empty list for as long.
  virtual Task<list<one<UserProfile>>> GetApiFriendsReceivedRequests() = 0;
  virtual Task<list<one<FriendLocationResult>>> GetApiMainQuestFriendLocations(i64 mLocationId) = 0;
  virtual Task<list<one<FriendLocationResult>>> GetApiMainQuestChapterProgress(opt<i64> chapterMasterId) = 0;
  /// Answers nothing after a failed call, and the next one asks the server again.
  virtual Task<one<GameGuideData>> GetApiAnnouncementsGameGuides() = 0;
  // These answer nothing after a failed call, too, and ask again less and less often (`AskAgainAt`).
  virtual Task<one<CircleCurrentStatusResult>> GetApiCircleCurrentStatus() = 0;
  /// Asks in any case, and everybody knows the answer.
  virtual Task<Result<one<CircleCurrentStatusResult>>> RenewCircleStatus() = 0;
  virtual Task<one<SurveyOpenResult>> PostApiSurveyOpen() = 0;
  virtual Task<> PostApiInboxesCheck() = 0;
  /// Forgets what concerns friends.
  virtual void ClearCache() = 0;
};

class ThrottledApiService : public Kept, public IThrottledApiService {
 public:
  using Exposes = Interfaces<IThrottledApiService>;

  Task<list<one<UserProfile>>> GetApiFriendsReceivedRequests() override;
  Task<list<one<FriendLocationResult>>> GetApiMainQuestFriendLocations(i64 mLocationId) override;
  Task<list<one<FriendLocationResult>>> GetApiMainQuestChapterProgress(opt<i64> chapterMasterId) override;
  Task<one<GameGuideData>> GetApiAnnouncementsGameGuides() override;
  Task<one<CircleCurrentStatusResult>> GetApiCircleCurrentStatus() override;
  Task<Result<one<CircleCurrentStatusResult>>> RenewCircleStatus() override;
  Task<one<SurveyOpenResult>> PostApiSurveyOpen() override;
  Task<> PostApiInboxesCheck() override;
  void ClearCache() override;

 private:
  void ForgetAll();
  template <class T>
  struct Cached {
    T Answer;
    Instant Until{};
    Instant::Duration Pause{};
  };
  enum class Failures { Forgotten, Paused, Remembered };
  template <class T, class Call>
  Task<T> Ask(Cached<T>& cached, Failures failures, Call call);
  template <class T, class Call>
  Task<Result<T>> Renew(Cached<T>& cached, Failures failures, Call call);

  IApiClient& api = Given();
  IAdjustedTime& time = Given();
  Cached<list<one<UserProfile>>> receivedRequests;
  std::map<i64, Cached<list<one<FriendLocationResult>>>> friendLocations, chapterProgress;
  Cached<one<GameGuideData>> gameGuides;
  Cached<one<CircleCurrentStatusResult>> circleStatus;
  Cached<one<SurveyOpenResult>> survey;
  Cached<one<BooleanResult>> inboxes;
  int clearings = 0;
  CompositeDisposable forgetting = SameGame::WhenOver([this] { ForgetAll(); });
};
