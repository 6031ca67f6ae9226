#pragma once

#include "api/records/maze_run.h"
#include "ui_framework/open.h"

// What the player can look into while a search runs, and after it.

/// How far the search is, and with whom and what.
struct MazeSearchStatusArgs {
  static constexpr auto Window = "GameUi/MazeSearchStatusWindow";
};
/// What a step has just brought, and what it has cost.
struct MazeEventRelicResultArgs {
  static constexpr auto Window = "GameUi/MazeEventRelicResultWindow";
  list<one<MazeRelic>> ReceivedRelics{}, LostRelics{};
};
struct RelicDetailsArgs {
  static constexpr auto Window = "GameUi/RelicDetailsWindow";
  list<one<MazeRelic>> Relics{};
  i64 Position{};  // which of them is told about first
  FIELDS(Position)
};
struct MazeCharacterDetailsArgs {
  static constexpr auto Window = "GameUi/MazeCharacterDetailsWindow";
  list<one<MazeCharacter>> Characters{};
};
struct MazeMemoryDetailsArgs {
  static constexpr auto Window = "GameUi/MazeMemoryDetailsWindow";
  list<one<MazeMemory>> Memories{};
};
