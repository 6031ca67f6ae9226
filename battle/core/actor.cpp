/*
 * Condenses an actor's auras into counts and flags, and switches the bits of its State.
 */
#include "battle/core/actor.h"

namespace {

bool IsAbnormal(SkillEffectTypes type) {
  using enum SkillEffectTypes;
  return type == Poison || type == Conflagration || type == Knockout || type == Freeze;
}

}  // namespace

AuraSummary Actor::SumUpAuras() const {
  AuraSummary sum;
  for (auto& [id, aura] : AppliedAuras) {
    if (aura->Type == AuraTypes::Buff) {
      ++sum.Buffs;
      sum.HasShield |= aura->SkillEffectType == SkillEffectTypes::Shield;
    } else if (aura->Type == AuraTypes::Debuff) {
      ++sum.Debuffs;
      sum.HasAbnormalState |= IsAbnormal(aura->SkillEffectType);
    }
  }
  return sum;
}

void Actor::SetState(ActorStates states, bool on) {
  auto all = static_cast<i32>(State), some = static_cast<i32>(states);
  // Other bits survive: State 6 (Emergency and Guarding) without Guarding is 6 & ~4 = 2.
  State = static_cast<ActorStates>(on ? all | some : all & ~some);
}

void Actor::UpdateHudEmergencyState(const StatusView& status) {
  float percentage = static_cast<float>(status.CurrentHp) / static_cast<float>(status.MaxHp) * 100;
  // Negated on purpose of NaN: 0 of 0 hit points fails the comparison and so counts as an
  // emergency.
  SetState(ActorStates::Emergency, !(percentage > 30));
}
