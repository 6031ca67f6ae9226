#pragma once

#include <map>
#include <vector>

#include "api/records/battle.h"
#include "api/records/record.h"

struct SkillMaster;

namespace standin {

/// A friendly contest between two teams, played to its end at once. It knows neither players nor quests.
namespace contest {

struct Skill {
  one<SkillMaster> master;
  i32 level = 1;
};

/// What a skill says of a value, such as "攻撃"; 0 where it says nothing.
double ValueOf(const Skill& skill, std::string_view name);

struct Fighter {
  PawnMasterView view;  // its id is set by the contest
  Teams team{};
  i32 place{};                                 // 1 to 3 stand in front, 4 to 6 behind them
  i32 club = 5;                                // whose colours and signs its skills have; 5 is for machines
  double hp = 1;                               // a share of what the status says
  double criticalDamage{}, advantageDamage{};  // on top of that of everybody
  double excitement{};                         // how full its gauge is at first, as a share
  i32 actionPoints = 2, passivePoints = 1;
  std::vector<Skill> skills;
};
using Fighters = std::vector<Fighter>;
inline bool IsBoss(const Fighter& fighter) { return Has(fighter.view.Flags, PawnMasterViewFlags::IsBoss); }

struct Setting {
  Fighters fighters;            // the player's team, and those whom it meets first
  std::vector<Fighters> waves;  // who comes when those are out, one team after the other
  std::vector<MemoryMasterView> memories;
  i32 turns = 20;
  VictoryConditions goal = VictoryConditions::EnemyAnnihilated;
  i32 target{};  // the place of whom the goal names
  text music, field = std::nullopt;
  bool canSkip = true;
};

/// What missions and rewards ask for.
struct Outcome {
  bool isWon = false;
  list<IBattleEngineEvent> events;
  i64 damage{};  // what the opponents have lost and not got back
  int active{}, passive{}, extra{}, defeated{}, defeatedBosses{};
  double enemyHpLeft{};          // a share of 1
  double bossHpLeft = 1;         // of the last one alone
  std::map<i32, double> hpLeft;  // of the player's team, by place
};

Outcome Play(const Setting& setting);

}  // namespace contest

}  // namespace standin
