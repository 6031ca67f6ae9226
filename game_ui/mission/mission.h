#pragma once

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "ui_framework/open.h"

// What there is to do, and what it brings. `Category` is the page to begin with; the screen keeps the player's there.

/// The missions of the day, of the week, and those that last.
struct MissionArgs {
  static constexpr auto Page = "GameUi/Mission";
  opt<MissionCategories> Category{};
  FIELDS(Category)
};
/// Those of an event.
struct EventMissionArgs {
  static constexpr auto Page = "GameUi/EventMission";
  i64 EventGroupMasterId{};
  opt<MissionCategories> Category{};
  FIELDS(EventGroupMasterId, Category)
};
/// Those that a circle has together.
struct CircleMissionArgs {
  static constexpr auto Page = "GameUi/CircleMission";
  opt<MissionCategories> Category{};
  FIELDS(Category)
};
