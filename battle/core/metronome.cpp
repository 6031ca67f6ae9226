/*
 * Gathers frame time and gives a beat when an interval is full.
 */
#include "battle/core/metronome.h"

#include <algorithm>

void Metronome::SetBPM(double beatsPerMinute) {
  bpm = std::max(beatsPerMinute, 0.);
  // At 0 this is infinite, so no beat comes.
  interval = 60 / bpm;
  time = 0;
}

bool Metronome::Update(double deltaTime) {
  time += deltaTime;
  if (time < interval) return false;
  time -= interval;
  beat.Renew();
  OnBeatEvent();
  return true;
}
