#include "base/motion/timeline.h"

#include <algorithm>
#include <cmath>

#include "base/log.h"

namespace {

constexpr std::string_view EaseNames[] = {
    "Unset",      "Linear",       "InSine",     "OutSine",   "InOutSine", "InQuad",     "OutQuad",   "InOutQuad",
    "InCubic",    "OutCubic",     "InOutCubic", "InQuart",   "OutQuart",  "InOutQuart", "InQuint",   "OutQuint",
    "InOutQuint", "InExpo",       "OutExpo",    "InOutExpo", "InCirc",    "OutCirc",    "InOutCirc", "InElastic",
    "OutElastic", "InOutElastic", "InBack",     "OutBack",   "InOutBack", "InBounce",   "OutBounce", "InOutBounce",
    "Flash",      "InFlash",      "OutFlash",   "InOutFlash"};

Ease EaseFrom(const Value& authored) {
  if (authored.IsNothing()) return Ease::Linear;
  if (authored.IsNumber()) return static_cast<Ease>(authored.AsWhole());
  auto found = std::ranges::find(EaseNames, authored.AsText());
  if (found == std::end(EaseNames)) Log::Warning("there is no easing " + authored.AsText());
  return found == std::end(EaseNames) ? Ease::Linear : static_cast<Ease>(found - std::begin(EaseNames));
}

Value Mixed(const Value& from, const Value& to, double part) {
  if (from.IsNumber() && to.IsNumber()) return from.AsNumber() + (to.AsNumber() - from.AsNumber()) * part;
  if (from.IsList() && to.IsList() && from.Items().size() == to.Items().size()) {
    Value::List mixed;
    for (std::size_t i = 0; i < to.Items().size(); ++i) mixed.push_back(Mixed(from[i], to[i], part));
    return mixed;
  }
  return part >= 1 ? to : from;
}

}  // namespace

Timeline Timeline::From(std::string name, const Value& authored) {
  Timeline clip{.Name = std::move(name), .Length = authored["length"].AsNumber(), .Loops = authored["loops"].AsBool()};
  for (auto& [path, keys] : authored["tracks"].Members()) {
    for (auto& key : keys.Items()) clip.Tracks[path].push_back({key[0].AsNumber(), key[1], EaseFrom(key[2])});
    std::ranges::stable_sort(clip.Tracks[path], {}, &Key::Time);
    if (!clip.Tracks[path].empty()) clip.Length = std::max(clip.Length, clip.Tracks[path].back().Time);
  }
  for (auto& cue : authored["cues"].Items()) {
    clip.Cues.push_back({cue[0].AsNumber(), cue[1].AsText(), cue[2]});
    clip.Length = std::max(clip.Length, clip.Cues.back().Time);
  }
  std::ranges::stable_sort(clip.Cues, {}, &Cue::Time);
  return clip;
}

Value Timeline::At(const std::vector<Key>& track, double time) const {
  auto next = std::ranges::upper_bound(track, time, {}, &Key::Time);
  if (next == track.begin()) return next->What;
  auto before = next - 1;
  if (next == track.end()) return before->What;
  return Mixed(before->What, next->What, Eased(next->Way, (time - before->Time) / (next->Time - before->Time)));
}

bool Timeline::HasCue(std::string_view name) const {
  return std::ranges::any_of(Cues, [&](auto& cue) { return cue.Name == name; });
}

void TimelinePlayer::Play(const Timeline* next, double from) {
  clip = next;
  time = from;
  ++plays;
}

void TimelinePlayer::Show(ITimelineTarget& target) const {
  for (auto& [path, keys] : clip->Tracks) {
    if (!keys.empty()) target.Write(path, clip->At(keys, time));
  }
}

/// False when a cue has started another clip, which then goes on by itself.
bool TimelinePlayer::Tell(double from, double to, ITimelineTarget& target) {
  int mine = plays;
  for (auto& cue : std::vector(clip->Cues)) {
    bool isPassed = (cue.Time > from || (from == 0 && cue.Time == 0)) && cue.Time <= to;
    if (isPassed) target.Cue(cue.Name, cue.Argument);
    if (plays != mine) return false;
  }
  return true;
}

bool TimelinePlayer::Advance(double seconds, ITimelineTarget& target) {
  if (!clip) return true;
  if (seconds <= 0) return Show(target), true;  // frozen
  double from = time;
  time += seconds;
  bool isOver = time >= clip->Length;
  while (time >= clip->Length) {
    if (!clip->Loops || clip->Length <= 0) {
      time = clip->Length;
      break;
    }
    if (!Tell(from, clip->Length, target)) return true;
    time -= clip->Length;
    from = 0;
  }
  Show(target);
  if (!Tell(from, time, target)) return true;
  return !isOver || clip->Loops;
}
