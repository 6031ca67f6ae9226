#pragma once

#include "api/records/record.h"
#include "game_ui/sorting/list_tools.h"
#include "ui_framework/args.h"

/// The places in and around the schools where students spend their afternoons.
struct SpotArgs {
  static constexpr auto Page = "GameUi/Spot";
};
/// One of them, as a map.
struct SpotAreaArgs {
  static constexpr auto Page = "GameUi/SpotArea";
  i64 AreaMasterId{};
  FIELDS(AreaMasterId)
};
/// Whom the player wants to run into.
struct MeetupSelectorArgs {
  static constexpr auto Page = "GameUi/MeetupSelector";
  ListTools Tools{};
};
