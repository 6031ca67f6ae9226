#pragma once

#include "api/records/record.h"
#include "base/instant.h"

class IMemoryDB;
struct ShopProductMaster;

/// Whether the player has ever bought a product of the shop.
bool IsBought(const IMemoryDB& db, ref<ShopProductMaster> product);
/// From its start on, until its end, and once the product before it has been bought.
bool IsOnSale(const IMemoryDB& db, const ShopProductMaster& product, Instant now);
