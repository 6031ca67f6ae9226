#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "api/records/enumerations.h"
#include "base/fields.h"
#include "base/motion/particles.h"
#include "base/motion/pose.h"
#include "base/motion/timeline.h"
#include "base/task.h"

// clang-format off
ENUMERATION(AnchorTypes, None, Top, TopLeft, TopRight, Bottom, BottomLeft, BottomRight, Right, Left)
ENUMERATION(VfxTargetTypes, None, Centroid, GroupCenter, FieldCenter, FrontLine, BackLine)
ENUMERATION(VfxOffsetTypes, None, Ground, Overhead)
enum class DeviationAxisArea { XY, XZ };
// clang-format on

/// How an effect throws things: so many volleys, each from all points to all targets in turn.
struct ProjectilePlan {
  std::string projectilePrefab, impactPrefab, initiationPrefab;  // keys of effects; the last two may be empty
  Range durationMinMax = 1, delayMinMax, curveRadiusMinMax, curveDegreeMinMax;
  double deviationRadius = 0;
  int loopCount = 1;
  double delayBetweenLoops = 0;
  bool lookAtTarget = false;
  DeviationAxisArea DeviationAxis{};
  FIELDS(projectilePrefab, impactPrefab, initiationPrefab, durationMinMax, delayMinMax, curveRadiusMinMax,
         curveDegreeMinMax, deviationRadius, loopCount, delayBetweenLoops, lookAtTarget, DeviationAxis)
};

/// What the file of an effect says of it beside its pictures. Other effects are named by their keys.
struct VfxSettings {
  std::string AudioClip;
  std::string afterEffectPrefab, AreaVfxPrefab;
  Color flashLightColor{8, 6.3, 0, 1}, flashShadowColor{0.7, 0.7, 0.7, 1}, darkFlashLightColor{0, 0, 0, 1};
  std::optional<ProjectilePlan> ProjectileEmitter;
  struct CustomProjectileEmitter {
    std::string BoneAttachementName;  // of the caster
    ProjectilePlan ProjectileEmitter;
    FIELDS(BoneAttachementName, ProjectileEmitter)
  };
  std::vector<CustomProjectileEmitter> CustomProjectileEmitters;
  std::vector<std::string> AttachementSlots;  // bones on which the game hangs a figure

  // Where the game places it.
  AnchorTypes Anchor{};
  VfxTargetTypes Target{};
  VfxOffsetTypes Offset{};
  /// For beams: how far they may miss.
  std::optional<double> LineSegment;
  FIELDS(AudioClip, afterEffectPrefab, AreaVfxPrefab, flashLightColor, flashShadowColor, darkFlashLightColor,
         ProjectileEmitter, CustomProjectileEmitters, AttachementSlots, Anchor, Target, Offset, LineSegment)
};

/// An effect as its file describes it. standin/art/EFFECTS.md tells more.
struct VfxFile {
  VfxSettings Settings;
  std::vector<EmitterPlan> Emitters;
  std::optional<Timeline> Clip;
  std::optional<FigurePlan> Pictures;  // that the clip moves
};
using VfxFilePtr = std::shared_ptr<const VfxFile>;

/// The effect, or nothing and a line in the log when its file is missing or damaged.
Task<VfxFilePtr> LoadVfx(std::string key);
