/*
 * Closes a curtain or fades a coloured cover over the screen, and clears away both on the way out.
 * FadeIn blocks touches before its first wait, and the block stays until FadeOut has finished or
 * Remove is called. FadeOut asks the curtain itself whether it is closed, then fades the cover as
 * well.
 */
#include "game_ui/scenario/stage/scenario_fade.h"

#include "base/loop.h"
#include "base/motion/moves.h"

Task<> ScenarioFade::FadeIn(ScenarioFadeViewModel fade) {
  touchBlock.SetActive(true);
  if (fade.WaitDurationBefore > 0) co_await Delay(fade.WaitDurationBefore);
  using enum ScenarioFadeTypes;
  if (fade.Type == None) co_return;
  if (fade.Type == Curtain || fade.Type == CurtainDiagonal) {
    using Styles = ::Curtain::Styles;
    if (fade.InDuration >= 0) co_await curtain->Close(fade.Type == Curtain ? Styles::Straight : Styles::Diagonal);
    co_return;
  }
  double light = fade.Type == White;
  cover.Set("color", Value::List{light, light, light, 1.0});
  // Two flashes take the cover through 1, 0, 1, 0 before the last fade leaves it at 1.
  for (int i = 0; i < fade.FlashCount; ++i) {
    co_await FadeCoverTo(1, fade.FlashDuration);
    co_await FadeCoverTo(0, fade.FlashDuration);
  }
  co_await FadeCoverTo(1, fade.InDuration);
}

Task<> ScenarioFade::FadeOut(ScenarioFadeViewModel fade) {
  constexpr double Quickly = 0.2;
  if (fade.WaitDuration > 0) co_await Delay(fade.WaitDuration);
  if (!curtain->IsOpen()) {
    if (fade.OutDuration < 0) curtain->Remove();
    co_await curtain->Open();
  }
  co_await FadeCoverTo(0, fade.Type == ScenarioFadeTypes::None ? Quickly : fade.OutDuration);
  touchBlock.SetActive(false);
}

Task<> ScenarioFade::FadeCoverTo(double opacity, double seconds) {
  fading.Kill();
  // Already there, so no time passes: after a curtain without a cover, FadeOut goes straight on to
  // lift the touch block.
  if (cover.Opacity() == opacity) co_return;
  if (seconds > 0) co_await (fading = FadeTo(cover, opacity, seconds));
  cover.SetOpacity(opacity);
}

void ScenarioFade::Remove() {
  fading.Kill();
  cover.SetOpacity(0);
  curtain->Remove();
  touchBlock.SetActive(false);
}
