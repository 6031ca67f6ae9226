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
/// How strong this power is in all relics that the search has found, as a share.
double PowerOf(Call& call, RelicPowers power);

/// As strong as relics, and the bonuses that were bought with ore, make her.
void Strengthen(Call& call, const MazeMember& member, StatusMasterView& status);
/// And what relics do to those whom they meet.
void Weaken(Call& call, StatusMasterView& opponent);
/// Ore that is found besides, as a share: by what they carry and have bought, and by who is along.
double MoreOre(Call& call);
double MoreOreByCompany(Call& call);

}  // namespace standin
