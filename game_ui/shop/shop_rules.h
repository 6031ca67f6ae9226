#pragma once

#include <optional>
#include <string>
#include <vector>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "base/container.h"
#include "base/fields.h"
#include "base/instant.h"
#include "game_ui/icons/icon_args.h"
#include "game_ui/services/currency_service.h"

class IAdjustedTime;
class IIconArgsFromThing;
class IMemoryDB;
struct ShopProductMaster;

/// A price in the one currency that it is asked in. `Unknown` is money, paid at the platform's store.
struct ProductPrice {
  CurrencyTypes Currency{};
  i32 Amount{};  // 0 is free
  std::string Text() const;
  /// The sign of the currency.
  std::string Picture() const;
};
ProductPrice PriceOf(const ShopProductMaster& product);

/// Some things come with a picture of the game's own, those for a short time with one that the server has put out.
std::string ThumbnailOf(const ShopProductMaster& product);
/// "残り2日3時間4分", or "販売期間終了".
std::string RemainingText(Instant now, Instant end);

/// One product, as every list of the shop shows it.
struct ShopCard {
  i64 Id{};
  std::string Name, Description, Picture, PriceText, CurrencyPicture, LimitText;
  std::string TimeText;  // until when, or when it can be bought again
  std::vector<IconArgs> Contents;
  bool IsBadgeActive = false, IsFree = false, IsSoldOut = false, IsOver = false;
  opt<Instant> EndAt;
  bool HasMemory() const;
  FIELDS(Id, Name, Description, Picture, PriceText, CurrencyPicture, LimitText, TimeText, Contents, IsBadgeActive,
         IsFree, IsSoldOut, IsOver)
};
/// What stands on the tab of these cards: "!" when one of them can be taken for nothing, "•" when one is new.
std::string BadgeOf(const std::vector<ShopCard>& cards);

/// The rules by which products are listed.
class ShopCards {
 public:
  /// What can be bought comes first. What is sold out for good is gone.
  std::vector<ShopCard> Of(ShopProductCategories category) const;
  /// Two that the shop recommends at its door.
  std::vector<ShopCard> Pickups() const;
  /// Tells anew how long each is still sold.
  void CountDown(std::vector<ShopCard>& cards) const;

 private:
  ShopCard CardOf(const ShopProductMaster& product) const;

  IMemoryDB& db = Given();
  IAdjustedTime& time = Given();
  IIconArgsFromThing& icons = Given();
};

/// One of the things that a product brings.
struct ShopThing {
  IconArgs Icon;
  std::string Name;
  FIELDS(Icon, Name)
};
std::vector<ShopThing> ContentsOf(const IMemoryDB& db, const IIconArgsFromThing& icons,
                                  const ShopProductMaster& product);
std::vector<IconArgs> IconsOf(std::vector<ShopThing> things);
/// Names the memories that the player has already; nothing where there are none.
std::string OwnedMemoryNote(const IMemoryDB& db, const ShopProductMaster& product);
