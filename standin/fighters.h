#pragma once

#include "standin/contest.h"
#include "standin/routes.h"

struct Character;
struct EnemyPartyMaster;

namespace standin {

/// Who takes part in a contest.
contest::Fighter FighterOf(const GameWorld& world, const Player& player, const Character& character, i32 place);
std::vector<contest::Fighter> FightersOf(const GameWorld& world, const Player& player, i64 party);
std::vector<contest::Fighter> OpponentsOf(const GameWorld& world, const EnemyPartyMaster& party);
std::vector<MemoryMasterView> MemoriesOf(const GameWorld& world, const Player& player, i64 party);

}  // namespace standin
