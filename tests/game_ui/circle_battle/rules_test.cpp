/*
 * Checks the rules of a circle battle: which phase a season is in, which boss comes next, how many
 * tries are left, and how numbers and reward rows are written. SeasonTest builds one season around
 * the fixture's clock, and its tests look at it from different days. The tests of texts and
 * rewards need no records.
 */
#include "api/connection/adjusted_time.h"
#include "api/records/all.h"
#include "game_ui/circle_battle/circle_battle_rules.h"
#include "tests/game_ui/fixture/screen_test.h"

using enum CircleBattleModeTypes;

/// A season that began yesterday: its second half opens in two days, and it closes in six.
struct SeasonTest : ScreenTest {
  // The quests close two days before the event ends, which leaves a span where the season is still
  // found but over. The second node is stored before the first, so Sequence has to give their
  // order.
  SeasonTest() {
    auto in = [this](int days) { return opt<Instant>(time.Date + std::chrono::days(days)); };
    db.Update(
        {EventMaster{
             .Id = 1, .Type = EventTypes::CircleBattle, .StartDate = in(-1), .QuestCloseDate = in(6), .EndDate = in(8)},
         CircleBattleMaster{.Id = 1, .EventMasterId = 1},
         LocationMaster{.Id = 9, .EventMasterId = 1, .Type = LocationTypes::CircleBattleFirstHalf, .DailyTryCount = 3},
         LocationMaster{.Id = 10, .EventMasterId = 1, .Type = LocationTypes::CircleBattleSecondHalf},
         LocationNodeMaster{.Id = 2, .LocationMasterId = 10, .Sequence = 2, .QuestMasterId = 102},
         LocationNodeMaster{
             .Id = 1, .LocationMasterId = 10, .Sequence = 1, .QuestMasterId = 101, .UnlockDate = in(2)}});
  }
  CircleBattleSeason After(int days) { return CurrentCircleBattle(db, time.Date + std::chrono::days(days)); }
};

TEST_F(SeasonTest, TheDateAndTheCircleSayWhichPhaseItIs) {
  struct Case {
    int day;
    float rate;
    CircleBattleModeTypes mode;
  };
  // Below a rate of 1 the first half goes on, even on day 3 when the second could be open. At 1
  // the circle waits until the unlock date on day 2. From day 6 the date decides alone, whatever
  // the rate.
  for (auto [day, rate, mode] : {Case{0, 0.99f, FirstHalf}, Case{0, 1, SecondHalfWaiting}, Case{2, 1, SecondHalf},
                                 Case{3, 0.5f, FirstHalf}, Case{6, 0.5f, Ended}, Case{7, 1, Ended}}) {
    auto now = time.Date + std::chrono::days(day);
    EXPECT_EQ(CurrentCircleBattle(db, now).ModeAt(now, rate), mode) << "day " << day << ", " << rate;
  }
  EXPECT_FALSE(After(-2));
  // Day 8 is the end date itself, which no longer belongs to the season.
  EXPECT_FALSE(After(8));
  EXPECT_TRUE(After(0).IsComplete());
}

TEST_F(SeasonTest, TheCirclesWayLeadsToTheNextBoss) {
  auto season = After(3);
  EXPECT_EQ(CurrentNode(db, season.SecondHalf)->Sequence, 1);
  // Five tries are used where the master allows three, so a plain difference would be -2.
  db.Update({Location{.Id = 1, .LocationMasterId = 10, .ClearedSequence = 1},
             Location{.Id = 2, .LocationMasterId = 9, .DailyTryCount = 5}});
  EXPECT_EQ(CurrentNode(db, season.SecondHalf)->Sequence, 2);
  db.Update({Location{.Id = 1, .LocationMasterId = 10, .ClearedSequence = 7}});
  EXPECT_EQ(CurrentNode(db, season.SecondHalf)->Sequence, 2) << "the last one comes again";
  EXPECT_EQ(TriesLeft(db, season.FirstHalf), 0) << "never less";
}

TEST(CircleBattleTexts, NumbersAreWrittenAsPlayersReadThem) {
  EXPECT_EQ(PercentText(0.5f), "50");
  EXPECT_EQ(PercentText(0.6f), "60");
  EXPECT_EQ(PercentText(0.4567f), "45.67");
  EXPECT_EQ(PercentText(0), "0");
  Instant now = *FromIso("2026-12-23T12:00:00Z");
  // 309 seconds are 5 minutes and 9 seconds. The hours run on past 24 and do not turn into days.
  EXPECT_EQ(CountdownText(now, opt<Instant>(now + std::chrono::seconds(150 * 3600 + 309))), "150:05:09");
  EXPECT_EQ(CountdownText(now, opt<Instant>(now - std::chrono::hours(1))), "00:00:00");
}

TEST(CircleBattleRewards, TheRowOfThePresentPlaceIsMarked) {
  CircleBattleRankingRewardMaster ranks{.MinRanking = 2, .MaxRanking = 10};
  CircleBattleRankingRewardMaster shares{.MinRankingPercent = 0.1f, .MaxRankingPercent = 0.3f};
  CircleBattleRankingRewardMaster mixed{.MinRanking = 11, .MaxRankingPercent = 0.1f};
  EXPECT_TRUE(NeedsMark(ranks, 4, {}));
  EXPECT_FALSE(NeedsMark(ranks, 11, {}));
  EXPECT_FALSE(NeedsMark(ranks, {}, 5.f));
  // The master holds fractions and the player's share comes in percent: 25.9 is 0.259, between 0.1
  // and 0.3.
  EXPECT_TRUE(NeedsMark(shares, {}, 25.9f));
  EXPECT_FALSE(NeedsMark(shares, {}, 31.f));
  // A mixed row starts at a rank and ends at a share, so 7 percent is enough without a rank.
  EXPECT_TRUE(NeedsMark(mixed, {}, 7.f));
  EXPECT_EQ(TitleOf(ranks), "2位-10位");
  EXPECT_EQ(TitleOf(mixed), "11位-TOP10%");
}
