/*
 * Lets lines of text appear letter by letter under a hand-stepped loop. Each Write starts a line;
 * its end is heard through Ended, which the fixture records as text, while the view shows how far
 * the line has come.
 */
#include "game_ui/kit/typewriter.h"

#include <cmath>

#include <gmock/gmock.h>

#include "base/loop.h"

using Speeds = Typewriter::Speeds;
using testing::ElementsAre;

struct TypewriterTest : testing::Test {
  Loop loop;
  Typewriter line;
  CompositeDisposable listening;
  std::vector<std::string> ends;

  TypewriterTest() {
    // SecondsLeft is kept in rounded tenths, so small differences between frame rates do not show.
    line.Ended.Subscribe(listening, [this](const Typewriter::End& end) {
      ends.push_back((end.ByItself ? "by itself, " : "cut short, ") +
                     std::to_string(std::lround(end.SecondsLeft * 10)));
    });
  }
  void Step(int frames, double perSecond = 60) {
    for (int i = 0; i < frames; ++i) loop.Step(1 / perSecond);
  }
};

/// A letter in a fiftieth second, however fast the device draws.
TEST_F(TypewriterTest, ALetterComesAfterTheOther) {
  for (double perSecond : {15, 60, 240}) {
    line.Write("<b>あ<i>い</i>う</b>えおかきくけ", 1);
    EXPECT_EQ(line.View->Visible, 0);
    // A fifteenth of a second in one, four or sixteen frames brings 3 letters, since tags are not
    // counted. The nine letters need 0.18 seconds, so after 0.2 the line is at its end with about
    // 0.8 of its one second left.
    Step(static_cast<int>(perSecond / 15), perSecond);
    EXPECT_EQ(line.View->Visible, 3);
    EXPECT_FALSE(line.View->AtEnd);
    Step(static_cast<int>(perSecond / 15) * 2, perSecond);
    EXPECT_TRUE(line.View->AtEnd);
  }
  EXPECT_THAT(ends, ElementsAre("by itself, 8", "by itself, 8", "by itself, 8"));
}

TEST_F(TypewriterTest, WhoIsInAHurrySeesAllOfItAtOnce) {
  line.Write("はじめまして、指揮官", 2);
  Step(6);
  line.Finish();
  // A second Finish on a line that has ended is not reported again. The 19 comes from the two
  // seconds less six frames.
  line.Finish();
  // With this speed no letter comes by itself, not even in ten seconds; the line waits for Finish.
  line.SetSpeed(Speeds::None);
  line.Write("待つ");
  Step(600);
  EXPECT_EQ(line.View->Visible, 0);
  line.Finish();
  EXPECT_THAT(ends, ElementsAre("cut short, 19", "cut short, 0"));
}

TEST_F(TypewriterTest, ALineThatWasReplacedSaysNothingOfItsEnd) {
  line.Write("前の長いせりふは、ここで終わり");
  Step(3);
  line.Write("次", 3);
  Step(60);
  EXPECT_THAT(ends, ElementsAre("by itself, 30"));
  line.Write("これも");
  line.Clear();
  Step(60);
  EXPECT_EQ(ends.size(), 1);
  EXPECT_EQ(line.View->Text, "");
}

TEST_F(TypewriterTest, ALineHasItsOwnSpeedUnlessAllShallComeAtOnce) {
  struct Case {
    Speeds player, own;
    bool isAtOnce;
  };
  // Fast from either side shows the line at once, so a slow line does not hold up a fast player. A
  // line with None takes the player's speed.
  for (auto [player, own, isAtOnce] : {Case{Speeds::Fast, Speeds::Slow, true},
                                       {Speeds::Normal, Speeds::Fast, true},
                                       {Speeds::Immediately, Speeds::None, true},
                                       {Speeds::Slow, Speeds::None, false}}) {
    line.SetSpeed(player);
    line.Write("こんにちは", 0, own);
    EXPECT_EQ(line.View->AtEnd, isAtOnce) << static_cast<int>(player) << static_cast<int>(own);
  }
}
