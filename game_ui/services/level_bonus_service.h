#pragma once

#include <utility>
#include <vector>

#include "game_ui/services/type_equipment_service.h"

/// What each step of a rise adds, for the cards that show one after the other.
class ILevelBonusService {
 public:
  virtual ~ILevelBonusService() = default;

  /// One step for each stage that the rise touches. It starts at the player's own level unless another one is given.
  virtual std::vector<TypeEquipmentStatus> CalculateTypeEquipmentBonusStatusSteps(CharacterTypes characterType,
                                                                                  TypeEquipmentTypes type, i32 level,
                                                                                  opt<i32> currentLevel = {}) const = 0;
  /// One step for each level.
  virtual std::vector<f32> CalculateMiningBonusStatusSteps(i64 miningBonusMasterId, i32 level,
                                                           i32 currentLevel) const = 0;
  virtual std::vector<std::pair<MazeBonusTypes, f32>> CalculateMazeBonusStatusSteps(i64 mazeBonusMasterId, i32 level,
                                                                                    i32 currentLevel) const = 0;
};

class LevelBonusService : public ILevelBonusService {
 public:
  using Exposes = Interfaces<ILevelBonusService>;
  explicit LevelBonusService(IMemoryDB& db) : db(db) {}

  std::vector<TypeEquipmentStatus> CalculateTypeEquipmentBonusStatusSteps(CharacterTypes characterType,
                                                                          TypeEquipmentTypes type, i32 level,
                                                                          opt<i32> currentLevel) const override;
  std::vector<f32> CalculateMiningBonusStatusSteps(i64 miningBonusMasterId, i32 level, i32 currentLevel) const override;
  std::vector<std::pair<MazeBonusTypes, f32>> CalculateMazeBonusStatusSteps(i64 mazeBonusMasterId, i32 level,
                                                                            i32 currentLevel) const override;

 private:
  IMemoryDB& db;
};
