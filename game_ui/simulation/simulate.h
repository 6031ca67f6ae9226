#pragma once

#include "ui_framework/args.h"

/// The battle simulations: one course for everybody, and one for each of four attributes.
struct SimulateArgs {
  static constexpr auto Page = "GameUi/Simulate";
};
enum class SimulateTypes { None, All, Aggressive, Smart, Shy, Cute };
/// The stages of one course.
struct SimulateStageSelectionArgs {
  static constexpr auto Page = "GameUi/SimulateStageSelection";
  SimulateTypes SimulateType = SimulateTypes::All;
  FIELDS(SimulateType)
};
/// What there is to do beside the main story, on one map.
struct SubContentArgs {
  static constexpr auto Page = "GameUi/SubContent";
};
