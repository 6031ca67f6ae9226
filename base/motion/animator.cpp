#include "base/motion/animator.h"

#include <algorithm>

#include "base/log.h"

AnimatorPlan AnimatorPlan::From(const Value& authored) {
  AnimatorPlan plan{.Entry = authored["entry"].AsText(), .KeepsState = authored["keepsState"].AsBool()};
  for (auto& [name, state] : authored["states"].Members()) {
    if (plan.Entry.empty()) plan.Entry = name;
    auto clip = state["clip"].AsText();
    double speed = state.Has("speed") ? state["speed"].AsNumber() : 1;
    plan.States[name] = {clip.empty() ? name : clip, state["restarts"].AsBool(), speed};
  }
  for (auto& way : authored["ways"].Items()) {
    auto when = way["when"].AsText();
    const bool isNegated = when.starts_with('!');
    plan.Ways.push_back({way["from"].AsText(), way["to"].AsText(), way["trigger"].AsText(), when.substr(isNegated),
                         !isNegated, way["atEnd"].AsBool()});
  }
  for (auto& [name, clip] : authored["clips"].Members()) plan.Clips[name] = Timeline::From(name, clip);
  return plan;
}

Animator::Animator(std::shared_ptr<const AnimatorPlan> shared, ITimelineTarget& target)
    : KeepsState(shared->KeepsState), plan(std::move(shared)), target(target) {}

Animator::Animator(AnimatorPlan authored, ITimelineTarget& target)
    : Animator(std::make_shared<const AnimatorPlan>(std::move(authored)), target) {
  stepping = Loop::Main().Every(Phase::Pose, [this] { Step(Loop::Main().Delta()); });
}

Animator::~Animator() {
  ++*ends;
  stepping.Dispose();
  for (auto& wait : waiting) wait.come.Cancel();
}

// ---- Parameters

bool Animator::HasTrigger(std::string_view name) const {
  return std::ranges::any_of(plan->Ways, [&](auto& way) { return way.Trigger == name; });
}

void Animator::SetTrigger(std::string_view name) {
  if (HasTrigger(name) && std::ranges::find(triggers, name) == triggers.end()) triggers.emplace_back(name);
}

void Animator::ResetParameters() {
  triggers.clear();
  bools.clear();
}

// ---- States

void Animator::Activate() {
  if (std::exchange(isActive, true) || (KeepsState && !current.empty())) return;
  AllNews news;
  Enter(plan->Entry, news);
  if (Tell(news)) player.Advance(0, target);
}

void Animator::Deactivate() {
  if (!std::exchange(isActive, false)) return;
  ++*ends;
  if (!KeepsState) {
    triggers.clear();
    current.clear();
    player.Play(nullptr);
  }
  for (auto& wait : std::exchange(waiting, {})) wait.come.Complete();
}

std::string Animator::CurrentState() {
  if (isActive && IsEnabled) {
    AllNews news;
    UseTriggers(news);
    if (!Tell(news)) return {};
  }
  return current.empty() ? plan->Entry : current;
}

bool Animator::CurrentStateLoops() {
  auto* clip = CurrentClip();
  return !clip || clip->Loops || player.IsOver();
}

const Timeline* Animator::CurrentClip() { return CurrentState().empty() ? nullptr : player.Clip(); }

bool Animator::Enter(std::string_view name, AllNews& news) {
  auto next = plan->States.find(name);
  if (next == plan->States.end()) return false;
  if (!current.empty()) news.push_back({[this, old = current] { Exited(old); }});
  current = next->first;
  auto clip = plan->Clips.find(next->second.Clip);
  player.Play(clip == plan->Clips.end() ? nullptr : &clip->second);
  news.push_back({[this, now = current] { Entered(now); }});
  return true;
}

bool Animator::TakeWay(bool atEnd, AllNews& news) {
  for (auto& way : plan->Ways) {
    if (!way.From.empty() && way.From != current) continue;
    if (way.AtEnd && !atEnd) continue;
    if (!way.When.empty() && bools[way.When] != way.Expected) continue;
    const bool isHere = way.To == current;
    if (way.Trigger.empty()) {
      if (isHere && !way.AtEnd) continue;
    } else {
      if (std::erase(triggers, way.Trigger) == 0) continue;
      if (isHere && !plan->States.find(current)->second.Restarts) continue;  // it is dropped
    }
    if (Enter(way.To, news)) return true;
  }
  return false;
}

void Animator::UseTriggers(AllNews& news) {
  // Ways may form a ring: none leads further than through all states.
  for (std::size_t i = 0; i < plan->States.size() && TakeWay(false, news); ++i) {
  }
}

// ---- Time

void Animator::Step(double seconds) {
  if (!isActive || !IsEnabled) return;
  AllNews changes;
  UseTriggers(changes);
  if (!Tell(changes)) return;
  for (std::optional left = seconds; left && IsEnabled;) {
    AllNews news;
    left = Play(*left, news);
    if (!Tell(news)) return;
  }
}

/// Gives the time that is left for the next state when the clip has ended.
std::optional<double> Animator::Play(double seconds, AllNews& news) {
  auto state = plan->States.find(current);
  const double speed = Speed * (state == plan->States.end() ? 1 : state->second.Speed);
  auto step = player.Advance(seconds * speed, target);
  for (auto& cue : step.Cues) Happened(cue, news);
  if (!step.AtEnd) return std::nullopt;

  auto* ended = player.Clip();
  const bool goesOn = TakeWay(true, news);
  EndWaits(ended, goesOn, news);
  if (!goesOn || !ended || ended->Length <= 0) return std::nullopt;
  return step.Left / speed;
}

void Animator::Happened(const Timeline::Cue& cue, AllNews& news) {
  News one{[this, cue] { target.Cue(cue.Name, cue.Argument); }, {}};
  std::erase_if(waiting, [&](auto& wait) {
    if (wait.cue != cue.Name) return false;
    one.awaited.push_back(wait.come);
    return true;
  });
  news.push_back(std::move(one));
}

/// Whoever waits for a cue that no longer comes goes on.
void Animator::EndWaits(const Timeline* ended, bool goesOn, AllNews& news) {
  const bool isPlaying = goesOn || (ended && ended->Loops);
  auto isLost = [&](auto& wait) { return !isPlaying || !player.Clip() || !player.Clip()->HasCue(wait.cue); };
  for (auto lost = waiting.begin(); (lost = std::ranges::find_if(waiting, isLost)) != waiting.end();) {
    const bool wasTold = ended && ended->HasCue(lost->cue);
    Happened({.Name = lost->cue}, news);
    if (wasTold) news.back().tell = nullptr;
  }
}

/// False when something that was told has ended this animator.
bool Animator::Tell(const AllNews& news) {
  auto now = ends;
  const int mine = *now;
  for (auto& [tell, awaited] : news) {
    try {
      if (tell && *now == mine) tell();
    } catch (...) {
      Log::Exception(std::current_exception(), "what an animation called failed");
    }
    for (auto come : awaited) come.Complete();
  }
  return *now == mine;
}

Task<> Animator::Awaited(std::string cue) {
  OneShot<> come;
  waiting.push_back({std::move(cue), come});
  co_await come;
}
