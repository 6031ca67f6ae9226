/*
 * Walks back to pages, stories, settings and new days, and looks whether the player finds them as
 * they should be. The tests set `line` so that requests are late, lost or held, mostly once the
 * player is home, since the way there needs the line too. Times are chosen around the delay: a
 * look before it has passed shows what the client does by itself, a look after it what the answer
 * brought. Several end by asking that `errors` stayed empty.
 */
#include "api/connection/adjusted_time.h"
#include "api/connection/error_handler.h"
#include "api/records/all.h"
#include "api/store/memory_db.h"
#include "game_ui/character/character.h"
#include "game_ui/event/event.h"
#include "game_ui/home/home.h"
#include "game_ui/ranking/ranking.h"
#include "game_ui/settings/settings.h"
#include "game_ui/simulation/simulate.h"
#include "game_ui/students/character_top.h"
#include "standin/rows.h"
#include "standin/switches.h"
#include "tests/walk/walk.h"
#include "ui_framework/open.h"

/// Who comes back finds what they left, also when they are quicker than the line.
struct ReturnWalk : Walk {
  // Asks for both properties, so one check serves for whatever marks its choice either way.
  bool IsChosen(const std::string& tab) const {
    auto found = Hand::Find(tab);
    return found.Get("on").AsBool() || found.Get("checked").AsBool();
  }
  void GoBack() {
    Hand::Back();
    engine.Pass(1);
  }
  // Leaves the player in the story before the maze, reached through the reward's own window
  // without closing that first. The two tests that begin with this rely on it, hence the last
  // check that home is gone.
  void GoOnFromAReward() {
    GoHome();
    ComeHomeTomorrow();
    for (int i = 0; i < 200 && !IsSeen("RewardModalWindow"); ++i) CloseWhatIsTold();
    engine.Pass(1);
    Tap("RewardModalWindow/reward#1");  // the second day brings the same on every date
    Tap("ItemDetailWindow/tab#1");
    Tap("ItemDetailWindow/location#2");
    engine.Pass(3);
    EXPECT_FALSE(IsSeen("screenOnButton")) << "the maze begins with a story";
  }
};

/// Also where they had to make room meanwhile.
TEST_F(ReturnWalk, PagesStandAsThePlayerLeftThem) {
  GoHome();
  for (std::string choice :
       {"Exchange/category#1", "PresentBox/category#1", "Friend/category#1", "SchoolLevel/category#1",
        "Mission/category#1", "ItemList/category#1", "Shop/category#1", "Shop/shelfTabs/tab#1", "Episode/category#1",
        "CharacterList/affectionViewToggleButton", "CharacterList/value4", "HomeDisplaySetting/unownedDisplayButton"}) {
    // Cuts at the first slash only: `Shop/shelfTabs/tab#1` belongs to the page `Shop`.
    auto page = choice.substr(0, choice.find('/'));
    Navigator().MoveToComponent("GameUi/" + page).Forget();  // as the footer leads there, without a word of tabs
    Tap(choice);
    EXPECT_TRUE(IsChosen(choice)) << choice;
    MoveTo(Navigator(), RankingArgs{}).Forget();
    Await("Ranking");
    engine.Pass(1);
    // Comes while Ranking is shown, so the way back cannot rely on the old view and the choice
    // must have been kept elsewhere. The check before leaving tells a tab that never turned from
    // one that was forgotten.
    Navigator().ForgetViews();
    GoBack();
    Await(choice);
    EXPECT_TRUE(IsChosen(choice)) << choice;
  }
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(ReturnWalk, ATabTurnsBeforeItsPeopleHaveCome) {
  GoHome();
  Navigator().MoveToComponent("GameUi/Friend").Forget();
  Await("Friend/category#1");
  engine.Pass(1);
  line.Delay = 3;
  Tap("Friend/category#1");
  // Half a second of the three has passed, so the tab can only have turned by the tap itself.
  engine.Pass(0.5);
  EXPECT_TRUE(IsChosen("Friend/category#1"));
  engine.Pass(1);
  Picture("friend_tab");
}

/// Nothing waits for an answer that only the server needs.
TEST_F(ReturnWalk, TheNextPageReactsWhileAChoiceIsStillOnItsWay) {
  GoHome();
  Navigator().MoveToComponent("GameUi/HomeDisplaySetting").Forget();
  Tap("randomDisplayButton");
  // Both waits below give up after 3 seconds, well before the 10 an answer takes, so they fail if
  // a page waits for the server.
  line.Delay = 10;
  Hand::Back();
  Await("homeSettingsButton", 3);
  engine.Pass(1);
  EXPECT_EQ(Hand::Tap("homeSettingsButton"), "");
  Await("HomeSettings", 3);
  // Longer than the delay, so the choice has arrived when the server's own record is read.
  engine.Pass(25);
  EXPECT_TRUE(server->NewestPlayer()->Only<HomeBackgroundConfiguration>()->IsRandom);
  EXPECT_THAT(errors, testing::IsEmpty());
}

// ---- A story whose script got lost

TEST_F(ReturnWalk, ANewPlayerCanBeginAgainWhenTheFirstStoryIsLost) {
  HasAgreed();
  server->Set().guidesAreSeen = false;
  // Only the scripts of scenes are lost; the title and what else it loads still come.
  line.Loses = [](auto& url) { return url.contains("/master/scenes/"); };
  Start();
  Tap("startButton");
  TellBirthday();
  Tap("emergency/CancelButton");
  engine.Pass(1);
  Picture("story_lost");
  EXPECT_FALSE(IsSeen("advance"));
  line.Loses = nullptr;
  // The birthday is not told a second time: what was entered before the story failed has to be
  // kept, and the button leads straight to the story.
  Tap("startButton");
  Await("advance");
}

TEST_F(ReturnWalk, AnEventCanBeVisitedAgainWhenItsStoryIsLost) {
  GoHome();
  line.Loses = [](auto& url) { return url.contains("/master/scenes/"); };
  constexpr i64 StarWatch = 2;
  MoveTo(Navigator(), NewStoryEventArgs{.EventGroupMasterId = StarWatch}).Forget();
  Tap("OkButton");
  Tap("emergency/CancelButton");
  Await("screenOnButton");
  line.Loses = nullptr;
  // The same steps as before, now with the script. The story must begin, so the visit that failed
  // may not count as having seen it.
  MoveTo(Navigator(), NewStoryEventArgs{.EventGroupMasterId = StarWatch}).Forget();
  Tap("OkButton");
  Await("advance");
}

TEST_F(ReturnWalk, AFeatureOffersItsStoryAgainWhenThatIsLost) {
  GoHome();
  line.Loses = [](auto& url) { return url.contains("/master/scenes/"); };
  MoveTo(Navigator(), SimulateArgs{}).Forget();
  Tap("emergency/CancelButton");
  // Here the player goes back by hand, while a lost story of an event leads home by itself.
  GoBack();
  line.Loses = nullptr;
  MoveTo(Navigator(), SimulateArgs{}).Forget();
  Await("advance");
}

TEST_F(ReturnWalk, AChoiceThatIsOnItsWayIsSeenInTheSettings) {
  GoHome();
  line.Delay = 4;
  OpenSystemSettingWindow(Navigator()).Forget();
  Tap("invitations/tab#1");
  // Lets one of the four seconds pass, so the window is opened again while the choice is still
  // under way.
  GoBack();
  OpenSystemSettingWindow(Navigator()).Forget();
  Await("invitations");
  EXPECT_TRUE(IsChosen("invitations/tab#1"));
}

// ---- A new day

TEST_F(ReturnWalk, WhatANewDayBringsWaitsForThoseWhoLeaveAtOnce) {
  GoHome();
  auto& player = *server->NewestPlayer();
  auto now = Get<IAdjustedTime>().Now();
  auto pass = player.For<&Subscription::SubscriptionMasterId>(server->TheWorld().All<SubscriptionMaster>().front()->Id);
  // Started and received today, so nothing is due until the next day comes, and the reward seen at
  // the end belongs to that day.
  player.Edit(pass, [now](Subscription& own) { own.StartedAt = now, own.LastReceivedAt = now; });
  ComeHomeTomorrow();
  Tap("SpecialLoginBonusWindow/OkButton");  // comes before all else
  // Looks every 0.05 seconds to leave as soon as home is there, before the next bonus opens.
  // Larger steps could let that window come first.
  for (int i = 0; i < 200 && !IsSeen("screenOnButton"); ++i) engine.Pass(0.05);
  Navigator().MoveToComponent("GameUi/PresentBox").Forget();
  Await("PresentBox");
  engine.Pass(2);
  EXPECT_FALSE(IsSeen("EventLoginBonusWindow"));
  Hand::Back();
  Await("EventLoginBonusWindow");
  bool hasPaid = false;
  // The reward of the subscription may stand behind others, so windows are closed one by one until
  // its title is seen.
  for (int i = 0; i < 100 && !hasPaid; ++i) {
    CloseWhatIsTold();
    hasPaid = IsSeen("RewardModalWindow") && TextOf("RewardModalWindow/titleText").contains("サブスクリプション特典");
  }
  EXPECT_TRUE(hasPaid);
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(ReturnWalk, AFilmThatWasLostYesterdayPlaysOnceToday) {
  GoHome();
  server->NewestPlayer()->Remember().PicturesDays = {1};  // long ago
  // Takes only the film away, so the first morning goes on to its bonus without it.
  line.Loses = [](auto& url) { return url.contains("VideoFiles"); };
  ComeHomeTomorrow();
  Tap("SpecialLoginBonusWindow/OkButton");
  Arrive();
  line.Loses = nullptr;
  ComeHomeTomorrow();
  Tap("skipButton");
  Tap("OkButton");
  // The bonus has to follow the one film that was skipped; a second one, made up for yesterday,
  // would show its button here.
  Await("SpecialLoginBonusWindow", 3);
  EXPECT_FALSE(IsSeen("skipButton"));
}

TEST_F(ReturnWalk, ABonusThatTheNextPageCutShortIsShownAgain) {
  GoHome();
  ComeHomeTomorrow();
  Tap("SpecialLoginBonusWindow/OkButton");
  for (int i = 0; i < 200 && !IsSeen("screenOnButton"); ++i) engine.Pass(0.05);
  // Holds Ranking back long enough for the bonus to open at home first, so that the page then cuts
  // it short. The delay is made small again before the way back.
  line.Delay = 4;
  Navigator().MoveToComponent("GameUi/Ranking").Forget();
  Await("EventLoginBonusWindow");
  Await("Ranking");
  line.Delay = 0.1;
  engine.Pass(2);
  EXPECT_FALSE(IsSeen("EventLoginBonusWindow"));
  Hand::Back();
  Await("EventLoginBonusWindow");
}

TEST_F(ReturnWalk, WhoGoesOnFromARewardIsNotToldOfItAgain) {
  GoOnFromAReward();
  MoveToHome(Navigator()).Forget();
  engine.Pass(5);
  EXPECT_TRUE(IsSeen("screenOnButton"));
  EXPECT_FALSE(IsSeen("RewardModalWindow"));
}

TEST_F(ReturnWalk, WhoEndsTheGameWhereARewardHasLedThemHearsNothingMoreOfTheDay) {
  GoOnFromAReward();
  // Begins from the title again, so that the reward counts as told has to outlast the running game
  // and not only the page.
  Start();
  Tap("startButton");
  Await("screenOnButton");
  engine.Pass(3);
  EXPECT_FALSE(HasWindow());
}

// ---- What the next page shows

TEST_F(ReturnWalk, TheTitleDoesNotWaitForAPageThatStillAsksTheServer) {
  GoHome();
  // Nothing in this test lets the request go, so the title can come within 8 seconds only if it
  // does not wait for the page.
  line.Holds = [](auto& url) { return url.ends_with("/api/rankings"); };
  Navigator().MoveToComponent("GameUi/Ranking").Forget();
  engine.Pass(3);
  EXPECT_FALSE(IsSeen("Ranking"));
  Get<IErrorHandler>().ThrowError("日跨ぎしたため、\n再ログインが必要です。",
                                  IErrorHandler::ActionTypes::ReturnToTitle);
  Tap("system/OkButton");
  Await("startButton", 8);
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(ReturnWalk, TheTitleDoesNotWaitForLevelsThatHangOnTheLine) {
  for (bool isWindow : {false, true}) {
    SCOPED_TRACE(isWindow);
    // The second turn needs this: the first left its rule in place.
    line.Holds = nullptr;
    GoHome();
    auto student = Get<IMemoryDB>().Characters.First()->Id;
    if (isWindow) Open(Navigator(), CharacterDetailWindowArgs{.Entities = {{.CharacterId = student}}}).Forget();
    else MoveTo(Navigator(), CharacterDetailArgs{.CharacterId = student}).Forget();
    Await("swipeablePanel");
    engine.Pass(1);
    line.Holds = [](auto& url) { return url.contains("/levelup"); };
    EXPECT_EQ(Hand::Tap("guideEnhanceHole"), "");
    engine.Pass(1);
    Get<IErrorHandler>().ThrowError("日跨ぎしたため、\n再ログインが必要です。",
                                    IErrorHandler::ActionTypes::ReturnToTitle);
    Tap("system/OkButton");
    Await("startButton", 8);
    Tap("startButton");
    Arrive();
    // The levels are still held all this while, so a complaint that comes late would stand here as
    // a window.
    engine.Pass(70);
    EXPECT_TRUE(IsSeen("screenOnButton"));
    EXPECT_FALSE(HasWindow());
  }
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(ReturnWalk, WhoLeavesAtOnceSeesTheLevelsThatWereJustReached) {
  GoHome();
  auto student = Get<IMemoryDB>().Characters.First()->Id;
  auto level = [&] { return Get<IMemoryDB>().Characters[student]->Level; };
  auto before = level();
  // Waits for the page on a quick line and slows it just before the tap. The answer then takes a
  // second, and whoever leaves right away is quicker than it.
  auto raise = [&] {
    line.Delay = 0.1;
    Await("swipeablePanel");
    engine.Pass(1);
    line.Delay = 1;
    EXPECT_EQ(Hand::Tap("guideEnhanceHole"), "");
  };
  MoveTo(Navigator(), CharacterListArgs{}).Forget();
  Await("CharacterList");
  MoveTo(Navigator(), CharacterDetailArgs{.CharacterId = student}).Forget();
  raise();
  Hand::Back();
  // Just short of the second that the answer takes, so the page must still be waiting. Once the
  // list is there, the level must have arrived with it.
  engine.Pass(0.9);
  EXPECT_TRUE(IsSeen("loading")) << "it waits for the server";
  Await("CharacterList");
  EXPECT_EQ(level(), before + 1);

  Open(Navigator(), CharacterDetailWindowArgs{.Entities = {{.CharacterId = student}}}).Forget();
  raise();
  // Leaves the window by moving on instead of going back. It is the second level raised in this
  // test, hence `before + 2`.
  MoveTo(Navigator(), CharacterPortalArgs{}).Forget();
  engine.Pass(0.9);
  EXPECT_TRUE(IsSeen("loading"));
  Await("CharacterPortal");
  EXPECT_EQ(level(), before + 2);
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(ReturnWalk, APageThatIsOnItsWayHasASign) {
  GoHome();
  line.Delay = 2;
  Tap("footerQuest");
  // Half of the delay: the page cannot be there yet, and the sign must be. It has to be gone once
  // the page has come.
  engine.Pass(1);
  EXPECT_TRUE(IsSeen("loading"));
  Await("QuestTop");
  EXPECT_FALSE(IsSeen("loading"));
}
