/*
 * Carries the code of the player whose profile window is opened.
 */
#pragma once

#include <string>

#include "ui_framework/open.h"

/// Another player.
struct UserProfileArgs {
  static constexpr auto Window = "GameUi/UserProfileWindow";
  std::string UserCode{};
  FIELDS(UserCode)
};
