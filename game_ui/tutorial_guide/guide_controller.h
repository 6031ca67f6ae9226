#pragma once

#include <deque>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "api/records/by_name.h"
#include "engine/controls.h"
#include "game_ui/tutorial_guide/due_guides.h"
#include "game_ui/tutorial_guide/guide_step.h"
#include "ui_framework/controller.h"

class IAudioManager;

/// Where something is on the screen, from its upper left corner.
struct GuidePlace {
  double X{}, Y{}, Width{}, Height{};
  bool operator==(const GuidePlace&) const = default;
  FIELDS(X, Y, Width, Height)
};

struct GuideHoleView : GuidePlace {
  bool IsOpen = false;  // touches go through
  ByName<GuideArrowDirection> Arrow{};
  bool operator==(const GuideHoleView&) const = default;
  FIELDS_OF(GuidePlace, IsOpen, Arrow)
};

struct NarrationView {
  std::string Text, Picture;
  bool IsFace{};
  ByName<NarrationPositionTypes> PositionType{};
  double Shift{};  // upwards, as a part of the screen's height
  bool operator==(const NarrationView&) const = default;
  FIELDS(Text, Picture, IsFace, PositionType, Shift)
};

/// What one has to say at a stretch: a performance, or steps that code has made.
struct GuideSpeech {
  /// A touch on one of these leads on, but only once for each button.
  struct Awaited {
    GuideTarget Target;
    std::vector<Button> Tapped{};
  };

  ChosenPerformancePtr Performance{};
  std::deque<GuideViewModel> Steps{};  // those to come
  std::vector<Awaited> Awaits{};
  bool WasInSight = false;  // its screen
  bool HasLed = false;      // the player has pressed what it showed
};

/// One overlay: lets one speak at a time, and shows what they say step by step. Whoever follows it gets on, and whoever
/// can't is set free: it holds nothing that it waits for itself, and ends where nothing leads on.
class GuideController : public ControllerBase {
 public:
  GuideController(DueGuides& guides, IAudioManager& audio);

  Task<bool> Perform(GuideRequest request);
  Task<GuidedTo> Lead(GuideRequest request);
  void Apply(std::vector<GuideViewModel> steps);
  void Next();
  /// The player has touched what covers the screen.
  void Advance();
  void RefreshFreeArrows(const GuideFreeArrows& arrows);
  std::shared_ptr<RunningGuide> HandOver();
  void GiveBackTo(IGuideComponent& page);
  void GoOnWith(std::shared_ptr<RunningGuide> guide) { guides.GoOnWith(std::move(guide)); }
  void GoOnWith(std::shared_ptr<GuideSpeech> rest);
  void Clear();
  GuideDebugInfo GetDebugInfo() const;
  void Dispose() override;

  Element Overlay;  // its own buttons are none of those that it shows, also where it stands in their window

  // What the template shows.
  Property<bool> IsShown, HasBackground, CanAdvance;
  Property<opt<int>> OrderInLayer;
  Property<std::vector<GuideHoleView>> Holes;
  Property<std::optional<GuidePlace>> DragArrow;
  Property<std::optional<NarrationView>> Narration;
  FIELDS(IsShown, HasBackground, CanAdvance, OrderInLayer, Holes, DragArrow, Narration)
  CHANGES(Advance)  // whoever waits for the guide may hold the screen's presses

 private:
  /// What has been seen is over, and what the player has left comes another time.
  enum class Ending { Seen, Left };

  /// What is on the screen, until the next. Whatever comes late for it finds another one, and changes nothing.
  struct Step {
    GuideViewModel Shown{};
    std::set<std::string> Absent{};  // parts that it names, and the screen lacks
    bool IsOver = true;              // the screen is the player's, unless another one waits
    bool IsCalling = false;          // a callback runs
    bool IsTouched = false;          // the player has pressed what it shows
    double Silence = 0;              // seconds for which there has been nothing to read or to press
  };
  using StepPtr = std::shared_ptr<Step>;

  Task<ChosenPerformancePtr> Choose(GuideRequest request);
  ChosenPerformancePtr Begin(const GuideRequest& request);
  Task<> BeginLate(GuideRequest request);
  Task<> TakeTurn(GuideSpeech next);
  bool IsAwaited() const;
  void End(ChosenPerformancePtr performance, Ending how);
  Task<> Report(ChosenPerformancePtr seen);
  void Release(ChosenPerformancePtr performance);

  void Say(std::deque<GuideViewModel> steps);
  void FallSilent(Ending how);
  void HandSpeechTo(IGuideComponent& page);
  void Show(GuideViewModel next);
  Task<> Call(GuideViewModel next);

  void OnClick(const Button& button);
  Task<> LeadOn(StepPtr from);
  void FollowPlayer();
  void FollowTargets();

  DueGuides& guides;
  IAudioManager& audio;

  std::vector<ChosenPerformancePtr> line;  // each waits for its turn
  ChosenPerformancePtr atTurn;             // until the server knows that it has been seen
  GuideSpeech speech;
  StepPtr step = std::make_shared<Step>();
  IGuideComponent* heir{};  // says the next steps, where this one closes with its window
};
