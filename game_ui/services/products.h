#pragma once

#include <string>

#include "api/records/record.h"
#include "base/instant.h"

class IAdjustedTime;
class IMemoryDB;
struct ShopProductMaster;

/// Whether the player has ever bought a product of the shop.
bool IsBought(const IMemoryDB& db, ref<ShopProductMaster> product);
/// Whether it pays as time goes by, and brings nothing at once.
bool IsPass(const ShopProductMaster& product);
/// From its start on, until its end, and once the product before it has been bought.
bool IsOnSale(const IMemoryDB& db, const ShopProductMaster& product, Instant now);

/// How often a product has been bought in the time that its limit counts: a day, a week, a month, or ever.
struct PurchaseAllowance {
  opt<i32> Limit;
  i32 Bought{};
  /// "購入回数：2/3": what is left.
  std::string Text() const;
};
PurchaseAllowance AllowanceOf(const IMemoryDB& db, const IAdjustedTime& time, const ShopProductMaster& product);
/// "毎月1日更新": when the limit of a product begins anew. Nothing where it never does.
std::string RenewalText(const ShopProductMaster& product);

bool IsSoldOut(const IMemoryDB& db, const IAdjustedTime& time, const ShopProductMaster& product);
/// Free, about to go, or not yet noticed.
bool IsWorthALook(const IMemoryDB& db, const IAdjustedTime& time, const ShopProductMaster& product);
