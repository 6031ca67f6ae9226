#pragma once

#include <memory>
#include <vector>

#include "api/records/record.h"
#include "game_ui/header/header_state.h"
#include "game_ui/services/banner_service.h"
#include "ui_framework/navigator.h"

class IAdjustedTime;
class IBackgroundManager;
class IBadgeService;
class IContactService;
class IGameNotificationsMessageBroker;
class IIconDetailNavigator;
class IJumpHelper;
class IMissionService;
class IRealtimeService;
class IThrottledApiService;
class IToastComponent;
class IUnlockFunctionService;
struct ChatMessage;

class HeaderController : public Controller<> {
 public:
  HeaderController();

  Property<bool> IsShown, IsMenuOpen;
  Property<HeaderModel> Model;
  Property<HeaderUserModel> User;
  Property<std::vector<HeaderButton>> FooterButtons, ContentButtons, SettingsButtons;
  Property<std::vector<HeaderBanner>> EventBanners, NavigationBanners;
  Property<bool> HasSmartDeviceBadge, IsSmartDeviceDue;
  Property<std::string> StoryNote;
  Property<PlayerText> LatestMessage;
  Property<MiningProgressModel> Mining;
  FIELDS(IsShown, IsMenuOpen, Model, User, FooterButtons, ContentButtons, SettingsButtons, EventBanners,
         NavigationBanners, HasSmartDeviceBadge, IsSmartDeviceDue, StoryNote, LatestMessage, Mining)

  const HeaderArgs& Args() const { return args; }
  void Refresh(HeaderArgs next);
  void MakeWayFor(const HeaderArgs& next);
  /// After every answer that brought rows: the menu closes, since what it showed has changed.
  void RefreshOnUpdateUserData();
  void ShowMoney(std::int64_t count);

  void OpenMenu();
  void CloseMenu();
  Task<> PressFooter(FooterButtonFlags type);
  Task<> PressContent(ContentButtonFlags type);
  Task<> PressSettings(SettingsButtonFlags type);
  Task<> PressEventBanner(int place) { return MoveTo(eventBanners.at(static_cast<std::size_t>(place))); }
  Task<> PressNavigationBanner(int place) { return MoveTo(navigationBanners.at(static_cast<std::size_t>(place))); }
  Task<> OpenChat() { return PressFooter(FooterButtonFlags::Chat); }
  Task<> MoveToMainQuest() { return PressContent(ContentButtonFlags::MainQuest); }
  Task<> OpenIdleActivity() { return PressContent(ContentButtonFlags::IdleActivity); }
  Task<> MoveBack();
  Task<> MoveToHome();
  Task<> MoveToGemShop();
  Task<> MoveToExchange();
  Task<> MoveToRanking();
  Task<> MoveToVipRank();
  Task<> OpenNews();
  Task<> OpenHelp();
  Task<> OpenUserProfileWindow();
  Task<> OpenSmartDevice();
  Task<> OpenGemDetailWindow();
  Task<> ShowMoneyDetail();
  Task<> ShowGemDetail();
  Task<> ShowTicketDetail();
  Task<> ShowPointDetail();
  ACTIONS(OpenMenu, CloseMenu, PressFooter, PressContent, PressSettings, PressEventBanner, PressNavigationBanner,
          OpenChat, MoveToMainQuest, OpenIdleActivity, MoveBack, MoveToHome, MoveToGemShop, MoveToExchange,
          MoveToRanking, MoveToVipRank, OpenNews, OpenHelp, OpenUserProfileWindow, OpenSmartDevice, OpenGemDetailWindow,
          ShowMoneyDetail, ShowGemDetail, ShowTicketDetail, ShowPointDetail)

 private:
  void ShowFooter();
  void ShowBanners();
  void RefreshMarks();
  Task<> RefreshFooterBadges();
  Task<> RefreshContentPanel();
  Task<> RefreshNavigation();
  void ShowTimes(Instant now);
  Task<> FollowTime();
  Task<> PlayUnlock();
  void FollowChat(bool on);
  void ShowMessage(const one<ChatMessage>& message);
  Task<> MoveTo(BannerArgs banner);
  Task<> Follow(JumpViewModel jump);
  Task<> ShowDetail(IconMainArgs thing);
  Task<> OpenSerialCode();

  IGameNavigator& navigator = Given();
  IToastComponent& toast = Given();
  IMemoryDB& memoryDB = Given();
  IAdjustedTime& time = Given();
  IThrottledApiService& throttledApi = Given();
  IRealtimeService& realtime = Given();
  IJumpHelper& jumps = Given();
  IBadgeService& badgeService = Given();
  IBannerService& banners = Given();
  IUnlockFunctionService& unlockFunctions = Given();
  IMissionService& missions = Given();
  IContactService& contact = Given();
  IGameNotificationsMessageBroker& notifications = Given();
  IBackgroundManager& background = Given();
  IIconDetailNavigator& details = Given();

  HeaderArgs args;
  std::vector<BannerArgs> eventBanners, navigationBanners;
  FooterButtonFlags badges{}, unlocking{};
  bool followsChat = false;
  Latest footer, content, navigation, clock, unlock, chat;
};
