/*
 * Turns an actor's state into rich text for the details panel. The actor gives the current values
 * and the pawn in the model gives the base values they are compared with. Without a pawn the
 * result holds just the status row and the auras.
 */
#include "battle/hud/actor_details.h"

#include <cmath>

#include <fmt/core.h>

#include "assets/keys.h"
#include "base/text_format.h"

namespace {

constexpr auto Better = "orange", Worse = "#00A6B5";

std::string Full(i64 number) { return ToUiString(number, true); }

// The sign comes from `isBetter`, so `difference` must come without one. A value of 120 on a base
// of 100 shows 120, and +20 in orange below it.
std::string WithDifference(const std::string& value, const std::string& difference, bool isBetter) {
  return fmt::format("{}\n<color={}><size=26>{}{}</size></color>", value, isBetter ? Better : Worse,
                     isBetter ? "+" : "-", difference);
}

// Unlike the other values, this puts the base first: 1200 on a base of 1000 reads 1000 with +200
// beside it.
std::string TotalHpText(i64 now, i64 base) {
  if (now == base) return Full(base);
  return fmt::format("{}<color={}><size=24>{}{}</size></color>", base, now < base ? "red" : "orange",
                     now < base ? "-" : "+", Full(std::abs(now - base)));
}

/// How long an aura lasts is counted in what uses it up.
const char* UnitOf(const opt<AuraUpdateTimings>& timing) {
  // An aura without a timing is counted in the same unit as the default case.
  if (!timing) return "行動";
  switch (*timing) {
    case AuraUpdateTimings::DurableWhenUsedOncePerSkill: return "スキル";
    case AuraUpdateTimings::DurableWhenUsed: return "ヒット";
    default: return "行動";
  }
}

}  // namespace

std::string ConstructParameterValueText(i64 parameter, i64 base) {
  if (parameter == base) return Full(parameter);
  return WithDifference(Full(parameter), Full(std::abs(parameter - base)), parameter > base);
}

std::string ConstructParameterValueText(double parameter, double base) {
  auto text = fmt::format("{:.2f}", parameter);
  if (parameter == base) return text;
  return WithDifference(text, fmt::format("{:.2f}", std::abs(parameter - base)), parameter > base);
}

ActorDetails DetailsOf(const Actor& actor, const BattleDataStorageModel& model) {
  // The view is built just to fill a row that is copied out at once, so its callback has nothing
  // to tell.
  ActorDetails details{.Status = ActorStatusView(actor, *actor.Status, false, [](auto) {}).Shown()};
  for (auto& [id, aura] : actor.AppliedAuras) {
    // An aura without a name has nothing to show in the list and is left out.
    if (aura->Name.empty()) continue;
    details.Auras.push_back(
        {.Description = std::string(aura->Name),
         .TurnLeft = aura->Duration ? fmt::format("残り{}{}", *aura->Duration, UnitOf(aura->UpdateTiming)) : "",
         .IsDebuff = aura->Type == AuraTypes::Debuff});
  }

  auto pawn = model.FindPawn(actor.Id);
  if (!pawn) return details;
  std::string name(pawn->Name), person(pawn->BaseName);
  details.Name = person.empty() ? name : "<size=40>" + person + "</size>" + name;
  details.Role = AcquireRoleTextureKey(pawn->RoleType);
  if (!actor.Status) return details;

  auto& now = *actor.Status;
  auto& base = *pawn->Status;
  // Secret HP hides the total as well, since the total and its difference would give away part of
  // it.
  details.CurrentHp = actor.IsHpSecret ? "--" : Full(now.CurrentHp);
  details.TotalHp = actor.IsHpSecret ? "--" : TotalHpText(now.MaxHp, base.Hp);
  details.UniversalShield = Full(now.AllDamageShieldAmount);
  details.PhysicShield = Full(now.PhysicalDamageShieldAmount);
  details.EnergyShield = Full(now.EnergyDamageShieldAmount);
  details.Attack = ConstructParameterValueText(now.Attack, base.Attack);
  details.Defence = ConstructParameterValueText(now.Defense, base.Defense);
  details.Speed = ConstructParameterValueText(now.Speed, base.Speed);
  // The rating is a fraction: 0.25 on an equal base reads 25.00%. Both sides are scaled alike, so
  // equal ratings still compare as equal.
  details.Critical =
      ConstructParameterValueText(now.CriticalChanceRating * 100.0, base.CriticalChanceRating * 100.0) + "%";
  return details;
}
