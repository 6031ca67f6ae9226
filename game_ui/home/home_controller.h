#pragma once

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "game_ui/home/home.h"
#include "game_ui/home/home_background.h"
#include "game_ui/services/mission_service.h"

class IBadgeService;
class IDestinations;
class IJumpHelper;
class IPlatform;
class IThrottledApiService;
struct ArticleAnnouncementMaster;
struct ImageAnnouncementMaster;
struct LoginBonus;

/// What the player is told on the way in, in the order in which it is shown.
struct HomeEntryFlow {
  std::vector<one<ImageAnnouncementMaster>> MovieAnnouncements;
  std::map<LoginBonusTypes, std::vector<one<LoginBonus>>> LoginBonuses;
  std::vector<one<ReceivedThing>> ReceivedThings;  // from all login bonuses together
  std::vector<one<ImageAnnouncementMaster>> ImageAnnouncements;
  std::vector<one<ArticleAnnouncementMaster>> ArticleAnnouncements;
};

struct HomeGuideMission {
  std::string Text;  // empty when none is due
  bool CanJump{};
  FIELDS(Text, CanJump)
};
struct HomeSevenDaysMission {
  bool IsShown{}, HasBadge{};
  FIELDS(IsShown, HasBadge)
};

class HomeController : public Controller<> {
 public:
  HomeController(IGameNavigator& navigator, IMemoryDB& memoryDB, IAdjustedTime& time, IApiClient& api,
                 IPlatform& platform, IHomeSpeechService& speeches, IScenarioService& scenarios,
                 IMissionService& missions, IBadgeService& badges, IThrottledApiService& throttledApi,
                 IDestinations& destinations, IJumpHelper& jumps);

  Property<bool> IsUiActive, IsMoviePlaying, CanChangeBackground;
  Property<std::string> FlashSale;  // how long the next one still lasts; empty without one
  Property<HomeGuideMission> GuideMission;
  Property<HomeSevenDaysMission> SevenDaysMission;
  Property<double> Hour;  // of the game's day
  FIELDS(IsUiActive, IsMoviePlaying, CanChangeBackground, FlashSale, GuideMission, SevenDaysMission, Hour)

  // ---- On every arrival
  /// What home shows, as far as the store knows it.
  void Refresh(std::shared_ptr<HomeArgs> args);
  Task<> CheckVipRank();
  Task<> CheckInboxes();

  // ---- The way in
  /// Hands out what was paid for and never given, and the login bonuses that come with it.
  Task<> RecoverPurchases();
  Task<HomeEntryFlow> ReadEntryFlow();
  /// Opens the window of one bonus, which then counts as shown.
  Task<> ShowLoginBonus(one<LoginBonus> bonus);
  Task<> ShowSubscription();
  Task<> ShowNews(std::vector<one<ImageAnnouncementMaster>> images);
  Task<> ShowArticles(std::vector<one<ArticleAnnouncementMaster>> articles);

  // ---- The room
  /// None before the player has put one together.
  const HomeBackgroundView* Background() const;
  Signal<> OnBackgroundChanged;
  bool IsBackgroundLoading = false;  // then swipes and arrows wait
  Signal<HomeTurn> OnSpeech;
  HomeConversation Conversation;
  void PlaySpeechIfAvailable(std::optional<SpineTapPositionTypes> tap, std::optional<double> at, bool idle);
  /// The server remembers where the player left.
  Task<> PostLastViewed();

  void ShowUi(bool on) { IsUiActive = on; }
  void ChangeBackground(int step);
  Task<> MoveToHomeSettings();
  Task<> OpenFlashSaleWindow();
  Task<> MoveToSevenDaysMission();
  Task<> MoveToFromGuideMission();
  ACTIONS(ShowUi, ChangeBackground, MoveToHomeSettings, OpenFlashSaleWindow, MoveToSevenDaysMission,
          MoveToFromGuideMission)

 private:
  void RefreshBackground();
  void RefreshMissions();
  Task<> CountDownFlashSale();
  Task<> FollowTheSun();
  void Keep(const list<one<LoginBonusResult>>& results);

  IGameNavigator& navigator;
  IMemoryDB& memoryDB;
  IAdjustedTime& time;
  IApiClient& api;
  IPlatform& platform;
  IHomeSpeechService& speeches;
  IScenarioService& scenarios;
  IMissionService& missions;
  IBadgeService& badges;
  IThrottledApiService& throttledApi;
  IDestinations& destinations;
  IJumpHelper& jumps;

  std::shared_ptr<HomeArgs> args;
  std::vector<HomeBackgroundView> backgrounds;
  std::size_t current = 0;
  std::optional<GuideMissionArgs> guideMission;
  std::vector<i64> sevenDaysMissions;
  Latest countdown, sun;
};
