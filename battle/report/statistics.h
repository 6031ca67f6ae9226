#pragma once

#include <vector>

#include "api/records/battle.h"

/// What one pawn did.
struct BattleReportEntry {
  PawnId Id;
  bool IsEnemyPawn = false;
  i64 DamageApplied{}, DamageReceived{}, HealApplied{};  // hit points
  bool HasDied = false;
};

/// Who did what in a battle, counted from its events. Dummies don't count.
struct BattleReport {
  std::vector<BattleReportEntry> Entries;  // in the order in which they came in
  i64 TotalDamageScore{};                  // what the enemies have lost and not got back
  i32 TurnsPassed{};
};
BattleReport CreateBattleReport(const std::vector<IBattleEngineEvent>& events);

/// The player's best. None where nobody did anything of the kind.
struct BattleMvps {
  opt<PawnId> Attacker, Defender, Healer;
};
BattleMvps MvpsOf(const BattleReport& report);
