/*
 * Chooses a camera each frame and works out the view it gives. The brain's update runs in the
 * layout phase: it picks among the enabled cameras by priority, asks the chosen one for its pose
 * and blends from the last view while a change is under way. A push is laid over the result at the
 * very end. A pose can then map points of the world to the canvas.
 */
#include "base/world/cameras.h"

#include <algorithm>
#include <numbers>

#include "base/loop.h"
#include "base/motion/moves.h"

namespace {

constexpr double Degree = std::numbers::pi / 180;
constexpr double Nearest = 0.01;  // what is nearer to the camera can't be seen

double HalfHeight(double fieldOfView) { return std::tan(fieldOfView / 2 * Degree); }

}  // namespace

double CameraBlend::Weight(double seconds) const {
  // The part of the new view, from 0 to 1. Blends without a duration are over at once, which also
  // avoids dividing by zero. Halfway, EaseIn gives 0.25, EaseOut 0.75 and HardIn 0.125.
  double t = Style == BlendStyle::Cut || Seconds <= 0 ? 1 : std::clamp(seconds / Seconds, 0.0, 1.0);
  switch (Style) {
    case BlendStyle::Cut:
    case BlendStyle::Linear: return t;
    case BlendStyle::EaseIn: return t * t;
    case BlendStyle::EaseOut: return 1 - (1 - t) * (1 - t);
    case BlendStyle::HardIn: return t * t * t;
    case BlendStyle::HardOut: return 1 - std::pow(1 - t, 3);
    default: return t * t * (3 - 2 * t);
  }
}

/// Whoever stands at the edge of the usual canvas is seen on narrower ones, too, which show more above and below.
double CameraPose::ScaleAt(double depth, Vec2 canvas) const {
  constexpr double HeightOfUsual = 9.0 / 16;
  // Canvas units for one unit of the world at that depth. A canvas of 1600 by 1200 counts as 900
  // high, so with a field of view of 90 degrees it is 450 at depth 1 and 225 at depth 2.
  return std::min(canvas.Y, canvas.X * HeightOfUsual) / 2 / HalfHeight(FieldOfView) / depth;
}

std::optional<Vec2> CameraPose::ToCanvas(Vec3 point, Vec2 canvas) const {
  auto seen = Rotation.Back() * (point - Position);
  // This also refuses points behind the camera and keeps the division by depth away from zero.
  if (seen.Z < Nearest) return {};
  return canvas * 0.5 + Vec2{seen.X, seen.Y} * ScaleAt(seen.Z, canvas);
}

CameraPose Between(const CameraPose& a, const CameraPose& b, double part) {
  return {Between(a.Position, b.Position, part), Between(a.Rotation, b.Rotation, part),
          Between(a.FieldOfView, b.FieldOfView, part)};
}

Vec3 CameraGroup::Center() const {
  Vec3 sum;
  double weight = 0;
  for (auto& member : Members) sum = sum + member.Place.Position() * member.Weight, weight += member.Weight;
  return weight > 0 ? sum * (1 / weight) : Vec3{};
}

// Weights don't matter here: a member with weight 0 doesn't move the center, but still widens the
// circle.
double CameraGroup::Radius() const {
  double radius = 0;
  for (auto center = Center(); auto& member : Members)
    radius = std::max(radius, (member.Place.Position() - center).Length() + member.Radius);
  return radius;
}

CameraPose Camera::Pose(double time) const {
  CameraPose pose{Follow ? Follow.Position() + FollowOffset : Place.Position(), Place.Rotation(), FieldOfView};
  bool hasGroup = Group && !Group->Members.empty();
  if (hasGroup || LookAt) {
    auto target = hasGroup ? Group->Center() : LookAt.Position();
    // From the very point it looks at there is no direction, so the rotation stays as it was.
    if (target != pose.Position) pose.Rotation = Turn::Towards(target - pose.Position);
    // At this distance a sphere around the group just touches the edges of the view. A radius of 2
    // with 60 degrees gives 2 / 0.5 = 4, times `GroupDistance`. The camera's own place then only
    // decides from which side it looks.
    double distance = hasGroup ? Group->Radius() / std::sin(FieldOfView / 2 * Degree) * GroupDistance : 0;
    if (distance > 0) pose.Position = target - pose.Rotation * Vec3{0, 0, distance};
  }
  if (AmplitudeGain == 0) return pose;
  Vec3 move, degrees;
  for (auto& wave : Noise.Waves) {
    double now = std::sin(time * FrequencyGain * wave.Frequency * 2 * std::numbers::pi) * AmplitudeGain;
    move = move + wave.Move * now;
    degrees = degrees + wave.Degrees * now;
  }
  // The shift follows the camera's axes as they are before the wobble turns them, so it comes
  // before the next line.
  pose.Position = pose.Position + pose.Rotation * move;
  pose.Rotation = pose.Rotation * Turn::Of(degrees);
  return pose;
}

CameraBrain::CameraBrain() {
  frames += Loop::Main().Every(Phase::Layout, [this] { Update(); });
}

// The brain doesn't keep the camera alive. Whoever adds it must hold the pointer, or the next
// update drops it.
std::shared_ptr<Camera> CameraBrain::Add(int priority) {
  auto camera = std::make_shared<Camera>();
  camera->Priority = priority;
  cameras.push_back(camera);
  return camera;
}

void CameraBrain::Push(Vec3 strength, double seconds) {
  // The reset keeps a shake that is cut short from leaving the view displaced.
  push = Shake(strength, seconds, [this](Vec3 now) { pushed = now; }).OnKill([this] { pushed = {}; });
}

void CameraBrain::Update() {
  std::erase_if(cameras, [](auto& camera) { return camera.expired(); });
  auto before = live.lock();
  // The live camera is the one to beat, and only a higher priority does so; with equal ones the
  // view doesn't jump to and fro.
  auto best = before && before->IsEnabled ? before : nullptr;
  for (auto& one : cameras) {
    auto camera = one.lock();
    if (camera->IsEnabled && (!best || camera->Priority > best->Priority)) best = camera;
  }
  if (!best) return;
  double now = Loop::Main().Time();
  if (best != before) {
    // The very first view has nothing to blend from.
    current = changedAt ? Blend : CameraBlend{BlendStyle::Cut, 0};
    // `view` may itself be halfway through a blend, so a change in the middle goes on smoothly
    // from there. It never contains the push, which is added to `shown` alone.
    from = view;
    changedAt = now;
    live = best;
  }
  auto target = best->Pose(now);
  double weight = current.Weight(now - *changedAt);
  view = shown = weight < 1 ? Between(from, target, weight) : target;
  shown.Position = shown.Position + shown.Rotation * pushed;
}
