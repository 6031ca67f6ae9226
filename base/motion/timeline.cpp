#include "base/motion/timeline.h"

#include <algorithm>

#include "base/geometry.h"
#include "base/log.h"

namespace {

constexpr double BeforeAllCues = -1;
constexpr double MostRounds = 100;  // in one step, however short a clip is

Ease EaseFrom(const Value& authored) {
  if (authored.IsNothing()) return Ease::Linear;
  if (authored.IsNumber()) return static_cast<Ease>(authored.AsWhole());
  auto named = EaseNamed(authored.AsText());
  if (!named) Log::Warning("there is no easing " + authored.AsText());
  return named.value_or(Ease::Linear);
}

Value Mixed(const Value& from, const Value& to, double part) {
  if (from.IsNumber() && to.IsNumber()) return Between(from.AsNumber(), to.AsNumber(), part);
  if (!from.IsList() || from.Items().size() != to.Items().size()) return from;  // changes at its time
  Value::List mixed;
  for (std::size_t i = 0; i < to.Items().size(); ++i) mixed.push_back(Mixed(from[i], to[i], part));
  return mixed;
}

}  // namespace

Timeline Timeline::From(std::string name, const Value& authored) {
  Timeline clip{.Name = std::move(name), .Length = authored["length"].AsNumber(), .Loops = authored["loops"].AsBool()};
  for (auto& [path, keys] : authored["tracks"].Members()) {
    if (keys.Items().empty()) continue;
    auto& track = clip.Tracks[path];
    for (auto& key : keys.Items()) track.push_back({key[0].AsNumber(), key[1], EaseFrom(key[2])});
    std::ranges::stable_sort(track, {}, &Key::Time);
    clip.Length = std::max(clip.Length, track.back().Time);
  }
  for (auto& cue : authored["cues"].Items()) {
    clip.Cues.push_back({cue[0].AsNumber(), cue[1].AsText(), cue[2]});
    clip.Length = std::max(clip.Length, clip.Cues.back().Time);
  }
  std::ranges::stable_sort(clip.Cues, {}, &Cue::Time);
  return clip;
}

Value Timeline::ToValue() const {
  Value::Object tracks;
  for (auto& [path, keys] : Tracks) {
    Value::List track;
    for (auto& key : keys) {
      Value::List one{key.Time, key.What};
      if (key.Way != Ease::Linear && !track.empty()) one.push_back(static_cast<int>(key.Way));
      track.push_back(one);
    }
    tracks.emplace_back(path, track);
  }
  Value::List cues;
  for (auto& cue : Cues) {
    Value::List one{cue.Time, cue.Name};
    if (!cue.Argument.IsNothing()) one.push_back(cue.Argument);
    cues.push_back(one);
  }
  return Value::Object{{"length", Length}, {"loops", Loops}, {"tracks", tracks}, {"cues", cues}};
}

Value Timeline::At(const std::vector<Key>& track, double time) {
  auto next = std::ranges::upper_bound(track, time, {}, &Key::Time);
  if (next == track.begin()) return next->What;
  auto before = next - 1;
  if (next == track.end()) return before->What;
  return Mixed(before->What, next->What, Eased(next->Way, (time - before->Time) / (next->Time - before->Time)));
}

bool Timeline::HasCue(std::string_view name) const {
  return std::ranges::any_of(Cues, [&](auto& cue) { return cue.Name == name; });
}

void TimelinePlayer::Play(const Timeline* next, bool loops) {
  clip = next;
  isEndless = loops;
  time = 0;
  told = BeforeAllCues;
}

TimelinePlayer::Step TimelinePlayer::Advance(double seconds, ITimelineTarget& target) {
  Step step{.AtEnd = !clip, .Left = seconds};
  if (!clip) return step;

  auto pass = [&](double to) {
    for (auto& cue : clip->Cues) {
      if (cue.Time > told && cue.Time <= to) step.Cues.push_back(cue);
    }
    told = to;
  };
  if (seconds > 0) {
    bool goesRound = isEndless && clip->Length > 0;
    double to = time + (goesRound ? std::min(seconds, MostRounds * clip->Length) : seconds);
    for (; goesRound && to >= clip->Length; to -= clip->Length) {
      pass(clip->Length);
      told = BeforeAllCues;
      step.AtEnd = true;
    }
    time = std::min(to, clip->Length);
    pass(time);
    step.Left = to - time;
    step.AtEnd |= IsOver();
  }
  for (auto& [path, keys] : clip->Tracks) target.Write(path, Timeline::At(keys, time));
  return step;
}
