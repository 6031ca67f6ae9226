#pragma once

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "game_ui/home/home.h"
#include "game_ui/home/home_background.h"
#include "game_ui/page/film.h"
#include "game_ui/services/mission_service.h"

class IBadgeService;
class IJumpHelper;
class IPlatform;
class IPurchaseService;
class IRewardService;
class IThrottledApiService;
class HomeNews;
class RecordWrites;
struct ArticleAnnouncementMaster;
struct LoginBonus;
struct ReceivedThing;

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
  HomeController();

  Property<bool> IsUiActive, IsScreenOffButtonActive, CanChangeBackground;
  Property<int> Announcements;      // how often the player was told that there are more rooms
  Property<std::string> FlashSale;  // how long the next one still lasts; empty without one
  Property<HomeGuideMission> GuideMission;
  Property<HomeSevenDaysMission> SevenDaysMission;
  Property<double> Hour;  // of the game's day
  FilmScreen Film;
  FIELDS(IsUiActive, IsScreenOffButtonActive, CanChangeBackground, Announcements, FlashSale, GuideMission,
         SevenDaysMission, Hour, Film)

  // ---- On every arrival
  /// What home shows, as far as the store knows it.
  void Refresh();
  Task<> CheckVipRank();
  Task<> CheckInboxes();

  // ---- The way in
  /// Hands out what was paid for and never given, and the login bonuses that come with it.
  Task<> RecoverPurchases();
  /// Opens the window of one bonus.
  Task<> ShowLoginBonus(one<LoginBonus> bonus);
  /// What all of them gave.
  Task<> ShowLoginRewards();
  Task<> ShowSubscription();
  Task<> ShowNews();
  Task<> ShowArticles();

  // ---- The room
  /// None before the player has put one together.
  const HomeBackgroundView* Background() const;
  Signal<> OnBackgroundChanged;
  Property<bool> IsBackgroundLoading;  // then swipes and arrows wait
  Signal<HomeTurn> OnSpeech;
  HomeConversation Conversation;
  void PlaySpeechIfAvailable(opt<SpineTapPositionTypes> tap, opt<double> at, bool idle);
  /// The server remembers where the player left.
  void SaveLastViewed();

  void ShowUi(bool on);
  /// The screen is the player's, who may have hidden the buttons.
  bool IsOpen() const { return IsUiActive.Value() || IsScreenOffButtonActive.Value(); }
  void Announce() { Announcements = Announcements.Value() + 1; }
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
  Task<> ReadArticles(std::vector<one<ArticleAnnouncementMaster>> articles);
  Task<> ShowRewards(list<one<ReceivedThing>> things, std::optional<std::string> title = {});

  IGameNavigator& navigator = Given();
  IMemoryDB& memoryDB = Given();
  IAdjustedTime& time = Given();
  IApiClient& api = Given();
  IPlatform& platform = Given();
  IHomeSpeechService& speeches = Given();
  IScenarioService& scenarios = Given();
  IMissionService& missions = Given();
  IBadgeService& badges = Given();
  IThrottledApiService& throttledApi = Given();
  IJumpHelper& jumps = Given();
  IPurchaseService& purchases = Given();
  IRewardService& rewards = Given();
  HomeNews& news = Given();
  RecordWrites& writes = Given();

  std::vector<HomeBackgroundView> backgrounds;
  std::size_t current = 0;
  std::optional<GuideMissionArgs> guideMission;
  std::vector<i64> sevenDaysMissions;
  Latest countdown, sun;
};
