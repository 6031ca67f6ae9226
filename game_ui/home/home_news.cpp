#include "game_ui/home/home_news.h"

#include <algorithm>

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/endpoints/goods.h"
#include "api/endpoints/home.h"
#include "api/records/all.h"
#include "api/store/memory_db.h"
#include "base/loop.h"
#include "game_ui/home/home.h"
#include "game_ui/kit/sound_effects.h"
#include "game_ui/services/login_bonus_service.h"
#include "game_ui/services/period.h"
#include "game_ui/services/subscription_service.h"

void HomeNews::Add(HomeArgs& args) {
  shouldShowNews |= std::exchange(args.ShouldShowNews, false);
  shouldVerifySubscription |= std::exchange(args.ShouldVerifySubscription, false);
  Add(std::exchange(args.LoginBonusResults, {}));
}

void HomeNews::Add(const list<one<LoginBonusResult>>& results) {
  for (auto& result : results) {
    std::ranges::copy(result->ReceivedThings, std::back_inserter(ReceivedThings));
    auto bonus = db.LoginBonuses[result->LoginBonusId];
    auto master = bonus->LoginBonusMasterId.Find();
    if (!master || !IsWithin(time.Now(), master->StartDate, master->EndDate, Bounds::None)) continue;
    auto& shown = LoginBonuses[master->Type];  // each once, however much it brought
    if (std::ranges::find(shown, bonus) == shown.end()) shown.push_back(bonus);
  }
}

Task<> HomeNews::ReceivePurchases() { return Ask(&HomeNews::Recover); }
Task<> HomeNews::ReceiveFirstLoginBonuses() { return Ask(&HomeNews::StampFirst); }
Task<> HomeNews::ReceiveDueLoginBonuses() { return Ask(&HomeNews::StampIfDue); }
Task<> HomeNews::ReceiveOwedLoginBonuses() { return Ask(&HomeNews::StampOnly); }
Task<> HomeNews::ReceiveSubscription() { return Ask(&HomeNews::UpdateSubscription); }
Task<> HomeNews::ReadAnnouncements() { return Ask(&HomeNews::Read); }

/// One after another. Who finds that one has hung for long doesn't wait for it anew.
Task<> HomeNews::Ask(Task<> (HomeNews::*question)()) {
  constexpr double Patience = 3;
  auto now = [] { return Loop::Main().Time(TimeKind::Unscaled); };
  auto answered = asking.Run([=, this] {
    askedAt = now();
    return (this->*question)();
  });
  co_await Until([&] { return answered.IsDone() || now() > askedAt + Patience; });
  if (answered.IsDone()) co_await std::move(answered);
}

Task<> HomeNews::Recover() { WasOwed |= co_await purchases.HandOutOwed(); }

Task<> HomeNews::Stamp(bool withNews) {
  auto bonuses = co_await stamps.Receive();
  if (!bonuses) co_return;
  Add(bonuses.Data);
  if (withNews) shouldShowNews = shouldVerifySubscription = true;
}

/// An answer that took long may have come when it is this one's turn.
Task<> HomeNews::StampFirst() {
  if (!stamps.HaveBegun()) co_await Stamp(true);
}

Task<> HomeNews::StampIfDue() {
  if (stamps.AreDue()) co_await Stamp(true);
}

void HomeNews::LoginBonusesHaveBeenRead() {
  if (std::ranges::all_of(LoginBonuses, [](auto& due) { return due.second.empty(); })) stamps.HaveBeenRead();
}

Task<> HomeNews::UpdateSubscription() {
  bool isOpen = std::ranges::any_of(db.Subscriptions, [](auto subscription) { return !subscription->IsClosed; });
  if (!shouldVerifySubscription || !isOpen) co_return;
  auto received = co_await subscriptions.Receive();
  if (!received) co_return;
  shouldVerifySubscription = false;
  std::ranges::copy(received.Data, std::back_inserter(SubscriptionRewards));
}

Task<> HomeNews::Read() {
  if (!shouldShowNews) co_return;
  auto pictures = api.Meanwhile(PostApiAnnouncementsImages);
  auto articles = co_await api.Meanwhile(GetApiAnnouncementsArticles);
  auto images = co_await std::move(pictures);
  shouldShowNews = !images || !articles;
  for (auto& image : images.Data) {
    if (!image->Updated) continue;
    auto& due = image->Type == ImageAnnouncementTypes::Movie ? MovieAnnouncements : ImageAnnouncements;
    std::erase_if(due, [&](auto& known) { return known->ImageStaticPath == image->ImageStaticPath; });
    due.push_back(image);
  }
  std::ranges::stable_sort(MovieAnnouncements, std::ranges::greater(), [](auto& movie) { return movie->Order; });
  if (articles) ArticleAnnouncements.assign(articles->begin(), articles->end());
}

void HomeNews::Forget() {
  MovieAnnouncements.clear();
  for (auto& [type, bonuses] : LoginBonuses) bonuses.clear();
  ReceivedThings.clear();
  SubscriptionRewards.clear();
  ImageAnnouncements.clear();
  ArticleAnnouncements.clear();
  WasOwed = shouldShowNews = shouldVerifySubscription = false;
}
