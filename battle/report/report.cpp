/*
 * Builds the battle report window, two teams of tiles with a damage, a defence and a heal gauge on
 * each. ReportArgsOf packs a counted report with the quest name, outcome and master data, and Show
 * turns these into properties by calling TeamOf once for either side. TeamOf makes a tile from
 * each entry of its side, and GaugeOf scales the figures.
 */
#include "battle/report/report.h"

#include <algorithm>

#include "assets/keys.h"
#include "base/text_format.h"
#include "battle/report/result_views.h"
#include "game_ui/kit/modal_controller.h"
#include "ui_framework/views.h"

namespace {

/// A figure, and how long its bar is beside the largest one of both sides.
struct DataGauge {
  std::string NumericValue;
  double Part{};
  FIELDS(NumericValue, Part)
};

struct ReportTile {
  IconArgs Icon;
  DataGauge Damage, Defence, Heal;
  bool HasDied = false;
  FIELDS(Icon, Damage, Defence, Heal, HasDied)
};

struct ReportTeam {
  std::string Badge, Title;
  bool IsWiningTeam = false;
  std::vector<ReportTile> Tiles;
  FIELDS(Badge, Title, IsWiningTeam, Tiles)
};

class BattleReportController : public ModalController<void> {
 public:
  void Show(const BattleReportArgs& args) {
    Frame = ClosingFrame("戦闘レポート");
    QuestName = args.QuestName;
    TurnsPassed = args.Report.TurnsPassed;
    Player = TeamOf(args, false);
    Enemy = TeamOf(args, true);
  }

  Property<std::string> QuestName;
  Property<int> TurnsPassed;
  Property<ReportTeam> Player, Enemy;
  FIELDS_OF(ModalController, QuestName, TurnsPassed, Player, Enemy)

 private:
  // Both teams share one scale, as the largest value is sought among all entries. If the highest
  // damage is 1200, a pawn with 300 gets a Part of 0.25.
  static DataGauge GaugeOf(const BattleReportArgs& args, const BattleReportEntry& entry,
                           i64 BattleReportEntry::* figure) {
    i64 largest = 0;
    for (auto& other : args.Report.Entries) largest = std::max(largest, other.*figure);
    auto value = entry.*figure;
    // Where nobody has any of this figure, `largest` is 0 and so is the bar, which avoids dividing
    // zero by zero.
    return {ToUiString(value, true), largest > 0 ? static_cast<double>(value) / static_cast<double>(largest) : 0};
  }
  static ReportTeam TeamOf(const BattleReportArgs& args, bool isEnemy) {
    // Comparing with isEnemy flips the result for the other side. On a victory the player gets
    // true != false, so won, and the enemy true != true, so lost.
    bool hasWon = (args.Outcome == BattleOutcome::Victory) != isEnemy;
    // IsWiningTeam is set even when ShowWiningTeam is false; only the title is left empty then.
    ReportTeam team{.Badge = isEnemy ? AcquireEnemyTeamIconKey() : AcquirePlayerTeamIconKey(),
                    .Title = !args.ShowWiningTeam ? ""
                             : hasWon             ? "勝利"
                                                  : "敗北",
                    .IsWiningTeam = hasWon};
    for (auto& entry : args.Report.Entries) {
      if (entry.IsEnemyPawn != isEnemy) continue;
      auto& pawns = args.MasterData->Pawns;
      auto pawn = std::ranges::find_if(pawns, [&](auto& pawn) { return pawn->Id == opt<PawnId>(entry.Id); });
      // A pawn that the master data doesn't list keeps its tile and figures, but with a default
      // icon.
      team.Tiles.push_back({.Icon = pawn == pawns.end() ? IconArgs() : IconOf(**pawn),
                            .Damage = GaugeOf(args, entry, &BattleReportEntry::DamageApplied),
                            .Defence = GaugeOf(args, entry, &BattleReportEntry::DamageReceived),
                            .Heal = GaugeOf(args, entry, &BattleReportEntry::HealApplied),
                            .HasDied = entry.HasDied});
    }
    return team;
  }
};

}  // namespace

BattleReportArgs ReportArgsOf(const BattleReport& report, const BattleDataStorageModel& battle) {
  return {.QuestName = battle.Quest.Value(),
          .Report = report,
          .MasterData = battle.MasterData,
          .Outcome = battle.Outcome,
          .ShowWiningTeam = battle.BattleType != BattleTypes::ScoreAttack};
}

void RegisterReport(Scope& root) {
  root.Scoped<DefeatTips>();
  AddWindow<BattleReportController, BattleReportArgs>(root, "battle/report/BattleReport.qml");
}
