/*
 * Places a view by a sum of two parts: place, which Stand and Move set, and tremor, which Shake
 * writes, so that a prop can walk and tremble at once. Stand stops a running tremor, so Shake has
 * to be called after it. Fades have a slot of their own, which neither Stand nor Move touches.
 */
#include "game_ui/scenario/stage/stage_prop.h"

#include "base/at_end.h"
#include "base/motion/moves.h"

void StageProp::Stand(Vec2 at, double scale) {
  for (auto* moving : {&walking, &growing, &trembling}) moving->Kill();
  place = at;
  tremor = {};
  view.SetScale({scale, scale});
  Show();
}

Task<> StageProp::Move(ScenarioObjectMoveViewModel move) {
  // Runs however the coroutine ends, also during the delay. The tweens are killed first, or they
  // could go on writing over the final place and scale.
  AtEnd arrive([&] {
    walking.Kill();
    growing.Kill();
    if (!move.Paths.empty()) place = move.Paths.back();
    view.SetScale({move.Scale, move.Scale});
    Show();
  });
  if (move.Delay > 0) co_await Delay(move.Delay);
  growing = ScaleTo(view, move.Scale, move.ScaleDuration).Ease(move.ScaleEase);
  if (!move.Paths.empty()) {
    std::vector<Vec3> path{{place.X, place.Y, 0}};
    for (auto& point : move.Paths) path.push_back({point.X, point.Y, 0});
    walking = AlongPath(std::move(path), move.PathDuration, [this](Vec3 now) {
                place = {now.X, now.Y};
                Show();
              }).Ease(move.PathEase);
  }
  co_await WhenAll(growing.Current().Await(), walking.Current().Await());
}

void StageProp::Shake(const ScenarioShakeViewModel& shake) {
  // Leaves a tremor that already runs as it is.
  if (shake.Strength <= 0) return;
  auto write = [this](Vec3 by) {
    tremor = {by.X, by.Y};
    Show();
  };
  const ShakeStyle style{.Vibrato = 20, .Fades = false};
  trembling = ::Shake({shake.Strength, shake.Strength, 0}, 1, write, style).Loop(shake.Once ? 1 : Tween::Endless);
}

Task<> StageProp::FadeIn(double seconds) {
  fading.Kill();
  view.SetOpacity(seconds > 0 ? 0 : 1);
  view.SetActive(true);
  if (seconds > 0) co_await (fading = FadeTo(view, 1, seconds));
}

Task<> StageProp::FadeOut(double seconds) {
  AtEnd hide([this] { view.SetActive(false); });
  if (seconds > 0) co_await (fading = FadeTo(view, 0, seconds));
}

void StageProp::Hurry() {
  // The tremor is left out, since an endless loop has no end to jump to.
  for (auto* moving : {&fading, &walking, &growing}) moving->Kill(true);
}
