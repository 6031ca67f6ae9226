/*
 * Remembers in the device's preferences which own students lost their slots to guests, and puts
 * them back later. Note writes one list of character ids for each player and party, indexed by
 * slot, with 0 where nobody was displaced. Return reads that list through Noted, so both must keep
 * this layout.
 */
#include "game_ui/quest_preparation/displaced_students.h"

#include <fmt/format.h>

#include "api/records/character.h"
#include "api/records/player.h"
#include "api/store/memory_db.h"
#include "base/json.h"
#include "engine/preferences.h"
#include "game_ui/quest_preparation/quest_rules.h"

std::string DisplacedStudents::KeyOf(i64 party) const {
  return fmt::format("DisplacedStudents/{}/{}", db.Users.First()->Code, party);
}

std::vector<i64> DisplacedStudents::Noted(i64 party) const {
  std::vector<i64> ids;
  if (auto stored = ReadJson(Preferences::Get(KeyOf(party)))) FromValue(*stored, ids);
  return ids;
}

bool DisplacedStudents::Return(i64 party, const LevelRule& levels, CharacterSlots& slots) const {
  auto ids = Noted(party);
  bool canReturn = !ids.empty();
  CharacterSlots students;
  for (auto slot = 0uz; slot < std::min(ids.size(), students.size()); ++slot) {
    if (!ids[slot]) continue;
    auto own = db.Characters[ids[slot]];
    // Called only after own has been checked, as a noted id may name a character that the store
    // doesn't hold.
    auto isSheThere = [&](auto& other) { return other.CharacterMasterId == i64(own->CharacterMasterId); };
    if (own && !FindSlot(slots, isSheThere)) students[slot] = strength.MemberOf(*own, levels);
    else canReturn = false;
  }
  FillUp(slots, students);
  return canReturn;
}

void DisplacedStudents::Note(i64 party, const CharacterSlots& before, const CharacterSlots& now) {
  bool hadGuests = bool(FindSlot(before, std::mem_fn(&PartyMember::IsTrial)));
  // While guests stay, earlier notes are kept: if A left slot 0 before and B leaves slot 1 now,
  // the list holds A and B. Without guests before, it starts anew.
  auto ids = hadGuests ? Noted(party) : std::vector<i64>();
  ids.resize(before.size());
  for (auto slot = 0uz; slot < before.size(); ++slot) {
    auto& student = before[slot];
    if (!student || student->IsTrial() || FindSlot(now, [&](auto& other) { return other.Is(*student); })) continue;
    ids[slot] = *student->CharacterId;
  }
  Preferences::Set(KeyOf(party), WriteJson(ToValue(ids)));
}
