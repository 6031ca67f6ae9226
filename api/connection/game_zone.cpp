#include "api/connection/game_zone.h"

#include <cstdlib>
#include <ctime>

#include <fmt/core.h>

Instant GameDate::ToInstant() const {
  std::tm local{.tm_sec = Second,
                .tm_min = Minute,
                .tm_hour = Hour,
                .tm_mday = Day,
                .tm_mon = Month - 1,
                .tm_year = Year - 1900,
                .tm_isdst = -1};
  return Instant::FromUnixSeconds(std::mktime(&local));
}

GameDate GameDate::From(Instant time) {
  std::time_t seconds = time.UnixSeconds();
  std::tm local{};
  localtime_r(&seconds, &local);
  return {.Year = local.tm_year + 1900,
          .Month = local.tm_mon + 1,
          .Day = local.tm_mday,
          .Hour = local.tm_hour,
          .Minute = local.tm_min,
          .Second = local.tm_sec,
          .Weekday = local.tm_wday};
}

/// The game's zone is that of the whole process, so everything that it writes agrees.
void SetGameZone(const std::string& name) {
  if (name.empty()) {
    unsetenv("TZ");
  } else {
    setenv("TZ", name.c_str(), 1);
  }
  tzset();
}

std::string ToGameDay(Instant time) {
  auto day = GameDate::From(time);
  return fmt::format("{:04}/{:02}/{:02}", day.Year, day.Month, day.Day);
}
