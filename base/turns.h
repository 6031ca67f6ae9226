#pragma once

#include <type_traits>
#include <utility>

#include "base/at_end.h"
#include "base/same.h"
#include "base/task.h"

/// Work that goes on one after another: each piece begins when the one before it has ended, in whatever way.
///
///   auto saved = co_await turns.Run([&api, circle] { return api(PostApiCircleEditInformation, circle); });
///
/// What has been given to it is done even if nobody waits for it any more, so `start` keeps whatever it uses. Another
/// player waits for none of it: what has not begun by then is cancelled, since it would happen to them.
class Turns {
 public:
  Turns() { last.Complete(); }
  Turns(const Turns&) = delete;

  template <class Start>
  std::invoke_result_t<Start> Run(Start start) {
    OneShot<> end;
    return OnItsOwn(Begin(std::move(start), std::exchange(last, end), end));
  }

  bool AreOver() const { return last.IsCompleted(); }
  /// Waits until nothing runs or waits any more.
  Task<> Over() const {
    while (!AreOver()) {
      auto newest = last;
      co_await newest;
    }
  }

 private:
  template <class Start>
  static std::invoke_result_t<Start> Begin(Start start, OneShot<> before, OneShot<> end) {
    AtEnd letNextBegin([&] { end.Complete(); });
    SamePlayer isTheirs;
    if (!before.IsCompleted()) co_await before;
    if (!isTheirs) throw Cancelled{};
    co_return co_await start();
  }

  OneShot<> last;
  CompositeDisposable leaving = SamePlayer::WhenOver([this] { last.Complete(); });
};
