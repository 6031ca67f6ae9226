/*
 * Derives what a pawn can do and how it looks to a replay from its fighter and the auras on it.
 * Nothing derived is stored, so views must be taken anew after each change.
 */
#include "standin/contest_pawn.h"

#include <algorithm>

#include "api/records/skill.h"

namespace standin::contest {

bool Pawn::Sustains(SkillEffectTypes type) const {
  return std::ranges::any_of(auras, [&](auto& aura) { return aura.view.SkillEffectType == type; });
}

bool Pawn::IsHelpless() const { return Sustains(SkillEffectTypes::Knockout) || Sustains(SkillEffectTypes::Freeze); }

// Shares of one type add up: 20 percent up and 30 percent down make -0.1.
double Pawn::Change(SkillEffectTypes type) const {
  double change = 0;
  for (auto& aura : auras) {
    if (aura.view.SkillEffectType == type) change += aura.share;
  }
  return change;
}

// However many auras weaken it, a fifth of the value remains: three times 30 percent down would
// leave 0.1, and 0.2 is used.
double Pawn::Factor(SkillEffectTypes type) const { return std::max(0.2, 1 + Change(type)); }

bool Pawn::HasExtra() const {
  return std::ranges::any_of(fighter->skills, [](auto& s) { return s.master->Type == SkillTypes::Extra; });
}

// Without an extra skill the gauge stays untouched. Anything above the full gauge is lost.
void Pawn::Excite(i32 by) {
  if (HasExtra()) gauge = std::min(FullGauge, gauge + by);
}

// Fractions are cut off for display only; the contest reckons with the full values.
StatusView Pawn::Status() const {
  return {.CurrentHp = std::max<i64>(0, hp),
          .MaxHp = Base().Hp,
          .CurrentAp = action,
          .MaxAp = fighter->actionPoints,
          .CurrentPp = passive,
          .MaxPp = fighter->passivePoints,
          .CurrentEp = gauge,
          .MaxEp = HasExtra() ? FullGauge : 0,
          .Attack = static_cast<i64>(Attack()),
          .Defense = static_cast<i64>(Defense()),
          .Speed = static_cast<i64>(Speed()),
          .CriticalChanceRating = static_cast<f32>(CriticalChance()),
          .AllDamageShieldAmount = static_cast<i32>(shield)};
}

PawnView Pawn::View() const {
  auto count = [&](AuraTypes type) {
    return static_cast<i32>(std::ranges::count_if(auras, [&](auto& aura) { return aura.view.Type == type; }));
  };
  return {.Id = id,
          .Team = fighter->team,
          .IsDead = IsOut(),
          .Status = Status(),
          .Location = FormationLocationView{.Side = IsPlayers() ? FormationSides::Player : FormationSides::Enemy,
                                            .Line = IsInFront() ? FormationLines::Front : FormationLines::Back,
                                            .Position = Column() + 1},
          .BuffsCount = count(AuraTypes::Buff),
          .DebuffsCount = count(AuraTypes::Debuff),
          .SustainsControlEffect = IsHelpless(),
          .SustainsShieldEffect = shield > 0};
}

}  // namespace standin::contest
