#pragma once

#include <string>

#include "api/records/record.h"

struct EnemyMaster;
struct EnemyPartyMaster;

/// Whom the player fights, where that is one in particular.
struct BossEnemy {
  one<EnemyMaster> Enemy;
  opt<i32> Level;

  /// How many hit points the boss begins with. Without a level nobody knows.
  opt<i64> MaxHp() const;
};
/// Who leads a party of enemies: its boss, or whoever comes first.
BossEnemy LeaderOf(const EnemyPartyMaster& party);
/// Who stands for a party where several can be chosen from: a boss and nothing else, or whoever comes first.
BossEnemy FaceOf(const EnemyPartyMaster& party);
/// How it stands before the player: a student, or a machine from the field.
std::string FigureOf(const EnemyMaster& enemy);
