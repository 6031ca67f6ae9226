#include "api/records/all.h"
#include "game_ui/home/home.h"
#include "game_ui/mission/mission.h"
#include "standin/rows.h"
#include "standin/switches.h"
#include "tests/walk/walk.h"
#include "ui_framework/navigator.h"

struct WeekWalk : Walk {
  standin::Player& Me() { return *server->NewestPlayer(); }
  /// Gems, money and items together: whatever is given makes it more.
  i64 Wealth() {
    auto purse = Me().Only<Currency>();
    i64 sum = purse->Money + purse->FreeGem;
    for (auto& item : Me().All<Item>()) sum += item->Stock;
    return sum;
  }
  std::size_t DaysStamped() { return Me().Remembered().LoginBonusDays.size(); }
  void ComeBack() {
    Start();
    Tap("startButton");
    Arrive(90);
  }
};

/// Each day of the first week has its stamp and its missions, once, however often the player comes back.
TEST_F(WeekWalk, EachDayGivesOnce) {
  GoHome();
  for (int day = 1; day <= 7; ++day) {
    MoveTo(Navigator(), MissionArgs{}).Forget();
    Await("receiveAll");
    engine.Pass(1);
    Tap("receiveAll");
    engine.Pass(2.5);  // the gauge fills, and its chest opens
    for (int i = 0; i < 12; ++i) CloseWhatIsTold();
    MoveToHome(Navigator()).Forget();
    Arrive();

    auto wealth = Wealth();
    ComeBack();
    EXPECT_EQ(Wealth(), wealth) << "day " << day << " gave something again";
    auto stamped = DaysStamped();
    server->Set().secondsAhead += 24 * 3600;
    ComeBack();
    EXPECT_EQ(DaysStamped(), stamped + 1) << "after day " << day;
    EXPECT_GT(Wealth(), wealth) << "after day " << day;
    Picture("day" + std::to_string(day));
  }
  EXPECT_THAT(errors, testing::IsEmpty());
}
