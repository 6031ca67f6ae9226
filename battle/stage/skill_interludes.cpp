// What takes the screen in the middle of a skill.

#include <algorithm>

#include "base/at_end.h"
#include "base/log.h"
#include "base/loop.h"
#include "battle/stage/listen_alone.h"
#include "battle/stage/skill_motion_overseer.h"
#include "battle/stage/time_override.h"
#include "engine/templates.h"

namespace {

constexpr double FastestExtraSkill = 1.5, LongestInterlude = 8;
constexpr double CutInSize = 2.3;     // beside the panel that the face is made for
constexpr double CutInCanvas = 1080;  // units high; she stands behind its lower edge

/// While this lasts, somebody stands still where she is, and so does her face on the panel.
class Frozen {
 public:
  // The parameter hides the member and is empty once it has been moved from, so the place is
  // reached through this->use.
  explicit Frozen(SkillUse use) : use(std::move(use)) {
    Set(0);
    Tween::PauseOf(this->use->Actor.Place);
  }
  Frozen(const Frozen&) = delete;
  // Runs on whatever way the block is left. The speed returns to 1, not to an earlier value, so
  // nobody else should set it meanwhile.
  ~Frozen() {
    Set(1);
    Tween::ResumeOf(use->Actor.Place);
  }

 private:
  void Set(double speed) const {
    use->Actor.Mecanim().AnimatorSpeed = speed;
    if (use->Cockpit) use->Cockpit->SkeletonController->AnimationSpeed = speed;
  }
  SkillUse use;
};

/// The HUD is out of reach meanwhile.
struct ScreenTaken {
  explicit ScreenTaken(Stage& stage) : stage(stage) { stage.IsScreenTaken = true; }
  ScreenTaken(const ScreenTaken&) = delete;
  ~ScreenTaken() { stage.IsScreenTaken = false; }
  Stage& stage;
};

/// Waits until a clip is over. One that never tells its end is given up after `LongestInterlude`.
Task<> Over(const std::shared_ptr<bool>& isOver, StopToken stop) {
  double latest = Loop::Main().Time() + LongestInterlude;
  co_await Until([=] { return *isOver || stop.stop_requested() || Loop::Main().Time() >= latest; });
}

}  // namespace

// With the cockpit view enabled, only the face on the panel plays its animation. Otherwise the
// face is attached to the cut-in, enlarged and shown with it, until the clip is over or the skill
// is stopped.
Task<> SkillMotionOverseer::ProcessCutInSkillVfxEvent(SkillUse use, StopToken stop) {
  auto* cutIn = co_await effects.TryAquireVfxAnimationHandler(use->CutInAssetId);
  if (!cutIn) co_return;
  cockpits.ForceHideMinimizedCockpit();
  bool isInView = model.EnabledCockpitView.Value();
  if (use->Cockpit) {
    if (!isInView) {
      use->Cockpit->SkeletonController->SetAlpha(1);
      cutIn->Attach(use->Cockpit->Instance, 0);
      use->Cockpit->Instance.SetScale({CutInSize, CutInSize});
    }
    use->Cockpit->SkeletonController->SetAnimation(SkeletonController::AnimationTypes::SequenceIn);
  }
  if (isInView) co_return;

  auto shown = cutIn->Owner();
  // Shifts the cut-in by half the difference between its canvas and the overlay: at a height of
  // 1200 units that is (1080 - 1200) / 2 = -60, at 1080 nothing.
  shown.SetOffset({0, (CutInCanvas - stage.Overlay().Size().Y) / 2});
  AtEnd hide([&] { shown.SetActive(false); });
  // The flag is shared with the listener, so an end event that comes after the wait was given up
  // still writes to a live value.
  auto isOver = std::make_shared<bool>(false);
  ListenAlone(cutIn->OnEndEventReceived, [isOver] { *isOver = true; });
  // The speed is the inverse of the interval between beats: an interval of 0.5 plays the clip
  // twice as fast.
  cutIn->SetAnimatorSpeed(1 / metronome.Interval());
  shown.SetActive(true);
  co_await Over(isOver, stop);
}

Task<> SkillMotionOverseer::ProcessExtraSkillVfxEvent(SkillUse use, StopToken stop) {
  {
    // Begins before the download, so the actor stands still while the figure loads. The enclosing
    // block ends it before the label and the action camera take over.
    Frozen frozen(use);
    SpineMecanimPtr figure;
    try {
      figure = co_await downloads.Await(
          figures.RequestBattleExtraSkillMecanim(use->ExtraSkillAssetId, stage.Overlay(), false));
    } catch (const Error& missing) {
      // A missing figure costs only the interlude; label and camera still follow.
      Log::Warning(missing.what());
    }
    if (figure) {
      model.ExtraSkillWasShown(use->ExtraSkillAssetId);
      ScreenTaken taken(stage);
      // Playback at double speed is slowed to 1.5 here and half speed is raised to 1.
      TimeOverride speed(model, std::clamp(model.BattlePlaybackSpeed.Value(), 1.0, FastestExtraSkill));
      co_await PlayExtraSkill(std::move(figure), use->Name, stop);
      // Drops the listener, so the same clip can't call for the interlude again.
      use->Actor.Mecanim().OnPlaybackExtraSkillVfxEvent = {};
    }
  }
  if (use->ShowSkillLabel) use->Tasks.push_back(use->ShowSkillLabel(*use));
  co_await camera.TryEnableActionCamera(use->CameraAssetId, use->IsEnemyActor, true);
}

/// Between two fades she has the whole screen.
Task<> SkillMotionOverseer::PlayExtraSkill(SpineMecanimPtr figure, std::string name, StopToken stop) {
  camera.TransitionTo(CameraTypes::Fade);
  co_await camera.AwaitCameraTransition();
  auto screen = Templates::MakeFile("battle/stage/ExtraSkill.qml", stage.Overlay(), true);
  // Runs on every exit, also when an error is thrown, so post-processing can't stay disabled. On
  // the normal way it comes after the closing fade, which covers the removal of the screen.
  AtEnd leave([&] {
    screen.Destroy();
    camera.EnablePostProcessing();
  });
  camera.DisablePostProcessing();
  screen.Set("scenery", figure->MecanimController->File()->Scenery);
  screen.Set("name", name);
  auto isOver = std::make_shared<bool>(false);
  ListenAlone(figure->MecanimController->OnEndEvent, [isOver](auto&) { *isOver = true; });
  figure->Instance.SetParent(screen.Find("place"));
  figure->Instance.SetActive(true);
  // Not awaited, so the wait for the clip's end begins while the picture is still fading in.
  camera.TransitionToActiveCameraType();
  co_await Over(isOver, stop);
  screen.Set("leaving", true);
  camera.TransitionTo(CameraTypes::Fade);
  co_await camera.AwaitCameraTransition();
  camera.TransitionToActiveCameraType();
}
