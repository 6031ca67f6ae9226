#pragma once

#include <vector>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "base/container.h"

class ILevelLinkService;
class IMemoryDB;
struct Character;
struct CharacterLimitBreakMaster;
struct Item;

/// The highest level at the character's present rarity.
i32 LevelLimitOf(const IMemoryDB& db, const Character& character);
/// The step to the next rarity; none where there is no further one.
one<CharacterLimitBreakMaster> LimitBreakOf(const IMemoryDB& db, const Character& character);
/// The style card of the character itself.
i64 StyleCardOf(const IMemoryDB& db, const Character& character);
/// What the player holds of the style cards of all characters of this attribute.
std::vector<one<Item>> StyleCardsOf(const IMemoryDB& db, CharacterAttributes attribute);
/// How many portions these make for a step that takes cards of any character of the attribute. A portion is of one
/// kind.
i64 StyleCardPortionsOf(const IMemoryDB& db, CharacterAttributes attribute);

/// Levels and rarities of characters. "Can" also asks what the player holds, "CanPossibly" only for a next step.
class ICharacterLimitBreakService {
 public:
  virtual ~ICharacterLimitBreakService() = default;
  virtual bool CanLevelUp(const Character& character) const = 0;
  virtual bool CanLimitBreak(const Character& character) const = 0;
  virtual bool CanPossiblyLevelUp(const Character& character) const = 0;
  virtual bool CanPossiblyLimitBreak(const Character& character) const = 0;
};

class CharacterLimitBreakService : public ICharacterLimitBreakService {
 public:
  using Exposes = Interfaces<ICharacterLimitBreakService>;
  CharacterLimitBreakService(IMemoryDB& db, ILevelLinkService& levelLink) : db(db), levelLink(levelLink) {}
  bool CanLevelUp(const Character& character) const override;
  bool CanLimitBreak(const Character& character) const override;
  bool CanPossiblyLevelUp(const Character& character) const override;
  bool CanPossiblyLimitBreak(const Character& character) const override;

 private:
  IMemoryDB& db;
  ILevelLinkService& levelLink;
};
