#pragma once

#include <vector>

#include "api/records/record.h"
#include "ui_framework/open.h"

/// What the members of a party, or its enemies, earn by what they have in common.
struct PartyBuffDetailArgs {
  static constexpr auto Window = "GameUi/PartyBuffDetailWindow";
  std::vector<i64> CharacterMasterIds{};
  bool IsEnemy = false;
  FIELDS(CharacterMasterIds, IsEnemy)
};
/// What a maze gives to those whom it favours.
struct PartyBonusArgs {
  static constexpr auto Window = "GameUi/PartyBonusWindow";
  opt<i64> MazeMasterId{};
  std::vector<i64> CharacterMasterIds{};
  FIELDS(MazeMasterId, CharacterMasterIds)
};
