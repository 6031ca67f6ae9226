#pragma once

#include <string>

#include "base/instant.h"

/// A day and a time as the game's zone has them: for resets, weekdays, seasons and everything that the player reads.
struct GameDate {
  int Year{}, Month = 1, Day = 1;
  int Hour{}, Minute{}, Second{};
  int Weekday{};  // 0 is Sunday; not read when a date is turned into an instant

  /// Days and months beyond their range lead into the next month or year.
  Instant ToInstant() const;
  static GameDate From(Instant time);
};

/// "2026/12/22", as the player's calendar says.
std::string ToGameDay(Instant time);

/// "Asia/Tokyo". The device's own zone holds until this is called, and again with an empty name.
void SetGameZone(const std::string& name);
