#include "api/records/all.h"
#include "tests/walk/walk.h"

/// The way of somebody who has never been here: from the title over the first story and the first battle to the map of
/// the first chapter, and home. Somebody shows them around.
struct PrologueWalk : Walk {
  void Begin() {
    HasAgreed();
    server->Set().guidesAreSeen = false;
    Start();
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
  std::string TextOf(std::string_view item) { return Hand::Find(item).Get("text").AsText(); }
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

  // At home somebody shows what there is to do, once.
  TapUntil("guideText", {"OkButton", "CancelButton"});
  engine.Pass(2);
  Tap("guideText");
  Tap("guideText");
  Await("menuButton");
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

  // The first ten letters are a present.
  Tap("footerGacha");
  Await("guideText");
  engine.Pass(1);
  Tap("guideText");
  engine.Pass(1);
  Picture("guide_gacha");
  Tap("guideRollHole");
  Tap("skipToCards");
  Tap("skipAll");
  engine.Pass(1);
  Picture("guide_gacha_result");
  EXPECT_FALSE(IsSeen("backButton"));
  EXPECT_EQ(server->NewestPlayer()->All<Gacha>().size(), 1u);
  EXPECT_EQ(server->NewestPlayer()->Only<Tutorial>()->ClearedStages.at(0), -1);
  Tap("rollButton");
  Await("screenOnButton", 40);
  EXPECT_THAT(errors, testing::IsEmpty());
}
