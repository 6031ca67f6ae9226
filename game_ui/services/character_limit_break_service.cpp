#include "game_ui/services/character_limit_break_service.h"

#include <algorithm>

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

one<CharacterLimitBreakMaster> LimitBreakOf(const IMemoryDB& db, const Character& character) {
  if (character.CharacterRarity == CharacterRarities::LrPlus5) return {};
  auto start = character.CharacterMasterId->DefaultRarity;
  return db.CharacterLimitBreaksMaster.First(
      [&](auto& step) { return step.DefaultRarity == start && step.Rarity == character.CharacterRarity; });
}

i64 StyleCardOf(const IMemoryDB& db, const Character& character) {
  return db.CharacterLimitBreakItemsMaster.Naming(character.CharacterMasterId).First()->ItemMasterId;
}

std::vector<one<Item>> StyleCardsOf(const IMemoryDB& db, CharacterAttributes attribute) {
  auto& characters = db.CharacterLimitBreakItemsMaster.GetByItemMasterId;
  std::vector<one<Item>> cards;
  for (auto item : db.Items) {
    if (item->Stock <= 0 || item->ItemMasterId->Category != ItemCategories::CharacterLimitBreak) continue;
    bool isOfAttribute = std::ranges::any_of(
        characters[item->ItemMasterId], [&](auto& card) { return card->CharacterMasterId->Attribute == attribute; });
    if (isOfAttribute) cards.push_back(item);
  }
  return cards;
}

i64 StyleCardPortionsOf(const IMemoryDB& db, CharacterAttributes attribute) {
  i64 portions = 0;
  for (auto& card : StyleCardsOf(db, attribute)) {
    portions += card->Stock / GameConst::LimitBreakRequiredAttributeStyleCardQuantity;
  }
  return portions;
}

bool CharacterLimitBreakService::CanLevelUp(const Character& character) const {
  return levelLink.Retrieve(character).Type != LevelLinkTypes::Sync && CanPay(db, PriceOfLevelUp(db, character));
}

bool CharacterLimitBreakService::CanLimitBreak(const Character& character) const {
  auto step = LimitBreakOf(db, character);
  if (!step) return false;
  if (step->ConsumeAnyCharacterAllowed) {
    return StyleCardPortionsOf(db, character.CharacterMasterId->Attribute) >=
           GameConst::LimitBreakRequiredAttributeStyleCardCount;
  }
  auto card = StyleCardOf(db, character);
  return card != 0 && StockOf(db, card) >= step->Quantity;
}

bool CharacterLimitBreakService::CanPossiblyLevelUp(const Character& character) const {
  return character.Level < LevelLimitOf(db, character);
}

bool CharacterLimitBreakService::CanPossiblyLimitBreak(const Character& character) const {
  return bool(LimitBreakOf(db, character));
}
