/*
 * Stages a whole skill, from the first interceptor's leap until everybody is back in place. Play
 * sorts the targets by who protects them, lets the interceptors step in, gathers all that the
 * motion needs in a SkillData and then plays the motion. During the motion, the events of damage
 * and the like are drawn from the processor's queue and run as tasks of the skill. Groups and
 * SkillData are shared by these steps, so their order matters. Clearing up follows even when a
 * step fails.
 */
#include "battle/directors/skill_director.h"

#include <algorithm>

#include "base/at_end.h"
#include "base/log.h"
#include "base/motion/moves.h"
#include "battle/core/geometry.h"
#include "battle/directors/conditions.h"
#include "battle/directors/event_lines.h"
#include "battle/hud/actor_status_view.h"

namespace {

// Status icons fade in and out in 0.3 seconds and stay for one second after the skill.
constexpr double StatusFadeSeconds = 0.3, StatusStaysSeconds = 1;
// Seconds after which a skill begins even if its user has not landed, so that a stuck jump cannot
// hold it up.
constexpr double LongestLanding = 3;
constexpr double LabelSeconds = 1.5;  // read in peace when nothing else moves

// An interceptor leaps a part of the way towards who attacks.
constexpr double GuardPart = 0.3, LeapHeight = 5, LeapSeconds = 0.3;
constexpr double TurnToDefendersSeconds = 0.2, GuardSeenSeconds = 0.25;

/// Whether there is nothing to show: some skills without a motion only carry rules of the server.
bool LeavesNoTrace(const SkillMasterView& skill, const SkillTargetGroupView& group) {
  using enum SkillTriggerTimings;
  // A motion is always worth showing, and so is a skill without a trigger timing. Only the three
  // timings below, without a motion, leave nothing to see.
  if (!group.MotionName.empty() || !skill.TriggerTiming) return false;
  auto timing = *skill.TriggerTiming;
  return timing == BattleStart || timing == WaveStart || timing == TurnStart;
}

}  // namespace

// Leaves before anything is moved if the skill, its group, its user or all of its targets are
// missing.
Task<> SkillDirector::Play(one<PawnsAreTargetedEvent> event, Release) {
  auto skill = model.FindSkill(event->SkillId);
  auto group = model.FindTargetGroup(event->SkillTargetGroupId);
  if (!skill || !group || LeavesNoTrace(*skill, *group)) co_return;
  auto actor = actors.AcquireActor(*event->TargetedBy->Id);
  auto groups = GroupTargets(event->Targets);
  Actors involved;
  for (auto& one : groups) {
    // An interceptor stands in for those who are protected, so they are not counted as involved.
    if (one.Interceptor) involved.push_back(one.Interceptor);
    else std::ranges::copy(one.Targets, std::back_inserter(involved));
  }
  if (!actor || involved.empty()) co_return;

  // The event carries the condition at this moment. It is stored first, because the loop below
  // shows the status that each actor holds.
  actor->Status = event->TargetedBy->Status;
  involved.push_back(actor);
  // The icons over the figures are meant for the free camera only. Players and bosses get none
  // when they enter, hence the check for null.
  bool isSeenAbove = !*model.EnabledStaticCamera && !*model.EnabledCockpitView;
  for (auto& one : involved) {
    if (one->Status) UpdateStatus(*one, one->Status);
    if (one->WorldIcon && isSeenAbove) one->WorldIcon->TryToFadeIn(StatusFadeSeconds);
  }

  // Whatever goes wrong on the way, everybody goes back to their place.
  auto stageSkill = [&](this auto) -> Task<> {
    // Must come before CreateSkillData: it sets the GuardPoint of each intercepted group, from
    // which the target position is calculated.
    co_await TriggerInterceptions(actor, groups);
    auto use = co_await CreateSkillData(actor, event, skill, group, groups);
    AtEnd stopTasks([&] {  // they hold what they belong to, and end with a battle that is left
      for (auto& task : std::exchange(use->Tasks, {})) task.Stop();
    });
    StartVoice(actor, *use, std::string(group->VoiceAssetId));
    if (model.DebugMode) {
      Log::Info(Describe(*event, *model.MasterData, *skill, *group, use->Vfx ? &use->Vfx->Settings() : nullptr));
    }
    cockpits.AddActorToCockpitView(actor);
    co_await AwaitLanding(actor);
    co_await PlaybackSkillMotion(actor, use, event->Tick);
    // Counts by index, because a task added during the wait could invalidate an iterator.
    for (std::size_t next = 0; next < use->Tasks.size(); ++next) co_await OnItsOwn(use->Tasks[next]);  // more may come
  };
  try {
    co_await stageSkill();
  } catch (...) {
    Log::Exception(std::current_exception(), "a skill was not shown to its end");
  }
  camera.TryDisableActionCamera();

  for (auto& one : involved) {
    if (one->WorldIcon) one->WorldIcon->TryToFadeOut(StatusStaysSeconds, StatusFadeSeconds);
  }
  // Guarding ends only now, so that it covers all hits of the skill.
  EndGuarding();
  auto returning = RestoreInterceptors(groups);
  processor.Accompany(returning);  // also after a skill that took too long and was left
  co_await OnItsOwn(returning);
}

// The place in the formation, even while the actor is leaping elsewhere. An index outside the list
// falls back to where the actor stands; a negative one becomes a huge number in the cast and is
// caught by the same check.
Vec3 SkillDirector::FieldPosition(const Actor& actor) const {
  auto place = static_cast<std::size_t>(actor.FieldPositionIndex);
  return place < model.ActorFieldPositions.size() ? model.ActorFieldPositions[place] : actor.Place.Position();
}

// Puts targets with the same interceptor into one group, in order of first appearance. If C
// protects A and B while D is alone, the groups are C with A and B, and nobody with D. Targets
// without an actor are left out, and an interceptor without an actor counts as nobody. On the way,
// the actors take over the status from the event.
SkillDirector::TargetGroups SkillDirector::GroupTargets(const std::vector<one<PawnViewAndInterceptor>>& targets) {
  TargetGroups groups;
  for (auto& target : targets) {
    auto actor = actors.AcquireActor(*target->Pawn->Id);
    if (!actor) continue;
    actor->Status = target->Pawn->Status;
    auto interceptor = target->Interceptor ? actors.AcquireActor(*target->Interceptor->Id) : nullptr;
    if (interceptor) interceptor->Status = target->Interceptor->Status;
    auto group = std::ranges::find(groups, interceptor, &TargetGroup::Interceptor);
    if (group == groups.end()) group = groups.insert(groups.end(), {interceptor});
    group->Targets.push_back(actor);
  }
  return groups;
}

// ---- Interceptors

bool SkillDirector::IsIntercepted(const TargetGroups& groups) {
  return std::ranges::any_of(groups, [](auto& group) { return group.Interceptor != nullptr; });
}

// Takes the groups by reference, since the GuardPoint written here is read later by
// CalculateTargetPosition. The leaps are gathered and awaited together, so that several
// interceptors do not wait for one another's landing.
Task<> SkillDirector::TriggerInterceptions(ActorPtr attacker, TargetGroups& groups) {
  if (!IsIntercepted(groups)) co_return;
  co_await ShowDefenders(attacker->IsEnemyActor);
  std::vector<Task<>> leaps;
  for (auto& group : groups) {
    if (!group.Interceptor) continue;
    std::vector<Vec3> places;
    // Places in the formation, so a target that is still moving does not shift the guard point.
    for (auto& target : group.Targets) places.push_back(FieldPosition(*target));
    group.GuardPoint = Between(CalculateFiniteCentroid(places), FieldPosition(*attacker), GuardPart);
    leaps.push_back(LeapTo(group.Interceptor, group.GuardPoint));
    auto& body = group.Interceptor->Mecanim();
    body.SetTrigger(MecanimTriggers::GuardingIn);
    auto flames = body.AcquireSimulatedBoostEventData();
    flames.BoneLabel = MecanimController::GuardBoosterBoneLabel;
    co_await skills.ProcessBoosterActionEvent(SharedActor(*group.Interceptor), flames);
  }
  co_await WhenAll(std::move(leaps));
  co_await Delay(GuardSeenSeconds);
}

/// Lets the camera show the defenders. Otherwise nobody would see who steps in for whom.
Task<> SkillDirector::ShowDefenders(bool arePlayers) {
  // Nobody is singled out for this view; the whole group is to be seen.
  effects.SetInvolved({});
  camera.ConfigureBlendCamera(TurnToDefendersSeconds);
  camera.TransitionTo(arePlayers ? CameraTypes::PlayerGroup : CameraTypes::EnemyGroup);
  return camera.AwaitCameraTransition();
}

// Holds its own copy of the groups, because the processor may keep it running after Play has been
// left. The fallen stay where they are.
Task<> SkillDirector::RestoreInterceptors(TargetGroups groups) {
  std::vector<Task<>> leaps;
  for (auto& group : groups) {
    if (!group.Interceptor || group.Interceptor->IsDead) continue;
    leaps.push_back(LeapTo(group.Interceptor, FieldPosition(*group.Interceptor)));
    group.Interceptor->Mecanim().SetTrigger(MecanimTriggers::GuardingEnd);
    processor.Accompany(skills.ProcessBoosterActionEvent(SharedActor(*group.Interceptor), {.VfxAssetKey = "booster"}));
  }
  co_await WhenAll(std::move(leaps));
}

Task<> SkillDirector::LeapTo(ActorPtr actor, Vec3 position) {
  // Ends an earlier movement first, or two of them would set the same position in turn.
  Tween::KillOf(actor->Place);
  co_await Jump(actor->Place.Position(), position, LeapHeight, 1, LeapSeconds, [actor](Vec3 now) {
    actor->Place.SetPosition(now);
  }).Of(actor->Place);
}

// Goes through all actors and not just the interceptors, because HitDirector also puts the
// guarding state and its effect on whoever takes a guarded hit.
void SkillDirector::EndGuarding() {
  for (auto& actor : actors.AcquireActors()) {
    RemoveGuardingState(*actor);
    DetachVfx(*actor, Constants::GuardingEffectVfxKey);
  }
}

// ---- The skill

Task<SkillUse> SkillDirector::CreateSkillData(ActorPtr actor, one<PawnsAreTargetedEvent> event,
                                              one<SkillMasterView> skill, one<SkillTargetGroupView> group,
                                              const TargetGroups& groups) {
  // Whoever is really struck: the interceptor in place of the protected. Play has made sure that
  // the list is not empty, on which front() below relies.
  Actors targets;
  for (auto& one : groups) {
    if (one.Interceptor) targets.push_back(one.Interceptor);
    else std::ranges::copy(one.Targets, std::back_inserter(targets));
  }
  auto isEnemy = [](auto& target) { return target->IsEnemyActor; };
  auto isLarge = [](auto& target) { return target->LargeScaleMecanim; };

  auto use = std::make_shared<SkillData>(SkillData{.Actor = SharedActor(*actor)});
  for (auto& target : targets) use->Targets.emplace_back(*target);
  // Stored as a callback, so that the label appears when the motion asks for it and not while the
  // skill is being prepared.
  use->ShowSkillLabel = [this, actor](const SkillData& use) { return ShowSkillLabel(actor, use); };
  // An extra skill takes precedence, and a cut-in named by the same group is then not prepared
  // here.
  if (event->ShowExtraSkillVfx && model.ShowsExtraSkillOf(actor->AssetId)) {
    use->ExtraSkillAssetId = actor->AssetId;
  } else if (!group->CutInAssetId.empty()) {  // she fills the screen
    co_await downloads.Await(cockpits.Bring(actor));
    co_await effects.TryAquireVfxAnimationHandler(group->CutInAssetId);
  }
  // Read after the wait above, which may only just have brought the cockpit.
  use->Cockpit = actor->Cockpit;
  use->Vfx = co_await effects.TryAquireVfxHandler(std::string(group->VfxAssetId));
  use->ActorTruePosition = FieldPosition(*actor);

  use->SetMotion(std::string(group->MotionName));
  if (!group->SubsequentMotionName.empty()) use->SubsequentFlowName = group->SubsequentMotionName + "SequenceFlow";
  use->JumpActionOverride = group->MotionActionOverride;
  use->CutInAssetId = group->CutInAssetId;
  use->CameraAssetId = group->CameraAssetId;

  use->Name = skill->Name;
  use->Type = static_cast<int>(skill->Type);
  use->ResourceCost = skill->ResourceCost;

  use->IsEnemyActor = actor->IsEnemyActor;
  use->IsEnemyIsTarget = std::ranges::any_of(targets, isEnemy);
  // A skill on oneself is not also friendly. Otherwise the side of the first target decides for
  // all of them.
  use->IsTargetSelf = targets.size() == 1 && targets.front() == actor;
  use->IsTargetFriendly = !use->IsTargetSelf && targets.front()->IsEnemyActor == actor->IsEnemyActor;
  use->HasLargeScaleMecanimTarget = std::ranges::any_of(targets, isLarge);
  // Comes last, as it reads the effect, the positions, the targets and the sides set above.
  use->TargetPosition = CalculateTargetPosition(*use, groups);
  co_return use;
}

// Without interceptors the general focus rule applies. With them, the first group gives a single
// point: the guard point, or the place of its first target if nobody protects it. The effect may
// ask for the centre of the field or of a group instead, or, from two targets on, for the middle
// of all their places.
Vec3 SkillDirector::CalculateTargetPosition(const SkillData& use, const TargetGroups& groups) const {
  if (!IsIntercepted(groups)) {
    return skills.CalculateFocusTarget(use.Vfx, use.ActorTruePosition, use.Targets, use.IsEnemyIsTarget);
  }
  auto& first = groups.front();
  auto single = first.Interceptor ? first.GuardPoint : FieldPosition(*first.Targets.front());
  if (!use.Vfx) return single;
  switch (use.Target()) {
    case VfxTargetTypes::FieldCenter: return field.AcquireFieldCenterPosition();
    case VfxTargetTypes::GroupCenter: return field.AcquireGroupCenterPosition(use.IsEnemyActor);
    case VfxTargetTypes::None:
    case VfxTargetTypes::Centroid: break;
    default: return single;
  }
  if (use.Targets.size() < 2) return single;
  std::vector<Vec3> places;
  for (auto& target : use.Targets) places.push_back(model.ActorFieldPositions.at(target.FieldIndex));
  return CalculateFiniteCentroid(places);
}

// The voice of an extra skill is started even if the actor is speaking. Any other voice gives way
// to one that is already playing, and an empty name means silence.
void SkillDirector::StartVoice(const ActorPtr& actor, const SkillData& use, const std::string& voice) {
  if (!use.ExtraSkillAssetId.empty()) return Say(actor, Voices::EXSkill);
  if (!actor->VoiceIsPlaying && !voice.empty()) processor.Accompany(Speak(actor, voice));
}

Task<> SkillDirector::ShowSkillLabel(ActorPtr actor, const SkillData& use) {
  // With a film over the whole screen, the small cockpit would only be in the way.
  bool takesScreen = !use.ExtraSkillAssetId.empty() || !use.CutInAssetId.empty();
  if (!takesScreen && !actor->IsEnemyActor) cockpits.ShowMinimizedCockpit(actor);
  auto type = static_cast<SkillTypes>(use.Type);
  hud.ShowSkillLabel(use.Name, use.IsEnemyActor, type, type == SkillTypes::Extra ? 0 : use.ResourceCost);
  // Without a motion nothing else takes up time, and the label would be gone before anybody has
  // read it.
  if (use.MotionName.empty()) co_await Delay(LabelSeconds);
}

// Ends at once if no jump is under way. Otherwise the jump must be over and the figure idling
// again, or three seconds must have passed.
Task<> SkillDirector::AwaitLanding(ActorPtr actor) {
  auto& body = actor->Mecanim();
  if (!body.JumpTween.IsActive()) co_return;
  double latest = Loop::Main().Time() + LongestLanding;
  co_await Until([&body, latest] {
    return Loop::Main().Time() >= latest || (!body.JumpTween.IsActive() && body.CurrentState().contains("Idling"));
  });
}

/// Ends early when the actor falls or freezes in her own skill. Frozen, she still comes back to her place.
Task<> SkillDirector::PlaybackSkillMotion(ActorPtr actor, SkillUse use, i32 tick) {
  co_await skills.TransitionToFocusCamera(use);
  StopSource stop;
  // Ends the watcher together with this function, however it is left.
  TaskOwner watching;
  // Actor and stop source are passed as parameters and not captured: the lambda is gone after this
  // statement, while its coroutine still needs them.
  watching.Start([](ActorPtr actor, StopSource stop) -> Task<> {
    co_await Until([&] { return actor->IsDead || actor->Is(ActorStates::Freeze); });
    stop.request_stop();
  }(actor, stop));
  // Each event of the motion starts the hits of one tick, counting up from the skill's own: with
  // tick 40, the first plays what belongs to 40 and the second what belongs to 41. They are not
  // awaited here, so the motion runs on; Play waits for them afterwards.
  auto motion = skills.MotionEvents(use, stop.get_token());
  while (co_await motion->Next()) use->Tasks.push_back(processor.TryProcessUntilTickChanged(tick++));
  if (actor->Is(ActorStates::Freeze)) motion->LeapBack();
}
