#include "game_ui/school_level/enhancement.h"

#include "api/records/item.h"
#include "api/records/school.h"
#include "api/store/memory_db.h"
#include "game_ui/services/price.h"

EnhanceRequirement GetEnhanceRequirementToEnhancableMaxLevel(const IMemoryDB& db, i32 currentLevel,
                                                             i64 actuatorRequirementGroupMasterId) {
  EnhanceRequirement way{.Level = currentLevel, .CurrentLevelIsMax = true};
  for (auto& step :
       db.ActuatorRequirementsMaster.GetByActuatorRequirementGroupMasterId[actuatorRequirementGroupMasterId]) {
    if (step->Level <= currentLevel) continue;
    auto total = way.RequiredItemStock + step->Quontity;
    if (way.CurrentLevelIsMax) {
      way.CurrentLevelIsMax = false;
      way.RequiredItemMasterId = step->ItemMasterId;
      way.CurrentItemStock = StockOf(db, way.RequiredItemMasterId);
    } else if (step->ItemMasterId != way.RequiredItemMasterId || way.CurrentItemStock < total) {
      break;
    }
    way.RequiredItemStock = total;
    ++way.Level;
  }
  return way;
}

InvalidReasonTypes GetInvalidReasonType(const EnhanceRequirement& requirement) {
  if (requirement.CurrentLevelIsMax) return InvalidReasonTypes::MaxLevel;
  return requirement.CurrentItemStock < requirement.RequiredItemStock ? InvalidReasonTypes::Item
                                                                      : InvalidReasonTypes::None;
}

EnhanceDetail EnhanceDetailOf(const IMemoryDB& db, const ActuatorMaster& actuator, i32 currentLevel) {
  auto way = GetEnhanceRequirementToEnhancableMaxLevel(db, currentLevel, actuator.ActuatorRequirementGroupMasterId);
  auto statuses = db.ActuatorStatusesMaster.GetByActuatorStatusGroupMasterId[actuator.ActuatorStatusGroupMasterId];
  EnhanceDetail detail{.ActuatorMasterId = actuator.Id,
                       .ActuatorName = std::string(actuator.FullName),
                       .BeforeStatus = statuses[currentLevel],
                       .AfterStatus = statuses[way.Level],
                       .ItemMasterId = way.RequiredItemMasterId,
                       .BeforeItemCount = way.CurrentItemStock,
                       .AfterItemCount = way.CurrentItemStock - way.RequiredItemStock,
                       .InvalidReasonType = GetInvalidReasonType(way)};
  if (auto item = db.ItemsMaster[way.RequiredItemMasterId]) {
    detail.ItemAssetId = item->AssetId;
    detail.ItemRarity = item->Rarity;
    detail.ItemName = item->Name;
  }
  return detail;
}

i32 LevelOf(const IMemoryDB& db, const ActuatorMaster& actuator) {
  auto own = db.Actuators.First([&](auto& row) { return row.ActuatorMasterId == actuator.Id; });
  return own ? own->Level : 1;
}

i32 MaxLevelOf(const IMemoryDB& db, const ActuatorMaster& actuator) {
  auto steps =
      db.ActuatorRequirementsMaster.GetByActuatorRequirementGroupMasterId[actuator.ActuatorRequirementGroupMasterId];
  return steps.Last()->Level;
}
