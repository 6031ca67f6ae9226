#pragma once

#include <optional>
#include <string>

#include "api/store/table.h"
#include "base/instant.h"

class IMemoryDB;
class IPerkService;
struct MiningSkipMaster;
struct MiningStageMaster;

/// How long the students have been at work. The longer, the less they find, until they stop.
struct MiningWork {
  Instant StartedAt;
  one<MiningStageMaster> Stage;             // none: they have stopped
  i32 MainTankPercent{}, SubTankPercent{};  // of the first stage, and of the second
  bool CanReceive{};
};
MiningWork MiningWorkOf(const IMemoryDB& db, Instant now);
/// "05:03:09", and nothing more after 720 hours.
std::string MiningTimeText(Instant::Duration elapsed);

/// How often the player can still have their finds at once today.
struct MiningDay {
  i32 Used{}, Limit{};
  one<MiningSkipMaster> Next;  // none when there is no other time
  i32 Left() const { return Next ? std::max(0, Limit - Used) : 0; }
};
MiningDay MiningDayOf(const IMemoryDB& db, const IPerkService& perks);

/// "12.2": one decimal at most, and none that is zero.
std::string PercentOf(float value);
