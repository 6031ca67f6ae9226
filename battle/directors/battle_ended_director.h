#pragma once

#include <string>

#include "battle/directors/director.h"
#include "battle/stage/skill_motion_overseer.h"

class ConditionDirector;
class IApiClient;
class IIconArgsFromThing;
class IMemoryDB;
class IMiningService;
class ISchoolTacticalExerciseService;
class LookAhead;
class TutorialOverseer;

/// The result, sheet by sheet. Whatever cannot be shown is left out: the buttons that lead on always come.
class BattleEndedDirector : public Director {
 public:
  Task<> Play(one<BattleEndedEvent> event, Release release);

 private:
  Task<> ShowWinners(bool areEnemies);
  Task<> Cheer(ActorPtr winner, double at);
  Task<> ShowLead(BattleOutcome outcome);
  std::string FigureOfLoser() const;
  void ShowBackground();
  Task<> ShowDamage();
  Task<std::string> RankText();
  Task<> ShowProgress();
  Task<> ShowRewards();
  /// One part of the result, which must not keep the player from the rest.
  Task<> Attempt(Task<> part);

  ActorPtr lead;  // who stands before the result's sky
  IMemoryDB& db = Given();
  IApiClient& api = Given();
  IIconArgsFromThing& icons = Given();
  IMiningService& mining = Given();
  ISchoolTacticalExerciseService& exercises = Given();
  SkillMotionOverseer& skills = Given();
  LookAhead& ahead = Given();
  ConditionDirector& conditions = Given();
  TutorialOverseer& tutorial = Given();
};
