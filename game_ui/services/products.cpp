#include "game_ui/services/products.h"

#include "api/records/shop.h"
#include "api/store/memory_db.h"
#include "game_ui/services/period.h"

bool IsBought(const IMemoryDB& db, ref<ShopProductMaster> product) { return !db.ShopProducts.Naming(product).empty(); }

bool IsOnSale(const IMemoryDB& db, const ShopProductMaster& product, Instant now) {
  auto before = product.BeforeShopProductMasterId;
  return IsOpen(product, now, Bounds::Start) && (!before || IsBought(db, *before));
}
