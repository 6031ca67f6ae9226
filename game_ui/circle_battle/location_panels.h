#pragma once

#include <string>
#include <vector>

#include "api/records/by_name.h"
#include "base/fields.h"
#include "base/player_text.h"
#include "game_ui/circle_battle/circle_battle_rules.h"

struct CircleBattleResult;
struct CircleBattleUserDataResult;

// What the page of the boss shows, panel by panel.

/// The circle, the player and the season. Texts that are not told at this time are empty.
struct ProgressInfoViewModel {
  std::string CurrentRanking, RankingUnit;
  ByName<CircleBattleDifficultTypes> PreviousDifficulty;
  std::string PreviousDamage, ContriubteLabel, ContriubteValue;
  std::string FirstHalfText, SecondHalfText;  // who comes, or is there
  std::string Progress;                       // what is to be done
  FIELDS(CurrentRanking, RankingUnit, PreviousDifficulty, PreviousDamage, ContriubteLabel, ContriubteValue,
         FirstHalfText, SecondHalfText, Progress)
};

struct EnemyInfoViewModel {
  std::string Figure;      // of a student or a machine
  std::string Background;  // the key of the place
  std::string Type, Name, NodeName, WeaknessAttribute;
  std::string ContorlRate, Level;  // one of them
  double Beaten{};                 // of the first boss
  std::string HpText;              // of the second
  double Hp{};
  FIELDS(Figure, Type, Name, WeaknessAttribute, ContorlRate, Level, Beaten, HpText, Hp)

  /// Bosses of the second half are called by their level.
  opt<int> NodeLevel() const;
};

struct RewardInfoViewModel {
  std::vector<IconArgs> SuppressionRewardIconArgs, ControlRewardIconArgs;
  FIELDS(SuppressionRewardIconArgs, ControlRewardIconArgs)
};

struct RankingInfoViewModel {
  struct Cell {
    bool IsOwn = false;
    std::string UserCode;
    PlayerText UserName;
    std::string ContributeValue;
    IconArgs Icon;
    FIELDS(IsOwn, UserName, ContributeValue, Icon)
  };
  std::string ContributeRankingLabel;
  std::vector<Cell> CellArgs;  // the best three
  FIELDS(ContributeRankingLabel, CellArgs)
};

/// A season as the player's circle has it.
struct CircleBattleState {
  const IMemoryDB& db;
  CircleBattleSeason Season;
  one<CircleBattleResult> Result;
  CircleBattleModeTypes Mode{};

  float ControlRate() const;
  /// Where the circle fights now.
  const one<LocationMaster>& Location() const;

  ProgressInfoViewModel Progress(Instant now) const;
  EnemyInfoViewModel Enemy() const;
  RankingInfoViewModel Contributors(const list<one<CircleBattleUserDataResult>>& members) const;
};
