#pragma once

#include <optional>

#include "api/records/record.h"
#include "ui_framework/open.h"

/// The player's rank, what it brings, and the ranks above it.
struct VipArgs {
  static constexpr auto Page = "GameUi/Vip";
  opt<i32> DisplayRank{};  // the player's own without it
};
