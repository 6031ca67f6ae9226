#pragma once

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "base/player_text.h"
#include "game_ui/header/header.h"
#include "ui_framework/navigator.h"

class IDestinations;
class IMemoryDB;
class IRealtimeService;
class IThrottledApiService;
class IToastComponent;

/// A row of the footer or of the menu.
struct HeaderButton {
  int Key{};
  std::string Text, Icon;
  bool IsPresent = false, IsLocked = false;
  std::string Badge;
  FIELDS(Key, Text, Icon, IsPresent, IsLocked, Badge)
};

struct HeaderModel {
  // Which parts are shown.
  bool Title{}, Money{}, Gem{}, Menu{}, Home{}, Ticket{}, Point{}, Profile{}, Footer{}, GemDetail{}, VipRank{};
  std::string TitleText;
  bool CanBack{}, CanHelp{};
  FIELDS(Title, Money, Gem, Menu, Home, Ticket, Point, Profile, Footer, GemDetail, VipRank, TitleText, CanBack, CanHelp)
};

struct HeaderUserModel {
  std::string Money, Gems, PaidGems, Tickets, TicketPicture, Points, PointPicture, Rank, TotalPower, VipRank;
  PlayerText Name;
  std::string Picture, Frame;
  bool HasNews{};
  FIELDS(Money, Gems, PaidGems, Tickets, TicketPicture, Points, PointPicture, Rank, TotalPower, VipRank, Name, Picture,
         Frame, HasNews)
};

struct MiningProgressModel {
  enum class States { None, Active, Slow, Stop };
  States State{};
  std::string Time;
  FIELDS(State, Time)
};

class HeaderController : public Controller<> {
 public:
  HeaderController(IGameNavigator& navigator, IToastComponent& toast, IMemoryDB& memoryDB, IAdjustedTime& time,
                   IApiClient& api, IThrottledApiService& throttledApi, IRealtimeService& realtime,
                   IDestinations& destinations);

  Property<bool> IsShown, IsMenuOpen;
  Property<HeaderModel> Model;
  Property<HeaderUserModel> User;
  Property<std::vector<HeaderButton>> FooterButtons, ContentButtons, SettingsButtons;
  Property<PlayerText> LatestMessage;
  Property<MiningProgressModel> Mining;
  FIELDS(IsShown, IsMenuOpen, Model, User, FooterButtons, ContentButtons, SettingsButtons, LatestMessage, Mining)

  Task<bool> Show(std::shared_ptr<ViewArgs>) { co_return true; }
  Task<> Refresh(HeaderArgs args);
  void RefreshOnUpdateUserData();
  void ShowMoney(std::int64_t count);

  void OpenMenu();
  void CloseMenu() { IsMenuOpen = false; }
  Task<> MoveBack();
  Task<> PressFooter(int key);
  Task<> PressContent(int key);
  Task<> PressSettings(int key);
  Task<> OpenNews();
  Task<> OpenHelp();
  Task<> OpenUserProfileWindow();
  Task<> OpenSmartDevice();
  Task<> MoveToGemShop();
  Task<> MoveToExchange();
  Task<> MoveToRanking();
  Task<> MoveToVipRank();
  Task<> OpenGemDetailWindow();
  ACTIONS(OpenMenu, CloseMenu, MoveBack, PressFooter, PressContent, PressSettings, OpenNews, OpenHelp,
          OpenUserProfileWindow, OpenSmartDevice, MoveToGemShop, MoveToExchange, MoveToRanking, MoveToVipRank,
          OpenGemDetailWindow)

 private:
  Task<> RefreshBadges();
  void RefreshMining();
  Task<> Tick();
  void ShowMessage(const one<struct ChatMessage>& message);

  IGameNavigator& navigator;
  IToastComponent& toast;
  IMemoryDB& memoryDB;
  IAdjustedTime& time;
  IApiClient& api;
  IThrottledApiService& throttledApi;
  IRealtimeService& realtime;
  IDestinations& destinations;
  HeaderArgs args;
  Latest badges, minutes;
};
