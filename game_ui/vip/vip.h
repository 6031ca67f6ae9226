#pragma once

#include "ui_framework/open.h"

/// The player's rank, what it brings, and the ranks above it.
struct VipArgs {
  static constexpr auto Page = "GameUi/Vip";
};
