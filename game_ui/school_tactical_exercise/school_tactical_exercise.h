#pragma once

#include "ui_framework/open.h"

/// The boss of the day, who comes back stronger: who deals it the most damage?
struct SchoolTacticalExerciseArgs {
  static constexpr auto Page = "GameUi/SchoolTacticalExercise";
};
