#include "api/records/all.h"
#include "game_ui/services/notifications_broker.h"
#include "tests/walk/walk.h"

/// What the server tells with an answer comes over home, one after the other.
TEST_F(Walk, ARiseIsCelebratedUntilThePlayerHasSeenIt) {
  GoHome();
  auto& notifications = game->Services().Get<IGameNotificationsMessageBroker>();
  auto student = server->NewestPlayer()->All<Character>().front();
  notifications.Publish({
      PlayerRankUp{.IsRankUp = true,
                   .BeforeRank = 9,
                   .AfterRank = 10,
                   .ReceivedThings = {{ReceivedThing{.Type = ThingTypes::FreeGem, .Quantity = 50}}}},
      MiningLevelUp{.IsLevelUp = true, .BeforeLevel = 1, .AfterLevel = 2},
      AffectionLevelUp{.UCharacterId = student->Id, .BeforeLevel = 0, .AfterLevel = student->AffectionLevel},
      MissionUpdate{.MissionMasterId = 1, .MissionStageMasterId = 1},
  });
  for (auto* picture : {"rank_up", "mining_up", "affection_up"}) {
    Await("LevelUpWindow/button");
    engine.Pass(1.5);
    Picture(picture);
    Tap("LevelUpWindow/button");
  }
  engine.Pass(2);
  EXPECT_FALSE(IsSeen("LevelUpWindow"));
}
