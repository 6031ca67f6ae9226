#pragma once

#include <string>

#include "api/records/enumerations.h"
#include "api/records/record.h"

class IMemoryDB;
struct ActuatorMaster;
struct ActuatorStatusMaster;

/// Why a spirit of the school can't rise now.
enum class InvalidReasonTypes { None, Item, MaxLevel };

/// The way to the highest level that the player can pay for, but at least to the next one.
struct EnhanceRequirement {
  i32 Level{};
  i64 RequiredItemMasterId{};  // 0 where there is no next level
  i64 RequiredItemStock{}, CurrentItemStock{};
  bool CurrentLevelIsMax = false;
};
EnhanceRequirement GetEnhanceRequirementToEnhancableMaxLevel(const IMemoryDB& db, i32 currentLevel,
                                                             i64 actuatorRequirementGroupMasterId);
InvalidReasonTypes GetInvalidReasonType(const EnhanceRequirement& requirement);

/// What a rise costs, and what it brings.
struct EnhanceDetail {
  i64 ActuatorMasterId{};
  std::string ActuatorName{};
  one<ActuatorStatusMaster> BeforeStatus{}, AfterStatus{};
  i64 ItemMasterId{};
  std::string ItemAssetId{};
  ItemRarities ItemRarity = ItemRarities::R;
  std::string ItemName{};
  i64 BeforeItemCount{}, AfterItemCount{};  // the latter below zero: what the player lacks
  InvalidReasonTypes InvalidReasonType{};
};
EnhanceDetail EnhanceDetailOf(const IMemoryDB& db, const ActuatorMaster& actuator, i32 currentLevel);

/// One that never rose has no row of the player's own.
i32 LevelOf(const IMemoryDB& db, const ActuatorMaster& actuator);
i32 MaxLevelOf(const IMemoryDB& db, const ActuatorMaster& actuator);
