/*
 * Runs the screen of a battle and ties its parts together. ProcessOnCreate() builds stage and HUD
 * and makes the subscriptions, then goes through ProcessOnRestore(), which closes the curtain,
 * resets what is shown and has the controller fill the shared model. ProcessOnComplete() starts
 * the frame step and the playback, whose events the processor hands to the directors registered
 * here. Leaving gives back the game-wide state that the battle has changed.
 */
#include "app/audio_manager.h"
#include "app/background_manager.h"
#include "app/layout_manager.h"
#include "base/loop.h"
#include "base/motion/moves.h"
#include "battle/battle_controller.h"
#include "battle/battles.h"
#include "battle/core/constants.h"
#include "battle/core/downloads.h"
#include "battle/core/metronome.h"
#include "battle/directors/battle_ended_director.h"
#include "battle/directors/battle_started_director.h"
#include "battle/directors/condition_director.h"
#include "battle/directors/flow_director.h"
#include "battle/directors/hit_director.h"
#include "battle/directors/look_ahead.h"
#include "battle/directors/skill_director.h"
#include "battle/directors/skill_flow_director.h"
#include "battle/directors/tutorial_message_director.h"
#include "battle/hud/hud.h"
#include "battle/stage/cache.h"
#include "game_ui/flows/reward_service.h"
#include "game_ui/header/header.h"
#include "ui_framework/views.h"

namespace {

/// Who shows which of the server's events.
class Directors {
 public:
  // Sorts the events by what they touch: one director gets all types of a group, such as auras,
  // resources and death for conditions.
  explicit Directors(EventProcessor& processor) {
    processor.Add<MasterDataUpdatedEvent>(flow);
    processor.Add<PawnSpawnedEvent>(flow);
    processor.Add<WaveStartedEvent>(flow);
    processor.Add<TurnStartedEvent>(flow);
    processor.Add<ManeuverOrderUpdatedEvent>(flow);
    processor.Add<PawnPreparesSkillEvent>(skillFlow);
    processor.Add<PawnChargesSkillEvent>(skillFlow);
    processor.Add<PawnStoppedChargingSkillEvent>(skillFlow);
    processor.Add<PawnUsesSkillEvent>(skillFlow);
    processor.Add<PawnUsedSkillEvent>(skillFlow);
    processor.Add<PawnSkippedManeuverEvent>(skillFlow);
    processor.Add<PawnsAreTargetedEvent>(skills);
    processor.Add<PawnReceivedDamageEvent>(hits);
    processor.Add<PawnReceivedHealingEvent>(hits);
    processor.Add<PawnReceivedVfxEvent>(hits);
    processor.Add<PawnAuraAddedEvent>(conditions);
    processor.Add<PawnAuraRemovedEvent>(conditions);
    processor.Add<PawnAuraUpdatedEvent>(conditions);
    processor.Add<PawnResourcesUpdatedEvent>(conditions);
    processor.Add<PawnDiedEvent>(conditions);
    processor.Add<BattleStartedEvent>(start);
    processor.Add<BattleEndedEvent>(end);
    processor.Add<TutorialMessageEvent>(explanations);
  }

 private:
  FlowDirector& flow = Given();
  SkillFlowDirector& skillFlow = Given();
  SkillDirector& skills = Given();
  HitDirector& hits = Given();
  ConditionDirector& conditions = Given();
  BattleStartedDirector& start = Given();
  BattleEndedDirector& end = Given();
  TutorialMessageDirector& explanations = Given();
};

/// The scene of a battle: the world below, the glass above it, and the beat to which both move.
class BattleComponent : public ScreenComponent<BattleController, BattleArguments> {
 public:
  Element world, curtain, glass, overlay;
  FIELDS(world, curtain, glass, overlay)

  Use<IHeaderComponent> header;
  Use<IBackgroundManager> background;
  Use<IRewardService> rewards;
  Use<IUiLayoutManager> layout;
  Use<Metronome> metronome;
  Use<BattleDataStorageModel> model;
  Use<Downloads> downloads;
  Use<Stage> stage;
  Use<Cache> cache;
  Use<HudOverseer> hud;
  Use<ActorOverseer> actors;
  Use<CameraOverseer> camera;
  Use<CockpitOverseer> cockpits;
  Use<CombatTextOverseer> texts;
  Use<VisualEffectsOverseer> effects;
  Use<SkillMotionOverseer> skills;
  Use<EventProcessor> processor;
  // Not called in this class; making it is what ties the directors to the processor.
  Use<Directors> directors;

 protected:
  Task<bool> ProcessOnCreate(std::shared_ptr<BattleArguments> args) override {
    // An empty battle has no Result, so ProcessOnRestore() fetches a rehearsal for it.
    if (!args) args = std::make_shared<BattleArguments>();
    stage->Build(world, overlay);
    hud->Backdrop = stage->View().backdrop;
    MakeHud(glass, OwnScope());
    hud->StatusPoint = [this](const Actor& actor) { return actors->StatusPoint(actor); };
    // Subscribed here and not in ProcessOnRestore(), which can run again and would then add these
    // a second time.
    texts->OnTotalDamage.Subscribe(bindings,
                                   [this](auto& total) { hud->UpdateTotalDamage(total.Damage, total.HitCount); });
    texts->OnTotalDamageReset.Subscribe(bindings, [this] { hud->ResetTotalDamage(); });
    stage->IsScreenTaken.Changed().Subscribe(bindings, [this](bool taken) { hud->SetIntractability(!taken); });
    model->HasBegun.Changed().Subscribe(bindings, [this](bool hasBegun) { SetCurtain(!hasBegun); });
    co_return co_await ProcessOnRestore(args);
  }

  Task<bool> ProcessOnRestore(std::shared_ptr<BattleArguments> args) override {
    // Set before the first wait, so that Leave() also puts things back when the scene goes while
    // it is still loading.
    isThere = true;
    SetCurtain(true);
    co_await header->Apply({});
    background->SetActive(false);
    hud->SetHudActive(false);
    hud->SetIntractability(false);
    camera->DisablePostProcessing();
    camera->ConfigureCutBlendCamera();
    camera->TransitionTo(CameraTypes::Fade);
    if (!args->Result) co_await GetController().TakeRehearsal(*args);
    // Has to follow the rehearsal: a preset replaces the whole of *args and would wipe positions
    // set earlier. UpdateDataModel() copies them into the model next.
    args->ActorFieldPositions = Stage::FieldPositions();
    GetController().UpdateDataModel(args);
    args->HasCome = true;
    co_return true;
  }

  Task<> ProcessOnComplete() override {
    // Empties the stage before Playback(), since clearing later would take away actors that the
    // first events have brought.
    Clear();
    metronome->SetBPM(Constants::MetronomeBPM);
    frames = Loop::Main().Every(Phase::Update, [this] {
      // The beat runs on while the switch pauses the effects.
      metronome->Update(Loop::Main().Delta());
      if (!GetController().Switches.PausesEffects()) effects->Update();
      TellOfDownloads();
    });
    GetController().Playback();
    co_return;
  }

  Task<> ProcessOnSuspend() override {
    // Both stop before Clear(), so that no running event or motion works on what is being emptied.
    processor->Stop();
    skills->Stop();
    Clear();
    camera->ConfigureBlendCamera(0.2);
    Leave();
    co_return;
  }

  void OnDestroyed() override {
    Leave();
    ScreenComponent::OnDestroyed();
  }

 private:
  void Clear() {
    actors->ClearActorList();
    effects->ClearActorRenderers();
    effects->ClearFieldMaterials();
    hud->Result.Clear();
    cache->Clear();
    cockpits->Clear();
    stage->SetActive(true);
  }

  void TellOfDownloads() {
    constexpr double Noticed = 1, Long = 5;
    // Before the beginning the sign shows at once. Later a wait of 0.6 seconds shows nothing and
    // one of 1.2 does, so short downloads cause no flicker.
    bool isLoading = !*model->HasBegun || downloads->AwaitedFor() >= Noticed;
    if (!isLoading) loading.reset();
    else if (!loading) loading = layout->ShowLoading();
    // Sticks once set: after a wait of 5 seconds it stays true even if the next download has only
    // just begun, until HasBegun ends it.
    hud->IsLate = !*model->HasBegun && (*hud->IsLate || downloads->AwaitedFor() >= Long);
  }

  /// The sky through which the player came stays until the field is ready.
  void SetCurtain(bool isClosed) {
    constexpr double Seconds = 0.3;
    // Closes at once, so that the rebuilding behind it stays hidden; only opening fades.
    if (isClosed) return curtain.SetOpacity(1);
    FadeTo(curtain, 0, Seconds);
  }

  /// Takes back what the battle has changed of the game.
  void Leave() {
    if (!std::exchange(isThere, false)) return;
    // Goes first: another frame would call TellOfDownloads(), which could show the sign again
    // after it was taken down.
    frames.Dispose();
    model->BattlePlaybackSpeed = 1;  // also for whatever still holds the time, and gives it back later
    Loop::Main().TimeScale = 1;
    loading.reset();
    background->SetActive(true);
    // The exchange empties the list, so the rewards are handed on once. Battles without a quest
    // hand on none.
    if (model->QuestMaster) rewards->TellLater(std::exchange(model->ReceivedRewards, {}));
    // BattleController hears this change and lets its pause of the notifications go.
    model->EnableGameNotifications = true;  // also when it was left before its end
  }

  // True from ProcessOnRestore() until the first Leave(), so that a second one does nothing.
  bool isThere = false;
  std::shared_ptr<const void> loading;  // the sign, while something is awaited
  Disposable frames;
};

}  // namespace

// Metronome is a single one that outlasts a battle, so ProcessOnComplete() sets its beat anew.
// What is scoped is shared within one scope, where controller, processor and directors meet.
void RegisterBattle(Scope& root) {
  root.Single<Battles>();
  root.Single<Metronome>();
  root.Scoped<BattleDataStorageModel>();
  root.Scoped<EventProcessor>();
  root.Scoped<LookAhead>();
  root.Scoped<FlowDirector>();
  root.Scoped<SkillFlowDirector>();
  root.Scoped<SkillDirector>();
  root.Scoped<HitDirector>();
  root.Scoped<ConditionDirector>();
  root.Scoped<BattleStartedDirector>();
  root.Scoped<BattleEndedDirector>();
  root.Scoped<TutorialMessageDirector>();
  root.Scoped<Directors>();
  RegisterStage(root);
  RegisterHud(root);
  AddView<BattleComponent>(root, "battle/Battle.qml");
  Templates::Scene("Battle", {"GameUi/Battle"});
}
