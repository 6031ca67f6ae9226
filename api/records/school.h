/*
 * Keeps the game's definitions (`master`) apart from what one player has (`user`). An `Actuator`
 * leads through its `ActuatorMaster` to two groups, one for requirements and one for status. A
 * group row holds nothing but its `Id`; the values stand in the `ActuatorRequirementMaster` and
 * `ActuatorStatusMaster` rows that name the group and a `Level`. A `Volunteer` leads to its
 * `VolunteerMaster` by a link as well.
 */
#ifndef READ_AGAIN
#pragma once
#endif

#include "api/records/begin.h"

// clang-format off

// The school's own levels, and the volunteers that it sends away.

struct ActuatorRequirementGroupMaster; struct ActuatorStatusGroupMaster; struct ItemMaster;
// A `ref` holds just an id, so a declaration is enough here, but following `RewardPackageMasterId`
// with `->` needs the full definition. In the stored records below `Id` must stay the first field,
// since `Member::Id()` reads the first 8 bytes of the record.
struct RewardPackageMaster;

/// Strengthens the characters of one type or of one attribute.
RECORD(ActuatorMaster, master, 28)
  F(i64, Id) F(opt<CharacterTypes>, CharacterType) F(opt<CharacterAttributes>, CharacterAttribute) F(i32, Order)
  F(text, TabName) F(text, FullName) F(text, Description) F(ref<ActuatorStatusGroupMaster>, ActuatorStatusGroupMasterId)
  F(ref<ActuatorRequirementGroupMaster>, ActuatorRequirementGroupMasterId) F(text, AssetId) END
RECORD(ActuatorRequirementGroupMaster, master, 29) F(i64, Id) END
RECORD(ActuatorRequirementMaster, master, 30)
  F(i64, Id) F(ref<ActuatorRequirementGroupMaster>, ActuatorRequirementGroupMasterId) F(i32, Level)
  F(ref<ItemMaster>, ItemMasterId) F(i32, Quontity) END
RECORD(ActuatorStatusGroupMaster, master, 31) F(i64, Id) END
RECORD(ActuatorStatusMaster, master, 32)
  F(i64, Id) F(ref<ActuatorStatusGroupMaster>, ActuatorStatusGroupMasterId) F(i32, Level) F(i32, Hp) F(i32, Attack)
  F(i32, Defence) END
RECORD(Actuator, user, 33) F(i64, Id) F(ref<ActuatorMaster>, ActuatorMasterId) F(i32, Level) END
/// A slot without a rarity is not used; one without an attribute takes any.
RECORD(VolunteerMaster, master, 34)
  F(i64, Id) F(i32, Rank) F(i32, MiningMinutes) F(i32, SlotQuantity) F(opt<CharacterRarities>, Slot1Rarity)
  F(opt<CharacterAttributes>, Slot1Attribute) F(opt<CharacterRarities>, Slot2Rarity)
  F(opt<CharacterAttributes>, Slot2Attribute) F(opt<CharacterRarities>, Slot3Rarity)
  F(opt<CharacterAttributes>, Slot3Attribute) F(ref<RewardPackageMaster>, RewardPackageMasterId) END
RECORD(Volunteer, user, 36)
  F(i64, Id) F(ref<VolunteerMaster>, VolunteerMasterId) F(i32, CompletedCount) F(opt<Instant>, StartedAt)
  F(opt<i64>, UCharacterId1) F(opt<i64>, UCharacterId2) F(opt<i64>, UCharacterId3) END
RECORD(VolunteerAdditionalSlotMaster, master, 189) F(i64, Id) F(i32, VipRank) F(i32, AdditionalSlot) END

#include "api/records/end.h"
