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
  Tap("CancelButton");  // done
  Await("screenOnButton");
  engine.Pass(3);
  Picture("home");
}

TEST_F(Walk, AReturningPlayerIsHomeWithOneTap) {
  HasAgreed();
  Start();
  Tap("startButton");
  Await("screenOnButton");
  EXPECT_THAT(errors, testing::IsEmpty());
}
