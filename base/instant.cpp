/*
 * Converts between Instant and ISO 8601 text. Writing splits the ticks into a UTC day and a time
 * of day. Reading takes date, time, fraction and zone off the front of a copy, in that order, and
 * anything left over makes the whole text invalid.
 */
#include "base/instant.h"

#include <algorithm>
#include <cstdio>

#include <fmt/format.h>

using namespace std::chrono;

std::string ToIso(Instant time) {
  // Rounds down, also before 1970: one second before the epoch gives 1969-12-31 and 23:59:59, not
  // a negative time of day.
  auto day = floor<days>(time.SinceUnix());
  year_month_day date{sys_days(day)};
  hh_mm_ss clock(time.SinceUnix() - day);
  auto text =
      fmt::format("{:04}-{:02}-{:02}T{:02}:{:02}:{:02}", int(date.year()), unsigned(date.month()), unsigned(date.day()),
                  clock.hours().count(), clock.minutes().count(), clock.seconds().count());
  if (auto fraction = clock.subseconds().count()) {
    text += fmt::format(".{:07}", fraction);
    // The fraction isn't zero here, so the cut ends behind a digit: 5000000 gives ".5".
    text.resize(text.find_last_not_of('0') + 1);
  }
  return text + "Z";
}

std::optional<Instant> FromIso(std::string_view text) {
  std::string rest(text);
  /// Takes what the format describes off the front of the text; "%n" at the format's end tells its length.
  auto take = [&](const char* format, auto*... numbers) {
    // Stays 0 unless all that precedes "%n" has matched; some of the numbers may be set even so.
    int length{};
    std::sscanf(rest.c_str(), format, numbers..., &length);
    rest.erase(0, length);
    return length > 0;
  };

  int year{}, month{}, day{}, hour{}, minute{}, second{};
  if (!take("%4d-%2d-%2d%n", &year, &month, &day)) return {};
  if (take("%*1[Tt ]%2d:%2d%n", &hour, &minute)) take(":%2d%n", &second);
  std::int64_t fraction{};
  if (rest.starts_with('.')) {
    auto digits = std::min(rest.find_first_not_of("0123456789", 1), rest.size()) - 1;
    // Padded or cut to seven digits, one step of Ticks each: "5" becomes 5000000, and an eighth
    // digit is dropped without rounding.
    auto ticks = (rest.substr(1, digits) + "0000000").substr(0, 7);
    fraction = std::stoll(ticks);
    rest.erase(0, 1 + digits);
  }
  char side[2] = "+";
  int offsetHours{}, offsetMinutes{};
  if (!take("%*1[Zz]%n")) take("%1[+-]%2d:%2d%n", side, &offsetHours, &offsetMinutes);

  year_month_day date{std::chrono::year(year), std::chrono::month(month), std::chrono::day(day)};
  // `%2d` also takes a sign; a negative number turns huge as unsigned and fails the same test.
  bool onClock = unsigned(hour) < 24 && unsigned(minute) < 60 && unsigned(second) < 60;
  if (!rest.empty() || !date.ok() || !onClock) return {};
  auto offset = hours(offsetHours) + minutes(offsetMinutes);
  auto time = sys_days(date).time_since_epoch() + hours(hour) + minutes(minute) + seconds(second);
  // The offset tells how far the written time is ahead of UTC, so it is taken away: 12:30+09:00
  // becomes 03:30Z.
  return Instant::FromUnix(time + Instant::Duration(fraction) - (*side == '-' ? -offset : offset));
}
