/*
 * Changes the looks of lasting states on an actor. The state flags say what is on, and the effects
 * follow them: adding fire to ice, or ice to fire, blends between the two colours, and taking one
 * away plays the other again by itself. Adding or removing fire or ice twice does nothing.
 */
#include "battle/directors/conditions.h"

#include <algorithm>

#include "battle/hud/actor_status_view.h"
#include "battle/stage/visual_effects_overseer.h"

namespace {

// They multiply somebody's own colours: embers, and the pale blue of ice, in which she can still be recognised.
constexpr Color ConflagrationColor{4, 0.9402639, 0, 1};
constexpr Color FreezeColor{0.9, 1.7, 3.2, 1};

// The override holds the speed at 0 as well, so Resume must lift it before it sets the speed back
// to 1.
void Stop(Actor& actor) {
  actor.Mecanim().AnimatorSpeedOverride = 0;
  actor.Mecanim().AnimatorSpeed = 0;
}
void Resume(Actor& actor) {
  actor.Mecanim().AnimatorSpeedOverride.reset();
  actor.Mecanim().AnimatorSpeed = 1;
}
void ClearTint(Actor& actor) {
  actor.Mecanim().SetMaterialFloatValue(MecanimController::MaterialOverlayStrenghPropertyName, 0);
}

}  // namespace

bool UpdateAuraState(Actor& actor, bool sustainsControlEffect) {
  auto auras = actor.SumUpAuras();
  actor.SetState(ActorStates::ControlEffect, sustainsControlEffect);
  for (auto& view : {actor.ActorIcon, actor.WorldIcon}) {
    if (!view) continue;
    view->UpdateAuraState(auras);
    view->UpdateVisualState(actor);
  }
  // The exchange stores the new value and gives back the old one. From false to true answers true,
  // from true to true answers false.
  return std::exchange(actor.SustainsControlEffect, sustainsControlEffect) != sustainsControlEffect;
}

void AddConflagrationState(Actor& actor, VisualEffectsOverseer& effects) {
  if (actor.Is(ActorStates::Conflagration)) return;
  actor.SetState(ActorStates::Conflagration, true);
  if (actor.Is(ActorStates::Freeze)) {
    effects.PlaybackBetweenState(actor, FreezeColor, ConflagrationColor);
  } else {
    effects.PlaybackConflagration(actor, ConflagrationColor);
  }
}

void RemoveConflagrationState(Actor& actor, VisualEffectsOverseer& effects) {
  if (!actor.Is(ActorStates::Conflagration)) return;
  actor.SetState(ActorStates::Conflagration, false);
  effects.StopConflagration(actor);
  // The tint is shared by both states, so it is cleared here even if the actor is still frozen,
  // and then put on anew below.
  ClearTint(actor);
  if (!actor.Is(ActorStates::Freeze)) return;
  // The flag is taken off first, or AddFreezeState would return at once. Fire is already off by
  // then, so it plays plain ice and not the blend.
  actor.SetState(ActorStates::Freeze, false);
  AddFreezeState(actor, effects);
}

void AddFreezeState(Actor& actor, VisualEffectsOverseer& effects) {
  if (actor.Is(ActorStates::Freeze)) return;
  actor.SetState(ActorStates::Freeze, true);
  Stop(actor);
  if (actor.Is(ActorStates::Conflagration)) {
    effects.PlaybackBetweenState(actor, ConflagrationColor, FreezeColor);
  } else {
    effects.PlaybackFreeze(actor, FreezeColor);
  }
}

void RemoveFreezeState(Actor& actor, VisualEffectsOverseer& effects) {
  if (!actor.Is(ActorStates::Freeze)) return;
  actor.SetState(ActorStates::Freeze, false);
  effects.StopFreeze(actor);
  ClearTint(actor);
  // Before the fire is played again, since somebody who only burns moves.
  Resume(actor);
  if (!actor.Is(ActorStates::Conflagration)) return;
  actor.SetState(ActorStates::Conflagration, false);
  AddConflagrationState(actor, effects);
}

void AddGuardingState(Actor& actor) {
  actor.SetState(ActorStates::Guarding, true);
  actor.Mecanim().SetTriggerIfNotTriggered(MecanimTriggers::GuardingLoop);
}

void RemoveGuardingState(Actor& actor) {
  // Without this check an actor that never guarded would be thrown out of its present motion into
  // idling.
  if (!actor.Is(ActorStates::Guarding)) return;
  actor.SetState(ActorStates::Guarding, false);
  actor.Mecanim().SetTriggerIfNotTriggered(MecanimTriggers::IdlingLoop);
}
