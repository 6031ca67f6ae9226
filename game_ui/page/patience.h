#pragma once

#include "base/loop.h"

/// Waits for so long at the most. The work goes on: on a slow line the page comes first, and its scenery follows.
inline Task<> EndWaitAfter(double seconds, Task<> work) {
  auto now = [] { return Loop::Main().Time(TimeKind::Unscaled); };
  co_await Until([&, end = now() + seconds] { return work.IsDone() || now() > end; });
  if (work.IsDone()) co_await work;
}
