/*
 * Keeps actors in step with their auras, points and deaths. The Play methods look up the actor,
 * change its stored state and then its icons and effects, and do nothing for an actor that is not
 * found. AppliedAuras is the shared record: added auras enter it, and what is left in it after a
 * removal decides which looks go. Fall serves both a death that is played and one that CatchUp
 * finds among skipped events.
 */
#include "battle/directors/condition_director.h"

#include <algorithm>

#include "battle/directors/conditions.h"
#include "battle/hud/actor_status_view.h"

namespace {

constexpr double ErosionSeconds = 1;

bool Sustains(const Actor& actor, SkillEffectTypes type) {
  return std::ranges::any_of(actor.AppliedAuras, [&](auto& aura) { return aura.second->SkillEffectType == type; });
}

/// Of whose hit points an event tells.
one<PawnView> PawnOf(const IBattleEngineEvent& event) {
  if (auto* hit = event.As<PawnReceivedDamageEvent>()) return hit->Pawn;
  if (auto* healing = event.As<PawnReceivedHealingEvent>()) return healing->Pawn;
  if (auto* died = event.As<PawnDiedEvent>()) return died->Pawn;
  return {};
}

}  // namespace

Task<> ConditionDirector::Play(one<PawnAuraAddedEvent> event, Release) {
  auto actor = actors.AcquireActor(*event->Pawn->Id);
  if (!actor || !actor->ActorIcon) co_return;
  // Stored by the aura's id, so the same aura coming again replaces its entry and does not count
  // twice.
  actor->AppliedAuras[event->Aura->Id->Value] = event->Aura;
  bool controlChanged = UpdateAuraState(*actor, event->Pawn->SustainsControlEffect);
  UpdateStatus(*actor, event->Pawn->Status);

  // A change may also mean that control came back, so the new state is asked too. A second
  // controlling aura changes nothing and brings no second effect.
  if (controlChanged && actor->SustainsControlEffect && !actor->IsDead) {
    co_await AttachVfx(actor, Constants::ControlEffectVfxKey);
  }
  auto type = event->Aura->SkillEffectType;
  if (type == SkillEffectTypes::Conflagration) AddConflagrationState(*actor, effects);
  if (type == SkillEffectTypes::Knockout && !actor->IsDead) {
    co_await AttachVfx(actor, Constants::KnockoutEffectVfxKey);
  }
  if (type == SkillEffectTypes::Freeze) AddFreezeState(*actor, effects);
}

Task<> ConditionDirector::Play(one<PawnAuraRemovedEvent> event, Release) {
  auto actor = actors.AcquireActor(*event->Pawn->Id);
  // An aura that was never stored, or is already gone, erases nothing and ends it here.
  if (!actor || !actor->ActorIcon || !actor->AppliedAuras.erase(event->Aura->Id->Value)) co_return;
  UpdateAuraState(*actor, event->Pawn->SustainsControlEffect);
  UpdateStatus(*actor, event->Pawn->Status);
  if (!actor->SustainsControlEffect) DetachVfx(*actor, Constants::ControlEffectVfxKey);
  // Looks at the auras that remain: with two knockouts, the effect stays until the second is
  // removed.
  if (!Sustains(*actor, SkillEffectTypes::Knockout)) DetachVfx(*actor, Constants::KnockoutEffectVfxKey);
  if (!Sustains(*actor, SkillEffectTypes::Conflagration)) RemoveConflagrationState(*actor, effects);
  if (!Sustains(*actor, SkillEffectTypes::Freeze)) RemoveFreezeState(*actor, effects);
}

Task<> ConditionDirector::Play(one<PawnAuraUpdatedEvent> event, Release) {
  auto actor = actors.AcquireActor(*event->PawnId);
  if (!actor) co_return;
  auto aura = actor->AppliedAuras.find(event->Aura->Id->Value);
  if (aura == actor->AppliedAuras.end()) co_return;
  // Only the duration is taken over, into a copy that replaces the stored view. Its other fields
  // stay as they were.
  auto updated = *aura->second;
  updated.Duration = event->Aura->Duration;
  aura->second = one<AuraView>(updated);
}

Task<> ConditionDirector::Play(one<PawnResourcesUpdatedEvent> event, Release) {
  auto actor = actors.AcquireActor(*event->PawnId);
  if (actor) UpdateStatus(*actor, event->Status);
  co_return;
}

Task<> ConditionDirector::Play(one<PawnDiedEvent> event, Release release) {
  auto actor = actors.AcquireActor(*event->Pawn->Id);
  if (!actor) co_return;
  auto falling = Fall(actor);
  if (!actor->IsEnemyActor) Say(actor, Voices::Defeated);
  effects.PlayOnce(std::string(Constants::SoundEffectActorDeath));
  // Completed before the fall is awaited, so the second of lying there and the dissolving come
  // after it.
  release.Complete();
  co_await std::move(falling);
}

Task<> ConditionDirector::Fall(ActorPtr actor) {
  // Set before the first wait, so that CatchUp does not let the same actor fall twice.
  actor->IsDead = true;
  actor->Mecanim().SetTrigger(MecanimTriggers::DefeatedIn);
  if (actor->ActorIcon) actor->ActorIcon->SetToDeadState();
  co_await Delay(1);

  if (model.IsBoss(actor->Id)) hud.LeaveBossGauge(*actor);
  RemoveConflagrationState(*actor, effects);
  RemoveFreezeState(*actor, effects);
  cockpits.UpdateCockpitViewCount(actors.AcquirePlayerActors());
  cockpits.TryKillActor(*actor);
  effects.PlaybackErosionOut(actor->Id.Value, ErosionSeconds);
  // The map is emptied before its effects are switched off. Their end handlers erase from that
  // map, which would otherwise upset this loop.
  for (auto& [key, effect] : std::exchange(actor->AttachedVfx, {})) effect->Owner().SetActive(false);
  auto* farewell = co_await effects.TryAquireVfxHandler(std::string(Constants::FarewellVfxKey), actor->Mecanim());
  if (farewell) farewell->Owner().SetActive(true);
}

void ConditionDirector::CatchUp(const std::vector<IBattleEngineEvent>& leftOut) {
  std::map<i64, one<PawnView>> last;
  for (auto& event : leftOut) {
    // Later events overwrite earlier ones. If a hit leaves 300 points and a healing then 500, only
    // the 500 are shown. Removed auras are played one by one, since each must leave AppliedAuras.
    if (auto pawn = PawnOf(event)) last[pawn->Id->Value] = pawn;
    if (event.As<PawnAuraRemovedEvent>()) processor.Accompany(Play(event.Hold<PawnAuraRemovedEvent>(), {}));
  }
  for (auto& [id, pawn] : last) {
    auto actor = actors.AcquireActor(*pawn->Id);
    if (!actor || actor->IsDead) continue;
    UpdateStatus(*actor, pawn->Status);
    // Points below 1 count as death too, even when the event that tells of it did not mark the
    // pawn as dead.
    if (pawn->IsDead || pawn->Status->CurrentHp < 1) processor.Accompany(Fall(actor));
  }
  // Once for all of them, after every status is up to date.
  if (!last.empty()) processor.Accompany(UpdateTeamHealthGauge());
}
