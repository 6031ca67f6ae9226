#pragma once

#include "base/task.h"
#include "engine/element.h"

/// Shows that a feature has just opened, by the `UnlockEffect` over its button, and ends with it. It waits until the
/// button can be seen. Who leaves before the end has not been told.
Task<> PlayUnlockEffect(Element effect, StopToken stop = {});
