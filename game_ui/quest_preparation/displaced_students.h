#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game_ui/party/party_strength.h"

/// Students whose places those whom a quest lends have taken. The device remembers them for each party, and they return
/// when the others leave.
class DisplacedStudents {
 public:
  /// At the places that they had. None where the party was changed on another device.
  std::optional<CharacterSlots> Of(i64 party, const LevelRule& levels) const;
  void Note(i64 party, const CharacterSlots& before, const CharacterSlots& now);

 private:
  std::string KeyOf(i64 party) const;

  IMemoryDB& db = Given();
  PartyStrength& strength = Given();
};
