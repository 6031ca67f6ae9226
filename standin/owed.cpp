/*
 * Keeps rows for what was paid and not handed out yet, and sends the free steps that a closed sale
 * still owes.
 */
#include "standin/owed.h"

#include "api/records/all.h"
#include "standin/goods.h"

namespace standin {

void Owe(Call& call, i64 item) {
  ForAllSoldAs(call, item, [&](auto owed) { call.player.Add(std::move(owed)); });
}

// Removes one row for each possible meaning, so an item that was paid twice stays owed once.
void Settle(Call& call, i64 item) {
  ForAllSoldAs(call, item, [&](const auto& sold) {
    if (auto owed = OwedRow(call.player, sold)) call.player.Remove(owed);
  });
}

void SendFreeSteps(Call& call) {
  for (auto& flash : call.player.All<Flash>()) {
    i64 id = flash->FlashMasterId;
    auto sale = call.world.With<&FlashInformation::FlashMasterId>(id)->RelaySale;
    if (flash->CloseDateTime > call.now || !sale) continue;
    auto taken = call.player.Remembered().RelaySteps;
    auto last = taken[id];
    auto isPaid = [&](auto& step) { return step->Step <= last && !step->IsFree; };
    if (std::ranges::none_of(sale->RelaySaleSteps, isPaid)) continue;
    for (auto& step : sale->RelaySaleSteps) {
      if (!step->IsFree || step->Step != last + 1) continue;
      // Counting on lets several free steps follow: after a paid step 1, the free steps 2 and 3
      // are sent, and a paid 4 ends it. A later call sends nothing again.
      call.player.Remember().RelaySteps[id] = ++last;
      for (auto& thing : step->Things) {
        Send(call, PresentForTheLate, thing->ThingType, thing->ThingId, thing->Quantity);
      }
    }
  }
}

}  // namespace standin
