/*
 * Declares the mission records, which hang together through their `ref` fields. A `MissionMaster`
 * is divided into `MissionStageMaster` rows, each with a goal and a reward package, and the
 * player's `Mission` points at both the mission and its current stage. Gradual missions add a
 * group and, within it, a day, to which a mission can be attached. Points have a master and a
 * player record of their own, apart from the missions.
 */
#ifndef READ_AGAIN
#pragma once
#endif

#include "api/records/begin.h"

// clang-format off

struct EventGroupMaster; struct GradualMissionGroupMaster; struct GradualMissionMaster; struct QuestPassMaster;
// Declared but not defined here; a `ref` needs only the name. The two gradual masters above do get
// their `RECORD` further down, after `MissionMaster` has already referred to them.
struct RewardPackageMaster;

// The three dates can be missing independently of each other, so code that compares them has to
// deal with an absent value first. `Category` is repeated in `Mission` and in
// `MissionCategoryMaster`; these match by value, without a `ref`.
RECORD(MissionMaster, master, 98)
  F(i64, Id) F(text, Title) F(text, Description) F(opt<ref<EventGroupMaster>>, EventGroupMasterId)
  F(opt<ref<GradualMissionMaster>>, GradualMissionMasterId)
  F(opt<ref<GradualMissionGroupMaster>>, GradualMissionGroupMasterId) F(i32, Order) F(MissionCategories, Category)
  F(MissionConditionTypes, ConditionType) F(opt<Instant>, StartDate) F(opt<Instant>, EndDate)
  F(opt<JumpTypes>, JumpType) F(opt<i64>, TargetId) F(opt<ref<QuestPassMaster>>, QuestPassMasterId)
  F(opt<Instant>, ReceiveEndDate) END
RECORD(MissionStageMaster, master, 99)
  F(i64, Id) F(ref<MissionMaster>, MissionMasterId) F(i32, MissionStageOrder) F(i64, StageGoalValue)
  F(opt<Instant>, StartDate) F(ref<RewardPackageMaster>, RewardPackageMasterId) F(text, Description)
  F(bool, IsDescriptionEnabled) END
RECORD(MissionPointMaster, master, 100)
  F(i64, Id) F(MissionPointTypes, Type) F(bool, IsDisplayReward) F(text, AssetId) END
/// A reward waits while `RewardReceivedStageOrder` is below `ClearedStageOrder`.
RECORD(Mission, user, 101)
  F(i64, Id) F(ref<MissionMaster>, MissionMasterId) F(ref<MissionStageMaster>, CurrentStageId) F(i64, CurrentCount)
  F(i32, ClearedStageOrder) F(i32, RewardReceivedStageOrder) F(bool, IsCleared) F(bool, IsRewardReceived)
  F(MissionCategories, Category) END
RECORD(MissionPoint, user, 102) F(i64, Id) F(ref<MissionPointMaster>, MissionPointMasterId) F(i32, Quantity) END
RECORD(MissionCategoryMaster, master, 236) F(i64, Id) F(MissionCategories, Category) F(text, NotificationTitle) END
RECORD(GradualMissionGroupMaster, master, 237)
  F(i64, Id) F(text, Title) F(text, AssetId) F(text, BackgroundAssetId) F(opt<i32>, Period) F(opt<Instant>, StartDate)
  F(opt<Instant>, EndDate) END
/// Its missions open on this day of the player's run; the first day is 1.
RECORD(GradualMissionMaster, master, 238)
  F(i64, Id) F(ref<GradualMissionGroupMaster>, GradualMissionGroupMasterId) F(i32, Days) END
RECORD(GradualMissionGroup, user, 239)
  F(i64, Id) F(ref<GradualMissionGroupMaster>, GradualMissionGroupMasterId) F(Instant, StartDate) F(Instant, EndDate)
  END
RECORD(MissionGuideMaster, master, 268) F(i64, Id) F(ref<MissionStageMaster>, MissionStageMasterId) F(i32, Order) END

#include "api/records/end.h"
