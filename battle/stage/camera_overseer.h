#pragma once

#include <string>
#include <vector>

#include "assets/effects/vfx_handler.h"
#include "battle/core/battle_data_storage_model.h"
#include "battle/core/downloads.h"
#include "battle/stage/action_camera.h"
#include "battle/stage/camera_rig.h"
#include "battle/stage/stage.h"

/// Decides what the battle's camera shows: who acts, who is hit, a group, or all of the field.
class CameraOverseer : public Kept, public IDisposable {
 public:
  using CameraTypes = ::CameraTypes;

  CameraOverseer();
  void Dispose() override;

  // ---- Which camera, and how the view comes to it
  void ConfigureBlendCamera(double seconds);
  void ConfigureCutBlendCamera();
  void TransitionTo(CameraTypes type);
  /// Back from the cover to what was shown before it.
  void TransitionToActiveCameraType() { TransitionTo(activeCameraType); }
  Task<> AwaitCameraTransition() { return cameras.AwaitCameraTransition(); }
  /// From further away, for large models.
  void SetCameraOffset(bool value);
  bool GetCameraOffset() const { return offsetIsActive; }
  Task<> BlendToDefaultUi(CameraBlend blend = {}) { return cameras.BlendToDefaultUi(blend); }
  Task<> BlendToLoadingFade(CameraBlend blend = {}) { return cameras.BlendToLoadingFade(blend); }
  Vec3 CameraPosition() const { return cameras.Position(); }
  Turn CameraRotation() const { return cameras.Rotation(); }

  // ---- What the focus cameras see. With a blend the places glide.
  void SetFollowPosition(Vec3 position) { Move(rig.CameraFollow, position); }
  void SetLookAtPosition(Vec3 position) { Move(rig.CameraLookAt, position); }
  void SetFollowStaticPosition(Vec3 position) { Move(rig.CameraStaticFollow, position); }
  void SetLookAtStaticPosition(Vec3 position) { Move(rig.CameraStaticLookAt, position); }
  void SetFocusFollowPosition(Vec3 position) { Move(rig.CameraFocusFollow, position); }
  void SetFocusLookAtPosition(Vec3 position) { Move(rig.CameraFocusLookAt, position); }
  /// Goes along with somebody, from now on; none stops that.
  void SetFollowTarget(const Node& target);
  void DetatchFollowAndLook();
  void ReattachFollowAndLook();
  void SetCameraFocusDistance(double value) { rig[CameraTypes::Focus].Plain->FollowOffset.Z = value; }
  void SetCameraFocusYOffset(double value) { rig[CameraTypes::Focus].Plain->FollowOffset.Y = value; }
  void SetCameraTargetFocusDistance(double value) { rig[CameraTypes::TargetFocus].Plain->FollowOffset.Z = value; }
  void SetCameraTargetFocusYOffset(double value) { rig[CameraTypes::TargetFocus].Plain->FollowOffset.Y = value; }
  /// 1 stands to the right of whom it shows, -1 to the left.
  void SetCameraFocusSide(double side) { StandAside(CameraTypes::Focus, side); }
  void SetCameraTargetFocusSide(double side) { StandAside(CameraTypes::TargetFocus, side); }
  void SetFramingHeight(double value);
  void ClearTargetGroup() { rig.TargetGroup->Members.clear(); }
  void AddToTargetGroup(const Node& target);
  void AddToTargetGroup(const std::vector<Node>& targets);

  // ---- Cameras with a movement of their own
  /// The one of a skill, if it has any. Enemies have none.
  Task<> TryEnableActionCamera(std::string key, bool isEnemyActor, bool isExtraSkill);
  void TryDisableActionCamera();
  bool HasActionCamera() const { return actionCamera.IsPlaying(); }
  /// Stands where the battle's entrance begins.
  Task<> PrepareEntranceAnimation();
  Task<> PlaybackEntranceAnimation();

  /// Shakes the view, and draws it nearer for a moment.
  Task<> ApplyCameraNoise(CameraNoiseParameters parameters);

  /// What the lens adds to the picture of the world.
  void EnablePostProcessing() { stage.View().lens.SetActive(true); }
  void DisablePostProcessing() { stage.View().lens.SetActive(false); }

 private:
  void Play(ActionCamera& moving, const Node& follow, const Node& lookAt, int priority) const;
  void SetFieldCameraActive(bool value);
  void ComeCloser();
  void Move(const Node& node, Vec3 position);
  void StandAside(CameraTypes type, double side);
  void Cover(bool covers);
  static Task<> ApplyNoise(std::shared_ptr<Camera> camera, CameraNoiseParameters parameters);

  Stage& stage = Given();
  ICameraManager& cameras = Given();
  BattleDataStorageModel& model = Given();
  Downloads& downloads = Given();
  CameraRig rig{cameras.Brain()};
  LayerOrder order;
  ActionCamera actionCamera{cameras.Brain()}, entrance{cameras.Brain()};
  double blendDuration = 0, shownFor = 0, jolt = 0;
  CameraTypes activeCameraType = CameraTypes::Fade;
  bool offsetIsActive = false;
  Node followed;
  TweenSlot cover;
  CompositeDisposable disposables;
};
