/*
 * Follows players through the title: a new one who agrees, downloads and gives a birthday, a known
 * one who only taps, one who comes back from the game, and one who uses the title's menu. The
 * tests press what a player would press and compare what is seen with the requests counted by
 * Asked() and with the records in the client's store. HasAgreed() has to come before Start() where
 * the agreement is not part of the walk.
 */
#include "api/records/maze_run.h"
#include "api/records/notification.h"
#include "api/records/player.h"
#include "api/store/memory_db.h"
#include "engine/device.h"
#include "engine/files.h"
#include "game_ui/home/home.h"
#include "game_ui/services/maze_state_service.h"
#include "game_ui/services/notifications_broker.h"
#include "game_ui/services/throttled_api_service.h"
#include "game_ui/title/title.h"
#include "platform/platform.h"
#include "tests/walk/walk.h"

TEST_F(Walk, ANewPlayerAgreesChoosesAndArrives) {
  Start();
  engine.Pass(2);
  Picture("caution");
  Await("startButton");
  engine.Pass(3);
  Picture("title");
  Tap("menuButton");
  engine.Pass(1);
  Picture("title_menu");
  Tap("CancelButton");
  Tap("startButton");
  Await("AgreementWindow");
  engine.Pass(1);
  Picture("agreement");
  Tap("termsTick");
  Tap("privacyTick");
  Tap("OkButton");
  engine.Pass(1);
  Picture("download_question");
  Tap("OkButton");
  engine.Pass(2);
  Picture("download_preview");
  Tap("OkButton");
  engine.Pass(0.3);
  Picture("download");
  Await("CancelButton", 90);
  Tap("CancelButton");  // everything has been downloaded
  Await("entering");
  // Waits for at most 100 times 0.1 seconds and looks at each step, since a prompt to touch that
  // shows only briefly would be missed by a single look at the end.
  for (int i = 0; i < 100 && !IsSeen("BirthdayInputWindow"); ++i) {
    engine.Pass(0.1);
    ASSERT_FALSE(IsSeen("touchToStart")) << "another press would do nothing";
  }
  TellBirthday();
  Await("advance");  // the first story
}

TEST_F(Walk, AReturningPlayerIsHomeWithOneTap) {
  HasAgreed();
  Start();
  Tap("startButton");
  Arrive();
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// Behind the title may wait another player, of whom nothing is known yet.
TEST_F(Walk, WhoComesBackFromTheTitleIsAskedAboutAnew) {
  GoHome();
  // Requests are counted from here. The second visit to home may not add one, but the visit after
  // the title must add exactly one.
  auto before = Asked("/inboxes/check");
  MoveToHome(Navigator()).Forget();
  engine.Pass(2);
  EXPECT_EQ(Asked("/inboxes/check"), before) << "an answer holds for some minutes";

  auto& news = Get<IGameNotificationsMessageBroker>();
  auto& maze = Get<IMazeStateService>();
  // Two at once: the first opens its window and the second still waits behind it when the player
  // leaves. Neither may appear over the title.
  news.Publish({PlayerRankUp{.IsRankUp = true}, PlayerRankUp{.IsRankUp = true}});
  Await("LevelUpWindow");
  EXPECT_TRUE(Await(maze.GetState()));
  auto& friends = Get<IThrottledApiService>();
  friends.ClearCache();
  // The cache is cleared while this request is under way. Its answer must not fill the new cache,
  // so the next call has to ask the server again and the count grows by one.
  auto late = friends.GetApiFriendsReceivedRequests();
  friends.ClearCache();
  Await(late);
  auto askedForFriends = Asked("/receivedRequests");
  Await(friends.GetApiFriendsReceivedRequests());
  EXPECT_EQ(Asked("/receivedRequests"), askedForFriends + 1) << "an answer that comes late is another player's";

  MoveToStartScene(Navigator()).Forget();
  Await("startButton");
  EXPECT_FALSE(HasWindow());
  // The state was loaded above, so an empty one here shows that the way to the title has dropped
  // it.
  EXPECT_FALSE(*maze.State);
  Tap("startButton");
  Arrive();
  EXPECT_EQ(Asked("/inboxes/check"), before + 1);
}

TEST_F(Walk, TheTitleMenuServesBeforeTheGame) {
  std::string page;
  // The browser is replaced by a function that keeps the address in a local variable. It is taken
  // out again at the end of the test, before that variable is gone.
  Device::SetBrowser([&](const std::string& address) {
    page = address;
    return true;
  });
  HasAgreed();
  Start();
  Tap("menuButton");
  Tap("OpenContactPage");
  EXPECT_THAT(page, testing::HasSubstr("/contact?code=0&"));  // who has not entered is nobody yet

  Tap("OpenSystemSettingWindow");
  engine.Pass(1);
  Picture("settings");
  Tap("SystemSettingWindow/CancelButton");

  // Counts the bundles on the disk at the time of the call, so that the same question can be put
  // before and after the clearing.
  auto kept = [] { return Files::List(Files::CacheFolder() + "/bundles").size(); };
  auto before = kept();
  Tap("OpenCacheModalWindow");
  engine.Pass(1);
  Picture("clear_cache");
  Tap("OkButton");
  EXPECT_LT(kept(), before);

  Tap("OpenServerSelectionWindow");
  engine.Pass(1);
  Picture("worlds");
  Tap("worldGroup#1");
  engine.Pass(1);
  Picture("worlds_all");
  Tap("world#2");
  engine.Pass(1);
  Picture("world_begin");
  Tap("OkButton");
  engine.Pass(1);
  Tap("TitleMenuWindow/CancelButton");
  Tap("idButton");
  engine.Pass(0.5);
  Picture("world_chosen");
  EXPECT_THAT(TextOf("idButton"), testing::HasSubstr("ゲーム開始後"));
  Tap("startButton");
  Arrive();
  // The world that was chosen at the title has to hold in the platform's settings and, below, in
  // the user's record that came with the game.
  EXPECT_EQ(Get<IPlatform>().WorldMasterId(), 2);
  MoveToStartScene(Navigator(), nullptr).Forget();
  Await("startButton");
  Tap("idButton");
  auto user = Get<IMemoryDB>().Users.First();
  EXPECT_EQ(user->WorldMasterId, 2);
  EXPECT_EQ(TextOf("idButton"), "ID: " + std::string(user->Code));
  Device::SetBrowser({});
}
