#pragma once

#include <optional>
#include <vector>

#include "api/records/record.h"
#include "ui_framework/open.h"

/// What newcomers are asked to do, day by day.
struct SevenDaysMissionArgs {
  static constexpr auto Page = "GameUi/SevenDaysMission";
  i64 GradualMissionGroupsMasterId{};
  opt<int> Day{};  // the one on show
  FIELDS(GradualMissionGroupsMasterId)
};
/// Where there are several groups of days: closes with the chosen one.
struct SevenDaysMissionListArgs {
  static constexpr auto Window = "GameUi/SevenDaysMissionListWindow";
  using Result = opt<i64>;
  std::vector<i64> GradualMissionGroupsMasterIds{};
  FIELDS(GradualMissionGroupsMasterIds)
};
