#include "base/motion/tween.h"

#include <algorithm>
#include <cstdint>
#include <limits>
#include <vector>

#include "base/log.h"
#include "base/signal.h"

/// A tween writes how far it has come; a sequence moves its parts.
struct Tween::State : std::enable_shared_from_this<State> {
  struct Part {
    double start = 0, length = 0;
    std::shared_ptr<State> tween;
    std::function<void()> action;
  };
  std::function<void(double part)> write;
  std::vector<Part> parts;  // by their start
  double length = 0;
  double newest = 0;  // where the last part was added
  std::int64_t rounds = 1;
  bool isPaused = false, isOver = false;
  ::Ease ease = ::Ease::Unset;
  TimeKind kind = TimeKind::Scaled;
  TweenTarget target = nullptr;
  Signal<> completed, killed;
  OneShot<> end;

  /// All that there are, those in sequences included.
  static std::vector<std::weak_ptr<State>>& All() {
    static std::vector<std::weak_ptr<State>> all;
    return all;
  }
  static std::vector<std::shared_ptr<State>> Of(const TweenTarget& target) {
    std::vector<std::shared_ptr<State>> found;
    for (auto& weak : All()) {
      if (auto tween = weak.lock(); tween && !tween->isOver && tween->target == target) found.push_back(tween);
    }
    return found;
  }

  void Start() {
    auto& loop = ::Loop::Main();
    born = loop.FrameCount();
    stepping = loop.Every(Phase::Tween, [self = shared_from_this()] { self->Step(); });
    std::erase_if(All(), [](auto& tween) { return tween.expired(); });
    All().push_back(weak_from_this());
  }
  /// From now on a sequence moves it. An endless tween runs once there.
  void Join() {
    stepping.Dispose();
    if (rounds == Endless) rounds = 1;
  }

  void Add(Part part, double at) {
    newest = at;
    length = std::max(length, part.start + part.length);
    parts.insert(std::ranges::upper_bound(parts, part.start, {}, &Part::start), std::move(part));
  }

  double WholeLength() const { return length * static_cast<double>(std::max<std::int64_t>(rounds, 1)); }

  void Kill(bool complete) {
    if (complete && !isOver) {
      if (rounds == Endless) rounds = round + 1;
      Advance(WholeLength(), true);
    }
    End();
  }

  void End() {
    if (std::exchange(isOver, true)) return;
    auto self = shared_from_this();
    stepping.Dispose();
    for (auto& part : parts) {
      if (part.tween) part.tween->End();
    }
    killed();
    end.Complete();
  }

 private:
  static constexpr double Rounding = 1e-9, NotBegun = -1;

  void Step() {
    auto& loop = ::Loop::Main();
    if (target.IsGone()) return End();
    if (isPaused) return;
    if (loop.FrameCount() != born) time += loop.Delta(kind);
    const bool arrives = rounds != Endless && time >= WholeLength() - Rounding;
    Advance(arrives ? WholeLength() : time, arrives);
  }

  /// Goes to a time since its beginning. It ends there when that is its end, and also when something fails.
  void Advance(double now, bool arrives) {
    try {
      GoTo(now);
    } catch (...) {
      Log::Exception(std::current_exception(), "a movement failed");
      return End();
    }
    if (!arrives || isOver) return;
    completed();
    End();
  }

  void GoTo(double now) {
    const std::int64_t last = rounds == Endless ? std::numeric_limits<std::int64_t>::max() : rounds - 1;
    const auto next = length > 0 ? std::min(static_cast<std::int64_t>(now / length), last) : 0;
    while (!parts.empty() && round < next && !isOver) {  // what happens in a round happens in each
      Show(length);
      const auto finished = round;
      Rewind();
      round = finished + 1;
    }
    round = next;
    Show(std::min(now - static_cast<double>(next) * length, length));
  }

  void Show(double position) {
    const double part = Eased(ease, length > 0 ? position / length : 1);
    if (write) return write(part);
    MoveParts(std::clamp(part, 0.0, 1.0) * length);
  }

  void MoveParts(double now) {
    const double before = std::exchange(at, now);
    const bool isBack = now < before;
    for (std::size_t i = 0; i < parts.size() && !isOver; ++i) {
      auto& part = parts[isBack ? parts.size() - 1 - i : i];
      if (part.action) {
        const bool isPassed =
            isBack ? before > part.start && now <= part.start : before < part.start && now >= part.start;
        if (isPassed) part.action();
        continue;
      }
      const double end = part.start + part.length;
      if (part.tween->isOver || (before < part.start && now < part.start) || (before >= end && now >= end)) continue;
      part.tween->GoTo(std::clamp(now - part.start, 0.0, part.length));
      if (!isBack && now >= end) part.tween->completed();
    }
  }

  /// As if it had not begun.
  void Rewind() {
    for (auto part = parts.rbegin(); part != parts.rend(); ++part) {
      if (part->tween && !part->tween->isOver && part->start <= at) part->tween->Rewind();
    }
    at = NotBegun;
    round = 0;
    if (write) write(Eased(ease, 0));
  }

  Disposable stepping;
  std::int64_t born = 0;  // the frame in which it was made shows its beginning
  double time = 0;
  std::int64_t round = 0;
  double at = NotBegun;  // of the round
};

Tween::Tween(double seconds, std::function<void(double)> write) : state(std::make_shared<State>()) {
  state->length = std::max(seconds, 0.0);
  state->write = std::move(write);
  state->Start();
}

Tween& Tween::Ease(::Ease ease) { return state->ease = ease, *this; }
Tween& Tween::Loop(int times) { return state->rounds = times, *this; }
Tween& Tween::Unscaled() { return state->kind = TimeKind::Unscaled, *this; }
Tween& Tween::Of(TweenTarget target) { return state->target = std::move(target), *this; }
Tween& Tween::OnComplete(std::function<void()> action) {
  (void)state->completed.Subscribe(std::move(action));
  return *this;
}
Tween& Tween::OnKill(std::function<void()> action) {
  (void)state->killed.Subscribe(std::move(action));
  return *this;
}

bool Tween::IsActive() const { return state && !state->isOver; }
void Tween::Kill(bool complete) const {
  if (auto kept = state) kept->Kill(complete);
}

void Tween::PauseOf(const TweenTarget& target) {
  for (auto& tween : State::Of(target)) tween->isPaused = true;
}
void Tween::ResumeOf(const TweenTarget& target) {
  for (auto& tween : State::Of(target)) tween->isPaused = false;
}
void Tween::KillOf(const TweenTarget& target, bool complete) {
  for (auto& tween : State::Of(target)) tween->Kill(complete);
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
  state->ease = ::Ease::Linear;
  state->Start();
}

Sequence& Sequence::Append(const Tween& tween) { return Insert(state->length, tween); }
Sequence& Sequence::Join(const Tween& tween) { return Insert(state->newest, tween); }
Sequence& Sequence::Insert(double at, const Tween& tween) {
  if (!tween.state) return *this;
  tween.state->Join();
  state->Add({.start = at, .length = tween.state->WholeLength(), .tween = tween.state}, at);
  return *this;
}

Sequence& Sequence::Wait(double seconds) {
  state->newest = state->length;
  state->length += seconds;
  return *this;
}
Sequence& Sequence::Then(std::function<void()> action) { return Insert(state->length, std::move(action)); }
Sequence& Sequence::Insert(double at, std::function<void()> action) {
  state->Add({.start = at, .action = std::move(action)}, at);
  return *this;
}
