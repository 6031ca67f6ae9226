#pragma once

#include "game_ui/kit/curtain.h"
#include "game_ui/scenario/frames/frame.h"

/// Covers the screen and lifts the cover again: in white, in black after some flashes, or with a curtain. In between
/// nothing can be touched.
class ScenarioFade : public Component {
 public:
  Element touchBlock, cover;
  Curtain* curtain{};
  FIELDS(touchBlock, cover, curtain)

  Task<> FadeIn(ScenarioFadeViewModel fade);
  /// Whatever covers the screen, also when it was another fade that did so.
  Task<> FadeOut(ScenarioFadeViewModel fade);
  /// At once.
  void Remove();

  void OnHidden() override { Remove(); }

 private:
  Task<> FadeCoverTo(double opacity, double seconds);

  TweenSlot fading;
};
