/*
 * Plays one use of a skill on the actor's figure and hands its hits to the caller one at a time.
 * The first call of Next starts the motion on a beat; from then on events of the clip and of the
 * effects call Hit and End, and Next waits for either. Longer work is passed to the overseer or
 * added to the skill's tasks, so that Next can go on reporting. When the motion is over, Next
 * calls Leave and returns false.
 */
#include "battle/stage/listen_alone.h"
#include "battle/stage/skill_motion_overseer.h"

namespace {

constexpr double LongestMotion = 10;
/// Just short of what the skill aims at.
constexpr double Landing = 0.9;

// Only the single emitter of the settings counts. With custom emitters alone, the end of the
// body's clip still ends the motion.
bool ThrowsThings(const SkillData& use) { return use.Vfx && use.Vfx->Settings().ProjectileEmitter; }

}  // namespace

std::shared_ptr<SkillMotion> SkillMotionOverseer::MotionEvents(SkillUse use, StopToken stop) {
  return MakeKept<SkillMotion>(*this, std::move(use), std::move(stop));
}

// The deadline covers clips that never report their end. It is set by the first Next, so this must
// not be asked before.
bool SkillMotion::IsOver() const { return isOver || stop.stop_requested() || overseer.downloads.Clock() >= latest; }

Task<bool> SkillMotion::Next() {
  if (!hasStarted) {
    hasStarted = true;
    latest = overseer.downloads.Clock() + LongestMotion;
    co_await Start();
  }
  co_await Until([this] { return hits > 0 || IsOver(); });
  if (IsOver()) {
    Leave();
    co_return false;
  }
  --hits;
  co_return true;
}

Task<> SkillMotion::Start() {
  auto hit = [this, kept = Hold()] { Hit(); };
  auto end = [this, kept = Hold()] { End(); };
  auto& body = use->Actor.Mecanim();
  // Leave keeps the listener for the leap back, so one from the figure's last skill may still be
  // attached. It is removed here before it can answer to the new clip.
  body.OnPlaybackActionOutEvent = {};
  body.OnPlaybackSkillVfxEvent = {};
  body.OnEndSequenceEvent = {};

  actorPosition = use->ActorTruePosition;
  if (use->MotionName.empty()) {
    co_await overseer.metronome.AwaitForMetronomeBeat();
    // Without a clip no event would call for the effect, so it is started here. As a task it lets
    // Start return, and Next can report hits while it still plays. An extra skill is shown in full
    // before the effect.
    auto play = [](SkillMotionOverseer& overseer, SkillUse use, StopToken stop, auto hit, auto end) -> Task<> {
      if (!use->ExtraSkillAssetId.empty()) co_await overseer.ProcessExtraSkillVfxEvent(use, stop);
      co_await overseer.ProcessSkillVfxEvent(use, hit, end);
    };
    use->Tasks.push_back(play(overseer, use, stop, hit, end));
  } else {
    // With the actor at X = 0 and the aim at X = 100, she lands at 90.
    targetPosition = Between(actorPosition, use->TargetPosition, Landing);
    // Listeners and flags must be in place before the trigger starts the clip, or its first events
    // would go unheard.
    Listen();
    body.ResetBoolValues();
    body.SetBool(use->SubsequentFlowName.empty() ? use->MotionFlowName : use->SubsequentFlowName, true);
    co_await overseer.metronome.AwaitForMetronomeBeat();
    body.SetManualSequence(!use->JumpActionOverride.empty());
    body.SetTrigger(use->MotionName, 1 / overseer.metronome.Interval());
  }
  if (use->Cockpit) use->Cockpit->SkeletonController->SetAnimation(SkeletonController::AnimationTypes::SequenceIn);
}

void SkillMotion::Listen() {
  auto& body = use->Actor.Mecanim();
  auto self = Hold();
  // The listeners hold this object through self, so it lives on while they are attached, even if
  // the caller lets go of it.
  auto hit = [this, self] { Hit(); };
  // With shots the skill lasts until the last one has struck, else until the body is done.
  auto endOfShots = [this, self] {
    if (ThrowsThings(*use)) End();
  };
  auto endOfBody = [this, self](auto&) {
    if (!ThrowsThings(*use)) End();
  };
  ListenAlone(body.OnPlaybackActionInEvent, [this, self](auto& data) { overseer.Accompany(ProcessActionIn(data)); });
  ListenAlone(body.OnPlaybackActionOutEvent, [this, self](auto& data) { overseer.Accompany(ProcessActionOut(data)); });
  // Both interludes answer to the same event, so an extra skill takes precedence over a cut-in.
  if (!use->ExtraSkillAssetId.empty()) {
    ListenAlone(body.OnPlaybackExtraSkillVfxEvent,
                [this, self] { overseer.Accompany(overseer.ProcessExtraSkillVfxEvent(use, stop)); });
  } else if (!use->CutInAssetId.empty()) {
    ListenAlone(body.OnPlaybackExtraSkillVfxEvent,
                [this, self] { overseer.Accompany(overseer.ProcessCutInSkillVfxEvent(use, stop)); });
  }
  // This one needs no self of its own, since hit and endOfShots already hold it.
  ListenAlone(body.OnPlaybackSkillVfxEvent,
              [this, hit, endOfShots] { overseer.Accompany(overseer.ProcessSkillVfxEvent(use, hit, endOfShots)); });
  ListenAlone(body.OnPlaybackVfxEvent,
              [this, self](auto& data) { overseer.Accompany(overseer.ProcessBoneVfxEvent(use, data)); });
  ListenAlone(body.OnEndSequenceEvent, endOfBody);
}

/// Stops listening to the figure's clip, but for the leap back that may still come. On that way she hides nobody whom
/// she has struck.
void SkillMotion::Leave() {
  std::vector<const MecanimController*> struck;
  for (auto& target : use->Targets) struck.push_back(&target.Mecanim());
  overseer.effects.SetInvolved(std::move(struck));
  auto& body = use->Actor.Mecanim();
  // Removing these listeners also gives up their hold on this object.
  for (auto* event : {&body.OnStartEvent, &body.OnEndEvent, &body.OnEndSequenceEvent}) *event = {};
  for (auto* event : {&body.OnPlaybackSkillVfxEvent, &body.OnPlaybackExtraSkillVfxEvent}) *event = {};
}
