#pragma once

#include <string>

#include "api/records/record.h"

class IMemoryDB;
struct CircleBattleMaster;
struct CircleBattleResult;
struct EventMaster;
struct LocationMaster;

// The battle that all circles fight against the same two bosses: one until it is beaten, then a stronger one that comes
// back on each level.

/// Between its halves a season waits until the second boss comes.
ENUMERATION(CircleBattleModeTypes, FirstHalf, SecondHalfWaiting, SecondHalf, Ended)

struct CircleBattleSeason {
  one<EventMaster> Event;  // none: nothing is on
  one<CircleBattleMaster> Master;
  one<LocationMaster> FirstHalf, SecondHalf;
  opt<Instant> UnlockDate;  // of the second half

  explicit operator bool() const { return bool(Event); }
  /// Whether the battle has all that a screen must know of it.
  bool IsComplete() const { return Master && FirstHalf && SecondHalf && UnlockDate; }
  /// Nobody fights any more, and the places are final. Their rewards can be had until the event ends.
  bool IsClosed(Instant now) const;
  /// The second boss is still on its way.
  bool IsNextBossComing(Instant now) const { return UnlockDate && now < *UnlockDate; }
  /// When it goes on to another phase, or ends.
  opt<Instant> NextPhase(Instant now) const;
  /// `controlRate` says how much of the first boss a circle has beaten.
  CircleBattleModeTypes ModeAt(Instant now, float controlRate) const;
};
CircleBattleSeason CurrentCircleBattle(const IMemoryDB& db, Instant now);

/// The circle's place is paid once, whatever place that was.
bool IsCircleBattlePaid(const IMemoryDB& db, const CircleBattleSeason& season);

/// "3位", "上位12%", "圏外"
std::string CircleBattlePlace(const CircleBattleResult& result);
/// A share in percent, with decimals only where it has some: "50", "45.67".
std::string PercentText(float rate);
