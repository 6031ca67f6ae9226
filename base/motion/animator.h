#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/loop.h"
#include "base/motion/timeline.h"
#include "base/signal.h"

/// States that each play a clip, and the ways from one to the next:
///
///   {"entry": "Idle",
///    "states": {"Idle": {"clip": "breathe"}, "Open": {"restarts": true, "speed": 1.5}, "Sad": {}},
///    "ways": [{"to": "Open", "trigger": "Open"},
///             {"from": "Open", "to": "Idle", "atEnd": true},
///             {"from": "Idle", "to": "Sad", "when": "IsSad"}, {"from": "Sad", "to": "Idle", "when": "!IsSad"}],
///    "clips": {"breathe": {"length": 3, "loops": true, "tracks": {"chest.scale": [[0, 1], [1.5, 1.01], [3, 1]]}},
///              "Open": {"tracks": {"panel.opacity": [[0, 0], [0.2, 1, "OutQuad"]]}, "cues": [[0.2, "ANIM_End"]]}}}
///
/// The entry is the first state unless it is named, and a clip is named like its state. A way without "from" begins
/// anywhere; the first one in the list whose conditions all hold is taken.
struct AnimatorPlan {
  struct State {
    std::string Clip;
    bool Restarts = false;  // a trigger for the state that is already there begins its clip anew
    double Speed = 1;
  };
  struct Way {
    std::string From, To, Trigger, When;
    bool Expected = true;  // of `When`
    bool AtEnd = false;    // of the clip, or of a round of it
  };
  std::string Entry;
  bool KeepsState = false;  // over a deactivation
  std::map<std::string, State, std::less<>> States;
  std::vector<Way> Ways;
  std::map<std::string, Timeline, std::less<>> Clips;

  static AnimatorPlan From(const Value& authored);
};

/// Plays a plan on a target. A trigger stays set until a way has used it; unknown names are ignored. Cues and hooks
/// may do anything: set triggers, deactivate this animator, destroy it.
class Animator {
 public:
  Animator(AnimatorPlan plan, ITimelineTarget& target);
  /// One of several that share a plan. Its owner steps it.
  Animator(std::shared_ptr<const AnimatorPlan> plan, ITimelineTarget& target);
  ~Animator();
  Animator(const Animator&) = delete;

  void SetTrigger(std::string_view name);
  bool HasTrigger(std::string_view name) const;
  void SetBool(std::string_view name, bool value) { bools[std::string(name)] = value; }
  void ResetBools() { bools.clear(); }
  void ResetParameters();

  double Speed = 1;
  bool IsEnabled = true;  // off freezes the pose
  bool KeepsState;

  /// For when the item that it moves is shown, and hidden again. The first pose is there at once.
  void Activate();
  void Deactivate();

  /// These take the way of a waiting trigger first. The state is empty when somebody who was told of that has ended the
  /// animator.
  std::string CurrentState();
  /// Also true when nothing moves any more, so that nobody waits for a loop for ever.
  bool CurrentStateLoops();
  const Timeline* CurrentClip();

  /// A change tells of the old state, then of the new one, before that moves anything.
  Signal<std::string> Exited, Entered;

  /// Waits for a cue. One that the clip lacks comes at its end.
  Task<> Awaited(std::string cue);

  /// The loop does this in every frame, unless the owner does.
  void Step(double seconds);

 private:
  struct Waiting {
    std::string cue;
    OneShot<> come;
  };
  /// What has happened is told when all is done here, since it may take this animator away.
  struct News {
    std::function<void()> tell;
    std::vector<OneShot<>> awaited;
  };
  using AllNews = std::vector<News>;

  std::optional<double> Play(double seconds, AllNews& news);
  bool TakeWay(bool atEnd, AllNews& news);
  void UseTriggers(AllNews& news);
  bool Enter(std::string_view state, AllNews& news);
  void Happened(const Timeline::Cue& cue, AllNews& news);
  void EndWaits(const Timeline* ended, bool goesOn, AllNews& news);
  bool Tell(const AllNews& news);

  std::shared_ptr<const AnimatorPlan> plan;
  ITimelineTarget& target;
  TimelinePlayer player;
  std::string current;
  std::vector<std::string> triggers;
  std::map<std::string, bool, std::less<>> bools;
  std::vector<Waiting> waiting;
  bool isActive = false;
  std::shared_ptr<int> ends = std::make_shared<int>(0);  // counts deactivations; outlives the animator
  Disposable stepping;
};
