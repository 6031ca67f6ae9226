/*
 * Declares the records of quests, the map that leads to them and the enemies met there. A
 * `LocationMaster` belongs to an event and is made up of `LocationNodeMaster` rows, each of which
 * can lead to a chapter, a quest, an episode or a timeline. A `QuestMaster` names an
 * `EnemyPartyMaster`, which fills up to six places with enemies and their levels. The player's
 * progress is not stored per node: `Location` holds one `ClearedSequence`, so with a value of 3
 * the nodes with `Sequence` 1 to 3 count as cleared and 4 does not.
 */
#ifndef READ_AGAIN
#pragma once
#endif

#include "api/records/begin.h"

// clang-format off

struct ChapterMaster; struct CharacterSchoolMaster; struct CharacterTeamMaster; struct EndingFactorMaster;
// `EnemyPartyMaster` is declared early because `QuestMaster` refers to it well before its own
// `RECORD`. It refers to `EnemyMaster` in turn, which needs no declaration here since it is
// defined before it.
struct EnemyPartyMaster; struct EpisodeMaster; struct EventMaster; struct OperatingSystemMaster;
// `QuestClearPartyCharacterResult` is held in a list by the record just before it, not referred to
// by `ref` as the other types declared here are.
struct QuestClearPartyCharacterResult; struct RewardPackageMaster; struct SkillMaster; struct SnsTimelineMaster;
// Optional in `QuestMaster`: without it a quest prescribes no trial party.
struct TrialPartyMaster;

// Stands on its own, without kind or number, and gives its links as plain numbers. The six
// memories are separate optional fields, whereas the characters come as a list with a `Position`.
// In a character's entry `CharacterMasterId` and `Level` can be missing but `Rarity` and
// `CombatPower` cannot, so whether a place is filled has to be told from `CharacterMasterId`, not
// from the rarity.
RECORD(QuestClearPartyResult)
  F(text, UserCode) F(player_text, Name) F(opt<i64>, MemoryMasterId1) F(opt<i64>, MemoryMasterId2)
  F(opt<i64>, MemoryMasterId3) F(opt<i64>, MemoryMasterId4) F(opt<i64>, MemoryMasterId5) F(opt<i64>, MemoryMasterId6)
  F(list<one<QuestClearPartyCharacterResult>>, QuestClearPartyCharacterResults) F(i64, ThumbnailFrameMasterId)
  F(opt<i64>, ThumbnailCharacterMasterId) F(opt<i64>, ThumbnailMemoryMasterId) END
RECORD(QuestClearPartyCharacterResult)
  F(i64, Id) F(i64, QuestClearPartyId) F(i32, Position) F(opt<i64>, CharacterMasterId) F(CharacterRarities, Rarity)
  F(opt<i32>, Level) F(opt<i32>, OperatingSystemLevel) F(i64, CombatPower) END
RECORD(QuestMaster, master, 71)
  F(i64, Id) F(text, Name) F(ref<EnemyPartyMaster>, EnemyPartyMasterId) F(bool, AutoBattleAllowed)
  F(i32, AutoBattleDurationMinutes) F(bool, IsRepeatAllowed) F(opt<i32>, MaxTurn) F(FieldMapTypes, FieldMapType)
  F(opt<ref<RewardPackageMaster>>, FirstClearRewardPackageMasterId)
  F(opt<ref<RewardPackageMaster>>, RepeatableMRewardPackageId) GAP F(VictoryConditions, VictoryCondition)
  F(opt<i32>, TargetEnemyPosition) F(opt<ref<TrialPartyMaster>>, TrialPartyMasterId) END
RECORD(LocationMaster, master, 72)
  F(i64, Id) F(ref<EventMaster>, EventMasterId) F(LocationTypes, Type) F(text, Name) F(i32, Order) F(text, AssetId)
  F(opt<i32>, DailyTryCount) F(::DayOfWeekFlags, DayOfWeekFlags) F(opt<BackgroundAssetTypes>, BackgroundAssetType) END
/// Cleared when the `ClearedSequence` of the player's `Location` has reached its `Sequence`.
RECORD(LocationNodeMaster, master, 73)
  F(i64, Id) F(ref<LocationMaster>, LocationMasterId) F(i32, Order) F(i32, Sequence) F(text, ChangeStageAssetId)
  F(opt<i64>, PreviousNodeId) F(text, Name) F(text, RouteName) F(opt<ref<ChapterMaster>>, ChapterMasterId)
  F(opt<ref<QuestMaster>>, QuestMasterId) F(opt<ref<EpisodeMaster>>, EpisodeMasterId)
  F(opt<ref<SnsTimelineMaster>>, SnsTimelineMasterId) F(opt<Instant>, OpenDate) F(opt<Instant>, UnlockDate)
  F(opt<Instant>, CloseDate) F(bool, IsOverrideNode) F(text, AssetId) F(text, CharaStand1AssetId)
  F(text, CharaStand2AssetId) F(text, CharaStand3AssetId) F(text, CharaStand4AssetId) F(text, CharaStand5AssetId)
  F(opt<i32>, RequiredUnlockPoint) F(opt<BackgroundAssetTypes>, BackgroundAssetType) F(text, BackgroundAssetId) END
/// Takes the place of a node once the player has gathered that much of the ending factor.
RECORD(OverrideLocationNodeMaster, master, 74)
  F(i64, Id) F(ref<LocationNodeMaster>, LocationNodeMasterId) F(ref<EndingFactorMaster>, EndingFactorMasterId)
  F(i32, Quantity) F(text, Name) F(text, RouteName) F(opt<ref<QuestMaster>>, QuestMasterId)
  F(opt<ref<EpisodeMaster>>, EpisodeMasterId) F(opt<ref<SnsTimelineMaster>>, SnsTimelineMasterId) F(text, AssetId)
  F(text, CharaStand1AssetId) F(text, CharaStand2AssetId) F(text, CharaStand3AssetId) F(text, CharaStand4AssetId)
  F(text, CharaStand5AssetId) F(opt<BackgroundAssetTypes>, BackgroundAssetType) F(text, BackgroundAssetId) END
RECORD(Location, user, 75)
  F(i64, Id) F(ref<LocationMaster>, LocationMasterId) F(i32, ClearedSequence) F(i32, LastViewedChangeStageSequence)
  F(Instant, SequenceUpdatedAt) F(i32, DailyTryCount) END
RECORD(PendingQuest, user, 76)
  F(i64, Id) F(text, UserCode) F(ref<LocationNodeMaster>, LocationNodeMasterId) F(i32, QuestMasterId)
  F(opt<bool>, IsVictory) F(opt<Instant>, ReceivableDate) END
RECORD(EnemyMaster, master, 77)
  F(i64, Id) F(text, Name) F(CharacterRarities, Rarity) F(CharacterTypes, Type) F(::EnemyFlags, EnemyFlags)
  F(opt<ref<CharacterTeamMaster>>, CharacterTeamMasterId) F(opt<ref<CharacterSchoolMaster>>, CharacterSchoolMasterId)
  F(CharacterAttributes, Attribute) F(opt<ref<OperatingSystemMaster>>, OperatingSystemMasterId)
  F(opt<i32>, OperatingSystemLevel) F(StatusGradeTypes, HpGrade) F(StatusGradeTypes, AttackGrade)
  F(StatusGradeTypes, DefenseGrade) F(StatusGradeTypes, SpeedGrade) F(StatusGradeTypes, CriticalRateGrade)
  F(i32, ActionPoint) F(i32, PassivePoint) F(i64, Hp) F(i32, HpPerLevel) F(i32, Attack) F(i32, AttackPerLevel)
  F(i32, Defense) F(i32, DefensePerLevel) F(i32, Speed) F(i32, SpeedPerLevel) F(f32, CriticalRate) F(text, AssetId)
  F(text, ModelAssetId) F(i64, CombatPower) F(CharacterDesignTypes, DesignType) F(CharacterRoleTypes, RoleType)
  F(text, ConfigurationJson) F(i64, CombatPowerPerLevel) END
RECORD(EnemySkillMaster, master, 78)
  F(i64, Id) F(ref<EnemyMaster>, EnemyMasterId) F(ref<SkillMaster>, SkillMasterId) F(i32, Level) END
/// `Memory1MasterId` and its like name skills, since enemies have no memories of their own.
RECORD(EnemyPartyMaster, master, 79)
  F(i64, Id) F(i32, CombatPower) F(opt<ref<EnemyMaster>>, Enemy1MasterId) F(opt<i32>, Enemy1Level)
  F(opt<ref<EnemyMaster>>, Enemy2MasterId) F(opt<i32>, Enemy2Level) F(opt<ref<EnemyMaster>>, Enemy3MasterId)
  F(opt<i32>, Enemy3Level) F(opt<ref<EnemyMaster>>, Enemy4MasterId) F(opt<i32>, Enemy4Level)
  F(opt<ref<EnemyMaster>>, Enemy5MasterId) F(opt<i32>, Enemy5Level) F(opt<ref<EnemyMaster>>, Enemy6MasterId)
  F(opt<i32>, Enemy6Level) F(opt<ref<SkillMaster>>, Memory1MasterId) F(opt<ref<SkillMaster>>, Memory2MasterId)
  F(opt<ref<SkillMaster>>, Memory3MasterId) F(opt<ref<SkillMaster>>, Memory4MasterId)
  F(opt<ref<SkillMaster>>, Memory5MasterId) F(opt<ref<SkillMaster>>, Memory6MasterId) END
RECORD(SimulationMaster, master, 83)
  F(i64, Id) F(ref<LocationMaster>, LocationMasterId) F(text, Name) F(opt<CharacterAttributes>, Attribute)
  F(opt<ref<EpisodeMaster>>, IntroductionEpisodeMasterId) END
RECORD(SimulationStageMaster, master, 84)
  F(i64, Id) F(i32, Stage) F(i32, MinCurrentSequence) F(i32, MaxCurrentSequence) END
/// `CurrentStage` is the `Id` of a `SimulationStageMaster`.
RECORD(Simulation, user, 85) F(i64, Id) F(i32, CurrentStage) END
RECORD(LocationUnlockPointMaster, master, 263)
  F(i64, Id) F(i32, Order) F(ref<EventMaster>, EventMasterId) F(ref<LocationMaster>, LocationMasterId) F(text, AssetId)
  END
RECORD(LocationUnlockPoint, user, 264)
  F(i64, Id) F(ref<LocationUnlockPointMaster>, LocationUnlockPointMasterId) F(i32, Quantity) END

#include "api/records/end.h"
