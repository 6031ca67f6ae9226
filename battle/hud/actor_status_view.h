#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "api/records/battle.h"
#include "api/records/by_name.h"
#include "base/fields.h"

struct Actor;
struct AuraSummary;

/// What a portrait's frame tells.
ENUMERATION(ActorFrames, Normal, ControlEffect, Emergency, Dead)
ActorFrames FrameOf(const Actor& actor);

/// How somebody stands. The HUD shows it in the row of their side, and above enemies in the world. Pips and bars move to
/// new values by themselves.
class ActorStatusView {
 public:
  /// What the template shows of somebody.
  struct Row {
    i64 Id{};  // of the pawn
    std::string Picture, Attribute;
    bool IsEnemy = false;
    i64 Hp{}, MaxHp{};
    bool IsHpSecret = false;  // no number tells it
    i32 Ap{}, MaxAp{}, Pp{}, MaxPp{}, Ep{}, MaxEp{};
    i32 Buffs{}, Debuffs{};
    ByName<ActorFrames> Frame;
    bool HasAbnormalState = false, HasShield = false, IsDead = false;
    bool IsEngaged = false;  // acts, or is acted on
    bool IsGlowing = false;  // the extra skill is ready
    // A view in the world comes and goes.
    bool IsShown = true;
    int FadeDelay{}, FadeTime{};  // milliseconds
    FIELDS(Id, Picture, Attribute, IsEnemy, Hp, MaxHp, IsHpSecret, Ap, MaxAp, Pp, MaxPp, Ep, MaxEp, Buffs, Debuffs,
           Frame, HasAbnormalState, HasShield, IsDead, IsEngaged, IsGlowing, IsShown, FadeDelay, FadeTime)
  };

  /// Tells of every change, and what it sounds like.
  using Changed = std::function<void(std::string_view sound)>;
  ActorStatusView(const Actor& actor, const StatusView& status, bool isInWorld, Changed changed);

  void UpdateStatus(const StatusView& status);
  void UpdateAuraState(const AuraSummary& auras);
  /// Shows the actor's `State`: emergencies and control effects.
  void UpdateVisualState(const Actor& actor);
  void SetToAliveState();
  void SetToDeadState();

  /// Steps forward out of the row, and back into it.
  void SetToEngageState();
  void SetToIdleState();

  // Only in the world, in seconds.
  void TryToFadeIn(double duration);
  void TryToFadeOut(double delay, double duration);

  /// The details cover the row: what glows there would shine through.
  void SetGlowActive(bool active);
  void TryRestoreStatus() { SetGlowActive(IsFull()); }

  const Row& Shown() const { return row; }

 private:
  bool IsFull() const { return row.MaxEp > 0 && row.Ep >= row.MaxEp; }
  void Fade(bool isShown, double delay, double duration);
  template <class Change>
  void Update(Change change, std::string_view sound = "") {
    change(row);
    changed(sound);
  }

  Row row;
  bool isInWorld;
  Changed changed;
};
