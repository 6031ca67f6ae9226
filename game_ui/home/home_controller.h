#pragma once

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "game_ui/home/home.h"
#include "game_ui/home/home_background.h"
#include "game_ui/services/mission_service.h"

class IBgmService;
class IDestinations;
class IGameNotificationsMessageBroker;
class IPlatform;
class IThrottledApiService;
struct ArticleAnnouncementMaster;
struct ImageAnnouncementMaster;

/// What the entry flow tells, in its order.
struct HomeNews {
  std::vector<one<ImageAnnouncementMaster>> Movies, Images;
  std::vector<one<ArticleAnnouncementMaster>> Articles;
};

class HomeController : public Controller<> {
 public:
  HomeController(IGameNavigator& navigator, IMemoryDB& memoryDB, IAdjustedTime& time, IApiClient& api,
                 IPlatform& platform, IGameNotificationsMessageBroker& notifications, IHomeSpeechService& speeches,
                 IScenarioService& scenarios, IThrottledApiService& throttledApi, IDestinations& destinations);

  Property<bool> IsUiActive, CanChangeBackground;
  Property<std::string> FlashSale;  // what is left of the one that ends first; empty without one
  FIELDS(IsUiActive, CanChangeBackground, FlashSale)

  /// Everything that home shows, but not the entry flow.
  Task<> Refresh(std::shared_ptr<HomeArgs> args);
  /// Purchases that were paid and never given, and the login bonuses that come with them.
  Task<> RecoverPurchases();
  Task<HomeNews> FetchNews();
  Task<> ShowArticles(const HomeNews& news);
  void CompleteEntryFlow();

  /// None before the player has any.
  const HomeBackgroundView* Background() const;
  Signal<> OnBackgroundChanged;
  HomeSpeechChooser Chooser;
  /// The server remembers where the player left.
  Task<> PostLastViewed();

  void ShowUi(bool on) { IsUiActive = on; }
  void ChangeBackground(int step);
  Task<> MoveToHomeSettings();
  Task<> OpenFlashSaleWindow();
  ACTIONS(ShowUi, ChangeBackground, MoveToHomeSettings, OpenFlashSaleWindow)

 private:
  void RefreshBackground();
  Task<> CheckVipRank();
  Task<> CountDownFlashSale();

  IGameNavigator& navigator;
  IMemoryDB& memoryDB;
  IAdjustedTime& time;
  IApiClient& api;
  IPlatform& platform;
  IGameNotificationsMessageBroker& notifications;
  IHomeSpeechService& speeches;
  IScenarioService& scenarios;
  IThrottledApiService& throttledApi;
  IDestinations& destinations;
  std::shared_ptr<HomeArgs> args;
  std::vector<HomeBackgroundView> backgrounds;
  std::size_t current = 0;
  Latest countdown;
};
