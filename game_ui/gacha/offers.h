#pragma once

#include <optional>
#include <string>
#include <vector>

#include "api/records/by_name.h"
#include "api/records/gacha.h"
#include "game_ui/currency/currency.h"
#include "game_ui/gacha_draw/gacha_background.h"
#include "game_ui/header/header.h"
#include "game_ui/icons/icon_args.h"

class IAdjustedTime;
class ICurrencyService;
class IMemoryDB;
class IUnlockFunctionService;

struct GachaBannerCardArgs {
  i64 GachaMasterId{};
  std::string Name, Picture;
  std::string ExpiredAtText;
  bool Selected = false;
  FIELDS(Name, Picture, ExpiredAtText, Selected)
};

/// How often a draw has been made, and how often it may be: in a day, or at all.
struct RollCount {
  i64 Count{};
  opt<i32> DailyLimit{}, OverallLimit{};  // the one that counts
  bool CanRoll() const;
};

/// One way to draw, with its price.
struct GachaButtonViewModel {
  i64 GachaDetailMasterId{};
  bool IsMultiple = false;
  std::string BalloonText;
  bool HighlightBalloon = false, HasBonus = false;
  i32 PrizeCount{};
  std::string PrizeCountNoticeText;
  std::string PriceText, IconAssetKey;
  std::optional<CurrencyConsumptionWindowArgs> ConfirmationArgs;  // what the player is asked before
  opt<i64> ProductMasterId{};                                     // of the store, which then is paid
  std::string DisableText;                                        // why it can't be drawn now
  FIELDS(IsMultiple, BalloonText, HighlightBalloon, HasBonus, PrizeCount, PrizeCountNoticeText, PriceText, IconAssetKey,
         DisableText)
};

ENUMERATION(GachaPickupTypes, None, Wishlist, Pickup)
ENUMERATION(GachaWishlistTypes, None, Done, NotSet, Locked)

struct GachaViewModel {
  i64 GachaMasterId{};
  std::string Name;
  std::vector<GachaButtonViewModel> Buttons;
  ByName<GachaPickupTypes> PickupType{};
  ByName<GachaWishlistTypes> WishlistType{};
  std::vector<i64> PickupCharacterMasterIds;
  std::vector<IconArgs> PickupIcons;
  i32 StepCount{};  // of a gacha that goes up by steps
  bool IsClimbed = false;
  std::string EndDateText;
  std::string Logo;
  FIELDS(Name, Buttons, PickupType, WishlistType, PickupIcons, StepCount, IsClimbed, EndDateText, Logo)
};

inline constexpr auto NoMoreRolls = "これ以上ガチャを回すことはできません";

/// What can be drawn, and what it costs.
class GachaOffers {
  IMemoryDB& db = Given();
  IAdjustedTime& time = Given();
  ICurrencyService& currencies = Given();
  IUnlockFunctionService& functions = Given();

 public:
  /// The open gachas in their order. One is selected, the first unless the wanted one is among them.
  std::vector<GachaBannerCardArgs> Banners(opt<i64> wanted) const;
  GachaViewModel Of(const GachaMaster& gacha) const;
  /// The currencies that its ways to pay, and its points, ask for.
  HeaderArgs HeaderOf(const GachaMaster& gacha) const;

  RollCount CountOf(const GachaDetailMaster& detail) const;
  /// What each draw of this kind adds to, if anything.
  one<struct ItemMaster> PointItemOf(const GachaDetailMaster& detail) const;

 private:
  struct Price {
    std::string Text, Icon;
    std::optional<CurrencyConsumptionWindowArgs> Confirmation;
    opt<i64> Product;
  };
  GachaButtonViewModel ButtonOf(const GachaMaster& gacha, const GachaDetailMaster& detail) const;
  Price PriceOf(const GachaMaster& gacha, const GachaDetailMaster& detail) const;
  std::string PriceTextOf(const CurrencyCalculateArgs::Item& item, bool isEnough) const;
  i32 StepOf(const GachaMaster& gacha) const;
  GachaWishlistTypes WishlistOf(const GachaMaster& gacha) const;
  std::string ExpiredAtText(opt<Instant> end) const;
};

GachaBackgroundViewModel BackgroundOf(const GachaMaster& gacha);

/// The places of a wishlist: four for each of the attributes in the order of the server's fields. 0 for an empty one.
std::vector<i64> WishesOf(const GachaWish& wish);
