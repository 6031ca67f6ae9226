/*
 * Checks what the header shows, computed afresh from the store by two static From functions. One
 * turns the time since exploring began into a state and a clock text; the other fills in the
 * player's numbers as far as the flags of a screen ask for them. The tests change the store or the
 * flags and compare the finished texts.
 */
#include "game_ui/header/header_state.h"

#include "api/records/all.h"
#include "tests/game_ui/services/rules_test.h"

struct HeaderStateTest : RulesTest {};

TEST_F(HeaderStateTest, ExploringSlowsDownAndEnds) {
  using enum MiningStates;
  using std::chrono::minutes;
  EXPECT_EQ(MiningProgressModel::From(db, time.Date).State, None) << "nobody explores";
  db.Update({Mining{.Id = 1, .MiningMasterId = 5}});
  EXPECT_EQ(MiningProgressModel::From(db, time.Date).State, None) << "since when is not known";
  // Stage minutes count from the start and not from the stage before: the second stage ends at
  // 1507, which is 25 hours and 7 minutes.
  db.Update({MiningMinute{.Id = 1, .StartedAt = time.Date},
             MiningStageMaster{.Id = 1, .MiningMasterId = 5, .StageOrder = 1, .StageMinutes = 720},
             MiningStageMaster{.Id = 2, .MiningMasterId = 5, .StageOrder = 2, .StageMinutes = 1507}});
  // A border belongs to the state after it, so 720 is already Slow and 1507 is Stop. From then on
  // the time stands still, even at 9999.
  struct {
    int After;
    MiningStates State;
    const char* Time;
  } cases[] = {{0, Active, "0時間0分"},   {719, Active, "11時間59分"}, {720, Slow, "12時間0分"},
               {1506, Slow, "25時間6分"}, {1507, Stop, "25時間7分"},   {9999, Stop, "25時間7分"}};
  for (auto& [after, state, text] : cases) {
    auto progress = MiningProgressModel::From(db, time.Date + minutes(after));
    EXPECT_EQ(progress.State, state) << after;
    EXPECT_EQ(progress.Time, text) << after;
  }
}

TEST_F(HeaderStateTest, OnlyWhatAScreenAsksForIsCounted) {
  db.Update({User{.Id = 1, .Name = PlayerText("<b>太郎"), .PlayerRank = 12, .VipRank = 12345},
             Currency{.Id = 1, .Money = 123'456, .FreeGem = 300}, PaidGem{.Id = 1, .Gem = 50},
             PaidGem{.Id = 2, .Gem = 20}, Character{.Id = 1, .CombatPower = 1'234'000},
             Character{.Id = 2, .CombatPower = 567}, Item{.Id = 9, .ItemMasterId = 77, .Stock = 8},
             ItemMaster{.Id = 77, .AssetId = "key"}});
  auto plain = HeaderUserModel::From(db, {.EnableFlags = HeaderFlags::Gem});
  // Money and the VIP rank are filled in although the flags name gems alone.
  EXPECT_EQ(plain.Money, "123K");
  // 300 free gems and 50 + 20 paid ones. The paid share is told separately only with ShowPaidCore.
  EXPECT_EQ(plain.Gems, "370");
  EXPECT_EQ(plain.PaidGems, "");
  EXPECT_EQ(plain.Tickets + plain.Rank, "");
  EXPECT_EQ(plain.VipRank, "12345");

  auto whole =
      HeaderUserModel::From(db, {.EnableFlags = HeaderFlags::Profile | HeaderFlags::Ticket | HeaderFlags::Point,
                                 .ShowPaidCore = true,
                                 .TicketMasterId = 77,
                                 .PointMasterId = 0});
  EXPECT_EQ(whole.PaidGems, "有償 70");
  // The sum over both characters, 1,234,000 + 567.
  EXPECT_EQ(whole.TotalPower, "1,234,567");
  EXPECT_EQ(whole.Tickets, "8");
  EXPECT_EQ(whole.TicketPicture, "TII/key");
  // An id of 0 names no item: the count is 0 and there is no picture. Joining the two texts checks
  // both at once.
  EXPECT_EQ(whole.Points + whole.PointPicture, "0");
}
