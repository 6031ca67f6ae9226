/*
 * Turns values into address texts and puts these into an address. `TextsOf` gives one list of
 * texts for an argument, and `Url` takes such lists from the front of its span, first for the
 * placeholders and then for the query keys. The span must therefore hold a list for each place, an
 * empty one where the argument is absent. "/api/party/{partyId}/name?name" with "7" and "A B"
 * becomes "/api/party/7/name?name=A%20B".
 */
#include "api/endpoints/op.h"

#include <bit>

#include <fmt/core.h>

#include "base/error.h"

namespace op {

namespace {

/// Without it, the address would be that of another call.
Error Missing(std::string_view name) { return {Error::Kinds::Argument, "a call needs its " + std::string(name)}; }

}  // namespace

// Works on bytes, so a letter of several UTF-8 bytes gives several escapes: "é" becomes "%C3%A9".
std::string Escape(std::string_view text) {
  std::string out;
  // Unsigned, so that bytes from 0x80 up count as 128 to 255 and give two digits.
  for (unsigned char c : text) {
    bool plain = (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') || (c >= '0' && c <= '9') || c == '-' || c == '.' ||
                 c == '_' || c == '~';
    if (plain) {
      out += static_cast<char>(c);
    } else {
      out += fmt::format("%{:02X}", c);
    }
  }
  return out;
}

std::string Url(std::string_view path, std::span<const Texts> arguments) {
  auto query = path.find('?');
  std::string out;
  // Without a query, `query` is `npos` and the size of the path ends the loop.
  for (std::size_t i = 0; i < std::min(query, path.size()); ++i) {
    if (path[i] != '{') {
      out += path[i];
      continue;
    }
    auto end = path.find('}', i);
    if (arguments.front().empty()) throw Missing(path.substr(i + 1, end - i - 1));
    out += Escape(arguments.front().front());
    arguments = arguments.subspan(1);
    i = end;
  }
  // `mark` turns to '&' only once a pair is written, so the first pair has its '?' even if earlier
  // keys were absent. A list repeats its key: 1 and 2 under "id" give "?id=1&id=2".
  for (char mark = '?'; query != path.npos; arguments = arguments.subspan(1)) {
    auto end = path.find('&', ++query);
    // For the last key `end` is `npos`: `substr` stops at the end of the path, and the loop ends
    // after this round.
    auto key = path.substr(query, end - query);
    for (auto& value : arguments.front()) {
      out += mark;
      out += key;
      out += '=';
      out += Escape(value);
      mark = '&';
    }
    query = end;
  }
  return out;
}

Texts TextsOf(TacticDrawFlags flags) {
  constexpr std::pair<int, std::string_view> Names[] = {{1, "RankIn"},
                                                        {2, "EnemyLevelUpFirst"},
                                                        {4, "EnemyLevelUpSecond"},
                                                        {8, "EnemyLevelUpThird"},
                                                        {16, "EnemyLevelUpFourth"}};
  auto set = static_cast<unsigned>(flags);
  // None or one: 0 gives "0" and 4 gives "4", while 3 goes on to "RankIn, EnemyLevelUpFirst".
  if (std::popcount(set) < 2) return {std::to_string(set)};
  std::string names;
  for (auto& [flag, name] : Names) {
    if (set & flag) names += (names.empty() ? "" : ", ") + std::string(name);
  }
  return {names};
}

std::string SortableDate(Instant date) {
  using namespace std::chrono;
  sys_time<Instant::Duration> time{date.SinceUnix()};
  // `floor` rounds down even before 1970, where a cast would round towards zero and leave a
  // negative time of day.
  auto day = floor<days>(time);
  year_month_day ymd{day};
  hh_mm_ss clock{floor<seconds>(time - day)};
  return fmt::format("{:04}-{:02}-{:02}T{:02}:{:02}:{:02}", static_cast<int>(ymd.year()),
                     static_cast<unsigned>(ymd.month()), static_cast<unsigned>(ymd.day()), clock.hours().count(),
                     clock.minutes().count(), clock.seconds().count());
}

}  // namespace op
