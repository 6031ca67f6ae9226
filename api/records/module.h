/*
 * Declares the records of modules and their gears. The player's `Module` joins a character to a
 * `ModuleMaster` and carries a tier and a level; the status rows refer to that master, while the
 * tier and level rows have no `ref` to it and are told apart by values such as `Tier`. A
 * `ModuleGear` belongs to one `Module` and reaches its kind of effect in two steps, through
 * `ModuleGearEffectMaster` to `ModuleGearMaster`.
 */
#ifndef READ_AGAIN
#pragma once
#endif

#include "api/records/begin.h"

// clang-format off

struct Character; struct ItemMaster;

// Neither this record nor the payload after it has a kind or a number, unlike the others here. The
// result carries title, value and rank itself instead of referring to a master, and `EffectTypes`
// is a single value, not a list.
RECORD(ModuleGearResult)
  F(i32, Order) F(text, Title) F(GearEffectTypes, EffectTypes) F(f32, EffectValue) F(GearEffectRanks, Rank) END
RECORD(ModuleCustomPayload) F(i64, ModuleId) F(i64, ModuleItemMasterId) F(list<i64>, LockModuleGearIds) END
RECORD(ModuleMaster, master, 218)
  F(i64, Id) F(CharacterTypes, CharacterType) F(i32, Order) F(text, Name) F(ModuleTypes, ModuleType) END
RECORD(ModuleStatusMaster, master, 219)
  F(i64, Id) F(ref<ModuleMaster>, ModuleMasterId) F(i32, Tier) F(i32, HpBase) F(i32, HpPerLevel) F(f32, HpRate)
  F(i32, AttackBase) F(i32, AttackPerLevel) F(f32, AttackRate) F(i32, DefenseBase) F(i32, DefensePerLevel)
  F(f32, DefenseRate) END
RECORD(ModuleTierMaster, master, 220)
  F(i64, Id) F(CharacterTypes, CharacterType) F(i32, Tier) F(opt<ref<ItemMaster>>, UseItem1MasterId)
  F(opt<i32>, UseItem1Quantity) F(opt<ref<ItemMaster>>, UseItem2MasterId) F(opt<i32>, UseItem2Quantity)
  F(opt<i32>, UseMoney) GAP F(text, HpModuleAssetId) F(text, AttackModuleAssetId) F(text, DefenseModuleAssetId) END
RECORD(ModuleLevelMaster, master, 221)
  F(i64, Id) F(i32, Tier) F(i32, Level) F(opt<ref<ItemMaster>>, UseItem1MasterId) F(opt<i32>, UseItem1Quantity)
  F(opt<ref<ItemMaster>>, UseItem2MasterId) F(opt<i32>, UseItem2Quantity) F(opt<i32>, UseMoney) END
RECORD(ModuleGearMaster, master, 222) F(i64, Id) F(text, Title) F(GearEffectTypes, EffectType) F(f32, Rate) END
RECORD(ModuleGearEffectMaster, master, 223)
  F(i64, Id) F(ref<ModuleGearMaster>, ModuleGearMasterId) F(f32, EffectValue) F(GearEffectRanks, Rank) END
/// `LossRate` is the share of the gear's effect that is lost with this item.
RECORD(ModuleGearItemMaster, master, 224)
  F(i64, Id) F(ref<ItemMaster>, ItemMasterId) F(i32, Quantity) F(i32, Money) F(f32, LossRate) END
RECORD(Module, user, 225)
  F(i64, Id) F(ref<Character>, CharacterId) F(ref<ModuleMaster>, ModuleMasterId) F(i32, Tier) F(i32, Level) END
RECORD(ModuleGear, user, 226)
  F(i64, Id) F(ref<Module>, ModuleId) F(i32, Order) F(bool, IsLocked)
  F(ref<ModuleGearEffectMaster>, ModuleGearEffectMasterId) F(ref<ModuleGearItemMaster>, ModuleGearItemMasterId) END

#include "api/records/end.h"
