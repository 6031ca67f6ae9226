/*
 * Moves between the screens and an opaque cover by fading the cover's opacity, timed by the one
 * blend that all cameras share. The blend is set first; TransitionTo then starts the fade without
 * waiting for it and returns a task that lasts as long as the blend.
 */
#include "app/camera_manager.h"

#include "base/loop.h"

Task<> CameraManager::BlendToDefaultUi(CameraBlend next) {
  ConfigureForCustomBlend(next);
  return TransitionTo(DefaultUi, {});
}

Task<> CameraManager::BlendToLoadingFade(CameraBlend next) {
  ConfigureForCustomBlend(next);
  return TransitionTo(LoadingFade, {});
}

void CameraManager::PressNekoNoOnaka() {
  fading.Stop();
  loadingFade.SetOpacity(1);
  loadingFade.SetActive(true);
}

Task<> CameraManager::TransitionTo(CameraTypes types, StopToken stop) {
  if (types & LoadingFade && loadingFade.IsActiveSelf() && loadingFade.Opacity() == 1) {
    fading.Stop();  // all is covered already, and nobody needs to wait
    return [](this auto) -> Task<> { co_return; }();
  }
  fading.Run([&] { return Fade(types & LoadingFade ? 1 : 0); }).Forget();
  return AwaitCameraTransition(std::move(stop));
}

Task<> CameraManager::AwaitCameraTransition(StopToken stop) {
  if (brain.Blend.Style != BlendStyle::Cut) co_await Delay(brain.Blend.Seconds, stop);
}

/// The cover catches touches for as long as it is seen.
Task<> CameraManager::Fade(double weight) {
  // A copy, so that a fade under way keeps its timing when somebody sets another blend.
  auto blend = brain.Blend;
  auto& loop = Loop::Main();
  // An inactive cover counts as 0 whatever opacity it kept, and a fade cut short at 0.4 goes on
  // from 0.4.
  double from = loadingFade.IsActiveSelf() ? loadingFade.Opacity() : 0, start = loop.Time();
  loadingFade.SetActive(from > 0 || weight > 0);
  for (double part = 0; part < 1;) {
    part = blend.Weight(loop.Time() - start);
    loadingFade.SetOpacity(Between(from, weight, part));
    if (part < 1) co_await NextFrame();
  }
  loadingFade.SetActive(weight > 0);
}
