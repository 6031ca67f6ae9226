#pragma once

#include "standin/rows.h"

struct Character;
struct EnemyMaster;

namespace standin {

/// What a student of the player is worth in a contest, all kinds of growth included.
struct Status {
  i32 Hp{}, Attack{}, Defence{}, Speed{}, ActionPoint{}, PassivePoint{};
  f32 CriticalRate{};  // a share of 1
  i32 CombatPower{};
  f32 CriticalDamage{}, AdvantageDamage{};  // what gears add to such hits
};
Status StatusOf(const GameWorld& world, const Player& player, const Character& character);

i32 CombatPowerOf(const GameWorld& world, const EnemyMaster& enemy, i32 level);

/// Writes the combat power of these students, and of the player, anew.
void RefreshCombatPower(const GameWorld& world, Player& player, const std::vector<one<Character>>& characters);

/// So many students lead the level link.
inline constexpr std::ptrdiff_t LinkLeaders = 5;
/// Writes anew whose levels those in the level link have: the highest ones lead.
void RefreshLevelLink(const GameWorld& world, Player& player);

}  // namespace standin
