#pragma once

#include <algorithm>
#include <array>
#include <functional>
#include <optional>
#include <utility>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "game_ui/kit/game_const.h"

/// The places of a party, 0 to 2 in front and 3 to 5 behind. The server counts them from 1.
template <class T>
using Slots = std::array<std::optional<T>, GameConst::PartySlotMaxCount>;

constexpr bool IsSlot(i64 place) { return place >= 0 && place < GameConst::PartySlotMaxCount; }
constexpr bool IsPosition(i64 position) { return IsSlot(position - 1); }
constexpr bool IsBackRow(int slot) { return slot >= GameConst::PartySlotMaxCount / 2; }

template <class T>
int CountFilled(const Slots<T>& slots) {
  return int(std::ranges::count_if(slots, [](auto& slot) { return slot.has_value(); }));
}

/// The first slot whose content is wanted.
template <class T, class Is>
opt<int> FindSlot(const Slots<T>& slots, Is is) {
  auto found = std::ranges::find_if(slots, [&](auto& slot) { return slot && is(*slot); });
  return found == slots.end() ? std::nullopt : std::optional(int(found - slots.begin()));
}

/// What a drag from one place to another does. False when it changes nothing, as beside the slots.
template <class T>
bool Exchange(Slots<T>& slots, int from, int to) {
  if (!IsSlot(from) || !IsSlot(to) || from == to) return false;
  std::swap(slots[from], slots[to]);
  return true;
}

/// Empties all slots but those that are to stay.
template <class T, class Stays>
void Clear(Slots<T>& slots, Stays stays) {
  for (auto& slot : slots) {
    if (slot && !std::invoke(stays, *slot)) slot.reset();
  }
}

/// Who stands in a party: a student of the player, one whom the quest lends, or one who walks the maze.
struct PartyMember {
  i64 CharacterMasterId{};
  i64 Power{};
  opt<i64> CharacterId{};
  opt<i64> TrialPartyCharacterMasterId{};
  opt<i32> OptionId{};  // in the maze
  i32 Level{};          // that counts here
  bool IsLevelLinked = false;
  CharacterRarities Rarity{};
  opt<f32> HpPercent{};
  bool IsSupporter = false;

  /// The same student, whatever has become of them.
  bool Is(const PartyMember& other) const {
    if (CharacterId) return CharacterId == other.CharacterId;
    if (TrialPartyCharacterMasterId) return TrialPartyCharacterMasterId == other.TrialPartyCharacterMasterId;
    return OptionId && OptionId == other.OptionId;
  }
  bool IsTrial() const { return bool(TrialPartyCharacterMasterId); }
};

using CharacterSlots = Slots<PartyMember>;
/// Of `Memory` rows.
using MemorySlots = Slots<i64>;

/// A party has six places, and takes five students.
inline bool IsFull(const CharacterSlots& slots) {
  return CountFilled(slots) >= GameConst::PartyCharacterOrganizableCount;
}
inline i64 PowerOf(const CharacterSlots& slots) {
  i64 power = 0;
  for (auto& slot : slots) power += slot ? slot->Power : 0;
  return power;
}
