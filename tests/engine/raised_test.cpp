/*
 * Makes a view whose star is drawn above a cover that lies over its window, and checks that the
 * star still follows the window's place, activity and end.
 */
#include <gmock/gmock.h>

#include "engine/hand.h"
#include "tests/engine/engine_test.h"

using testing::HasSubstr;

using RaisedTest = EngineTest;

TEST_F(RaisedTest, ContentRisesAboveOtherLayersAndStaysWithItsOwner) {
  auto view = Templates::MakeFile("Raised.qml", engine->Canvas(), true);
  auto window = view.Find("window");
  auto star = window.Find("star");
  engine->Step(0);
  EXPECT_THAT(Hand::Tap("window"), HasSubstr("cover"));
  EXPECT_EQ(Hand::Tap("window/star"), "");
  EXPECT_EQ(star.OnCanvas(), (Rect{120, 1080 - 130 - 40, 50, 40}));
  EXPECT_EQ(star.Parent().Opacity(), 0.5);

  window.SetOffset({200, 0});
  engine->Step(0);
  // The star moves with its window: 120 + 200 = 320.
  EXPECT_EQ(star.OnCanvas().X, 320);
  window.SetActive(false);
  EXPECT_FALSE(star.IsActive());
  window.SetActive(true);
  EXPECT_TRUE(star.IsActive());
  view.Destroy();
  EXPECT_FALSE(star);
  engine->Step(0);
  EXPECT_TRUE(engine->Canvas().Children().empty());
}
