/*
 * Computes what a gear effect is worth after its loss, cut to whole ten-thousandths.
 */
#include "game_ui/services/gear_custom_value_service.h"

#include <cmath>

#include "api/records/module.h"

namespace {

/// What a loss leaves of an effect, in steps of a ten-thousandth.
f32 StepsOf(f32 effectValue, f32 lossRate) { return std::floor(effectValue * (1 - lossRate) * 10000); }

}  // namespace

f32 GearCustomValueService::GetActualGearCustomEffectValue(f32 baseEffectValue, f32 lossRate) const {
  return StepsOf(baseEffectValue, lossRate) / 10000;
}

f32 GearCustomValueService::GetGearCustomEffectValue(const ModuleGear& gear, ValueType type) const {
  auto steps = StepsOf(gear.ModuleGearEffectMasterId->EffectValue, gear.ModuleGearItemMasterId->LossRate);
  // An effect of 0.5 with a loss of 0.25 leaves 3750 steps, given as 37.5 for Percentage and 0.375
  // for Actual.
  return steps / (type == ValueType::Percentage ? 100 : 10000);
}
