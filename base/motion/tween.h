#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/geometry.h"
#include "base/loop.h"
#include "base/motion/ease.h"
#include "base/task.h"

/// A value on its way, or many of them in an order. It starts by itself, moves once a frame, and goes on when nobody
/// holds it. Awaiting it ends when it has arrived and when it was killed, never with a failure.
///
///   co_await Tween(0.0, 1.0, 0.3, [&](double a) { cover.SetOpacity(a); }).With(Ease::OutBack);
///   Sequence().Append(rise).Join(fade).Wait(0.8).Then([&] { done(); }).Append(fall).Loop(-1, true);
class Tween {
 public:
  Tween() = default;
  template <class T>
  Tween(T from, T to, double seconds, std::function<void(const T&)> write, Ease ease = Ease::Unset)
      : Tween(seconds, [from, to, write = std::move(write)](double part) { write(Between(from, to, part)); }, ease) {}
  /// Tells the part of the way from 0 to 1.
  Tween(double seconds, std::function<void(double part)> write, Ease ease = Ease::Unset);

  Tween& With(Ease ease);
  Tween& Delay(double seconds);
  /// So many times, or for ever with -1; there and back with `yoyo`.
  Tween& Loop(int times, bool yoyo = false);
  Tween& Unscaled();
  /// Lets `KillOf` find it.
  Tween& Of(const void* target);
  Tween& OnComplete(std::function<void()> action);
  /// Runs on every end, also the natural one.
  Tween& OnKill(std::function<void()> action);

  bool IsActive() const;
  void Pause();
  void Resume();
  /// Stops where it stands, or at the end.
  void Kill(bool complete = false);
  static void KillOf(const void* target, bool complete = false);

  auto operator co_await() const { return Over().operator co_await(); }
  Task<> Await(StopToken killOn = {}) const;

 protected:
  friend class Sequence;
  struct State;
  const OneShot<>& Over() const;
  std::shared_ptr<State> state;

 private:
  static double Between(double a, double b, double part) { return a + (b - a) * part; }
  static Vec2 Between(Vec2 a, Vec2 b, double part) { return a + (b - a) * part; }
  static Vec3 Between(Vec3 a, Vec3 b, double part) { return a + (b - a) * part; }
  static Color Between(Color a, Color b, double part) {
    return {Between(a.R, b.R, part), Between(a.G, b.G, part), Between(a.B, b.B, part), Between(a.A, b.A, part)};
  }
  static Rect Between(Rect a, Rect b, double part) {
    return {Between(a.X, b.X, part), Between(a.Y, b.Y, part), Between(a.Width, b.Width, part),
            Between(a.Height, b.Height, part)};
  }
};

/// Tweens in an order. What is added no longer runs by itself.
class Sequence : public Tween {
 public:
  Sequence();
  /// After all that is there; beside the last one added; at a time.
  Sequence& Append(const Tween& tween);
  Sequence& Join(const Tween& tween);
  Sequence& Insert(double at, const Tween& tween);
  Sequence& Wait(double seconds);
  Sequence& Then(std::function<void()> action);
};

/// Assigning a tween kills the one before, and so does the end of the slot.
class TweenSlot {
 public:
  TweenSlot() = default;
  TweenSlot(const TweenSlot&) = delete;
  ~TweenSlot() { current.Kill(); }
  Tween& operator=(Tween next) {
    current.Kill();
    current = std::move(next);
    return current;
  }
  void Kill(bool complete = false) { current.Kill(complete); }
  bool IsActive() const { return current.IsActive(); }
  const Tween& Current() const { return current; }

 private:
  Tween current;
};

// Movements that are no straight way. Each writes an offset or a place.

/// Along straight segments, with one speed over the whole way.
Tween AlongPath(std::vector<Vec3> path, double seconds, std::function<void(const Vec3&)> write,
                Ease ease = Ease::Unset);
/// Out by `strength` and back, swinging.
Tween Punch(Vec3 strength, double seconds, std::function<void(const Vec3&)> write, int vibrato = 10,
            double elasticity = 1);
/// Random steps around the place; they grow calmer with `fades`.
Tween Shake(Vec3 strength, double seconds, std::function<void(const Vec3&)> write, int vibrato = 10, bool fades = true);
/// To a place in so many leaps.
Tween Jump(Vec3 from, Vec3 to, double height, int leaps, double seconds, std::function<void(const Vec3&)> write);
/// A text that appears letter by letter; what is not there yet can be filled with random letters.
Tween Reveal(std::string text, double seconds, std::function<void(const std::string&)> write,
             std::string scramble = "");
