#pragma once

#include <memory>

#include "engine/element.h"

/// Whether a window takes presses: from the moment in which it stands until it has been answered, so that nobody buys
/// by a second press, or before having read what it asks.
struct TakesPresses : Component {
  bool Now = false;
  std::weak_ptr<const void> Last;  // lives until it has been answered
  static inline int Taken = 0;     // by all windows so far
};
