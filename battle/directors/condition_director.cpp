#include "battle/directors/condition_director.h"

#include <algorithm>

#include "battle/directors/conditions.h"
#include "battle/hud/actor_status_view.h"

namespace {

constexpr double ErosionSeconds = 1;

bool Sustains(const Actor& actor, SkillEffectTypes type) {
  return std::ranges::any_of(actor.AppliedAuras, [&](auto& aura) { return aura.second->SkillEffectType == type; });
}

}  // namespace

Task<> ConditionDirector::Play(one<PawnAuraAddedEvent> event, Release) {
  auto actor = actors.AcquireActor(*event->Pawn->Id);
  if (!actor || !actor->ActorIcon) co_return;
  actor->AppliedAuras[event->Aura->Id->Value] = event->Aura;
  bool controlChanged = UpdateAuraState(*actor);
  cockpits.TryUpdateStatus(actor);
  UpdateStatus(*actor, event->Pawn->Status);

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
  if (!actor || !actor->ActorIcon || !actor->AppliedAuras.erase(event->Aura->Id->Value)) co_return;
  UpdateAuraState(*actor);
  UpdateStatus(*actor, event->Pawn->Status);
  if (!actor->SustainsControlEffect) DetachVfx(*actor, Constants::ControlEffectVfxKey);
  if (!Sustains(*actor, SkillEffectTypes::Knockout)) DetachVfx(*actor, Constants::KnockoutEffectVfxKey);
  if (!Sustains(*actor, SkillEffectTypes::Conflagration)) RemoveConflagrationState(*actor, effects);
  if (!Sustains(*actor, SkillEffectTypes::Freeze)) RemoveFreezeState(*actor, effects);
}

Task<> ConditionDirector::Play(one<PawnAuraUpdatedEvent> event, Release) {
  auto actor = actors.AcquireActor(*event->PawnId);
  if (!actor) co_return;
  auto aura = actor->AppliedAuras.find(event->Aura->Id->Value);
  if (aura == actor->AppliedAuras.end()) co_return;
  auto updated = *aura->second;
  updated.Duration = event->Aura->Duration;
  aura->second = one<AuraView>(updated);
}

Task<> ConditionDirector::Play(one<PawnResourcesUpdatedEvent> event, Release) {
  auto actor = actors.AcquireActor(*event->PawnId);
  if (!actor) co_return;
  UpdateStatus(*actor, event->Status);
  cockpits.TryUpdateStatus(actor);
}

Task<> ConditionDirector::Play(one<PawnDiedEvent> event, Release release) {
  auto actor = actors.AcquireActor(*event->Pawn->Id);
  if (!actor) co_return;
  actor->IsDead = true;
  actor->Mecanim().SetTrigger(MecanimTriggers::DefeatedIn);
  if (actor->ActorIcon) actor->ActorIcon->SetToDeadState();
  if (!actor->IsEnemyActor) Say(actor, Voices::Defeated);
  audio.PlaySe(std::string(Constants::SoundEffectActorDeath)).Forget();
  release.Complete();
  co_await Delay(1);

  RemoveConflagrationState(*actor, effects);
  RemoveFreezeState(*actor, effects);
  cockpits.UpdateCockpitViewCount(actors.AcquirePlayerActors());
  cockpits.TryKillActor(actor);
  effects.PlaybackErosionOut(actor->Id.Value, ErosionSeconds);
  for (auto& [key, effect] : std::exchange(actor->AttachedVfx, {})) effect->Owner().SetActive(false);
  auto* farewell = co_await effects.TryAquireVfxHandler(std::string(Constants::FarewellVfxKey), actor->Mecanim());
  if (farewell) farewell->Owner().SetActive(true);
}
