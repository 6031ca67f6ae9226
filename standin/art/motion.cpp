#include "standin/art/motion.h"

#include <algorithm>
#include <cmath>

namespace art {

using enum Ease;

Tracks operator+(Tracks before, const Tracks& later) {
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
  return {bone, field, {{0, start}, {later, from, OutSine}, {later + length / 2, to}, {length, start, InSine}}};
}

Tracks Breath(double length) {
  return {Sway("chest", "scaleY", length, 0, 0.008),
          Sway("head", "y", length, 0, 1.5),
          Sway("head", "turn", length, -0.6, 0.8, length * 0.12),
          Sway("arm_left", "turn", length, 0, 1),
          Sway("arm_right", "turn", length, 0, -1),
          Sway("hair_back", "turn", length, -0.5, 0.6, length * 0.18),
          Sway("lock_left", "turn", length, -1.2, 1.6, length * 0.2),
          Sway("lock_right", "turn", length, -1.6, 1.2, length * 0.2),
          Sway("tail", "turn", length, -2.4, 2.8, length * 0.22),
          Sway("tail_right", "turn", length, -2.8, 2.4, length * 0.22),
          Sway("skirt", "turn", length, -0.4, 0.4, length * 0.15)};
}

Track Hold(const char* bone, const char* field, double value, double from, double reach, double leave, double back) {
  return {bone, field, {{from, 0}, {reach, value, OutBack}, {leave, value, Linear}, {back, 0}}};
}
Track Keep(const char* bone, const char* field, double value) { return {bone, field, {{0, value}}}; }

Track Hop(double from, double height, double length) {
  return {"root", "y", {{from, 0}, {from + length / 2, -height, OutQuad}, {from + length, 0, InSine}}};
}

Timeline Finished(const Motion& motion) {
  Timeline clip{.Name = motion.name, .Length = motion.length, .Loops = motion.loops};
  for (auto& [bone, field, keys] : motion.tracks) {
    auto& track = clip.Tracks[bone + "." + field];
    for (auto& [time, value, ease] : keys) {
      if (time < 0 || time > motion.length) continue;  // a pose that is held from before, or beyond the end
      const bool scales = field.starts_with("scale");
      const double written = scales ? 1 + value : field == "x" || field == "alpha" ? value : -value;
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
