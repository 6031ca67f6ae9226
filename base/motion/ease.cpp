/*
 * Turns a part of the time into a part of the way, from one "in" function per family of curves.
 * `Eased` finds family and variant by arithmetic on the enum value and mirrors the "in" curve for
 * the others; `EaseNamed` takes the place of a name in a table as the value. Both rest on the
 * order of the enum, so enum, names and families must change together.
 */
#include "base/motion/ease.h"

#include <algorithm>
#include <cmath>
#include <initializer_list>
#include <iterator>
#include <numbers>
#include <tuple>

namespace {

using std::numbers::pi;
using Curve = double (*)(double);

constexpr std::string_view Names[] = {"Unset",      "Linear",       "InSine",  "OutSine",  "InOutSine",  "InQuad",
                                      "OutQuad",    "InOutQuad",    "InCubic", "OutCubic", "InOutCubic", "InQuart",
                                      "OutQuart",   "InOutQuart",   "InQuint", "OutQuint", "InOutQuint", "InExpo",
                                      "OutExpo",    "InOutExpo",    "InCirc",  "OutCirc",  "InOutCirc",  "InElastic",
                                      "OutElastic", "InOutElastic", "InBack",  "OutBack",  "InOutBack",  "InBounce",
                                      "OutBounce",  "InOutBounce",  "Flash",   "InFlash",  "OutFlash",   "InOutFlash"};
// Catches a missing name, but not two that are swapped.
static_assert(std::size(Names) == static_cast<int>(Ease::InOutFlash) + 1);

// The "in" form of each family; the others follow from it.
double Sine(double t) { return 1 - std::cos(t * pi / 2); }
double Quad(double t) { return t * t; }
double Cubic(double t) { return t * t * t; }
double Quart(double t) { return t * t * t * t; }
double Quint(double t) { return t * t * t * t * t; }
// Without the check the curve would start at 2^-10 instead of 0.
double Expo(double t) { return t <= 0 ? 0 : std::pow(2, 10 * (t - 1)); }
double Circ(double t) { return 1 - std::sqrt(1 - t * t); }
double Elastic(double t) {
  constexpr double Period = 0.3;
  if (t <= 0 || t >= 1) return t;
  return -std::pow(2, 10 * (t - 1)) * std::sin((t - 1 - Period / 4) * 2 * pi / Period);
}
double Back(double t) {
  constexpr double Overshoot = 1.70158;
  // Below 0 until t passes 1.70158 / 2.70158, about 0.63: it first backs away from the end.
  return t * t * ((Overshoot + 1) * t - Overshoot);
}
double Bounce(double t) {
  t = 1 - t;
  // Four parabolas over the mirrored time; the first whose end is not yet passed counts. For t =
  // 0.5 that is the second: 7.5625 * 0.0455² + 0.75 = 0.766, so the result is 0.234.
  for (auto [end, middle, floor] : {std::tuple{1 / 2.75, 0.0, 0.0},
                                    {2 / 2.75, 1.5 / 2.75, 0.75},
                                    {2.5 / 2.75, 2.25 / 2.75, 0.9375},
                                    {1.0, 2.625 / 2.75, 0.984375}}) {
    if (t <= end) return 1 - (7.5625 * (t - middle) * (t - middle) + floor);
  }
  return 0;
}

constexpr Curve Families[] = {Sine, Quad, Cubic, Quart, Quint, Expo, Circ, Elastic, Back, Bounce};

}  // namespace

double Eased(Ease ease, double t) {
  if (ease == Ease::Unset) ease = Ease::OutQuad;
  // Numbers outside the enum move linearly, so they never index past the families.
  if (ease <= Ease::Linear || ease > Ease::InOutFlash) return t;
  if (ease >= Ease::Flash) return std::sin(t * pi);
  // OutBack is 27 and InSine 2, so place is 25: family 25 / 3 = 8, Back, and variant 25 % 3 = 1,
  // "out".
  const int place = static_cast<int>(ease) - static_cast<int>(Ease::InSine);
  auto in = Families[place / 3];
  switch (place % 3) {
    case 0: return in(t);
    case 1: return 1 - in(1 - t);
    default: return t < 0.5 ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2;
  }
}

std::optional<Ease> EaseNamed(std::string_view name) {
  auto found = std::ranges::find(Names, name);
  if (found == std::end(Names)) return std::nullopt;
  return static_cast<Ease>(found - std::begin(Names));
}
