#pragma once

#include "api/connection/adjusted_time.h"

/// Whether a row that has a start and an end is in force now; a missing date sets no bound. A rule names the dates that
/// still belong to the period: `IsOpen(*mission, now, Bounds::Start)`. `IsWithin` does the same for two dates.
template <class Row>
bool IsOpen(const Row& row, Instant now, Bounds included) {
  return IsWithin(now, row.StartDate, row.EndDate, included);
}
