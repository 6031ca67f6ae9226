/*
 * Decides by priorities which camera is live and moves the nodes that the cameras follow. The
 * blend is configured first, because its duration also times the cover, the gliding nodes and the
 * change of follow target that come after it. Each update then carries the container along with
 * the followed target and narrows the field of view of the standing and focus cameras.
 */
#include "battle/stage/camera_overseer.h"

#include <algorithm>
#include <cmath>

#include "base/at_end.h"
#include "base/loop.h"
#include "base/motion/moves.h"

namespace {

constexpr double MemberRadius = 15, EntranceDelay = 0.3;
constexpr Vec3 Chest{0, 8, 0};
constexpr Vec3 LargeFrom{0, 12, -26}, LargeAt{0, 9, 0};
constexpr double WideView = 40, CloserBy = 3, CloserAfter = 1.2;  // degrees and seconds
constexpr double JoltByGain = 0.8, MostJolted = 4, JoltSeconds = 0.09;

}  // namespace

CameraOverseer::CameraOverseer() {
  // Both settings are read whichever changed, so that switching one off leaves the field camera up
  // while the other is on.
  auto choose = [this](bool) {
    SetFieldCameraActive(model.EnabledCockpitView.Value() || model.EnabledStaticCamera.Value());
  };
  disposables += model.EnabledStaticCamera.Changed().Subscribe(choose);
  disposables += model.EnabledCockpitView.Changed().Subscribe(choose);
  disposables += Loop::Main().Every(Phase::Update, [this] {
    if (followed) rig.FollowAndLookAtContainer.SetPosition(followed.Position());
    ComeCloser();
  });
}

void CameraOverseer::Dispose() {
  disposables.Dispose();
  actionCamera.Stop();
  entrance.Stop();
}

/// The view draws the player in, the more slowly the longer it is shown.
void CameraOverseer::ComeCloser() {
  shownFor += Loop::Main().Delta();
  // The exponent makes the decay independent of the frame rate: after 0.09 seconds about 37% of
  // the jolt is left, in however many frames.
  jolt *= std::exp(-Loop::Main().Delta() / JoltSeconds);
  // Without a jolt this is 40 degrees at first, about 38.1 after 1.2 seconds, and it nears 37.
  double fieldOfView = WideView - CloserBy * (1 - std::exp(-shownFor / CloserAfter)) - jolt;
  for (auto& [plain, withOffset] : rig.ByType) {
    if (plain && !plain->Group) plain->FieldOfView = withOffset->FieldOfView = fieldOfView;  // a group must stay in it
  }
}

void CameraOverseer::SetFieldCameraActive(bool value) {
  // At 5 it beats the chosen camera (2) and a common action camera (4), but extra skills and the
  // entrance (6) still go above it.
  rig.FieldCamera->Priority = value ? order.StaticCamera : order.CameraInactive;
}

void CameraOverseer::ConfigureBlendCamera(double seconds) {
  blendDuration = seconds;
  cameras.ConfigureForCustomBlend({BlendStyle::EaseInOut, seconds});
}
void CameraOverseer::ConfigureCutBlendCamera() {
  blendDuration = 0;
  cameras.ConfigureForCutBlend();
}

// `Fade` leaves the priorities and `activeCameraType` as they are, so that the way back from the
// cover is a transition to the active type.
void CameraOverseer::TransitionTo(CameraTypes type) {
  if (type != CameraTypes::Fade) {
    // Choosing the same type again, after a cover or for a new offset, goes on with the slow
    // approach instead of jumping back to the wide view.
    if (type != activeCameraType) shownFor = 0;
    activeCameraType = type;
    for (auto& [plain, withOffset] : rig.ByType) {
      if (!plain) continue;
      bool isLive = &plain == &rig[type].Plain;
      plain->Priority = isLive && !offsetIsActive ? order.CameraActive : order.CameraInactive;
      withOffset->Priority = isLive && offsetIsActive ? order.CameraActive : order.CameraInactive;
    }
  }
  Cover(type == CameraTypes::Fade);
}

void CameraOverseer::Cover(bool covers) {
  auto& fade = stage.View().fade;
  double now = fade.IsActiveSelf() ? fade.Opacity() : 0, then = covers ? 1 : 0;
  // Equal opacities are not enough to leave: a fade that has just begun may still be at its start
  // value, and it has to be replaced when the opposite is asked for.
  if (now == then && !cover.IsActive()) return;
  fade.SetActive(true);
  fade.SetOpacity(now);
  auto hide = [fade, covers] { fade.SetActive(covers); };
  if (blendDuration > 0) {
    cover = FadeTo(fade, then, blendDuration).OnComplete(hide);
  } else {
    // A fade still running would write over the opacity set here.
    cover.Kill();
    fade.SetOpacity(then);
    hide();
  }
}

void CameraOverseer::SetCameraOffset(bool value) {
  // The transition gives the priority to the other camera of the pair. It also lifts a cover,
  // unless no type but `Fade` was chosen so far.
  offsetIsActive = value;
  TransitionTo(activeCameraType);
}

void CameraOverseer::Move(const Node& node, Vec3 position) {
  // An earlier glide has to end first, or two would write the position of the same node.
  Tween::KillOf(node);
  if (blendDuration <= 0) return node.SetPosition(position);
  Tween([node] { return node.Position(); }, position, blendDuration, [node](Vec3 now) { node.SetPosition(now); })
      .Ease(Ease::InOutSine)
      .Of(node);
}

// Only the sign of X changes, so each camera keeps its distance: with side -1 the focus pair goes
// from 12 and 15 to -12 and -15.
void CameraOverseer::StandAside(CameraTypes type, double side) {
  for (auto& camera : {rig[type].Plain, rig[type].WithOffset})
    camera->FollowOffset.X = std::copysign(camera->FollowOffset.X, side);
}

void CameraOverseer::SetFramingHeight(double value) {
  auto& place = rig[CameraTypes::GroupFraming].Plain->Place;
  place.SetPosition({place.Position().X, value, place.Position().Z});
}

void CameraOverseer::SetFollowTarget(const Node& target) {
  auto& container = rig.FollowAndLookAtContainer;
  Tween::KillOf(container);
  // Cleared before the glide, since the update would otherwise set the container to the old target
  // every frame. The glide aims at where the new target stands now; following begins when it is
  // over.
  followed = {};
  if (!target) return;
  auto follow = [this, target] { followed = target; };
  if (blendDuration <= 0) {
    container.SetPosition(target.Position());
    return follow();
  }
  Tween([container] { return container.Position(); }, target.Position(), blendDuration,
        [container](Vec3 now) { container.SetPosition(now); })
      .Ease(Ease::InOutSine)
      .Of(container)
      .OnComplete(follow);
}

void CameraOverseer::DetatchFollowAndLook() {
  for (auto& node : {rig.CameraFollow, rig.CameraLookAt}) node.SetParent({});
}
void CameraOverseer::ReattachFollowAndLook() {
  for (auto& node : {rig.CameraFollow, rig.CameraLookAt}) node.SetParent(rig.FollowAndLookAtContainer);
}

void CameraOverseer::AddToTargetGroup(const Node& target) {
  // The member is a child node 8 above the target, so it moves along. Nothing looks for
  // duplicates: a target added twice is in the group twice.
  rig.TargetGroup->Members.push_back({.Place = Node::Make(Chest, target), .Weight = 1, .Radius = MemberRadius});
}
void CameraOverseer::AddToTargetGroup(const std::vector<Node>& targets) {
  for (auto& target : targets) AddToTargetGroup(target);
}

// ---- Cameras with a movement of their own

Task<> CameraOverseer::TryEnableActionCamera(std::string key, bool isEnemyActor, bool isExtraSkill) {
  if (key.empty() || isEnemyActor) co_return;
  if (!co_await downloads.Await(actionCamera.Load("VC/" + key))) co_return;
  Play(actionCamera, rig.CameraStaticFollow, rig.CameraStaticLookAt,
       isExtraSkill ? order.ActionCameraExtraSkill : order.ActionCamera);
}

/// Large ones are met from further away.
void CameraOverseer::Play(ActionCamera& moving, const Node& follow, const Node& lookAt, int priority) const {
  if (!model.HasLargeScaleMecanim) return moving.Play(follow, lookAt, priority);
  moving.Play(Node::Make(LargeFrom, follow), Node::Make(LargeAt, lookAt), priority);
}
void CameraOverseer::TryDisableActionCamera() { actionCamera.Stop(); }

Task<> CameraOverseer::PrepareEntranceAnimation() {
  // Loading happens here because the playback does not load: it returns at once if the entrance is
  // not there. Stopped, the camera waits for that.
  if (co_await downloads.Await(entrance.Load(std::string(Constants::EntranceCameraKey)))) entrance.Stop();
}

Task<> CameraOverseer::PlaybackEntranceAnimation() {
  if (!entrance.IsLoaded()) co_return;
  co_await Delay(EntranceDelay);
  Play(entrance, {}, {}, order.EntranceAnimationCamera);
  co_await Delay(entrance.Length());
  entrance.Stop();
}

Task<> CameraOverseer::ApplyCameraNoise(CameraNoiseParameters parameters) {
  // The stronger jolt wins instead of adding up. A gain of 2 gives 1.6 degrees, a gain of 6 would
  // give 4.8 and is held at 4.
  jolt = std::max(jolt, std::min(parameters.AmplitudeGain * JoltByGain, MostJolted));
  if (actionCamera.IsPlaying()) co_return co_await ApplyNoise(actionCamera.View(), parameters);
  // Without an action camera all of them get the noise, so that a change of camera in the middle
  // of it does not end the shaking.
  std::vector<Task<>> all{ApplyNoise(rig.FieldCamera, parameters)};
  for (auto& [plain, withOffset] : rig.ByType) {
    if (!plain) continue;
    all.push_back(ApplyNoise(plain, parameters));
    all.push_back(ApplyNoise(withOffset, parameters));
  }
  co_await WhenAll(std::move(all));
}

Task<> CameraOverseer::ApplyNoise(std::shared_ptr<Camera> camera, CameraNoiseParameters parameters) {
  bool wobbles = parameters.NoiseType == CameraNoiseParameters::NoiseTypes::Wobble;
  camera->Noise = wobbles ? CameraRig::WobbleNoise : CameraRig::ShakeNoise;
  camera->AmplitudeGain = parameters.AmplitudeGain;
  camera->FrequencyGain = parameters.FrequencyGain;
  // The gains return to zero when the coroutine ends, also when the wait is broken off. With a
  // duration below 0.001 that is at once.
  AtEnd calm([&] { camera->AmplitudeGain = camera->FrequencyGain = 0; });
  if (parameters.Duration >= 0.001) co_await Delay(parameters.Duration);
}
