// How those who use a skill leave their place and come back.

#include <algorithm>
#include <cmath>

#include "base/loop.h"
#include "base/motion/moves.h"
#include "base/text_format.h"
#include "battle/core/geometry.h"
#include "battle/stage/skill_motion_overseer.h"

namespace {

using ActionTypes = MecanimController::ActionTypes;
using ActionData = MecanimController::ActionData;

constexpr double CameraFollowsAfter = 0.2;
/// Beside whom she strikes, so that both can be seen.
constexpr double Aside = 9;

constexpr const char* SmokeKey = "BattleSmokeFoot";
constexpr double FirstSlide = 0.25, NextSlides = 0.2;
constexpr double FirstWaypoint = 0.5, SecondWaypoint = 0.8, FirstOffset = 20, SecondOffset = 30;

}  // namespace

// Of the incoming actions, a jump ends in the camera's turn to the targets, while a boost just
// lights flames. Other types pass through without effect.
Task<> SkillMotion::ProcessActionIn(ActionData data) {
  if (data.Type == ActionTypes::Jump) co_await ProcessJumpAction(data);
  if (data.Type == ActionTypes::Boost) co_await overseer.ProcessBoosterActionEvent(use->Actor, data);
}

Task<> SkillMotion::ProcessActionOut(ActionData data) {
  if (data.Type == ActionTypes::Boost) co_await overseer.ProcessBoosterActionEvent(use->Actor, data);
  if (data.Type != ActionTypes::Jump) co_return;
  // The way back is one interval long and is not awaited, so End() marks the skill as over while
  // she is still in the air.
  LeapBack(data.Power);
  End();
}

void SkillMotion::LeapBack(double power) {
  auto& place = use->Actor.Place;
  auto& body = use->Actor.Mecanim();
  // The camera lets go of her first, or it would follow her home. Killing the tweens of her place
  // then keeps an unfinished leap from pulling against this one.
  overseer.camera.SetFollowTarget({});
  Tween::KillOf(place);
  // The callback writes to the figure through a reference and can run after this skill is gone, so
  // it holds the figure itself.
  body.JumpTween = Jump(place.Position(), actorPosition, power, 1, overseer.metronome.Interval(),
                        [place](Vec3 now) { place.SetPosition(now); })
                       .Of(place)
                       .OnKill([&body, kept = body.Hold()] { body.JumpTween = {}; });
  StepAside(0);
}

Task<> SkillMotion::ProcessJumpAction(ActionData data) {
  // The override counts only here, when the clip asks for a jump. A value other than these two
  // leaves the plain jump.
  auto type = use->JumpActionOverride == "SlideFromLeft"    ? ActionTypes::SlideFromLeft
              : use->JumpActionOverride == "SlideFromRight" ? ActionTypes::SlideFromRight
                                                            : data.Type;
  auto& place = use->Actor.Place;
  Tween::KillOf(place);
  StepAside(WayAside());
  if (type == ActionTypes::SlideFromRight) co_return co_await ProcessSlideAction(-FirstOffset, SecondOffset);
  if (type == ActionTypes::SlideFromLeft) co_return co_await ProcessSlideAction(FirstOffset, -SecondOffset);
  // The jump runs on its own for one interval. The camera sets off 0.2 seconds into it, without
  // waiting for the landing.
  Jump(place.Position(), targetPosition, data.Power, 1, overseer.metronome.Interval(), [place](Vec3 now) {
    place.SetPosition(now);
  }).Of(place);
  co_await Delay(CameraFollowsAfter);
  co_await overseer.TransitionToTargetFocusCamera(use);
}

Task<> SkillMotion::ProcessSlideAction(double firstOffset, double secondOffset) {
  auto& body = use->Actor.Mecanim();
  // The offsets have opposite signs, so she zigzags. From the left she is 20 to one side at half
  // the way, then 30 to the other side at 0.8 of it, and then goes straight to the target. The
  // three moves take 0.25 + 0.2 + 0.2 = 0.65 seconds.
  auto first = CalculatePerpendicularPoint(actorPosition, targetPosition, FirstWaypoint, firstOffset);
  auto second = CalculatePerpendicularPoint(actorPosition, targetPosition, SecondWaypoint, secondOffset);
  auto smoke = [&](Vec3 where) { overseer.Accompany(overseer.effects.TryTriggerVfxAt(SmokeKey, where)); };
  co_await overseer.camera.AwaitCameraTransition();
  smoke(actorPosition);
  co_await MoveActor(first, FirstSlide);
  body.TrySimulateBoostEvent();
  smoke(first);
  // The step's clip is named after the current one: "AttackIn" would give "Attack_Step_1". A name
  // without "In" stays as it is and triggers the same motion again.
  auto step = use->MotionName;
  ReplaceAll(step, "In", "_Step_1");
  body.SetTrigger(step);
  co_await MoveActor(second, NextSlides);
  body.TrySimulateBoostEvent();
  smoke(second);
  co_await MoveActor(targetPosition, NextSlides);
  // Unlike after a jump, the camera's turn is not awaited here but left with the use's other
  // tasks.
  use->Tasks.push_back(overseer.TransitionToTargetFocusCamera(use));
}

Task<> SkillMotion::MoveActor(Vec3 to, double seconds) {
  auto place = use->Actor.Place;
  co_await Tween([place] { return place.Position(); }, to, seconds, [place](Vec3 now) { place.SetPosition(now); })
      .Of(place);
}

/// How far she must stand to the side of her landing, so that she hides nobody. Among several there is room. Who comes
/// from the side lands on that side, and has further to go.
double SkillMotion::WayAside() const {
  // Her picture ends up 9 to the lower X side of the one target, wherever she lands. With a
  // landing at 4 and the target at 10 this gives 9 + 4 - 10 = 3, and 4 - 3 = 1 is 9 away from 10.
  if (use->Targets.size() == 1) return Aside + targetPosition.X - use->Targets.front().Place.Position().X;
  bool hides = std::ranges::any_of(
      use->Targets, [&](auto& target) { return std::abs(target.Place.Position().X - targetPosition.X) < Aside; });
  return hides ? Aside : 0;
}

/// Moves only her picture aside. Her place, at which others aim, stays on its way.
void SkillMotion::StepAside(double way) {
  auto place = use->Actor.Place, plane = overseer.stage.World().PlaceOf(use->Actor.Figure->Instance);
  // It starts from the present offset, so a step that begins during another does not jump. Each
  // frame adds the offset to the place as it is then, which lets the picture go along with a leap.
  // A way of 0 brings it back.
  double now = plane.Position().X - place.Position().X;
  Tween(now, -way, overseer.metronome.Interval(), [place, plane](double aside) {
    plane.SetPosition(place.Position() + Vec3{aside, 0, 0});
  }).Of(plane);
}

Task<> SkillMotionOverseer::ProcessBoosterActionEvent(SharedActor actor, ActionData data) {
  if (data.VfxAssetKey.empty()) co_return;
  for (auto& bone : actor.Mecanim().TryGetBoneFollowers(MecanimController::BoosterBoneFollowerKey)) {
    // The label has to occur somewhere in the bone's name, so one label can light several flames.
    // An empty label fits each bone.
    if (bone.find(data.BoneLabel) == std::string::npos) continue;
    auto* flame = co_await effects.TryAquireVfxHandler(data.VfxAssetKey, actor.Mecanim(), bone);
    if (!flame) co_return;
    flame->Owner().SetRotation({0, 0, -90});
    flame->Owner().SetActive(true);
  }
}
