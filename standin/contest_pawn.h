#pragma once

#include <map>
#include <optional>
#include <vector>

#include "standin/contest.h"

namespace standin::contest {

inline constexpr i32 FullGauge = 100;

/// Something that lasts: a status that is higher or lower, a shield, stars before the eyes.
struct Aura {
  AuraView view;
  double share{};  // +0.1 is 10 % more
};

/// A fighter within a contest.
struct Pawn {
  const Fighter* fighter{};
  PawnId id;
  i64 hp{}, shield{};
  i32 action{}, passive{}, gauge{};
  std::map<i64, i32> rest;  // turns until a skill can be used again
  std::vector<Aura> auras;
  const Skill* charged{};  // what it gathers strength for
  i64 hurtWhileCharging{};

  bool IsOut() const { return hp <= 0; }
  bool IsPlayers() const { return fighter->team == Teams::Player; }
  bool IsInFront() const { return fighter->place <= 3; }
  i32 Column() const { return (fighter->place - 1) % 3; }
  bool IsBoss() const { return contest::IsBoss(*fighter); }
  const StatusMasterView& Base() const { return *fighter->view.Status; }
  double HpShare() const { return static_cast<double>(hp) / static_cast<double>(Base().Hp); }

  bool Sustains(SkillEffectTypes type) const;
  /// It stands there and can do nothing.
  bool IsHelpless() const;
  /// What lies on it changes a status by this share in all.
  double Change(SkillEffectTypes type) const;
  double Factor(SkillEffectTypes type) const;
  double Attack() const { return static_cast<double>(Base().Attack) * Factor(SkillEffectTypes::StatusAttack); }
  double Defense() const { return static_cast<double>(Base().Defense) * Factor(SkillEffectTypes::StatusDefense); }
  double Speed() const { return static_cast<double>(Base().Speed) * Factor(SkillEffectTypes::StatusSpeed); }
  double CriticalChance() const { return Base().CriticalChanceRating + Change(SkillEffectTypes::StatusCriticalChance); }
  bool HasExtra() const;
  void Excite(i32 by);

  StatusView Status() const;
  PawnView View() const;
};

}  // namespace standin::contest
