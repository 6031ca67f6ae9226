/*
 * Lines up two groups of figures and lets the first of one group use a skill on the other. Update
 * drives metronome and effects and, while no work is running, turns the flags set from outside
 * into one task, a skill before a reload. LoadMecanims fills both groups and registers their
 * renderers; ProcessSkillUse builds the skill's data and shows a hit for each event of the motion.
 * The count in processing keeps skills and reloads apart, since both work on the same figures.
 */
#include "battle/stage/playground/skill_playground.h"

#include <algorithm>

#include "base/counted.h"
#include "base/log.h"
#include "base/loop.h"

namespace {

// Players count from 0 and enemies from here, so the ids stay apart for up to ten players.
constexpr i64 FirstEnemyRenderer = 10;

}  // namespace

Task<> SkillPlayground::Start() {
  model.IsPlayground = true;
  // Must be set before LoadMecanims, because Create takes the places from the model.
  model.ActorFieldPositions = Stage::FieldPositions();
  frames += Loop::Main().Every(Phase::Update, [this] { Update(); });
  // Flags that are set during loading stay set and wait until the count is back at zero.
  ++processing;
  co_await WhenAll(LoadMecanims(), LoadField());
  camera.ConfigureCutBlendCamera();
  ResetCamera();
  --processing;
}

void SkillPlayground::Dispose() {
  // Stops the frames first, so that Update starts no new work, then the running tasks, and only
  // then dismisses the figures they use.
  frames.Dispose();
  tasks.StopAll();
  Clear();
}

void SkillPlayground::Update() {
  if (metronome.BPM() != Constants::MetronomeBPM) metronome.SetBPM(Constants::MetronomeBPM);
  metronome.Update(Loop::Main().Delta());
  effects.Update();
  if (processing > 0) return;
  if (triggerPlayerSkill || triggerEnemySkill) {
    // If both flags are set, the enemies' skill runs and the players' is dropped. A reload asked
    // for as well stays set for a later frame.
    bool isEnemyActor = triggerEnemySkill;
    triggerPlayerSkill = triggerEnemySkill = false;
    Process(ProcessSkillUse(isEnemyActor));
  } else if (std::exchange(reloadMecanims, false)) {
    Process(LoadMecanims());
  }
}

void SkillPlayground::Process(Task<> work) {
  // Playground and work are parameters, not captures: the closure is gone after this statement,
  // but parameters live on in the coroutine's frame.
  tasks.Start([](SkillPlayground& self, Task<> work) -> Task<> {
    Counted busy(self.processing);
    co_await std::move(work);
  }(*this, std::move(work)));
}

Task<> SkillPlayground::LoadField() {
  co_await field.LoadField(settings.fieldJson);
  // The materials of a replaced field point to views that are destroyed, so the effects must get
  // the present ones.
  effects.ClearFieldMaterials();
  for (auto& material : field.AcquireFieldMaterials()) effects.AddFieldMaterial(material);
  // A new field has new views, so the legend's switch has to be applied to them again.
  field.SetActive(isFieldShown);
}

void SkillPlayground::ToggleLegend() { field.SetActive(isFieldShown = !isFieldShown); }

// ---- Who is there

void SkillPlayground::Clear() {
  // Counts ids as LoadMecanims does, one for each entry even without a figure. If the second of
  // three players has none, 0 and 2 were registered and 0 to 2 are removed.
  for (auto* mechas : {&playerMechas, &enemyMechas}) {
    i64 id = mechas == &enemyMechas ? FirstEnemyRenderer : 0;
    for (auto& mecha : std::exchange(*mechas, {})) {
      effects.RemoveActorRenderer(id++);
      if (mecha.Figure) stage.Dismiss(*mecha.Figure);
    }
  }
}

Task<> SkillPlayground::LoadMecanims() {
  Clear();
  auto isLarge = [](auto& actor) { return actor.Scale > Constants::LargeMecanimScale; };
  model.HasLargeScaleMecanim = std::ranges::any_of(players, isLarge) || std::ranges::any_of(enemies, isLarge);
  playerMechas = co_await Create(players, "_B");
  enemyMechas = co_await Create(enemies, "_F");
  for (i64 id = 0; auto& mecha : playerMechas) {
    if (mecha.Figure) effects.AddActorRenderer(id, *mecha.Figure->MecanimController);
    ++id;
  }
  for (i64 id = FirstEnemyRenderer; auto& mecha : enemyMechas) {
    if (mecha.Figure) effects.AddActorRenderer(id, *mecha.Figure->MecanimController);
    ++id;
  }
}

Task<SkillPlayground::Mechas> SkillPlayground::Create(std::vector<ActorData> actors, std::string suffix) {
  Mechas made;
  auto& slots = model.ActorFieldPositions;
  for (auto& actor : actors) {
    // The entry is made before the figure is asked for and stays if none comes, so entries keep
    // the order and number of the actors.
    auto& mecha = made.emplace_back(TargetData{.ActorData = actor});
    if (actor.AssetKey.empty()) continue;
    mecha.Figure = co_await figures.RequestBattleMecanim(actor.AssetKey + suffix, stage.World().Owner(), false);
    if (!mecha.Figure) continue;
    auto slot = static_cast<std::size_t>(actor.PositionIndex);
    // A position without a slot stands at the origin. So does a negative one, as -1 becomes a huge
    // unsigned number.
    mecha.Place = Node::Make(slot < slots.size() ? slots[slot] : Vec3{});
    stage.Stand(mecha.Figure->Instance, mecha.Place, Stage::ScaleOf(actor.Scale), Stage::OnTheField);
    mecha.Figure->Instance.SetActive(true);
  }
  co_return made;
}

// ---- What they do

Task<> SkillPlayground::ProcessSkillUse(bool isEnemyActor) {
  auto& own = isEnemyActor ? enemyMechas : playerMechas;
  auto& others = isEnemyActor ? playerMechas : enemyMechas;
  Mechas targets;
  std::ranges::copy_if(others, std::back_inserter(targets), [](auto& mecha) { return mecha.Figure != nullptr; });
  // Only the first of the group can act; if she has no figure, nobody steps in for her.
  if (own.empty() || !own.front().Figure || targets.empty()) {
    Log::Warning("a skill needs somebody who uses it, and a target");
    co_return;
  }

  // The cockpit is kept between skills and fetched only for another id. An empty id leaves the
  // last one in place.
  if (!settings.cockpitAssetId.empty() && cockpitId != settings.cockpitAssetId) {
    cockpit = co_await figures.RequestCockpitSkeleton(settings.cockpitAssetId, stage.View().minimizedCockpit, false);
    cockpitId = settings.cockpitAssetId;
  }
  auto use = co_await CreateSkillData(own.front(), targets, isEnemyActor);
  co_await skills.TransitionToFocusCamera(use);

  auto motion = skills.MotionEvents(use);
  bool hasHit = false;
  while (co_await motion->Next()) {
    hasHit = true;
    ShowHit(use);
  }
  // A motion without events still gets one hit, after it has ended.
  if (!hasHit) ShowHit(use);
  camera.TryDisableActionCamera();
  for (auto& task : std::exchange(use->Tasks, {})) std::move(task).Forget();  // nobody waits for them here
}

void SkillPlayground::ShowHit(const SkillUse& use) {
  OnHit(use);
  // Nobody waits for these effects, so the loop can go on to the motion's next event.
  for (auto& target : use->Targets)
    effects.TryTriggerVfxAt(settings.eventVfxAssetKey, target.Place.Position()).Forget();
}

Task<SkillUse> SkillPlayground::CreateSkillData(const TargetData& actor, const Mechas& targets, bool isEnemyActor) {
  auto shared = [](const TargetData& mecha) {
    return SharedActor(mecha.Figure, mecha.Place, mecha.ActorData.PositionIndex, Constants::CameraFocusDistance);
  };
  auto isLarge = [](auto& mecha) { return mecha.ActorData.Scale > Constants::LargeMecanimScale; };
  auto use = std::make_shared<SkillData>(SkillData{.Actor = shared(actor)});
  for (auto& target : targets) use->Targets.push_back(shared(target));
  use->ActorTruePosition = actor.Place.Position();
  use->HasLargeScaleMecanimTarget = std::ranges::any_of(targets, isLarge);
  use->IsEnemyActor = isEnemyActor;
  use->IsEnemyIsTarget = !isEnemyActor;

  use->SetMotion(settings.motionName);
  if (!settings.subsequentMotionName.empty()) use->SubsequentFlowName = settings.subsequentMotionName + "SequenceFlow";
  use->JumpActionOverride = settings.jumpActionOverride;
  use->ExtraSkillAssetId = settings.extraSkillAssetKey;
  use->CameraAssetId = settings.cameraAssetKey;
  use->CutInAssetId = settings.cutInAssetKey;
  use->Cockpit = cockpit;
  // Taking the closure by value copies it into the coroutine's frame, so the captured pointer
  // doesn't depend on the original closure. The small cockpit shows only when there is neither a
  // cut-in nor an extra skill.
  use->ShowSkillLabel = [this](this auto, const SkillData& use) -> Task<> {
    if (use.CutInAssetId.empty() && use.ExtraSkillAssetId.empty()) cockpits.ShowMinimizedCockpit(cockpit);
    co_return;
  };
  use->Vfx = co_await effects.TryAquireVfxHandler(settings.vfxAssetKey);
  // Comes last because it needs the effect, the actor's place, the targets and their side, all set
  // above.
  use->TargetPosition =
      skills.CalculateFocusTarget(use->Vfx, use->ActorTruePosition, use->Targets, use->IsEnemyIsTarget);
  co_return use;
}
