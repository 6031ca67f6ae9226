/*
 * Decides whether characters can gain a level or a rarity, from the master tables and the player's
 * stock. `LimitBreakOf` finds the next step, which asks either for the character's own style card
 * or for portions of cards of its attribute. One shared check serves a single character and the
 * search through all of them, which differ only in how the portions are counted. The service adds
 * the level link and prices for levels.
 */
#include "game_ui/services/character_limit_break_service.h"

#include <map>
#include <set>

#include <fmt/format.h>

#include "api/records/character.h"
#include "api/records/item.h"
#include "api/store/memory_db.h"
#include "game_ui/kit/game_const.h"
#include "game_ui/services/level_link_service.h"
#include "game_ui/services/missing_data.h"
#include "game_ui/services/price.h"

i32 LevelLimitOf(const IMemoryDB& db, const Character& character) {
  auto limit = db.CharacterLevelLimitsMaster.GetByCharacterRarity[character.CharacterRarity];
  if (!limit) TellMissing(fmt::format("level limit of rarity {}", int(character.CharacterRarity)));
  return limit->MaxLevel;
}

// Steps depend on the rarity the character started with as well as on the present one, so two
// characters of equal rarity can have different steps.
one<CharacterLimitBreakMaster> LimitBreakOf(const IMemoryDB& db, const Character& character) {
  if (character.CharacterRarity == CharacterRarities::LrPlus5) return {};
  auto start = character.CharacterMasterId->DefaultRarity;
  return db.CharacterLimitBreaksMaster.First(
      [&](auto& step) { return step.DefaultRarity == start && step.Rarity == character.CharacterRarity; });
}

i64 StyleCardOf(const IMemoryDB& db, const Character& character) {
  return db.CharacterLimitBreakItemsMaster.Naming(character.CharacterMasterId).First()->ItemMasterId;
}

namespace {

/// Some steps take style cards of any character of the attribute, in portions of one kind each.
i64 PortionsOf(const IMemoryDB& db, CharacterAttributes attribute) {
  // A set, since several characters may name the same card, whose stock must count once.
  std::set<i64> cards;
  for (auto card : db.CharacterLimitBreakItemsMaster) {
    if (card->CharacterMasterId->Attribute == attribute) cards.insert(card->ItemMasterId);
  }
  i64 portions = 0;
  // Divides for each kind before adding, so leftovers of different kinds do not combine. If a
  // portion were 10 cards, 19 of one kind and 9 of another would make 1 portion, not 2.
  for (auto card : cards) portions += StockOf(db, card) / GameConst::LimitBreakRequiredAttributeStyleCardQuantity;
  return portions;
}

bool CanLimitBreak(const IMemoryDB& db, const Character& character, auto portionsOf) {
  auto step = LimitBreakOf(db, character);
  if (!step) return false;
  // Such a step looks at portions alone, not at the character's own card or `Quantity`.
  if (step->ConsumeAnyCharacterAllowed) {
    return portionsOf(character.CharacterMasterId->Attribute) >= GameConst::LimitBreakRequiredAttributeStyleCardCount;
  }
  auto card = StyleCardOf(db, character);
  // An id of 0 means that there is no card to pay with.
  return card != 0 && StockOf(db, card) >= step->Quantity;
}

}  // namespace

bool CanLimitBreak(const IMemoryDB& db, const Character& character) {
  return CanLimitBreak(db, character, [&](auto attribute) { return PortionsOf(db, attribute); });
}

bool CanAnyLimitBreak(const IMemoryDB& db) {
  // Remembers the portions of each attribute for this call only, so the stock is counted at most
  // once for each and is fresh the next time.
  std::map<CharacterAttributes, i64> counted;
  auto portionsOf = [&](CharacterAttributes attribute) {
    auto [entry, isNew] = counted.try_emplace(attribute);
    if (isNew) entry->second = PortionsOf(db, attribute);
    return entry->second;
  };
  return bool(db.Characters.First([&](auto& character) { return CanLimitBreak(db, character, portionsOf); }));
}

bool CharacterLimitBreakService::CanLevelUp(const Character& character) const {
  // A character of type `Sync` is refused before any price is worked out. The level limit is
  // compared in `CanPossiblyLevelUp`.
  return levelLink.Retrieve(character).Type != LevelLinkTypes::Sync && CanPay(db, PriceOfLevelUp(db, character));
}

bool CharacterLimitBreakService::CanLimitBreak(const Character& character) const {
  // The `::` is needed, as the member hides the free function of the same name.
  return ::CanLimitBreak(db, character);
}

bool CharacterLimitBreakService::CanPossiblyLevelUp(const Character& character) const {
  return character.Level < LevelLimitOf(db, character);
}

bool CharacterLimitBreakService::CanPossiblyLimitBreak(const Character& character) const {
  return bool(LimitBreakOf(db, character));
}
