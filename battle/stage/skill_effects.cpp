// The effects of a skill: blows, beams, shots, and what falls on a place.

#include "battle/core/geometry.h"
#include "battle/stage/listen_alone.h"
#include "battle/stage/skill_motion_overseer.h"

namespace {

/// Marks events of a clip that bring no effect.
constexpr std::string_view NoEffect = "SpineEvent";

}  // namespace

// Plays the skill's main effect and reports through hit and end. An effect with emitters reports
// from its shots, any other from its own action and end events. Without an effect, end is called
// at once and hit never.
Task<> SkillMotionOverseer::ProcessSkillVfxEvent(SkillUse use, Callback hit, Callback end) {
  auto* effect = use->Vfx ? co_await effects.TryAquireVfxHandler(use->Vfx->Key()) : nullptr;
  if (!effect) {
    if (use->IsTargetFriendly) co_await TransitionToTargetFocusCamera(use);
    co_return end();
  }
  auto item = effect->Owner();
  auto& body = use->Actor.Mecanim();
  auto origin = stage.BoneOf(body, MecanimController::SkillActionPointBoneFollowerKey);
  // The origin falls back from the skill's action bone to the damage bone, and from there to the
  // actor's place, so there is a point to start from even on a figure with neither bone.
  if (!origin) origin = AcquireMecanimDamagePoint(use->Actor);
  effects.Place(*effect, VisualEffectsOverseer::AcquireYOffsetedPosition(*effect, *origin), 1, use->IsEnemyActor);
  auto emissionPoints = stage.BonesOf(body, use->BoneTag);
  if (emissionPoints.empty()) emissionPoints = {*origin};
  item.SetActive(true);

  auto& settings = effect->Settings();
  // Beams aim only at the first target, which is why the skill needs one at least.
  if (settings.LineSegment)
    co_await ProcessSegment(*effect, emissionPoints, AcquireMecanimDamagePoint(use->Targets.front()));
  // Runs as one of the skill's tasks, so the shots below don't wait for this effect to load, yet
  // the skill isn't over before it is started.
  if (!settings.AreaVfxPrefab.empty()) use->Tasks.push_back(ProcessAreaVfx(settings.AreaVfxPrefab, use));

  auto emitters = item.GetAll<ProjectileEmitter>();
  if (!emitters.empty()) {
    auto targets = CalculateTargetsPositions(effect, use->Targets, use->IsEnemyIsTarget);
    std::vector<Task<>> emissions;
    if (settings.ProjectileEmitter) {
      emissions.push_back(ProcessProjectileEmission(*emitters.front(), targets, emissionPoints, use, hit, end));
    } else {
      // The index pairs emitters with entries of the settings, so CustomProjectileEmitters must
      // hold an entry for each emitter of the effect, in the same order. An entry whose bone isn't
      // found shoots from the common emission points.
      for (std::size_t i = 0; i < emitters.size(); ++i) {
        auto points = stage.BonesOf(body, settings.CustomProjectileEmitters[i].BoneAttachementName);
        if (points.empty()) points = emissionPoints;
        emissions.push_back(ProcessProjectileEmission(*emitters[i], targets, points, use, hit, end));
      }
    }
    // The effect is hidden only after all shots and the camera are done. This branch returns here,
    // so the listeners below are attached only to effects without emitters.
    co_await WhenAll(std::move(emissions));
    co_return item.SetActive(false);
  }

  ListenAlone(effect->OnActionEventReceived, [this, kept = Hold(), use, hit](const std::string& afterEffect) {
    hit();
    if (afterEffect.empty()) return;
    for (auto& target : use->Targets) {
      // A coroutine lambda's captures live in the lambda, which is gone at the end of this round,
      // while its parameters live in the coroutine. So everything is passed as a parameter.
      auto play = [](VisualEffectsOverseer& effects, std::string key, Vec3 at) -> Task<> {
        co_await effects.TryTriggerVfxAt(std::move(key), at);
      };
      use->Tasks.push_back(play(effects, afterEffect, target.Place.Position()));
    }
  });
  ListenAlone(effect->OnEndEventReceived, [item, end] {
    item.SetActive(false);
    end();
  });
  // The camera is awaited only after both listeners are attached; otherwise a hit during its move
  // would be missed.
  co_await TransitionToTargetFocusCamera(use);
}

/// One beam from each point, of which every one may miss a little.
Task<> SkillMotionOverseer::ProcessSegment(VfxHandler& effect, std::vector<Vec3> emissionPoints, Vec3 target) {
  // The deviation is worked out anew for each beam, so several beams at one target end at
  // different points around it.
  auto aim = [target, radius = effect.Settings().LineSegment.value_or(0)](VfxHandler& effect, Vec3 from) {
    auto* beam = effect.Owner().Get<LineSegmentHandler>();
    beam->Origin = from;
    beam->Target = ProjectileEmitter::TryToApplyDeviation(target, radius, DeviationAxisArea::XY);
  };
  effects.LetFly(*effect.Owner().Get<LineSegmentHandler>());
  aim(effect, emissionPoints.front());
  // The effect handed in serves the first point, and each further point needs a handler of its
  // own: three points take two more. One that can't be had, or has no beam, is skipped and the
  // others still fly.
  for (std::size_t i = 1; i < emissionPoints.size(); ++i) {
    auto* next = co_await effects.TryAquireVfxHandler(effect.Key());
    if (!next || !next->Owner().Get<LineSegmentHandler>()) continue;
    effects.LetFly(*next->Owner().Get<LineSegmentHandler>());
    aim(*next, emissionPoints[i]);
    next->Owner().SetActive(true);
  }
}

/// Plays an effect once for all targets, at a place among them.
Task<> SkillMotionOverseer::ProcessAreaVfx(std::string key, SkillUse use) {
  auto* effect = co_await effects.TryAquireVfxHandler(std::move(key));
  if (!effect) co_return;
  std::vector<Vec3> places;
  for (auto& target : use->Targets) places.push_back(target.Place.Position());
  // Effects for rows, or without a kind of target, have no common place and land at the centroid
  // of where the targets stand now.
  auto place = TryAcquireVfxPosition(*effect, places, use->IsEnemyIsTarget).value_or(CalculateFiniteCentroid(places));
  effects.Place(*effect, VisualEffectsOverseer::AcquireYOffsetedPosition(*effect, place));
  effect->Owner().SetActive(true);
}

/// However many shots there are, the first that strikes is the hit and the last one the end.
Task<> SkillMotionOverseer::ProcessProjectileEmission(ProjectileEmitter& emitter, std::vector<Vec3> targets,
                                                      std::vector<Vec3> emissionPoints, SkillUse use, Callback hit,
                                                      Callback end) {
  effects.LetFly(emitter);
  emitter.Targets = std::move(targets);
  emitter.EmittionPoints = std::move(emissionPoints);
  ListenAlone(emitter.OnImpactEventReceived, [&emitter, hit] {
    // Clearing the event destroys this very listener together with the hit it captured, so the
    // callback is copied first and called from the copy. The last impact below does the same with
    // end.
    auto tell = hit;
    emitter.OnImpactEventReceived = {};
    tell();
  });
  ListenAlone(emitter.OnLastImpactEventReceived, [&emitter, end] {
    auto tell = end;
    emitter.OnLastImpactEventReceived = {};
    tell();
  });
  // Shots leave while the camera is still moving, and the emission is over only when both are.
  co_await WhenAll(emitter.Fire(), TransitionToTargetFocusCamera(use));
}

Task<> SkillMotionOverseer::ProcessBoneVfxEvent(SkillUse use, MecanimController::VisualEffectData data) {
  if (data.VfxAssetKey.empty() || data.VfxAssetKey == NoEffect) co_return;
  auto& body = use->Actor.Mecanim();
  // Without bone names the effect plays once at the actor's place, and the loop below has nothing
  // to do. With names the effects are triggered one after another, and a name that yields a
  // negative bone is passed over.
  if (data.BoneNames.empty()) co_await effects.TryTriggerVfxAt(data.VfxAssetKey, use->Actor.Place.Position());
  for (auto& name : data.BoneNames) {
    int bone = name.empty() ? FigurePlan::Nothing : body.File()->Plan.FindBone(name);
    if (bone < 0) continue;
    co_await effects.TryTriggerVfxAt(data.VfxAssetKey, stage.PointOf(body, body.Skeleton().Of(bone)(0, 0)));
  }
}
