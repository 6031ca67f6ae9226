#pragma once

#include <vector>

#include "ui_framework/open.h"

class Scope;

// The questions of the level link. Each posts what the player agrees to, and answers whether that has been done.

/// From now on the link has a level of its own.
struct LevelLinkStartAmplificationArgs {
  static constexpr auto Window = "GameUi/LevelLinkAmplificationConfirmationWindow";
  using Result = bool;
};
/// Raises that level by one.
struct LevelLinkAmplificationArgs {
  static constexpr auto Window = "GameUi/LevelLinkAmplificationWindow";
  using Result = bool;
};
/// Who goes into a place of the link, and who leaves it.
struct LevelLinkRegistrationArgs {
  static constexpr auto Window = "GameUi/LevelLinkCharacterRegistrationWindow";
  using Result = bool;
  bool Unlink = false;
  i64 CharacterId{};
  i32 Position{}, LinkedLevel{};
  FIELDS(Unlink, CharacterId, Position, LinkedLevel)
};
/// Chooses somebody for an empty place.
struct LevelLinkSelectionArgs {
  static constexpr auto Window = "GameUi/LevelLinkCharacterSelectionWindow";
  using Result = bool;
  std::vector<i64> CharacterIds{};
  i32 Position{}, LinkedLevel{};
  FIELDS(CharacterIds, Position, LinkedLevel)
};

void RegisterLevelLinkWindows(Scope& root);
