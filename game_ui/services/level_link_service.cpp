/*
 * Works out the level a character has in effect under the level link. The row of the link and the
 * lowest level among its leaders are read into a Link, and StatusOf combines them with the
 * character's own row. While the link is unlocked, slots follow the leaders; once it is locked,
 * slots and leaders alike take the link's own level.
 */
#include "game_ui/services/level_link_service.h"

#include <algorithm>

#include "api/records/character.h"
#include "api/store/memory_db.h"
#include "game_ui/services/character_limit_break_service.h"
#include "game_ui/services/price.h"

namespace {

/// That of the weakest character that leads the link; none when nobody does.
opt<i32> SyncLevelOf(const IMemoryDB& db) {
  opt<i32> lowest;
  for (auto leader : db.LevelLinkSyncLevels) {
    if (!lowest || leader->Level < *lowest) lowest = leader->Level;
  }
  return lowest;
}

/// Read once for all characters.
struct Link {
  one<LevelLink> Row;
  opt<i32> SyncLevel;

  explicit Link(const IMemoryDB& db) : Row(db.LevelLinks.First()), SyncLevel(SyncLevelOf(db)) {}
};

LevelLinkStatus StatusOf(const IMemoryDB& db, const Link& link, const Character& character) {
  auto style = character.CharacterMasterId;
  bool isInSlot = !db.LevelLinkSlots.Naming(style).empty();
  if (link.Row->IsLock && (isInSlot || !db.LevelLinkSyncLevels.Naming(style).empty())) {
    // Who stands above the link already loses nothing by it.
    return {LevelLinkTypes::Amplification, std::max(character.Level, link.Row->MaxLevel),
            std::max(character.Level, link.Row->UpperLevel)};
  }
  // Outside the slots the own level stands. An unlocked link without leaders also leaves a slot at
  // its own level, as there is nothing to follow.
  LevelLinkStatus status{.Level = character.Level, .UpperLevel = LevelLimitOf(db, character)};
  if (isInSlot && !link.Row->IsLock && link.SyncLevel) {
    status.Type = LevelLinkTypes::Sync;
    status.Level = *link.SyncLevel;
  }
  return status;
}

}  // namespace

bool LevelLinkService::CanAmplifyOverLimit() const {
  auto link = db.LevelLinks.First();
  return link->IsLock && CanPay(db, PriceOfAmplification(db, *link));
}

bool LevelLinkService::CanBeAmplified(const Character& character) const {
  Link link(db);
  if (!db.LevelLinkSlots.Naming(character.CharacterMasterId).empty()) return false;
  // A character already at the level of the weakest leader would gain nothing from a slot.
  if (!link.SyncLevel || StatusOf(db, link, character).Level >= *link.SyncLevel) return false;
  return bool(db.LevelLinkSlots.First([](auto& slot) { return !slot.CharacterMasterId; }));
}

LevelLinkStatus LevelLinkService::Retrieve(const Character& character) const {
  return StatusOf(db, Link(db), character);
}

std::unordered_map<i64, LevelLinkStatus> LevelLinkService::RetrieveStatuses() const {
  Link link(db);
  std::unordered_map<i64, LevelLinkStatus> statuses;
  // Keyed by the Id of the player's row, not by the CharacterMasterId that slots and leaders are
  // looked up with.
  for (auto character : db.Characters) statuses[character->Id] = StatusOf(db, link, *character);
  return statuses;
}
