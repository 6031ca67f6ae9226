#pragma once

#include <algorithm>
#include <cmath>

/// Places and sizes in canvas units. The y axis points up here and in all data files; the engine layer turns it once.
struct Vec2 {
  double X{}, Y{};
  bool operator==(const Vec2&) const = default;
  friend Vec2 operator+(Vec2 a, Vec2 b) { return {a.X + b.X, a.Y + b.Y}; }
  friend Vec2 operator-(Vec2 a, Vec2 b) { return {a.X - b.X, a.Y - b.Y}; }
  friend Vec2 operator*(Vec2 a, double f) { return {a.X * f, a.Y * f}; }
  double Length() const { return std::hypot(X, Y); }
};

struct Vec3 {
  double X{}, Y{}, Z{};
  bool operator==(const Vec3&) const = default;
  friend Vec3 operator+(Vec3 a, Vec3 b) { return {a.X + b.X, a.Y + b.Y, a.Z + b.Z}; }
  friend Vec3 operator-(Vec3 a, Vec3 b) { return {a.X - b.X, a.Y - b.Y, a.Z - b.Z}; }
  friend Vec3 operator*(Vec3 a, double f) { return {a.X * f, a.Y * f, a.Z * f}; }
  double Length() const { return std::sqrt(X * X + Y * Y + Z * Z); }
};

/// Red, green, blue and alpha from 0 to 1; more than 1 is allowed where materials glow.
struct Color {
  double R{1}, G{1}, B{1}, A{1};
  bool operator==(const Color&) const = default;
};

/// Left, bottom, width, height.
struct Rect {
  double X{}, Y{}, Width{}, Height{};
  bool operator==(const Rect&) const = default;
  /// The left and bottom edges belong to it, the right and top ones do not.
  bool Contains(Vec2 p) const { return p.X >= X && p.X < X + Width && p.Y >= Y && p.Y < Y + Height; }
  Vec2 Center() const { return {X + Width / 2, Y + Height / 2}; }
};

/// What lies at this part of the way from one to the other.
inline double Between(double a, double b, double part) { return a + (b - a) * part; }
inline Vec2 Between(Vec2 a, Vec2 b, double part) { return a + (b - a) * part; }
inline Vec3 Between(Vec3 a, Vec3 b, double part) { return a + (b - a) * part; }
inline Color Between(Color a, Color b, double part) {
  return {Between(a.R, b.R, part), Between(a.G, b.G, part), Between(a.B, b.B, part), Between(a.A, b.A, part)};
}
inline Rect Between(Rect a, Rect b, double part) {
  return {Between(a.X, b.X, part), Between(a.Y, b.Y, part), Between(a.Width, b.Width, part),
          Between(a.Height, b.Height, part)};
}
/// As `std::clamp`, which doesn't allow that rounding puts the upper limit below the lower one: then the lower one counts.
inline double Bounded(double value, double low, double high) { return std::max(low, std::min(value, high)); }
