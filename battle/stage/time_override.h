#pragma once

#include "base/loop.h"
#include "battle/core/battle_data_storage_model.h"

/// Lets the game run at another speed for a while. After that the battle has the speed that the player wants.
class TimeOverride {
 public:
  TimeOverride(const BattleDataStorageModel& model, double speed) : model(model) { Loop::Main().TimeScale = speed; }
  TimeOverride(const TimeOverride&) = delete;
  ~TimeOverride() { Loop::Main().TimeScale = model.BattlePlaybackSpeed.Value(); }

 private:
  const BattleDataStorageModel& model;
};
