#pragma once

#include "battle/core/actor.h"

class VisualEffectsOverseer;

// What lasts on somebody, and how it looks. Who is frozen stands still, and who also burns has both colours.

/// Counts the auras anew for the marks beside the name. Which of them take control only the server knows. Answers
/// whether the actor lost or won back control of itself.
bool UpdateAuraState(Actor& actor, bool sustainsControlEffect);

void AddConflagrationState(Actor& actor, VisualEffectsOverseer& effects);
void RemoveConflagrationState(Actor& actor, VisualEffectsOverseer& effects);
void AddFreezeState(Actor& actor, VisualEffectsOverseer& effects);
void RemoveFreezeState(Actor& actor, VisualEffectsOverseer& effects);

void AddGuardingState(Actor& actor);
void RemoveGuardingState(Actor& actor);
