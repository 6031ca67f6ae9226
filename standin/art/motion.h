#pragma once

#include <optional>
#include <string>
#include <vector>

#include "base/motion/timeline.h"

/// How motions are written down before they become clips. As one draws: angles go with the clock and y grows downwards.
namespace art {

struct Key {
  double time, value = 0;
  Ease ease = Ease::InOutSine;            // on the way to this key
  std::optional<std::string> shows = {};  // where the field is a picture; without one it is that of the slot
};
struct Track {
  std::string bone, field;
  std::vector<Key> keys;
};
using Tracks = std::vector<Track>;
struct MotionCue {
  double time;
  std::string cue, argument;
};
struct Motion {
  std::string name;
  double length;
  bool loops;
  Tracks tracks;
  std::vector<MotionCue> moments = {};
};

/// What stands later takes the place of what moves the same before it.
Tracks operator+(Tracks before, const Tracks& later);

/// From one value to another and back, once in the given time; `later` lets hair follow the head.
Track Sway(const char* bone, const char* field, double length, double from, double to, double later = 0);
/// Stays where a looping motion needs it.
Track Keep(const char* bone, const char* field, double value);
Track Hop(double from, double height, double length);
Timeline Finished(const Motion& motion);

}  // namespace art
