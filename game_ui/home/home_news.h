#pragma once

#include <algorithm>
#include <map>
#include <string>
#include <vector>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "base/container.h"
#include "base/turns.h"
#include "ui_framework/takes_presses.h"

class IAdjustedTime;
class IApiClient;
class IGameNavigator;
class IMemoryDB;
class IPurchaseService;
class LoginStamps;
struct ArticleAnnouncementMaster;
struct HomeArgs;
struct ImageAnnouncementMaster;
struct LoginBonus;
struct LoginBonusResult;
struct ReceivedThing;

/// What the player's place in a ranking has brought.
struct RankingReward {
  std::string Title;
  list<one<ReceivedThing>> Things;
  bool operator==(const RankingReward&) const = default;
};

/// What home has to tell on the way in. It waits here until it has been told: who leaves at once hears of it on the next
/// arrival, and what they have asked the server for arrives all the same.
class HomeNews : public Kept {
 public:
  std::vector<list<one<ReceivedThing>>> Purchases, Draws;  // paid for long ago
  std::vector<one<ImageAnnouncementMaster>> MovieAnnouncements;
  std::map<LoginBonusTypes, std::vector<one<LoginBonus>>> LoginBonuses;
  std::vector<one<ReceivedThing>> ReceivedThings;  // from all login bonuses together
  std::vector<RankingReward> RankingRewards;       // for whoever has left the ranking's page
  std::vector<one<ReceivedThing>> SubscriptionRewards;
  std::vector<one<ImageAnnouncementMaster>> ImageAnnouncements;
  std::vector<one<ArticleAnnouncementMaster>> ArticleAnnouncements;

  /// Takes over what the page was opened with. Another player, or the same in another world, has news of their own.
  void Add(HomeArgs& args);
  Task<> ReceivePurchases();
  /// Stamps the day, which also brings news. Those who have just received what they had paid for get only the stamps.
  Task<> ReceiveLoginBonuses(bool withNews = true);
  Task<> ReceiveDueLoginBonuses();
  Task<> ReceiveSubscription();
  Task<> ReadAnnouncements();
  Task<> ShowRankingRewards();

 private:
  void Forget();
  void Add(const list<one<LoginBonusResult>>& results);
  Task<> Recover();
  Task<> Stamp(bool withNews);
  Task<> StampIfDue();
  Task<> UpdateSubscription();
  Task<> Read();

  IAdjustedTime& time = Given();
  IApiClient& api = Given();
  IMemoryDB& db = Given();
  IGameNavigator& navigator = Given();
  IPurchaseService& purchases = Given();
  LoginStamps& stamps = Given();
  Turns asking;
  std::string reader;  // whose news these are
  bool shouldShowNews = false, shouldVerifySubscription = false;
};

/// Whoever has pressed something in its window has read it, also if that led elsewhere.
template <class Told>
Task<> UntilRead(Task<> window, Told told) {
  auto presses = TakesPresses::Taken;
  try {
    co_await std::move(window);
  } catch (const Cancelled&) {
    if (TakesPresses::Taken != presses) told();
    throw;
  }
  told();
}
/// Shows one after another: `ShowEach(news.Draws, [&](auto& things) { return ShowRewards(things); })`. What is cut short
/// stays due.
template <class T, class Show>
Task<> ShowEach(std::vector<T>& due, Show show) {
  while (!due.empty()) {
    auto first = due.front();
    co_await UntilRead(show(first), [&] { std::erase(due, first); });
  }
}
/// Shows all that is due at once.
template <class T, class Show>
Task<> ShowTogether(std::vector<T>& due, Show show) {
  auto now = due;
  if (now.empty()) co_return;
  co_await UntilRead(
      show(now), [&] { std::erase_if(due, [&](auto& thing) { return std::ranges::find(now, thing) != now.end(); }); });
}
