#pragma once

#include "api/records/record.h"
#include "base/container.h"

class IMemoryDB;
struct Character;
struct SkillMaster;

/// Each level of the character's operating system above the first lets the skill rise by one more.
i32 MaxLevelOf(const SkillMaster& skill, const Character& character);

class ICharacterSkillService {
 public:
  virtual ~ICharacterSkillService() = default;
  /// Whether the player can pay for the next level; a skill without a level stands at the first.
  virtual bool CanEnhanceCharacterSkill(i64 skillLevelPatternMasterId, opt<i32> currentSkillLevel) const = 0;
  /// Whether any of the character's skills can rise.
  virtual bool CanEnhanceCharacterSkill(const Character& character) const = 0;
  virtual bool CanPossiblyEnhanceCharacterSkill(const Character& character) const = 0;
};

class CharacterSkillService : public ICharacterSkillService {
 public:
  using Exposes = Interfaces<ICharacterSkillService>;
  explicit CharacterSkillService(IMemoryDB& db) : db(db) {}
  bool CanEnhanceCharacterSkill(i64 skillLevelPatternMasterId, opt<i32> currentSkillLevel) const override;
  bool CanEnhanceCharacterSkill(const Character& character) const override;
  bool CanPossiblyEnhanceCharacterSkill(const Character& character) const override;

 private:
  IMemoryDB& db;
};
