#pragma once

#include <concepts>
#include <functional>
#include <memory>
#include <optional>
#include <type_traits>
#include <utility>

#include "base/geometry.h"
#include "base/loop.h"
#include "base/motion/ease.h"
#include "base/task.h"

/// Whose tween it is: an object, or a handle that names one by its `Id()`. When the handle equals none, the tween ends.
class TweenTarget {
 public:
  TweenTarget(const void* object) : id(object) {}
  template <class Handle>
    requires requires(const Handle& handle) {
      { handle.Id() } -> std::convertible_to<const void*>;
      !handle;
    }
  TweenTarget(const Handle& handle) : id(handle.Id()), isGone([handle] { return !handle; }) {}

  bool IsGone() const { return isGone && isGone(); }
  friend bool operator==(const TweenTarget& a, const TweenTarget& b) { return a.id && a.id == b.id; }

 private:
  const void* id;
  std::function<bool()> isGone;
};

/// A value on its way: a number, a place, a colour, a region. It starts by itself, moves once a frame, whether it can
/// be seen or not, and goes on when nobody holds it. Awaiting it ends when it has arrived and when it was killed, never
/// with a failure.
///
///   co_await Tween(0, 1, 0.3, [cover](double now) { cover.SetOpacity(now); }).Ease(Ease::OutBack);
///   co_await ScaleTo(badge, 1.8, 0.1);                            // from where it is; moves.h has many more
///
///   Sequence()
///       .Append(ScaleTo(badge, 1.8, 0.1).Ease(Ease::OutBack))
///       .Join(SlideTo(badge, {0, 10}, 0.2))
///       .Then([=] { sparkle.Play(); })
///       .Wait(0.5)
///       .Append(ScaleTo(badge, 1, 0.1))
///       .OnKill([=] { badge.SetActive(false); });
///
///   pulse = FadeTo(prompt, 0, 0.5).Loop().Ease(Ease::InOutSine);  // a TweenSlot: ends the one before
class Tween {
  template <class T>
  using Moving = std::conditional_t<std::is_arithmetic_v<T>, double, T>;

 public:
  static constexpr int Endless = -1;

  Tween() = default;
  template <class T, class Write>
  Tween(Moving<T> from, T to, double seconds, Write write)
      : Tween([from] { return from; }, to, seconds, std::move(write)) {}
  /// From where it is when the movement begins.
  template <std::invocable Read, class T, class Write>
  Tween(Read from, T to, double seconds, Write write);
  /// Tells the part of the way, from 0 to 1.
  Tween(double seconds, std::function<void(double part)> write);

  Tween& Ease(::Ease ease);
  /// So many times from the beginning.
  Tween& Loop(int times = Endless);
  /// The time scale of the game does not hold for it.
  Tween& Unscaled();
  Tween& Of(TweenTarget target);
  Tween& OnComplete(std::function<void()> action);
  /// On every end, also the natural one.
  Tween& OnKill(std::function<void()> action);

  bool IsActive() const;
  /// Stops where it is, or at its end.
  void Kill(bool complete = false) const;

  /// All that belong to a target.
  static void PauseOf(const TweenTarget& target);
  static void ResumeOf(const TweenTarget& target);
  static void KillOf(const TweenTarget& target, bool complete = false);

  auto operator co_await() const { return Over().operator co_await(); }
  /// As a task, for lists of them. The token kills the tween.
  Task<> Await(StopToken killOn = {}) const;

 protected:
  friend class Sequence;
  struct State;
  const OneShot<>& Over() const;
  std::shared_ptr<State> state;
};

/// Tweens in an order. What is added no longer runs by itself, and its `OnKill` waits for the end of the sequence.
class Sequence : public Tween {
 public:
  Sequence();
  /// After all that is there.
  Sequence& Append(const Tween& tween);
  Sequence& Wait(double seconds);
  Sequence& Then(std::function<void()> action);
  /// Beginning with what was added last.
  Sequence& Join(const Tween& tween);
  /// At a time of the sequence.
  Sequence& Insert(double at, const Tween& tween);
  Sequence& Insert(double at, std::function<void()> action);
};

/// Assigning a tween kills the one before, and so does the end of the slot.
class TweenSlot {
 public:
  TweenSlot() = default;
  TweenSlot(const TweenSlot&) = delete;
  ~TweenSlot() { current.Kill(); }
  const Tween& operator=(Tween next) {
    std::exchange(current, std::move(next)).Kill();
    return current;
  }
  void Kill(bool complete = false) { current.Kill(complete); }
  bool IsActive() const { return current.IsActive(); }
  const Tween& Current() const { return current; }

 private:
  Tween current;
};

template <std::invocable Read, class T, class Write>
Tween::Tween(Read from, T to, double seconds, Write write)
    : Tween(seconds, [from, to = Moving<T>(to), write, start = std::optional<Moving<T>>()](double part) mutable {
        if (!start) start = from();
        write(part == 1 ? to : Between(*start, to, part));
      }) {}
