#pragma once

#include <algorithm>
#include <functional>

#include "base/loop.h"

/// Calls `hasCome` after a while, and then less and less often, until it answers true. For what a bad connection has
/// kept away.
inline Task<> AskAgainUntil(std::function<Task<bool>()> hasCome) {
  constexpr double FirstPause = 5, LongestPause = 60;
  for (auto pause = FirstPause;; pause = std::min(2 * pause, LongestPause)) {
    co_await Delay(pause, TimeKind::Unscaled);
    if (co_await hasCome()) co_return;
  }
}
