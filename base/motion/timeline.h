#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "base/motion/ease.h"
#include "base/value.h"

/// An authored clip: tracks of keys that write fields, and cues that happen at a time. Screens write it in their
/// templates, bundles in JSON:
///
///   {"length": 0.6, "loops": false,
///    "tracks": {"panel.opacity": [[0, 0], [0.2, 1, "OutQuad"]], "panel.offset": [[0, [0, -80]], [0.3, [0, 0], 27]]},
///    "cues": [[0.6, "ANIM_End"], [0.1, "PlaySound", "OpenPop"]]}
///
/// A key is [time, value, easing of the way to it], by name or number; without one the way is linear. Values are
/// numbers, lists of numbers, or texts and flags that change at once.
struct Timeline {
  struct Key {
    double Time{};
    Value What;
    Ease Way = Ease::Linear;
  };
  struct Cue {
    double Time{};
    std::string Name;
    Value Argument;
  };
  std::string Name;
  double Length{};
  bool Loops = false;
  std::map<std::string, std::vector<Key>> Tracks;  // by the path of the field
  std::vector<Cue> Cues;

  static Timeline From(std::string name, const Value& authored);
  Value ToValue() const;
  /// The value of a track at a time. It must have a key.
  static Value At(const std::vector<Key>& track, double time);
  bool HasCue(std::string_view name) const;
};

/// What a timeline moves: an element, a figure, an effect.
class ITimelineTarget {
 public:
  virtual ~ITimelineTarget() = default;
  virtual void Write(const std::string& path, const Value& value) = 0;
  virtual void Cue(const std::string& name, const Value& argument) = 0;
};

/// A clip that plays.
class TimelinePlayer {
 public:
  struct Step {
    std::vector<Timeline::Cue> Cues;  // that were passed, each once, also in a long frame
    bool AtEnd = false;               // it has come to its end, or stands there
    double Left = 0;                  // the time that it did not need
  };

  void Play(const Timeline* next) { Play(next, next && next->Loops); }
  /// Loops or not, whatever the clip says of itself.
  void Play(const Timeline* next, bool loops);
  /// Moves on and writes the pose. Without time it stands still.
  Step Advance(double seconds, ITimelineTarget& target);

  const Timeline* Clip() const { return clip; }
  bool IsOver() const { return !clip || (time >= clip->Length && (!isEndless || clip->Length <= 0)); }

 private:
  const Timeline* clip{};
  bool isEndless = false;
  double time = 0, told = 0;  // up to where the cues have happened
};
