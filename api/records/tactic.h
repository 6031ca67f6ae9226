/*
 * Declares the records of a tactic: its definition with its times, the rewards for ranking and for
 * damage, the quests of its cycle, and the player's own progress and results. Most of them reach
 * the definition through TacticMasterId. The player's Tactic holds no link to a cycle quest but a
 * group number and an order, the same pair that TacticCycleQuestMaster carries.
 */
#ifndef READ_AGAIN
#pragma once
#endif

#include "api/records/begin.h"

// clang-format off

struct EpisodeMaster; struct LocationMaster; struct QuestMaster; struct RewardPackageMaster;

// Only the introduction episode may be missing here, so check it before following the link.
// Percent fields further down are shares of 1: a value of 0.05 means 5 percent.
RECORD(TacticMaster, master, 164)
  F(i64, Id) F(ref<LocationMaster>, LocationMasterId) F(text, Name) F(Instant, StartDate) F(Instant, EndDate)
  F(Instant, LastReceiveDate) F(opt<ref<EpisodeMaster>>, IntroductionEpisodeMasterId) END
/// A band of ranks, or else of shares of 1.
RECORD(TacticDamageRankingRewardMaster, master, 165)
  F(i64, Id) F(ref<TacticMaster>, TacticMasterId) F(i32, Order) F(opt<i32>, MinRanking) F(opt<i32>, MaxRanking)
  F(opt<f32>, MinRankingPercent) F(opt<f32>, MaxRankingPercent) F(ref<RewardPackageMaster>, RewardPackageMasterId)
  F(ref<RewardPackageMaster>, AdditionalRewardPackageMasterId) END
/// Earned by the damage dealt, or by its share of 1.
RECORD(TacticStageRewardMaster, master, 166)
  F(i64, Id) F(ref<TacticMaster>, TacticMasterId) F(ref<QuestMaster>, QuestMasterId) F(opt<i64>, MinDamage)
  F(opt<i64>, MaxDamage) F(opt<f32>, MinDamagePercent) F(opt<f32>, MaxDamagePercent)
  F(ref<RewardPackageMaster>, RewardPackageMasterId) END
RECORD(Tactic, user, 167)
  F(i64, Id) F(ref<TacticMaster>, TacticMasterId) F(i32, TryCycleQuestGroupNumber) F(i32, TryCycleQuestOrder) END
RECORD(TacticDayResult, user, 168) F(i64, Id) F(Instant, LastReceivedAt) F(opt<i32>, FirstDifficultSequence) END
RECORD(TacticStageResult, user, 169)
  F(i64, Id) F(ref<TacticMaster>, TacticMasterId) F(ref<QuestMaster>, QuestMasterId)
  F(opt<ref<TacticStageRewardMaster>>, TacticStageRewardId) F(i64, Damage) F(f32, DamagePercent) END
RECORD(TacticCycleQuestMaster, master, 170)
  F(i64, Id) F(ref<TacticMaster>, TacticMasterId) F(ref<QuestMaster>, QuestMasterId) F(i32, GroupNumber) F(i32, Order)
  F(text, AssetId) END
RECORD(TacticCycleQuest, user, 176)
  F(i64, Id) F(ref<TacticMaster>, TacticMasterId) F(i32, GroupNumber) F(TacticDrawFlags, TacticDrawFlag) END

#include "api/records/end.h"
