/*
 * Slides a curtain between 0, open, and 1, closed, by writing `closed` to its template.
 */
#include "game_ui/kit/curtain.h"

#include <algorithm>

#include "base/loop.h"

namespace {

constexpr double MoveSeconds = 0.7, SignSeconds = 0.5;

}  // namespace

Task<> Curtain::Close(Styles style, std::string text) {
  Owner().Set("diagonal", style == Styles::Diagonal);
  Owner().Set("text", text);
  co_await MoveTo(1);
  closedAt = Loop::Main().Time();
}

Task<> Curtain::Open() {
  if (IsOpen()) co_return;
  // Counted from the end of closing: after 0.2 s it waits another 0.3 s, after 0.5 s or more not
  // at all.
  co_await Delay(std::max(0.0, closedAt + SignSeconds - Loop::Main().Time()));
  co_await MoveTo(0);
}

Task<> Curtain::MoveTo(double next) {
  auto write = [this](double now) { Owner().Set("closed", closed = now); };
  co_await (moving = Tween(closed, next, MoveSeconds, write).Ease(Ease::InOutCubic).Of(this));
}

void Curtain::Remove() {
  moving.Kill();
  Owner().Set("closed", closed = 0);
}
