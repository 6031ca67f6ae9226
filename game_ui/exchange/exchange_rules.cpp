/*
 * Works out what an offer costs, how often it can still be exchanged and how its card reads.
 * Everything goes through PriceOf, so a discount counts alike for the card, the cost and the
 * highest count. A price of unknown currency has no item behind it and must not reach Picture,
 * Name or HeldFor, which take whatever is neither money nor gems for an item. ExchangeCards::Of
 * therefore leaves such offers out before a card is made.
 */
#include "game_ui/exchange/exchange_rules.h"

#include <algorithm>
#include <limits>

#include <fmt/format.h>

#include "api/connection/adjusted_time.h"
#include "api/records/character.h"
#include "api/records/item.h"
#include "api/records/party.h"
#include "api/records/player.h"
#include "api/store/memory_db.h"
#include "assets/textures.h"
#include "base/text_format.h"
#include "game_ui/icons/icon_args_from_thing.h"
#include "game_ui/kit/game_const.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/kit/ui_color.h"
#include "game_ui/services/holdings.h"
#include "game_ui/services/missing_data.h"
#include "game_ui/services/price.h"
#include "game_ui/services/thing_service.h"

// ---- Prices

CurrencyCalculateArgs::Item ExchangePrice::For(i64 count) const {
  // Gems are asked for as free ones, and other currencies name no kind of gem. At an amount of
  // 100, three exchanges need 300.
  return {.Type = Currency,
          .RequiredQuantity = Amount * count,
          .ItemMasterId = ItemMasterId,
          .GemType = Currency == CurrencyTypes::Gem ? opt<GemTypes>(GemTypes::Free) : opt<GemTypes>()};
}

std::string ExchangePrice::Picture() const {
  if (Currency == CurrencyTypes::Money) return AcquireMoneyIconKey();
  if (Currency == CurrencyTypes::Gem) return AcquireGemIconKey();
  return LoadItemIconTexture(ref<ItemMaster>(*ItemMasterId)->AssetId);
}

std::string ExchangePrice::Name() const {
  if (Currency == CurrencyTypes::Money) return ExtraItemDefinition::Name(ExtraItemTypes::Money);
  if (Currency == CurrencyTypes::Gem) return ExtraItemDefinition::Name(ExtraItemTypes::Gem);
  return ref<ItemMaster>(*ItemMasterId)->Name;
}

ExchangePrice PriceOf(const ExchangeThingMaster& offer) {
  // If an offer names several currencies, an item goes before money and money before gems.
  ExchangePrice price{.Currency = offer.RequiredItemMasterId ? CurrencyTypes::Item
                                  : offer.RequiredMoney      ? CurrencyTypes::Money
                                  : offer.RequiredGem        ? CurrencyTypes::Gem
                                                             : CurrencyTypes::Unknown,
                      .Amount = offer.RequiredQuantity};
  if (offer.RequiredItemMasterId) price.ItemMasterId = i64(*offer.RequiredItemMasterId);
  // The full price moves to Before, whose presence makes the card strike it through. 100 reduced
  // to 80 gives Before 100 and Amount 80, and from then on only Amount is reckoned with.
  if (offer.DiscountRequiredQuantity) {
    price.Before = price.Amount;
    price.Amount = *offer.DiscountRequiredQuantity;
  }
  return price;
}

i64 HeldFor(const IMemoryDB& db, const ExchangePrice& price) {
  if (price.Currency == CurrencyTypes::Money) return MoneyOf(db);
  // Free gems only, in keeping with For, which asks for no others.
  if (price.Currency == CurrencyTypes::Gem) return FreeGemsOf(db);
  return StockOf(db, *price.ItemMasterId);
}

// ---- How often

i64 ExchangedCount(const IMemoryDB& db, const ExchangeThingMaster& offer) {
  return db.ExchangeThings.Naming(ref<ExchangeThingMaster>(offer.Id)).First()->Quantity;
}

namespace {

// The answer may be empty, where owning a thing plays no part. IsSoldOut takes that as not owned,
// while MostExchanges looks at whether there is an answer at all.
opt<bool> IsOwned(const IMemoryDB& db, const ExchangeThingMaster& offer) {
  return IsOwned(db, offer.ThingType, offer.ThingId);
}

}  // namespace

bool IsSoldOut(const IMemoryDB& db, const ExchangeThingMaster& offer) {
  return IsOwned(db, offer).value_or(false) ||
         (offer.ExchangeLimit && ExchangedCount(db, offer) >= *offer.ExchangeLimit);
}

i32 MostExchanges(const IMemoryDB& db, const ExchangeThingMaster& offer) {
  auto price = PriceOf(offer);
  // 250 held at 100 each make 2. An amount of 0 or less gives 0 instead of a division by zero.
  i64 most = price.Amount > 0 ? HeldFor(db, price) / price.Amount : 0;
  if (offer.ExchangeLimit) most = std::min(most, *offer.ExchangeLimit - ExchangedCount(db, offer));
  // Tests that there is an answer, not that it is yes: a thing that is owned or not can be taken
  // once at most, even by a player who lacks it.
  if (IsOwned(db, offer)) most = std::min<i64>(most, 1);
  // Capped before the cast, as what is held is counted in 64 bits and a cheap offer could exceed
  // the smaller type.
  return static_cast<i32>(std::min<i64>(most, std::numeric_limits<i32>::max()));
}

// ---- In words

std::string DiscountText(const ExchangeThingMaster& offer) {
  // The second check keeps the division below from dividing by zero.
  if (!offer.DiscountRequiredQuantity || offer.RequiredQuantity <= 0) return "";
  // A double, so that the division keeps its fraction. 100 reduced to 80 reads 20%OFF, without
  // trailing zeros, and 300 reduced to 200 reads 33.3333333333333%OFF.
  double saved = offer.RequiredQuantity - *offer.DiscountRequiredQuantity;
  return fmt::format("{:.15g}%OFF", saved / offer.RequiredQuantity * 100);
}

std::string TimeLeftText(Instant now, opt<Instant> end) {
  return end ? GetFormattedTimeUntilTarget(now, *end, {.AboveMinUnitPrefixText = "残り "}) : "";
}

std::vector<ExchangeCard> ExchangeCards::Of(i64 exchangeMasterId) const {
  std::vector<ExchangeCard> cards;
  for (auto& offer : db.ExchangeThingsMaster.Naming(ref<ExchangeMaster>(exchangeMasterId))) {
    // Comes before the currency is looked at, so that an offer outside its period isn't reported
    // as missing data.
    if (!IsWithin(time.Now(), offer->OpenDate, offer->CloseDate, Bounds::None)) continue;
    if (PriceOf(*offer).Currency == CurrencyTypes::Unknown) {
      TellMissing(fmt::format("currency of the exchange {}", offer->Id));
      continue;
    }
    cards.push_back(CardOf(*offer));
  }
  // False sorts before true, so what is sold out goes to the end, and within both halves Order
  // decides. Equal cards keep the order of the table.
  std::ranges::stable_sort(cards, {}, [](auto& card) { return std::pair(card.IsSoldOut, card.Order); });
  return cards;
}

IconArgs ExchangeCards::IconOf(const ExchangeThingMaster& offer) const {
  // Only the main part is taken over; the rest of the icon stays at its defaults.
  IconArgs icon{.MainArgs = icons.From(offer).Args.MainArgs};
  auto* student = std::get_if<IconCharacterArgs>(&icon.MainArgs);
  // The mark is for students alone, so other kinds of icon pass unchanged.
  if (student && db.Characters.Naming(ref<CharacterMaster>(offer.ThingId)).empty()) {
    student->TasukiType = IconPartTasukiTypes::Unowned;
  }
  return icon;
}

ExchangeCard ExchangeCards::CardOf(const ExchangeThingMaster& offer) const {
  auto price = PriceOf(offer);
  auto count = ExchangedCount(db, offer);
  // Judged for a single exchange; the confirmation window reckons with larger counts.
  bool isEnough = currencies.Calculate({{price.For(1)}}).Enough;
  std::string before;
  if (price.Before) {
    // The line break at the end puts the old price above the new one.
    before = "<size=26><s>" + Colored(UiColor::WildBlueYonder, ToUiString(*price.Before)) + "</s></size>\n";
  }
  auto now = ToUiString(price.Amount);
  if (!isEnough) now = Colored(UiColor::RedRyb, now);
  // Something can be refilled once it has been exchanged at least once and the offer allows it.
  // With a limit of 5 and 2 exchanged, the card reads 3 of 5 and counts for the reset button.
  return {.Id = offer.Id,
          .Order = offer.Order,
          .Name = things.RetrieveDetails(offer.ThingType, offer.ThingId).Name,
          .StockText = offer.ExchangeLimit ? fmt::format("残り:{}/{}", std::max<i64>(0, *offer.ExchangeLimit - count),
                                                         *offer.ExchangeLimit)
                                           : "交換制限なし",
          .PriceText = before + now,
          .CurrencyPicture = price.Picture(),
          .DiscountText = ::DiscountText(offer),
          .ClosingText = TimeLeftText(time.Now(), offer.CloseDate),
          .Icon = IconOf(offer),
          .IsSoldOut = ::IsSoldOut(db, offer),
          .CanBeRefilled = count >= 1 && offer.AllowManualReset};
}
