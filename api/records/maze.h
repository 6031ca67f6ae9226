/*
 * Lists the records of the maze outside a single run: levels, missions, bonuses, equipment,
 * relics, guarders and daily limits. The player's rows hold only progress and values and reach
 * their descriptions by ref; MazeMission, for one, leads to MazeMissionMaster and from there to
 * MazeMaster. Equipment stages and tune-up limits have no id of their own and live inside the list
 * of their owner.
 */
#ifndef READ_AGAIN
#pragma once
#endif

#include "api/records/begin.h"

// clang-format off

struct CharacterBaseMaster; struct EpisodeMaster; struct EventMaster; struct MazeBonusMaster; struct MazeMaster;
// MazeMission names MazeMissionMaster before its RECORD, and the limit group does the same with
// MazeTuneupDailyLimitMaster. MemoryMaster and RewardPackageMaster have no RECORD here, so these
// declarations are what the refs to them rest on.
struct MazeMissionMaster; struct MazeTuneupDailyLimitMaster; struct MemoryMaster; struct RewardPackageMaster;
// As both ends of a stage count, a stage for levels 1 to 10 is followed by one from 11; starting
// it at 10 would put that level in two stages.
struct TypeEquipmentStage;

// Progress is a whole number here but an f32 in TypeEquipment, so JSON with 2.5 is refused for
// this record and accepted for that one. Name, type and value per level are found through
// MazeBonusMasterId.
RECORD(MazeBonus, user, 133)
  F(i64, Id) F(ref<MazeBonusMaster>, MazeBonusMasterId) F(i32, Level) F(i32, Progress) F(f32, BonusValue) END
RECORD(MazeBonusMaster, master, 138)
  F(i64, Id) F(ref<MazeMaster>, MazeMasterId) F(text, Name) F(text, Description) F(text, AssetId)
  F(MazeBonusTypes, Type) F(opt<CharacterTypes>, CharacterType) F(f32, BonusValuePerLevel) END
RECORD(TypeEquipmentMaster, master, 139)
  F(i64, Id) F(CharacterTypes, CharacterType) F(TypeEquipmentTypes, Type) F(text, Name) F(text, Description) GAP
  F(list<one<TypeEquipmentStage>>, Stages) END
/// For the levels from `FromLevel` to `ToLevel`, both included.
RECORD(TypeEquipmentStage)
  F(i32, FromLevel) F(i32, ToLevel) F(TypeEquipmentRarities, Rarity) F(text, AssetId) F(i32, AdditionalHpPerLevel)
  F(i32, AdditionalAttackPerLevel) F(i32, AdditionalDefensePerLevel) END
RECORD(MazeMission, user, 151) F(i64, Id) F(ref<MazeMissionMaster>, MazeMissionMasterId) F(i64, CurrentCount) END
RECORD(MazeRelicMaster, master, 173)
  F(i64, Id) F(text, Name) F(text, Description) F(text, AssetId) F(RelicRarities, Rarity) END
RECORD(MemoryRelicMaster, master, 184)
  F(i64, Id) F(i32, Order) F(ref<MemoryMaster>, MemoryMasterId) F(ref<MazeRelicMaster>, MazeRelicMasterId) END
RECORD(MazeMissionMaster, stored, 186) F(i64, Id) F(ref<MazeMaster>, MazeMasterId) END
RECORD(MazeMissionStageMaster, stored, 187)
  F(i64, Id) F(ref<MazeMissionMaster>, MazeMissionMasterId) F(i32, Order) F(i64, StageGoalValue) F(text, Name)
  F(text, Description) END
RECORD(Maze, user, 192)
  F(i64, Id) F(ref<MazeMaster>, MazeMasterId) F(opt<i64>, MaxClearedLevelMasterId) F(bool, CanReceiveDailyRewards) END
RECORD(MazeMaster, master, 193)
  F(i64, Id) F(text, BackgroundAssetId) F(ref<EpisodeMaster>, IntroductionEpisodeMasterId) END
RECORD(MazeLevelMaster, stored, 194)
  F(i64, Id) F(ref<MazeMaster>, MazeMasterId) F(i32, LevelNumber) F(i32, EquipmentMaxLevel)
  F(ref<RewardPackageMaster>, RewardPackageId) END
RECORD(MazeRecommendedPartyMaster, stored, 195)
  F(i64, Id) F(ref<MazeMaster>, MazeMasterId) F(opt<Instant>, StartDate) F(opt<Instant>, EndDate)
  F(list<i64>, CharacterMasterIds) F(list<text>, Buffs) END
RECORD(TypeEquipment, user, 196)
  F(i64, Id) F(ref<TypeEquipmentMaster>, TypeEquipmentMasterId) F(i32, Level) F(f32, Progress) F(i32, Hp) F(i32, Attack)
  F(i32, Defense) END
RECORD(EventMazeCampaignMaster, master, 211)
  F(i64, Id) F(ref<EventMaster>, EventMasterId) F(text, Description) F(text, LogoAssetId) F(text, BackgroundAssetId)
  F(list<i64>, CharacterMasterIds) END
RECORD(MazeGuarderMaster, master, 258)
  F(i64, Id) F(i32, Order) F(text, Affiliation) F(text, Identification) F(text, Name) F(text, Type) F(text, Height)
  F(text, AssetId) F(text, Description) END
RECORD(MazeGuarderIllustrationMaster, master, 259)
  F(i64, Id) F(i32, Order) F(ref<MazeGuarderMaster>, MMazeGuarderId) F(opt<ref<EpisodeMaster>>, MEpisodeId)
  F(MazeGuarderIllustTypes, IllustType) F(text, AssetId) END
RECORD(MazeGuarderPilotMaster, master, 260)
  F(i64, Id) F(ref<MazeGuarderMaster>, MazeGuarderMasterId) F(ref<CharacterBaseMaster>, CharacterBaseMasterId) END
RECORD(MazeTuneupDailyLimitGroupMaster, master, 281)
  F(i64, Id) F(ref<MazeMaster>, MazeMasterId) F(text, Name) F(list<one<MazeTuneupDailyLimitMaster>>, Limits) END
RECORD(MazeTuneupDailyLimitMaster) F(i32, LevelNumber) F(i32, DailyLimit) END

#include "api/records/end.h"
