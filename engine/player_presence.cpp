/*
 * Counts the seconds since the last touch: at ten the player is away, until Touch is called again.
 */
#include "engine/qt/player_presence.h"

void PlayerPresence::Touch() {
  untouched = 0;
  Set(true);
}

void PlayerPresence::Pass(double seconds) {
  constexpr double Patience = 10;
  untouched += seconds;
  if (untouched >= Patience) Set(false);
}

void PlayerPresence::Set(bool next) {
  if (next == isHere) return;
  isHere = next;
  emit changed();
}
