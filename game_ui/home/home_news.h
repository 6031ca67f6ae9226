#pragma once

#include <map>
#include <string>
#include <vector>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "base/container.h"
#include "base/turns.h"
#include "game_ui/flows/purchase_service.h"
#include "game_ui/page/told.h"

class IAdjustedTime;
class IApiClient;
class IMemoryDB;
class LoginStamps;
class SubscriptionService;
struct ArticleAnnouncementMaster;
struct HomeArgs;
struct ImageAnnouncementMaster;
struct LoginBonus;
struct LoginBonusResult;
struct ReceivedThing;

/// What home has to tell on the way in. It waits here until it has been told: who leaves at once hears of it on the next
/// arrival, and what they have asked the server for arrives all the same.
class HomeNews : public Kept {
 public:
  std::vector<one<ImageAnnouncementMaster>> MovieAnnouncements;
  std::map<LoginBonusTypes, std::vector<one<LoginBonus>>> LoginBonuses;
  std::vector<one<ReceivedThing>> ReceivedThings;  // from all login bonuses
  std::vector<one<ReceivedThing>> SubscriptionRewards;
  std::vector<one<ImageAnnouncementMaster>> ImageAnnouncements;
  std::vector<one<ArticleAnnouncementMaster>> ArticleAnnouncements;

  /// Takes over what the page was opened with.
  void Add(HomeArgs& args);
  Task<> ReceivePurchases();
  /// Stamps the day, which also brings news. Those who have just received what they had paid for get only the stamps.
  Task<> ReceiveFirstLoginBonuses();
  Task<> ReceiveDueLoginBonuses();
  Task<> ReceiveOwedLoginBonuses();
  /// Or none were due.
  void LoginBonusesHaveBeenRead();
  Task<> ReceiveSubscription();
  Task<> ReadAnnouncements();
  /// Nobody waits long for any of these: what comes later is here once all have their answers.
  bool HasAllAnswers() const { return asking.AreOver(); }
  Task<> AllAnswers() const { return asking.Over(); }
  bool WasOwed = false;  // something that was paid for has just been handed out

 private:
  void Forget();
  Task<> Ask(Task<> (HomeNews::*question)());
  void Add(const list<one<LoginBonusResult>>& results);
  Task<> Recover();
  Task<> Stamp(bool withNews);
  Task<> StampFirst();
  Task<> StampIfDue();
  Task<> StampOnly() { return Stamp(false); }
  Task<> UpdateSubscription();
  Task<> Read();

  IAdjustedTime& time = Given();
  IApiClient& api = Given();
  IMemoryDB& db = Given();
  IPurchaseService& purchases = Given();
  LoginStamps& stamps = Given();
  SubscriptionService& subscriptions = Given();
  Turns asking;
  double askedAt = 0;  // what is waited for now
  bool shouldShowNews = false, shouldVerifySubscription = false;
  CompositeDisposable forgetting = SamePlayer::WhenOver([this] { Forget(); });
};
