#pragma once

#include <vector>

#include "api/records/record.h"
#include "base/container.h"

class ILevelLinkService;
class IMemoryDB;
struct Character;
struct CharacterLimitBreakMaster;
struct Item;

/// The step to the next rarity; none where there is no further one.
one<CharacterLimitBreakMaster> LimitBreakOf(const IMemoryDB& db, const Character& character);
/// The style card of the character itself.
i64 StyleCardOf(const IMemoryDB& db, const Character& character);
/// What the player holds of the style cards of all characters of the same attribute.
std::vector<one<Item>> StyleCardsOfAttribute(const IMemoryDB& db, const Character& character);

/// Levels and rarities of characters. "Can" also asks what the player holds, "CanPossibly" only for a next step.
class ICharacterLimitBreakService {
 public:
  /// A step that takes any cards of the attribute takes so many portions of so many cards of one kind.
  static constexpr i32 Portions = 2, CardsInPortion = 50;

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
