/*
 * Checks what brings players back each day: the gauge of mission points, the mission lists and the
 * monthly login bonus. The mission tests write records, ask MissionLists for a category and move
 * the fixture's clock to see dates pass. The login bonus is played through its window, where
 * toasts tell the refusals and the recorded requests tell what was sent.
 */
#include "api/connection/game_zone.h"
#include "api/endpoints/home.h"
#include "api/records/item.h"
#include "api/records/login_bonus.h"
#include "api/records/mission.h"
#include "api/records/player.h"
#include "engine/device.h"
#include "game_ui/flows/reward_service.h"
#include "game_ui/login_bonus/login_bonus.h"
#include "game_ui/mission/mission_list.h"
#include "game_ui/mission/mission_points.h"
#include "tests/game_ui/fixture/screen_test.h"
#include "tests/game_ui/services/services_test.h"

using testing::Contains;
using testing::ElementsAre;

void RegisterIcons(Scope& root);
void RegisterItemDetail(Scope& root);
void RegisterLoginBonus(Scope& root);

TEST(PointGauge, ChestsStandAtEqualDistancesWhateverTheyCost) {
  struct Case {
    std::vector<i64> chests;
    i64 points;
    double place;
  };
  // Each chest owns an equal part of the gauge, filled evenly between two prices. 30 points are
  // past the first of three chests and halfway from 10 to 50: 1.5 / 3 = 0.5. A chest that costs 0
  // is passed from the start, so 25 of 50 gives 1.5 / 2 = 0.75. Without chests the gauge is full.
  for (auto& [chests, points, place] : std::vector<Case>{{{10, 50, 100}, 0, 0},
                                                         {{10, 50, 100}, 5, 0.5 / 3},
                                                         {{10, 50, 100}, 30, 0.5},
                                                         {{10, 50, 100}, 100, 1},
                                                         {{10, 50, 100}, 700, 1},
                                                         {{0, 50}, 25, 0.75},
                                                         {{}, 5, 1}}) {
    EXPECT_NEAR(CalculateGaugeRatio(points, chests), place, 1e-9) << points;
  }
}

struct MissionTest : ServicesTest {
  MissionTest() {
    RegisterIcons(root);
    root.Single<MissionLists>();
  }
};

TEST_F(MissionTest, WhatCanBeReceivedStandsFirstAndWhatIsOverIsGone) {
  using std::chrono::days;
  auto now = time.Date;
  i64 id = 0;
  // Order is the negative id, so of two missions in the same group the later one stands first.
  // There is a single stage with a goal of 3, so the flags turn into a stage order of 0 or 1.
  auto mission = [&](const char* name, i64 count, bool isReceived = false, opt<Instant> end = {},
                     opt<Instant> receiveEnd = {}) {
    ++id;
    db.Update({MissionMaster{.Id = id,
                             .Description = name,
                             .Order = i32(-id),
                             .Category = MissionCategories::Goal,
                             .EndDate = end,
                             .ReceiveEndDate = receiveEnd},
               MissionStageMaster{.Id = id, .MissionMasterId = id, .MissionStageOrder = 1, .StageGoalValue = 3},
               Mission{.Id = id,
                       .MissionMasterId = id,
                       .CurrentStageId = id,
                       .CurrentCount = count,
                       .ClearedStageOrder = count >= 3,
                       .RewardReceivedStageOrder = isReceived,
                       .IsRewardReceived = isReceived}});
  };
  mission("early", 1);
  mission("done", 3);
  mission("received", 3, true);
  mission("over", 1, false, now - days(1), now + days(1));
  // Its time to receive ends at this very moment, and it still counts.
  mission("over, but done", 5, false, now - days(1), now);
  mission("too late", 3, false, now - days(2), now - days(1));
  mission("new", 0, false, now + days(1));

  auto list = root.Get<MissionLists>().Of(MissionCategories::Goal, {});
  std::vector<std::string> names;
  for (auto& cell : list.Missions) names.push_back(cell.Description);
  // Missions with a waiting reward come first, then the running ones. What was received, missed or
  // left too long is gone.
  EXPECT_THAT(names, ElementsAre("over, but done", "done", "new", "early"));
  EXPECT_TRUE(list.CanReceiveInBulk && !list.IsCompleted);
  EXPECT_EQ(list.ExpiredTime, now + days(1));
}

/// Who relies on it must not miss a reward.
TEST_F(MissionTest, AnEventTellsHowLongItsMissionsCountAndThenHowLongTheyPay) {
  using std::chrono::days;
  auto now = time.Date;
  auto& lists = root.Get<MissionLists>();
  db.Update({EventGroupMaster{.Id = 1, .QuestCloseDate = now + days(3), .EndDate = now + days(5)},
             MissionMaster{.Id = 1,
                           .EventGroupMasterId = 1,
                           .Category = MissionCategories::EventGoal,
                           .EndDate = now + days(3),
                           .ReceiveEndDate = now + days(5)},
             Mission{.Id = 1, .MissionMasterId = 1, .ClearedStageOrder = 1}});
  EXPECT_EQ(lists.Of(MissionCategories::EventGoal, 1).ExpiredTime, now + days(3));
  EXPECT_THAT(lists.EmptyText(MissionCategories::EventDaily, 1), testing::HasSubstr("次の更新まで"));
  // The event closes in an hour, before another daily renewal could come, so the text no longer
  // promises one.
  time.Date = now + days(3) - std::chrono::hours(1);
  EXPECT_EQ(lists.EmptyText(MissionCategories::EventDaily, 1), "すべて達成しました！") << "nothing is renewed any more";
  time.Date = now + days(4);
  // Between the close on day 3 and the end on day 5 only rewards can still be fetched, so the
  // later date is told.
  EXPECT_EQ(lists.Of(MissionCategories::EventGoal, 1).ExpiredTime, now + days(5));
}

/// What is received is shown elsewhere.
struct NoRewards : IRewardService {
  Task<> Show(RewardModalWindowArgs, IGameNavigator::Flags) override { co_return; }
  Task<> NavigateReward(NavigateRewardArgs) override { co_return; }
  void TellLater(list<one<ReceivedThing>>) override {}
};

struct LoginBonusTest : ScreenTest {
  NoRewards rewards;
  LoginBonusTest() {
    for (auto feature : {RegisterIcons, RegisterItemDetail, RegisterLoginBonus}) feature(root);
    root.ExistingAs<IRewardService>(rewards);
    db.Update({User{.Id = 1}});
  }
};

TEST_F(LoginBonusTest, AMissedDayIsCollectedWhenItIsChosenAndPaidFor) {
  // Today is day 3 with two logins: day 2 was missed and is the one that can be collected.
  LoginBonus bonus{.Id = 5, .LoginBonusMasterId = 1, .LoginCount = 2, .Day = 3, .CollectableDays = {2}};
  db.Update({LoginBonusMaster{.Id = 1, .Name = "5月", .Type = LoginBonusTypes::Month}, bonus,
             LoginBonusCollection{.Id = 1, .LoginBonusMasterId = 1}});
  // Six months away and still between 1 and 12: January gives 7, July gives 1. It can never be the
  // present month, whenever the test runs.
  auto anotherMonth = (GameDate::From(Device::Now()).Month + 5) % 12 + 1;
  for (i32 day = 1; day <= 4; ++day) {
    LoginBonusDetailMaster row{.Id = day, .LoginBonusMasterId = 1, .Day = day, .LoginBonusThingPackageMasterId = 1};
    db.Update({row});
    // A second row for the same day, bound to the other month. If it were shown, "day#1" might no
    // longer be the second day.
    row.Id += 100, row.Month = anotherMonth;
    db.Update({row});
  }
  db.Update({LoginBonusThingMaster{
      .Id = 1, .LoginBonusThingPackageMasterId = 1, .ThingType = ThingTypes::Money, .ThingQuantity = 100}});
  auto month = Open(Navigator(), MonthlyLoginBonusArgs{{bonus.Id, false}});
  Pass();
  Tap("OkButton");
  // The names count from 0: "day#3" is day 4, still to come, and "day#1" is the missed day 2. The
  // tap on OkButton before this loop had nothing chosen, hence three toasts.
  for (auto* day : {"day#3", "day#1"}) {
    Tap(day);
    Tap("OkButton");
  }
  EXPECT_THAT(toasts.Texts, ElementsAre("報酬を選択してください", "選択中の報酬は受け取ることができません",
                                        "過去報酬の受取回数がない為、受け取ることができません"));

  db.Update({LoginBonusCollection{.Id = 1, .LoginBonusMasterId = 1, .AdditionalCount = 1}});
  // The old window goes first, so that the names tapped below belong to the new one.
  Tap("CancelButton");
  month = Open(Navigator(), MonthlyLoginBonusArgs{{bonus.Id, false}});
  Pass();
  Tap("day#1");
  Tap("OkButton");
  // Collecting a past day is confirmed in a second window before the request goes out.
  Tap("TextModalWindow/OkButton");
  // The 2 is the missed day. The Id of the bonus record, 5, does not appear in the path.
  EXPECT_THAT(api.Asked, Contains("PostApiLoginBonusesReceive /api/loginBonuses/1/2/receive"));
}
