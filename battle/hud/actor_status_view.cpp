/*
 * Keeps one row of display data for a fighter and reports each change through a callback. The
 * setters go through `Update`, which changes the row first and calls back afterwards, so the
 * listener reads the new state. The constructor uses the same path and therefore calls back before
 * its owner holds the finished view. Engaging works just for views in the HUD, fading just for
 * those in the world.
 */
#include "battle/hud/actor_status_view.h"

#include "assets/keys.h"
#include "battle/core/actor.h"
#include "battle/core/constants.h"

// The order is the priority: death hides an emergency, and an emergency hides a control effect.
ActorFrames FrameOf(const Actor& actor) {
  if (actor.IsDead) return ActorFrames::Dead;
  if (actor.Is(ActorStates::Emergency)) return ActorFrames::Emergency;
  return actor.Is(ActorStates::ControlEffect) ? ActorFrames::ControlEffect : ActorFrames::Normal;
}

ActorStatusView::ActorStatusView(const Actor& actor, const StatusView& status, bool isInWorld, Changed changed)
    : isInWorld(isInWorld), changed(std::move(changed)) {
  // A view in the world starts unseen and waits for `TryToFadeIn`.
  row = {.Id = actor.Id.Value,
         .Picture = AcquireCharacterSquareIllustAssetKey(actor.AssetId),
         .Attribute = AcquireAttributeTextureKey(actor.Attribute),
         .IsEnemy = actor.IsEnemyActor,
         .IsHpSecret = actor.IsHpSecret,
         .Frame = FrameOf(actor),
         .IsShown = !isInWorld};
  UpdateStatus(status);
  UpdateAuraState(actor.SumUpAuras());
}

void ActorStatusView::UpdateStatus(const StatusView& status) {
  // Both comparisons need the old row, so they must run before `Update` overwrites it.
  bool gainsPoints = status.CurrentAp > row.Ap || status.CurrentPp > row.Pp;
  // Rings once, when the gauge becomes full: 90 to 100 of 100 does, 100 to 100 does not. It takes
  // precedence over the sound for points.
  bool fillsGauge = !IsFull() && status.MaxEp > 0 && status.CurrentEp >= status.MaxEp;
  auto sound = fillsGauge    ? Constants::SoundEffectEXGaugeFull
               : gainsPoints ? Constants::SoundEffectPointRestoration
                             : std::string_view();
  auto update = [&](Row& row) {
    row.Hp = status.CurrentHp;
    row.MaxHp = status.MaxHp;
    row.Ap = status.CurrentAp;
    row.MaxAp = status.MaxAp;
    row.Pp = status.CurrentPp;
    row.MaxPp = status.MaxPp;
    row.Ep = status.CurrentEp;
    row.MaxEp = status.MaxEp;
    // `IsFull` reads the same row, so the gauge has to be written before this line.
    row.IsGlowing = IsFull() && !row.IsDead;
  };
  Update(update, sound);
}

void ActorStatusView::UpdateAuraState(const AuraSummary& auras) {
  Update([&](Row& row) {
    row.Buffs = auras.Buffs;
    row.Debuffs = auras.Debuffs;
    row.HasAbnormalState = auras.HasAbnormalState;
    row.HasShield = auras.HasShield;
  });
}

void ActorStatusView::UpdateVisualState(const Actor& actor) {
  Update([&](Row& row) { row.Frame = FrameOf(actor); });
}

void ActorStatusView::SetToAliveState() {
  Update([](Row& row) {
    row.IsDead = false;
    row.Frame = ActorFrames::Normal;
  });
}

void ActorStatusView::SetToDeadState() {
  Update([](Row& row) {
    row.IsDead = true;
    row.Frame = ActorFrames::Dead;
    row.IsGlowing = row.IsEngaged = false;
  });
}

void ActorStatusView::SetToEngageState() {
  if (!isInWorld) Update([](Row& row) { row.IsEngaged = true; });
}
void ActorStatusView::SetToIdleState() {
  if (!isInWorld) Update([](Row& row) { row.IsEngaged = false; });
}

void ActorStatusView::TryToFadeIn(double duration) { Fade(true, 0, duration); }
void ActorStatusView::TryToFadeOut(double delay, double duration) { Fade(false, delay, duration); }
void ActorStatusView::Fade(bool isShown, double delay, double duration) {
  if (!isInWorld) return;
  Update([&](Row& row) {
    // Seconds become whole milliseconds: 0.25 is stored as 250.
    row.FadeDelay = static_cast<int>(delay * 1000);
    row.FadeTime = static_cast<int>(duration * 1000);
    row.IsShown = isShown;
  });
}

void ActorStatusView::SetGlowActive(bool active) {
  // The dead do not glow, even when their gauge is full and the glow is restored.
  Update([&](Row& row) { row.IsGlowing = active && !row.IsDead; });
}
