/*
 * Answers what the delivery needs to know about a draw: how lucky it was, and which featured Ssr
 * came first.
 */
#include "game_ui/gacha_draw/draw_result.h"

#include <algorithm>

namespace {

bool IsSsr(const DrawnStudent& student) { return student.Rarity == CharacterRarities::Ssr; }

}  // namespace

bool DrawResult::IsPickUp(const DrawnStudent& student) const {
  return std::ranges::count(PickUpCharacterMasterIds, student.CharacterMasterId) > 0;
}

LuckOutcomeTypes DrawResult::LuckOutcome() const {
  auto luck = LuckOutcomeTypes::Miss;
  for (auto& student : Characters) {
    if (!IsSsr(student)) continue;
    // The best student decides, by the order of the enum: one Ssr known already and one new but
    // not featured give HasNewSsr. A featured one known already counts only as HasSsr.
    luck = std::max(luck, !student.IsNew()    ? LuckOutcomeTypes::HasSsr
                          : IsPickUp(student) ? LuckOutcomeTypes::HasNewPickUp
                                              : LuckOutcomeTypes::HasNewSsr);
  }
  return luck;
}

const DrawnStudent* DrawResult::TryGetPickUpNewSsrCharacter() const {
  // The pointer leads into Characters and holds only until that vector changes.
  auto found = std::ranges::find_if(Characters, [&](auto& student) { return IsSsr(student) && IsPickUp(student); });
  return found == Characters.end() ? nullptr : &*found;
}
