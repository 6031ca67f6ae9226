#pragma once

#include "api/records/enumerations.h"
#include "base/task.h"

/// Why a frame stays.
FLAGS(FlipFrameJammingFlags, None = 0, DisableAuto = 1, SettingViewing = 2, Texting = 4, PlayingVoice = 8,
      HistoryViewing = 16, Screening = 32, Choice = 64, FrameProcessing = 128, Video = 256, Effect = 512)

/// Holds a frame of a story until nothing speaks against the next one.
class AdvanceGate {
 public:
  using Reasons = FlipFrameJammingFlags;
  /// One showing of a frame. What belongs to it names it at its end, which may come late: it moves no other frame.
  using Turn = int;

  Turn Begin(Reasons reasons, double secondsToRead = 0);
  void Raise(Reasons reasons);
  /// Whatever holds the frame.
  void Open() { Clear(static_cast<Reasons>(~0)); }
  /// The frame stays so many seconds longer if this was the last reason.
  void Clear(Reasons reasons, double delay = 0);
  void Clear(Turn of, Reasons reasons, double delay = 0);
  /// The same, but the frame stays as long as it takes to read.
  void ClearOnceRead(Turn of, Reasons reasons);
  /// The player has seen enough. What must not be missed stays: a line that writes itself, a choice, an open window.
  void Hurry();
  void Hurry(Turn of) {
    if (of == turn) Hurry();
  }

  Reasons Raised() const { return raised; }
  bool IsOpen() const;

 private:
  Reasons raised{};
  Turn turn = 0;
  double opensAt = 0, readAt = 0;
};
