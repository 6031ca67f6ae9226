#include "game_ui/quest_preparation/displaced_students.h"

#include <fmt/format.h>

#include "api/records/character.h"
#include "api/records/player.h"
#include "api/store/memory_db.h"
#include "base/json.h"
#include "engine/preferences.h"

std::string DisplacedStudents::KeyOf(i64 party) const {
  return fmt::format("DisplacedStudents/{}/{}", db.Users.First()->Code, party);
}

std::optional<CharacterSlots> DisplacedStudents::Of(i64 party, const LevelRule& levels) const {
  auto stored = ReadJson(Preferences::Get(KeyOf(party)));
  if (!stored) return {};
  std::vector<i64> ids;
  FromValue(*stored, ids);
  CharacterSlots students;
  for (auto slot = 0uz; slot < std::min(ids.size(), students.size()); ++slot) {
    if (auto own = db.Characters[ids[slot]]) students[slot] = strength.MemberOf(*own, levels);
  }
  return students;
}

void DisplacedStudents::Note(i64 party, const CharacterSlots& before, const CharacterSlots& now) {
  bool hadGuests = bool(FindSlot(before, std::mem_fn(&PartyMember::IsTrial)));
  auto displaced = hadGuests ? Of(party, {}).value_or(CharacterSlots()) : CharacterSlots();
  std::vector<i64> ids;
  for (auto slot = 0uz; slot < before.size(); ++slot) {
    auto& student = before[slot];
    bool hasLeft = student && !student->IsTrial() && !FindSlot(now, [&](auto& other) { return other.Is(*student); });
    auto& kept = hasLeft ? student : displaced[slot];
    ids.push_back(kept ? *kept->CharacterId : 0);
  }
  Preferences::Set(KeyOf(party), WriteJson(ToValue(ids)));
}
