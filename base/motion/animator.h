#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/loop.h"
#include "base/motion/timeline.h"

/// States that each play a clip, and the ways from one to the next:
///
///   {"entry": "Idle", "keepsState": false,
///    "states": {"Idle": {"clip": "idle"}, "Open": {"clip": "open", "restarts": true}},
///    "ways": [{"to": "Open", "trigger": "Open"}, {"from": "Open", "to": "Idle", "atEnd": true},
///             {"from": "Idle", "to": "Sad", "when": "IsSad"}]}
///
/// A way without "from" starts anywhere.
struct AnimatorPlan {
  struct State {
    std::string Clip;
    bool Restarts = false;  // a trigger for the state that is already there begins its clip anew
    double Speed = 1;
  };
  struct Way {
    std::string From, To, Trigger, When;
    bool Expected = true;  // of `When`
    bool AtEnd = false;
  };
  std::string Entry;
  bool KeepsState = false;  // over a deactivation
  std::map<std::string, State> States;
  std::vector<Way> Ways;
  std::map<std::string, Timeline> Clips;

  static AnimatorPlan From(const Value& authored);
};

/// Plays a plan on a target. A trigger stays set until a way has used it; unknown names are ignored.
class Animator : ITimelineTarget {
 public:
  Animator(AnimatorPlan plan, ITimelineTarget& target);
  ~Animator();

  void SetTrigger(std::string_view name);
  void ResetTrigger(std::string_view name);
  void SetBool(std::string_view name, bool value);
  void ResetParameters();
  double Speed = 1;
  /// Off freezes the pose.
  bool IsEnabled = true;

  /// With the item that it moves.
  void Activate();
  void Deactivate();

  /// These use up a waiting trigger first.
  const std::string& CurrentState();
  bool CurrentStateLoops();
  bool HasTrigger(std::string_view name) const;

  std::function<void(const std::string& state)> OnEnter, OnExit;

  /// Waits for a cue of a clip that plays. One that the clip lacks comes at its end.
  Task<> Awaited(std::string cue);

  void Step(double seconds);

 private:
  void Write(const std::string& path, const Value& value) override { target.Write(path, value); }
  void Cue(const std::string& name, const Value& argument) override;
  bool TakeWay(bool clipEnded);
  void Enter(const std::string& state);

  AnimatorPlan plan;
  ITimelineTarget& target;
  TimelinePlayer player;
  std::string current;
  std::vector<std::string> triggers;
  std::map<std::string, bool, std::less<>> bools;
  bool isActive = false;
  struct Waiting {
    std::string cue;
    OneShot<> come;
  };
  std::vector<Waiting> waiting;
  Disposable stepping;
};
