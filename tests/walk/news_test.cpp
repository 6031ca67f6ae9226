#include "api/records/all.h"
#include "api/store/memory_db.h"
#include "game_ui/services/notifications_broker.h"
#include "standin/rows.h"
#include "tests/walk/walk.h"

/// What the server tells with an answer comes over home, one after the other.
TEST_F(Walk, ARiseIsCelebratedUntilThePlayerHasSeenIt) {
  GoHome();
  auto& notifications = Get<IGameNotificationsMessageBroker>();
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

/// What the player has just reached is announced, and one tap leads there.
TEST_F(Walk, AnOpenedFeatureIsAnnounced) {
  GoHome();
  auto& services = game->Services();
  auto feature =
      services.Get<IMemoryDB>().UnlockFunctionsMaster.GetByUnlockFunctionType[UnlockFunctionTypes::LevelLink];
  services.Get<IGameNotificationsMessageBroker>().Publish({UnlockFunctionOpen{.UnlockFunctionMasterId = feature->Id}});
  Await("UnlockFeatureWindow");
  engine.Pass(1.5);
  Picture("feature_opened");
  Tap("OkButton");
  engine.Pass(1);
  EXPECT_FALSE(IsSeen("UnlockFeatureWindow"));
  EXPECT_THAT(errors, testing::IsEmpty());
}
