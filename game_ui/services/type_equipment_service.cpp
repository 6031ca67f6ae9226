#include "game_ui/services/type_equipment_service.h"

#include <algorithm>

#include <fmt/format.h>

#include "api/records/maze.h"
#include "api/store/memory_db.h"
#include "game_ui/services/missing_data.h"

TypeEquipmentStatus& TypeEquipmentStatus::operator+=(const TypeEquipmentStatus& more) {
  Hp += more.Hp;
  Attack += more.Attack;
  Defense += more.Defense;
  return *this;
}

TypeEquipmentStatus StatusOf(const TypeEquipmentStage& stage, i32 levels) {
  return {.Hp = stage.AdditionalHpPerLevel * levels,
          .Attack = stage.AdditionalAttackPerLevel * levels,
          .Defense = stage.AdditionalDefensePerLevel * levels};
}

one<TypeEquipmentMaster> TypeEquipmentOf(const IMemoryDB& db, CharacterTypes characterType, TypeEquipmentTypes type) {
  auto found = db.TypeEquipmentsMaster.First(
      [&](auto& master) { return master.CharacterType == characterType && master.Type == type; });
  if (!found) TellMissing(fmt::format("type equipment {} for characters of type {}", int(type), int(characterType)));
  return found;
}

i32 TypeEquipmentLevelOf(const IMemoryDB& db, CharacterTypes characterType, TypeEquipmentTypes type) {
  return db.TypeEquipments
      .First([&](auto& piece) {
        auto master = piece.TypeEquipmentMasterId;
        return master->CharacterType == characterType && master->Type == type;
      })
      ->Level;
}

ITypeEquipmentService::Stage TypeEquipmentService::GetStage(CharacterTypes characterType, TypeEquipmentTypes type,
                                                            i32 additionalLevel) const {
  auto level = TypeEquipmentLevelOf(db, characterType, type) + additionalLevel + 1;
  Stage found{.Master = TypeEquipmentOf(db, characterType, type)};
  for (auto& stage : found.Master->Stages) {
    if (stage->FromLevel <= level && level <= stage->ToLevel) {
      found.Row = stage;
      break;
    }
  }
  return found;
}

TypeEquipmentStatus TypeEquipmentService::GetTypeEquipmentStatus(CharacterTypes characterType, TypeEquipmentTypes type,
                                                                 i32 level) const {
  TypeEquipmentStatus status;
  if (level == 0) return status;
  for (auto& stage : TypeEquipmentOf(db, characterType, type)->Stages) {
    if (stage->FromLevel <= level) status += StatusOf(*stage, std::min(level, stage->ToLevel) - stage->FromLevel + 1);
  }
  return status;
}

TypeEquipmentStatus TypeEquipmentService::GetTotalTypeEquipmentStatus(CharacterTypes characterType,
                                                                      opt<i32> level) const {
  TypeEquipmentStatus total;
  if (level) {
    for (auto master : db.TypeEquipmentsMaster) {
      if (master->CharacterType == characterType) total += GetTypeEquipmentStatus(characterType, master->Type, *level);
    }
    return total;
  }
  for (auto piece : db.TypeEquipments) {
    if (piece->TypeEquipmentMasterId->CharacterType != characterType) continue;
    total += {.Hp = piece->Hp, .Attack = piece->Attack, .Defense = piece->Defense};
  }
  return total;
}
