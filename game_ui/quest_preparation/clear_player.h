#pragma once

#include <string>
#include <vector>

#include "base/player_text.h"
#include "game_ui/icons/icon_args.h"
#include "ui_framework/open.h"

/// A player who has come this far on the map.
struct ClearPlayer {
  IconArgs PlayerIconArgs;
  PlayerText Name;
  i32 Rank{};
  std::string UserCode;
  FIELDS(PlayerIconArgs, Name, Rank)
};
/// Lists friends at a place of the map, in the given order. A touch visits them.
struct ClearPlayerArgs {
  static constexpr auto Window = "GameUi/ClearPlayerWindow";
  std::vector<ClearPlayer> Players{};
};

class Scope;
void RegisterClearPlayer(Scope& root);
