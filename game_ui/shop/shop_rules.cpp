#include "game_ui/shop/shop_rules.h"

#include <algorithm>

#include <fmt/format.h>

#include "api/connection/adjusted_time.h"
#include "api/records/item.h"
#include "api/records/login_bonus.h"
#include "api/records/party.h"
#include "api/records/shop.h"
#include "api/store/memory_db.h"
#include "assets/textures.h"
#include "base/text_format.h"
#include "game_ui/icons/icon_args_from_thing.h"
#include "game_ui/services/holdings.h"
#include "game_ui/services/products.h"

using enum ShopProductCategories;

namespace {

constexpr std::size_t MostPickups = 2;
constexpr ShopProductCategories LimitedTime[] = {Beginner, Limitation, Event};

auto ThingsOf(const IMemoryDB& db, const ShopProductMaster& product) {
  return db.ShopProductThingsMaster.GetByShopProductPackageMasterId[*product.ShopProductPackageMasterId];
}

}  // namespace

// ---- What a product costs

/// Free gems don't pay for what the shop sells.
std::string ProductPrice::Text() const {
  if (!Amount) return "無料";
  return (Currency == CurrencyTypes::Gem ? "有償 " : "") + ToUiString(Amount);
}

std::string ProductPrice::Picture() const {
  if (Currency == CurrencyTypes::Gem) return LoadGemIconTexture();
  if (Currency == CurrencyTypes::Money) return LoadMoneyIconTexture();
  return LoadVantorPointIconTexture();
}

ProductPrice PriceOf(const ShopProductMaster& product) {
  if (product.PriceMoney) return {CurrencyTypes::Money, *product.PriceMoney};
  if (product.PriceGem) return {CurrencyTypes::Gem, *product.PriceGem};
  return {CurrencyTypes::Unknown, product.PlatformProductMasterId->Price};
}

std::string ThumbnailOf(const ShopProductMaster& product) {
  for (auto passing : {Beginner, Event, QuestPass, LoginPass, Limitation}) {
    if (product.Category == passing) return LoadShopThumbnailTexture(product.AssetId);
  }
  return LoadShopThumbnailPermanentTexture(product.AssetId);
}

std::string RemainingText(Instant now, Instant end) {
  constexpr TimeFormat ThreeUnits{.MinUnitType = TimeUnits::Second, .MinUnitThreshold = 0, .UnitCount = 3};
  return end > now ? "残り" + GetFormattedTimeUntilTarget(now, end, ThreeUnits) : "販売期間終了";
}

std::vector<ShopThing> ContentsOf(const IMemoryDB& db, const IIconArgsFromThing& icons,
                                  const ShopProductMaster& product) {
  std::vector<ShopThing> contents;
  auto add = [&](auto& thing) {
    auto shown = icons.From(thing);
    contents.push_back({{.MainArgs = shown.Args.MainArgs}, shown.Name});
  };
  for (auto& thing : ThingsOf(db, product)) add(*thing);
  if (product.Category != LoginPass) return contents;
  // The first day stands for all days of a pass.
  auto day = db.LoginBonusDetailsMaster.GetByLoginBonusMasterId[*product.LoginBonusMasterId].First();
  auto& daily = db.LoginBonusThingsMaster.GetByLoginBonusThingPackageMasterId;
  if (auto thing = daily[day->LoginBonusThingPackageMasterId].First()) {
    add(*thing);
    contents.back().Icon.OverlayArgs = {.TextType = IconOverlayTextType::Count, .Text = "毎日獲得"};
  }
  return contents;
}

std::string OwnedMemoryNote(const IMemoryDB& db, const ShopProductMaster& product) {
  std::string note;
  for (auto& thing : ThingsOf(db, product)) {
    if (thing->ThingType != ThingTypes::Memory || !*IsOwned(db, thing->ThingType, thing->ThingId)) continue;
    note += fmt::format("{}※メモリー「{}」は、すでにお持ちです", note.empty() ? "" : "\n",
                        std::string_view(db.MemoriesMaster[thing->ThingId]->Name));
  }
  return note;
}

std::vector<IconArgs> IconsOf(std::vector<ShopThing> things) {
  std::vector<IconArgs> icons;
  for (auto& thing : things) icons.push_back(std::move(thing.Icon));
  return icons;
}

// ---- Cards

bool ShopCard::HasMemory() const {
  return std::ranges::any_of(Contents, [](auto& icon) { return icon.Type() == IconTypes::Memory; });
}

std::string BadgeOf(const std::vector<ShopCard>& cards) {
  auto isDue = [](auto& card) { return card.IsBadgeActive && card.IsFree; };
  return std::ranges::any_of(cards, isDue) ? "!" : std::ranges::any_of(cards, &ShopCard::IsBadgeActive) ? "•" : "";
}

ShopCard ShopCards::CardOf(const ShopProductMaster& product) const {
  auto price = PriceOf(product);
  auto renewal = RenewalText(product);
  bool isSoldOut = ::IsSoldOut(db, time, product);
  return {.Id = product.Id,
          .Name = std::string(product.Name),
          .Description = std::string(product.Description),
          .Picture = ThumbnailOf(product),
          .PriceText = price.Text(),
          .CurrencyPicture = price.Picture(),
          .LimitText = AllowanceOf(db, time, product).Text(),
          .TimeText = renewal,
          .Contents = IconsOf(ContentsOf(db, icons, product)),
          .IsBadgeActive = IsWorthALook(db, time, product),
          .IsFree = product.IsFree && !isSoldOut,
          .IsSoldOut = isSoldOut,
          .EndAt = renewal.empty() ? product.EndDate : opt<Instant>()};
}

std::vector<ShopCard> ShopCards::Of(ShopProductCategories category) const {
  std::vector<ShopCard> cards;
  for (auto& product : db.ShopProductsMaster.GetByShopProductCategory[category]) {
    if (!IsOnSale(db, *product, time.Now())) continue;
    auto card = CardOf(*product);
    if (!card.IsSoldOut || !RenewalText(*product).empty()) cards.push_back(std::move(card));
  }
  std::ranges::stable_partition(cards, [](auto& card) { return !card.IsSoldOut; });
  CountDown(cards);
  return cards;
}

std::vector<ShopCard> ShopCards::Pickups() const {
  std::vector<ShopCard> pickups;
  for (auto category : LimitedTime) {
    for (auto& card : Of(category)) {
      if (!db.ShopProductsMaster[card.Id]->IsFree && pickups.size() < MostPickups) pickups.push_back(std::move(card));
    }
  }
  return pickups;
}

void ShopCards::CountDown(std::vector<ShopCard>& cards) const {
  for (auto& card : cards) {
    if (!card.EndAt) continue;
    card.TimeText = RemainingText(time.Now(), *card.EndAt);
    card.IsOver = *card.EndAt <= time.Now();
  }
}
