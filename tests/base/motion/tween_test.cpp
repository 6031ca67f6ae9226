#include "base/motion/tween.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

struct TweenTest : testing::Test {
  Loop loop;
  double value = -1;
  std::function<void(const double&)> write = [this](double now) { value = now; };
  std::vector<std::string> said;
  std::function<void()> Say(std::string what) {
    return [this, what] { said.push_back(what); };
  }
  void Pass(double seconds, double frame = 0.1) {
    for (double left = seconds; left > 1e-9; left -= frame) loop.Step(std::min(left, frame));
  }
};

}  // namespace

TEST_F(TweenTest, MovesWithTheLoopAndEndsOnce) {
  auto tween = Tween(0.0, 10.0, 1, write, Ease::Linear).OnComplete(Say("complete")).OnKill(Say("kill"));
  loop.Step(0);  // the frame in which it was made
  Pass(0.5);
  EXPECT_NEAR(value, 5, 1e-6);
  Pass(0.5);
  EXPECT_EQ(value, 10);
  EXPECT_FALSE(tween.IsActive());
  EXPECT_THAT(said, ElementsAre("complete", "kill"));
}

TEST_F(TweenTest, AwaitingEndsOnTheEndAndOnAKill) {
  auto tween = Tween(0.0, 10.0, 1, write, Ease::Linear);
  StopSource stop;
  auto end = tween.Await(stop.get_token());
  Pass(0.3);
  EXPECT_FALSE(end.IsDone());
  stop.request_stop();
  EXPECT_TRUE(end.IsDone());
  EXPECT_NO_THROW(end.Result());
  EXPECT_LT(value, 5);
  auto other = Tween(0.0, 10.0, 1, write);
  other.Kill(true);
  EXPECT_EQ(value, 10);
}

TEST_F(TweenTest, ASequenceKeepsItsOrderAlsoInALongFrame) {
  Sequence()
      .Append(Tween(0.0, 1.0, 1, write, Ease::Linear).OnComplete(Say("up")))
      .Then(Say("top"))
      .Wait(1)
      .Append(Tween(1.0, 0.0, 1, write, Ease::Linear).OnComplete(Say("down")))
      .OnComplete(Say("end"));
  loop.Step(0);
  loop.Step(1.5);
  EXPECT_EQ(value, 1);
  EXPECT_THAT(said, ElementsAre("up", "top"));
  loop.Step(9);
  EXPECT_EQ(value, 0);
  EXPECT_THAT(said, ElementsAre("up", "top", "down", "end"));
}

TEST_F(TweenTest, GoesThereAndBackForEver) {
  auto tween = Tween(0.0, 1.0, 1, write, Ease::Linear).Loop(-1, true);
  loop.Step(0);
  Pass(1.5);
  EXPECT_NEAR(value, 0.5, 1e-6);
  Pass(120.25);
  EXPECT_TRUE(tween.IsActive());
  tween.Kill();
}

TEST_F(TweenTest, ASlotAndATargetEndWhatRan) {
  TweenSlot slot;
  slot = Tween(0.0, 1.0, 1, write).OnKill(Say("first"));
  slot = Tween(0.0, 1.0, 1, write).Of(this).OnKill(Say("second"));
  Tween::KillOf(this);
  EXPECT_THAT(said, ElementsAre("first", "second"));
}

TEST_F(TweenTest, EasesMeetTheirEnds) {
  for (int i = 0; i <= static_cast<int>(Ease::InOutBounce); ++i) {
    EXPECT_NEAR(Eased(static_cast<Ease>(i), 0), 0, 1e-3) << i;
    EXPECT_NEAR(Eased(static_cast<Ease>(i), 1), 1, 1e-3) << i;
  }
  EXPECT_EQ(Eased(Ease::Unset, 0.5), 0.75);
  EXPECT_GT(Eased(Ease::OutBack, 0.6), 1);
}

TEST_F(TweenTest, TextAppearsByWholeLetters) {
  std::string shown;
  Reveal("あいう!", 4, [&](const std::string& text) { shown = text; });
  loop.Step(0);
  loop.Step(2.5);
  EXPECT_EQ(shown, "あい");
}
