#pragma once

#include "game_ui/header/header.h"

/// The header of the pages on which parties are changed.
HeaderArgs FormationHeader();

/// Makes what all pages with parties share known to the game.
void RegisterParty(Scope& root);
