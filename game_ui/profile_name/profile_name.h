#pragma once

#include "base/task.h"

class IGameNavigator;
class Scope;

/// Asks the player for a name, and ends when the server has taken one. It stands in the player's `User` row then.
Task<> OpenPlayerNameInputWindow(IGameNavigator& navigator);

void RegisterProfileName(Scope& root);
