#pragma once

#include <map>
#include <string>
#include <utility>
#include <vector>

#include "standin/rows.h"

namespace standin {

/// One of the ways in which a thing comes to players.
struct Source {
  enum Times { Once, InSeason, Always };

  std::string place;  // as players read it
  opt<JumpTypes> page;
  opt<i64> target;  // of the page
  Times times = Always;
  bool isPaid = false;  // with money, or with gems that cost money
};

using ThingId = std::pair<ThingTypes, i64>;

/// Whatever the world gives, with all the ways in which it does.
std::map<ThingId, std::vector<Source>> SourcesOf(const GameWorld& world);

/// Tells players of each item where it comes from. This follows from what gives it, so nobody needs to write it.
void TellSources(GameWorld& world);

}  // namespace standin
