/*
 * Plays the first minutes of a day through the real screens, tapping named items and comparing
 * what is shown with the records that the test's server keeps. Two clocks drive it: engine.Pass
 * lets the game run for some seconds, while server->Set().secondsAhead shifts the server's date,
 * and the shifts add up. A test first brings the player home or to the title, then moves the date
 * or breaks the line, and at last looks at the windows. Stamps are counted on the server, so a
 * window that merely looks right does not pass for a stamp given.
 */
#include "game_ui/login_bonus/login_bonus.h"

#include <algorithm>

#include "api/connection/adjusted_time.h"
#include "api/connection/game_zone.h"
#include "api/records/all.h"
#include "game_ui/present_box/present_box.h"
#include "game_ui/services/notifications_broker.h"
#include "standin/rows.h"
#include "standin/switches.h"
#include "tests/walk/walk.h"
#include "ui_framework/navigator.h"

/// The day's stamp lands at home, news follow, and what the game has sent waits in its box.
TEST_F(Walk, ANewDayBringsStampsNewsAndPresents) {
  HasAgreed();
  CorrectOldNews();
  Start();
  Tap("startButton");
  Await("OkButton", 40);
  server->Set().secondsAhead += 120;  // the news are a minute old
  engine.Pass(1.5);
  Picture("login_stamp");
  Tap("OkButton");
  // At most one button is tapped in a round, since the next window may need time to come up. The
  // loop gives up silently after 40 rounds; the Await below it is what demands the article.
  for (int i = 0; i < 40 && !IsSeen("News"); ++i) {
    for (auto* button : {"OkButton", "next", "close"}) {
      if (!IsSeen(button)) continue;
      engine.Pass(1);
      Picture("news_" + std::to_string(i));
      Tap(button);
      break;
    }
    engine.Pass(0.5);
  }
  Await("News/article");
  engine.Pass(1);
  Picture("news");
  EXPECT_EQ(Hand::Find("News/article").Get("row")["TitleText"].AsText(), "春の応援ログイン")
      << "the first tab with news";
  Tap("News/article");
  engine.Pass(1);
  Picture("news_article");
  Tap("News/CustomFirstButton");
  Tap("News/CancelButton");
  engine.Pass(2);

  auto& navigator = Navigator();
  MoveTo(navigator, PresentBoxArgs{}).Forget();
  Await("PresentBox/receive");
  engine.Pass(1);
  Picture("presents");
  // Counts afresh on the server at each call, so the same lambda serves before and after the tap.
  auto waiting = [&] {
    return std::ranges::count_if(server->NewestPlayer()->All<Inbox>(), [](auto& one) { return !one->ReceivedAt; });
  };
  auto before = waiting();
  auto first = TextOf("PresentBox/message");
  Tap("PresentBox/receive");
  Tap("OkButton");
  EXPECT_EQ(waiting(), before - 1);
  // The message on top changes only if the next present reads differently, so the first two
  // waiting presents must not share a text.
  EXPECT_NE(TextOf("PresentBox/message"), first);

  // A second start on the same day: the stamps and news read above must not come again.
  Start();
  Tap("startButton");
  Await("screenOnButton");
  engine.Pass(3);
  EXPECT_FALSE(HasWindow()) << "all has been told";
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// Neither between what is told at home, nor while the server hands out what was asked for.
TEST_F(Walk, NothingGetsBrightBetweenWindowsThatFollowEachOther) {
  HasAgreed();
  Start();
  Tap("startButton");
  auto readAll = [this](int windows) {
    Await("OkButton", 40);
    engine.Pass(2);
    Get<IGameNotificationsMessageBroker>().Publish({PlayerRankUp{.IsRankUp = true}, PlayerRankUp{.IsRankUp = true}});
    // light is the lowest opacity since the last tap and enters least only when another window is
    // tapped. If the backdrop sinks to 0.6 between two windows, the next tap makes least 0.6 and
    // the test fails. The last fade to 0 is followed by no tap and therefore does not count.
    double light = 1, least = 1;  // of the backdrop, until it goes for good
    int read = 0;
    for (double passed = 0; passed < 3; passed += 0.05) {
      for (auto* button :
           {"OkButton", "LevelUpWindow/button", "NewsPopWindow/next", "NewsPopWindow/close", "News/CancelButton"}) {
        // Tap answers with an empty text when it has reached the button. A button that is visible
        // but still covered is not counted and is tried again.
        if (!IsSeen(button) || !Hand::Tap(button).empty()) continue;
        ++read;
        // The three seconds are counted from the last tap, so the loop runs on for as long as
        // windows follow each other.
        passed = 0;
        least = std::min(least, light);
        light = 1;
      }
      engine.Pass(0.05);
      light = std::min(light, Hand::Find("backdrop").Opacity());
    }
    // Without this count a run in which no window came would pass, as least would still be 1.
    EXPECT_GE(read, windows);
    EXPECT_EQ(least, 1);
  };
  readAll(7);

  MoveTo(Navigator(), PresentBoxArgs{}).Forget();
  Tap("PresentBox/receive");
  readAll(3);
}

/// A missed day is collected from the list of running bonuses.
TEST_F(Walk, AMissedDayIsCollectedLater) {
  GoHome();
  auto& navigator = Navigator();
  navigator.OpenWindow("GameUi/LoginBonusListWindow").Forget();
  Await("LoginBonusListWindow");
  engine.Pass(1);
  Picture("login_list");
  auto month = server->NewestPlayer()->All<LoginBonus>().front();
  OpenLoginBonusWindow(navigator, *month, false).Forget();
  Await("MonthlyLoginBonusWindow/day");
  engine.Pass(1);
  Picture("login_month");
  auto days = server->NewestPlayer()->Remembered().LoginBonusDays.size();
  EXPECT_THAT(Hand::Find("loginCount").Get("note").AsText(), testing::StartsWith(std::to_string(days)));
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// Nobody has to leave the game for the next day's stamp.
TEST_F(Walk, WhoeverPlaysThroughTheNightIsStampedAtHome) {
  GoHome();
  auto days = [this] { return server->NewestPlayer()->Remembered().LoginBonusDays.size(); };
  auto before = days();
  MoveTo(Navigator(), PresentBoxArgs{}).Forget();
  Await("PresentBox/receive");
  Hand::Back();
  Arrive();
  engine.Pass(3);
  // Coming home on the same day must not stamp, so the one stamp more below is owed to the new
  // date.
  EXPECT_EQ(days(), before);

  ComeHomeTomorrow();
  Await("SpecialLoginBonusWindow", 40);
  EXPECT_EQ(days(), before + 1);
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// The connection breaks when the server has just stamped the first day of a month, in which the count begins anew.
TEST_F(Walk, AStampWhoseAnswerWasLostIsSeenAllTheSame) {
  GoHome();
  auto comeBack = [this](Instant::Duration later) {
    server->Set().secondsAhead += std::chrono::duration_cast<std::chrono::seconds>(later).count();
    Start();
    Await("startButton");
    engine.Pass(2);
  };
  auto calls = [this] {
    return std::ranges::count_if(server->Requests(), [](auto& path) { return path.find("/api/") != path.npos; });
  };
  constexpr std::chrono::days Day{1};
  auto now = Get<IAdjustedTime>().Now();
  // Day 0 of the following month stands for the last day of this one, and ToInstant has to carry
  // it back. Starting from tomorrow keeps the result after today: 10 March gives 31 March, but 31
  // March gives 30 April.
  auto lastOfMonth = GameDate::From(now + Day);
  ++lastOfMonth.Month, lastOfMonth.Day = 0;
  comeBack(lastOfMonth.ToInstant() - now);
  auto before = calls();
  Tap("startButton");
  // An undisturbed start on the last of the month serves as a measure: position is the number of
  // API calls from the tap until the second tryReceive was asked.
  for (int i = 0; i < 400 && Asked("/tryReceive") < 2; ++i) engine.Pass(0.05);
  auto position = calls() - before;

  comeBack(Day);
  server->Set().losesAnswers = true;
  // With 0 the very next call is hit, hence the minus one: if position is 12, eleven calls get
  // through and the twelfth loses its answer. This holds only while both starts make the same
  // calls in the same order.
  server->Set().callsUntilDrop = int(position) - 1;
  Tap("startButton");
  for (int i = 0; i < 200 && !IsSeen("MonthlyLoginBonusWindow"); ++i) CloseWhatIsTold();
  Await("MonthlyLoginBonusWindow");
  engine.Pass(1.5);
  Picture("login_found");
}

/// While the answer is on its way, or before their windows. Whoever has read of the day hears nothing more of it.
TEST_F(Walk, WhoEndsTheGameBeforeTheyHaveSeenTheDaysStampsSeesThemTheNextTime) {
  HasAgreed();
  auto readsOfTheMonth = [this] {
    Tap("startButton");
    bool isRead = false;
    for (int i = 0; i < 60 && !(IsSeen("screenOnButton") && !HasWindow()); ++i) {
      // Looked for before anything is closed, and kept with |=, because the window is gone by the
      // time home is reached.
      isRead |= IsSeen("MonthlyLoginBonusWindow");
      CloseWhatIsTold();
    }
    engine.Pass(3);
    return isRead;
  };
  Start();
  Tap("startButton");
  // Stops as soon as the request is out. The server must have the rows already, though the player
  // has seen nothing of them.
  for (int i = 0; i < 200 && !Asked("/tryReceive"); ++i) engine.Pass(0.05);
  EXPECT_FALSE(server->NewestPlayer()->All<LoginBonus>().empty());
  Start();
  Tap("startButton");
  Await("SpecialLoginBonusWindow", 40);
  // Ended with the window open but unread, so the next start has to tell of the month again; the
  // start after that must not.
  Start();
  EXPECT_TRUE(readsOfTheMonth());
  Start();
  EXPECT_FALSE(readsOfTheMonth());
}
