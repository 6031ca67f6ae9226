/*
 * Steps a gauge and a text carousel on a progress bar by exact times and reads the bar's
 * properties in between. Both run on engine frames, so nothing moves without a `Step`.
 */
#include "assets/ui_utilities.h"

#include "engine/templates.h"
#include "tests/assets/served_files.h"

struct UiUtilitiesTest : ServedFilesTest {
  Element bar;
  UiUtilitiesTest() {
    Templates::ReadFrom(TEMPLATES);
    bar = Templates::MakeFile("game_ui/kit/ProgressBar.qml", engine->Canvas(), true);
    bar.Set("text", "0%");
  }
};

TEST_F(UiUtilitiesTest, AGaugeFillsAndTellsItsPercentage) {
  auto& gauge = bar.Add<FillGauge>();
  auto first = gauge.UpdateValue(1, 1, 1);
  engine->Step(0.25);
  EXPECT_EQ(bar.Get("text").AsText(), "25%");
  // A new value ends the earlier task at once. 1 of 8 is 0.125, written as 12%.
  auto second = gauge.UpdateValue(1, 8, 1);
  EXPECT_TRUE(first.IsDone());
  engine->Step(1);
  EXPECT_TRUE(second.IsDone());
  EXPECT_EQ(bar.Get("amount").AsNumber(), 0.125);
  EXPECT_EQ(bar.Get("text").AsText(), "12%");
  // A maximum of zero empties the gauge, whatever the value.
  gauge.UpdateValue(5, 0, 0).Forget();
  engine->Step(0.01);
  EXPECT_EQ(bar.Get("amount").AsNumber(), 0);
}

TEST_F(UiUtilitiesTest, TextsAreTypedOneAfterTheOther) {
  auto& carousel = bar.Add<TextCarousel>();
  carousel.Play({"abcd", "efgh", "ij"});
  engine->Step(0.5);
  EXPECT_EQ(bar.Get("text").AsText(), "ab");
  engine->Step(1.35);
  EXPECT_EQ(bar.Get("text").AsText(), "efg");
  bar.SetActive(false);
  engine->Step(5);
  EXPECT_EQ(bar.Get("text").AsText(), "efg");
}
