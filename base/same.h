#pragma once

#include "base/signal.h"

/// Whether something still lasts that lasted when this was made. Two things end while the client runs: a game, each time
/// the player goes back to the title, and a player, when somebody else signs in, or the same person in another world.
///
/// What is kept over a wait looks whether it is still wanted:
///
///   SameGame isHere;
///   auto rows = co_await Load();
///   if (!isHere) throw Cancelled{};
///
/// And whoever holds something that belongs to one of them lets go of it in time:
///
///   CompositeDisposable forgetting = SamePlayer::WhenOver([this] { told.clear(); });
template <class What>
class Same {
 public:
  explicit operator bool() const { return begun == over; }

  static void End() {
    ++over;
    ended();
  }
  template <class Tell>
  [[nodiscard]] static CompositeDisposable WhenOver(Tell tell) {
    CompositeDisposable observer;
    ended.Subscribe(observer, std::move(tell));
    return observer;
  }

 private:
  static inline int over = 0;
  static inline const Signal<> ended{};
  int begun = over;
};

using SameGame = Same<struct AGame>;
using SamePlayer = Same<struct APlayer>;
