#include "game_ui/kit/unlock_effect.h"

#include "base/disposable.h"
#include "base/log.h"
#include "base/loop.h"

Task<> PlayUnlockEffect(Element effect, StopToken stop) {
  bool hasEnded = false;
  CompositeDisposable observers;
  observers += effect.On("ended", [&hasEnded](auto&) { hasEnded = true; });
  try {
    co_await Until([&] { return !effect || effect.Parent().IsActive(); }, stop);
    effect.Call("play");
    co_await Until([&] { return !effect || hasEnded; }, stop);
  } catch (const Cancelled&) {
    Log::Warning("the opening of a feature was not shown to its end");
  }
}
