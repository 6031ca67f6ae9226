/*
 * Listens for the end before it plays, so that a quick end isn't missed, and stops waiting if the
 * effect disappears.
 */
#include "game_ui/kit/unlock_effect.h"

#include "base/disposable.h"
#include "base/loop.h"

Task<> PlayUnlockEffect(Element effect, StopToken stop) {
  bool hasEnded = false;
  CompositeDisposable observers;
  observers += effect.On("ended", [&hasEnded](auto&) { hasEnded = true; });
  co_await Until([&] { return !effect || effect.Parent().IsActive(); }, stop);
  effect.Call("play");
  co_await Until([&] { return !effect || hasEnded; }, stop);
}
