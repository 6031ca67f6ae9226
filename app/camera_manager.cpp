#include "app/camera_manager.h"

#include <algorithm>
#include <cmath>

#include "base/loop.h"

namespace {

double Weight(BlendStyle style, double t) {
  switch (style) {
    case BlendStyle::Cut: return 1;
    case BlendStyle::EaseIn: return t * t;
    case BlendStyle::EaseOut: return 1 - (1 - t) * (1 - t);
    case BlendStyle::HardIn: return t * t * t;
    case BlendStyle::HardOut: return 1 - std::pow(1 - t, 3);
    case BlendStyle::Linear: return t;
    default: return t * t * (3 - 2 * t);
  }
}

}  // namespace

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
  if (blend.Style != BlendStyle::Cut) co_await Delay(blend.Seconds, stop);
}

/// The cover catches touches for as long as it is seen.
Task<> CameraManager::Fade(double weight) {
  auto now = blend;
  auto& loop = Loop::Main();
  double from = loadingFade.IsActiveSelf() ? loadingFade.Opacity() : 0, start = loop.Time();
  loadingFade.SetActive(from > 0 || weight > 0);
  for (double t = 0; t < 1;) {
    t = now.Style == BlendStyle::Cut || now.Seconds <= 0 ? 1 : std::min(1.0, (loop.Time() - start) / now.Seconds);
    loadingFade.SetOpacity(from + (weight - from) * Weight(now.Style, t));
    if (t < 1) co_await NextFrame();
  }
  loadingFade.SetActive(weight > 0);
}
