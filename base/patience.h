#pragma once

#include "base/loop.h"

/// Waits for so long at the most. The work goes on: on a slow line the page comes first, and its scenery follows.
template <class T>
Task<> EndWaitAfter(double seconds, Task<T> work) {
  co_await Until([&] { return work.IsDone(); }, seconds);
  if (work.IsDone()) (void)co_await std::move(work);
}
