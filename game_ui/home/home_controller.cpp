#include "game_ui/home/home_controller.h"

#include <algorithm>

#include "api/connection/game_zone.h"
#include "api/endpoints/goods.h"
#include "api/endpoints/home.h"
#include "api/records/all.h"
#include "api/store/memory_db.h"
#include "base/circular_data.h"
#include "base/loop.h"
#include "base/random.h"
#include "base/text_format.h"
#include "game_ui/flows/purchase_windows.h"
#include "game_ui/flows/reward_service.h"
#include "game_ui/home/home_news.h"
#include "game_ui/home_settings/home_settings.h"
#include "game_ui/login_bonus/login_bonus.h"
#include "game_ui/news/news.h"
#include "game_ui/reward/reward.h"
#include "game_ui/services/badge_service.h"
#include "game_ui/services/jump_helper.h"
#include "game_ui/services/record_writes.h"
#include "game_ui/services/throttled_api_service.h"
#include "game_ui/seven_days/seven_days.h"
#include "game_ui/shop/shop_flash_sale.h"
#include "platform/platform.h"
#include "ui_framework/open.h"

/// What a window over home has brought may have been the goal.
HomeController::HomeController() {
  memoryDB.OnUpdated.Subscribe(disposables, [this] {
    if (!Showing().stop_requested()) RefreshMissions();
  });
}

// ---- On every arrival

void HomeController::Refresh() {
  IsUiActive = false;
  IsScreenOffButtonActive = false;
  sun.Run([this] { return FollowTheSun(); }).Forget();
  RefreshBackground();
  RefreshMissions();
  countdown.Run([this] { return CountDownFlashSale(); }).Forget();
}

void HomeController::RefreshMissions() {
  guideMission = missions.CreateGuideMissionArgs();
  GuideMission = guideMission ? HomeGuideMission{guideMission->Description, static_cast<bool>(guideMission->JumpType)}
                              : HomeGuideMission{};
  auto groups = missions.GetProcessingGradualMissionGroups();
  std::ranges::sort(groups, {}, [](auto& group) { return group->Id; });
  sevenDaysMissions.clear();
  for (auto& group : groups) sevenDaysMissions.push_back(group->GradualMissionGroupMasterId);
  bool hasBadge = std::ranges::any_of(groups, [this](auto& group) { return badges.HasGradualMissionBadge(group); });
  SevenDaysMission = HomeSevenDaysMission{!groups.empty(), hasBadge};
}

Task<> HomeController::CheckVipRank() {
  auto own = memoryDB.VipRanks.First();
  if (!own) co_return;
  int highest = 0, required = 0;
  for (auto rank : memoryDB.VipRanksMaster) {
    highest = std::max(highest, rank->Rank);
    if (rank->Rank == own->Rank) required = rank->RequiredPoint;
  }
  // What comes of it waits with the other notifications.
  if (own->Rank < highest && own->Point >= required) co_await api.Note(PostApiVipRankLevelUp);
}

Task<> HomeController::CheckInboxes() { return throttledApi.PostApiInboxesCheck(); }

Task<> HomeController::FollowTheSun() {
  while (true) {
    auto now = GameDate::From(time.Now());
    Hour = now.Hour + now.Minute / 60.0;
    co_await Delay(60, TimeKind::Unscaled, Showing());
  }
}

void HomeController::ShowUi(bool on) {
  IsUiActive = on;
  IsScreenOffButtonActive = !on;
}

// ---- The room

void HomeController::RefreshBackground() {
  backgrounds = HomeBackgrounds(memoryDB, speeches, scenarios);
  bool isRandom = memoryDB.HomeBackgroundConfigurations.First()->IsRandom;
  current = isRandom ? Random::Index(backgrounds.size()) : LastSeen(backgrounds, memoryDB);
  CanChangeBackground = backgrounds.size() > 1;
  Conversation.Forget();
  OnBackgroundChanged();
}

const HomeBackgroundView* HomeController::Background() const {
  return current < backgrounds.size() ? &backgrounds[current] : nullptr;
}

void HomeController::ChangeBackground(int step) {
  if (!IsUiActive.Value() || backgrounds.empty() || IsBackgroundLoading.Value()) return;
  current = Around(current, step, backgrounds.size());
  Conversation.Forget();
  OnBackgroundChanged();
}

void HomeController::PlaySpeechIfAvailable(opt<SpineTapPositionTypes> tap, opt<double> at, bool idle) {
  auto* background = Background();
  if (!background || IsBackgroundLoading.Value() || Film.View->IsPlaying) return;
  Announce();
  if (auto turn = Conversation.Next(*background, tap, at, idle)) OnSpeech(*turn);
}

void HomeController::SaveLastViewed() {
  auto configuration = memoryDB.HomeBackgroundConfigurations.First();
  auto* shown = Background();
  if (!configuration || !shown || configuration->LastViewSlotNumber == shown->Slot) return;
  auto stay = [slot = shown->Slot](auto& home) { home.LastViewSlotNumber = slot; };
  memoryDB.Note(configuration, stay);
  writes.Note([&db = memoryDB, &api = api, stay](StopToken stop) {
    db.Note(db.HomeBackgroundConfigurations.First(), stay);  // the answer to a change has brought back the last one
    auto home = db.HomeBackgroundConfigurations.First();
    return api.Note(PostApiHomeRandomConfiguration,
                    {.IsRandom = home->IsRandom, .LastViewSlotNumber = home->LastViewSlotNumber}, stop);
  });
}

// ---- The way in

Task<> HomeController::ShowRewards(list<one<ReceivedThing>> things, std::optional<std::string> title) {
  co_await rewards.NavigateReward({{.Title = std::move(title), .ReceivedThings = std::move(things)}});
}

Task<> HomeController::RecoverPurchases() {
  co_await news.ReceivePurchases();
  for (auto& payment : platform.StrandedPayments()) {
    co_await UntilRead(OpenStrandedPaymentWindow(navigator, memoryDB, payment), [&] { platform.HasTold(payment); });
  }
  co_await ShowEach(purchases.ForHome, [this](auto& purchase) {
    return purchase.IsDraw ? ShowRewards(purchase.Things) : OpenOwedPurchaseWindow(navigator, purchase);
  });
  co_await news.ReceiveDueLoginBonuses();
  if (std::exchange(news.WasOwed, false)) co_await news.ReceiveOwedLoginBonuses();
}

Task<> HomeController::ShowLoginBonus(one<LoginBonus> bonus) { co_await OpenLoginBonusWindow(navigator, *bonus, true); }

Task<> HomeController::ShowLoginRewards() {
  news.LoginBonusesHaveBeenRead();  // before the player goes on from what they have brought
  return ShowTogether(news.ReceivedThings, [this](auto& things) { return ShowRewards(things); });
}

Task<> HomeController::ShowSubscription() {
  co_await news.ReceiveSubscription();
  co_await ShowTogether(news.SubscriptionRewards,
                        [this](auto& things) { return ShowRewards(things, "サブスクリプション特典"); });
}

Task<> HomeController::ShowNews() {
  return ShowTogether(news.ImageAnnouncements, [this](auto& images) { return Open(navigator, NewsPopArgs{images}); });
}

Task<> HomeController::ShowArticles() {
  auto aWeekAgo = time.Now() - std::chrono::days(7);
  auto isNew = [aWeekAgo](auto& article) { return article->Updated && article->LastModifiedAt > aWeekAgo; };
  if (std::ranges::none_of(news.ArticleAnnouncements, isNew)) co_return;
  co_await ShowTogether(news.ArticleAnnouncements, [this](auto& articles) { return ReadArticles(articles); });
}
Task<> HomeController::ReadArticles(std::vector<one<ArticleAnnouncementMaster>> articles) {
  auto jump = co_await Open(navigator, NewsArgs{std::move(articles)});
  if (jump.JumpType) co_await jumps.MoveTo(jump.JumpType, jump.TargetValue);
}

// ---- Flash sales

Task<> HomeController::CountDownFlashSale() {
  // "残り2日", "残り5時間", "残り30分", "残り12秒"
  constexpr TimeFormat LargestUnit{.MinUnitType = TimeUnits::Second, .MinUnitThreshold = 0, .UnitCount = 1};
  auto isAhead = [this](const auto& sale) { return sale->CloseDateTime > time.Now(); };
  while (true) {
    if (std::ranges::none_of(memoryDB.Flashes, isAhead)) break;
    opt<Instant> end;
    auto consider = [&](const auto& sale) {
      if (isAhead(sale) && (!end || sale->CloseDateTime < *end)) end = sale->CloseDateTime;
    };
    if (auto sales = co_await api.Meanwhile(GetApiFlashes)) std::ranges::for_each(sales.Data, consider);
    else std::ranges::for_each(memoryDB.Flashes, consider);  // an answer that was lost ends no sale
    if (!end) break;
    while (*end > time.Now()) {
      FlashSale = "残り" + GetFormattedTimeUntilTarget(time.Now(), *end, LargestUnit);
      co_await Delay(1, TimeKind::Unscaled, Showing());
    }
  }
  FlashSale = "";
}

Task<> HomeController::OpenFlashSaleWindow() {
  co_await Open(navigator, ShopFlashSaleWindowArgs{});
  countdown.Run([this] { return CountDownFlashSale(); }).Forget();
}

// ---- Where the buttons lead

Task<> HomeController::MoveToHomeSettings() { return MoveTo(navigator, HomeSettingsArgs{}); }

Task<> HomeController::MoveToSevenDaysMission() {
  if (sevenDaysMissions.empty()) co_return;
  opt<i64> chosen = sevenDaysMissions.front();
  if (sevenDaysMissions.size() > 1) chosen = co_await Open(navigator, SevenDaysMissionListArgs{sevenDaysMissions});
  if (chosen) co_await jumps.MoveTo(JumpTypes::GradualMission, chosen);
}

Task<> HomeController::MoveToFromGuideMission() {
  if (guideMission) co_await jumps.MoveTo(guideMission->JumpType, guideMission->JumpTargetId);
}
