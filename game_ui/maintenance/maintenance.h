#pragma once

#include "base/task.h"

class IGameNavigator;
class Scope;

/// Where the player waits until the server is there again.
Task<> MoveToMaintenance(IGameNavigator& navigator);

void RegisterMaintenance(Scope& root);
