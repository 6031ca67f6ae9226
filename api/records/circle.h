#ifndef READ_AGAIN
#pragma once
#endif

#include "api/records/begin.h"

// clang-format off

struct EpisodeMaster; struct EventMaster; struct QuestMaster; struct ReceivedThing; struct RewardPackageMaster;

/// A place is a rank, or else a share: 5 means among the best 5 percent. Without both the circle has no place.
RECORD(CircleBattleResult)
  F(opt<i32>, NowRank) F(opt<f32>, NowRange) F(opt<i32>, LastRank) F(opt<f32>, LastRange) F(opt<i64>, CircleBattleId)
  F(opt<f32>, ControlRate) F(opt<i32>, NumberOfRepulsions) F(opt<i64>, SecondHalfCarryOverHp) F(opt<i64>, BossGroupId)
  F(bool, ReceivedThingExists) END
RECORD(CircleBattleRewardResult)
  F(list<one<ReceivedThing>>, KillRewardReceivedThings) F(list<one<ReceivedThing>>, ControlRewardReceivedThings)
  F(list<one<ReceivedThing>>, DestroyRewardReceivedThings) END
RECORD(CircleBattleUserDataResult)
  F(text, UserCode) F(player_text, Name) F(i64, TotalDamage) F(f32, ContributeControlRate)
  F(i64, ThumbnailFrameMasterId) F(opt<i64>, CharacterMasterId) F(opt<i64>, MemoryMasterId) F(bool, IsOwn) END
RECORD(CircleCurrentStatusResult) F(CircleCurrentStatuses, Status) F(text, CircleCode) F(opt<Instant>, AvailableAt) END
RECORD(CircleResult)
  F(text, CircleCode) F(i32, Rank) F(i32, RankPoint) F(i32, RewardPoint) F(i32, MemberCount) F(player_text, Name)
  F(player_text, Introduction) F(player_text, Message) F(CircleJoinTypes, JoinType) F(i64, CircleThumbnailFrameMasterId)
  F(i64, CircleThumbnailIconMasterId) F(opt<Instant>, InviteExpiredAt) END
RECORD(CircleMemberResult)
  F(opt<i64>, CircleMemberId) F(text, UserCode) F(player_text, UserName) F(i32, PlayerRank) F(opt<i64>, TrophyMasterId)
  F(i64, ThumbnailFrameMasterId) F(opt<i64>, ThumbnailCharacterMasterId) F(opt<i64>, ThumbnailMemoryMasterId)
  F(opt<Instant>, LastPlayedAt) F(i64, AllCombatPower) F(CircleRoleTypes, RoleType) F(i32, ContributionPoint)
  F(bool, IsOwn) F(opt<i64>, AttackerCharacterMasterId) F(opt<CharacterRarities>, AttackerCharacterRarity)
  F(opt<i64>, DefenderCharacterMasterId) F(opt<CharacterRarities>, DefenderCharacterRarity)
  F(opt<i64>, SupporterCharacterMasterId) F(opt<CharacterRarities>, SupporterCharacterRarity)
  F(one<ReceivedThing>, ReceivedSupportPoints) END
RECORD(CircleThumbnailResult) F(list<i64>, CircleThumbnailFrameMasterIds) F(list<i64>, CircleThumbnailIconMasterIds) END
/// An edit sends all of it, changed or not.
RECORD(CirclePayload)
  F(player_text, Name) F(player_text, Introduction) F(player_text, Message) F(CircleJoinTypes, JoinType)
  F(i64, CircleThumbnailFrameMasterId) F(i64, CircleThumbnailIconMasterId) END
RECORD(CircleSupportCharactersPayload)
  F(opt<i64>, AttackerCharacterId) F(opt<i64>, DefenderCharacterId) F(opt<i64>, SupporterCharacterId) END
RECORD(CircleUserCodesPayload) F(list<text>, UserCodes) END
RECORD(CircleMemberIdsPayload) F(list<i64>, CircleMemberIds) END
RECORD(CircleRankMaster, master, 185) F(i64, Id) F(i32, Rank) F(i32, RequiredPoint) F(i32, MaxMemberCount) END
RECORD(CircleSupportCharacterSet, user, 188)
  F(i64, Id) F(opt<i64>, AttackerCharacterId) F(opt<i64>, DefenderCharacterId) F(opt<i64>, SupporterCharacterId)
  F(i32, HelpPointsToReceive) END
RECORD(CircleThumbnailIconMaster, master, 191) F(i64, Id) F(i32, Order) F(bool, IsDefault) F(text, AssetId) END
RECORD(CircleMissionPointRewardMaster, master, 208) F(i64, Id) F(i64, RewardPackageMasterId) F(i32, RequiredPoint) END
RECORD(CircleThumbnailFrameMaster, master, 209) F(i64, Id) F(i32, Order) F(bool, IsDefault) F(text, AssetId) END
/// `ReceiveTimingRewardPoint` is the circle's total when the player last took its rewards.
RECORD(CircleMember, user, 233) F(i64, Id) F(i32, ContributionPoint) F(i32, ReceiveTimingRewardPoint) END
RECORD(CircleBattleMaster, master, 246)
  F(i64, Id) F(ref<EventMaster>, EventMasterId) F(opt<ref<EpisodeMaster>>, IntroductionEpisodeMasterId) END
RECORD(CircleBattle, user, 240)
  F(i64, Id) F(ref<CircleBattleMaster>, CircleBattleMasterId) F(opt<i64>, LastRank) F(i32, KillCount)
  F(f32, ControlRate) F(i64, FirstHalfTotalDamage) F(opt<i64>, SecondHalfCarryOverHp) END
RECORD(CircleBattleMember, user, 244)
  F(i64, Id) F(ref<CircleBattle>, CircleBattleId) F(i64, LastAttackDamage) F(i64, TotalBattleDamage)
  F(i64, LastMockBattleDamage) F(CircleBattleDifficultTypes, LastDifficult) F(opt<f32>, ControlRate)
  F(i32, SecondHalfKillCount) F(i64, SecondHalfTotalDamage) END
RECORD(CircleBattleBossMaster, master, 241)
  F(i64, Id) F(ref<CircleBattleMaster>, CircleBattleMasterId) F(i32, GroupId) F(ref<QuestMaster>, QuestMasterId)
  F(CircleBattleDifficultTypes, DifficultType) F(text, Name) F(text, AssetId) F(CharacterAttributes, WeaknessAttribute)
  END
/// `ControlRate` goes from 0 to 1.
RECORD(CircleBattleControlRewardMaster, master, 243)
  F(i64, Id) F(ref<CircleBattleMaster>, CircleBattleMasterId) F(i32, CircleBattleBossGroupId) F(f32, ControlRate)
  F(ref<RewardPackageMaster>, ControlRewardPackageMasterId)
  F(opt<ref<RewardPackageMaster>>, DestroyRewardPackageMasterId) F(i32, Sequence) END
RECORD(CircleBattleControlReward, user, 242) F(i64, Id) F(i32, Sequence) END
RECORD(CircleBattleRankingRewardMaster, master, 254)
  F(i64, Id) F(ref<CircleBattleMaster>, CircleBattleMasterId) F(i32, Order) F(opt<i32>, MinRanking)
  F(opt<i32>, MaxRanking) F(opt<f32>, MinRankingPercent) F(opt<f32>, MaxRankingPercent)
  F(ref<RewardPackageMaster>, RewardPackageMasterId) END
RECORD(CircleBattleRankingReward, user, 255) F(i64, Id) F(i64, CircleBattleRankingRewardMasterId) END
RECORD(CircleJoinRequestResult) F(CircleJoinRequestResultStatuses, Status) END
RECORD(CircleCancelJoinRequestResult) F(CircleCancelJoinRequestResultStatuses, Status) END
RECORD(CircleLeaveResult) F(CircleLeaveResultStatuses, Status) END
RECORD(CircleApproveRequestResult) F(CircleApproveRequestResultStatuses, Status) END
RECORD(CircleInviteResult) F(CircleInviteResultStatuses, Status) END
RECORD(CircleCancelInviteResult) F(CircleCancelInviteResultStatuses, Status) END
RECORD(CircleExpulsionResult) F(CircleExpulsionResultStatuses, Status) END
RECORD(CircleDisbandResult) F(CircleDisbandResultStatuses, Status) END
RECORD(CircleTransferLeaderResult) F(CircleTransferLeaderResultStatuses, Status) END

#include "api/records/end.h"
