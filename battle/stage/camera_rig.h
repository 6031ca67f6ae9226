#pragma once

#include <array>
#include <memory>
#include <vector>

#include "base/world/cameras.h"

/// What the battle's camera shows. `Fade` covers all.
enum class CameraTypes { Fade, Focus, TargetFocus, Field, PlayerGroup, EnemyGroup, GroupFraming };

/// The priorities that decide which camera is live.
struct LayerOrder {
  int CameraActive = 2, CameraInactive = -1;
  int ActionCamera = 4, StaticCamera = 5, ActionCameraExtraSkill = 6, EntranceAnimationCamera = 6;
};

/// The cameras around a battlefield, and the nodes that they follow and look at.
struct CameraRig {
  struct Pair {
    std::shared_ptr<Camera> Plain;
    std::shared_ptr<Camera> WithOffset;  // stands further away, for large models
  };

  explicit CameraRig(CameraBrain& brain);

  std::array<Pair, 7> ByType;  // none to fade
  Pair& operator[](CameraTypes type) { return ByType[static_cast<std::size_t>(type)]; }
  std::shared_ptr<Camera> FieldCamera;  // stands still, for players who like it calm

  /// Carries the two nodes below along with whom the camera follows.
  Node FollowAndLookAtContainer = Node::Make();
  Node CameraFollow = Node::Make({}, FollowAndLookAtContainer), CameraLookAt = Node::Make({}, FollowAndLookAtContainer);
  Node CameraStaticFollow = Node::Make(), CameraStaticLookAt = Node::Make();
  Node CameraFocusFollow = Node::Make(), CameraFocusLookAt = Node::Make();
  std::shared_ptr<CameraGroup> TargetGroup = std::make_shared<CameraGroup>();

  /// The unrest of an explosion, and that of a ground that gives way.
  static const CameraNoise ShakeNoise, WobbleNoise;
};
