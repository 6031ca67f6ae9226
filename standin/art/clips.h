#pragma once

#include <string>
#include <vector>

/// How students move. Angles are clockwise and y grows downwards, as in drawing.
namespace art {

/// Easing codes of the game's files.
enum Ease { Linear = 1, InSine = 2, OutSine = 3, InOutSine = 4, OutQuad = 6, OutCubic = 9, OutBack = 27 };

struct Key {
  double time, value;
  Ease ease = InOutSine;  // on the way to this key
};

struct Track {
  std::string bone, field;  // turn, x, y, scaleX or scaleY, added to the bone's place at rest
  std::vector<Key> keys;
};

struct Cue {
  double time;
  std::string name, argument;
};

struct Motion {
  std::string name;
  double length;
  bool loops;
  std::vector<Track> tracks;
  std::vector<Cue> cues = {};
};

const std::vector<Motion>& Motions();
const Motion& MotionNamed(const std::string& name);
double ValueAt(const Track& track, double time);

}  // namespace art
