/*
 * Stages the moments around a skill rather than its motion. Each handler looks up its actors by
 * the ids in the event and ends early when one it needs is not found. Two pairs belong together:
 * charging attaches an effect that the stop detaches by the same key, and the start of a skill
 * turns on the recording of total damage that its end turns off.
 */
#include "battle/directors/skill_flow_director.h"

#include <fmt/core.h>

#include "base/log.h"
#include "battle/core/geometry.h"

Task<> SkillFlowDirector::Play(one<PawnPreparesSkillEvent> event, Release release) {
  // Completed before the effect is awaited, so whoever waits on the release is not held up until
  // the effect ends.
  release.Complete();
  auto skill = model.FindSkill(event->SkillId);
  if (!skill) {
    Log::Warning(fmt::format("Skill master data not found for skill id {}", event->SkillId->Value));
    co_return;
  }
  auto actor = actors.AcquireActor(*event->Pawn->Id);
  if (!actor) co_return;
  auto key = skill->Type == SkillTypes::Passive ? Constants::PassiveSkillVfxKey : Constants::ActiveSkillVfxKey;
  co_await effects.TryTriggerVfxAt(std::string(key), actor->Place.Position() + Vec3{0, 15, 0});
}

Task<> SkillFlowDirector::Play(one<PawnChargesSkillEvent> event, Release) {
  auto actor = actors.AcquireActor(*event->Pawn->Id);
  auto skill = model.FindSkill(event->SkillId);
  if (!actor || !skill) co_return;
  UpdateStatus(*actor, event->Pawn->Status);
  co_await FocusOn(*actor);
  hud.ShowSkillLabel(std::string(skill->Name), actor->IsEnemyActor, skill->Type, PointsOf(*skill));
  co_await AttachVfx(actor, Constants::ChargingEffectVfxKey, MecanimController::DamageBoneFollowerKey);
  co_await Delay(1);
}

Task<> SkillFlowDirector::Play(one<PawnStoppedChargingSkillEvent> event, Release) {
  auto actor = actors.AcquireActor(*event->Pawn->Id);
  if (!actor) co_return;
  UpdateStatus(*actor, event->Pawn->Status);
  DetachVfx(*actor, Constants::ChargingEffectVfxKey);
}

Task<> SkillFlowDirector::Play(one<PawnUsesSkillEvent> event, Release) {
  // Cleared before the early returns below, so a target from the skill before never lingers. It is
  // set again only when an enemy aims at a player's actor.
  model.SkillTarget = nullptr;
  texts.ResetTotalDamageSource();
  texts.RecordTotalDamage(true);
  auto user = actors.AcquireActor(*event->Pawn->Id), target = actors.AcquireActor(*event->TargetPawnId);
  // Skills of the player's side stop here, so the sound for extra skills below belongs to enemies
  // alone.
  if (!user || !target || !user->IsEnemyActor) co_return;
  if (!target->IsEnemyActor) model.SkillTarget = target;
  if (model.FindSkill(event->SkillId)->Type == SkillTypes::Extra) {
    audio.PlaySe(std::string(Constants::SoundEffectExGaugeUse)).Forget();
  }
}

Task<> SkillFlowDirector::Play(one<PawnUsedSkillEvent>, Release) {
  texts.RecordTotalDamage(false);
  co_return;
}

Task<> SkillFlowDirector::Play(one<PawnSkippedManeuverEvent> event, Release) {
  auto actor = actors.AcquireActor(*event->PawnId);
  if (!actor) co_return;
  // Offset and distance are set before the focus, so that the move to the actor already uses them.
  camera.SetCameraTargetFocusYOffset(CalculateFocusCameraYOffset(DamagePoint(*actor).Y));
  camera.SetCameraTargetFocusDistance(-actor->CameraFocusDistance);
  co_await FocusOn(*actor);
  co_await texts.FireCombatText(DamagePoint(*actor), "待機", CombatTextOverseer::FontTypes::Normal, TextSize(*actor),
                                CombatTextOverseer::MotionTypes::Up);
  if (!actor->IsEnemyActor) SayIfSilent(actor, Voices::ActionSkip);
  co_await Delay(1);
}
