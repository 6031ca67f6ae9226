#pragma once

#include <algorithm>
#include <cstdint>
#include <limits>
#include <string>
#include <string_view>
#include <vector>

#include "base/instant.h"
#include "base/random.h"

/// How screens write numbers: 99,999 in full, from then on 100K and 100M, cut off and never rounded up.
std::string ToUiString(std::int64_t number, bool disableRoundCount = false);

enum class ByteUnits { Byte, KB, MB, GB, TB };
/// "117.73MB": in steps of 1024, cut off after so many decimals, without trailing zeros.
std::string GetFormattedByteSize(std::int64_t size, ByteUnits least = ByteUnits::KB, ByteUnits most = ByteUnits::TB,
                                 int decimals = 2);

enum class TimeUnits { Second = 1, Minute, Hour, Day };
struct TimeFormat {
  TimeUnits MinUnitType = TimeUnits::Minute;
  /// With fewer of the smallest unit there is another text.
  int MinUnitThreshold = 1;
  std::string_view BelowMinUnitText = "soon";
  std::string_view AboveMinUnitPrefixText = "";
  /// So many units are written, from the largest that isn't zero on, or before it where too few follow.
  int UnitCount = 2;
  bool ShortFormat = false;  // "2d3h"
  int MostDays = std::numeric_limits<int>::max();
};
/// How long it takes, or is ago: "2日3時間", "3時間20分", "0時間20分".
std::string GetFormattedTime(Instant::Duration span, const TimeFormat& format = {});
inline std::string GetFormattedTimeUntilTarget(Instant now, Instant target, const TimeFormat& format = {}) {
  return GetFormattedTime(target - now, format);
}

/// "2026/12/22", whatever the device's habits are. The instant is one of the game's own zone.
std::string ToShortFormat(Instant date);

void ReplaceAll(std::string& text, std::string_view from, std::string_view to);

/// Line breaks that were written as "\n" or "¥n".
std::string FormatNewline(std::string text);

/// Whether a text is UTF-8 from end to end. All that follows takes it for granted, so what comes from outside is read as
/// `AsUtf8(text)`, with a "\uFFFD" for each byte that belongs to no letter.
bool IsUtf8(std::string_view text);
std::string AsUtf8(std::string_view text);

/// How many bytes the letter has that begins with this one.
std::size_t LetterLength(char first);
/// The first letter of a text that isn't empty.
char32_t LetterAt(std::string_view text);

std::u16string ToUtf16(std::string_view text);

/// How long the server's limits take a text to be: in UTF-16 units, so that rare letters count twice.
std::size_t LengthOf(std::string_view text);
/// Without the spaces around it, wide ones included.
std::string_view Trimmed(std::string_view text);

/// Whether a text is what a pattern describes: "*" any run of characters, "#" a digit, "?" any one character.
bool MatchesWildcard(std::string_view pattern, std::string_view text);

/// The same elements in a random order.
template <class T>
std::vector<T> Shuffle(std::vector<T> items) {
  for (std::size_t i = items.size(); i > 1; --i) std::swap(items[i - 1], items[Random::Index(i)]);
  return items;
}
