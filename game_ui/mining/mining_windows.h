#pragma once

#include "ui_framework/open.h"

enum class IdleActivitySkipResults { Cancel, Ok, Shop };
/// Asks whether gems are spent for what would be found in some hours.
struct IdleActivitySkipArgs {
  static constexpr auto Window = "GameUi/IdleActivitySkipWindow";
  using Result = IdleActivitySkipResults;
  bool DisableCancel = false;  // for guides
  FIELDS(DisableCancel)
};
/// All that makes the students find more.
struct IdleActivityBonusListArgs {
  static constexpr auto Window = "GameUi/IdleActivityBonusListWindow";
};

class Scope;
void RegisterMiningWindows(Scope& root);
