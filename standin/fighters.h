#pragma once

#include "standin/contest.h"
#include "standin/routes.h"

struct Character;
struct EnemyPartyMaster;
struct MemoryMaster;

namespace standin {

/// Who takes part in a contest.
contest::Fighter FighterOf(const GameWorld& world, const Player& player, const Character& character, i32 place);
contest::Fighters FightersOf(const GameWorld& world, const Player& player, i64 party);
/// Those whom a quest lends, in place of the player's own.
contest::Fighters LentFighters(const GameWorld& world, const Player& player, i64 trialParty);
contest::Fighters OpponentsOf(const GameWorld& world, const EnemyPartyMaster& party);
/// Who comes when those are out.
std::vector<contest::Fighters> WavesOf(const GameWorld& world, const EnemyPartyMaster& party);
MemoryMasterView SeenInBattle(const MemoryMaster& memory);
std::vector<MemoryMasterView> MemoriesOf(const GameWorld& world, const Player& player, i64 party);

}  // namespace standin
