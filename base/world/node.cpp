/*
 * Works out places in a tree of nodes. A Place stores position, turn and scale relative to its
 * parent, and the getters climb through the parents whenever they are asked, so moving a parent
 * moves its riders with no further step. The setters of world values go the other way and divide
 * the parent's part out before they store. No node may ride on itself, even through others, since
 * the climb would never end.
 */
#include "base/world/node.h"

#include <numbers>

namespace {

Vec3 Cross(Vec3 a, Vec3 b) { return {a.Y * b.Z - a.Z * b.Y, a.Z * b.X - a.X * b.Z, a.X * b.Y - a.Y * b.X}; }
Vec3 Times(Vec3 a, Vec3 b) { return {a.X * b.X, a.Y * b.Y, a.Z * b.Z}; }
// An axis that is scaled to 0 gives 0 here instead of infinity or NaN.
Vec3 Over(Vec3 a, Vec3 b) {
  auto part = [](double whole, double by) { return by == 0 ? 0 : whole / by; };
  return {part(a.X, b.X), part(a.Y, b.Y), part(a.Z, b.Z)};
}
Turn About(Vec3 axis, double degrees) {
  double half = degrees * std::numbers::pi / 360;
  auto part = axis * std::sin(half);
  return {part.X, part.Y, part.Z, std::cos(half)};
}

}  // namespace

Turn Turn::Of(Vec3 degrees) {
  return About({0, 1, 0}, degrees.Y) * About({1, 0, 0}, degrees.X) * About({0, 0, 1}, degrees.Z);
}

Turn Turn::Towards(Vec3 direction) {
  double flat = std::hypot(direction.X, direction.Z);
  if (direction.Length() < 1e-9) return {};
  constexpr double Degree = std::numbers::pi / 180;
  // A positive turn about x tips the view down, hence the minus: {0, 1, 1} gives -45 degrees about
  // x.
  return Of({-std::atan2(direction.Y, flat) / Degree, std::atan2(direction.X, direction.Z) / Degree, 0});
}

// The right factor works first: (a * b) * p equals a * (b * p).
Turn operator*(Turn a, Turn b) {
  return {a.W * b.X + a.X * b.W + a.Y * b.Z - a.Z * b.Y, a.W * b.Y + a.Y * b.W + a.Z * b.X - a.X * b.Z,
          a.W * b.Z + a.Z * b.W + a.X * b.Y - a.Y * b.X, a.W * b.W - a.X * b.X - a.Y * b.Y - a.Z * b.Z};
}

Vec3 operator*(Turn turn, Vec3 point) {
  Vec3 axis{turn.X, turn.Y, turn.Z};
  auto side = Cross(axis, point) * 2;
  return point + side * turn.W + Cross(axis, side);
}

Turn Between(Turn a, Turn b, double part) {
  double same = a.X * b.X + a.Y * b.Y + a.Z * b.Z + a.W * b.W;
  // b and -b are the same turn; the sign with the smaller angle gives the shorter way.
  if (same < 0) b = {-b.X, -b.Y, -b.Z, -b.W}, same = -same;
  double angle = std::acos(std::min(1.0, same)), ofA = 1 - part, ofB = part;
  // Close to 0 the sines would divide 0 by 0, so the plain shares stay.
  if (angle > 1e-6) ofA = std::sin(ofA * angle) / std::sin(angle), ofB = std::sin(ofB * angle) / std::sin(angle);
  return {a.X * ofA + b.X * ofB, a.Y * ofA + b.Y * ofB, a.Z * ofA + b.Z * ofB, a.W * ofA + b.W * ofB};
}

struct Node::Place {
  Node parent;
  Vec3 position, scale{1, 1, 1};
  Turn rotation;
};

Node Node::Make(Vec3 position, const Node& parent) {
  Node node;
  node.place = std::make_shared<Place>(Place{parent, position, {1, 1, 1}, {}});
  return node;
}

Vec3 Node::Position() const {
  if (!place) return {};
  return place->parent ? place->parent.ToWorld(place->position) : place->position;
}

void Node::SetPosition(Vec3 position) const {
  if (!place) return;
  auto& parent = place->parent;
  // Undoes ToWorld() in reverse order. With an unturned parent at x = 10 and scale 2, world x = 14
  // is stored as 2.
  place->position = parent ? Over(parent.Rotation().Back() * (position - parent.Position()), parent.Scale()) : position;
}

Turn Node::Rotation() const {
  if (!place) return {};
  return place->parent ? place->parent.Rotation() * place->rotation : place->rotation;
}

void Node::SetRotation(Turn rotation) const {
  if (place) place->rotation = place->parent ? place->parent.Rotation().Back() * rotation : rotation;
}

Vec3 Node::Scale() const {
  if (!place) return {1, 1, 1};
  return place->parent ? Times(place->parent.Scale(), place->scale) : place->scale;
}

void Node::SetLocalScale(Vec3 scale) const {
  if (place) place->scale = scale;
}

Vec3 Node::ToWorld(Vec3 point) const { return Position() + Rotation() * Times(Scale(), point); }

void Node::SetParent(const Node& parent) const {
  if (!place || place->parent == parent) return;
  // Read before the parent changes; afterwards they would be worked out from the new one.
  auto position = Position();
  auto rotation = Rotation();
  auto scale = Scale();
  place->parent = parent;
  place->scale = Over(scale, parent.Scale());
  SetRotation(rotation);
  SetPosition(position);
}
