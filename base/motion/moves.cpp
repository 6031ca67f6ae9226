/*
 * Makes tweens that turn the part of the way into a place, a text or a scale and pass it to a
 * callback. Moves that shape their own course are set to `Ease::Linear`, so that the part they get
 * is the part of the time; `AlongPath` leaves the tween's ease alone. `Shake` draws its places
 * once, when it is made, while `Reveal` draws its filling anew at each write.
 */
#include "base/motion/moves.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "base/random.h"
#include "base/text_format.h"

using std::numbers::pi;

namespace {

/// Where a text may be cut: behind each letter. A tag belongs to the letter before it, or to the beginning.
std::vector<std::size_t> CutsOf(std::string_view text) {
  // A '<' that is never closed counts as a letter.
  auto afterTags = [&](std::size_t at) {
    while (at < text.size() && text[at] == '<') {
      auto end = text.find('>', at);
      if (end == text.npos) break;
      at = end + 1;
    }
    return at;
  };
  // One cut more than there are letters: "<b>Hi</b>" gives 3, 4 and 9. The list is never empty,
  // which `Reveal` relies on.
  std::vector<std::size_t> cuts{afterTags(0)};
  while (cuts.back() < text.size()) {
    cuts.push_back(afterTags(std::min(text.size(), cuts.back() + LetterLength(text[cuts.back()]))));
  }
  return cuts;
}

}  // namespace

Tween AlongPath(std::vector<Vec3> path, double seconds, std::function<void(Vec3)> write) {
  double length = 0;
  for (std::size_t i = 1; i < path.size(); ++i) length += (path[i] - path[i - 1]).Length();
  return Tween(seconds, [=](double part) {
    // With segments of 3 and 1, a part of 0.875 is 3.5 along: half of the second. From 0 on, the
    // strict comparison passes over segments without length, so it does not divide by 0.
    double left = part * length;
    for (std::size_t i = 1; i < path.size(); ++i) {
      const double segment = (path[i] - path[i - 1]).Length();
      if (left < segment) return write(Between(path[i - 1], path[i], left / segment));
      left -= segment;
    }
    if (!path.empty()) write(path.back());
  });
}

Tween Jump(Vec3 from, Vec3 to, double height, int leaps, double seconds, std::function<void(Vec3)> write) {
  auto leap = [=](double part) {
    const double inLeap = part * leaps - std::floor(part * leaps);
    auto place = Between(from, to, part);
    // The parabola is 0 at both ends of a leap and 1 in its middle: with two leaps, a part of 0.25
    // is at full height.
    place.Y += height * 4 * inLeap * (1 - inLeap);
    write(part == 1 ? to : place);
  };
  return Tween(seconds, leap).Ease(Ease::Linear);
}

Tween Punch(Vec3 strength, double seconds, std::function<void(Vec3)> write, PunchStyle style) {
  // Counts half waves. A whole number lets the last one end at 0.
  const double swings = std::max(2.0, std::round(style.Vibrato * seconds));
  auto swing = [=](double part) {
    const double wave = std::sin(part * swings * pi);
    write(part == 1 ? Vec3{} : strength * (wave * (wave < 0 ? style.Elasticity : 1) * (1 - part)));
  };
  return Tween(seconds, swing).Ease(Ease::Linear);
}

Tween Shake(Vec3 strength, double seconds, std::function<void(Vec3)> write, ShakeStyle style) {
  // The list gets steps + 1 places, with zero at both ends: 10 a second for 0.5 s makes 5 steps
  // between 6 places.
  const int steps = std::max(2, static_cast<int>(style.Vibrato * seconds));
  std::vector<Vec3> places{{}};
  for (double angle = Random::Real(0, 360); static_cast<int>(places.size()) < steps;) {
    const double calm = style.Fades ? 1 - static_cast<double>(places.size()) / steps : 1;
    const double side = places.size() % 2 == 0 ? 1 : -1;
    places.push_back(
        Vec3{strength.X * std::cos(angle * pi / 180), strength.Y * std::sin(angle * pi / 180), strength.Z * side} *
        calm);
    angle += 180 + Random::Real(-style.Randomness, style.Randomness);
  }
  places.push_back({});
  auto step = [=](double part) {
    const double at = std::clamp(part, 0.0, 1.0) * steps;
    // At the end `at` equals `steps`; the limit keeps i + 1 inside the list.
    const auto i = std::min(static_cast<int>(at), steps - 1);
    write(Between(places[i], places[i + 1], at - i));
  };
  return Tween(seconds, step).Ease(Ease::Linear);
}

Tween Reveal(std::string text, double seconds, std::function<void(const std::string&)> write, std::string scramble) {
  auto cuts = CutsOf(text);
  const auto letters = static_cast<double>(cuts.size() - 1);
  auto show = [=, signs = CutsOf(scramble)](double part) {
    // The small addition makes up for rounding: 0.29 * 100 comes out just under 29 and would show
    // a letter less.
    const auto count = static_cast<std::size_t>(std::clamp(part, 0.0, 1.0) * letters + 1e-9);
    auto shown = text.substr(0, cuts[count]);
    // One random sign for each letter still to come; a scramble without letters has a single cut
    // and fills nothing.
    for (auto i = count; signs.size() > 1 && i + 1 < cuts.size(); ++i) {
      const auto sign = Random::Index(signs.size() - 1);
      shown.append(scramble, signs[sign], signs[sign + 1] - signs[sign]);
    }
    write(shown);
  };
  return Tween(seconds, show).Ease(Ease::Linear);
}

Tween PlayJumpNumberAnimation(JumpingNumber number) {
  auto& [from, to, maxScale, duration, waveDelay, setText, setScale] = number;
  // Blanks on the left align the last digits: from "95" to "100", the blank becomes 1 and the 9
  // becomes 0.
  const auto length = std::max(from.size(), to.size());
  // Shared, so that each change builds on those before it.
  auto shown = std::make_shared<std::string>(std::string(length - from.size(), ' ') + from);
  const auto last = std::string(length - to.size(), ' ') + to;
  setText(*shown);

  Sequence wave;
  double start = 0;
  for (std::size_t i = 0; i < length; ++i) {
    if (last[i] == ',') continue;
    auto grow = [=](double part) { setScale(static_cast<int>(i), 1 + (maxScale - 1) * std::sin(pi * part)); };
    auto change = [=] {
      (*shown)[i] = last[i];
      setText(*shown);
    };
    wave.Insert(start, Tween(duration, grow).OnComplete(change));
    start += waveDelay;
  }
  // Removes the padding and brings in the commas, which the loop passed over.
  return wave.OnComplete([=] { setText(to); });
}
