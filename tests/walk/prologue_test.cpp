#include <algorithm>
#include <functional>
#include <set>

#include "api/connection/api_client.h"
#include "api/endpoints/debug.h"
#include "api/records/all.h"
#include "app/background_manager.h"
#include "assets/asset_bundles.h"
#include "game_ui/character/character.h"
#include "game_ui/gacha/gacha.h"
#include "game_ui/home/home.h"
#include "game_ui/present_box/present_box.h"
#include "standin/rows.h"
#include "standin/switches.h"
#include "tests/walk/walk.h"
#include "ui_framework/open.h"

/// The way of somebody who has never been here: from the title over the first story and the first battle to the map of
/// the first chapter, and home. Somebody shows them around.
struct PrologueWalk : Walk {
  void Begin() {
    HasAgreed();
    // What has been seen is often still on its way to the server when the next page asks what is due.
    line.Detour = [](auto& url) { return url.contains("/tutorial/progress") ? 1.5 : 0; };
    server->Set().guidesAreSeen = false;
    Start();
    Tap("startButton");
  }
  /// As somebody who has seen all other guides, and has not been home yet.
  void BeginWithout(std::initializer_list<TutorialStageTypes> guides) {
    HasAgreed();
    Start();
    Await("startButton");
    engine.Pass(2);
    auto& player = *server->NewestPlayer();
    player.Edit(player.Only<Tutorial>(), [&](Tutorial& seen) {
      for (auto guide : guides) seen.ClearedStages.at(0) &= ~(1 << (int(guide) - 1));
    });
    player.Edit(player.For<&Location::LocationMasterId>(1), [](Location& story) { story.ClearedSequence = 3; });
    Tap("startButton");
  }
  /// Answers whatever is asked until an item can be seen.
  void TapUntil(std::string_view item, std::initializer_list<std::string_view> taps, double seconds = 120) {
    for (double passed = 0; passed < seconds && !IsSeen(item); passed += 0.1) {
      for (auto tap : taps) {
        if (IsSeen(tap) && Hand::Tap(tap).empty()) break;
      }
      engine.Pass(0.1);
    }
    EXPECT_TRUE(IsSeen(item)) << item << " did not come; errors: " << testing::PrintToString(errors);
  }
};

TEST_F(PrologueWalk, ANewPlayerIsLedFromTheTitleToTheFirstChapterAndHome) {
  Begin();
  TellBirthday();
  TapUntil("advance", {"CancelButton"});
  engine.Pass(2);
  Picture("prologue_story");
  TapUntil("path", {"advance"});
  TapUntil("guideText", {"OkButton"});  // the story's reward
  engine.Pass(1);
  Picture("prologue_map");
  Tap("guideText");
  engine.Pass(1);
  Picture("prologue_quest");
  Tap("startButton");
  Await("sortieButton");
  Await("guideText");
  engine.Pass(1);
  Picture("prologue_preparation");
  Tap("guideText");
  engine.Pass(1);
  Tap("sortieButton");
  Await("skipButton", 60);
  engine.Pass(3);
  Picture("prologue_battle");
  std::string acting;
  for (int i = 0; i < 100 && acting.empty(); ++i, engine.Pass(0.1)) {
    acting = Hand::Find("queue/acting").Get("row")["Picture"].AsText();
  }
  EXPECT_EQ(acting, "ICS/100201") << "who says that she begins";
  TapUntil("NextButton", {"guideText", "skipButton"}, 300);
  TapUntil("path", {"NextButton", "guideText"});
  TapUntil("guideText", {"OkButton"});
  engine.Pass(1);
  Picture("prologue_next");
  Tap("startButton");
  TapUntil("PlayerNameInputWindow", {"advance"});
  engine.Pass(1);
  Picture("prologue_name");
  ASSERT_EQ(Hand::Type("input", "ハル"), "");
  for (int i = 0; i < 50 && IsSeen("PlayerNameInputWindow"); ++i) {
    (void)Hand::Tap("PlayerNameInputWindow/OkButton");
    engine.Pass(0.2);
  }
  engine.Pass(1);
  EXPECT_THAT(TextOf("sentence"), testing::HasSubstr("ハル殿か！"));

  TapUntil("playPerformanceButton", {"advance", "OkButton"});
  Tap("playPerformanceButton");
  TapUntil("guideText", {"OkButton"});
  engine.Pass(1);
  Picture("prologue_chapter");
  EXPECT_EQ(TextOf("questText"), "1-1");
  Tap("guideText");
  engine.Pass(1);
  Picture("prologue_home");
  EXPECT_TRUE(server->NewestPlayer()->Only<Account>()->IsPrologueCleared);
  Tap("homeButton");

  // Somebody welcomes them in their room. Then the first day is stamped, and when all has been told, they are shown what
  // there is to do, once.
  Await("guideText");
  engine.Pass(1);
  Picture("prologue_welcome");
  EXPECT_TRUE(IsSeen("screenOnButton"));
  EXPECT_TRUE(server->NewestPlayer()->Remembered().LoginBonusDays.empty());
  Tap("guideText");
  Tap("guideText");
  for (int i = 0; i < 100 && !IsSeen("MonthlyLoginBonusWindow"); ++i) {
    CloseWhatIsTold();
    EXPECT_FALSE(IsSeen("guideText")) << "beneath what the day brings";
  }
  engine.Pass(1.5);
  Picture("prologue_stamp");
  EXPECT_TRUE(IsSeen("MonthlyLoginBonusWindow"));
  EXPECT_FALSE(server->NewestPlayer()->Remembered().LoginBonusDays.empty());
  for (int i = 0; i < 100 && !IsSeen("guideText"); ++i) CloseWhatIsTold();
  engine.Pass(1);
  Picture("guide_menu_button");
  EXPECT_NE(Hand::Tap("footerQuest"), "");
  Tap("menuButton");
  engine.Pass(1);
  Picture("guide_menu");
  for (int step = 0; step < 3; ++step) Tap("guideText");
  EXPECT_FALSE(IsSeen("guideText"));
  Tap("menuButton");
  engine.Pass(1);
  EXPECT_FALSE(IsSeen("guideText"));

  // The first ten letters are a present, by whichever way the player comes.
  MoveTo(Navigator(), GachaArgs{.GachaMasterId = 1}).Forget();
  Await("guideText");
  engine.Pass(1);
  Tap("guideText");
  engine.Pass(1);
  Picture("guide_gacha");
  Tap("guideRollHole");
  Tap("skipButton");
  Tap("skipButton");
  engine.Pass(1);
  Picture("guide_gacha_result");
  EXPECT_FALSE(IsSeen("backButton"));
  EXPECT_EQ(server->NewestPlayer()->All<Gacha>().size(), 1u);
  EXPECT_EQ(server->NewestPlayer()->Only<Tutorial>()->ClearedStages.at(0), -1);
  Tap("rollButton");
  Await("screenOnButton", 40);
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// The guide that hands it out begins only later. They see their room first all the same.
TEST_F(PrologueWalk, WhoeverGoesHomeBeforeTheirTimeGetsTheDaysBonus) {
  Begin();
  TellBirthday();
  std::set<std::string> seen;
  auto goHome = [&](std::string_view until) {
    Await("advance");
    engine.Pass(1);
    MoveToHome(Navigator()).Forget();
    seen.clear();
    for (int i = 0; i < 1200 && !IsSeen(until); ++i) {
      engine.Step(1 / 60.);
      seen.insert(Get<IBackgroundManager>().Args().Key);
    }
  };
  goHome("SpecialLoginBonusWindow/OkButton");
  auto scenery = Get<IBackgroundManager>().Args().Key;
  auto before = seen;
  EXPECT_FALSE(server->NewestPlayer()->Remembered().LoginBonusDays.empty());
  for (int i = 0; i < 50; ++i) CloseWhatIsTold();
  EXPECT_TRUE(IsSeen("screenOnButton"));
  EXPECT_TRUE(before.contains(Get<IBackgroundManager>().Args().Key));

  Start();
  Tap("startButton");
  goHome("screenOnButton");
  EXPECT_FALSE(seen.contains(scenery)) << "they have seen it";
}

/// The welcome doesn't wait that long. What it has asked for is told as soon as it is there.
TEST_F(PrologueWalk, AFirstDayThatComesLateIsAskedForOnce) {
  BeginWithout({TutorialStageTypes::AffectionTalk});
  line.Detour = [](auto& url) { return url.ends_with("/tryReceive") ? 25 : 0; };
  TapUntil("SpecialLoginBonusWindow", {"menuButton", "guideText"}, 40);
  EXPECT_EQ(Asked("/tryReceive"), 1);
}

TEST_F(PrologueWalk, WhoeverLeavesAsTheirFirstDayBeginsIsToldAllOfIt) {
  BeginWithout({TutorialStageTypes::AffectionTalk});
  line.Detour = [](auto& url) { return url.ends_with("/tryReceive") ? 4 : 0; };
  Tap("guideText");
  Tap("guideText");
  MoveTo(Navigator(), PresentBoxArgs()).Forget();
  engine.Pass(6);
  Hand::Back();
  Await("SpecialLoginBonusWindow");
}

/// Until the server has heard that the chapter has begun, nobody is due to welcome them.
TEST_F(PrologueWalk, AWelcomeThatComesLateWaitsForWhatIsRead) {
  BeginWithout({TutorialStageTypes::ChapterRelease, TutorialStageTypes::AffectionTalk});
  line.Detour = [](auto& url) { return url.contains("/tutorial/progress") ? 25 : 0; };
  TapUntil("screenOnButton", {"playPerformanceButton", "homeButton", "guideText"});
  for (int i = 0; i < 40; ++i) CloseWhatIsTold();
  EXPECT_FALSE(IsSeen("guideText"));
  Navigator().OpenWindow("GameUi/LoginBonusListWindow").Forget();
  engine.Pass(25);
  EXPECT_FALSE(IsSeen("guideText"));
  Tap("LoginBonusListWindow/CancelButton");
  Await("guideText");
}

/// They have not been home yet, and the new day has something to tell.
TEST_F(PrologueWalk, WhoeverStopsOnTheWayGoesOnThereTheNextDay) {
  Begin();
  TellBirthday();
  TapUntil("advance", {"CancelButton"});
  TapUntil("path", {"advance"});
  TapUntil("guideText", {"OkButton"});
  server->Set().secondsAhead += 24 * 3600;
  Start();
  Tap("startButton");
  TapUntil("guideText", {"OkButton"});
  TapUntil("sortieButton", {"startButton", "guideText"});
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(PrologueWalk, TheFirstBattleIsThereWhenTheStoryHasBeenRead) {
  Begin();
  TellBirthday();
  auto missing = [this] {
    return Get<IAddressablesAssetProvider>().MissingBytes(
        {"SBM/100201_B.atlas.png", "SBM/900301_F.atlas.png", "BattleFields/Simulation.court.png", "ASBM/10024"});
  };
  EXPECT_GT(missing(), 2'000'000);
  TapUntil("advance", {"CancelButton"});
  engine.Pass(8);
  EXPECT_EQ(missing(), 0);
}

/// Somebody who takes what comes, for seven days.
struct FirstWeekWalk : PrologueWalk {
  static constexpr i64 MainStory = 1;
  static constexpr int TooManyDefeats = 10;
  i32 Progress() { return server->NewestPlayer()->With<&Location::LocationMasterId>(MainStory)->ClearedSequence; }

  /// The guides in the order in which the player has seen them.
  std::vector<i64> guides;
  void NoteGuides() {
    auto& bits = server->NewestPlayer()->Only<Tutorial>()->ClearedStages;
    for (auto& guide : server->TheWorld().All<TutorialMaster>()) {
      if (!std::string_view(guide->EffectJson).contains("Performances") ||
          std::ranges::find(guides, guide->Id) != guides.end())
        continue;
      auto stage = guide->Id - 1;
      if (bits.at(stage / 32) >> (stage % 32) & 1) guides.push_back(guide->Id);
    }
  }

  bool TapFirst(std::initializer_list<const char*> items) {
    return std::ranges::any_of(items, [this](auto* item) { return IsSeen(item) && Hand::Tap(item).empty(); });
  }
  /// Does what a guide points at, or else whatever the screen offers to somebody who wants to get on.
  bool DoSomething() {
    if (IsSeen("guideText") &&
        TapFirst({"homeButton", "menuButton", "startButton", "sortieButton", "guideRollHole", "guideText"})) {
      return true;
    }
    return TapFirst({"OkButton", "NewsPopWindow/next", "NewsPopWindow/close", "playPerformanceButton", "choice0",
                     "advance", "skipAll", "skipToCards", "skipButton", "rollButton", "NextButton", "sortieButton",
                     "CancelButton", "startButton", "button", "page#0", "footerQuest", "closeButton"});
  }
  void PlayUntil(const std::function<bool()>& isReached, double seconds = 300) {
    double idle = 0;
    for (double passed = 0; passed < seconds && !isReached(); passed += 0.1) {
      idle = DoSomething() ? 0 : idle + 0.1;
      if (idle > 3 && Hand::Tap("homeButton").empty()) idle = 0;
      engine.Pass(0.1);
      NoteGuides();
    }
    if (!isReached()) Picture("week_stuck");
    ASSERT_TRUE(isReached()) << testing::PrintToString(errors);
  }
  /// After a defeat: each of the party rises a few levels.
  void Grow() {
    for (auto& place : server->NewestPlayer()->All<PartyCharacter>()) {
      if (!place->CharacterId || place->PartyId != server->NewestPlayer()->All<Party>().front()->Id) continue;
      MoveTo(Navigator(), CharacterDetailArgs{.CharacterId = *place->CharacterId}).Forget();
      Await("swipeablePanel");
      engine.Pass(1.5);
      for (int i = 0; i < 20; ++i) {
        (void)Hand::Tap("guideEnhanceHole");
        engine.Pass(0.1);
      }
      engine.Pass(2);
    }
  }
  /// Each day leads two places further on. Returns how often the party was beaten.
  int PlayDays(int first, int last) {
    int defeats = 0;
    for (int day = first; day <= last; ++day) {
      for (auto aim = Progress() + 2; Progress() < aim && defeats < TooManyDefeats;) {
        PlayUntil([&] { return Progress() >= aim || IsSeen("tips"); });
        if (HasFailure()) return defeats;
        if (Progress() >= aim) break;
        ++defeats;
        Grow();
        Picture("week_grown" + std::to_string(defeats));
      }
      Picture("week" + std::to_string(day));
      server->Set().secondsAhead += 24 * 3600;
      Start();
    }
    return defeats;
  }
};

TEST_F(FirstWeekWalk, EachDayLeadsOnAndEverythingIsExplainedOnce) {
  Begin();
  TellBirthday();
  NoteGuides();
  auto first = guides.size();  // some guides are for players who were here before
  PlayUntil([this] { return IsSeen("PlayerNameInputWindow"); });
  ASSERT_EQ(Hand::Type("input", "ハル"), "");
  // The first chapter has begun, which is enough for an evening. The next day somebody welcomes them all the same.
  constexpr i64 Chapter = 12;
  PlayUntil([&] { return std::ranges::count(guides, Chapter) > 0; });
  server->Set().secondsAhead += 24 * 3600;
  Start();
  PlayDays(1, 2);
  // Who presses on goes elsewhere, and hears of it another time.
  Tap("startButton");
  TapUntil("guideText", {"OkButton", "NewsPopWindow/next", "NewsPopWindow/close", "CancelButton"});
  PlayUntil([] { return Hand::Tap("footerGacha").empty(); });
  Await("guideText");
  PlayUntil([this] { return !server->NewestPlayer()->All<Gacha>().empty(); });
  PlayDays(3, 3);
  guides.erase(guides.begin(), guides.begin() + first);
  EXPECT_THAT(guides, testing::ElementsAre(2, 4, 7, 12, 13, 17, 9));
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// From where the first three days have led.
TEST_F(FirstWeekWalk, NobodyComesFarWhoNeverTrainsAndWhoeverDoesGetsOn) {
  GoHome();
  Ask(PostApiDebugModifyLocation, opt(MainStory), opt<i32>(8));
  auto defeats = PlayDays(4, 7);
  EXPECT_GT(defeats, 0);
  EXPECT_LT(defeats, TooManyDefeats);
  EXPECT_THAT(errors, testing::IsEmpty());
}
