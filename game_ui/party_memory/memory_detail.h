#pragma once

#include <vector>

#include "api/records/record.h"
#include "ui_framework/open.h"

/// One memory in full, with its picture over the whole screen. The player pages through the others.
struct MemoryDetailArgs {
  static constexpr auto Page = "GameUi/MemoryDetail";
  i64 SelectedMemoryMasterId{};
  std::vector<i64> OrderedMemoryMasterIds{};
  FIELDS(SelectedMemoryMasterId, OrderedMemoryMasterIds)
};
/// The same in a window, for whoever has it not.
struct MemoryDetailWindowArgs {
  static constexpr auto Window = "GameUi/MemoryDetailWindow";
  i64 MemoryMasterId{};
  FIELDS(MemoryMasterId)
};
