#include "base/motion/tween.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "base/log.h"
#include "base/random.h"

namespace {

/// All tweens that run, to find them by their target.
std::vector<std::weak_ptr<void>>& Running() {
  static std::vector<std::weak_ptr<void>> running;
  return running;
}

}  // namespace

struct Tween::State : std::enable_shared_from_this<State> {
  struct Part {
    double start = 0, length = 0;
    std::function<void(double time)> set;  // for tweens: their own time; none for calls
    std::function<void()> call;
    bool done = false;
  };
  std::vector<Part> parts;
  double length = 0, lastStart = 0;
  Ease ease = Ease::Linear;  // over the whole; single tweens ease in their part
  std::function<void(double)> write;

  double delay = 0, time = 0;
  int loops = 1;
  bool yoyo = false, paused = false, over = false;
  TimeKind kind = TimeKind::Scaled;
  const void* target{};
  std::vector<std::function<void()>> completes, kills;
  OneShot<> end;
  Disposable stepping;
  std::int64_t born = 0;

  void Start() {
    auto& loop = ::Loop::Main();
    born = loop.FrameCount();
    stepping = loop.Every(Phase::Tween, [self = shared_from_this()] { self->Step(); });
    std::erase_if(Running(), [](auto& weak) { return weak.expired(); });
    Running().push_back(weak_from_this());
  }

  void Step() {
    auto& loop = ::Loop::Main();
    if (over || paused || loop.FrameCount() == born) return;
    time += loop.Delta(kind);
    double now = time - delay;
    if (now < 0) return;
    constexpr double Rounding = 1e-9;
    double all = loops < 0 ? INFINITY : length * loops;
    bool arrived = now >= all - Rounding;
    Show(arrived ? all : now);
    if (arrived && !over) End(true);
  }

  /// Brings all values to where they are after so much time.
  void Show(double now) {
    double round = length > 0 ? std::floor(now / length) : loops - 1;
    double local = now - round * length;
    if (loops > 0 && round >= loops) {
      round = loops - 1;
      local = length;
    }
    bool back = yoyo && static_cast<std::int64_t>(round) % 2 == 1;
    if (round != shownRound) {
      for (auto& part : parts) part.done = false;
      shownRound = round;
    }
    Apply(back ? length - local : local);
  }

  void Apply(double local) {
    if (ease != Ease::Linear && length > 0) local = Eased(ease, local / length) * length;
    if (write) write(length > 0 ? local / length : 1);
    for (std::size_t i = 0; i < parts.size(); ++i) {
      auto& part = parts[i];
      if (local < part.start) continue;
      double inside = std::min(local - part.start, part.length);
      if (part.call && !std::exchange(part.done, true)) part.call();
      if (part.set && !(part.done && inside >= part.length)) {
        part.done = inside >= part.length;
        part.set(inside);
      }
    }
  }

  void End(bool completed) {
    if (std::exchange(over, true)) return;
    auto self = shared_from_this();
    stepping.Dispose();
    if (completed) Run(completes);
    Run(kills);
    end.Complete();
  }
  static void Run(std::vector<std::function<void()>>& actions) {
    for (auto& action : std::exchange(actions, {})) action();
  }

 private:
  double shownRound = -1;
};

Tween::Tween(double seconds, std::function<void(double)> write, Ease ease) : state(std::make_shared<State>()) {
  state->length = std::max(seconds, 0.0);
  state->write = std::move(write);
  state->ease = ease;
  state->Start();
}

Tween& Tween::With(Ease ease) { return state->ease = ease, *this; }
Tween& Tween::Delay(double seconds) { return state->delay = seconds, *this; }
Tween& Tween::Loop(int times, bool yoyo) { return state->loops = times, state->yoyo = yoyo, *this; }
Tween& Tween::Unscaled() { return state->kind = TimeKind::Unscaled, *this; }
Tween& Tween::Of(const void* target) { return state->target = target, *this; }
Tween& Tween::OnComplete(std::function<void()> action) { return state->completes.push_back(std::move(action)), *this; }
Tween& Tween::OnKill(std::function<void()> action) { return state->kills.push_back(std::move(action)), *this; }

bool Tween::IsActive() const { return state && !state->over; }
void Tween::Pause() {
  if (state) state->paused = true;
}
void Tween::Resume() {
  if (state) state->paused = false;
}

void Tween::Kill(bool complete) {
  if (!IsActive()) return;
  if (complete) state->Show(state->length * std::max(state->loops, 1));
  state->End(complete);
}

void Tween::KillOf(const void* target, bool complete) {
  for (auto& weak : std::vector(Running())) {
    Tween tween;
    tween.state = std::static_pointer_cast<State>(weak.lock());
    if (tween.IsActive() && tween.state->target == target) tween.Kill(complete);
  }
}

const OneShot<>& Tween::Over() const {
  static const OneShot<> nothing = [] {
    OneShot<> over;
    over.Complete();
    return over;
  }();
  return state ? state->end : nothing;
}

Task<> Tween::Await(StopToken killOn) const {
  auto held = *this;
  std::stop_callback killing(std::move(killOn), [&held] { held.Kill(); });
  co_await held;
}

Sequence::Sequence() {
  state = std::make_shared<State>();
  state->Start();
}

Sequence& Sequence::Insert(double at, const Tween& tween) {
  auto child = tween.state;
  child->stepping.Dispose();
  std::erase_if(Running(), [&](auto& weak) { return weak.lock() == child; });
  double length = child->delay + child->length * std::max(child->loops, 1);
  state->parts.push_back({.start = at, .length = length, .set = [child, length](double time) {
                            if (time < child->delay || child->over) return;
                            child->Show(time - child->delay);
                            if (time >= length) State::Run(child->completes), State::Run(child->kills);
                          }});
  state->lastStart = at;
  state->length = std::max(state->length, at + length);
  return *this;
}

Sequence& Sequence::Append(const Tween& tween) { return Insert(state->length, tween); }
Sequence& Sequence::Join(const Tween& tween) { return Insert(state->lastStart, tween); }
Sequence& Sequence::Wait(double seconds) {
  state->length += seconds;
  return *this;
}
Sequence& Sequence::Then(std::function<void()> action) {
  state->parts.push_back({.start = state->length, .call = std::move(action)});
  return *this;
}

Tween AlongPath(std::vector<Vec3> path, double seconds, std::function<void(const Vec3&)> write, Ease ease) {
  double length = 0;
  for (std::size_t i = 1; i < path.size(); ++i) length += (path[i] - path[i - 1]).Length();
  auto move = [=](double part) {
    if (path.empty()) return;
    double left = part * length;
    for (std::size_t i = 1; i < path.size(); ++i) {
      double segment = (path[i] - path[i - 1]).Length();
      if (left <= segment && segment > 0) return write(path[i - 1] + (path[i] - path[i - 1]) * (left / segment));
      left -= segment;
    }
    write(path.back());
  };
  return Tween(seconds, move, ease);
}

Tween Punch(Vec3 strength, double seconds, std::function<void(const Vec3&)> write, int vibrato, double elasticity) {
  auto swing = [=](double part) {
    double calm = 1 - part;
    double wave = std::sin(part * vibrato * seconds * std::numbers::pi);
    if (wave < 0) wave *= elasticity;
    write(strength * (part >= 1 ? 0 : wave * calm));
  };
  return Tween(seconds, swing, Ease::Linear);
}

Tween Shake(Vec3 strength, double seconds, std::function<void(const Vec3&)> write, int vibrato, bool fades) {
  auto steps = std::max(2, static_cast<int>(vibrato * seconds));
  std::vector<Vec3> places{{}};
  for (int i = 1; i < steps; ++i) {
    double angle = Random::Real(0, 2 * std::numbers::pi), calm = fades ? 1 - static_cast<double>(i) / steps : 1;
    places.push_back(
        Vec3{strength.X * std::cos(angle), strength.Y * std::sin(angle), strength.Z * std::cos(2 * angle)} * calm);
  }
  places.push_back({});
  auto move = [=](double part) {
    double at = part * (static_cast<double>(places.size()) - 1);
    auto i = std::min(static_cast<std::size_t>(at), places.size() - 2);
    write(places[i] + (places[i + 1] - places[i]) * (at - static_cast<double>(i)));
  };
  return Tween(seconds, move, Ease::Linear);
}

Tween Jump(Vec3 from, Vec3 to, double height, int leaps, double seconds, std::function<void(const Vec3&)> write) {
  auto move = [=](double part) {
    auto place = from + (to - from) * part;
    place.Y += height * std::abs(std::sin(part * leaps * std::numbers::pi));
    write(part >= 1 ? to : place);
  };
  return Tween(seconds, move, Ease::Linear);
}

Tween Reveal(std::string text, double seconds, std::function<void(const std::string&)> write, std::string scramble) {
  std::vector<std::size_t> letters;  // where each character begins
  for (std::size_t i = 0; i < text.size(); ++i) {
    if ((text[i] & 0xC0) != 0x80) letters.push_back(i);
  }
  letters.push_back(text.size());
  auto show = [=](double part) {
    auto count = static_cast<std::size_t>(std::clamp(part, 0.0, 1.0) * static_cast<double>(letters.size() - 1) + 1e-9);
    auto shown = text.substr(0, letters[count]);
    if (!scramble.empty()) {
      for (auto i = count; i + 1 < letters.size(); ++i) shown += scramble[Random::Index(scramble.size())];
    }
    write(shown);
  };
  return Tween(seconds, show, Ease::Linear);
}
