#pragma once

#include "game_ui/title/world_select.h"

/// What a player may need before the game starts. It writes a newly chosen world into `world`.
Task<> OpenTitleMenuWindow(IGameNavigator& navigator, Property<WorldViewModel>& world);

void RegisterTitleMenu(Scope& root);
