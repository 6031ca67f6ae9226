#ifndef READ_AGAIN
#pragma once
#endif

#include "api/records/begin.h"

// clang-format off

// What the server's simulation of a battle returns: its events in the order of their replay, and views of all that they
// show, so that a replay needs no master data.

struct BattleResult; struct FormationLocationView; struct MemoryMasterView; struct PawnMasterView;
// These are named inside `one<...>` before their definition, or, like `ReceivedThing`, are not
// defined here at all. The ids are not among them, because they are defined ahead of the records
// that hold them. Each id is a struct of its own, so a `PawnId` cannot be passed where a `SkillId`
// is wanted, although both wrap an `i64`. Where a field has the same name as its type, the type is
// written with `::`, as in `opt<::SkillId>` for `SkillId`: within the struct the plain name would
// come to mean the field, and the declaration would be ill-formed. `TargetPawnId` has no such
// clash and uses plain `PawnId`.
struct ReceivedThing; struct SkillMasterView; struct SkillTargetGroupView; struct StatusMasterView; struct StatusView;

/// Who and what is meant within one battle. Pawns can be compared and used as keys.
RECORD(PawnId) F(i64, Value) END
RECORD(SkillId) F(i64, Value) END
RECORD(SkillTargetGroupId) F(i64, Value) END
RECORD(AuraId) F(i32, Value) END
RECORD(PawnMasterId) F(PawnMasterSources, Source) F(i64, Value) END
RECORD(PawnDataId) F(PawnDataSources, Source) F(i64, Value) END
/// A battle of the maze has no `BattleResult`.
RECORD(RealBattleResult)
  F(list<IBattleEngineEvent>, Events) F(one<::BattleResult>, BattleResult) F(text, DebugData) F(bool, IsSuccess)
  F(text, ExceptionMessage) END
RECORD(BattleResult) F(bool, IsWin) F(list<one<ReceivedThing>>, ReceivedRewards) END
RECORD(StartBattlePayload) F(i64, UPartyId) F(i64, MQuestId) END
RECORD(StartDebugBattlePayload) F(text, DebugDataBase64) END
/// `BgmAssetId` is a number, as a text.
RECORD(MasterDataView)
  F(list<one<PawnMasterView>>, Pawns) F(list<one<SkillMasterView>>, Skills) F(list<text>, SkillEffectVfxAssetIds)
  F(list<one<SkillTargetGroupView>>, TargetGroups) F(text, BattleFieldConfigurationJson)
  F(list<one<MemoryMasterView>>, Memories) F(text, BgmAssetId) F(BattleFeatures, Features) END
RECORD(PawnMasterView)
  F(opt<PawnId>, Id) F(opt<PawnMasterId>, MasterId) F(text, Name) F(text, AssetId) F(CharacterAttributes, Attribute)
  F(text, ModelAssetId) F(text, CockpitAssetId) F(opt<PawnDataId>, DataId) F(i32, Level) F(PawnMasterViewFlags, Flags)
  F(text, ConfigurationJson) F(CharacterTypes, Type) F(CharacterRarities, Rarity) F(i64, CombatPower)
  F(one<StatusMasterView>, Status) F(CharacterRoleTypes, RoleType) F(text, BaseName) END
RECORD(StatusMasterView) F(i64, Hp) F(i64, Attack) F(i64, Defense) F(i64, Speed) F(f32, CriticalChanceRating) END
RECORD(SkillMasterView)
  F(opt<SkillId>, Id) F(text, Name) F(SkillTypes, Type) F(i32, ResourceCost) F(opt<SkillTriggerTimings>, TriggerTiming)
  END
RECORD(SkillTargetGroupView)
  F(opt<SkillTargetGroupId>, Id) F(text, CameraAssetId) F(text, MotionName) F(text, VfxAssetId)
  F(bool, ShowExtraSkillVfx) F(text, SubsequentMotionName) F(text, MotionActionOverride) F(text, CutInAssetId)
  F(text, VoiceAssetId) END
RECORD(MemoryMasterView) F(MemoryRarities, Rarity) F(text, Name) F(text, Description) F(text, AssetId) END
RECORD(PawnView)
  F(opt<PawnId>, Id) F(Teams, Team) F(bool, IsDead) F(one<StatusView>, Status) F(one<FormationLocationView>, Location)
  F(i32, BuffsCount) F(i32, DebuffsCount) F(bool, SustainsControlEffect) F(bool, SustainsShieldEffect) END
/// A pawn whose `MaxEp` is 0 has no extra skill; otherwise the gauge is full at `MaxEp`.
RECORD(StatusView)
  F(i64, CurrentHp) F(i64, MaxHp) F(i32, CurrentAp) F(i32, MaxAp) F(i32, CurrentPp) F(i32, MaxPp) F(i32, CurrentEp)
  F(i32, MaxEp) F(i64, Attack) F(i64, Defense) F(i64, Speed) F(f32, CriticalChanceRating)
  F(i32, PhysicalDamageShieldAmount) F(i32, EnergyDamageShieldAmount) F(i32, AllDamageShieldAmount) END
RECORD(FormationLocationView) F(FormationSides, Side) F(FormationLines, Line) F(i32, Position) END
RECORD(AuraView)
  F(opt<AuraId>, Id) F(AuraTypes, Type) F(SkillEffectTypes, SkillEffectType) F(opt<PawnId>, TargetPawnId)
  F(opt<PawnId>, SourcePawnId) F(opt<AuraUpdateTimings>, UpdateTiming) F(opt<i32>, Duration) F(text, Name) END
/// The interceptor takes the hit in place of the pawn.
RECORD(PawnViewAndInterceptor) F(one<PawnView>, Pawn) F(one<PawnView>, Interceptor) END
RECORD(MasterDataUpdatedEvent, event, 0) F(i32, Tick) F(one<MasterDataView>, MasterData) END
RECORD(PawnSpawnedEvent, event, 1)
  F(i32, Tick) F(one<PawnView>, Pawn) F(text, SpawnEffectAssetId) F(text, WorldLocationId) END
/// The hit did `HpDamageAmount` and `ShieldDamageAmount` together. `OriginalPawn` was its aim, where another pawn took
/// it.
RECORD(PawnReceivedDamageEvent, event, 2)
  F(i32, Tick) F(one<PawnView>, Pawn) F(i64, HpDamageAmount) F(DamageFlags, Flags) F(one<PawnView>, OriginalPawn)
  F(one<PawnView>, SourcePawn) F(DamageTypes, DamageType) F(opt<i64>, ShieldDamageAmount) END
RECORD(PawnDiedEvent, event, 3) F(i32, Tick) F(one<PawnView>, Pawn) END
/// The queue that the player sees is `CurrentPawnId` and then `PawnsToAct`.
RECORD(ManeuverOrderUpdatedEvent, event, 4)
  F(i32, Tick) F(opt<PawnId>, CurrentPawnId) F(list<opt<PawnId>>, PawnsToAct) F(list<opt<PawnId>>, ActedPawns) END
RECORD(PawnUsesSkillEvent, event, 5)
  F(i32, Tick) F(one<PawnView>, Pawn) F(opt<::SkillId>, SkillId) F(opt<PawnId>, TargetPawnId) END
RECORD(PawnUsedSkillEvent, event, 20)
  F(i32, Tick) F(one<PawnView>, Pawn) F(opt<::SkillId>, SkillId) F(opt<PawnId>, TargetPawnId) END
RECORD(WaveStartedEvent, event, 6) F(i32, Tick) F(i32, WaveNumber) F(i32, WavesCount) F(bool, HasBoss) END
RECORD(TurnStartedEvent, event, 7) F(i32, Tick) F(i32, TurnNumber) F(i32, TurnsCount) END
RECORD(BattleEndedEvent, event, 8) F(i32, Tick) F(BattleOutcome, Outcome) END
RECORD(PawnReceivedHealingEvent, event, 9)
  F(i32, Tick) F(one<PawnView>, Pawn) F(i64, HealingAmount) F(one<PawnView>, SourcePawn) F(HealingFlags, Flags) END
RECORD(PawnAuraAddedEvent, event, 10) F(i32, Tick) F(one<PawnView>, Pawn) F(one<AuraView>, Aura) END
RECORD(PawnAuraRemovedEvent, event, 19) F(i32, Tick) F(one<PawnView>, Pawn) F(one<AuraView>, Aura) END
/// Only the `Duration` of the aura changes.
RECORD(PawnAuraUpdatedEvent, event, 21) F(i32, Tick) F(opt<::PawnId>, PawnId) F(one<AuraView>, Aura) END
RECORD(PawnReceivedVfxEvent, event, 11)
  F(i32, Tick) F(one<PawnView>, Pawn) F(text, VfxAssetId) F(text, DisplayText) F(opt<AuraTypes>, AuraType) END
RECORD(PawnResourcesUpdatedEvent, event, 12) F(i32, Tick) F(opt<::PawnId>, PawnId) F(one<StatusView>, Status) END
RECORD(PawnPreparesSkillEvent, event, 13) F(i32, Tick) F(one<PawnView>, Pawn) F(opt<::SkillId>, SkillId) END
RECORD(PawnChargesSkillEvent, event, 16) F(i32, Tick) F(one<PawnView>, Pawn) F(opt<::SkillId>, SkillId) END
RECORD(PawnsAreTargetedEvent, event, 14)
  F(i32, Tick) F(one<PawnView>, TargetedBy) F(list<one<PawnViewAndInterceptor>>, Targets)
  F(opt<::SkillTargetGroupId>, SkillTargetGroupId) F(opt<::SkillId>, SkillId) F(bool, ShowExtraSkillVfx) END
RECORD(BattleStartedEvent, event, 15) F(i32, Tick) END
RECORD(PawnSkippedManeuverEvent, event, 17) F(i32, Tick) F(opt<::PawnId>, PawnId) END
RECORD(PawnStoppedChargingSkillEvent, event, 18) F(i32, Tick) F(one<PawnView>, Pawn) END

#include "api/records/end.h"

#ifndef PAWNS_ARE_COMPARED
#define PAWNS_ARE_COMPARED
inline bool operator==(const PawnId& a, const PawnId& b) { return a.Value == b.Value; }
// Together with `operator==` above, this lets `PawnId` be the key of a `std::unordered_map` or
// `std::unordered_set`. It has to be seen before the first use of `std::hash<PawnId>`, hence its
// place right behind the records. Neither definition depends on the record macros, so a second
// pass over the header would define both again; the guard around them prevents that. `SkillId` and
// `AuraId` get no such pair here.
template <>
struct std::hash<PawnId> {
  // Hashes the same `Value` that `operator==` compares, so equal ids have equal hashes: two
  // separate `PawnId`s of 5 find the same entry. Should `PawnId` gain a field, the hash may leave
  // it out at the price of more collisions, but it must not use a field that the comparison
  // ignores, or equal ids could land in different buckets.
  std::size_t operator()(const PawnId& id) const { return std::hash<i64>()(id.Value); }
};
#endif
