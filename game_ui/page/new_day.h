#pragma once

#include <functional>

#include "base/container.h"
#include "base/task.h"

class IApiClient;
class IAdjustedTime;

/// Whoever looks at a page when the game's day ends sees the next one there:
///
///   newDay.Follow(Showing(), [this] { Refresh(); });  // in `Show`
class NewDay {
 public:
  /// Until the page is left.
  void Follow(StopToken shown, std::function<void()> refresh);

 private:
  Task<> Watch(StopToken shown, std::function<void()> refresh);

  IAdjustedTime& time = Given();
  IApiClient& api = Given();
  Latest watch;
};
