#pragma once

#include <string>
#include <vector>

#include "game_ui/party/party_strength.h"

/// Students whose places those whom a quest lends have taken. The device remembers them for each party, and they return
/// when the others leave.
class DisplacedStudents {
 public:
  /// To the places that they had, as far as these are free. False where somebody can't, who may be there already, and where
  /// nobody knows who stood there: the party was changed on another device.
  bool Return(i64 party, const LevelRule& levels, CharacterSlots& slots) const;
  void Note(i64 party, const CharacterSlots& before, const CharacterSlots& now);

 private:
  std::string KeyOf(i64 party) const;
  std::vector<i64> Noted(i64 party) const;

  IMemoryDB& db = Given();
  PartyStrength& strength = Given();
};
