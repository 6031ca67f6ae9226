/*
 * Checks the gate that holds a scenario frame until every reason to wait is gone and a remaining
 * time has passed. Begin returns a turn that later calls hand back, so the gate can tell the
 * current frame from earlier ones. Time passes only through the steps of the loop.
 */
#include "game_ui/scenario/frames/advance_gate.h"

#include <gtest/gtest.h>

#include "base/loop.h"

using enum FlipFrameJammingFlags;

TEST(AdvanceGate, TheLastReasonSaysHowLongTheFrameStays) {
  Loop loop;
  AdvanceGate gate;
  auto turn = gate.Begin(FrameProcessing | Texting | PlayingVoice);
  // The 9 and 3 seconds have no effect, because other reasons remain. Only the 1 second of the
  // last one counts: closed after 0.5, open after 1.1.
  gate.Clear(turn, FrameProcessing, 9);
  gate.Clear(turn, Texting, 3);
  EXPECT_FALSE(gate.IsOpen());
  gate.Clear(turn, PlayingVoice, 1);
  loop.Step(0.5);
  EXPECT_FALSE(gate.IsOpen());
  loop.Step(0.6);
  EXPECT_TRUE(gate.IsOpen());
  gate.Clear(turn, PlayingVoice, 5);  // was over already
  EXPECT_TRUE(gate.IsOpen());
}

TEST(AdvanceGate, ALateEndMovesNoOtherFrame) {
  Loop loop;
  AdvanceGate gate;
  auto first = gate.Begin(Texting);
  gate.Open();
  gate.Begin(Texting | Choice);
  // The turn is out of date, so neither this nor the hurry below touches the flags of the new
  // frame.
  gate.Clear(first, Texting | Choice);
  gate.Hurry(first);
  EXPECT_EQ(gate.Raised(), Texting | Choice);
}

TEST(AdvanceGate, WhoeverIsInAHurryMissesNeitherLinesNorChoices) {
  Loop loop;
  AdvanceGate gate;
  // Raises the ten lowest bits at once, so that the check below shows exactly which flags survive
  // a hurry.
  gate.Begin(static_cast<FlipFrameJammingFlags>(1023));
  gate.Hurry();
  EXPECT_EQ(gate.Raised(), SettingViewing | Texting | HistoryViewing | Choice | FrameProcessing);
  gate.Open();
  // A reason can also be raised after opening, and it closes the gate again without a new turn.
  gate.Raise(HistoryViewing);
  EXPECT_FALSE(gate.IsOpen());
}
