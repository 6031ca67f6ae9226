#pragma once

#include "api/records/enumerations.h"
#include "api/records/record.h"

/// A feature that the game's data name, and what of it is meant. A window that leads on puts one into the property of
/// the screen that opened it, which goes there when the window has closed.
struct JumpViewModel {
  opt<JumpTypes> JumpType;
  opt<i64> TargetValue;
};
