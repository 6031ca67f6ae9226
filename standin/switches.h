#pragma once

#include <cstdint>
#include <string>

#include "base/fields.h"

namespace standin {

/// States into which a test, or a developer, brings the server. Most last until they are taken back.
struct Switches {
  int refuseWith = 0;  // 401 or 403 for every call of a player
  std::string fault;   // every call is refused with this message
  bool maintenance = false;
  std::string maintenanceUntil;   // an HTTP date; empty for "some time"
  bool signInsAreClosed = false;  // they answer that the game is in maintenance
  std::string nonsense;           // what every call is answered; "empty" for nothing, and a number is an HTTP status
  int closedFeatures = 0;         // a bit for each, the first for the gacha
  std::string definitions;        // what clients load in place of the game's own; "lost" hangs up on them
  int clientVersion = 0;          // announced when it is not 0
  std::string assetsVersion = "1";
  std::string masterDataVersion;  // announced when it is not empty
  bool dropConnections = false;   // hangs up on every request
  int callsUntilDrop = -1;        // hangs up on that one call, when it counts down to 0
  bool losesAnswers = false;      // has done what it was asked when it hangs up
  bool refuseReceipts = false;    // what was paid in the store is not believed
  bool hubIsClosed = false;
  bool hubIsSilent = false;     // takes the connection and never says a word
  bool guidesAreSeen = false;   // new players are not shown around
  bool dayIsTold = false;       // new players have had today's stamps and news
  bool playsElsewhere = false;  // new players have begun in a second world, long ago
  // What gachas bring, in place of chance: "ordinary", or an SSR student who is "known", "new" or a new "pickup".
  std::string draw;
  // Takes everybody into the circle battle's "firstHalf", "waiting", "secondHalf" or "ended", with the next request.
  std::string circleBattle;
  std::int64_t secondsAhead = 0;  // how far this world's clock is ahead of the real one
  FIELDS(refuseWith, fault, maintenance, maintenanceUntil, signInsAreClosed, nonsense, closedFeatures, definitions,
         clientVersion, assetsVersion, masterDataVersion, dropConnections, callsUntilDrop, losesAnswers, refuseReceipts,
         hubIsClosed, hubIsSilent, guidesAreSeen, dayIsTold, playsElsewhere, draw, circleBattle, secondsAhead)
};

}  // namespace standin
