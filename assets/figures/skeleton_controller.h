#pragma once

#include "assets/figures/figure_controller.h"

/// A figure on a panel, which plays one clip after another by name.
class SkeletonController : public FigureController {
 public:
  explicit SkeletonController(FigureFilePtr file);

  enum class AnimationTypes { IdlingLoop, SequenceIn, DamageIn, DamageLoop, VictoryIn, VictoryLoop };

  /// An "In" goes on with its loop, unless another type is asked for meanwhile.
  void SetAnimation(AnimationTypes type);
  /// False, with a line in the log, when there is no such clip. `next` follows at its end.
  bool SetAnimation(std::string_view animationName, std::string next = "");

  /// 0 lets it stand still.
  double AnimationSpeed = 1;

  void SetAlpha(double value) { SetSkeletonAlpha(value); }
  Tween DOAlpha(double endValue, double duration) { return DOSkeletonAlpha(endValue, duration); }

 private:
  void Animate(double seconds) override;
  void Cue(const std::string&, const Value&) override {}

  TimelinePlayer player;
  std::string next;
};
