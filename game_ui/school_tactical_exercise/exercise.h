#pragma once

#include <optional>
#include <string>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "game_ui/services/boss.h"
#include "game_ui/services/school_tactical_exercise_service.h"

class IMemoryDB;
struct LocationNodeMaster;
struct RawRanking;
struct Tactic;
struct TacticStageResult;

/// The fight that is due: the first rows of the player's that say so.
struct TacticalExercise {
  one<::Tactic> Tactic;
  i64 QuestMasterId{};
  ExerciseDifficulties Difficulty{};
  one<LocationNodeMaster> Node;
  one<TacticStageResult> Best;  // none before the first fight
  BossEnemy Boss;
  TacticDrawFlags Shown{};  // what the player has seen of this boss
  opt<i64> Introduction;    // a story that comes before the first fight

  explicit operator bool() const { return Tactic && QuestMasterId; }
};
TacticalExercise CurrentExercise(const IMemoryDB& db);

/// "3位", "TOP12%", or nothing.
std::string PlaceText(const RawRanking& ranking);

/// The boss has come back stronger, and the player hasn't been told.
struct BossLevelUp {
  std::string PreviousText, NextText;
  TacticDrawFlags Flag{};
};
std::optional<BossLevelUp> UntoldLevelUp(ExerciseDifficulties difficulty, TacticDrawFlags shown);
std::string NameOf(ExerciseDifficulties difficulty);

/// The item that this exercise's exchange takes.
i64 ExerciseCurrency(const IMemoryDB& db);
