#pragma once

#include <vector>

#include "base/motion/tween.h"
#include "engine/element.h"
#include "game_ui/scenario/frames/frame.h"

/// Somebody or something that stands on a stage: fades, moves, grows and trembles. The newest of each counts.
class StageProp {
 public:
  /// Canvas units.
  static constexpr double Unit = 100;

  explicit StageProp(Element view) : view(std::move(view)) {}
  const Element& View() const { return view; }

  void Stand(Vec2 at, double scale);
  /// Ends where it leads to, also when the waiting work is stopped.
  Task<> Move(ScenarioObjectMoveViewModel move);
  /// Until the next one, or until it stands anew.
  void Shake(const ScenarioShakeViewModel& shake);

  Task<> FadeIn(double seconds);
  /// Hides it at the end, also when the fade is cut short.
  Task<> FadeOut(double seconds);

  /// All that moves is there at once.
  void Hurry();

 private:
  void Show() const { view.SetOffset((place + tremor) * Unit); }

  Element view;
  Vec2 place, tremor;
  TweenSlot fading, walking, growing, trembling;
};
