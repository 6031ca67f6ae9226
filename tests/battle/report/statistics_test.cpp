/*
 * Checks the report made from a battle's events: what each pawn dealt, took and healed, the total
 * score, and the best of the player's side. ReportOf puts the same beginning before each test's
 * events: a stray hit, the master data and four spawned pawns. MvpsOf then works on the finished
 * report.
 */
#include "battle/report/statistics.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::FieldsAre;

namespace {

// 1 and 2 are the player's, 3 and 4 the enemy's; 4 is a dummy.
one<PawnView> Pawn(i64 id) { return PawnView{.Id = PawnId{id}, .Team = id < 3 ? Teams::Player : Teams::Enemy}; }

one<MasterDataView> AllPawns() {
  MasterDataView data;
  for (i64 id = 1; id <= 4; ++id) {
    auto flags = id == 4 ? PawnMasterViewFlags::IsDummy : PawnMasterViewFlags::None;
    data.Pawns.push_back(PawnMasterView{.Id = PawnId{id}, .Flags = flags});
  }
  return data;
}

IBattleEngineEvent Hit(i64 source, i64 target, i64 damage) {
  return PawnReceivedDamageEvent{.Pawn = Pawn(target), .HpDamageAmount = damage, .SourcePawn = Pawn(source)};
}
IBattleEngineEvent Heal(i64 source, i64 target, i64 amount) {
  return PawnReceivedHealingEvent{.Pawn = Pawn(target), .HealingAmount = amount, .SourcePawn = Pawn(source)};
}

BattleReport ReportOf(std::vector<IBattleEngineEvent> events) {
  // This hit comes before the master data and the spawning, so its 999 must not appear in any
  // report.
  std::vector<IBattleEngineEvent> all{Hit(1, 3, 999), MasterDataUpdatedEvent{.MasterData = AllPawns()}};
  for (i64 id = 1; id <= 4; ++id) all.push_back(PawnSpawnedEvent{.Pawn = Pawn(id)});
  all.insert(all.end(), events.begin(), events.end());
  return CreateBattleReport(all);
}

}  // namespace

TEST(BattleReportTest, EachPawnIsCountedByWhatItDidToOthers) {
  auto report = ReportOf({TurnStartedEvent{.TurnNumber = 1}, Hit(1, 3, 100), Hit(3, 2, 40), Hit(2, 2, 5),
                          Hit(1, 4, 1000), Hit(4, 1, 7), Heal(2, 1, 30), Heal(1, 3, 20), Heal(3, 3, 1),
                          TurnStartedEvent{.TurnNumber = 2}, PawnDiedEvent{.Pawn = Pawn(3)}});
  // The fields after the id are enemy, dealt, taken, healed and dead. The 1,000 dealt to the dummy
  // are left out, but the 7 it dealt are taken by pawn 1. Pawn 2 hit itself for 5: that is no
  // damage dealt, yet it counts as taken, 40 + 5 = 45. The dummy gets no entry.
  EXPECT_THAT(report.Entries,
              ElementsAre(FieldsAre(PawnId{1}, false, 100, 7, 20, false), FieldsAre(PawnId{2}, false, 0, 45, 30, false),
                          FieldsAre(PawnId{3}, true, 40, 100, 1, true)));
  // What the player's side dealt, less what the enemy healed back, by whichever side: 100 - 20 - 1
  // = 79.
  EXPECT_EQ(report.TotalDamageScore, 100 - 20 - 1);
  EXPECT_EQ(report.TurnsPassed, 2);
}

TEST(BattleReportTest, TheBestAreThePlayersOwnAndDidSomething) {
  struct {
    std::vector<IBattleEngineEvent> Events;
    i64 Attacker, Defender, Healer;  // 0: nobody
  } cases[] = {
      {{}, 0, 0, 0},
      {{Hit(1, 3, 50), Hit(2, 3, 50)}, 1, 0, 0},
      {{Hit(1, 3, 50), Hit(2, 3, 51), Hit(3, 1, 1), Heal(3, 3, 9)}, 2, 1, 0},
      {{Heal(2, 1, 10), Hit(3, 2, 0)}, 0, 0, 2},
  };
  for (auto& [events, attacker, defender, healer] : cases) {
    auto best = MvpsOf(ReportOf(events));
    EXPECT_EQ(best.Attacker->Value, attacker);
    EXPECT_EQ(best.Defender->Value, defender);
    EXPECT_EQ(best.Healer->Value, healer);
  }
}
