#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "assets/effects/vfx_handler.h"
#include "battle/core/actor.h"

/// Somebody on the field, as a skill's motion sees her.
struct SharedActor {
  SpineMecanimPtr Figure;
  Node Place;
  int FieldIndex = 0;
  double CameraFocusDistance = 50;

  SharedActor(SpineMecanimPtr figure, Node place, int fieldIndex, double cameraFocusDistance)
      : Figure(std::move(figure)),
        Place(std::move(place)),
        FieldIndex(fieldIndex),
        CameraFocusDistance(cameraFocusDistance) {}
  explicit SharedActor(const Actor& actor)
      : SharedActor(actor.MecanimReference, actor.Place, actor.FieldPositionIndex, actor.CameraFocusDistance) {}
  ::MecanimController& Mecanim() const { return *Figure->MecanimController; }
};

/// One use of a skill, as whoever starts it describes it.
struct SkillData;
using SkillUse = std::shared_ptr<SkillData>;
struct SkillData {
  SharedActor Actor;
  std::vector<SharedActor> Targets;  // one at least
  /// What must be over before the skill is. All parts of the motion add to it, and whoever started it waits for it.
  std::vector<Task<>> Tasks;
  std::function<Task<>(const SkillData&)> ShowSkillLabel;

  /// At what the skill aims, and where the camera looks.
  Vec3 TargetPosition;
  Vec3 ActorTruePosition;  // her place, wherever she is just now
  SpineMecanimPtr Cockpit;
  VfxHandler* Vfx = nullptr;  // the skill's effect; the motion plays others like it

  std::string MotionName;          // the trigger; skills without a motion have none
  std::string MotionFlowName;      // the flag that leads the motion on
  std::string SubsequentFlowName;  // that of a motion that follows
  std::string JumpActionOverride;  // "SlideFromLeft" or "SlideFromRight" in place of a jump
  std::string BoneTag;             // the bones that shots leave from
  std::string ExtraSkillAssetId, CutInAssetId, CameraAssetId;

  // For its label
  std::string Name;
  int Type = 0, ResourceCost = 0;

  bool IsEnemyActor = false, IsEnemyIsTarget = false, IsTargetSelf = false, IsTargetFriendly = false;
  bool HasLargeScaleMecanimTarget = false;

  VfxTargetTypes Target() const { return Vfx ? Vfx->Settings().Target : VfxTargetTypes::None; }
  /// The trigger and the flag of a motion, by the name that the server knows: "Default" is the plain one.
  void SetMotion(const std::string& name);
};
