#include <algorithm>

#include "api/records/all.h"
#include "game_ui/mission/mission.h"
#include "tests/walk/walk.h"
#include "ui_framework/navigator.h"

/// What was done today is received by one tap; its points fill the gauge, and the chest on the way pays by itself.
TEST_F(Walk, AMissionFillsTheGaugeAndOpensItsChest) {
  GoHome();
  MoveTo(game->Services().Get<IGameNavigator>(), MissionArgs{}).Forget();
  Await("Mission/scrollView");
  engine.Pass(1.5);
  Picture("missions");

  auto& player = *server->NewestPlayer();
  auto paid = [&] {
    return std::ranges::count_if(player.All<Mission>(), [](auto& mission) { return mission->RewardReceivedStageOrder > 0; });
  };
  auto before = paid();
  Tap("receiveAll");
  for (int i = 0; i < 12; ++i) {
    if (IsSeen("OkButton")) {
      Picture("mission_reward");
      Tap("OkButton");
    }
    engine.Pass(0.5);
    if (i == 2) Picture("mission_gain");
  }
  Picture("missions_received");
  EXPECT_GT(paid(), before);
  EXPECT_THAT(errors, testing::IsEmpty());
}
