#pragma once

#include "api/records/record.h"
#include "ui_framework/open.h"

struct LoginBonus;

/// What the player gets for coming: by the month, and in all other windows of login bonuses.
struct LoginBonusWindowArgs {
  static constexpr auto Window = "GameUi/MonthlyLoginBonusWindow";
  i64 LoginBonusId{};  // the player's
  bool EnableStampAnimation = true;
  FIELDS(LoginBonusId, EnableStampAnimation)
};
/// Each kind of bonus has a window of its own. What the player has just received is stamped there.
Task<> OpenLoginBonusWindow(IGameNavigator& navigator, const LoginBonus& bonus, bool withStamp);

/// All that run now.
struct LoginBonusListArgs {
  static constexpr auto Window = "GameUi/LoginBonusListWindow";
};
