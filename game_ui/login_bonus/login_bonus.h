#pragma once

#include "api/records/record.h"
#include "ui_framework/open.h"

struct LoginBonus;

/// What the player gets for coming. Each kind of bonus has a window of its own.
struct LoginBonusArgs {
  i64 LoginBonusId{};  // the player's
  bool EnableStampAnimation = true;
  FIELDS(LoginBonusId, EnableStampAnimation)
};
struct MonthlyLoginBonusArgs : LoginBonusArgs {
  static constexpr auto Window = "GameUi/MonthlyLoginBonusWindow";
};
struct EventLoginBonusArgs : LoginBonusArgs {
  static constexpr auto Window = "GameUi/EventLoginBonusWindow";
};
struct SpecialLoginBonusArgs : LoginBonusArgs {
  static constexpr auto Window = "GameUi/SpecialLoginBonusWindow";
};
struct LoginPassLoginBonusArgs : LoginBonusArgs {
  static constexpr auto Window = "GameUi/LoginPassLoginBonusWindow";
};
/// The window of its kind. What the player has just received is stamped there.
Task<> OpenLoginBonusWindow(IGameNavigator& navigator, const LoginBonus& bonus, bool withStamp);

/// All that run now.
struct LoginBonusListArgs {
  static constexpr auto Window = "GameUi/LoginBonusListWindow";
};
