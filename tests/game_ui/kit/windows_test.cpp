/*
 * Opens modal windows through the navigator, answers them by button or by the way back, and checks
 * both the result and the backdrop behind them. An open call returns a task that carries the
 * answer once the window closes.
 */
#include "game_ui/kit/backdrop.h"
#include "game_ui/kit/text_modal.h"
#include "tests/game_ui/fixture/screen_test.h"

using testing::ElementsAre;

using WindowsTest = ScreenTest;

TEST_F(WindowsTest, AQuestionIsAnsweredByItsButtonsAndByTheWayBack) {
  auto agreed = Ask(Navigator(), "交換しますか？", {.Ok = "交換する"});
  Pass();
  EXPECT_EQ(TextOf("TextModalWindow/body"), "交換しますか？");
  Tap("TextModalWindow/OkButton");
  EXPECT_TRUE(ResultOf(agreed));

  auto back = Ask(Navigator(), "やめますか？");
  Pass();
  Hand::Back();
  EXPECT_FALSE(ResultOf(back));
  // The ok button sounds before the window closes, whereas the way back has just the closing
  // sound.
  EXPECT_THAT(Sounds, ElementsAre("OpenPop", "ok", "ClosePop", "OpenPop", "ClosePop"));
}

TEST_F(WindowsTest, TheWayBackClosesOnlyTheWindowInFront) {
  auto first = Ask(Navigator(), "一つ目");
  Pass();
  // DoNotCloseExisting keeps the first window open underneath. The way back must stop at the one
  // in front, even though that one refuses to close, and must not fall through to the first.
  auto second = OpenCustomTextModalWideWindow(
      Navigator(), std::make_shared<TextModalWindowArgs>("二つ目", ModalFrameArgs{.DisableCancelClose = true}),
      IGameNavigator::DoNotCloseExisting);
  Pass();
  Hand::Back();  // this one must be answered
  Pass();
  EXPECT_FALSE(first.IsDone());
  EXPECT_FALSE(second.IsDone());
}

TEST_F(WindowsTest, TheBackdropStaysWhileOneWindowFollowsAnother) {
  auto first = Ask(Navigator(), "一つ目");
  Pass();
  auto next = OpenCustomTextModalWideWindow(
      Navigator(),
      std::make_shared<TextModalWindowArgs>("二つ目", ModalFrameArgs{.CancelButton = ModalFrameArgs::CustomButton{}}));
  auto backdrop = Hand::Find("backdrop");
  // Looks at each of 45 frames, three quarters of a second, because a short dip between the two
  // windows would be missed by a single check at the end.
  for (int frame = 0; frame < 45; ++frame) {
    engine.Step(1.0 / 60);
    EXPECT_EQ(backdrop.Opacity(), 1);
  }
  // With the wide window gone the first is back and still unanswered, so the backdrop stays until
  // that one is closed too.
  Tap("TextModalWideWindow/CancelButton");
  EXPECT_EQ(backdrop.Opacity(), 1);
  Tap("TextModalWindow/CancelButton");
  EXPECT_EQ(backdrop.Opacity(), 0);
}

TEST_F(WindowsTest, TheBackdropStaysUntilAllIsTold) {
  auto first = Ask(Navigator(), "一つ目");
  Pass();
  auto backdrop = Hand::Find("backdrop");
  {
    // As long as this object lives the backdrop stays at full opacity, although no window is left.
    // It fades after the scope has ended.
    BackdropStays untilAllIsTold(backdrop.Parent());
    Tap("TextModalWindow/CancelButton");
    EXPECT_EQ(backdrop.Opacity(), 1);
  }
  Pass();
  EXPECT_EQ(backdrop.Opacity(), 0);
}

TEST_F(WindowsTest, ABoxTellsWhetherItWasTickedWhenItsWindowClosed) {
  auto args = std::make_shared<CheckBoxModalWindowArgs>();
  args->FrameArgs.CancelButton = ModalFrameArgs::CustomButton{"閉じる"};
  // Both rounds share the same arguments, so the second also shows that a tick is not carried over
  // to the next window.
  for (bool ticks : {true, false}) {
    auto ticked = OpenTextWithCheckBoxModalWindow(Navigator(), args);
    Pass();
    if (ticks) Tap("checkButton");
    Tap("CancelButton");
    EXPECT_EQ(ResultOf(ticked), ticks);
  }
}

TEST_F(WindowsTest, OneOfSeveralIsChosenOrNone) {
  auto ask = [this] {
    auto args = std::make_shared<MultipleChoicesArgs>();
    args->Title = "並び替え";
    args->ButtonArgs = {{7, "レベル"}, {0, "レアリティ"}};
    auto chosen = OpenMultipleChoisesWindow(Navigator(), args);
    Pass();
    return chosen;
  };
  auto chosen = ask();
  Tap("choice#1");
  // The result is the number given with the choice, not its place: choice#1 answers 0. Since 0 is
  // a valid answer, closing without a choice gives -1.
  EXPECT_EQ(ResultOf(chosen), 0);
  chosen = ask();
  Tap("CancelButton");
  EXPECT_EQ(ResultOf(chosen), -1);
}
