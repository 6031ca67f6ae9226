#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "api/records/enumerations.h"
#include "base/signal.h"
#include "base/task.h"
#include "game_ui/tutorial_guide/guide.h"

class Scope;
enum class ShopPageTypes : std::int32_t;
enum class SmartDeviceTypes;
struct JumpViewModel;

// clang-format off

/// Which parts of the header a screen shows. Without any the whole header is hidden.
FLAGS(HeaderFlags,
  None = 0, Title = 1, Money = 2, Gem = 4, Menu = 8, HideHomeButtonInMenu = 16, Home = 32, Ticket = 64, Point = 128,
  Profile = 256, Footer = 512, Help = 1024, GemDetail = 2048, VipRank = 4096)
/// The buttons of the footer; those from `OpenCircleBattle` on are only said by their badges.
FLAGS(FooterButtonFlags,
  None = 0, Home = 1, Circle = 2, Episode = 4, Quest = 8, Style = 16, Item = 32, Gacha = 64, Shop = 128, Chat = 256,
  OpenCircleBattle = 512, QuestCampaign = 1024, GachaLimmited = 2048, GachaPickup = 4096, GachaFree = 8192,
  ShopNewLineup = 16384)
/// What there is to do today, beside the menu.
FLAGS(ContentButtonFlags, None = 0, Present = 1, Mission = 2, Friend = 4, IdleActivity = 8, MainQuest = 16)
FLAGS(SettingsButtonFlags,
  None = 0, Setting = 1, Account = 2, Profile = 4, HomeSetting = 8, Undecided = 16, Download = 32, Code = 64,
  FriendInvitation = 128, Help = 256, Copy = 512, Contact = 1024, Title = 2048)

// clang-format on

/// What lies behind the title: the strip of the school, or that of the maze.
enum class HeaderTitleBackgrounds { WithBack, Vavad };

/// The guide that the title's lightbulb plays again.
struct HeaderTitleGuide {
  std::string PerformAt;
  GuideUiViewModel UiModel;
  GuideTypes Types = GuideTypes::UnlockFunction;  // only guides of these kinds
};

/// How a screen wants the header:
///
///   header->Apply({.EnableFlags = HeaderFlags::Title | HeaderFlags::Menu, .TitleText = "ミッション"});
struct HeaderArgs {
  HeaderFlags EnableFlags{};
  std::string TitleText;
  HeaderTitleBackgrounds TitleBackground{};
  bool DisableHelp = false, DisableBack = false;
  std::optional<HeaderTitleGuide> Guide;
  bool ShowPaidCore = false;
  std::int64_t TicketMasterId{}, PointMasterId{};  // items whose stock is shown
  opt<ExchangeTypes> ExchangeType;                 // where the point's button leads

  // The buttons that lead to this very screen. They only close the menu.
  FooterButtonFlags AtPresent{};
  bool EnabelButtonAtPresent = false;  // the footer's leads there anew
  ContentButtonFlags ContentAtPresent{};
  SettingsButtonFlags SettingsAtPresent{};

  JumpTypes JumpFrom{};                             // what this screen is to the destinations
  SmartDeviceTypes SmartDeviceFrom{};               // what it is to the phone
  Property<JumpViewModel>* ReactiveJumpModel{};     // takes where the windows of the header lead, instead of leaving
  ShopPageTypes MoveToShopFrom{};                   // the page of the shop that it is
  Property<ShopPageTypes>* ReactiveShopPageType{};  // takes the page that the player chooses, instead of leaving
  std::function<void()> MoveToGemShop;              // in place of the usual way
  bool EnableFreeArrow = false;                     // the arrows that follow the tutorial may show
  int ReturnQuantity = 0;                           // screens that the way back passes over
  opt<GameGuideTypes> GameGuideType;                // the topic of the help button
};

/// The bar over every screen. For views only: each sets it when it is shown.
class IHeaderComponent {
 public:
  virtual ~IHeaderComponent() = default;
  /// Without anything the header is hidden.
  virtual Task<> Apply(HeaderArgs args = {}) = 0;
  /// The parts that the next screen won't have go already, with the screen that had them.
  virtual void MakeWayFor(const HeaderArgs& next) = 0;
  /// How the last screen wanted it, to bring that back.
  virtual const HeaderArgs& Args() const = 0;
  /// Shows another amount until the next change, for screens that preview a price.
  virtual void ApplyTmpolaryMoney(std::int64_t count) = 0;
  virtual void EnableBackspaceAction(bool on) = 0;
  /// Plays the header's own guide, if it is due.
  virtual void Guide() = 0;
};

void RegisterHeader(Scope& root);
