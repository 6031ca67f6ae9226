#include "game_ui/mission/mission.h"

#include <algorithm>

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/endpoints/goods.h"
#include "api/records/all.h"
#include "game_ui/seven_days/seven_days.h"
#include "standin/rows.h"
#include "standin/switches.h"
#include "tests/walk/walk.h"
#include "ui_framework/navigator.h"

/// What was done today is received by one tap; its points fill the gauge, and the chest on the way pays by itself.
TEST_F(Walk, AMissionFillsTheGaugeAndOpensItsChest) {
  GoHome();
  MoveTo(Navigator(), MissionArgs{}).Forget();
  Await("Mission/scrollView");
  engine.Pass(1.5);
  Picture("missions");
  Tap("chest#0");
  Await("PointRewardWindow/reward");
  engine.Pass(1);
  Picture("mission_chest");
  Tap("PointRewardWindow/CancelButton");
  engine.Pass(1);

  auto& player = *server->NewestPlayer();
  auto paid = [&] {
    return std::ranges::count_if(player.All<Mission>(),
                                 [](auto& mission) { return mission->RewardReceivedStageOrder > 0; });
  };
  auto before = paid();
  // Read only now, after the chest has been opened, so that the differences below come from
  // receiveAll alone.
  auto points = TextOf("Mission/point");
  Tap("receiveAll");
  // How many windows the rewards bring isn't fixed here, so each OkButton is tapped as it turns
  // up, for twelve rounds of half a second. The picture of the gain belongs to the third round.
  for (int i = 0; i < 12; ++i) {
    if (IsSeen("OkButton")) {
      Picture("mission_reward");
      Tap("OkButton");
    }
    engine.Pass(0.5);
    if (i == 2) Picture("mission_gain");
  }
  Picture("missions_received");
  EXPECT_NE(TextOf("Mission/point"), points);
  EXPECT_GT(paid(), before);
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(Walk, AMissionThatAWindowHasFulfilledCanBeReceivedAtOnce) {
  GoHome();
  auto& player = *server->NewestPlayer();
  // Two hours are put behind the mining before the page opens, so that there is something to
  // receive below.
  player.Edit(player.Only<MiningMinute>(),
              [](MiningMinute& minute) { minute.StartedAt = minute.StartedAt - std::chrono::hours(2); });
  MoveTo(Navigator(), MissionArgs{}).Forget();
  Await("Mission/scrollView");
  engine.Pass(1);
  // The row is looked up anew at each call, so the list may change its order in between. Rows 0 to
  // 8 are searched; without a match the name ends in #9.
  auto mining = [this] {
    int row = 0;
    while (row < 9 && !TextOf("Mission/description#" + std::to_string(row)).contains("採掘")) ++row;
    return "Mission/action#" + std::to_string(row);
  };
  EXPECT_EQ(TextOf(mining()), "挑戦");
  Tap(mining());
  Tap("IdleActivityWindow/guideReceiveHole");
  Tap("RewardModalWindow/OkButton");
  Tap("IdleActivityWindow/CancelButton");
  engine.Pass(1);
  Picture("mission_fulfilled");
  EXPECT_EQ(TextOf(mining()), "受取");
}

/// What a day of the first week has brought steps back in its list, and its points move the gauge. The next day waits.
TEST_F(Walk, ADayOfTheFirstWeekIsReceived) {
  GoHome();
  auto& player = *server->NewestPlayer();
  i64 group = player.All<GradualMissionGroup>().front()->GradualMissionGroupMasterId;
  MoveTo(Navigator(), SevenDaysMissionArgs{group}).Forget();
  Await("SevenDaysMission/action");
  engine.Pass(1.5);
  Picture("seven_days");
  auto textOf = [](const char* item) { return Hand::Find(item).Get("text").AsText(); };
  auto first = textOf("SevenDaysMission/description");
  Tap("SevenDaysMission/category#1");
  EXPECT_EQ(textOf("SevenDaysMission/description"), first);
  Tap("SevenDaysMission/chest");  // tells of the thing that these points bring
  engine.Pass(1.5);
  Picture("seven_days_reward");
  EXPECT_TRUE(IsSeen("ItemDetailWindow"));
  Hand::Back();
  engine.Pass(1);

  Tap("receiveAll");
  Tap("OkButton");
  engine.Pass(3);
  Picture("seven_days_received");
  EXPECT_NE(textOf("SevenDaysMission/description"), first);
  EXPECT_TRUE(textOf("SevenDaysMission/point").starts_with("10"));
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// It opens together with all else that a new day brings, also before the player's eyes.
TEST_F(Walk, ADayOfTheFirstWeekOpensWithTheDayOfTheGame) {
  GoHome();
  i64 group = server->NewestPlayer()->All<GradualMissionGroup>().front()->GradualMissionGroupMasterId;
  MoveTo(Navigator(), SevenDaysMissionArgs{group}).Forget();
  Await("SevenDaysMission/action");
  auto first = TextOf("SevenDaysMission/description");
  auto& time = Get<IAdjustedTime>();
  // Moves the clock by what is still missing to the wanted moment, so the second call adds on to
  // the first: from two minutes before the reset to two seconds after it are 122 seconds, less
  // what has passed meanwhile. The cast drops fractions, for which the two seconds leave room.
  auto secondDayAt = [&](Instant moment) {
    server->Set().secondsAhead += std::chrono::duration_cast<std::chrono::seconds>(moment - time.Now()).count();
    Ask(GetApiFlashes);  // any answer tells the date
    engine.Pass(3);
    Tap("SevenDaysMission/category#1");
    return TextOf("SevenDaysMission/description");
  };
  // Taken once, before the clock moves, so both moments are measured from the same reset.
  auto reset = time.NextDailyResetTime();
  EXPECT_EQ(secondDayAt(reset - std::chrono::minutes(2)), first);
  EXPECT_NE(secondDayAt(reset + std::chrono::seconds(2)), first);
  EXPECT_THAT(errors, testing::IsEmpty());
}
