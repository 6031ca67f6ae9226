#pragma once

#include "standin/contest.h"
#include "standin/routes.h"

struct Character;
struct EnemyPartyMaster;
struct MemoryMaster;
struct TrialPartyCharacterMaster;

namespace standin {

/// Who takes part in a contest.
contest::Fighter FighterOf(const GameWorld& world, const Player& player, const Character& character, i32 place,
                           const Player* lender = nullptr);
/// Some quests set the level of the player's students.
contest::Fighters FightersOf(const GameWorld& world, const Player& player, i64 party, opt<i32> level = {});
/// Those whom a quest lends, in place of the player's own.
contest::Fighters LentFighters(const GameWorld& world, i64 trialParty);
/// Somebody who has nothing but a student whom a quest lends: she is as strong for everybody.
Player LenderOf(const GameWorld& world, const TrialPartyCharacterMaster& lent);
/// Adds what a team gains by being together.
contest::Fighters Together(const GameWorld& world, contest::Fighters fighters);
contest::Fighters OpponentsOf(const GameWorld& world, const EnemyPartyMaster& party);
/// Who comes when those are out.
std::vector<contest::Fighters> WavesOf(const GameWorld& world, const EnemyPartyMaster& party);
MemoryMasterView SeenInBattle(const MemoryMaster& memory);
std::vector<MemoryMasterView> MemoriesOf(const GameWorld& world, const Player& player, i64 party);

}  // namespace standin
