#pragma once

#include <chrono>
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

/// A point in time, always UTC, in steps of 100 nanoseconds since the year 1. The default is "never set".
struct Instant {
  using Duration = std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>;
  static constexpr std::int64_t UnixEpoch = 621'355'968'000'000'000;

  std::int64_t Ticks{};

  static constexpr Instant FromUnix(Duration sinceEpoch) { return {UnixEpoch + sinceEpoch.count()}; }
  static constexpr Instant FromUnixSeconds(std::int64_t seconds) { return FromUnix(std::chrono::seconds{seconds}); }
  constexpr Duration SinceUnix() const { return Duration{Ticks - UnixEpoch}; }
  constexpr std::int64_t UnixSeconds() const { return std::chrono::floor<std::chrono::seconds>(SinceUnix()).count(); }
  constexpr bool IsSet() const { return Ticks != 0; }

  constexpr auto operator<=>(const Instant&) const = default;
  friend constexpr Instant operator+(Instant t, Duration d) { return {t.Ticks + d.count()}; }
  friend constexpr Instant operator-(Instant t, Duration d) { return {t.Ticks - d.count()}; }
  friend constexpr Duration operator-(Instant a, Instant b) { return Duration{a.Ticks - b.Ticks}; }
};

/// "2024-05-01T12:30:00Z", with as many digits behind the seconds as there are.
std::string ToIso(Instant time);
/// Also without seconds, without a time of day, and with an offset such as "+09:00" in place of the "Z"; without either
/// the text is taken for UTC. None if it is no such text.
std::optional<Instant> FromIso(std::string_view text);
