/*
 * Answers from the player's stock and the level table at each call, and keeps no state.
 */
#include "game_ui/services/character_operating_system_service.h"

#include "api/records/character.h"
#include "api/records/skill.h"
#include "api/store/memory_db.h"
#include "game_ui/services/price.h"

bool CharacterOperatingSystemService::CanLevelUp(const Character& character) const {
  return CanPay(db, PriceOfOperatingSystemLevelUp(db, character));
}

// The last level is the one without a row: with rows for 1 to 9, level 10 is the highest.
bool CharacterOperatingSystemService::IsMaxLevel(const Character& character) const {
  auto level = *character.OperatingSystemLevel;
  return !db.OperatingSystemLevelsMaster.First([&](auto& row) { return row.Level == level; });
}
