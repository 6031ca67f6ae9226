#pragma once

#include <string>
#include <vector>

#include "api/records/battle.h"
#include "base/task.h"
#include "ui_framework/args.h"

class BattleDataStorageModel;
class IBadgeService;
class IBgmService;
class ICharacterLimitBreakService;
class ICharacterOperatingSystemService;
class ICharacterSkillService;
class IGameNavigator;
class ILevelLinkService;
class IMemoryDB;
class IModuleService;
class IPartyBuffService;
class ISchoolTacticalExerciseService;
class IUnlockFunctionService;

/// How the player can grow stronger. Without a label there is nowhere to go.
struct DefeatTip {
  std::string Title, ButtonLabel;
  const char* View = "";  // home without one
  ArgsPtr Args{};
};

/// Suggestions after a defeat: first what fits this party, then what always helps.
class DefeatTips {
 public:
  /// At most three, and none after a victory.
  std::vector<DefeatTip> Create(const BattleDataStorageModel& battle,
                                const std::vector<IBattleEngineEvent>& events) const;
  /// To where the tip leads.
  Task<> Follow(DefeatTip tip) const;

 private:
  friend class TipSearch;
  IMemoryDB& db = Given();
  IUnlockFunctionService& functions = Given();
  IBadgeService& badges = Given();
  ISchoolTacticalExerciseService& exercises = Given();
  ICharacterLimitBreakService& limitBreaks = Given();
  ICharacterSkillService& skills = Given();
  IModuleService& modules = Given();
  ILevelLinkService& levelLink = Given();
  ICharacterOperatingSystemService& operatingSystems = Given();
  IPartyBuffService& partyBuffs = Given();
  IBgmService& bgm = Given();
  IGameNavigator& navigator = Given();
};
