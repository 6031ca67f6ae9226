#pragma once

#include "standin/routes.h"

namespace standin {

/// What the player's rank and their subscriptions add to something.
struct Perks {
  f32 byRank{}, bySubscription{};

  f32 Sum() const { return byRank + bySubscription; }
  /// Of things that are counted, each side adds whole ones.
  i32 Whole() const { return static_cast<i32>(byRank) + static_cast<i32>(bySubscription); }
};
Perks PerksOf(Call& call, AdditionalPerkTypes type, opt<i64> item = {});

/// What was paid for on the platform's page begins now.
void Subscribe(Call& call, i64 subscriptionMasterId);

}  // namespace standin
