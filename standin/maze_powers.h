#pragma once

#include "standin/routes.h"

struct StatusMasterView;

namespace standin {

struct MazeMember;

/// What relics do for those who carry them.
enum class RelicPowers {
  MaxHp,
  Attack,
  AttackWhenTired,
  Defense,
  Speed,
  Critical,
  HealsAfterWins,
  HealsAtRest,
  SlowsOpponents,
  SoftensOpponents,
  FindsOre
};
/// How strong this power is, as a share: in all relics that the search has found, and in the party's memories, which do
/// down there what a relic does.
double PowerOf(Call& call, RelicPowers power);

/// Adds what relics, and the bonuses that were bought with ore, do for a student.
void Strengthen(Call& call, const MazeMember& member, StatusMasterView& status);
/// Takes off what relics take from an opponent.
void Weaken(Call& call, StatusMasterView& opponent);
/// How much more ore the party finds, as a share: by relics and bonuses, and by the students in it.
double MoreOre(Call& call);
double MoreOreByCompany(Call& call);

}  // namespace standin
