#pragma once

#include "base/signal.h"
#include "base/task.h"

/// The beat to which skills move. The battle's scene drives it, so a faster battle has faster beats.
class Metronome {
 public:
  double BPM() const { return bpm; }
  void SetBPM(double beatsPerMinute);
  /// Seconds from beat to beat.
  double Interval() const { return interval; }
  Signal<> OnBeatEvent;

  OneShot<> AwaitForMetronomeBeat() const { return beat; }
  /// Brings at most one beat, and says whether it did. What is left over counts for the next.
  bool Update(double deltaTime);

 private:
  double bpm = 0, interval = 0, time = 0;
  OneShot<> beat;
};
