#pragma once

#include <functional>

#include "base/container.h"
#include "base/task.h"

/// What changes with time while the player looks on:
///
///   clock.Follow(Showing(), [this] { ShowTimeLeft(); });  // in `Show`, once a second
class Ticker {
 public:
  /// Until the page is left. The first time is one interval from now.
  void Follow(StopToken shown, std::function<void()> tick, double seconds = 1);

 private:
  Latest ticking;
};
