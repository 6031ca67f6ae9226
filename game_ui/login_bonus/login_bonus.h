#pragma once

#include "api/records/record.h"
#include "ui_framework/open.h"

/// What the player gets for coming: by the month, and in all other windows of login bonuses.
struct LoginBonusWindowArgs {
  static constexpr auto Window = "GameUi/MonthlyLoginBonusWindow";
  i64 LoginBonusId{};  // the player's
  bool EnableStampAnimation = true;
  FIELDS(LoginBonusId, EnableStampAnimation)
};
