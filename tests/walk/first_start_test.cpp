#include "tests/walk/walk.h"

TEST_F(Walk, AReturningPlayerIsHomeWithOneTap) {
  HasAgreed();
  Start();
  engine.Pass(2);
  Picture("caution");
  Await("startButton");
  engine.Pass(3);
  Picture("title");
  Tap("startButton");
  Await("screenOnButton");
  engine.Pass(3);
  Picture("home");
}
