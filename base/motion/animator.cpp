#include "base/motion/animator.h"

#include <algorithm>

AnimatorPlan AnimatorPlan::From(const Value& authored) {
  AnimatorPlan plan{.Entry = authored["entry"].AsText(), .KeepsState = authored["keepsState"].AsBool()};
  for (auto& [name, state] : authored["states"].Members()) {
    auto clip = state["clip"].AsText();
    double speed = state.Has("speed") ? state["speed"].AsNumber() : 1;
    plan.States[name] = {clip.empty() ? name : clip, state["restarts"].AsBool(), speed};
  }
  for (auto& way : authored["ways"].Items()) {
    auto when = way["when"].AsText();
    bool negated = when.starts_with('!');
    plan.Ways.push_back({way["from"].AsText(), way["to"].AsText(), way["trigger"].AsText(), when.substr(negated),
                         !negated, way["atEnd"].AsBool()});
  }
  for (auto& [name, clip] : authored["clips"].Members()) plan.Clips[name] = Timeline::From(name, clip);
  if (plan.Entry.empty() && !plan.States.empty()) plan.Entry = authored["states"].Members().front().first;
  return plan;
}

Animator::Animator(AnimatorPlan plan, ITimelineTarget& target) : plan(std::move(plan)), target(target) {
  stepping = Loop::Main().Every(Phase::Pose, [this] { Step(Loop::Main().Delta()); });
}
Animator::~Animator() { stepping.Dispose(); }

void Animator::SetTrigger(std::string_view name) {
  if (std::ranges::find(triggers, name) == triggers.end()) triggers.emplace_back(name);
}
void Animator::ResetTrigger(std::string_view name) { std::erase(triggers, name); }
void Animator::SetBool(std::string_view name, bool value) { bools[std::string(name)] = value; }
void Animator::ResetParameters() {
  triggers.clear();
  bools.clear();
}

void Animator::Activate() {
  if (std::exchange(isActive, true)) return;
  if (!plan.KeepsState || current.empty()) Enter(plan.Entry);
}

void Animator::Deactivate() {
  if (!std::exchange(isActive, false) || plan.KeepsState) return;
  triggers.clear();
  current.clear();
  player.Play(nullptr);
}

const std::string& Animator::CurrentState() {
  while (isActive && TakeWay(false)) {
  }
  return current;
}

bool Animator::CurrentStateLoops() {
  CurrentState();
  return player.Clip() && player.Clip()->Loops;
}

bool Animator::HasTrigger(std::string_view name) const {
  return std::ranges::any_of(plan.Ways, [&](auto& way) { return way.Trigger == name; });
}

void Animator::Enter(const std::string& next) {
  auto state = plan.States.find(next);
  if (state == plan.States.end()) return;
  if (!current.empty() && OnExit) OnExit(current);
  current = next;
  auto clip = plan.Clips.find(state->second.Clip);
  player.Play(clip == plan.Clips.end() ? nullptr : &clip->second);
  if (OnEnter) OnEnter(current);
}

bool Animator::TakeWay(bool clipEnded) {
  for (auto& way : plan.Ways) {
    if (!way.From.empty() && way.From != current) continue;
    if (way.AtEnd && !clipEnded) continue;
    if (!way.When.empty() && bools[way.When] != way.Expected) continue;
    auto trigger = std::ranges::find(triggers, way.Trigger);
    if (!way.Trigger.empty() && trigger == triggers.end()) continue;
    if (way.Trigger.empty() && way.To == current) continue;
    if (!way.Trigger.empty()) triggers.erase(trigger);
    if (way.To != current || plan.States[way.To].Restarts) Enter(way.To);
    return true;
  }
  return false;
}

void Animator::Step(double seconds) {
  if (!isActive || !IsEnabled) return;
  CurrentState();
  auto* clip = player.Clip();
  double speed = Speed * (plan.States.contains(current) ? plan.States[current].Speed : 1);
  if (player.Advance(seconds * speed, *this) || player.Clip() != clip) return;
  // Who waits for a cue that this clip does not have waits no longer.
  for (auto& wait : std::vector(waiting)) {
    if (clip && !clip->HasCue(wait.cue)) Cue(wait.cue, {});
  }
  TakeWay(true);
}

void Animator::Cue(const std::string& name, const Value& argument) {
  std::vector<OneShot<>> come;
  std::erase_if(waiting, [&](auto& wait) {
    if (wait.cue != name) return false;
    come.push_back(wait.come);
    return true;
  });
  target.Cue(name, argument);
  for (auto& one : come) one.Complete();
}

Task<> Animator::Awaited(std::string cue) {
  OneShot<> come;
  waiting.push_back({std::move(cue), come});
  co_await come;
}
