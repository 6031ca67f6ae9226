#ifndef READ_AGAIN
#pragma once
#endif

#include "api/records/begin.h"

// clang-format off

struct ItemMaster; struct MiningMaster; struct RewardPackageMaster;

// No field ties a row to a `MiningMaster`, whereas `TodaySkipCount` sits in `Mining`, which does
// refer to one. `ItemMiningBonusMaster` further down holds its links as plain numbers, not as
// `ref`.
RECORD(MiningSkipMaster, master, 42) F(i64, Id) F(i32, SkipCount) F(i32, RequiredGem) F(i32, SkipMinutes) END
RECORD(MiningStageMaster, master, 43)
  F(i64, Id) F(ref<MiningMaster>, MiningMasterId) F(i32, StageOrder) F(i32, StageMinutes) F(f32, ProductiveMultiplier)
  END
/// One batch comes in `RequiredMinutes`, and grows by `AdditionalPerLevel` with each level above the first.
RECORD(MiningRewardMaster, master, 44)
  F(i64, Id) F(ref<MiningMaster>, MiningMasterId) F(i32, RequiredMinutes) F(f32, AdditionalPerLevel)
  F(ThingTypes, ThingType) F(i64, ThingId) F(i32, ThingQuantity) END
RECORD(MiningMinute, user, 45) F(i64, Id) F(i32, Level) F(Instant, StartedAt) END
RECORD(MiningBonusMaster, master, 46)
  F(i64, Id) F(MiningBonusTypes, Type) F(opt<ref<ItemMaster>>, ItemMasterId) F(f32, BonusValuePerLevel) END
RECORD(MiningBonus, user, 47)
  F(i64, Id) F(ref<MiningBonusMaster>, MiningBonusMasterId) F(i32, Level) F(i32, Progress) F(f32, BonusValue) END
RECORD(ItemMiningBonusMaster, master, 48)
  F(i64, Id) F(i64, ItemMasterId) F(i64, MiningRewardMasterId) F(i32, Minutes) END
RECORD(MiningLevelMaster, master, 123)
  F(i64, Id) F(ref<MiningMaster>, MiningMasterId) F(i32, Level) F(i32, NextLevelPoint)
  F(ref<RewardPackageMaster>, NextLevelRewardPackageMasterId) END
RECORD(MiningMaster, master, 132) F(i64, Id) F(i32, MaxMiningMinutes) END
RECORD(Mining, user, 230)
  F(i64, Id) F(ref<MiningMaster>, MiningMasterId) F(i32, CurrentLevel) F(i32, Point) F(i32, TodaySkipCount)
  F(i32, MoneyBonusLevel) F(i32, TrainingReportBonusLevel) F(i32, TechnicalReportBonusLevel) END
RECORD(MiningThingMaster, master, 231)
  F(i64, Id) F(ref<MiningMaster>, MiningMasterId) F(i32, RequiredMinutes) F(f32, AdditionalPerLevel)
  F(ThingTypes, ThingType) F(i64, ThingId) F(i32, ThingQuantity) END

#include "api/records/end.h"
