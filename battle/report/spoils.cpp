/*
 * Lists what a victory brought and marks each thing with the ribbon of the reward package it
 * belongs to. SpoilsOf first finds out through WasGiven which of the quest's two packages arrived,
 * then matches every received thing against those.
 */
#include "battle/report/spoils.h"

#include <algorithm>
#include <optional>

#include "api/store/memory_db.h"
#include "game_ui/icons/icon_args_from_thing.h"

namespace {

/// What is owned already may have been changed into something else.
bool IsSame(const ReceivedThing& thing, const RewardMaster& reward) {
  // Compares what the thing was before a change, if it was changed. Without an id the type alone
  // decides.
  auto type = thing.OriginalType ? *thing.OriginalType : thing.Type;
  auto id = thing.OriginalType ? thing.OriginalId : thing.Id;
  return type == reward.ThingType && (!id || *id == reward.ThingId);
}

using Received = list<one<ReceivedThing>>;

/// The server gives a package as a whole, or not at all.
bool WasGiven(const IMemoryDB& db, i64 package, const Received& received) {
  auto came = [&](auto& reward) {
    if (!HasIcon(reward->ThingType)) return true;
    // Stays empty until something matches, so even a reward of quantity 0 needs a match. For a
    // reward of 5, stacks of 3 and 2 suffice, 3 alone doesn't.
    std::optional<i64> quantity;  // a part of it may wait among the presents
    for (auto& thing : received) {
      if (IsSame(*thing, *reward)) quantity = quantity.value_or(0) + thing->Quantity;
    }
    return quantity && *quantity >= reward->ThingQuantity;
  };
  return std::ranges::all_of(db.RewardsMaster.GetByRewardPackageMasterId[package], came);
}

}  // namespace

std::vector<Spoil> SpoilsOf(const IMemoryDB& db, const QuestMaster& quest, const Received& received) {
  struct Package {
    i64 Id;
    std::string_view Ribbon;
  };
  std::vector<Package> given;
  auto add = [&](auto& package, std::string_view ribbon) {
    if (package && WasGiven(db, *package, received)) given.push_back({*package, ribbon});
  };
  // If both fields name the same package, it counts only as the repeatable one.
  if (quest.FirstClearRewardPackageMasterId != quest.RepeatableMRewardPackageId) {
    add(quest.FirstClearRewardPackageMasterId, "reward_firsttime");
  }
  add(quest.RepeatableMRewardPackageId, "reward_idleactivity");
  auto ribbonOf = [&](const ReceivedThing& thing) {
    std::string_view found;
    for (auto& [id, ribbon] : given) {
      for (auto& reward : db.RewardsMaster.GetByRewardPackageMasterId[id]) {
        if (!IsSame(thing, *reward)) continue;
        // With 500 for the first clear and 100 each time, a stack of 100 gets the repeatable
        // ribbon. A stack of 600 equals neither and keeps the first match, the first clear.
        if (thing.Quantity == reward->ThingQuantity) return ribbon;  // both packages can hold money
        if (found.empty()) found = ribbon;
      }
    }
    return found;
  };
  std::vector<Spoil> spoils;
  for (auto& thing : received) {
    if (HasIcon(thing->Type)) spoils.push_back({thing, ribbonOf(*thing)});
  }
  return spoils;
}
