#pragma once

#include <string>

#include "game_ui/party/slots.h"

// What players may do with a party before they save it. Who refuses answers why, and changes nothing.

struct CharacterFormation {
  CharacterSlots Slots;
  int SelectedSlot = 0;

  std::string SelectSlot(int slot);
  /// From the list: the student takes the selected slot, or leaves the party.
  std::string Choose(const PartyMember& member);
  /// A student was dragged to another slot, or beside them all.
  std::string Drop(int from, int to);
  /// Those whom the quest lends stay.
  void Reset();
};

struct MemoryFormation {
  MemorySlots Slots;
  int SelectedSlot = 0;

  void Choose(i64 memoryId);
  void Drop(int from, int to);
};
