#include "game_ui/services/products.h"

#include <algorithm>

#include <fmt/format.h>

#include "api/connection/adjusted_time.h"
#include "api/connection/game_zone.h"
#include "api/records/login_bonus.h"
#include "api/records/shop.h"
#include "api/store/memory_db.h"
#include "game_ui/services/holdings.h"
#include "game_ui/services/period.h"

using enum ShopProductCategories;

namespace {

constexpr std::chrono::hours Day(24);

/// What can be bought again and again: up to a limit that begins anew.
struct Renewal {
  ShopProductCategories Category;
  opt<i32> ShopProductMaster::* Limit;
  Instant (*Start)(const IAdjustedTime& time);
  std::string Text;
};
const Renewal Renewals[] = {{Daily, &ShopProductMaster::DailyLimit, [](auto& time) { return time.StartOfDay(); },
                             fmt::format("毎日{}時更新", AdjustedTimeConstants::DailyResetHour)},
                            {Weekly, &ShopProductMaster::WeeklyLimit,
                             [](auto& time) {
                               auto next = GameDate::From(time.NextWeeklyShopResetTime());
                               next.Day -= 7;
                               return next.ToInstant();
                             },
                             "毎週木曜更新"},
                            {Monthly, &ShopProductMaster::MonthlyLimit,
                             [](auto& time) {
                               auto next = GameDate::From(time.NextMonthlyResetTime());
                               --next.Month;
                               return next.ToInstant();
                             },
                             "毎月1日更新"}};

const Renewal* RenewalOf(const ShopProductMaster& product) {
  auto row = std::ranges::find(Renewals, product.Category, &Renewal::Category);
  return row == std::end(Renewals) ? nullptr : row;
}

}  // namespace

bool IsBought(const IMemoryDB& db, ref<ShopProductMaster> product) { return !db.ShopProducts.Naming(product).empty(); }

bool IsPass(const ShopProductMaster& product) {
  return product.Category == ShopProductCategories::QuestPass || product.Category == ShopProductCategories::LoginPass;
}

bool IsOnSale(const IMemoryDB& db, const ShopProductMaster& product, Instant now) {
  auto before = product.BeforeShopProductMasterId;
  return IsOpen(product, now, Bounds::Start) && (!before || IsBought(db, *before));
}

std::string PurchaseAllowance::Text() const {
  return Limit ? fmt::format("購入回数：{}/{}", std::max(0, *Limit - Bought), *Limit) : "購入回数：無制限";
}

PurchaseAllowance AllowanceOf(const IMemoryDB& db, const IAdjustedTime& time, const ShopProductMaster& product) {
  auto bought = db.ShopProducts.Naming(ref<ShopProductMaster>(product.Id)).First();
  auto* renewal = RenewalOf(product);
  if (!renewal) return {product.OverallLimit, bought->BoughtCount};
  return {product.*renewal->Limit, bought->BoughtDate > renewal->Start(time) ? bought->BoughtCount : 0};
}

std::string RenewalText(const ShopProductMaster& product) {
  auto* renewal = RenewalOf(product);
  return renewal ? renewal->Text : "";
}

bool IsSoldOut(const IMemoryDB& db, const IAdjustedTime& time, const ShopProductMaster& product) {
  if (product.Category == QuestPass) return IsBought(db, product.Id);
  if (product.Category == LoginPass) {  // can be bought again when its bonus has ended
    auto bonus = product.LoginBonusMasterId ? db.LoginBonuses.Naming(*product.LoginBonusMasterId).First() : nullptr;
    return IsBought(db, product.Id) && !bonus->IsFinish;
  }
  auto things = db.ShopProductThingsMaster.GetByShopProductPackageMasterId[*product.ShopProductPackageMasterId];
  auto isOwned = [&](auto& thing) { return IsOwned(db, thing->ThingType, thing->ThingId).value_or(false); };
  if (!things.empty() && std::ranges::all_of(things, isOwned)) return true;
  auto allowance = AllowanceOf(db, time, product);
  return allowance.Limit && allowance.Bought >= *allowance.Limit;
}

bool IsWorthALook(const IMemoryDB& db, const IAdjustedTime& time, const ShopProductMaster& product) {
  if (IsSoldOut(db, time, product)) return false;
  bool isAboutToGo = product.EndDate && *product.EndDate < time.Now() + Day;
  bool isSeen = !db.ViewedShopProducts.Naming(ref<ShopProductMaster>(product.Id)).empty();
  return product.IsFree || isAboutToGo || !(isSeen || IsBought(db, product.Id));
}
