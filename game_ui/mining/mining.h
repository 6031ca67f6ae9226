#pragma once

#include "ui_framework/args.h"

/// What the students have found while the player was away.
struct IdleActivityWindowArgs {
  static constexpr auto Window = "GameUi/IdleActivityWindow";
};
