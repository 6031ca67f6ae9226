#include "game_ui/home/home_controller.h"

#include <algorithm>
#include <fmt/format.h>

#include "api/endpoints/goods.h"
#include "api/endpoints/home.h"
#include "api/records/all.h"
#include "api/store/memory_db.h"
#include "base/log.h"
#include "base/loop.h"
#include "base/random.h"
#include "game_ui/services/destinations.h"
#include "game_ui/services/notifications_broker.h"
#include "game_ui/services/throttled_api_service.h"
#include "platform/platform.h"

namespace {

/// The largest unit alone: "残り2日", "残り5時間", "残り30分", "残り12秒".
std::string Remaining(Instant::Duration left) {
  using namespace std::chrono;
  auto seconds = floor<std::chrono::seconds>(left).count();
  if (seconds >= 86400) return fmt::format("残り{}日", seconds / 86400);
  if (seconds >= 3600) return fmt::format("残り{}時間", seconds / 3600);
  if (seconds >= 60) return fmt::format("残り{}分", seconds / 60);
  return fmt::format("残り{}秒", seconds);
}

}  // namespace

HomeController::HomeController(IGameNavigator& navigator, IMemoryDB& memoryDB, IAdjustedTime& time, IApiClient& api,
                               IPlatform& platform, IGameNotificationsMessageBroker& notifications,
                               IHomeSpeechService& speeches, IScenarioService& scenarios,
                               IThrottledApiService& throttledApi, IDestinations& destinations)
    : navigator(navigator),
      memoryDB(memoryDB),
      time(time),
      api(api),
      platform(platform),
      notifications(notifications),
      speeches(speeches),
      scenarios(scenarios),
      throttledApi(throttledApi),
      destinations(destinations) {}

Task<> HomeController::Refresh(std::shared_ptr<HomeArgs> next) {
  args = std::move(next);
  notifications.TurnOff();  // until the entry flow is over
  IsUiActive = false;
  RefreshBackground();
  co_await CheckVipRank();
  co_await throttledApi.PostApiInboxesCheck();
  countdown.Run([this] { return CountDownFlashSale(); }).Forget();
}

void HomeController::CompleteEntryFlow() { notifications.TurnOn(); }

Task<> HomeController::CheckVipRank() {
  auto own = memoryDB.VipRanks.First();
  if (!own) co_return;
  for (auto rank : memoryDB.VipRanksMaster) {
    bool isNotTheLast = std::ranges::any_of(memoryDB.VipRanksMaster, [&](auto other) { return other->Rank > rank->Rank; });
    if (rank->Rank == own->Rank && isNotTheLast && own->Point >= rank->RequiredPoint) {
      (void)co_await api(PostApiVipRankLevelUp);
      co_return;
    }
  }
}

// ---- The backgrounds

void HomeController::RefreshBackground() {
  auto configuration = memoryDB.HomeBackgroundConfigurations.First();
  backgrounds.clear();
  for (auto slot : memoryDB.HomeBackgroundConfigurationSlots) {
    if (slot->Type && !slot->IsAdult) backgrounds.push_back(MakeHomeBackground(*slot, memoryDB, speeches, scenarios));
  }
  auto last = std::ranges::find(backgrounds, configuration->LastViewSlotNumber, &HomeBackgroundView::Slot);
  current = configuration->IsRandom       ? Random::Index(backgrounds.size())
            : last == backgrounds.end() ? 0
                                        : static_cast<std::size_t>(last - backgrounds.begin());
  CanChangeBackground = backgrounds.size() > 1;
  Chooser.Forget();
  OnBackgroundChanged();
}

const HomeBackgroundView* HomeController::Background() const {
  return current < backgrounds.size() ? &backgrounds[current] : nullptr;
}

void HomeController::ChangeBackground(int step) {
  if (!IsUiActive.Value() || backgrounds.empty()) return;
  auto count = static_cast<int>(backgrounds.size());
  current = static_cast<std::size_t>((static_cast<int>(current) + step + count) % count);
  Chooser.Forget();
  OnBackgroundChanged();
}

Task<> HomeController::PostLastViewed() {
  auto configuration = memoryDB.HomeBackgroundConfigurations.First();
  auto* shown = Background();
  if (!configuration || !shown || configuration->LastViewSlotNumber == shown->Slot) co_return;
  (void)co_await api(PostApiHomeRandomConfiguration,
                     {.IsRandom = configuration->IsRandom, .LastViewSlotNumber = shown->Slot});
}

// ---- The entry flow

Task<> HomeController::RecoverPurchases() {
  if (!co_await platform.ProcessPendingTransactions()) co_return;
  auto bonuses = co_await api(PostApiLoginBonusesTryReceive);
  for (auto& result : bonuses.Data) args->LoginBonusResults[result->LoginBonusId].push_back(result);
}

Task<HomeNews> HomeController::FetchNews() {
  HomeNews news;
  if (!std::exchange(args->ShouldShowNews, false)) co_return news;
  auto asking = api(PostApiAnnouncementsImages);
  auto articles = co_await api(GetApiAnnouncementsArticles);
  auto images = co_await asking;
  for (auto& image : images.Data) {
    if (image->Updated) (image->Type == ImageAnnouncementTypes::Movie ? news.Movies : news.Images).push_back(image);
  }
  std::ranges::stable_sort(news.Movies, std::ranges::greater(), [](auto& movie) { return movie->Order; });
  news.Articles = articles.Data;
  co_return news;
}

Task<> HomeController::ShowArticles(const HomeNews& news) {
  constexpr auto Fresh = std::chrono::days(7);
  bool isNew = std::ranges::any_of(news.Articles, [&](auto& article) {
    return article->Updated && article->LastModifiedAt + Fresh > time.Now();
  });
  if (isNew && destinations.Has("GameUi/NewsWindow")) co_await destinations.Open("GameUi/NewsWindow", "お知らせ");
}

// ---- Flash sales

Task<> HomeController::CountDownFlashSale() {
  while (true) {
    auto isAhead = [&](const auto& sale) { return sale->CloseDateTime > time.Now(); };
    FlashSale = "";
    if (std::ranges::none_of(memoryDB.Flashes, isAhead)) co_return;
    auto sales = co_await api(GetApiFlashes);
    std::optional<Instant> end;
    for (auto& sale : sales.Data) {
      if (isAhead(sale) && (!end || sale->CloseDateTime < *end)) end = sale->CloseDateTime;
    }
    if (!end) co_return;
    while (*end > time.Now()) {
      FlashSale = Remaining(*end - time.Now());
      co_await Delay(1, TimeKind::Unscaled);
    }
  }
}

Task<> HomeController::OpenFlashSaleWindow() {
  co_await destinations.Open("GameUi/ShopFlashSaleWindow", "フラッシュセール");
  countdown.Run([this] { return CountDownFlashSale(); }).Forget();
}

Task<> HomeController::MoveToHomeSettings() { return destinations.MoveTo("GameUi/HomeSettings", "ホーム設定"); }
