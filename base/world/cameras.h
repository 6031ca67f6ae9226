#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "base/disposable.h"
#include "base/motion/tween.h"
#include "base/world/node.h"

/// How one camera gives way to the next. The numbers are those of stored scene data.
enum class BlendStyle { Cut, EaseInOut, EaseIn, EaseOut, HardIn, HardOut, Linear, Custom };

struct CameraBlend {
  BlendStyle Style = BlendStyle::EaseInOut;
  double Seconds = 0.2;
  bool operator==(const CameraBlend&) const = default;
  /// How much of the next camera shows after so many seconds.
  double Weight(double seconds) const;
};

/// What a camera sees.
struct CameraPose {
  Vec3 Position;
  Turn Rotation;
  double FieldOfView = 40;  // degrees from the lower to the upper edge of a wide canvas
  bool operator==(const CameraPose&) const = default;

  /// Canvas units that one unit of the world takes at this distance from the viewer.
  double ScaleAt(double depth, Vec2 canvas) const;
  double Depth(Vec3 point) const { return (Rotation.Back() * (point - Position)).Z; }
  /// Counted from the lower left corner. None behind the camera.
  std::optional<Vec2> ToCanvas(Vec3 point, Vec2 canvas) const;
};
CameraPose Between(const CameraPose& a, const CameraPose& b, double part);

/// Those that a camera keeps in sight together.
struct CameraGroup {
  struct Member {
    Node Place;
    double Weight = 1, Radius = 0;
  };
  std::vector<Member> Members;

  Vec3 Center() const;
  /// Around the centre, with all members in it.
  double Radius() const;
};

/// How a camera sways all the time: a sum of waves.
struct CameraNoise {
  struct Wave {
    double Frequency;
    Vec3 Move, Degrees;
  };
  std::vector<Wave> Waves;
};

/// A camera that could be live. Follows and looks at what it is told; without that it stays where its node is.
struct Camera {
  Node Place = Node::Make();
  int Priority = 0;
  bool IsEnabled = true;
  double FieldOfView = 40;

  Node Follow;
  Vec3 FollowOffset;
  Node LookAt;
  /// Looks at the middle of a group, from as near as all of it can be seen.
  std::shared_ptr<const CameraGroup> Group;
  /// It stands at this part of that distance: people in a row fit a wide screen from nearer.
  double GroupDistance = 1;

  CameraNoise Noise;
  double AmplitudeGain = 0, FrequencyGain = 1;

  CameraPose Pose(double time) const;
};

/// Shows what the enabled camera with the highest priority sees, and blends to it from where the view is. Among equals
/// the live one stays.
class CameraBrain {
 public:
  CameraBrain();

  std::shared_ptr<Camera> Add(int priority = 0);
  const CameraPose& Pose() const { return shown; }
  const Camera* Live() const { return live.lock().get(); }
  /// Pushes whatever camera is live, as an explosion does.
  void Push(Vec3 strength, double seconds);

  CameraBlend Blend;

 private:
  void Update();

  std::vector<std::weak_ptr<Camera>> cameras;
  std::weak_ptr<Camera> live;
  CameraPose view, shown, from;  // `shown` is the view as it was pushed
  std::optional<double> changedAt;
  CameraBlend current;
  Vec3 pushed;
  TweenSlot push;
  CompositeDisposable frames;
};
