#pragma once

#include <utility>

#include "base/kept.h"
#include "base/loop.h"

/// What the battle waits for while it is downloaded. However long that takes, nobody is late because of it.
class Downloads : public Kept {
 public:
  template <class T>
  Task<T> Await(Task<T> download) {
    Wait wait(*this);
    co_return co_await std::move(download);
  }

  /// The game's time without such waits: whoever may not take for ever is measured by it.
  double Clock() const { return (waits > 0 ? since : Loop::Main().Time()) - waited; }
  /// For how many seconds the player has been waiting now.
  double AwaitedFor() const { return waits > 0 ? Loop::Main().Time(TimeKind::Unscaled) - sinceUnscaled : 0; }

 private:
  struct Wait {
    explicit Wait(Downloads& all) : all(all) {
      if (all.waits++ > 0) return;
      all.since = Loop::Main().Time();
      all.sinceUnscaled = Loop::Main().Time(TimeKind::Unscaled);
    }
    Wait(const Wait&) = delete;
    ~Wait() {
      if (--all.waits == 0) all.waited += Loop::Main().Time() - all.since;
    }
    Downloads& all;
  };

  int waits = 0;
  double since = 0, sinceUnscaled = 0, waited = 0;
};
