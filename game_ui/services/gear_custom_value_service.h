#pragma once

#include "api/records/record.h"
#include "base/container.h"

struct ModuleGear;

enum class ValueType { Percentage, Actual };

/// What a gear is worth after the loss that its item brings. All digits beyond the shown ones are cut off.
class IGearCustomValueService {
 public:
  virtual ~IGearCustomValueService() = default;
  virtual f32 GetGearCustomEffectValue(const ModuleGear& gear, ValueType type) const = 0;
  virtual f32 GetActualGearCustomEffectValue(f32 baseEffectValue, f32 lossRate) const = 0;
};

class GearCustomValueService : public IGearCustomValueService {
 public:
  using Exposes = Interfaces<IGearCustomValueService>;
  f32 GetGearCustomEffectValue(const ModuleGear& gear, ValueType type) const override;
  f32 GetActualGearCustomEffectValue(f32 baseEffectValue, f32 lossRate) const override;
};
