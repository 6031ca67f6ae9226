#include "tests/game_ui/services/rules_test.h"

#include "game_ui/mining/mining_rules.h"
#include "game_ui/simulation/simulation_rules.h"
#include "game_ui/spots/spot_rules.h"

using testing::ElementsAre;
using testing::Pair;

TEST(Meetups, TheSelectionGoesOnToTheNextFreePlace) {
  struct Case {
    const char* name;
    std::array<i64, 3> before;
    int selected;
    i64 chosen;
    std::array<i64, 3> after;
    int next;
  };
  for (auto& c : {
           Case{"the first", {}, 0, 7, {7, 0, 0}, 1},
           Case{"in the place of another", {7, 8, 0}, 0, 9, {9, 8, 0}, 2},
           Case{"the last", {7, 8, 0}, 2, 9, {7, 8, 9}, 2},
           Case{"one who leaves", {7, 8, 9}, 0, 9, {7, 8, 0}, 2},
           Case{"the selected one leaves", {7, 8, 9}, 0, 7, {0, 8, 9}, 0},
       }) {
    Meetups meetups{.CharacterMasterIds = c.before, .Selected = c.selected};
    meetups.Choose(c.chosen);
    EXPECT_EQ(meetups.CharacterMasterIds, c.after) << c.name;
    EXPECT_EQ(meetups.Selected, c.next) << c.name;
  }
}

TEST(Affection, TheBarFillsLevelByLevel) {
  EXPECT_THAT(StepsOf({30, 80, {100}}), ElementsAre(AffectionStep{0.5, 0.8}));
  EXPECT_THAT(StepsOf({30, 30, {100, 120}}), ElementsAre(AffectionStep{1, 1}, AffectionStep{0, 0.25}));
  EXPECT_THAT(StepsOf({200, 50, {100, 100, 100}}),
              ElementsAre(AffectionStep{0.5, 1}, AffectionStep{0, 1}, AffectionStep{0, 0.5}));
  EXPECT_THAT(StepsOf({0, 40, {100}}), ElementsAre(AffectionStep{0.4, 0.4}));
  EXPECT_THAT(StepsOf({5, 5, {0}}), ElementsAre(AffectionStep{1, 1})) << "a level that needs nothing";
}

struct MiningRules : RulesTest {
  MiningWork After(int minutes) {
    return MiningWorkOf(db, db.MiningMinutes.First()->StartedAt + std::chrono::minutes(minutes));
  }
};
TEST_F(MiningRules, OneTankFillsAfterTheOther) {
  db.Update({Mining{.Id = 1, .MiningMasterId = 1}, MiningMinute{.Id = 1, .StartedAt = time.Date},
             MiningStageMaster{.Id = 1, .MiningMasterId = 1, .StageOrder = 1, .StageMinutes = 720},
             MiningStageMaster{.Id = 2, .MiningMasterId = 1, .StageOrder = 2, .StageMinutes = 1720},
             MiningRewardMaster{.Id = 1, .MiningMasterId = 1, .RequiredMinutes = 10}});
  struct Case {
    int minutes, stage, main, sub;
    bool canReceive;
  };
  for (auto& c : {Case{5, 1, 0, 0, false}, Case{360, 1, 50, 0, true}, Case{720, 2, 100, 0, true},
                  Case{1220, 2, 100, 50, true}, Case{1720, 0, 100, 100, true}}) {
    auto work = After(c.minutes);
    EXPECT_EQ(work.Stage->StageOrder, c.stage) << c.minutes;
    EXPECT_EQ(work.MainTankPercent, c.main) << c.minutes;
    EXPECT_EQ(work.SubTankPercent, c.sub) << c.minutes;
    EXPECT_EQ(work.CanReceive, c.canReceive) << c.minutes;
  }
}

TEST(Mining, TimesAndPercents) {
  using namespace std::chrono;
  EXPECT_EQ(MiningTimeText(5h + 3min + 9s), "05:03:09");
  EXPECT_EQ(MiningTimeText(123h + 4min + 5s), "123:04:05");
  EXPECT_EQ(MiningTimeText(800h), "720:00:00");
  EXPECT_EQ(PercentOf(12.25f), "12.2");
  EXPECT_EQ(PercentOf(12.35f), "12.4");
  EXPECT_EQ(PercentOf(10), "10");
}

struct SimulationRules : RulesTest {};
TEST_F(SimulationRules, ADayLastsUntilFive) {
  EXPECT_EQ(WeekdayOf(*FromIso("2024-05-07T04:59:00Z")), DayOfWeekFlags::Monday);
  EXPECT_EQ(WeekdayOf(*FromIso("2024-05-07T05:00:00Z")), DayOfWeekFlags::Tuesday);
  EXPECT_EQ(WeekdayOf(*FromIso("2024-05-05T12:00:00Z")), DayOfWeekFlags::Sunday);
  EXPECT_EQ(DayOfWeekText(DayOfWeekFlags::Monday | DayOfWeekFlags::Wednesday | DayOfWeekFlags::Sunday), "月・水・日");
  EXPECT_EQ(DayOfWeekText({}), "");
}

TEST(Simulation, SixStagesAreSeenAroundTheNext) {
  EXPECT_THAT(StagesAround(0, 12), Pair(0, 6));
  EXPECT_THAT(StagesAround(4, 12), Pair(4, 10));
  EXPECT_THAT(StagesAround(10, 12), Pair(6, 12));
  EXPECT_THAT(StagesAround(12, 12), Pair(6, 12)) << "all are cleared";
  EXPECT_THAT(StagesAround(2, 4), Pair(0, 4));
}
