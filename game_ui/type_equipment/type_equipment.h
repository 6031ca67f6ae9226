#pragma once

#include <map>

#include "api/records/record.h"
#include "ui_framework/open.h"

/// The equipment that strengthens all students of a type. Closes with whether the player wants to go to the maze, where
/// it is raised.
struct ClassEquipmentWindowArgs {
  static constexpr auto Window = "GameUi/ClassEquipmentWindow";
  using Result = bool;
  /// Tells what will be gained instead of leading to the maze.
  bool IsResult{};
  std::map<i64, i32> LevelsAfter{};  // by the equipment's master
  FIELDS(IsResult)
};
