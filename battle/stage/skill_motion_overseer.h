#pragma once

#include <memory>
#include <string>
#include <vector>

#include "battle/core/metronome.h"
#include "battle/stage/cockpit_overseer.h"
#include "battle/stage/field_overseer.h"
#include "battle/stage/skill_data.h"

class SkillMotion;

/// Stages skills: moves who acts to the beat, plays the effects, turns the camera, and tells each hit.
///
///   co_await skills.TransitionToFocusCamera(use);
///   auto motion = skills.MotionEvents(use, stop);
///   while (co_await motion->Next()) ShowWhatTheServerSaysOfThisHit();
class SkillMotionOverseer : public Kept, public IDisposable {
 public:
  void Dispose() override { Stop(); }
  /// Leaves all skills where they are.
  void Stop() { tasks.StopAll(); }

  /// Begins when its first hit is asked for.
  std::shared_ptr<SkillMotion> MotionEvents(SkillUse use, StopToken stop = {});
  /// Shows who acts. Ends when the camera has arrived.
  Task<> TransitionToFocusCamera(SkillUse use);

  /// At what a skill with this effect aims.
  Vec3 CalculateFocusTarget(const VfxHandler* effect, Vec3 actorPosition, const std::vector<SharedActor>& targets,
                            bool isEnemyIsTarget) const;
  /// Where its shots strike.
  std::vector<Vec3> CalculateTargetsPositions(const VfxHandler* effect, const std::vector<SharedActor>& targets,
                                              bool isEnemyIsTarget) const;
  /// How the camera shows them.
  static CameraTypes AcquireTargetFocusCameraType(const SkillData& use);
  /// Lights the flames of whoever leaps or guards.
  Task<> ProcessBoosterActionEvent(SharedActor actor, MecanimController::ActionData data);

 private:
  friend SkillMotion;
  using Callback = std::function<void()>;
  /// For what a figure's clip calls, and nobody waits for.
  void Accompany(AnyTask work) { tasks.Start(std::move(work)); }

  // ---- Cameras and places (skill_cameras.cpp)
  Task<> TransitionToTargetFocusCamera(SkillUse use);
  std::optional<Vec3> TryAcquireVfxPosition(const VfxHandler& effect, const std::vector<Vec3>& positions,
                                            bool isEnemyIsTarget) const;
  Vec3 AcquireMecanimDamagePoint(const SharedActor& actor) const;
  opt<double> HeightBand(const SharedActor& actor) const;
  Vec3 FieldPosition(const SharedActor& actor) const;

  // ---- Effects and shots (skill_effects.cpp)
  Task<> ProcessSkillVfxEvent(SkillUse use, Callback hit, Callback end);
  Task<> ProcessSegment(VfxHandler& effect, std::vector<Vec3> emissionPoints, Vec3 target);
  Task<> ProcessAreaVfx(std::string key, SkillUse use);
  Task<> ProcessProjectileEmission(ProjectileEmitter& emitter, std::vector<Vec3> targets,
                                   std::vector<Vec3> emissionPoints, SkillUse use, Callback hit, Callback end);
  Task<> ProcessBoneVfxEvent(SkillUse use, MecanimController::VisualEffectData data);

  // ---- What takes the screen for a moment (skill_interludes.cpp)
  Task<> ProcessExtraSkillVfxEvent(SkillUse use, StopToken stop);
  Task<> PlayExtraSkill(SpineMecanimPtr figure, std::string name, StopToken stop);
  Task<> ProcessCutInSkillVfxEvent(SkillUse use, StopToken stop);

  Stage& stage = Given();
  VisualEffectsOverseer& effects = Given();
  CameraOverseer& camera = Given();
  FieldOverseer& field = Given();
  CockpitOverseer& cockpits = Given();
  BattleDataStorageModel& model = Given();
  Metronome& metronome = Given();
  Downloads& downloads = Given();
  ISpineAssetProvider& figures = Given();
  TaskOwner tasks;
};

/// One skill in motion.
class SkillMotion : public Kept {
 public:
  SkillMotion(SkillMotionOverseer& overseer, SkillUse use, StopToken stop)
      : overseer(overseer), kept(overseer.Hold()), use(std::move(use)), stop(std::move(stop)) {}

  /// True for each hit, false at the end. It ends after ten seconds in any case.
  Task<bool> Next();
  /// Brings her back to her place.
  void LeapBack(double power = 0);

 private:
  Task<> Start();
  void Listen();
  void Hit() { ++hits; }
  void End() { isOver = true; }
  bool IsOver() const;
  void Leave();

  // Leaps and slides (skill_moves.cpp)
  Task<> ProcessActionIn(MecanimController::ActionData data);
  Task<> ProcessActionOut(MecanimController::ActionData data);
  Task<> ProcessJumpAction(MecanimController::ActionData data);
  Task<> ProcessSlideAction(double firstOffset, double secondOffset);
  Task<> MoveActor(Vec3 to, double seconds);
  double WayAside() const;
  void StepAside(double way);

  SkillMotionOverseer& overseer;
  std::shared_ptr<const void> kept;
  SkillUse use;
  StopToken stop;
  bool hasStarted = false, isOver = false;
  int hits = 0;
  double latest = 0;
  Vec3 actorPosition, targetPosition;
};
