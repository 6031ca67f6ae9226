#pragma once

#include <string>
#include <utility>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "base/instant.h"
#include "game_ui/simulation/simulate.h"

class IMemoryDB;
struct SimulationMaster;

/// Who may fight in a course, and which party the player keeps for it.
struct SimulationSeries {
  SimulateTypes Type{};
  opt<CharacterAttributes> Attribute;
  PartyTypes Party{};
};
const SimulationSeries& SeriesOf(SimulateTypes type);
SimulateTypes SimulateTypeOf(opt<CharacterAttributes> attribute);
one<SimulationMaster> SimulationOf(const IMemoryDB& db, SimulateTypes type);

/// The game's day goes on until five o'clock.
DayOfWeekFlags WeekdayOf(Instant now);
/// "月・水・金"
std::string DayOfWeekText(DayOfWeekFlags days);

/// The stages around the next one, as places of all: it comes first as long as enough follow. `next` is beyond them when
/// all are cleared.
std::pair<std::size_t, std::size_t> StagesAround(std::size_t next, std::size_t count);
