#include "game_ui/services/currency_service.h"

#include <algorithm>
#include <numeric>

#include <fmt/format.h>

#include "game_ui/services/price.h"

namespace {

i64 StockOf(const IMemoryDB& db, const CurrencyCalculateArgs::Item& way) {
  auto fail = [](std::string message) -> i64 { throw Error(Error::Kinds::Argument, message); };
  switch (way.Type) {
    case CurrencyTypes::Money: return MoneyOf(db);
    case CurrencyTypes::Gem:
      if (!way.GemType) return fail("gemType must be set when type isGem");
      if (*way.GemType == GemTypes::Paid) return PaidGemsOf(db);
      if (*way.GemType == GemTypes::Free) return FreeGemsOf(db);
      return fail(fmt::format("unexpected type {}", name_of(*way.GemType)));
    case CurrencyTypes::Item:
      if (!way.ItemMasterId) return fail("itemMasterId must be set when type isItem");
      return StockOf(db, *way.ItemMasterId);
    default: return fail(fmt::format("unexpected type {}", int(way.Type)));
  }
}

}  // namespace

/// All currencies are measured in shares of the cost: `whole` shares pay it, and each piece of a currency that pays it
/// with n pieces is worth whole / n.
CurrencyCalculateResult CurrencyService::Calculate(const CurrencyCalculateArgs& args) const {
  i64 whole = 1;
  for (auto& way : args.Items) whole = std::lcm(whole, way.RequiredQuantity);

  CurrencyCalculateResult result;
  i64 due = whole, worth = 0;
  for (auto& way : args.Items) {
    auto stock = StockOf(db, way);
    worth = whole == 0 ? 0 : whole / way.RequiredQuantity;
    auto taken = worth == 0 ? 0 : std::min(due / worth, stock);
    due -= taken * worth;
    result.Items.push_back({way.Type, way.ItemMasterId, way.GemType, stock, stock - taken});
  }
  if (due > 0 && !result.Items.empty()) {
    // What is left may be less than a piece of the last currency, which then pays with a whole one.
    auto& last = result.Items.back().AfterQuantity;
    if (due < worth && last > 0) due = 0;
    last -= std::max<i64>(due / worth, 1);
  }
  result.Enough = due < 1;
  return result;
}
