#pragma once

#include <vector>

#include "api/connection/adjusted_time.h"

namespace standin {

// The game's day begins at five in the morning, its week on Monday, and the shop's week on Thursday.

/// The beginning of the day, or of one so many days later. Where clocks are changed, one has 23 hours and another 25.
Instant DayOf(Instant now, std::ptrdiff_t daysLater = 0);

/// The last such weekday, 0 being Sunday.
Instant WeekOf(Instant now, int firstDay = 1);
Instant MonthOf(Instant now);

/// How many of the game's days have begun since then.
int DaysSince(Instant then, Instant now);

/// Notes the day. False when it was noted before, also where the clock has been put back meanwhile.
bool IsFirstOn(std::vector<std::int64_t>& days, Instant day);

/// Both ends belong to the time between them. A missing one sets no limit.
inline bool IsBetween(Instant now, const opt<Instant>& start, const opt<Instant>& end) {
  return (!start || *start <= now) && (!end || now <= *end);
}

}  // namespace standin
