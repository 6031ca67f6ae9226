#include "standin/perks.h"

#include "api/records/all.h"

namespace standin {

Perks PerksOf(Call& call, AdditionalPerkTypes type, opt<i64> item) {
  auto& [world, player, now, everyone] = call;
  auto ofGroup = [&](i64 group) {
    f32 sum = 0;
    for (auto& perk : world.AllWith<&PerkMaster::PerkGroupMasterId>(group)) {
      if (perk->Type == type && (!item || perk->MItemId == item)) sum += perk->Value;
    }
    return sum;
  };
  Perks perks;
  for (auto& rank : world.All<VipRankMaster>()) {
    if (rank->Rank <= player.Only<User>()->VipRank) perks.byRank += ofGroup(rank->PerkGroupMasterId);
  }
  for (auto& subscription : player.All<Subscription>()) {
    if (subscription->IsClosed) continue;
    auto master = subscription->SubscriptionMasterId;
    for (auto& reward : world.AllWith<&SubscriptionRewardMaster::SubscriptionMasterId>(master)) {
      if (reward->PerkGroupMasterId) perks.bySubscription += ofGroup(*reward->PerkGroupMasterId);
    }
  }
  return perks;
}

void Subscribe(Call& call, i64 subscriptionMasterId) {
  call.player.Add(Subscription{.SubscriptionMasterId = subscriptionMasterId, .StartedAt = call.now});
  call.player.Notify(ActivatedSubscription{{subscriptionMasterId}});
}

}  // namespace standin
