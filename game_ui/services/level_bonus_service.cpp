/*
 * Breaks a rise in level into the gains that can be shown one after the other. Equipment gets one
 * step per stage touched, worked out by StatusOf from the levels gained there; mining and maze
 * bonuses get one equal step per level from Repeated. The tables are only read.
 */
#include "game_ui/services/level_bonus_service.h"

#include <algorithm>

#include "api/records/maze.h"
#include "api/records/mining.h"
#include "api/store/memory_db.h"

namespace {

template <class Step>
std::vector<Step> Repeated(Step step, i32 times) {
  // A target below the present level gives no steps; unclamped, a negative count would become a
  // huge vector size.
  return std::vector<Step>(std::max(times, 0), step);
}

}  // namespace

std::vector<TypeEquipmentStatus> LevelBonusService::CalculateTypeEquipmentBonusStatusSteps(
    CharacterTypes characterType, TypeEquipmentTypes type, i32 level, opt<i32> currentLevel) const {
  auto from = currentLevel ? *currentLevel : TypeEquipmentLevelOf(db, characterType, type);
  std::vector<one<TypeEquipmentStage>> stages = TypeEquipmentOf(db, characterType, type)->Stages;
  std::ranges::stable_sort(stages, {}, [](auto& stage) { return stage->FromLevel; });

  std::vector<TypeEquipmentStatus> steps;
  for (auto& stage : stages) {
    // Counts the levels of the rise that lie in this stage. From 8 to 25, stages 1-10, 11-20 and
    // 21-30 give 2, 10 and 5; a stage outside the rise gives zero or less and is dropped.
    auto gained = std::min(level, stage->ToLevel) - std::max(from, stage->FromLevel - 1);
    if (gained > 0) steps.push_back(StatusOf(*stage, gained));
  }
  return steps;
}

std::vector<f32> LevelBonusService::CalculateMiningBonusStatusSteps(i64 miningBonusMasterId, i32 level,
                                                                    i32 currentLevel) const {
  return Repeated(ref<MiningBonusMaster>(miningBonusMasterId)->BonusValuePerLevel, level - currentLevel);
}

std::vector<std::pair<MazeBonusTypes, f32>> LevelBonusService::CalculateMazeBonusStatusSteps(i64 mazeBonusMasterId,
                                                                                             i32 level,
                                                                                             i32 currentLevel) const {
  ref<MazeBonusMaster> bonus(mazeBonusMasterId);
  return Repeated(std::pair(bonus->Type, bonus->BonusValuePerLevel), level - currentLevel);
}
