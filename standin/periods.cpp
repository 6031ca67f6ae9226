#include "standin/periods.h"

#include <algorithm>

#include "api/connection/game_zone.h"

namespace standin {

Instant DayOf(Instant now, std::ptrdiff_t daysLater) {
  auto day = GameDate::From(IAdjustedTime::StartOfDay(now));
  day.Day += static_cast<int>(daysLater);
  return day.ToInstant();
}

Instant WeekOf(Instant now, int firstDay) {
  return DayOf(now, -((GameDate::From(DayOf(now)).Weekday + 7 - firstDay) % 7));
}

Instant MonthOf(Instant now) {
  auto day = GameDate::From(DayOf(now));
  day.Day = 1;
  return day.ToInstant();
}

int DaysSince(Instant then, Instant now) {
  return static_cast<int>(std::chrono::round<std::chrono::days>(DayOf(now) - DayOf(then)).count());
}

bool IsFirstOn(std::vector<std::int64_t>& days, Instant day) {
  if (std::ranges::find(days, day.UnixSeconds()) != days.end()) return false;
  days.push_back(day.UnixSeconds());
  return true;
}

}  // namespace standin
