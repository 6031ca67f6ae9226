/*
 * Walks through the gacha from the choice of a draw to its result, with all that may come between:
 * a price, a film, cards, a call, gifts, a lost connection or a refusal. The switches of the
 * server fix what is drawn and which call fails, and those of the line delay or lose single files.
 * What counts as truth is the server's list of draws and students, read by Rolls() and Students().
 * The tests mostly compare it before and after, so that a draw is neither lost nor made twice.
 */
#include "game_ui/gacha/gacha.h"

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/endpoints/character.h"
#include "api/endpoints/debug.h"
#include "api/endpoints/goods.h"
#include "api/records/all.h"
#include "api/store/memory_db.h"
#include "base/random.h"
#include "game_ui/services/notifications_broker.h"
#include "game_ui/title/title.h"
#include "standin/rows.h"
#include "standin/switches.h"
#include "tests/walk/walk.h"
#include "ui_framework/navigator.h"
#include "ui_framework/open.h"

namespace {

constexpr i64 SpringGacha = 1, LiveGacha = 2, WishGacha = 3, StepGacha = 5, FriendGacha = 6, PaidGacha = 7,
              DailyDraw = 61;

struct GachaWalk : Walk {
  void OpenGacha(i64 gacha) {
    MoveTo(Navigator(), GachaArgs{.GachaMasterId = gacha}).Forget();
    // The roll button is the sign that the page is there. A gacha without one, or one that is
    // closed, cannot be opened this way.
    Await("guideRollHole");
    engine.Pass(1.5);
  }
  /// Until the player looks at the result.
  void DrawWithGifts() {
    // Searches for a package of gifts among all details and gives it to every one of them, so that
    // any draw brings something besides. At least one detail must have a package, because the
    // value is read without a check.
    std::optional<i64> gifts;
    for (auto detail : server->TheWorld().All<GachaDetailMaster>()) {
      if (detail->BonusRewardPackageMasterId) gifts = i64(*detail->BonusRewardPackageMasterId);
    }
    for (auto detail : server->TheWorld().All<GachaDetailMaster>()) {
      detail.Edit().BonusRewardPackageMasterId = *gifts;
      server->Define(detail);
    }
    OpenGacha(SpringGacha);
    Tap("guideRollHole2");
    Tap("CurrencyConsumptionWindow/OkButton");
    // The first skip ends the film and shows the cards, the second passes over the introductions
    // to the result. Other tests below skip in the same two steps.
    Tap("skipButton");
    Tap("skipButton");
    Await("rollButton");
  }
  // Both count the server's rows, not those of the client, and so tell what really happened even
  // if an answer was lost. A draw of ten is a single row in Rolls().
  std::size_t Students() const { return server->NewestPlayer()->All<Character>().size(); }
  std::size_t Rolls() const { return server->NewestPlayer()->All<Gacha>().size(); }

  /// Reads everything that is told until the result can be left.
  int ReadCards(double seconds = 90) {
    int cards = 0;
    // The result with its buttons or a window with gifts ends the reading. Whoever calls this has
    // to deal with either.
    auto isOver = [this] { return IsSeen("rollButton") || IsSeen("backButton") || IsSeen("RewardModalWindow"); };
    // Only the 0.7 seconds of each turn are counted, not the longer look at an entrance, so 90
    // seconds allow up to 129 turns. The loop also ends quietly when the time is up; the caller
    // has to check what is seen then.
    for (double passed = 0; passed < seconds && !isOver(); passed += 0.7) {
      engine.Pass(0.7);
      if (IsSeen("entrance")) {
        engine.Pass(0.8);
        Picture("gacha_entrance");
        EXPECT_EQ(Hand::Tap("entrance"), "");
      } else if (IsSeen("studentCard")) {
        // Counts taps on cards, not students. A card that is still there after the next 0.7
        // seconds is tapped and counted again.
        if (++cards == 1) Picture("gacha_card");
        EXPECT_EQ(Hand::Tap("studentCard"), "");
      }
    }
    return cards;
  }
  /// Whoever was drawn without an answer introduces themselves all the same.
  void MeetWhoHasCome() {
    Await("GachaBioPerformanceWindow");
    EXPECT_GT(ReadCards(), 0);
    // ReadCards() stops as soon as the window with the rewards is seen. It gets a second to open
    // before it is closed.
    engine.Pass(1);
    Tap("RewardModalWindow/OkButton");
  }
};

}  // namespace

TEST_F(GachaWalk, TheMenuLeadsFromOneGachaToAnother) {
  // Every banner is made to lead to the same gacha, so it does not matter which of them the menu
  // shows first.
  for (auto banner : server->TheWorld().All<BannerMaster>()) {
    banner.Edit().JumpType = JumpTypes::Gacha;
    banner.Edit().JumpTargetId = WishGacha;
    server->Define(banner);
  }
  GoHome();
  OpenGacha(SpringGacha);
  Tap("menuButton");
  Tap("navigationBanners");
  Await("wishlistButton");
  engine.Pass(1);
  EXPECT_FALSE(IsSeen("navigationBanners"));
}

/// A ten-draw from its button to the last card: nobody is skipped, and the server holds all who came.
TEST_F(GachaWalk, ADrawBringsStudentsWhoIntroduceThemselves) {
  // The chance is fixed before anything is drawn, so that the film and its cards are the same on
  // each run.
  FixChance(7);
  GoHome();
  server->Set().draw = "new";
  OpenGacha(SpringGacha);
  Picture("gacha");
  auto known = Students();

  Tap("guideRollHole2");
  Await("CurrencyConsumptionWindow");
  Picture("gacha_price");
  // The promised rest has to be read while the window is open. It is compared with the tickets at
  // the very end, after the draw has been paid.
  auto left = TextOf("CurrencyConsumptionWindow/afterStockText");
  Tap("CurrencyConsumptionWindow/OkButton");
  Await("startButton");
  engine.Pass(2);
  Picture("gacha_letters");
  Tap("post2");
  engine.Pass(1.3);
  Picture("gacha_delivery");
  Await("rosterCard0");
  engine.Pass(0.4);
  Picture("gacha_cards");
  EXPECT_GT(ReadCards(), 0);
  engine.Pass(1);
  Picture("gacha_result");
  EXPECT_EQ(Rolls(), 1u);
  EXPECT_GT(Students(), known);

  Tap("rosterCard0");
  Await("studentCard");
  engine.Pass(1);
  EXPECT_NE(TextOf("studentCard/secondName"), TextOf("studentCard/studentName"));
  Tap("studentCard");
  Tap("backButton");
  Await("guideRollHole");
  // The sign before the number makes the whole number count: a promise of 15 would otherwise also
  // pass for a rest of 5.
  EXPECT_THAT(left, testing::EndsWith(">" + TextOf("ticket")));
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// Also by somebody who already presses for the next page.
TEST_F(GachaWalk, ADrawThatIsPaidIsSeen) {
  GoHome();
  for (auto* way : {"footerItem", "homeButton", "menuButton"}) {
    SCOPED_TRACE(way);
    OpenGacha(SpringGacha);
    Tap("guideRollHole2");
    Tap("CurrencyConsumptionWindow/OkButton");
    // Presses another way out and the Back key every 0.02 seconds, up to 150 times, until the film
    // begins. The result of the tap is dropped, because the button may well be covered at that
    // moment.
    for (double passed = 0; passed < 3 && !IsSeen("startButton"); passed += 0.02) {
      (void)Hand::Tap(way);
      Hand::Back();
      engine.Pass(0.02);
    }
    // The film is still there to be skipped, so none of those presses has led away from the paid
    // draw.
    Tap("skipButton");
    Tap("skipButton");
    Tap("backButton");
    Await("guideRollHole");
  }
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(GachaWalk, LettersComeBeforeTheStudentsWhomTheyBring) {
  GoHome();
  server->Set().draw = "new";
  OpenGacha(SpringGacha);
  // Files from these two folders are lost from here on. The film must begin within three seconds
  // all the same, and the student who waits for them is shown as on her way.
  line.Loses = [](auto& url) { return url.contains("/SBES/") || url.contains("/SBC/"); };
  Tap("guideRollHole2");
  Tap("CurrencyConsumptionWindow/OkButton");
  Await("startButton", 3);
  Tap("startButton");
  Await("rosterCard0");
  // Reads cards for up to 300 times 0.1 seconds until one of the students has to be waited for.
  // The steps are short so that her entrance is caught.
  for (int i = 0; i < 300 && !IsSeen("entrance"); ++i) {
    if (IsSeen("studentCard")) (void)Hand::Tap("studentCard");
    engine.Pass(0.1);
  }
  Picture("gacha_on_her_way");
  Tap("skipButton");
  Tap("backButton");
  Await("guideRollHole");
}

TEST_F(GachaWalk, NobodyIsLoadedAfterADrawThatWasSkipped) {
  GoHome();
  server->Set().draw = "new";
  OpenGacha(SpringGacha);
  // On so slow a line much is still to be loaded when the player skips, which is what this test
  // needs. The waits below are longer for the same reason.
  line.BytesPerSecond = 100'000;
  Tap("guideRollHole2");
  Tap("CurrencyConsumptionWindow/OkButton");
  Await("startButton", 60);
  Tap("skipButton");
  Await("rosterCard0", 30);
  Tap("skipButton");
  Tap("backButton");
  Await("guideRollHole");
  engine.Pass(1);
  int figures = 0;
  // Used only to count: it adds one for each request that matches and returns false, so that
  // nothing is lost. It is set after the player has left the result, and from then on at most one
  // figure may still be asked for.
  line.Loses = [&](auto& url) {
    figures += url.contains("/SCS/") && url.ends_with(".json");
    return false;
  };
  engine.Pass(60);
  EXPECT_LE(figures, 1) << "who was on her way already still comes";
}

TEST_F(GachaWalk, TheFilmOfADrawCanBeSkippedWhileItStillLoads) {
  GoHome();
  OpenGacha(SpringGacha);
  Random::SetSource([] { return 0.8; });  // Lumo laughs about how the letters look
  bool isLoading = false;
  // Notes the moment at which the effect is asked for and slows the line to 2 seconds from there.
  // The last return first sets the flag and then gives false, so the request is not held back,
  // only late.
  line.Holds = [&](auto& url) {
    if (!url.contains("EmotionsIconVfx")) return false;
    line.Delay = 2;
    return isLoading = true, false;
  };
  Tap("guideRollHole2");
  Tap("CurrencyConsumptionWindow/OkButton");
  // Looks every 0.05 seconds, far less than the delay of 2 seconds, so that the skip below falls
  // into the loading. Without the effect the test ends here instead of passing for nothing.
  for (int i = 0; i < 300 && !isLoading; ++i) engine.Pass(0.05);
  ASSERT_TRUE(isLoading);
  EXPECT_EQ(Hand::Tap("skipButton"), "");
  engine.Pass(5);
  TapUntil("skipButton", "rollButton");
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// Who is in a hurry sees the cards at once, and may draw again from there. What the steps give besides comes at last.
TEST_F(GachaWalk, ADrawCanBeSkippedToItsCardsAndRepeatedAsOftenAsItMay) {
  GoHome();
  OpenGacha(SpringGacha);
  Tap("guideRollHole2");
  Tap("CurrencyConsumptionWindow/OkButton");
  Tap("skipButton");
  Tap("skipButton");
  // The second draw starts from the result of the first, without a return to the gacha's page. The
  // server must have two draws at the end.
  Tap("rollButton");
  Tap("CurrencyConsumptionWindow/OkButton");
  Tap("skipButton");
  Tap("skipButton");
  EXPECT_EQ(Rolls(), 2u);
  Tap("backButton");
  Await("guideRollHole");
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(GachaWalk, WhatADrawGivesBesidesIsToldAlsoOnTheWayToTheShop) {
  GoHome();
  DrawWithGifts();
  auto& player = *server->NewestPlayer();
  // The purse is emptied in the server's row, and the call after it gives the client an answer to
  // learn it from. The window then offers the way to the shop instead of the draw.
  player.Edit(player.Only<Currency>(), [](Currency& purse) { purse.FreeGem = 0; });
  Ask(GetApiPartyRental);
  Tap("rollButton");
  Tap("CurrencyConsumptionWindow/CustomFirstButton");
  Await("Shop");
  // The gifts of the first draw are still untold when the player leaves the result. They have to
  // appear once the shop is reached.
  Await("RewardModalWindow");
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(GachaWalk, NothingOfADrawIsToldOverTheTitle) {
  for (double delay : {0.02, 0.1, 0.3, 1.0}) {
    SCOPED_TRACE(delay);
    // Set back in each round, because the delay of the round before would otherwise slow down the
    // way home and the draw. Only the way to the title is tried with the different delays, which
    // shift the moment at which the gifts could be told.
    line.Delay = 0.1;
    GoHome();
    DrawWithGifts();
    line.Delay = delay;
    MoveToStartScene(Navigator(), std::make_shared<StartArgs>(true)).Forget();
    Await("startButton");
    // Looks again and again for 3 seconds, as a window that comes late would escape a single look.
    for (int i = 0; i < 30; ++i) {
      EXPECT_FALSE(IsSeen("RewardModalWindow"));
      engine.Pass(0.1);
    }
  }
}

/// A call comes before some of the best draws.
TEST_F(GachaWalk, SomebodyMayCallBefore) {
  // A call comes only by chance, so the chance is fixed at its upper end and the server is told to
  // draw one of the best.
  Random::SetSource([] { return 0.999; });
  GoHome();
  server->Set().draw = "pickup";
  OpenGacha(LiveGacha);
  Tap("guideRollHole");
  Tap("CurrencyConsumptionWindow/OkButton");
  Await("talkButton");
  engine.Pass(1.5);
  Picture("gacha_phone");
  Tap("talkButton");
  Await("caller");
  engine.Pass(1);
  Picture("gacha_call");
  Tap("goOn");
  EXPECT_EQ(ReadCards(), 1);
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// Once, also when the connection breaks between the store and the draw. Home hands it out then.
TEST_F(GachaWalk, WhatWasPaidForIsDrawnOnce) {
  GoHome();
  OpenGacha(PaidGacha);
  // The points grow with what was paid. If they are the same at the end as after the purchase,
  // nothing was paid a second time.
  auto paid = [&] { return server->NewestPlayer()->Only<VipRank>()->Point; };
  Tap("guideRollHole");
  // A pending draw at the server means that the purchase is booked and the draw is still to come.
  // The steps of 0.02 seconds are short enough to cut the connection between the two.
  for (int i = 0; i < 200 && server->NewestPlayer()->All<PendingGacha>().empty(); ++i) engine.Pass(0.02);
  server->Set().dropConnections = true;
  Tap("emergency/CancelButton");
  server->Set().dropConnections = false;
  Tap("system/CancelButton");
  Tap("system/OkButton");
  // Taken after the connection is back and before the draw is handed out, so that a second payment
  // on the way would show.
  auto once = paid();
  EXPECT_GT(once, 0);
  Tap("startButton");
  Await("studentCard");
  EXPECT_FALSE(IsSeen("spineContainer")) << "home's students leave the stage to the new one";
  ReadCards();
  EXPECT_TRUE(IsSeen("spineContainer"));
  Await("RewardModalWindow");
  Picture("gacha_bonus");
  Tap("OkButton");
  EXPECT_EQ(Rolls(), 1u);
  EXPECT_EQ(paid(), once);
}

/// It is made again where it has not reached the server. Otherwise the player finds its students among their own.
TEST_F(GachaWalk, ADrawWhoseAnswerIsLostIsMadeOnce) {
  GoHome();
  server->Set().draw = "new";
  for (bool hasArrived : {false, true}) {
    SCOPED_TRACE(hasArrived);
    auto known = Students(), before = Rolls();
    OpenGacha(SpringGacha);
    Tap("guideRollHole");
    // The window has to be open and at rest before the switches are set, so that the next call to
    // break is the draw itself.
    Await("CurrencyConsumptionWindow/OkButton");
    engine.Pass(1);
    // With no calls left until the drop, the next one fails. This switch decides whether the
    // server has carried it out before: if so, the draw may not be repeated; if not, it must be.
    server->Set().losesAnswers = hasArrived;
    server->Set().callsUntilDrop = 0;
    Tap("CurrencyConsumptionWindow/OkButton");
    if (hasArrived) {
      Await("TextModalWindow/CancelButton");
      engine.Pass(1);
      Picture("gacha_without_answer");
      Tap("TextModalWindow/CancelButton");
      MeetWhoHasCome();
    } else {
      Tap("startButton");
      ReadCards();
      Tap("backButton");
    }
    Await("guideRollHole");
    EXPECT_EQ(Rolls(), before + 1);
    EXPECT_EQ(Students(), known + 1);
    // The client has to know as many students as the server, also where the answer that would have
    // told it of the new one was lost.
    EXPECT_EQ(std::ssize(Get<IMemoryDB>().Characters), std::ssize(server->NewestPlayer()->All<Character>()));
  }
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// The next one, too, which the player makes as they look at the last.
TEST_F(GachaWalk, ALostDrawLeadsFromTheLastResultToWhatThePlayerHas) {
  GoHome();
  OpenGacha(SpringGacha);
  Tap("guideRollHole2");
  Tap("CurrencyConsumptionWindow/OkButton");
  Tap("skipButton");
  Tap("skipButton");
  Tap("rollButton");
  // Set only now, so that the first draw still got its answer. The second reaches the server, as
  // the two draws counted below show, but the player is told nothing of it.
  line.Loses = [](auto& url) { return url.ends_with("/roll"); };
  Tap("CurrencyConsumptionWindow/OkButton");
  Tap("TextModalWindow/CancelButton");
  MeetWhoHasCome();
  Await("guideRollHole");
  EXPECT_EQ(Rolls(), 2u);
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// Where it was the first one, which everybody is given on their way.
TEST_F(GachaWalk, TheDrawOfALessonLeadsOnWithoutAnAnswer) {
  GoHome();
  auto& db = Get<IMemoryDB>();
  Tutorial seen = *db.Tutorials.First();
  // Each stage has one bit, counted from 0 while stages count from 1. All bits are set except that
  // of the gacha: for a stage 3, 1u << 2 is 4, and its complement leaves only that bit empty. The
  // lesson of the gacha is thus the one still open.
  seen.ClearedStages = {static_cast<i32>(~(1u << (int(TutorialStageTypes::Gacha) - 1))), -1};
  db.Update({seen});
  MoveTo(Navigator(), GachaArgs{}).Forget();
  Tap("guideText");
  engine.Pass(1);
  line.Loses = [](auto& url) { return url.ends_with("/roll"); };
  Tap("guideRollHole");
  Tap("TextModalWindow/CancelButton");
  MeetWhoHasCome();
  Await("screenOnButton");
  EXPECT_EQ(Rolls(), 1u);
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(GachaWalk, ARefusedDrawShowsAndCostsNothing) {
  GoHome();
  OpenGacha(SpringGacha);
  auto known = Students();
  Tap("guideRollHole");
  Await("CurrencyConsumptionWindow");
  server->Set().fault = "混みあっています";
  Tap("CurrencyConsumptionWindow/OkButton");
  engine.Pass(2);
  // The fault is taken back before the windows are closed, so that calls made on the way back are
  // answered again.
  server->Set().fault.clear();
  for (int i = 0; i < 20 && IsSeen("OkButton"); ++i) Tap("OkButton");
  EXPECT_TRUE(IsSeen("guideRollHole"));
  EXPECT_FALSE(IsSeen("startButton"));
  EXPECT_EQ(Rolls(), 0u);
  EXPECT_EQ(Students(), known);
  // A draw that was refused must leave the notifications on, or later news would not be told.
  EXPECT_TRUE(Get<IGameNotificationsMessageBroker>().Enabled());
}

/// Sixteen wishes count when all are made, and are found again among the rates.
TEST_F(GachaWalk, WishesAreSavedAndChangeTheRates) {
  GoHome();
  Ask(PostApiDebugUnlockFunctionOpen, opt<i64>(10));
  for (int i = 0; i < 20; ++i) CloseWhatIsTold();
  OpenGacha(WishGacha);
  Tap("wishlistButton");
  for (int row = 0; row < 4; ++row) {
    // Each row has four places, so the rows begin at wish 0, 4, 8 and 12. One visit to the
    // selection fills a whole row, and the four rows make the sixteen.
    Tap("WishlistWindow/wish#" + std::to_string(4 * row));
    Await("WishlistCharacterSelectWindow");
    engine.Pass(0.5);
    for (int i = 0; i < 4; ++i) Tap("candidate#" + std::to_string(i));
    if (row == 0) Picture("gacha_wishes");
    Tap("WishlistCharacterSelectWindow/OkButton");
    engine.Pass(0.5);
  }
  Picture("gacha_wishlist");
  Tap("WishlistWindow/OkButton");
  engine.Pass(1);
  // The fourth place of a row is filled last, so its value shows that a whole row has reached the
  // server.
  EXPECT_TRUE(server->NewestPlayer()->With<&GachaWish::GachaMasterId>(WishGacha)->CuteCharacterMasterId4);
  Tap("rateButton");
  Await("GachaRateWindow");
  engine.Pass(1);
  Picture("gacha_wished_rates");
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// What was open when the server closed the gacha is gone with it.
TEST_F(GachaWalk, AGachaThatClosesBehindAWindowLeadsHome) {
  GoHome();
  Ask(PostApiDebugUnlockFunctionOpen, opt<i64>(10));
  for (int i = 0; i < 20; ++i) CloseWhatIsTold();
  OpenGacha(WishGacha);
  Tap("wishlistButton");
  Await("WishlistWindow");
  server->Set().closedFeatures = 1;
  Ask(GetApiFlashes);  // any answer tells it
  // The wishes are sent to a gacha that is closed by now. The player is told so once, and
  // confirming it must take away this window as well as the page behind it.
  Tap("WishlistWindow/OkButton");
  Tap("TextModalWindow/OkButton");
  Await("screenOnButton");
  engine.Pass(1);
  EXPECT_FALSE(HasWindow());
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(GachaWalk, WithoutAnyGachaItSaysSo) {
  GoHome();
  auto& db = Get<IMemoryDB>();
  for (auto gacha : db.GachasMaster) {
    // A default time as the end puts every gacha into the past. Only the client's store is
    // changed, from which the page makes its list.
    gacha.Edit().EndDate = Instant{};
    db.Update({gacha});
  }
  MoveTo(Navigator(), GachaArgs{}).Forget();
  Await("banners");
  engine.Pass(1);
  Picture("gacha_none");
  EXPECT_FALSE(IsSeen("rateButton"));
  EXPECT_FALSE(IsSeen("guideRollHole"));
}

TEST_F(GachaWalk, TheDrawOfTheDayIsThereAgainOnTheNext) {
  GoHome();
  auto& time = Get<IAdjustedTime>();
  // The draw of today is put straight into the server's rows, and the call after it lets the
  // client learn of it before the page is opened.
  server->NewestPlayer()->Add(Gacha{.GachaDetailMasterId = DailyDraw, .RolledAt = time.Now()});
  Ask(GetApiFlashes);
  OpenGacha(FriendGacha);
  // Reads the state of the button itself, as it stays in sight when it cannot be used.
  auto canRoll = [] { return !Hand::Find("guideRollHole").Get("roll")["DisableText"].AsBool(); };
  EXPECT_FALSE(canRoll());
  // A full day ahead reaches the next day at whatever hour the test runs. The client learns the
  // new time from the next answer, and the open page must follow without being opened again.
  server->Set().secondsAhead += 24 * 3600;
  Ask(GetApiFlashes);
  engine.Pass(3);
  EXPECT_TRUE(canRoll());
}

TEST_F(GachaWalk, RatesAndRulesCanBeRead) {
  GoHome();
  OpenGacha(StepGacha);
  // This tap has to do nothing: no window with a price may open for a step whose turn has not
  // come.
  Tap("guideRollHole2");  // the second step comes after the first
  engine.Pass(1);
  EXPECT_FALSE(IsSeen("CurrencyConsumptionWindow"));
  Picture("gacha_steps");
  Tap("rateButton");
  Await("GachaRateWindow");
  engine.Pass(1);
  Picture("gacha_rates");
  EXPECT_THAT(TextOf("GachaRateWindow/rate"), testing::EndsWith("%"));
  Tap("GachaRateWindow/CancelButton");
  Tap("detailButton");
  Await("GachaDetailWindow");
  engine.Pass(1);
  Picture("gacha_rules");
  Tap("GachaDetailWindow/CancelButton");
  EXPECT_THAT(errors, testing::IsEmpty());
}
