/*
 * Shows damage, healing and effects on the actor who receives them. Each Play looks up the actor
 * and ends quietly if there is none. Damage and healing then bring status and team gauge up to
 * date before their numbers appear, while a received effect decides by its own action event when
 * its text is shown. Damage flags choose font, label, recoil and camera shake. Damage holds back
 * the next event of its tick until it is over, whereas healing and effects release it earlier.
 */
#include "battle/directors/hit_director.h"

#include <fmt/core.h>

#include "base/log.h"
#include "base/text_format.h"
#include "battle/directors/conditions.h"
#include "battle/directors/event_lines.h"

namespace {

using FontTypes = CombatTextOverseer::FontTypes;
using MotionTypes = CombatTextOverseer::MotionTypes;

// How one kind of hit is written: Prefix is the first half of the label, and Font is used for the
// number or for "MISS".
struct DamageLook {
  DamageFlags Flag;
  const char* Prefix;
  FontTypes Font;
};
// The first row whose flag is set counts.
constexpr DamageLook DamageLooks[] = {{DamageFlags::Guarded, "Guard", FontTypes::Resist},
                                      {DamageFlags::Critical, "Critical", FontTypes::Critical},
                                      {DamageFlags::Effective, "", FontTypes::Weak},
                                      {DamageFlags::Ineffective, "", FontTypes::Resist},
                                      {DamageFlags::Miss, "", FontTypes::Miss}};

/// How a critical hit shakes the view, whatever the skill looks like.
constexpr CameraNoiseParameters HardBlow{.AmplitudeGain = 4, .FrequencyGain = 1.5, .Duration = 0.25};

// Flags can be combined, and the order of the table decides: a hit that is both Critical and
// Effective gets the Critical font. Without a listed flag the look is Normal with no prefix.
DamageLook LookOf(DamageFlags flags) {
  for (auto& look : DamageLooks) {
    if (Has(flags, look.Flag)) return look;
  }
  return {{}, "", FontTypes::Normal};
}

// The suffix is chosen apart from the prefix, so Critical with Effective reads "Critical Weak"
// although the font tells only of the critical hit. The blank between them stays even when one
// half is empty.
std::string LabelOf(DamageFlags flags) {
  auto suffix = Has(flags, DamageFlags::Effective) ? "Weak" : Has(flags, DamageFlags::Ineffective) ? "Resist" : "";
  return fmt::format("{} {}", LookOf(flags).Prefix, suffix);
}

// The less health is left, the higher the number: 150 of 1000 is 0.15 and gives Hit3, 400 gives
// Hit2, and exactly half still gives Hit1. A maximum of 0 counts as 1, which avoids a division by
// zero.
CharacterBattleVoiceTypes HitVoice(const StatusView& status) {
  using enum CharacterBattleVoiceTypes;
  auto left = static_cast<double>(status.CurrentHp) / static_cast<double>(std::max<i64>(status.MaxHp, 1));
  return left < 0.2 ? Hit3 : left < 0.5 ? Hit2 : Hit1;
}

}  // namespace

// The release is not used here, so the next event of the same tick waits until Perform completes
// it after this play.
Task<> HitDirector::Play(one<PawnReceivedDamageEvent> event, Release) {
  auto& pawn = *event->Pawn;
  auto actor = actors.AcquireActor(*pawn.Id);
  if (!actor) co_return;
  if (model.DebugMode) Log::Info(Describe(*event, *model.MasterData));

  Speak(actor, *event);
  // Taken from the event and not from the actor, whose status is only brought up to date further
  // down.
  bool isKnockedOut = pawn.IsDead || pawn.Status->CurrentHp < 1;
  if (isKnockedOut) SlowLastBlow(*actor);
  // Comes before Recoil, which leaves an actor in the Guarding state alone.
  if (Has(event->Flags, DamageFlags::Guarded)) {
    AddGuardingState(*actor);
    co_await AttachVfx(actor, Constants::GuardingEffectVfxKey, MecanimController::DamageBoneFollowerKey);
  }
  // Only the target on which the current skill is centred in the model reacts in the cockpit, not
  // everybody who is hit.
  if (actor == model.SkillTarget) ReactInCockpit(actor);

  UpdateStatus(*actor, pawn.Status);
  if (model.IsBoss(actor->Id)) hud.UpdateBossScoreValue(event->HpDamageAmount);
  auto gauge = UpdateTeamHealthGauge();  // it glides while they are struck, not before
  effects.PlaybackColorPunch(*actor);
  if (!Has(event->Flags, DamageFlags::Miss)) Recoil(*actor);
  if (Has(event->Flags, DamageFlags::Critical)) processor.Accompany(camera.ApplyCameraNoise(HardBlow));
  co_await ShowDamage(actor, event);
  // The event is not over before the gauge has come to rest, even if the number was gone sooner.
  co_await std::move(gauge);
}

// Only the player's side speaks. Whoever survives gives a hit voice; when somebody falls, the one
// who struck speaks instead, provided the event names a source that is on the field. Nobody is
// interrupted.
void HitDirector::Speak(const ActorPtr& actor, const PawnReceivedDamageEvent& event) {
  auto& status = *event.Pawn->Status;
  bool isKnockedOut = event.Pawn->IsDead || status.CurrentHp < 1;
  if (!isKnockedOut && !actor->IsEnemyActor) SayIfSilent(actor, HitVoice(status));
  auto source = isKnockedOut && event.SourcePawn ? actors.AcquireActor(*event.SourcePawn->Id) : nullptr;
  if (source && !source->IsEnemyActor) SayIfSilent(source, Voices::Annihilated);
}

/// Who does something, or holds the guard, is not thrown out of it.
void HitDirector::Recoil(const Actor& actor) {
  auto& body = actor.Mecanim();
  auto state = body.CurrentState();
  if (actor.Is(ActorStates::Guarding) || actor.Is(ActorStates::Freeze)) return;
  // States are told apart by parts of their names. Somebody who is already reeling is struck anew,
  // while any other motion runs on.
  if (state.contains("Idling") || state.contains("Damage")) body.SetTrigger(MecanimTriggers::DamageIn);
}

void HitDirector::SlowLastBlow(const Actor& actor) {
  auto left = actors.AcquireActors(actor.IsEnemyActor);  // still with whoever this blow has felled
  // The felled actor still counts as present, so the last of a side is a list of one that holds
  // just this actor. With two left, the blow is shown at normal speed.
  bool isLast = left.size() == 1 && left.front().get() == &actor;
  if (!isLast || *model.EnabledCockpitView || model.SlowMotionOnBattleEndWasTriggered) return;
  // Kept in the model, so that no later blow of this battle slows time again.
  model.SlowMotionOnBattleEndWasTriggered = true;
  processor.Accompany(effects.PlaybackTimeStop({.Value = 0.1, .Duration = 1.5}));
}

void HitDirector::ReactInCockpit(const ActorPtr& actor) {
  cockpits.AddActorToCockpitView(actor);
  cockpits.ShowMinimizedCockpit(actor);
  // The actor may have no cockpit even after being added to the view, so the figure is only
  // animated if there is one.
  if (actor->Cockpit) {
    actor->Cockpit->SkeletonController->SetAnimation(SkeletonController::AnimationTypes::DamageIn);
  }
  cockpits.PlaybackDamageAnimation(actor);
}

// Fires one of three texts: a miss, damage with a shield, or plain damage. Afterwards the total of
// the attacker is raised.
Task<> HitDirector::ShowDamage(ActorPtr actor, one<PawnReceivedDamageEvent> event) {
  auto position = DamagePoint(*actor);
  bool isLarge = IsSeenFromAfar(*actor);
  int size = isLarge ? 50 : 25;
  auto font = LookOf(event->Flags).Font;
  i64 damage = event->HpDamageAmount;
  int hits = 1;
  if (Has(event->Flags, DamageFlags::Miss)) {
    co_await texts.FireCombatText(position, "MISS", font, size, MotionTypes::Up);
    // A miss still reaches the total below, but adds neither damage nor a hit.
    damage = hits = 0;
  } else if (event->ShieldDamageAmount) {
    auto sprite = event->DamageType == DamageTypes::Physical ? CombatTextOverseer::SpriteTypes::PhysicalShield
                                                             : CombatTextOverseer::SpriteTypes::EnergyShield;
    co_await texts.FireShieldDamageText(position, ToUiString(damage), ToUiString(*event->ShieldDamageAmount),
                                        LabelOf(event->Flags), font, sprite, isLarge ? 2 : 1);
    // The text shows both parts separately, but the total joins them: 300 on health and 120 on the
    // shield add 420 and one hit.
    damage += *event->ShieldDamageAmount;
  } else {
    co_await texts.FireDamageText(position, ToUiString(damage), LabelOf(event->Flags), font, size);
  }
  // Damage without a source, or from one's own team, does not count towards the total.
  if (event->SourcePawn && event->SourcePawn->Team != event->Pawn->Team) {
    texts.UpdateTotalDamage(*event->SourcePawn->Id, damage, hits);
  }
}

Task<> HitDirector::Play(one<PawnReceivedHealingEvent> event, Release release) {
  auto actor = actors.AcquireActor(*event->Pawn->Id);
  if (!actor) co_return;
  if (model.DebugMode) Log::Info(Describe(*event, *model.MasterData));
  UpdateStatus(*actor, event->Pawn->Status);
  // Healing takes back score, hence the minus sign.
  if (model.IsBoss(actor->Id)) hud.UpdateBossScoreValue(-event->HealingAmount);
  co_await UpdateTeamHealthGauge();
  if (!actor->IsEnemyActor) cockpits.PlaybackHealAnimation();
  // Status and gauge are right by now, so the next event of the tick may begin while the number is
  // still rising.
  release.Complete();
  co_await texts.FireDamageText(DamagePoint(*actor), std::to_string(event->HealingAmount), "Heal", FontTypes::Heal,
                                TextSize(*actor));
}

// Releases at once, so several effects of one tick appear together. The text waits for the
// effect's action event, or comes directly when there is no effect to play.
Task<> HitDirector::Play(one<PawnReceivedVfxEvent> event, Release release) {
  release.Complete();
  auto actor = actors.AcquireActor(*event->Pawn->Id);
  if (!actor) co_return;
  auto* effect = co_await effects.TryAquireVfxHandler(std::string(event->VfxAssetId));
  if (!effect) co_return co_await ShowText(actor, event);
  (void)effect->OnActionEventReceived.Subscribe(
      [this, actor, event](const std::string&) { processor.Accompany(ShowText(actor, event)); });
  // An effect with an offset setting is placed from where the actor stands; one without it appears
  // where damage numbers do.
  bool hasItsOwnPlace = effect->Settings().Offset != VfxOffsetTypes::None;
  effects.Place(*effect, hasItsOwnPlace
                             ? VisualEffectsOverseer::AcquireYOffsetedPosition(*effect, actor->Place.Position())
                             : DamagePoint(*actor));
  // Switched on last, when the listener and the place are already set.
  effect->Owner().SetActive(true);
}

// An empty text shows nothing. A debuff sinks in the Resist font, a buff rises in the Weak font,
// and everything else rises in the normal one.
Task<> HitDirector::ShowText(ActorPtr actor, one<PawnReceivedVfxEvent> event) {
  if (event->DisplayText.empty()) co_return;
  bool isBuff = event->AuraType == AuraTypes::Buff, isDebuff = event->AuraType == AuraTypes::Debuff;
  co_await texts.FireCombatText(DamagePoint(*actor), std::string(event->DisplayText),
                                isBuff     ? FontTypes::Weak
                                : isDebuff ? FontTypes::Resist
                                           : FontTypes::Normal,
                                TextSize(*actor), isDebuff ? MotionTypes::Down : MotionTypes::Up);
}
