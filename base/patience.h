#pragma once

#include "base/loop.h"

/// Waits for so long at the most. The work goes on: on a slow line the page comes first, and its scenery follows.
template <class T>
Task<> EndWaitAfter(double seconds, Task<T> work) {
  auto now = [] { return Loop::Main().Time(TimeKind::Unscaled); };
  co_await Until([&, end = now() + seconds] { return work.IsDone() || now() > end; });
  if (work.IsDone()) (void)co_await std::move(work);
}
