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

/// One overlay: lets one performance speak at a time, and shows its steps one by one. Whoever follows it gets on, and
/// whoever can't is set free: it holds nothing that it waits for itself, and ends where nothing leads on.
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
  void GoOnWith(std::shared_ptr<RunningGuide> guide) { guides.GoOnWith(std::move(guide)); }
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
  ChosenPerformancePtr Choose(const GuideRequest& request);
  Task<> Speak(ChosenPerformancePtr next);
  ChosenPerformancePtr LetRun(ChosenPerformancePtr next);
  void Begin(std::deque<GuideViewModel> next);
  void Show(GuideViewModel step);
  Task<> Run(GuideViewModel step);
  void End();
  Task<> Complete(ChosenPerformancePtr performance);
  void Release(const ChosenPerformancePtr& performance);
  void Abandon();

  void OnClick(const Button& button);
  Task<> LeadOn(int from);
  void FollowPlayer();
  void Follow();
  bool IsCalling() const { return calling == turn; }

  DueGuides& guides;
  IAudioManager& audio;

  std::deque<GuideViewModel> steps;  // those to come
  GuideViewModel shown;
  bool isOver = true;             // the last step has been left
  int turn = 0;                   // counts the steps, so that one that is late changes nothing
  int calling = -1;               // the turn whose callback has not ended yet
  ChosenPerformancePtr running;   // until its last step
  ChosenPerformancePtr speaking;  // until the server knows; others wait for it
  bool wasInSight = false;        // the screen of the one that runs
  bool hasLed = false;            // the player has pressed what it showed
  bool isTouched = false;         // the same of the step that is shown
  double empty = 0;               // seconds for which there has been nothing to read or to press
  int waiting = 0;
  int clearings = 0;
  /// A touch on one of these leads on, but only once for each button.
  struct Awaited {
    GuideTarget Target;
    std::vector<Button> Tapped{};
  };
  std::vector<Awaited> awaited;
  std::set<std::string> unseen;  // parts that the shown step names, and the screen lacks
};
