#pragma once

#include "battle/directors/director.h"

/// What a skill does to somebody at the moment when it strikes.
class HitDirector : public Director {
 public:
  Task<> Play(one<PawnReceivedDamageEvent> event, Release release);
  Task<> Play(one<PawnReceivedHealingEvent> event, Release release);
  Task<> Play(one<PawnReceivedVfxEvent> event, Release release);

 private:
  void Speak(const ActorPtr& actor, const PawnReceivedDamageEvent& event);
  static void Recoil(const Actor& actor);
  /// The blow that decides the battle is seen slowly, once.
  void SlowLastBlow(const Actor& actor);
  void ReactInCockpit(const ActorPtr& actor);
  Task<> ShowDamage(ActorPtr actor, one<PawnReceivedDamageEvent> event);
  Task<> ShowText(ActorPtr actor, one<PawnReceivedVfxEvent> event);
};
