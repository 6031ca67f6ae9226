/*
 * Applies picks and drags to slots held in memory and saves nothing. Edits of characters answer
 * with a message when refused and with an empty string otherwise, while edits of memories refuse
 * nothing. Each formation keeps a selected slot, which the next pick fills.
 */
#include "game_ui/party/formation.h"

namespace {

const std::string FullParty = std::to_string(GameConst::PartyCharacterOrganizableCount) + "人まで編成できます";

}  // namespace

std::string CharacterFormation::SelectSlot(int slot) {
  if (!IsSlot(slot)) return "";
  if (IsFull(Slots) && !Slots[slot]) return FullParty;
  SelectedSlot = slot;
  return "";
}

std::string CharacterFormation::Choose(const PartyMember& member) {
  if (auto present = FindSlot(Slots, [&](auto& other) { return member.Is(other); })) {
    if (member.IsTrial()) return "このキャラクターは固定編成されたキャラクターです";
    Slots[*present].reset();
    return "";
  }
  bool isLent = FindSlot(Slots, [&](auto& other) {
                  return other.IsTrial() && other.CharacterMasterId == member.CharacterMasterId;
                }).has_value();
  // Only a member with a `CharacterId` is held against the lent ones, by master.
  if (member.CharacterId && isLent) return "出撃固定キャラと同一キャラのため編成できません";

  auto& selected = Slots[SelectedSlot];
  if (IsFull(Slots) && !selected) return FullParty;
  if (selected && selected->IsTrial()) return "出撃固定キャラは編成から外せません";
  selected = member;
  return "";
}

std::string CharacterFormation::Drop(int from, int to) {
  if (from == to) return "";
  if (!Exchange(Slots, from, to)) return SelectSlot(SelectedSlot);
  // If `to` ends up empty in a full party, the selection goes to `from`, because `SelectSlot`
  // would refuse the empty one.
  SelectedSlot = IsFull(Slots) && !Slots[to] ? from : to;
  return "";
}

void CharacterFormation::Reset() { Clear(Slots, &PartyMember::IsTrial); }

void MemoryFormation::Choose(i64 memoryId) {
  auto present = FindSlot(Slots, [&](i64 other) { return other == memoryId; });
  if (present) Slots[*present].reset();
  else Slots[SelectedSlot] = memoryId;
}

void MemoryFormation::Drop(int from, int to) {
  if (Exchange(Slots, from, to)) SelectedSlot = Slots[to] ? to : from;
}
