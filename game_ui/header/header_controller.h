#pragma once

#include <memory>
#include <vector>

#include "api/records/record.h"
#include "game_ui/header/header_state.h"
#include "ui_framework/navigator.h"

class IAdjustedTime;
class IBackgroundManager;
class IBadgeService;
class IContactService;
class IDestinations;
class IGameNotificationsMessageBroker;
class IMemoryDB;
class IMissionService;
class IRealtimeService;
class IThrottledApiService;
class IToastComponent;
class IUnlockFunctionService;
struct ChatMessage;

class HeaderController : public Controller<> {
 public:
  HeaderController(IGameNavigator& navigator, IToastComponent& toast, IMemoryDB& memoryDB, IAdjustedTime& time,
                   IThrottledApiService& throttledApi, IRealtimeService& realtime, IDestinations& destinations,
                   IBadgeService& badgeService, IUnlockFunctionService& unlockFunctions, IMissionService& missions,
                   IContactService& contact, IGameNotificationsMessageBroker& notifications,
                   IBackgroundManager& background);

  Property<bool> IsShown, IsMenuOpen;
  Property<HeaderModel> Model;
  Property<HeaderUserModel> User;
  Property<std::vector<HeaderButton>> FooterButtons, ContentButtons, SettingsButtons;
  Property<bool> HasSmartDeviceBadge;
  Property<PlayerText> LatestMessage;
  Property<MiningProgressModel> Mining;
  FIELDS(IsShown, IsMenuOpen, Model, User, FooterButtons, ContentButtons, SettingsButtons, HasSmartDeviceBadge,
         LatestMessage, Mining)

  Task<bool> Show(std::shared_ptr<ViewArgs>) { co_return true; }
  const HeaderArgs& Args() const { return args; }
  void Refresh(HeaderArgs next);
  /// After every answer that brought rows: the menu closes, since what it showed has changed.
  void RefreshOnUpdateUserData();
  void ShowMoney(std::int64_t count);

  void OpenMenu();
  void CloseMenu();
  Task<> PressFooter(FooterButtonFlags type);
  Task<> PressContent(ContentButtonFlags type);
  Task<> PressSettings(SettingsButtonFlags type);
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
  ACTIONS(OpenMenu, CloseMenu, PressFooter, PressContent, PressSettings, OpenChat, MoveToMainQuest, OpenIdleActivity,
          MoveBack, MoveToHome, MoveToGemShop, MoveToExchange, MoveToRanking, MoveToVipRank, OpenNews, OpenHelp,
          OpenUserProfileWindow, OpenSmartDevice, OpenGemDetailWindow)

 private:
  void ShowFooter();
  Task<> RefreshFooterBadges();
  Task<> RefreshContentPanel();
  Task<> RefreshNavigation();
  Task<> WatchMining();
  Task<> PlayUnlock();
  void FollowChat(bool on);
  void ShowMessage(const one<ChatMessage>& message);
  Task<> OpenSerialCode();

  IGameNavigator& navigator;
  IToastComponent& toast;
  IMemoryDB& memoryDB;
  IAdjustedTime& time;
  IThrottledApiService& throttledApi;
  IRealtimeService& realtime;
  IDestinations& destinations;
  IBadgeService& badgeService;
  IUnlockFunctionService& unlockFunctions;
  IMissionService& missions;
  IContactService& contact;
  IGameNotificationsMessageBroker& notifications;
  IBackgroundManager& background;

  HeaderArgs args;
  FooterButtonFlags badges{}, unlocking{};
  bool followsChat = false;
  Latest footer, content, navigation, mining, unlock, chat;
};
