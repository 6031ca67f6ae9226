#pragma once

#include "api/records/record.h"
#include "base/container.h"

class ILevelLinkService;
class IMemoryDB;
struct Character;
struct CharacterLimitBreakMaster;

/// The highest level at the character's present rarity.
i32 LevelLimitOf(const IMemoryDB& db, const Character& character);
/// The step to the next rarity; none where there is no further one.
one<CharacterLimitBreakMaster> LimitBreakOf(const IMemoryDB& db, const Character& character);
/// The style card of the character itself.
i64 StyleCardOf(const IMemoryDB& db, const Character& character);
/// Whether the player holds enough style cards for it.
bool CanLimitBreak(const IMemoryDB& db, const Character& character);
/// Any of the player's characters, without counting the same cards for each of them.
bool CanAnyLimitBreak(const IMemoryDB& db);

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
