#pragma once

#include <memory>

#include "base/geometry.h"

/// A turn in space: x points to the right, y up, z away from the viewer.
struct Turn {
  double X{}, Y{}, Z{}, W{1};

  /// Degrees about z, then x, then y.
  static Turn Of(Vec3 degrees);
  /// From the view straight ahead to this direction, upright.
  static Turn Towards(Vec3 direction);

  Turn Back() const { return {-X, -Y, -Z, W}; }
  friend Turn operator*(Turn first, Turn then);
  friend Vec3 operator*(Turn turn, Vec3 point);
  bool operator==(const Turn&) const = default;
};
/// Over the shorter way, with one speed.
Turn Between(Turn a, Turn b, double part);

/// A place in the world that others can ride on. Copies mean the same place; it lasts as long as one of them.
class Node {
 public:
  Node() = default;
  Node(std::nullptr_t) {}
  static Node Make(Vec3 position = {}, const Node& parent = {});

  explicit operator bool() const { return place != nullptr; }
  friend bool operator==(const Node&, const Node&) = default;
  const void* Id() const { return place.get(); }

  /// In the world, whatever it rides on.
  Vec3 Position() const;
  void SetPosition(Vec3 position) const;
  Turn Rotation() const;
  void SetRotation(Turn rotation) const;
  Vec3 Scale() const;

  void SetLocalScale(Vec3 scale) const;
  /// The place in the world of a point that is given in this node's own units.
  Vec3 ToWorld(Vec3 point) const;
  /// Keeps its place in the world.
  void SetParent(const Node& parent) const;

 private:
  struct Place;
  std::shared_ptr<Place> place;
};
