#pragma once

#include "api/records/gacha.h"
#include "api/records/shop.h"
#include "standin/routes.h"

namespace standin {

// What was paid in the store and not handed out yet. Several things can be sold there as one item, by its row among those
// of the stores: which of them was meant is known when the client asks for it.

void Owe(Call& call, i64 platformProductMasterId);
/// One of them is handed out, and the others are no longer owed.
void Settle(Call& call, i64 platformProductMasterId);

/// Some steps of a sale come free with one that was paid. Where it has closed before the player took them, they are sent.
void SendFreeSteps(Call& call);

/// Calls `each` with all that is sold as an item, as rows of what would be owed.
template <class Each>
void ForAllSoldAs(Call& call, i64 platformProductMasterId, Each each) {
  auto item = platformProductMasterId;
  for (auto& product : call.world.AllWith<&ShopProductMaster::PlatformProductMasterId>(item)) {
    each(PendingShopProduct{.ShopProductMasterId = product->Id});
  }
  for (auto& cost : call.world.AllWith<&GachaDetailCostMaster::PlatformProductMasterId>(item)) {
    each(PendingGacha{.GachaDetailMasterId = cost->GachaDetailMasterId});
  }
  for (auto& offer : call.world.All<FlashInformation>()) {
    if (offer->FlashSale && offer->FlashSale->PlatformProductMasterId == item) {
      each(PendingFlashTier{.FlashMasterId = offer->FlashMasterId});
    }
    if (!offer->RelaySale) continue;
    for (auto& step : offer->RelaySale->RelaySaleSteps) {
      if (step->IsFree || step->PlatformProductMasterId != item) continue;
      each(PendingFlashRelay{.FlashMasterId = offer->FlashMasterId, .Step = step->Step});
    }
  }
}

// What such a row means, without its number.
inline i64 Meant(const PendingShopProduct& owed) { return owed.ShopProductMasterId; }
inline i64 Meant(const PendingGacha& owed) { return owed.GachaDetailMasterId; }
inline i64 Meant(const PendingFlashTier& owed) { return owed.FlashMasterId; }
inline std::pair<i64, i32> Meant(const PendingFlashRelay& owed) { return {owed.FlashMasterId, owed.Step}; }

/// The row by which the player is owed it; none when they are not.
template <class Row>
one<Row> OwedRow(const Player& player, const Row& sold) {
  return player.First<Row>([&](auto& row) { return Meant(row) == Meant(sold); });
}

}  // namespace standin
