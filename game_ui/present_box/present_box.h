#pragma once

#include "ui_framework/open.h"

/// What the game has sent the player, and what they have taken of it.
struct PresentBoxArgs {
  static constexpr auto Page = "GameUi/PresentBox";
  bool IsHistory = false;
};
