#include "game_ui/services/perk_service.h"

#include <algorithm>

#include "api/records/shop.h"
#include "api/records/vip.h"
#include "api/store/memory_db.h"

namespace {

void AddGroup(const IMemoryDB& db, ref<PerkGroupMaster> group, Perks& perks, auto counts) {
  for (auto& perk : db.PerksMaster.Naming(group)) {
    if (counts(*perk)) perks.push_back(perk);
  }
}

}  // namespace

Perks PerksOfVipRank(const IMemoryDB& db, i32 vipRank) {
  Perks perks;
  for (auto rank : db.VipRanksMaster) {
    if (rank->Rank > vipRank) continue;
    AddGroup(db, rank->PerkGroupMasterId, perks,
             [&](auto& perk) { return perk.Type != AdditionalPerkTypes::AddTrophyOrFrame || rank->Rank == vipRank; });
  }
  return perks;
}

Perks PerksOfSubscriptions(const IMemoryDB& db) {
  Perks perks;
  for (auto subscription : db.Subscriptions) {
    if (subscription->IsClosed) continue;
    for (auto& reward : db.SubscriptionRewardsMaster.Naming(subscription->SubscriptionMasterId)) {
      if (reward->PerkGroupMasterId) {
        AddGroup(db, *reward->PerkGroupMasterId, perks, [](auto&) { return true; });
      }
    }
  }
  return perks;
}

f32 TotalOf(std::span<const one<PerkMaster>> perks, AdditionalPerkTypes type, opt<i64> itemMasterId) {
  f32 total = 0;
  for (auto& perk : perks) {
    if (perk->Type == type && (!itemMasterId || perk->MItemId == itemMasterId)) total += perk->Value;
  }
  return total;
}

f32 PerkService::AcquirePerkValueByVipRank(AdditionalPerkTypes type, i32 vipRank, opt<i64> itemMasterId) const {
  return TotalOf(PerksOfVipRank(db, vipRank), type, itemMasterId);
}

f32 PerkService::AcquirePerkValueBySubscription(AdditionalPerkTypes type, opt<i64> itemMasterId) const {
  return TotalOf(PerksOfSubscriptions(db), type, itemMasterId);
}

std::vector<PerkArgs> PerkService::CreatePerkArgsByVipRank(i32 vipRank) const {
  std::vector<PerkArgs> lines;
  for (auto& perk : PerksOfVipRank(db, vipRank)) {
    auto line = std::ranges::find_if(
        lines, [&](auto& line) { return line.PerkType == perk->Type && line.MItemId == perk->MItemId; });
    if (line == lines.end()) {
      lines.push_back({.PerkType = perk->Type, .Description = perk->Description, .MItemId = perk->MItemId});
      line = lines.end() - 1;
    }
    line->TotalValue += perk->Value;
  }
  return lines;
}
