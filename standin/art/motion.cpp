/*
 * Builds keyframe tracks and turns a finished motion into a timeline. Tracks are written as
 * offsets with y downwards; Finished converts them for the clip.
 */
#include "standin/art/motion.h"

#include <algorithm>
#include <cmath>

namespace art {

using enum Ease;

Tracks operator+(Tracks before, const Tracks& later) {
  // A later track replaces the whole earlier one for the same bone and field; their keys are not
  // mixed.
  std::erase_if(before, [&](const Track& track) {
    return std::ranges::any_of(
        later, [&](const Track& other) { return other.bone == track.bone && other.field == track.field; });
  });
  before.insert(before.end(), later.begin(), later.end());
  return before;
}

Track Sway(const char* bone, const char* field, double length, double from, double to, double later) {
  if (later == 0) return {bone, field, {{0, from}, {length / 2, to}, {length, from}}};
  const double start = (from + to) / 2;
  // Starts midway, so the loop still closes: length 4 and later 1 give the middle at 0, from at 1,
  // to at 3 and the middle at 4.
  return {bone, field, {{0, start}, {later, from, OutSine}, {later + length / 2, to}, {length, start, InSine}}};
}

Track Keep(const char* bone, const char* field, double value) { return {bone, field, {{0, value}}}; }

Track Hop(double from, double height, double length) {
  return {"root", "y", {{from, 0}, {from + length / 2, -height, OutQuad}, {from + length, 0, InSine}}};
}

Timeline Finished(const Motion& motion) {
  Timeline clip{.Name = motion.name, .Length = motion.length, .Loops = motion.loops};
  for (auto& [bone, field, keys] : motion.tracks) {
    auto& track = clip.Tracks[bone + "." + field];
    for (auto& [time, value, ease, shows] : keys) {
      if (time < 0 || time > motion.length) continue;  // a pose that is held from before, or beyond the end
      if (field == "shows") {
        track.push_back({time, shows ? Value(*shows) : Value()});
        continue;
      }
      const bool scales = field.starts_with("scale");
      // Scales are written as a change, so 0.1 becomes 1.1. Other fields except x and alpha change
      // their sign.
      const double written = scales ? 1 + value : field == "x" || field == "alpha" ? value : -value;
      // Adding 0.0 turns a negative zero into a plain one.
      track.push_back({time, std::round(written * 1000) / 1000 + 0.0, ease});
    }
  }
  clip.Cues.push_back({0, "FireStartEvent", motion.name});
  for (auto& [time, cue, argument] : motion.moments)
    clip.Cues.push_back({time, cue, argument.empty() ? Value() : Value(argument)});
  if (!motion.loops) clip.Cues.push_back({motion.length, "FireEndEvent", motion.name});
  return clip;
}

}  // namespace art
