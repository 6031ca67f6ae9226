/*
 * Holds the rules behind the simulations: which type, attribute and party belong together, which
 * weekday the game is in, and which stages to show. SeriesOf leads from a type to its attribute
 * and party, while SimulationOf finds the course record by way of SimulateTypeOf.
 */
#include "game_ui/simulation/simulation_rules.h"

#include <algorithm>
#include <chrono>

#include "api/connection/adjusted_time.h"
#include "api/connection/game_zone.h"
#include "api/records/quest.h"
#include "api/store/memory_db.h"
#include "base/error.h"

const SimulationSeries& SeriesOf(SimulateTypes type) {
  static const SimulationSeries Series[] = {
      {SimulateTypes::All, {}, PartyTypes::SimulationAll},
      {SimulateTypes::Aggressive, CharacterAttributes::Aggressive, PartyTypes::SimulationAggressive},
      {SimulateTypes::Smart, CharacterAttributes::Smart, PartyTypes::SimulationSmart},
      {SimulateTypes::Shy, CharacterAttributes::Shy, PartyTypes::SimulationShy},
      {SimulateTypes::Cute, CharacterAttributes::Cute, PartyTypes::SimulationCute},
  };
  auto found = std::ranges::find(Series, type, &SimulationSeries::Type);
  // None ends here as well, as the table has no row for it.
  if (found == std::end(Series)) throw Error(Error::Kinds::Argument, "unexpected series");
  return *found;
}

SimulateTypes SimulateTypeOf(opt<CharacterAttributes> attribute) {
  if (!attribute) return SimulateTypes::All;
  bool isKnown = *attribute >= CharacterAttributes::Aggressive && *attribute <= CharacterAttributes::Cute;
  // Needs the attributes to be numbered from 1 in the order of SimulateTypes, where Aggressive is
  // 2 because None and All precede it.
  return isKnown ? static_cast<SimulateTypes>(static_cast<int>(*attribute) + 1) : SimulateTypes::None;
}

one<SimulationMaster> SimulationOf(const IMemoryDB& db, SimulateTypes type) {
  return db.SimulationsMaster.First([&](auto& course) { return SimulateTypeOf(course.Attribute) == type; });
}

DayOfWeekFlags WeekdayOf(Instant now) {
  // With the reset at five, Monday 04:59 becomes Sunday 23:59: day is 0 and bit 6 is set. From
  // 05:00 on, day is 1 and bit 0 is set.
  auto day = GameDate::From(now - std::chrono::hours(AdjustedTimeConstants::DailyResetHour)).Weekday;
  return static_cast<DayOfWeekFlags>(1 << (day == 0 ? 6 : day - 1));
}

std::string DayOfWeekText(DayOfWeekFlags days) {
  constexpr const char* Names[] = {"月", "火", "水", "木", "金", "土", "日"};
  std::string text;
  for (int day = 0; day < 7; ++day) {
    // The shift binds before the &. For 21, bits 0, 2 and 4 are set, so three names are joined; no
    // bits give an empty text.
    if (!(static_cast<int>(days) & 1 << day)) continue;
    if (!text.empty()) text += "・";
    text += Names[day];
  }
  return text;
}

std::pair<std::size_t, std::size_t> StagesAround(std::size_t next, std::size_t count) {
  constexpr std::size_t Most = 6;
  // Of 10 stages, next 3 begins at 3, but next 8 begins at 4 so that six are still shown. With six
  // or fewer it begins at 0.
  auto begin = std::min(next, count > Most ? count - Most : 0);
  return {begin, std::min(count, begin + Most)};
}
