#pragma once

#include "base/task.h"

class IGameNavigator;
class Scope;

// The smallest complete windows, for developers to copy from.

Task<> OpenSampleModal(IGameNavigator& navigator);
/// Plays an effect once it is there.
Task<> OpenSampleLevelUpModal(IGameNavigator& navigator);

void RegisterSamples(Scope& root);
