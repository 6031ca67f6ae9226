/*
 * Declares parties, the memories they carry, party bonuses and trial parties. A `Party` holds no
 * members itself: `PartyCharacter` and `PartyMemory` rows point back to it and give their
 * position. A bonus leads from `PartyBonusMaster` to its details, and patterns and effects both
 * hang on a detail. `TrialPartyCharacterMaster` likewise points back to its `TrialPartyMaster`.
 */
#ifndef READ_AGAIN
#pragma once
#endif

#include "api/records/begin.h"

// clang-format off

struct Character; struct CharacterMaster; struct EditSlotParametersPayload; struct MemoryHighlight;
// `TrialPartyCharacterMaster` is declared early because `PartyCharacter` refers to it before its
// own `RECORD` at the end.
struct SkillMaster; struct TrialPartyCharacterMaster;

// A slot can name a character, a trial character or neither, so both have to be checked. Slots are
// numbered differently from `MemoryHighlight`: the third slot is 3 as a `Position` but 1 << 2 = 4
// as a `PartyPosition`, and the two must be converted before they are compared.
RECORD(EditPartyParametersPayload) F(list<one<EditSlotParametersPayload>>, SlotParameters) END
/// Positions count from 1.
RECORD(EditSlotParametersPayload)
  F(opt<i64>, CharacterId) F(opt<i64>, MemoryId) F(i32, Position) GAP F(opt<i64>, TrialPartyCharacterMasterId) END
RECORD(MemoryMaster, master, 37)
  F(i64, Id) F(MemoryRarities, Rarity) F(text, Name) F(text, Description) F(text, AssetId)
  F(list<one<MemoryHighlight>>, Highlights) END
/// Favours a character that meets any of the conditions. `PartyPosition` is a bit: 1, 2, 4 for the slots 1, 2, 3.
RECORD(MemoryHighlight)
  F(opt<i64>, CharacterMasterId) F(opt<i64>, CharacterBaseMasterId) F(opt<i64>, CharacterTeamMasterId)
  F(opt<CharacterRoleTypes>, CharacterRole) F(opt<CharacterAttributes>, CharacterAttribute) F(opt<i32>, PartyPosition)
  F(opt<CharacterTypes>, CharacterType) F(i64, SkillMasterId) END
RECORD(Memory, user, 38) F(i64, Id) F(ref<MemoryMaster>, MMemoryId) F(Instant, ReceivedAt) END
RECORD(MemorySkillMaster, master, 39)
  F(i64, Id) F(i32, Order) F(ref<MemoryMaster>, MemoryMasterId) F(ref<SkillMaster>, SkillMasterId) END
RECORD(Party, user, 68) F(i64, Id) F(PartyTypes, Type) F(i32, Order) F(player_text, Name) END
RECORD(PartyCharacter, user, 69)
  F(i64, Id) F(ref<Party>, PartyId) F(i32, Position) GAP F(opt<ref<Character>>, CharacterId)
  F(opt<ref<TrialPartyCharacterMaster>>, TrialPartyCharacterMasterId) END
RECORD(PartyMemory, user, 70) F(i64, Id) F(ref<Party>, PartyId) F(i32, Position) F(opt<ref<Memory>>, MemoryId) END
RECORD(PartyBonusMaster, master, 134) F(i64, Id) F(PartyBonusTypes, Type) END
RECORD(PartyBonusDetailMaster, master, 135)
  F(i64, Id) F(ref<PartyBonusMaster>, PartyBonusMasterId) F(i32, Priority) F(text, Description) F(text, EffectText)
  F(text, AssetId) END
RECORD(PartyBonusPatternMaster, master, 136)
  F(i64, Id) F(ref<PartyBonusDetailMaster>, PartyBonusDetailMasterId) F(opt<i32>, AttributeOverlap)
  F(opt<i32>, TeamOverlap) F(opt<i32>, CleverOverlap) END
RECORD(PartyBonusEffectMaster, master, 137)
  F(i64, Id) F(ref<PartyBonusDetailMaster>, PartyBonusDetailMasterId) F(opt<PartyBonusValueTypes>, ValueType)
  F(opt<f32>, Value) END
RECORD(TrialPartyMaster, master, 261) F(i64, Id) F(bool, IsSwappableOwnCharacter) END
RECORD(TrialPartyCharacterMaster, master, 262)
  F(i64, Id) F(ref<TrialPartyMaster>, TrialPartyMasterId) F(i32, Position) F(ref<CharacterMaster>, CharacterMasterId)
  F(i32, Level) F(i32, AffectionLevel) F(i32, SkillLevel) F(i32, EquipmentLevel) F(i64, CombatPower) END

#include "api/records/end.h"
