#pragma once

#include <vector>

#include "battle/directors/director.h"

/// Who comes, and whose turn it is.
class FlowDirector : public Director {
 public:
  Task<> Play(one<MasterDataUpdatedEvent> event, Release release);
  Task<> Play(one<PawnSpawnedEvent> event, Release release);
  Task<> Play(one<WaveStartedEvent> event, Release release);
  Task<> Play(one<TurnStartedEvent> event, Release release);
  Task<> Play(one<ManeuverOrderUpdatedEvent> event, Release release);

  /// All who have been sent to the field so far stand on it.
  Task<> AwaitArrivals();

 private:
  Task<> Enter(one<PawnView> pawn);

  std::vector<Task<>> arrivals;
};
