/*
 * Tells whether a character's skills can go up a level, from the player's rows and the master data
 * in the store. The check for a whole character finds a skill's level and limit, then leaves the
 * cost to the check for one level pattern, which knows no limit. The looser check asks for neither
 * price nor limit.
 */
#include "game_ui/services/character_skill_service.h"

#include <algorithm>

#include "api/records/character.h"
#include "api/records/skill.h"
#include "api/store/memory_db.h"
#include "game_ui/services/price.h"

i32 MaxLevelOf(const SkillMaster& skill, const Character& character) {
  auto system = character.OperatingSystemLevel;
  // With a default of 10, a system at level 4 gives 13, and no system gives 10.
  return skill.DefaultMaxLevel + (system ? *system - 1 : 0);
}

bool CharacterSkillService::CanEnhanceCharacterSkill(i64 skillLevelPatternMasterId, opt<i32> currentSkillLevel) const {
  auto level = currentSkillLevel ? *currentSkillLevel : 1;
  return CanPay(db, PriceOfSkillLevelUp(db, skillLevelPatternMasterId, level));
}

bool CharacterSkillService::CanEnhanceCharacterSkill(const Character& character) const {
  auto levels = db.CharacterSkills.Naming(character.CharacterMasterId);
  // Goes through the master's skills and not the player's rows, so a skill without a row still
  // counts, at level 1.
  return std::ranges::any_of(db.CharacterSkillsMaster.Naming(character.CharacterMasterId), [&](auto& row) {
    auto own = levels.First([&](auto& skill) { return skill.CharacterSkillMasterId == row->Id; });
    auto level = own ? own->Level : 1;
    auto skill = row->SkillMasterId;
    return level < MaxLevelOf(*skill.Find(), character) &&
           CanEnhanceCharacterSkill(skill->SkillLevelPatternMasterId, level);
  });
}

bool CharacterSkillService::CanPossiblyEnhanceCharacterSkill(const Character& character) const {
  return std::ranges::any_of(db.CharacterSkills.Naming(character.CharacterMasterId), [&](auto& skill) {
    auto pattern = skill->CharacterSkillMasterId->SkillMasterId->SkillLevelPatternMasterId;
    return !db.SkillLevelsMaster.Naming(pattern).empty();
  });
}
