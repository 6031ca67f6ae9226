/*
 * Turns numbers, sizes, spans of time and dates into text for screens, and checks, measures, trims
 * and matches UTF-8. Two helpers carry the letter work: the lead byte tells how long a letter is,
 * and the decoder builds its code point from that many bytes. They take sound UTF-8 for granted,
 * so the one scan that can't do so tests the bytes of a letter before it decodes them. Both the
 * check for UTF-8 and the repair of a text rest on that scan.
 */
#include "base/text_format.h"

#include <cstring>
#include <utility>

#include <fmt/core.h>

namespace {

std::string Grouped(std::uint64_t number) {
  auto digits = std::to_string(number);
  // Commas go in from the right, so the places still to come don't shift: 1234567 becomes
  // "1234,567" at 4, then "1,234,567" at 1.
  for (int at = static_cast<int>(digits.size()) - 3; at > 0; at -= 3) digits.insert(static_cast<std::size_t>(at), ",");
  return digits;
}

/// The length of the whole letters at the beginning.
std::size_t WholeLetters(std::string_view text) {
  constexpr std::uint64_t NotPlain = 0x8080'8080'8080'8080;
  // The smallest code point that needs a letter of each length, indexed by that length. A smaller
  // one is written too long: the bytes C0 80 decode to 0, which is below 0x80, and are refused.
  constexpr char32_t Least[] = {0, 0, 0x80, 0x800, 0x10000};
  std::size_t at = 0;
  while (at < text.size()) {
    // Eight bytes without a high bit are eight ASCII letters and are passed over in one step. The
    // copy avoids reading a number from an address that may not be aligned for it.
    if (std::uint64_t eight{}; at + sizeof eight <= text.size()) {
      std::memcpy(&eight, text.data() + at, sizeof eight);
      if (!(eight & NotPlain)) {
        at += sizeof eight;
        continue;
      }
    }
    auto first = static_cast<unsigned char>(text[at]);
    auto length = LetterLength(text[at]);
    if (length > 1) {
      // A stray byte from 0x80 to 0xBF also gets length 2 from `LetterLength`, so the lower bound
      // is what refuses it. The size is compared before the loop reads the bytes that follow.
      bool isWhole = first >= 0xC0 && first < 0xF8 && at + length <= text.size();
      for (std::size_t i = 1; isWhole && i < length; ++i) isWhole = (text[at + i] & 0xC0) == 0x80;
      if (!isWhole) return at;
      auto letter = LetterAt(text.substr(at, length));
      bool isHalfOfAPair = letter >= 0xD800 && letter < 0xE000;
      if (letter < Least[length] || letter > 0x10FFFF || isHalfOfAPair) return at;
    }
    at += length;
  }
  return at;
}

}  // namespace

bool IsUtf8(std::string_view text) { return WholeLetters(text) == text.size(); }

std::string AsUtf8(std::string_view text) {
  std::string whole;
  while (true) {
    auto length = WholeLetters(text);
    whole += text.substr(0, length);
    if (length == text.size()) return whole;
    whole += "\uFFFD";
    // Only one byte is dropped, and the scan starts anew behind it, so a sound letter right after
    // a broken one survives. There is such a byte, because the scan stopped before the end.
    text.remove_prefix(length + 1);
  }
}

std::size_t LetterLength(char first) {
  auto byte = static_cast<unsigned char>(first);
  return byte < 0x80 ? 1 : byte < 0xE0 ? 2 : byte < 0xF0 ? 3 : 4;
}

char32_t LetterAt(std::string_view text) {
  auto length = LetterLength(text[0]);
  // The mask keeps the payload of the lead byte, and each further byte adds six bits. For C3 A9
  // the mask is 0x1F, which leaves 3, and 3 << 6 | 0x29 is 0xE9, "é".
  char32_t letter = static_cast<unsigned char>(text[0]) & (length == 1 ? 0x7F : 0x7F >> length);
  for (auto part : text.substr(1, length - 1)) letter = letter << 6 | (part & 0x3F);
  return letter;
}

std::u16string ToUtf16(std::string_view text) {
  std::u16string letters;
  while (!text.empty()) {
    auto code = LetterAt(text);
    // 0xD7C0 is 0xD800 less 0x40, which takes off the 0x10000 that surrogate pairs leave out.
    // U+1F600 gives 0xD7C0 + 0x7D = 0xD83D, and then 0xDC00 | 0x200 = 0xDE00.
    if (code >= 0x10000) letters += static_cast<char16_t>(0xD7C0 + (code >> 10));
    letters += static_cast<char16_t>(code >= 0x10000 ? 0xDC00 | (code & 0x3FF) : code);
    text.remove_prefix(std::min(LetterLength(text[0]), text.size()));
  }
  return letters;
}

std::size_t LengthOf(std::string_view text) {
  std::size_t length = 0;
  for (std::size_t at = 0; at < text.size(); at += LetterLength(text[at]))
    length += LetterLength(text[at]) == 4 ? 2 : 1;
  return length;
}

std::string_view Trimmed(std::string_view text) {
  constexpr std::string_view Spaces[] = {" ", "\t", "\r", "\n", "\u00A0", "\u3000", "\u200B"};
  // Passes repeat until one removes nothing, since different spaces may be mixed in any order.
  // Starting at one more than the size makes sure of the first pass.
  for (std::size_t before = text.size() + 1; before != text.size();) {
    before = text.size();
    for (auto space : Spaces) {
      if (text.starts_with(space)) text.remove_prefix(space.size());
      if (text.ends_with(space)) text.remove_suffix(space.size());
    }
  }
  return text;
}

std::string ToUiString(std::int64_t number, bool disableRoundCount) {
  constexpr std::uint64_t FullBelow = 100'000, ThousandsBelow = 100'000'000;
  std::string sign = number < 0 ? "-" : "";
  // Negating as unsigned also works for the smallest 64-bit number, whose size has no signed
  // counterpart.
  auto size = number < 0 ? 0 - static_cast<std::uint64_t>(number) : static_cast<std::uint64_t>(number);
  if (disableRoundCount || size < FullBelow) return sign + Grouped(size);
  // 123,456 becomes "123K" and 99,999,999 becomes "99,999K"; from 100,000,000 on it is "100M".
  if (size < ThousandsBelow) return sign + Grouped(size / 1'000) + "K";
  return sign + Grouped(size / 1'000'000) + "M";
}

std::string GetFormattedByteSize(std::int64_t size, ByteUnits least, ByteUnits most, int decimals) {
  constexpr std::string_view Names[] = {"Byte", "KB", "MB", "GB", "TB"};
  auto unit = least;
  auto step = std::int64_t{1} << 10 * static_cast<int>(unit);
  while (unit < most && size >= step * 1024) {
    unit = static_cast<ByteUnits>(static_cast<int>(unit) + 1);
    step *= 1024;
  }
  auto text = std::to_string(size / step);
  std::string fraction;
  // Long division, one decimal digit a turn: 1536 bytes in KB leave 512, and 5120 / 1024 gives the
  // 5 of "1.5KB".
  for (auto rest = size % step * 10; rest && decimals-- > 0; rest = rest % step * 10) {
    fraction += static_cast<char>('0' + rest / step);
  }
  // With nothing but zeros, or no digits at all, the search gives `npos`, and adding 1 wraps it to
  // 0, so the fraction becomes empty.
  fraction.resize(fraction.find_last_not_of('0') + 1);
  if (!fraction.empty()) text += "." + fraction;
  return text.append(Names[static_cast<int>(unit)]);
}

std::string GetFormattedTime(Instant::Duration span, const TimeFormat& format) {
  struct Unit {
    std::int64_t seconds;
    std::string_view name, shortName;
  };
  constexpr Unit Units[] = {{86'400, "日", "d"}, {3'600, "時間", "h"}, {60, "分", "m"}, {1, "秒", "s"}};
  // The place of the smallest unit in `Units`, which runs from days down while the enumeration
  // runs up: Minute is 2, so 4 - 2 = 2.
  const int last = static_cast<int>(TimeUnits::Day) - static_cast<int>(format.MinUnitType);
  auto rest = std::chrono::duration_cast<std::chrono::seconds>(span).count();
  if (rest / Units[last].seconds < format.MinUnitThreshold) return std::string(format.BelowMinUnitText);

  int first = 0;
  while (first < last && rest < Units[first].seconds) ++first;
  // Moves the start to a larger unit when too few would follow. For 20 minutes `first` is 2, but
  // with two units down to minutes it may be 1 at most, hence "0時間20分".
  first = std::max(0, std::min(first, last + 1 - format.UnitCount));
  std::string text(format.AboveMinUnitPrefixText);
  for (int i = 0; i <= last && i < first + format.UnitCount; ++i) {
    auto count = std::exchange(rest, rest % Units[i].seconds) / Units[i].seconds;
    if (i < first) continue;
    // The cap changes only the number of days written. The hours after it are still those of the
    // real span.
    if (i == 0) count = std::min<std::int64_t>(count, format.MostDays);
    text += std::to_string(count).append(format.ShortFormat ? Units[i].shortName : Units[i].name);
  }
  return text;
}

std::string ToShortFormat(Instant date) {
  // Rounding down, not towards zero, puts instants before 1970 on the right day, too.
  std::chrono::year_month_day day{std::chrono::floor<std::chrono::days>(std::chrono::sys_time(date.SinceUnix()))};
  return fmt::format("{:04}/{:02}/{:02}", static_cast<int>(day.year()), static_cast<unsigned>(day.month()),
                     static_cast<unsigned>(day.day()));
}

void ReplaceAll(std::string& text, std::string_view from, std::string_view to) {
  // The search goes on behind what was put in, so a `to` that contains `from` isn't replaced
  // again. `from` must not be empty, since that would be found at every place.
  for (std::size_t at = 0; (at = text.find(from, at)) != text.npos; at += to.size()) text.replace(at, from.size(), to);
}

std::string FormatNewline(std::string text) {
  ReplaceAll(text, "\\n", "\n");
  ReplaceAll(text, "¥n", "\n");
  return text;
}

bool MatchesWildcard(std::string_view pattern, std::string_view text) {
  if (pattern.empty()) return text.empty();
  if (pattern[0] == '*') {
    // Tries the rest of the pattern with the star standing for nothing, then for one letter more
    // each time, until it fits or the text is used up.
    while (!MatchesWildcard(pattern.substr(1), text)) {
      if (text.empty()) return false;
      text.remove_prefix(std::min(text.size(), LetterLength(text[0])));
    }
    return true;
  }
  if (text.empty()) return false;
  auto letter = text.substr(0, LetterLength(text[0]));
  bool fits = pattern[0] == '?' || (pattern[0] == '#' && letter[0] >= '0' && letter[0] <= '9');
  if (fits) return MatchesWildcard(pattern.substr(1), text.substr(letter.size()));
  // Plain characters are compared byte by byte, which also works for longer letters. A "#" in the
  // pattern stands only for a digit, so it doesn't match a "#" in the text.
  return pattern[0] == text[0] && pattern[0] != '#' && MatchesWildcard(pattern.substr(1), text.substr(1));
}
