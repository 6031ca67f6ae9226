#pragma once

#include <string>

#include "api/records/record.h"

struct SkillMaster;

/// What screens tell of a skill at a level.
struct SkillDisplayStatus {
  bool HasAttackKind{}, HasSupportKind{}, HasInterferenceKind{}, HasRecoveryKind{};
  std::string Power, AttackCount, Cost, Target, TargetRange, TargetPriority, CoolTime, Ability;
};

namespace SkillDescriptionBuilder {

/// The skill's text with the numbers of this level. After an enhancement those that rose or fell have their colours.
std::string GetDescription(const SkillMaster& skill, i32 level, bool isAfterSkill = false);
/// With `useShort` whom it meets is told by one letter each.
SkillDisplayStatus GetStatus(const SkillMaster& skill, i32 level, bool useShort = false);
/// "攻撃 補助 回復 妨害" for a dark ground, where the skill's own kinds shine.
std::string KindLine(const SkillDisplayStatus& status);

}  // namespace SkillDescriptionBuilder
