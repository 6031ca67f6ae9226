/*
 * Hands notices straight to the running game, through its message broker or as arguments of the
 * news window, and follows what the player then sees. The tests build these notices themselves,
 * with ids and levels from the newest player or the game's master data where they have to fit.
 */
#include "game_ui/news/news.h"

#include "api/records/all.h"
#include "api/store/memory_db.h"
#include "engine/hand.h"
#include "game_ui/services/notifications_broker.h"
#include "standin/rows.h"
#include "tests/walk/walk.h"

/// What the server tells with an answer comes over home, one after the other.
TEST_F(Walk, ARiseIsCelebratedUntilThePlayerHasSeenIt) {
  GoHome();
  auto& notifications = Get<IGameNotificationsMessageBroker>();
  auto student = server->NewestPlayer()->All<Character>().front();
  // Four notices go out in one call, but only three windows are awaited below. Once the third is
  // closed no LevelUpWindow may be left, so the mission notice must not open one.
  notifications.Publish({
      PlayerRankUp{.IsRankUp = true,
                   .BeforeRank = 9,
                   .AfterRank = 10,
                   .ReceivedThings = {{ReceivedThing{.Type = ThingTypes::FreeGem, .Quantity = 50}}}},
      MiningLevelUp{.IsLevelUp = true, .BeforeLevel = 1, .AfterLevel = 2},
      AffectionLevelUp{.UCharacterId = student->Id, .BeforeLevel = 0, .AfterLevel = student->AffectionLevel},
      MissionUpdate{.MissionMasterId = 1, .MissionStageMasterId = 1},
  });
  // In the order in which they were published, each with its level after the rise: the rank goes
  // from 9 to 10, so the first window has to say 10.
  for (auto [picture, level] :
       {std::pair{"rank_up", 10}, {"mining_up", 2}, {"affection_up", student->AffectionLevel}}) {
    Await("LevelUpWindow/button");
    engine.Pass(1.5);
    Picture(picture);
    EXPECT_EQ(TextOf("LevelUpWindow/currentText"), std::to_string(level)) << picture;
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

/// Notices of the same name come week after week.
TEST_F(Walk, EveryArticleBeginsAtItsTop) {
  GoHome();
  ArticleAnnouncementMaster notice{.Category = AnnouncementCategories::Information,
                                   .TabCategory = AnnouncementTabCategories::Important,
                                   .Title = "メンテナンスのお知らせ"};
  // Forty paragraphs make the text taller than its view, or it could not be dragged as far as is
  // asked below.
  for (int i = 0; i < 40; ++i) {
    notice.Elements.push_back(
        ArticleBodyElement{.Type = ArticleElementTypes::BodyTextLeftAligned, .Text = "定期メンテナンスを行います。"});
  }
  Open(Navigator(), NewsArgs{.ArticleAnnouncementMasters = {notice, notice}}).Forget();
  // The first article is left scrolled down, and the second is an exact copy of it. That is why
  // the zero below shows that the place in the text isn't carried over.
  for (auto* article : {"articles/article", "articles/article#1"}) {
    Await(article);
    engine.Pass(0.5);
    Tap(article);
    engine.Pass(0.5);
    auto text = Hand::Find("articleText");
    EXPECT_EQ(text.Get("contentY").AsNumber(), 0);
    EXPECT_FALSE(IsSeen("banner")) << "it has none";
    EXPECT_EQ(Hand::Drag("articleText", {0, 300}), "");
    engine.Pass(1);
    EXPECT_GT(text.Get("contentY").AsNumber(), 100);
    Tap("CustomFirstButton");
  }
}
