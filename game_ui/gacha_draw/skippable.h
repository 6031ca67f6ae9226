#pragma once

#include "base/at_end.h"
#include "base/task.h"

/// Work that the player may cut short. Whoever awaits it goes on as if it had come to its end.
class Skippable {
 public:
  template <class Start>
  Task<> Run(Start start) {
    isSkipped = false;
    AtEnd stop([this] { work.Stop(); });
    try {
      co_await work.Run(std::move(start));
    } catch (const Cancelled&) {
      if (!isSkipped) throw;
    }
  }
  void Skip() {
    isSkipped = true;
    work.Stop();
  }
  bool IsRunning() const { return work.IsRunning(); }

 private:
  Latest work;
  bool isSkipped = false;
};
