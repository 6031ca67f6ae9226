#include "standin/owed.h"

#include "api/records/all.h"

namespace standin {

namespace {

template <class Each>
void ForAllSoldAs(Call& call, i64 item, Each each) {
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

/// What is owed, without the number of the row.
i64 Meant(const PendingShopProduct& owed) { return owed.ShopProductMasterId; }
i64 Meant(const PendingGacha& owed) { return owed.GachaDetailMasterId; }
i64 Meant(const PendingFlashTier& owed) { return owed.FlashMasterId; }
std::pair<i64, i32> Meant(const PendingFlashRelay& owed) { return {owed.FlashMasterId, owed.Step}; }

}  // namespace

void Owe(Call& call, i64 item) {
  ForAllSoldAs(call, item, [&](auto owed) { call.player.Add(std::move(owed)); });
}

void Settle(Call& call, i64 item) {
  ForAllSoldAs(call, item, [&]<class Row>(const Row& owed) {
    auto held = call.player.First<Row>([&](auto& row) { return Meant(row) == Meant(owed); });
    if (held) call.player.Remove(held);
  });
}

}  // namespace standin
