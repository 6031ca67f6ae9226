#pragma once

#include "battle/directors/director.h"

/// What frames a skill: that it is ready, that it is being charged, that it begins and ends, or that nothing is done.
class SkillFlowDirector : public Director {
 public:
  Task<> Play(one<PawnPreparesSkillEvent> event, Release release);
  Task<> Play(one<PawnChargesSkillEvent> event, Release release);
  Task<> Play(one<PawnStoppedChargingSkillEvent> event, Release release);
  Task<> Play(one<PawnUsesSkillEvent> event, Release release);
  Task<> Play(one<PawnUsedSkillEvent> event, Release release);
  Task<> Play(one<PawnSkippedManeuverEvent> event, Release release);
};
