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
#include "game_ui/flows/purchase_service.h"
#include "game_ui/flows/reward_service.h"
#include "game_ui/home_settings/home_settings.h"
#include "game_ui/login_bonus/login_bonus.h"
#include "game_ui/news/news.h"
#include "game_ui/services/badge_service.h"
#include "game_ui/services/jump_helper.h"
#include "game_ui/services/login_bonus_service.h"
#include "game_ui/services/record_writes.h"
#include "game_ui/services/throttled_api_service.h"
#include "game_ui/seven_days/seven_days.h"
#include "game_ui/shop/shop_flash_sale.h"
#include "platform/platform.h"
#include "ui_framework/open.h"

/// What a window over home has brought may have been the goal.
HomeController::HomeController() {
  memoryDB.OnUpdated.Subscribe(disposables, [this] {
    if (args && !Showing().stop_requested()) RefreshMissions();
  });
}

// ---- On every arrival

void HomeController::Refresh(std::shared_ptr<HomeArgs> next) {
  args = std::move(next);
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
  if (own->Rank < highest && own->Point >= required) (void)co_await api(PostApiVipRankLevelUp);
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

void HomeController::PlaySpeechIfAvailable(std::optional<SpineTapPositionTypes> tap, std::optional<double> at,
                                           bool idle) {
  auto* background = Background();
  if (!background || IsBackgroundLoading.Value() || Film.View->IsPlaying) return;
  Announce();
  if (auto turn = Conversation.Next(*background, tap, at, idle)) OnSpeech(*turn);
}

Task<> HomeController::PostLastViewed() {
  auto configuration = memoryDB.HomeBackgroundConfigurations.First();
  auto* shown = Background();
  if (!configuration || !shown || configuration->LastViewSlotNumber == shown->Slot) co_return;
  (void)co_await writes.Run([&db = memoryDB, &api = api, slot = shown->Slot] {
    return api(PostApiHomeRandomConfiguration,
               {.IsRandom = db.HomeBackgroundConfigurations.First()->IsRandom, .LastViewSlotNumber = slot});
  });
}

// ---- The way in

Task<> HomeController::ShowRewards(list<one<ReceivedThing>> things, std::optional<std::string> title) {
  if (things.empty()) co_return;
  co_await rewards.NavigateReward({{.Title = std::move(title), .ReceivedThings = std::move(things)}});
}

Task<> HomeController::RecoverPurchases() {
  bool wasOwed = co_await platform.ProcessPendingTransactions();
  for (auto process : {&IPurchaseService::ProcessPendingFlashRelays, &IPurchaseService::ProcessPendingFlashSegments,
                       &IPurchaseService::ProcessPendingFlashTiers, &IPurchaseService::ProcessPendingShopProducts}) {
    if (co_await (purchases.*process)()) wasOwed = true;
  }
  for (auto& draw : co_await purchases.ProcessPendingGachas()) {
    for (auto* things : {&draw->ReceivedThings, &draw->ReceivedBonusThings, &draw->ReceivedPointRewards}) {
      if (!things->empty()) wasOwed = true;
      co_await ShowRewards(*things);
    }
  }
  if (stamps.AreDue()) co_return co_await ReceiveLoginBonuses();
  if (!wasOwed) co_return;
  auto bonuses = co_await stamps.Receive();
  std::ranges::copy(bonuses.Data, std::back_inserter(args->LoginBonusResults));
}

Task<> HomeController::ReceiveLoginBonuses() {
  auto bonuses = co_await stamps.Receive();
  if (!bonuses) co_return;
  args->LoginBonusResults = bonuses.Data;
  args->ShouldShowNews = args->ShouldVerifySubscription = true;
}

Task<HomeEntryFlow> HomeController::ReadEntryFlow() {
  HomeEntryFlow flow;
  for (auto& result : args->LoginBonusResults) {
    std::ranges::copy(result->ReceivedThings, std::back_inserter(flow.ReceivedThings));
    auto bonus = memoryDB.LoginBonuses[result->LoginBonusId];
    auto master = bonus->LoginBonusMasterId.Find();
    if (!master || !IsWithin(time.Now(), master->StartDate, master->EndDate, Bounds::None)) continue;
    auto& shown = flow.LoginBonuses[master->Type];  // each once, however much it brought
    if (std::ranges::find(shown, bonus) == shown.end()) shown.push_back(bonus);
  }
  if (!std::exchange(args->ShouldShowNews, false)) co_return flow;
  auto asking = api(PostApiAnnouncementsImages);
  auto articles = co_await api(GetApiAnnouncementsArticles);
  auto images = co_await asking;
  for (auto& image : images.Data) {
    bool isMovie = image->Type == ImageAnnouncementTypes::Movie;
    if (image->Updated) (isMovie ? flow.MovieAnnouncements : flow.ImageAnnouncements).push_back(image);
  }
  std::ranges::stable_sort(flow.MovieAnnouncements, std::ranges::greater(), [](auto& movie) { return movie->Order; });
  flow.ArticleAnnouncements = articles.Data;
  co_return flow;
}

Task<> HomeController::ShowLoginBonus(one<LoginBonus> bonus) { co_await OpenLoginBonusWindow(navigator, *bonus, true); }

Task<> HomeController::ShowLoginRewards(list<one<ReceivedThing>> things) {
  CompositeDisposable atEnd;  // a guide that waits for the bonuses speaks after the summary, also when that fails
  atEnd += Disposable::Create([args = args] { args->LoginBonusResults.clear(); });
  co_await ShowRewards(std::move(things));
}

Task<> HomeController::ShowSubscription() {
  bool isOpen = std::ranges::any_of(memoryDB.Subscriptions, [](auto subscription) { return !subscription->IsClosed; });
  if (!args->ShouldVerifySubscription || !isOpen) co_return;
  auto received = co_await api(PostApiSubscriptionUpdate);
  co_await ShowRewards(received.Data, "サブスクリプション特典");
}

Task<> HomeController::ShowNews(list<one<ImageAnnouncementMaster>> images) {
  if (!images.empty()) co_await Open(navigator, NewsPopArgs{std::move(images)});
}

Task<> HomeController::ShowArticles(list<one<ArticleAnnouncementMaster>> articles) {
  auto aWeekAgo = time.Now() - std::chrono::days(7);
  bool isNew = std::ranges::any_of(
      articles, [aWeekAgo](auto& article) { return article->Updated && article->LastModifiedAt > aWeekAgo; });
  if (!isNew) co_return;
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
    auto sales = co_await api(GetApiFlashes);
    std::optional<Instant> end;
    for (auto& sale : sales.Data) {
      if (isAhead(sale) && (!end || sale->CloseDateTime < *end)) end = sale->CloseDateTime;
    }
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
