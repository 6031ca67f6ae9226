#pragma once

#include <optional>
#include <string>

#include "api/records/exchange.h"
#include "base/container.h"
#include "game_ui/icons/icon_args.h"
#include "game_ui/services/currency_service.h"

class IAdjustedTime;
class IIconArgsFromThing;
class IMemoryDB;
class IThingService;

/// What one exchange costs. Whatever is discounted has had a higher price.
struct ExchangePrice {
  CurrencyTypes Currency{};
  i64 Amount{};
  opt<i64> Before;
  opt<i64> ItemMasterId;

  /// Free gems are the only ones that can be exchanged.
  CurrencyCalculateArgs::Item For(i64 count) const;
  std::string Picture() const;
  std::string Name() const;
};
/// `Unknown` where the game's data name no currency.
ExchangePrice PriceOf(const ExchangeThingMaster& offer);

/// How much the player has of what it is paid with.
i64 HeldFor(const IMemoryDB& db, const ExchangePrice& price);

/// How often since the last reset.
i64 ExchangedCount(const IMemoryDB& db, const ExchangeThingMaster& offer);
/// Some things can be owned only once.
bool IsSoldOut(const IMemoryDB& db, const ExchangeThingMaster& offer);
/// The most that the player can pay for, may still exchange, and has a use for. Also below 1.
i32 MostExchanges(const IMemoryDB& db, const ExchangeThingMaster& offer);

/// "20%OFF"
std::string DiscountText(const ExchangeThingMaster& offer);
/// "残り 3日4時間"
std::string TimeLeftText(Instant now, opt<Instant> end);

/// One offer, as the list shows it.
struct ExchangeCard {
  i64 Id{};
  i32 Order{};
  std::string Name, StockText, PriceText, CurrencyPicture;
  std::string DiscountText, ClosingText;
  IconArgs Icon;
  bool IsSoldOut = false;
  bool CanBeRefilled = false;
  FIELDS(Id, Name, StockText, PriceText, CurrencyPicture, DiscountText, ClosingText, Icon, IsSoldOut)
};

class ExchangeCards {
 public:
  /// What can be had now; what is sold out comes last.
  std::vector<ExchangeCard> Of(i64 exchangeMasterId) const;
  /// A student whom the player doesn't have says so.
  IconArgs IconOf(const ExchangeThingMaster& offer) const;

 private:
  ExchangeCard CardOf(const ExchangeThingMaster& offer) const;

  IMemoryDB& db = Given();
  IAdjustedTime& time = Given();
  ICurrencyService& currencies = Given();
  IIconArgsFromThing& icons = Given();
  IThingService& things = Given();
};
