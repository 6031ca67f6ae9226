#pragma once

#include <array>
#include <string>
#include <vector>

#include "api/records/enumerations.h"
#include "api/records/record.h"

/// Those who can be wished for, in the order of the server's fields.
inline constexpr std::array WishedAttributes{CharacterAttributes::Aggressive, CharacterAttributes::Smart,
                                             CharacterAttributes::Shy, CharacterAttributes::Cute};

/// The four places of an attribute while the player fills them. Places count from 1.
struct WishSlots {
  std::array<i64, 4> CharacterMasterIds{};  // 0 for an empty one
  i32 Selected = 1;

  /// Takes her out if she is in; otherwise she comes into the selected place, and the next one is the first that is
  /// still empty.
  void Choose(i64 character);
};
