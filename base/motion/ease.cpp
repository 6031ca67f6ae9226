#include "base/motion/ease.h"

#include <cmath>
#include <initializer_list>
#include <numbers>
#include <tuple>

namespace {

using std::numbers::pi;
using Curve = double (*)(double);

// The "in" form of each family; the others follow from it.
double Sine(double t) { return 1 - std::cos(t * pi / 2); }
double Quad(double t) { return t * t; }
double Cubic(double t) { return t * t * t; }
double Quart(double t) { return t * t * t * t; }
double Quint(double t) { return t * t * t * t * t; }
double Expo(double t) { return t <= 0 ? 0 : std::pow(2, 10 * (t - 1)); }
double Circ(double t) { return 1 - std::sqrt(1 - t * t); }
double Elastic(double t) {
  constexpr double Period = 0.3;
  if (t <= 0 || t >= 1) return t;
  return -std::pow(2, 10 * (t - 1)) * std::sin((t - 1 - Period / 4) * 2 * pi / Period);
}
double Back(double t) {
  constexpr double Overshoot = 1.70158;
  return t * t * ((Overshoot + 1) * t - Overshoot);
}
double Bounce(double t) {
  t = 1 - t;
  double height = 0;
  for (auto [end, middle, floor] : {std::tuple{1 / 2.75, 0.0, 0.0},
                                    {2 / 2.75, 1.5 / 2.75, 0.75},
                                    {2.5 / 2.75, 2.25 / 2.75, 0.9375},
                                    {2.0, 2.625 / 2.75, 0.984375}}) {
    if (t < end) {
      height = 7.5625 * (t - middle) * (t - middle) + floor;
      break;
    }
  }
  return 1 - height;
}

constexpr Curve Families[] = {Sine, Quad, Cubic, Quart, Quint, Expo, Circ, Elastic, Back, Bounce};

}  // namespace

double Eased(Ease ease, double t) {
  int number = static_cast<int>(ease);
  if (ease == Ease::Unset) return Eased(Ease::OutQuad, t);
  if (ease == Ease::Linear || number < 0 || number > static_cast<int>(Ease::InOutFlash)) return t;
  if (number >= static_cast<int>(Ease::Flash)) return std::sin(t * pi);  // there and back
  auto in = Families[(number - 2) / 3];
  switch ((number - 2) % 3) {
    case 0: return in(t);
    case 1: return 1 - in(1 - t);
    default: return t < 0.5 ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2;
  }
}
