#pragma once

#include <array>

#include "game_ui/school_level/enhancement.h"
#include "ui_framework/open.h"

/// The spirits of the school. Each strengthens all students of one type, or of one attribute.
struct SchoolLevelArgs {
  static constexpr auto Page = "GameUi/SchoolLevel";
  int Category = 0;
  std::array<int, 2> Selected{};  // in each of them
};
/// How far one of them has just risen.
struct SchoolLevelEnhanceWindowArgs {
  static constexpr auto Window = "GameUi/SchoolLevelEnhanceWindow";
  EnhanceDetail Result{};
};
