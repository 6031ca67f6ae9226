/*
 * Repeats a wait and then a call, with no exit of its own; the stop token goes into every wait.
 */
#include "game_ui/page/ticker.h"

#include "base/loop.h"

namespace {

Task<> Tick(StopToken shown, std::function<void()> tick, double seconds) {
  while (true) {
    co_await Delay(seconds, shown);
    tick();
  }
}

}  // namespace

void Ticker::Follow(StopToken shown, std::function<void()> tick, double seconds) {
  ticking.Run([&] { return Tick(std::move(shown), std::move(tick), seconds); }).Forget();
}
