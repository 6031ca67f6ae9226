/*
 * Brings actors onto the field and shows waves, turns and the order of action. The processor
 * starts each Play; arrivals overlap, and their tasks are also kept in a list, so that
 * AwaitArrivals can wait for all of them later. The model is updated on the way, and the camera,
 * the HUD and the effects follow it.
 */
#include "battle/directors/flow_director.h"

namespace {

// Seen from the left team, for which a player's actor speaks. Any state but the two advantages
// counts as Struggle.
CharacterBattleVoiceTypes TurnVoice(TeamHealthStates state) {
  using enum CharacterBattleVoiceTypes;
  return state == TeamHealthStates::LeftAdvantage    ? Advantage
         : state == TeamHealthStates::RightAdvantage ? Disadvantage
                                                     : Struggle;
}

}  // namespace

// A skip does not pass over this event, so the master data is up to date at the end of the battle
// too.
Task<> FlowDirector::Play(one<MasterDataUpdatedEvent> event, Release) {
  model.MasterData = event->MasterData;
  co_return;
}

Task<> FlowDirector::Play(one<PawnSpawnedEvent> event, Release release) {
  release.Complete();  // all who come at the same time come together
  auto arrival = Enter(event->Pawn);
  // The same task goes to the processor and into the list, so both can wait for one arrival.
  arrivals.push_back(arrival);
  return arrival;
}

Task<> FlowDirector::AwaitArrivals() {
  // Emptied before the first wait: whoever arrives meanwhile belongs to the next call.
  auto awaited = std::exchange(arrivals, {});
  for (auto& arrival : awaited) {
    try {
      co_await OnItsOwn(arrival);
    } catch (const std::exception&) {  // the event that this arrival belongs to has told of it
      // A finished arrival has failed by itself, and the others are still awaited. If it is still
      // running, the exception came from this wait and must go on.
      if (!arrival.IsDone()) throw;
    }
  }
}

Task<> FlowDirector::Enter(one<PawnView> pawn) {
  auto actor = co_await actors.CreateActor(*pawn);
  if (!actor) co_return;
  actor->Status = pawn->Status;
  co_await UpdateTeamHealthGauge();

  bool isBoss = model.IsBoss(actor->Id);
  if (model.PrefersCockpitView()) co_await downloads.Await(cockpits.Bring(actor));  // otherwise the face may come later
  actor->ActorIcon = co_await hud.CreateActorStatusView(actor, pawn->Status);
  // A boss has the large gauge instead. In a score attack each enemy sets up that gauge, and those
  // who are no boss have their world icon as well.
  if (actor->IsEnemyActor && !isBoss) {
    actor->WorldIcon = co_await hud.CreateActorWorldStatusView(actor, pawn->Status);
  }
  hud.AddToLegend(*pawn);
  effects.AddActorRenderer(actor->Id.Value, actor->Mecanim());

  bool isScored = actor->IsEnemyActor && model.BattleType == BattleTypes::ScoreAttack;
  if (isBoss || isScored) co_await hud.InitializeBossGauge(actor, pawn->Status, isScored);
  for (auto& key : actor->Mecanim().VfxData) processor.Accompany(effects.Preload(key));
}

Task<> FlowDirector::Play(one<WaveStartedEvent> event, Release) {
  if (!event->HasBoss && model.BattleType != BattleTypes::ScoreAttack) hud.HideBossGauge();  // one has fallen before
  if (!event->HasBoss) co_return;
  std::vector<const MecanimController*> announced;
  for (auto& enemy : actors.AcquireEnemyActors()) announced.push_back(&enemy->Mecanim());
  effects.SetInvolved(std::move(announced));
  camera.SetCameraOffset(model.HasLargeScaleMecanim);
  camera.TransitionTo(CameraTypes::EnemyGroup);
  co_await ShowToItsEnd(co_await effects.TryAquireVfxHandlerOnOverlayLayer("BossLabel"));
}

Task<> FlowDirector::Play(one<TurnStartedEvent> event, Release) {
  model.Turn = std::pair(event->TurnNumber, event->TurnsCount);
  model.IsFirstTurnHappend = true;
  effects.SetInvolved({});
  camera.SetCameraOffset(model.HasLargeScaleMecanim);
  camera.TransitionTo(CameraTypes::Field);
  co_await camera.AwaitCameraTransition();
  // The first turn has no voice. From the second on, the state of the gauge chooses it, and the
  // turn's animation does not wait for it.
  if (auto first = actors.AcquireFirstPlayerActor(); first && event->TurnNumber != 1) {
    Say(first, TurnVoice(hud.GetCurrentTeamHealthGaugeState()));
  }
  co_await hud.PlaybackTurnAnimation(event->TurnNumber, event->TurnsCount);
  co_await Delay(0.5);
}

Task<> FlowDirector::Play(one<ManeuverOrderUpdatedEvent> event, Release) {
  Actors queue;
  auto add = [&](const opt<PawnId>& id) {
    if (!id) return;
    if (auto actor = actors.AcquireActor(*id)) queue.push_back(actor);
  };
  // The current pawn leads the queue and the others keep the order of the event. Ids without an
  // actor on the field are left out.
  add(event->CurrentPawnId);
  for (auto& id : event->PawnsToAct) add(id);
  return hud.UpdateActionQueue(std::move(queue));
}
