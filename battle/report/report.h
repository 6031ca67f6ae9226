#pragma once

#include <string>

#include "battle/report/statistics.h"

class BattleDataStorageModel;
class Scope;

/// Shows who did what, side by side.
struct BattleReportArgs {
  static constexpr auto Window = "GameUi/BattleReport";
  std::string QuestName;
  BattleReport Report;
  one<MasterDataView> MasterData;
  BattleOutcome Outcome{};
  bool ShowWiningTeam = true;  // a fight for damage has no winner
};
BattleReportArgs ReportArgsOf(const BattleReport& report, const BattleDataStorageModel& battle);

void RegisterReport(Scope& root);
