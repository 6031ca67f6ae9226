/*
 * Steps a loop by hand and compares what tweens and sequences have written so far with what plain
 * arithmetic gives for that time. The tweens take no loop as an argument, yet move with the
 * fixture's, so nothing moves between two calls of Step. One member takes the latest number
 * written and another the order of the callbacks, so each test can check place and order
 * separately. Movements of opacity, offset and scale go to the View of view.h.
 */
#include "base/motion/tween.h"

#include <gmock/gmock.h>

#include "base/motion/moves.h"
#include "tests/base/motion/view.h"

using testing::ElementsAre;

namespace {

struct TweenTest : testing::Test {
  Loop loop;
  View view;
  // No movement here writes a negative number, so a tween that never wrote can be told from one
  // that wrote 0.
  double value = -1;
  std::function<void(double)> write = [this](double now) { value = now; };
  std::vector<std::string> said;
  std::function<void()> Say(std::string what) {
    // The text is captured by value because the callback runs long after the argument of Say is
    // gone.
    return [this, what] { said.push_back(what); };
  }
  // Without a set easing, half the time is already three quarters of the way (see the Unset case
  // below), so Linear is what lets the tests expect 5 after half of 0 to 10.
  Tween Way(double from, double to, double seconds = 1) { return Tween(from, to, seconds, write).Ease(Ease::Linear); }
};

}  // namespace

TEST_F(TweenTest, MovesWithTheLoopAndEndsOnce) {
  auto tween = Way(0, 10).OnComplete(Say("complete")).OnKill(Say("kill"));
  for (int i = 0; i < 5; ++i) loop.Step(0.1);
  EXPECT_NEAR(value, 5, 1e-6);
  // Ten times 0.1 adds up to slightly less than 1 in doubles, yet the end has to be exactly 10 and
  // the tween over.
  for (int i = 0; i < 5; ++i) loop.Step(0.1);
  EXPECT_EQ(value, 10);
  EXPECT_FALSE(tween.IsActive());
  EXPECT_THAT(said, ElementsAre("complete", "kill"));
}

TEST_F(TweenTest, ShowsItsBeginningInTheFrameThatMakesIt) {
  auto frame = loop.Every(Phase::Update, [this] {
    if (loop.FrameCount() == 1) Way(3, 10);
  });
  // The frame that makes the tween shows 3 and uses up none of its time. The next half second then
  // gives 3 + 7 * 0.5 = 6.5.
  loop.Step(0.5);
  EXPECT_EQ(value, 3);
  loop.Step(0.5);
  EXPECT_EQ(value, 6.5);
}

TEST_F(TweenTest, AwaitingEndsOnTheEndAndOnAKill) {
  StopSource stop;
  auto end = Way(0, 10).Await(stop.get_token());
  loop.Step(0.3);
  EXPECT_FALSE(end.IsDone());
  // The stop ends the waiting at once, without a step, and counts as an ordinary end: Result
  // doesn't throw, and the value stays at 3 instead of jumping to 10.
  stop.request_stop();
  EXPECT_TRUE(end.IsDone());
  EXPECT_NO_THROW(end.Result());
  EXPECT_NEAR(value, 3, 1e-6);

  auto atOnce = Way(0, 10, 0).Await();
  // Kill(true) writes the end value before it is destroyed, so 7 is there without any step.
  Way(0, 7).Kill(true);
  EXPECT_EQ(value, 7);
  loop.Step(0);
  EXPECT_TRUE(atOnce.IsDone());
}

TEST_F(TweenTest, AFailingMovementEnds) {
  // The exception must not leave Step, and whoever awaits the tween must not wait forever.
  auto end = Tween(1, [](double) { throw std::runtime_error("expected by this test"); }).Await();
  loop.Step(0.1);
  EXPECT_TRUE(end.IsDone());
}

TEST_F(TweenTest, TimeScaleHoldsUnlessAskedOtherwise) {
  loop.TimeScale = 0.5;
  Way(0, 1);
  double other = 0;
  Tween(0, 1, 1, [&](double now) { other = now; }).Ease(Ease::Linear).Unscaled();
  // Half a second at half speed is 0.25 for the scaled tween, while the unscaled one gets the full
  // 0.5.
  loop.Step(0.5);
  EXPECT_EQ(value, 0.25);
  EXPECT_EQ(other, 0.5);
}

TEST_F(TweenTest, ASequenceKeepsItsOrderAlsoInALongFrame) {
  // Up runs from 0 to 1, the wait from 1 to 2 with the joined tween beside it, and down from 2 to
  // 3. Insert takes a time from the beginning of the sequence, so 1.2 falls into the wait although
  // it is added last.
  Sequence()
      .Append(Way(0, 1).OnComplete(Say("up")))
      .Then(Say("top"))
      .Wait(1)
      .Join(Tween(1, [](double) {}).OnComplete(Say("with the wait")))
      .Append(Way(1, 0).OnComplete(Say("down")))
      .Insert(1.2, Say("in the wait"))
      .OnComplete(Say("end"));
  loop.Step(1.5);
  EXPECT_EQ(value, 1);
  EXPECT_THAT(said, ElementsAre("up", "top", "in the wait"));
  // One step covers all that is left, and the callbacks still come by their time: 2, then 3, then
  // the end.
  loop.Step(9);
  EXPECT_EQ(value, 0);
  EXPECT_THAT(said, ElementsAre("up", "top", "in the wait", "with the wait", "down", "end"));
}

TEST_F(TweenTest, EveryRoundOfASequenceBeginsLikeTheFirst) {
  auto blink = Sequence()
                   .Append(FadeTo(view, 0, 1).Ease(Ease::Linear))
                   .Append(SlideTo(view, {0, 10}, 1).Ease(Ease::Linear))
                   .Then(Say("round"))
                   .Loop();
  loop.Step(1.5);
  EXPECT_EQ(view.Opacity(), 0);
  EXPECT_EQ(view.Offset().Y, 5);
  // A round takes 2 seconds, so 6.5 seconds are three rounds and a half second of the fourth. The
  // fade is at 0.5 again and the slide back at 0, which needs each round to restore what the first
  // one started from.
  loop.Step(5);
  EXPECT_EQ(view.Opacity(), 0.5);
  EXPECT_EQ(view.Offset().Y, 0);
  EXPECT_EQ(said.size(), 3);
  blink.Kill();
}

TEST_F(TweenTest, OneEasingHoldsForAWholePart) {
  // The easing bends the time of the whole 2 seconds: 0.81 * 2 = 1.62, which is 0.62 into the
  // movement after the wait.
  Tween letter = Sequence().Wait(1).Append(Way(0, 1)).Ease(Ease::InQuad);
  Sequence().Wait(5).Insert(0, letter);
  loop.Step(1.8);  // nine tenths of the time are 81 hundredths of the way
  EXPECT_NEAR(value, 0.62, 1e-6);
}

TEST_F(TweenTest, WhatASequenceHoldsIsKilledWithIt) {
  auto both = Sequence().Append(Way(0, 1).OnKill(Say("part"))).Append(Way(1, 0)).OnKill(Say("whole"));
  loop.Step(0.5);
  // The part is told before the whole, and the second movement, which hadn't begun, writes
  // nothing.
  both.Kill();
  loop.Step(0.2);
  EXPECT_EQ(value, 0.5);
  EXPECT_THAT(said, ElementsAre("part", "whole"));
}

TEST_F(TweenTest, ASlotAndATargetEndWhatRan) {
  TweenSlot slot;
  slot = Way(0, 1).OnKill(Say("first"));
  // Filling the slot again kills what it held, hence "first".
  slot = FadeTo(view, 0, 1).OnKill(Say("second"));
  Way(0, 1).OnKill(Say("other"));
  Tween::PauseOf(view);
  loop.Step(0.5);
  EXPECT_EQ(view.Opacity(), 1);
  // This reaches only the fade of the view and takes it to its end. The third tween belongs to no
  // view, so "other" is never said.
  Tween::KillOf(view, true);
  EXPECT_EQ(view.Opacity(), 0);
  EXPECT_THAT(said, ElementsAre("first", "second"));
}

TEST_F(TweenTest, ATweenEndsWithItsItem) {
  auto pulse = Sequence().Append(Way(0, 1)).Loop().Of(view);
  auto fade = FadeTo(view, 0, 1).Await();
  loop.Step(0.5);
  EXPECT_TRUE(pulse.IsActive());
  // The step that finds the view gone ends both tweens without another write, so the value stays
  // at 0.5.
  view.body->isDestroyed = true;
  loop.Step(0.1);
  EXPECT_FALSE(pulse.IsActive());
  EXPECT_TRUE(fade.IsDone());
  EXPECT_EQ(value, 0.5);
}

TEST_F(TweenTest, TwoMinutesLoseNothing) {
  auto pulse = Sequence().Append(ScaleTo(view, 1.02, 0.4)).Append(ScaleTo(view, 0.98, 0.4)).Then(Say("beat")).Loop();
  auto glow = Sequence()
                  .Append(FadeTo(view, 0.5, 2).Ease(Ease::InOutSine))
                  .Append(FadeTo(view, 1, 2).Ease(Ease::InOutSine))
                  .Loop();
  // Two minutes are 150 pulses of 0.8 seconds and 30 glows of 4 seconds. The one frame more makes
  // up for rounding and is far too short for another beat.
  for (int frame = 0; frame <= 120 * 60; ++frame) loop.Step(1 / 60.0);
  EXPECT_EQ(said.size(), 150);
  EXPECT_NEAR(view.Opacity(), 1, 1e-3);
  pulse.Kill();
  glow.Kill();
}

TEST_F(TweenTest, EasesMeetTheirEnds) {
  // Going through the easings by number needs InOutBounce to stay the last of them.
  for (int i = 0; i <= static_cast<int>(Ease::InOutBounce); ++i) {
    EXPECT_NEAR(Eased(static_cast<Ease>(i), 0), 0, 1e-3) << i;
    EXPECT_NEAR(Eased(static_cast<Ease>(i), 1), 1, 1e-3) << i;
  }
  EXPECT_EQ(Eased(Ease::Unset, 0.5), 0.75);
  EXPECT_GT(Eased(Ease::OutBack, 0.6), 1);
  EXPECT_EQ(static_cast<int>(*EaseNamed("OutBounce")), 30);
}

TEST_F(TweenTest, OffsetsSwingAndComeBack) {
  double most = 0;
  Vec3 place{1, 1, 1};
  auto follow = [&](Vec3 now) {
    place = now;
    most = std::max(most, now.Length());
  };
  auto swing = [&](Tween) {
    // The tween already exists when the body begins, so the largest length is reset before the
    // steps. The vector {6, 8, 0} is 10 long, which bounds every swing.
    most = 0;
    for (int i = 0; i < 50; ++i) loop.Step(0.01);
    EXPECT_GT(most, 5);
    EXPECT_LE(most, 10);
    EXPECT_EQ(place, Vec3{});
  };
  swing(Punch({6, 8, 0}, 0.5, follow));
  swing(Shake({6, 8, 0}, 0.5, follow, {.Fades = false}));
  Jump({}, {10, 0, 0}, 4, 2, 1, follow);
  // A quarter of the second is X 2.5 and the middle of the first of two jumps, so Y is at the full
  // height of 4.
  loop.Step(0.25);
  EXPECT_EQ(place, (Vec3{2.5, 4, 0}));
}

TEST_F(TweenTest, TextAppearsByWholeLettersAndTags) {
  std::string shown;
  Reveal("<b>あい</b>う!", 4, [&](const std::string& text) { shown = text; }, "☆");
  // Four letters in 4 seconds make one a second: after 2.5 two are shown, and the others are held
  // by stars. Tags take no time.
  loop.Step(2.5);
  EXPECT_EQ(shown, "<b>あい</b>☆☆");
  loop.Step(2);
  EXPECT_EQ(shown, "<b>あい</b>う!");
}

TEST_F(TweenTest, FiguresChangeDigitByDigit) {
  struct Figure {
    std::string* text;
    std::map<int, double>* scales;
    std::string Text() const { return *text; }
    // A new text drops the scales, so an entry found later was set after the last change of text.
    void SetText(const std::string& now) const { *text = now, scales->clear(); }
    void SetCharacter(int index, double scale) const { (*scales)[index] = scale; }
  };
  std::string text = "980";
  std::map<int, double> scales;
  PlayJumpNumberAnimation(Figure{&text, &scales}, "1,250", 1.6, 0.14, 0.1);
  // The old number is padded to the five characters of the new one, so each digit keeps its index
  // while the others change.
  EXPECT_EQ(text, "  980");
  loop.Step(0.15);
  EXPECT_EQ(text, "1 980");
  EXPECT_GT(scales[2], 1.5);  // the comma has no turn of its own
  loop.Step(0.1);
  EXPECT_EQ(text, "1 280");
  loop.Step(0.2);
  EXPECT_EQ(text, "1,250");
}
