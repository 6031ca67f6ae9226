#pragma once

#include <string>
#include <vector>

#include "base/convert.h"
#include "base/geometry.h"
#include "base/motion/mesh.h"

/// A number drawn from a range. Authored as one number, or as [least, most].
struct Range {
  double Least = 0, Most = 0;
  Range() = default;
  Range(double both) : Least(both), Most(both) {}
  Range(double least, double most) : Least(least), Most(most) {}
  void FromValue(const Value& authored);
  Value ToValue() const { return Value::List{Least, Most}; }
  double Draw() const;
};

/// A source of many small pictures, as its file describes it.
struct EmitterPlan {
  // The picture, and the part of it in pixels: x, y, width, height. All of it without one.
  std::string Picture;
  Rect Region;

  // When: so many at once, and so many in a second for so long. Without an end it goes on until it is stopped.
  double Delay = 0;
  int Count = 0;
  double Rate = 0, Seconds = 0;
  bool Endless = false;

  // Where: around a point, in a rectangle, or on a ring.
  Vec2 Place, Area;
  Range Radius;

  // How they fly: degrees against the clock, units and seconds. On a ring the direction counts from the way outwards.
  Range Life = 1, Direction{0, 360}, Speed, Turn, Spin;
  Vec2 Gravity;
  double Drag = 0;  // the part of the speed that a second takes

  // How they look. Size and colour change over the life: each is a list of what comes one after the other.
  Range Size = 20;
  std::vector<double> Growth{1};
  std::vector<Color> Colors{{}};
  double Glow = 0;     // 1 only adds light
  double Stretch = 0;  // by how much a speed of 1000 makes them longer along their way

  FIELDS(Picture, Region, Delay, Count, Rate, Seconds, Endless, Place, Area, Radius, Life, Direction, Speed, Turn, Spin,
         Gravity, Drag, Size, Growth, Colors, Glow, Stretch)
};

/// The particles of one source.
class Emitter {
 public:
  explicit Emitter(const EmitterPlan& plan) : plan(plan) {}

  void Play();
  /// No new ones; those that fly go on.
  void Stop() { isEmitting = false; }
  void Clear() { particles.clear(); }
  /// Until the last particle is gone.
  bool IsPlaying() const { return isEmitting || !particles.empty(); }

  void Step(double seconds);
  /// `picture` is the size of the whole picture.
  void Draw(Mesh& mesh, Vec2 picture) const;

 private:
  struct Particle {
    Vec2 place, speed;
    double turn, spin, size, life, age = 0;
  };
  void Emit(double age);
  bool Move(Particle& particle, double seconds) const;

  const EmitterPlan& plan;
  std::vector<Particle> particles;
  bool isEmitting = false;
  double time = 0, owed = 0;
};
