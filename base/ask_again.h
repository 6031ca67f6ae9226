#pragma once

#include <algorithm>
#include <functional>
#include <limits>

#include "base/loop.h"

/// Calls `hasCome` after a while, and then less and less often, until it answers true or has been called so many times.
/// For what a bad connection has kept away.
inline Task<> AskAgainUntil(std::function<Task<bool>()> hasCome, int most = std::numeric_limits<int>::max()) {
  constexpr double FirstPause = 5, LongestPause = 60;
  for (auto pause = FirstPause; most > 0; --most, pause = std::min(2 * pause, LongestPause)) {
    co_await Delay(pause, TimeKind::Unscaled);
    if (co_await hasCome()) co_return;
  }
}
