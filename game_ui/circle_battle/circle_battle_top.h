#pragma once

#include "api/records/record.h"
#include "ui_framework/open.h"

class Scope;
struct CircleBattleResult;
struct CircleBattleUserDataResult;
struct EventMaster;

// The battle of all circles. `game_ui/services/circle_battle.h` tells which one is on.

/// How the circle stands in it, and the ways from there.
struct CircleBattleTopArgs {
  static constexpr auto Page = "GameUi/CircleBattleTop";
};
/// Face to face with the boss.
struct CircleBattleLocationArgs {
  static constexpr auto Page = "GameUi/CircleBattleLocation";
};
/// The places of all circles, and what they bring.
struct CircleBattleRankingDetailsArgs {
  static constexpr auto Page = "GameUi/CircleBattleRankingDetails";
  one<::EventMaster> EventMaster{};
  one<::CircleBattleResult> CircleBattleResult{};
};
/// What each member of the player's circle has done: damage in the second half, before that their share of the boss.
struct CircleBattleMemberRankingDetailsArgs {
  static constexpr auto Page = "GameUi/CircleBattleMemberRankingDetails";
  bool IsSecondHalf = false;
  list<one<CircleBattleUserDataResult>> Results{};
  FIELDS(IsSecondHalf)
};
/// Closes with the quest of the chosen boss, or with nothing.
struct CircleBattleDifficultySelectWindowArgs {
  static constexpr auto Window = "GameUi/CircleBattleDifficultySelectWindowComponent";
  using Result = opt<i64>;
  i64 BossGroupId{};
  bool IsMockBattle = false;
  FIELDS(BossGroupId, IsMockBattle)
};

void RegisterCircleBattleLocation(Scope& root);
void RegisterCircleBattleRankings(Scope& root);
