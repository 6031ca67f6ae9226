#pragma once

#include <string>
#include <vector>

#include "base/motion/tween.h"

/// Movements of all that has an opacity, an offset, a scale or a rotation: elements, figures. Each starts from the
/// value that the view has by then.
template <class View>
Tween FadeTo(View view, double opacity, double seconds);
template <class View>
Tween SlideTo(View view, Vec2 offset, double seconds);
template <class View>
Tween ScaleTo(View view, double scale, double seconds);

/// Along straight segments, with one speed over the whole way.
Tween AlongPath(std::vector<Vec3> path, double seconds, std::function<void(Vec3)> write);

/// To a place in so many leaps.
Tween Jump(Vec3 from, Vec3 to, double height, int leaps, double seconds, std::function<void(Vec3)> write);

struct PunchStyle {
  int Vibrato = 10;       // swings in a second
  double Elasticity = 1;  // how far it swings to the other side
};
/// Writes what is added to the place: out by `strength` and back, ever calmer.
Tween Punch(Vec3 strength, double seconds, std::function<void(Vec3)> write, PunchStyle style = {});

struct ShakeStyle {
  int Vibrato = 10;        // steps in a second
  double Randomness = 90;  // degrees by which a step may miss the way straight back
  bool Fades = true;
};
/// Writes what is added to the place: steps to all sides.
Tween Shake(Vec3 strength, double seconds, std::function<void(Vec3)> write, ShakeStyle style = {});

/// A text that appears letter by letter; its tags take no time. What is not there yet can be filled with random letters
/// out of `scramble`.
Tween Reveal(std::string text, double seconds, std::function<void(const std::string&)> write,
             std::string scramble = "");

/// A figure on a label that changes digit by digit: one after the other, `waveDelay` apart, they grow to `maxScale` and
/// come down as the new ones.
template <class Label>
Tween PlayJumpNumberAnimation(Label label, const std::string& finalValue, double maxScale, double duration,
                              double waveDelay);

// ---- How they are made

struct JumpingNumber {
  std::string From, To;
  double MaxScale, Duration, WaveDelay;
  std::function<void(const std::string&)> SetText;
  std::function<void(int character, double scale)> SetScale;
};
Tween PlayJumpNumberAnimation(JumpingNumber number);

template <class View>
Tween Moved(const View& view, Tween tween) {
  if constexpr (std::convertible_to<const View&, TweenTarget>) tween.Of(view);
  return tween;
}
template <class View>
Tween FadeTo(View view, double opacity, double seconds) {
  auto write = [view](double now) { view.SetOpacity(now); };
  return Moved(view, Tween([view] { return view.Opacity(); }, opacity, seconds, write));
}
template <class View>
Tween SlideTo(View view, Vec2 offset, double seconds) {
  auto write = [view](Vec2 now) { view.SetOffset(now); };
  return Moved(view, Tween([view] { return view.Offset(); }, offset, seconds, write));
}
template <class View>
Tween ScaleTo(View view, double scale, double seconds) {
  auto write = [view](Vec2 now) { view.SetScale(now); };
  return Moved(view, Tween([view] { return view.Scale(); }, Vec2{scale, scale}, seconds, write));
}
template <class Label>
Tween PlayJumpNumberAnimation(Label label, const std::string& finalValue, double maxScale, double duration,
                              double waveDelay) {
  return Moved(
      label, PlayJumpNumberAnimation({label.Text(), finalValue, maxScale, duration, waveDelay,
                                      [label](const std::string& text) { label.SetText(text); },
                                      [label](int character, double scale) { label.SetCharacter(character, scale); }}));
}
