#ifndef READ_AGAIN
#pragma once
#endif

#include "api/records/begin.h"

// clang-format off

struct AchievedUser; struct MyInformation; struct RankingCircleBattle; struct RankingGoal; struct RankingScore;
// Needed because `RankingResult` names its parts before they are defined. A `one` holds only a
// pointer, so a declaration is enough until a part is read.
struct RankingSegmentation; struct RankingUser; struct ReceivedThing; struct TopUserInformation;

// `Rank`, `Percent` and `Score` can be missing, and `*` of a missing one gives 0. Ask
// `has_value()` first, or a player without a rank reads as rank 0.
RECORD(RawRanking)
  F(opt<i64>, Rank) F(opt<f32>, Percent) F(list<one<ReceivedThing>>, ReceivedThings) F(bool, DamageUpdateFlag)
  F(opt<i64>, Score) F(bool, IsReceivedAdditionalRankingReward) END
RECORD(RankingResult)
  F(RankingGroupCategories, RankingCategory) F(i64, RankingMasterId) F(text, Title) F(text, SubTitle)
  F(opt<RankingAttributes>, Attribute) F(bool, HasReward) F(one<TopUserInformation>, TopRecord)
  F(one<MyInformation>, MyRecord) F(list<one<RankingUser>>, RankingUsers) F(list<one<RankingGoal>>, RankingGoals)
  F(list<one<RankingCircleBattle>>, RankingCircleBattles) END
RECORD(TopUserInformation)
  F(player_text, UserName) F(i64, PlayerRank) F(opt<i64>, TrophyMasterId) F(i64, FavoriteCharacterMasterId) END
/// A place is a rank, or else a share: 5 means among the best 5 percent.
RECORD(MyInformation)
  F(opt<i32>, RankNumber) F(opt<f32>, RankRange) F(one<RankingScore>, Score) GAP
  F(one<RankingSegmentation>, Segmentation) END
/// Which value counts follows from the `RankingCategory`.
RECORD(RankingScore)
  F(opt<i64>, CombatPower) F(opt<i64>, LocationMasterId) F(opt<i32>, LocationSequence) F(opt<i32>, MazeLevel)
  F(opt<i64>, Damage) F(opt<f32>, ControlRate) F(opt<i32>, KillCount) END
RECORD(RankingSegmentation) F(opt<TacticDifficultLevels>, TacticDifficultLevel) END
RECORD(RankingUser)
  F(i32, Rank) F(text, UserCode) F(player_text, UserName) F(i32, PlayerRank) F(opt<i64>, TrophyMasterId)
  F(one<RankingScore>, Score) F(i64, ThumbnailFrameMasterId) F(opt<i64>, ThumbnailCharacterMasterId)
  F(opt<i64>, ThumbnailMemoryMasterId) GAP F(one<RankingSegmentation>, Segmentation) END
RECORD(RankingGoal)
  F(i32, Order) F(text, Description) F(bool, IsAchieved) F(bool, IsReceivedReward) F(i64, RewardPackageMasterId)
  F(list<one<AchievedUser>>, AchievedUsers) END
RECORD(AchievedUser)
  F(i32, Order) F(text, UserCode) F(player_text, UserName) F(i64, ThumbnailFrameMasterId)
  F(opt<i64>, ThumbnailCharacterMasterId) F(opt<i64>, ThumbnailMemoryMasterId) F(Instant, AchievedAt) END
RECORD(RankingCircleBattle)
  F(i32, Rank) F(text, CircleCode) F(i64, ThumbnailFrameMasterId) F(i64, ThumbnailIconMasterId)
  F(player_text, CircleName) F(one<RankingScore>, Score) END

#include "api/records/end.h"
