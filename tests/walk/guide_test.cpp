/*
 * Plays a new player's first start and checks that the guide blocks other buttons while it speaks,
 * and stays silent once it has been read.
 */
#include "api/records/all.h"
#include "tests/walk/walk.h"

using GuideWalk = Walk;

TEST_F(GuideWalk, ANewPlayerIsShownAroundOnce) {
  HasAgreed();
  server->Set().guidesAreSeen = false;
  Start();
  Tap("startButton");
  TellBirthday();
  Await("OkButton");  // the first things that a day brings
  engine.Pass(2);
  EXPECT_FALSE(IsSeen("guideText"));
  for (int i = 0; i < 100 && !IsSeen("guideText"); ++i) CloseWhatIsTold();
  engine.Pass(2);
  Picture("guide_first");
  Tap("guideText");
  Picture("guide_home");
  Tap("guideText");
  Await("menuButton");
  engine.Pass(1);
  Picture("guide_menu_button");
  // A text that isn't empty means that the tap was refused, which is wanted here.
  EXPECT_NE(Hand::Tap("footerQuest"), "");
  Tap("menuButton");
  engine.Pass(1);
  Picture("guide_menu");
  for (int step = 0; step < 3; ++step) Tap("guideText");
  EXPECT_FALSE(IsSeen("guideText"));
  // -1 has all bits set: every stage in this number is cleared.
  EXPECT_EQ(server->NewestPlayer()->Only<Tutorial>()->ClearedStages.at(0), -1);

  Tap("menuButton");
  engine.Pass(1);
  EXPECT_FALSE(IsSeen("guideText"));
  EXPECT_THAT(errors, testing::IsEmpty());
}
