#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "base/motion/ease.h"
#include "base/value.h"

/// An authored clip: tracks of keys that write fields, and cues that happen at a time. Screens write it in their
/// templates, bundles in JSON:
///
///   {"length": 0.6, "loops": false,
///    "tracks": {"panel.opacity": [[0, 0], [0.2, 1, "OutQuad"]], "panel.offset": [[0, [0, -80]], [0.3, [0, 0], 27]]},
///    "cues": [[0.6, "MODAL_EVENT_End"], [0.1, "PlaySound", "OpenPop"]]}
///
/// A key is [time, value, easing of the way to it]; values are numbers, lists of numbers, or texts that change at once.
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
  Value At(const std::vector<Key>& track, double time) const;
  bool HasCue(std::string_view name) const;
};

/// What a timeline moves: an element, a figure, an effect.
class ITimelineTarget {
 public:
  virtual ~ITimelineTarget() = default;
  virtual void Write(const std::string& path, const Value& value) = 0;
  virtual void Cue(const std::string& name, const Value& argument) = 0;
};

/// A clip that plays. Each cue happens once when it is passed, also the last one and in a long frame.
class TimelinePlayer {
 public:
  void Play(const Timeline* clip, double from = 0);
  /// False when the clip came to its end in this step.
  bool Advance(double seconds, ITimelineTarget& target);
  const Timeline* Clip() const { return clip; }
  double Time() const { return time; }

 private:
  void Show(ITimelineTarget& target) const;
  bool Tell(double from, double to, ITimelineTarget& target);

  const Timeline* clip{};
  double time = 0;
  int plays = 0;  // to notice that a cue has started another clip
};
