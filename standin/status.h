#pragma once

#include "standin/rows.h"

struct Character;
struct EnemyMaster;
struct SkillAndLevel;

namespace standin {

/// What a student is worth in a contest, all kinds of growth included.
struct Status {
  i32 Hp{}, Attack{}, Defence{}, Speed{}, ActionPoint{}, PassivePoint{};
  f32 CriticalRate{};  // a share of 1
  i32 CombatPower{};
  f32 CriticalDamage{}, AdvantageDamage{};  // what gears add to such hits
};
/// At the level that she is given here: that of `Linked`, unless a mode sets another. Who is lent brings her own skills
/// and modules, and has the equipment and the school's levels of the player for whom she fights.
Status StatusOf(const GameWorld& world, const Player& player, const Character& character,
                const Player* lender = nullptr);
/// A student at the level that she has by the level link.
Character Linked(const Player& player, Character character);
/// The skills of a style, as its owner has raised them.
list<one<SkillAndLevel>> SkillsOf(const GameWorld& world, const Player& owner, i64 style);

i32 CombatPowerOf(const GameWorld& world, const EnemyMaster& enemy, i32 level);

/// Writes the combat power of these students, and of the player, anew.
void RefreshCombatPower(const GameWorld& world, Player& player, const std::vector<one<Character>>& characters);

/// So many students lead the level link.
inline constexpr std::ptrdiff_t LinkLeaders = 5;
/// Writes anew whose levels those in the level link have: the highest ones lead.
void RefreshLevelLink(const GameWorld& world, Player& player);

}  // namespace standin
