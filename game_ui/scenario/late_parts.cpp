/*
 * Gives loading parts a short silent wait, then announces the delay through OnWait until the part
 * is done or Hurry was called.
 */
#include "game_ui/scenario/late_parts.h"

#include "base/loop.h"
#include "base/patience.h"
#include "game_ui/kit/while.h"
#include "game_ui/scenario/scenario_controller.h"

void LateParts::Begin(bool asGlimpse) {
  isGlimpse = asGlimpse;
  isPassedOver = false;
}

void LateParts::Hurry() { isPassedOver = *story->IsLoading; }

Task<bool> LateParts::Arrives(Task<> part) {
  constexpr double Moment = 0.5;
  parts.Start(part);
  // Glimpses keep the flag: after one late part the next gets 0 seconds instead of 0.5, until one
  // is done in time.
  if (!isGlimpse) isLineSlow = false;
  co_await EndWaitAfter(isLineSlow ? 0 : Moment, part);
  isLineSlow = !part.IsDone();
  if (isLineSlow && !isGlimpse) {
    OnWait();
    While loading(story->IsLoading);
    co_await Until([&] { return part.IsDone() || isPassedOver; });
  }
  co_return part.IsDone();
}

Task<> LateParts::Bring(Task<> files, Task<> part) {
  parts.Start(part);
  if (co_await Arrives(std::move(files))) co_await OnItsOwn(part);
}
