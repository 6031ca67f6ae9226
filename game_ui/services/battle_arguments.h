#pragma once

#include <vector>

#include "api/records/battle.h"
#include "api/records/quest.h"
#include "base/geometry.h"
#include "ui_framework/navigator.h"

/// `ScoreAttack` counts the damage, in the school's tactical exercise.
enum class BattleTypes { Default, ScoreAttack, Maze };
/// What is explained to the player during a battle.
enum class BattleTutorialTypes { None, First, Second, Maze, SpeedAndCameraChange, CockpitView };

/// Screens that the way back from a battle passes over, besides the one from which it was started.
struct BattleWayBack {
  i32 VictoryAdditionalMoveBackCount{}, LoseAdditionalMoveBackCount{};
  FIELDS(VictoryAdditionalMoveBackCount, LoseAdditionalMoveBackCount)
};

/// A battle that the server has fought, for the scene that plays it.
struct BattleArguments {
  static constexpr auto Page = "GameUi/Battle";
  one<::QuestMaster> QuestMaster;  // none in the maze and in replays
  one<RealBattleResult> Result;
  BattleWayBack WayBack{};
  BattleTypes BattleType{};
  std::vector<Vec3> ActorFieldPositions;  // the scene's own
  BattleTutorialTypes Tutorial{};
  bool HasCome = false;  // the scene, which tells what the battle has brought
};
