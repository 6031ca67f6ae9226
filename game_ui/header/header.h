#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "api/records/enumerations.h"
#include "base/task.h"

class Scope;

/// Which parts of the header a screen shows. Without any the whole header is hidden.
enum class HeaderFlags : int {
  None = 0,
  Title = 1,
  Money = 2,
  Gem = 4,
  Menu = 8,
  Home = 32,
  Ticket = 64,
  Point = 128,
  Profile = 256,
  Footer = 512,
  GemDetail = 2048,
  VipRank = 4096,
};
/// The buttons of the footer; the last ones are badges only.
enum class FooterButtonFlags : int {
  None = 0,
  Home = 1,
  Circle = 2,
  Episode = 4,
  Quest = 8,
  Style = 16,
  Item = 32,
  Gacha = 64,
  Shop = 128,
  Chat = 256,
  OpenCircleBattle = 512,
  GachaLimmited = 2048,
  GachaPickup = 4096,
  ShopNewLineup = 16384,
};
template <class E>
concept HeaderBits = std::same_as<E, HeaderFlags> || std::same_as<E, FooterButtonFlags>;
template <HeaderBits E>
constexpr E operator|(E a, E b) {
  return static_cast<E>(static_cast<int>(a) | static_cast<int>(b));
}
/// All of `bits`, so that none is always contained.
template <HeaderBits E>
constexpr bool Contains(E flags, E bits) {
  return (static_cast<int>(flags) & static_cast<int>(bits)) == static_cast<int>(bits);
}

/// How a screen wants the header.
struct HeaderArgs {
  HeaderFlags EnableFlags{};
  std::string TitleText;
  bool DisableHelp = false, DisableBack = false;
  bool ShowPaidCore = false;
  std::int64_t TicketMasterId{}, PointMasterId{};  // items whose stock is shown
  std::optional<ExchangeTypes> ExchangeType;       // where the point's button leads
  FooterButtonFlags AtPresent{};                   // the footer's button for this very screen
  bool EnabelButtonAtPresent = false;              // it leads there anew instead of closing the menu
  std::function<void()> MoveToGemShop;             // in place of the usual way
  int ReturnQuantity = 0;                          // screens that the way back passes over
  std::optional<GameGuideTypes> GameGuideType;     // the topic of the help button
};

/// The bar over every screen. For views only: each sets it when it is shown.
class IHeaderComponent {
 public:
  virtual ~IHeaderComponent() = default;
  /// Without anything the header is hidden.
  virtual Task<> Apply(HeaderArgs args = {}) = 0;
  /// Shows another amount until the next change, for screens that preview a price.
  virtual void ApplyTmpolaryMoney(std::int64_t count) = 0;
  virtual void EnableBackspaceAction(bool on) = 0;
};

void RegisterHeader(Scope& root);
