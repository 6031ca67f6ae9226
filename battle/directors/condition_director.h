#pragma once

#include "battle/directors/director.h"

/// What lasts: auras, points, and death.
class ConditionDirector : public Director {
 public:
  Task<> Play(one<PawnAuraAddedEvent> event, Release release);
  Task<> Play(one<PawnAuraRemovedEvent> event, Release release);
  Task<> Play(one<PawnAuraUpdatedEvent> event, Release release);
  Task<> Play(one<PawnResourcesUpdatedEvent> event, Release release);
  Task<> Play(one<PawnDiedEvent> event, Release release);
  /// After a skip everybody stands, or lies, as the events say that it has left out.
  void CatchUp(const std::vector<IBattleEngineEvent>& leftOut);

 private:
  /// Ends when somebody dissolves.
  Task<> Fall(ActorPtr actor);
};
