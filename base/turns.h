#pragma once

#include <type_traits>
#include <utility>

#include "base/at_end.h"
#include "base/task.h"

/// Work that goes on one after another: each piece begins when the one before it has ended, in whatever way.
///
///   auto saved = co_await turns.Run([&api, circle] { return api(PostApiCircleEditInformation, circle); });
///
/// What has been given to it is done even if nobody waits for it any more, so `start` keeps whatever it uses.
class Turns {
 public:
  Turns() { last.Complete(); }

  template <class Start>
  std::invoke_result_t<Start> Run(Start start) {
    OneShot<> end;
    return OnItsOwn(Begin(std::move(start), std::exchange(last, end), end));
  }

  /// Cancels all work that waits now, here and in every other line, when another player has signed in.
  static void DropWaiting() { ++drops; }
  /// Another number for each player.
  static int WhoseTurn() { return drops; }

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
    auto joined = drops;
    if (!before.IsCompleted()) co_await before;
    if (joined != drops) throw Cancelled{};
    co_return co_await start();
  }

  static inline int drops = 0;
  OneShot<> last;
};
