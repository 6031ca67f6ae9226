/*
 * Walks through the game as a player and checks what pages tell on arrival, above all when the
 * player leaves early, taps twice or is led elsewhere. The tests prepare the state by editing
 * server records, asking debug endpoints or changing the local store, then start a move and let
 * time pass. Moves are started with Forget, so a page is still on its way while the test goes on,
 * and the length of the next Pass decides how far it gets. Waiting loops are bounded, so something
 * that never appears fails a check instead of hanging the run.
 */
#include <set>

#include "api/connection/api_client.h"
#include "api/endpoints/circle.h"
#include "api/endpoints/debug.h"
#include "api/records/all.h"
#include "api/store/memory_db.h"
#include "app/background_manager.h"
#include "game_ui/character/character.h"
#include "game_ui/circle_battle/circle_battle_top.h"
#include "game_ui/home/home.h"
#include "game_ui/home_settings/home_settings.h"
#include "game_ui/maze/maze.h"
#include "game_ui/present_box/present_box.h"
#include "game_ui/services/episode_service.h"
#include "standin/rows.h"
#include "standin/switches.h"
#include "tests/walk/walk.h"

/// What a page tells as the player arrives, and how it stands then.
struct ArrivalWalk : Walk {
  /// As somebody who is on their way elsewhere, in every frame.
  void PressOnUntil(std::string_view told) {
    // 1200 steps of a sixtieth make 20 seconds at the longest. The result of each tap is dropped,
    // because a button may be seen and still be covered by something else.
    for (int i = 0; i < 1200 && !IsSeen(told); ++i) {
      for (auto* way : {"BackButton", "homeButton", "footerGacha"}) {
        if (IsSeen(way)) (void)Hand::Tap(way);
      }
      engine.Step(1 / 60.);
    }
    EXPECT_TRUE(IsSeen(told)) << told;
  }
  // Either panel may be missing. The stronger blur of the two counts, and 0 is the answer when
  // neither is there.
  double BlurOfRoom() {
    double blur = 0;
    for (auto* panel : {"background/panel#0/image", "background/panel#1/image"}) {
      if (auto image = Hand::Find(panel)) blur = std::max(blur, image.Get("blur").AsNumber());
    }
    return blur;
  }
};

TEST_F(ArrivalWalk, WhoLeavesTheMazeAtOnceIsToldWhatItHasPaid) {
  GoHome();
  auto& player = *server->NewestPlayer();
  auto area = server->TheWorld().All<MazeLevelMaster>().front();
  // Both are set before the maze is opened, so that a daily reward is due on the first arrival.
  player.Edit(player.Only<Maze>(), [&](Maze& maze) {
    maze.MaxClearedLevelMasterId = area->Id;
    maze.CanReceiveDailyRewards = true;
  });
  Get<IEpisodeService>().PostRead(Get<IMemoryDB>().MazesMaster.First()->IntroductionEpisodeMasterId, false).Forget();
  engine.Pass(1);
  MoveTo(Navigator(), MazeArgs()).Forget();
  // A tenth of a second only: the player turns back while the page is still arriving.
  engine.Pass(0.1);
  PressOnUntil("RewardModalWindow");
  // Somebody else may lead the player away: then it is told there.
  MoveTo(Navigator(), PresentBoxArgs()).Forget();
  Await("PresentBox/receive");
  engine.Pass(1);
  Tap("RewardModalWindow/OkButton");
  engine.Pass(2);
  EXPECT_FALSE(IsSeen("RewardModalWindow"));
  // The second visit must stay silent, since the reward has been told once already.
  MoveTo(Navigator(), MazeArgs()).Forget();
  engine.Pass(5);
  EXPECT_FALSE(IsSeen("RewardModalWindow"));
}

/// Who taps twice, or goes back at once, reads it all the same.
TEST_F(ArrivalWalk, TheNextPressDoesNotCloseWhatTheFirstHasBrought) {
  GoHome();
  MoveTo(Navigator(), PresentBoxArgs()).Forget();
  Await("PresentBox/receive");
  engine.Pass(1);
  // The point is kept, not the button: once the window lies over it, a tap by name would be
  // refused, while a tap at the point lands on whatever is there.
  auto place = Hand::Find("PresentBox/receive").OnCanvas().Center();
  Tap("PresentBox/receive");
  Await("RewardModalWindow");
  // Three rounds, at 0, 0.1 and 0.2 seconds, each with a tap and a step back while the window is
  // still fresh.
  for (double passed = 0; passed < 0.3; passed += 0.1) {
    Hand::TapAt(place);
    Hand::Back();
    engine.Pass(0.1);
  }
  engine.Pass(1);
  EXPECT_TRUE(IsSeen("RewardModalWindow"));
}

TEST_F(ArrivalWalk, WhoLeavesTheBossAtOnceIsToldThatTheLastOneIsBeaten) {
  GoHome();
  Ask(PostApiCircleJoinRequest, text("C00000001"));
  // Set before the page is opened, so that its first answer already tells of a battle in this
  // state.
  server->Set().circleBattle = "waiting";
  MoveTo(Navigator(), CircleBattleTopArgs{}).Forget();
  Await("leaderMessage");
  engine.Pass(1.5);
  Tap("startButton");
  PressOnUntil("ResultRewardWindow");
  MoveToHome(Navigator()).Forget();
  Tap("skipButton");  // a new day has begun meanwhile
  // First whatever the new day tells is closed until home is free, then closing goes on until the
  // result comes up by itself.
  for (int i = 0; i < 200 && !IsSeen("screenOnButton"); ++i) CloseWhatIsTold();
  for (int i = 0; i < 200 && !IsSeen("ResultRewardWindow"); ++i) CloseWhatIsTold();
  Tap("ResultRewardWindow/button");
}

TEST_F(ArrivalWalk, NewsThatTheNextPageCutShortAreShownAgain) {
  HasAgreed();
  CorrectOldNews();
  Start();
  Tap("startButton");
  // Each kind of news goes through the same round: it appears, is cut short by a move, is absent
  // over the other page, and is back after the return. Reading it to its end clears the way for
  // the next kind.
  for (auto* news : {"NewsPopWindow", "News"}) {
    for (int i = 0; i < 400 && !IsSeen(news); ++i) {
      if (IsSeen("OkButton")) (void)Hand::Tap("OkButton");
      engine.Pass(0.1);
    }
    MoveTo(Navigator(), PresentBoxArgs()).Forget();
    Await("PresentBox/receive");
    engine.Pass(1);
    EXPECT_FALSE(IsSeen(news));
    Hand::Back();
    Await(news);
    for (auto* read : {"NewsPopWindow/next", "NewsPopWindow/close"}) {
      while (IsSeen(read)) Tap(read);
    }
  }
}

TEST_F(ArrivalWalk, AGreatDayBeginsInItsOwnScenery) {
  HasAgreed();
  Start();
  Tap("startButton");
  std::set<std::string> seen;
  for (int i = 0; i < 1200 && !IsSeen("SpecialLoginBonusWindow/OkButton"); ++i) {
    engine.Step(1 / 60.);
    // Noted in every frame, so that a background which shows for a single one is caught too.
    seen.insert(Get<IBackgroundManager>().Args().Key);
  }
  Tap("SpecialLoginBonusWindow/OkButton");
  for (int i = 0; i < 50; ++i) CloseWhatIsTold();
  // With the windows closed this is the key of the usual room, which must not be among those seen
  // before the bonus window.
  auto room = Get<IBackgroundManager>().Args().Key;
  EXPECT_FALSE(seen.contains(room)) << "it would only flash up";
  EXPECT_EQ(engine.Canvas().Find("spineContainer").Opacity(), 1);
}

/// The room waits for its turn, however the line is.
TEST_F(ArrivalWalk, AfterAFilmAndAStampThePlayerIsHome) {
  GoHome();
  // Taken before the first great day, as the measure for what must be back after each round.
  auto room = Get<IBackgroundManager>().Args().Key;
  for (double delay : {0.08, 0.15, 0.23}) {
    SCOPED_TRACE(delay);
    // The server's memory of what was shown is reset in every round; the film and the pictures are
    // expected three times, not once.
    server->NewestPlayer()->Remember().PicturesDays = {1};  // long ago
    server->NewestPlayer()->Remember().FilmsTold.clear();
    line.Delay = delay;
    ComeHomeTomorrow();
    Tap("skipButton");
    Tap("OkButton");
    double shimmer = 0;
    for (int i = 0; i < 1200 && !IsSeen("SpecialLoginBonusWindow/OkButton"); ++i) {
      engine.Step(1 / 60.);
      // The highest opacity over all frames is kept, so one frame in which the figure shines
      // through is enough to fail.
      shimmer = std::max(shimmer, engine.Canvas().Find("spineContainer").Opacity());
    }
    engine.Pass(1);
    Picture("home_great_day");
    EXPECT_EQ(shimmer, 0) << "nobody is seen through the pictures";
    EXPECT_GT(BlurOfRoom(), 0);
    Tap("SpecialLoginBonusWindow/OkButton");
    for (int i = 0; i < 50; ++i) CloseWhatIsTold();
    Picture("home_after_great_day");
    EXPECT_EQ(Get<IBackgroundManager>().Args().Key, room);
    EXPECT_EQ(BlurOfRoom(), 0);
    EXPECT_EQ(engine.Canvas().Find("spineContainer").Opacity(), 1);
  }
}

/// Its scenery takes a moment to come, and somebody else may lead the player away meanwhile.
TEST_F(ArrivalWalk, AGreatDayWaitsForThoseWhoLeaveBeforeItsWindow) {
  GoHome();
  ComeHomeTomorrow();
  auto isSceneryOnItsWay = [this] { return Get<IBackgroundManager>().Args().Key.contains("LoginBonus"); };
  for (int i = 0; i < 1200 && !isSceneryOnItsWay(); ++i) engine.Step(1 / 60.);
  // The test is about the gap between scenery and window. If the window stood already, leaving now
  // would prove something else.
  EXPECT_FALSE(IsSeen("SpecialLoginBonusWindow"));
  MoveTo(Navigator(), PresentBoxArgs{}).Forget();
  Await("PresentBox/receive");
  engine.Pass(1);
  Hand::Back();
  Tap("SpecialLoginBonusWindow/OkButton");
  // A hundred rounds of closing, to show that the window which was tapped away does not return.
  for (int i = 0; i < 100; ++i) {
    CloseWhatIsTold();
    EXPECT_FALSE(IsSeen("SpecialLoginBonusWindow")) << "once";
  }
  EXPECT_TRUE(IsSeen("screenOnButton"));
}

TEST_F(ArrivalWalk, GearsSpringOpenAlsoForThoseWhoArriveBeforeThem) {
  GoHome();
  auto& db = Get<IMemoryDB>();
  for (auto type : {UnlockFunctionTypes::Module, UnlockFunctionTypes::GearCustom}) {
    Ask(PostApiDebugUnlockFunctionOpen, db.UnlockFunctionsMaster.GetByUnlockFunctionType[type]->Id);
  }
  Ask(PostApiDebugGiveEnhanceCharacters);
  for (int i = 0; i < 8; ++i) CloseWhatIsTold();
  for (auto function : db.UnlockFunctions) {
    auto open = *function;
    // Only the gears are left as open but not yet seen. The other functions count as viewed, so
    // that their own announcements do not get in the way.
    bool isGears = open.UnlockFunctionMasterId->UnlockFunctionType == UnlockFunctionTypes::GearCustom;
    open.UnlockFunctionViewPhase =
        isGears ? UnlockFunctionViewPhases::Notification : UnlockFunctionViewPhases::OpenViewed;
    db.Update({open});
  }
  CharacterDetailArgs gears{.CharacterId = db.Characters.First()->Id, .TabType = CharacterDetailTabTypes::Module};
  MoveTo(Navigator(), gears).Forget();
  Await("gearCustomButton");
  MoveToHome(Navigator()).Forget();  // before the lock is open
  Await("screenOnButton");
  // The visit was too short for the lock to open, so the server must not have been told that it
  // was seen.
  EXPECT_EQ(Asked("openViewed"), 0);
  MoveTo(Navigator(), gears).Forget();
  Await("TextModalWindow");
  Picture("student_gears_told");
  Tap("TextModalWindow/CancelButton");
  engine.Pass(1);
  // One request over both visits: it is sent for the visit on which the window was really shown.
  EXPECT_EQ(Asked("openViewed"), 1);
}

TEST_F(ArrivalWalk, ThePictureOfHomeHangsBesideItsListsOnEveryVisit) {
  GoHome();
  for (bool isFirst : {true, false}) {
    MoveTo(Navigator(), HomeDisplaySettingArgs{}).Forget();
    Await("slot");
    engine.Pass(1);
    Tap("slot#1");
    engine.Pass(1.5);
    Picture(isFirst ? "home_display_first" : "home_display_again");
    // The place for the photo being there is not enough; it must have been taken, on the second
    // visit as on the first.
    EXPECT_TRUE(Hand::Find("HomeDisplaySetting").Find("photo").Get("isTaken").AsBool()) << isFirst;
    MoveToHome(Navigator()).Forget();
    Await("screenOnButton");
    engine.Pass(1);
  }
}
