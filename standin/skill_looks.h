#pragma once

#include "standin/contest.h"

namespace standin::contest {

/// How a skill looks when a member of this club uses it: how the user moves, what flies and flashes, what they call
/// out. Motions and effects are drawn in standin/art/battle.
SkillTargetGroupView LookOf(const Skill& skill, const Fighter& user);
SkillTargetGroupId LookIdOf(const Skill& skill, const Fighter& user);
/// When a passive skill answers. Those at the start of a turn change only numbers.
opt<SkillTriggerTimings> TimingOf(const SkillMaster& skill);
int HitsOf(const Skill& skill);

}  // namespace standin::contest
