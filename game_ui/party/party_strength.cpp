/*
 * Reads parties from the store and works out how strong members and enemies are. `MemberOf` makes
 * one member, and `CharactersOf` and `MembersOf` put such members into slots, from stored places
 * or from a generated party. `LineOf` and `EnemiesOf` turn either side into what a page shows:
 * icons, a buff picture and the power as text. Stored positions count from 1, slots from 0.
 */
#include "game_ui/party/party_strength.h"

#include <algorithm>

#include "api/records/character.h"
#include "api/records/enemy_slots.h"
#include "api/records/party.h"
#include "api/store/memory_db.h"
#include "assets/keys.h"
#include "base/text_format.h"
#include "game_ui/services/level_link_service.h"
#include "game_ui/services/party_buff_service.h"
#include "game_ui/services/status_service.h"

i32 LevelRule::operator()(i32 own) const {
  // A fixed level wins over the highest one and can also raise a student: fixed at 50, an own
  // level of 30 becomes 50. With 50 as the highest, 30 stays 30 and 80 becomes 50.
  if (FixedLevel) return *FixedLevel;
  return MaxCharacterLevel ? std::min(*MaxCharacterLevel, own) : own;
}

std::vector<i64> EnemyParty::EnemyMasterIds() const {
  std::vector<i64> ids;
  for (auto& enemy : Slots) {
    if (enemy.EnemyMasterId > 0) ids.push_back(enemy.EnemyMasterId);
  }
  return ids;
}

PartyMember PartyStrength::MemberOf(const Character& character, const LevelRule& levels) const {
  auto link = levelLinks.Retrieve(character);
  // The rule is applied to the link's level, and the power is calculated from the result, so the
  // level and the power of a member belong together. A linked level of 60 under a highest level of
  // 40 counts as 40.
  auto level = levels(link.Level);
  return {.CharacterMasterId = character.CharacterMasterId,
          .Power = statuses.Calculate(StatusArgsOf(db, character, level)).CombatPower,
          .CharacterId = character.Id,
          .Level = level,
          .IsLevelLinked = link.Type != LevelLinkTypes::None,
          .Rarity = character.CharacterRarity};
}

// Level and power are taken from the master as they are, so no `LevelRule` touches a lent student.
// `CharacterId` stays unset.
PartyMember PartyStrength::MemberOf(const TrialPartyCharacterMaster& trial) const {
  return {.CharacterMasterId = trial.CharacterMasterId,
          .Power = trial.CombatPower,
          .TrialPartyCharacterMasterId = trial.Id,
          .Level = trial.Level,
          .Rarity = trial.CharacterMasterId->DefaultRarity};
}

CharacterSlots PartyStrength::CharactersOf(i64 partyId, const LevelRule& levels) const {
  CharacterSlots slots;
  for (auto& place : db.PartyCharacters.Naming(ref<Party>(partyId))) {
    // Must come before the index is formed: position 1 becomes slot 0, and a position out of range
    // would reach outside the slots.
    if (!IsPosition(place->Position)) continue;
    auto& slot = slots[place->Position - 1];
    // Emptied first, so that a place naming nobody who is found leaves the slot empty. If two
    // places share a position, the later one counts.
    slot.reset();
    if (auto character = place->CharacterId.Find()) slot = MemberOf(*character, levels);
    else if (auto trial = place->TrialPartyCharacterMasterId.Find()) slot = MemberOf(*trial);
  }
  return slots;
}

CharacterSlots PartyStrength::MembersOf(const AutoParty& party, const LevelRule& levels) const {
  CharacterSlots slots;
  for (int slot = 0; slot < std::ssize(party); ++slot) {
    // An own character comes before a lent one if an entry has both; with neither, the slot stays
    // empty.
    if (party[slot].Character) slots[slot] = MemberOf(*party[slot].Character, levels);
    else if (party[slot].TrialPartyCharacterMaster) slots[slot] = MemberOf(*party[slot].TrialPartyCharacterMaster);
  }
  return slots;
}

MemorySlots PartyStrength::MemoriesOf(i64 partyId) const {
  MemorySlots slots;
  for (auto& place : db.PartyMemories.Naming(ref<Party>(partyId))) {
    if (!IsPosition(place->Position)) continue;
    auto memory = place->MemoryId.Find();
    // Written even when the memory is not found, so here too the last place at a position decides.
    slots[place->Position - 1] = memory ? std::optional(memory->Id) : std::nullopt;
  }
  return slots;
}

PartyLine PartyStrength::LineOf(const CharacterSlots& slots, const PartyIconOptions& options, opt<int> selected,
                                i64 recommendedPower) const {
  // The comparison for `IsWeak` below is strict: against a recommended 1000, a power of 1000 is
  // not weak and 999 is.
  auto buff = buffs.Retrieve(CharacterMasterIdsOf(slots), false);
  return {.Slots = ViewOf(slots, options, selected),
          .BuffPicture = AcquirePartyBuffTextureKey(buff.AttributeOrTeamBuffAssetId),
          .Power = ToUiString(PowerOf(slots)),
          .IsWeak = PowerOf(slots) < recommendedPower};
}

std::optional<EnemyParty> PartyStrength::EnemiesOf(opt<i64> questMasterId, const PartyIconOptions& options) const {
  // A party can be found only with a quest, so after the next test `questMasterId` is known to
  // hold a value.
  auto party = questMasterId ? ref<QuestMaster>(*questMasterId)->EnemyPartyMasterId.Find() : one<EnemyPartyMaster>();
  if (!party) return {};

  EnemyParty enemies{.QuestMasterId = *questMasterId};
  for (auto& [master, givenLevel] : EnemySlotsOf(*party)) {
    auto id = master.Find()->Id;
    auto level = givenLevel ? *givenLevel : 1;
    auto power =
        id ? statuses.Calculate(StatusCalculateArgs::Enemy{.EnemyMasterId = id, .Level = level}).CombatPower : 0;
    // The size before the push is this enemy's index, which decides its row. Places with id 0 are
    // pushed as well, with power 0, so that those behind them keep their slots.
    auto slot = int(enemies.Slots.size());
    enemies.Slots.push_back({.EnemyMasterId = id,
                             .Level = level,
                             .CombatPower = power,
                             .Icon = IconOfEnemy(id, level, power, slot, options)});
    enemies.CombatPower += power;
  }
  enemies.Power = ToUiString(enemies.CombatPower);
  // Has to follow the loop, since the ids are gathered from the filled slots; places with id 0 are
  // left out.
  auto buff = buffs.Retrieve(enemies.EnemyMasterIds(), true);
  enemies.BuffPicture = AcquirePartyBuffTextureKey(buff.AttributeOrTeamBuffAssetId);
  return enemies;
}

std::vector<i64> CharacterMasterIdsOf(const CharacterSlots& slots) {
  std::vector<i64> ids;
  for (auto& slot : slots) {
    // Empty slots are skipped, so an index into the result is not a slot: members in slots 0 and 2
    // come out at 0 and 1.
    if (slot && slot->CharacterMasterId > 0) ids.push_back(slot->CharacterMasterId);
  }
  return ids;
}
