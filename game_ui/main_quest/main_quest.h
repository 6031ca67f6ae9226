#pragma once

#include "api/records/record.h"
#include "ui_framework/open.h"

/// The map of the main story, or that of an event
struct MainQuestArgs {
  static constexpr auto Page = "GameUi/MainQuest";
  opt<i64> EventMasterId{};
  opt<bool> IsHard{};  // the way that the player looks at
  FIELDS(EventMasterId)
};
