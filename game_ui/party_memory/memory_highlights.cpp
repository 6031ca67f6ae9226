/*
 * Counts the rows of a memory's highlights that fit a student in a given slot. One matching
 * condition is enough for a row to fit.
 */
#include "game_ui/party_memory/memory_highlights.h"

#include <algorithm>

#include "api/records/character.h"
#include "api/records/party.h"

bool IsHighlight(const MemoryHighlight& highlight, const CharacterMaster& character, int slot) {
  // A condition that is not set matches nobody.
  auto is = [](const auto& wanted, auto has) { return wanted && *wanted == has; };
  // The position is compared as a single bit: slot 2 gives 1 << 2 = 4.
  return is(highlight.CharacterMasterId, character.Id) ||
         is(highlight.CharacterBaseMasterId, i64(character.CharacterBaseMasterId)) ||
         is(highlight.CharacterAttribute, character.Attribute) || is(highlight.CharacterRole, character.RoleType) ||
         is(highlight.CharacterTeamMasterId, i64(*character.CharacterBaseMasterId->CharacterTeamMasterId)) ||
         is(highlight.CharacterType, character.Type) || is(highlight.PartyPosition, 1 << slot);
}

opt<i32> MemoryBuffCount(opt<i64> memoryMasterId, const CharacterMaster& character, int slot) {
  auto memory = memoryMasterId ? ref<MemoryMaster>(*memoryMasterId).Find() : one<MemoryMaster>();
  if (!memory) return 0;
  // Rows are counted, not conditions: a row that fits by attribute and by role adds 1.
  auto count = i32(std::ranges::count_if(memory->Highlights,
                                         [&](auto& highlight) { return IsHighlight(*highlight, character, slot); }));
  return count ? opt<i32>(count) : opt<i32>();
}
