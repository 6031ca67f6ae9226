/*
 * Keeps the reasons that hold a frame as bits, beside the earliest time at which it may go. The
 * gate is open once no bit is left and that time has come.
 */
#include "game_ui/scenario/frames/advance_gate.h"

#include <algorithm>

#include "base/loop.h"

namespace {

using enum FlipFrameJammingFlags;

constexpr auto NotToBeMissed = SettingViewing | Texting | HistoryViewing | Choice | FrameProcessing;

constexpr auto Without(FlipFrameJammingFlags set, FlipFrameJammingFlags members) {
  return static_cast<FlipFrameJammingFlags>(static_cast<int>(set) & ~static_cast<int>(members));
}

}  // namespace

AdvanceGate::Turn AdvanceGate::Begin(Reasons reasons, double secondsToRead) {
  raised = reasons;
  opensAt = Loop::Main().Time();
  readAt = opensAt + secondsToRead;
  return ++turn;
}

void AdvanceGate::Raise(Reasons reasons) { raised = raised | reasons; }

void AdvanceGate::Clear(Reasons reasons, double delay) {
  raised = Without(raised, reasons);
  opensAt = Loop::Main().Time() + delay;
}

void AdvanceGate::Clear(Turn of, Reasons reasons, double delay) {
  // A reason that is no longer raised must not push the opening time back again.
  if (of == turn && Without(raised, reasons) != raised) Clear(reasons, delay);
}

void AdvanceGate::ClearOnceRead(Turn of, Reasons reasons) {
  // With 5 seconds to read from second 10, a voice that ends at 12 leaves a delay of 3, and one
  // that ends at 17 leaves none.
  Clear(of, reasons, std::max(0.0, readAt - Loop::Main().Time()));
}

void AdvanceGate::Hurry() { Clear(Without(static_cast<Reasons>(~0), NotToBeMissed)); }

bool AdvanceGate::IsOpen() const { return raised == None && Loop::Main().Time() >= opensAt; }
