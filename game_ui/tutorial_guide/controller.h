#pragma once

#include <deque>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/controls.h"
#include "game_ui/tutorial_guide/due_guides.h"
#include "game_ui/tutorial_guide/step.h"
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
  GuideArrowDirection Arrow{};
  bool operator==(const GuideHoleView&) const = default;
  FIELDS_OF(GuidePlace, IsOpen, Arrow)
};

struct NarrationView {
  std::string Text, Picture;
  bool IsFace{};
  NarrationPositionTypes PositionType{};
  double Shift{};  // upwards, as a part of the screen's height
  bool operator==(const NarrationView&) const = default;
  FIELDS(Text, Picture, IsFace, PositionType, Shift)
};

/// One overlay: lets one performance speak at a time, and shows its steps one by one.
class GuideController : public ControllerBase {
 public:
  GuideController(DueGuides& guides, IAudioManager& audio);

  Task<bool> Perform(GuideRequest request);
  void Apply(std::vector<GuideViewModel> steps);
  void Next();
  /// The player has touched what covers the screen.
  void Advance();
  void RefreshFreeArrows(const GuideFreeArrows& arrows);
  std::shared_ptr<RunningGuide> HandOver();
  void GoOnWith(std::shared_ptr<RunningGuide> guide) { guides.GoOnWith(std::move(guide)); }
  void Clear();
  GuideDebugInfo GetDebugInfo() const;

  // What the template shows.
  Property<bool> IsShown, HasBackground, CanAdvance;
  Property<std::optional<int>> OrderInLayer;
  Property<std::vector<GuideHoleView>> Holes;
  Property<std::optional<GuidePlace>> DragArrow;
  Property<std::optional<NarrationView>> Narration;
  FIELDS(IsShown, HasBackground, CanAdvance, OrderInLayer, Holes, DragArrow, Narration)
  ACTIONS(Advance)

 private:
  void Begin(std::deque<GuideViewModel> next);
  void Show(GuideViewModel step);
  Task<> Run(GuideViewModel step);
  void End();
  Task<> Complete(ChosenPerformancePtr performance);
  void Release(const ChosenPerformancePtr& performance);
  void Abandon();

  void OnClick(const Button& button);
  Task<> LeadOn(int from);
  bool WaitsForTap() const;
  /// Targets may move, appear or go while their step is shown.
  void Follow();
  void Await(const GuideViewModel::Hole& hole);

  DueGuides& guides;
  IAudioManager& audio;

  std::deque<GuideViewModel> steps;  // those to come
  GuideViewModel shown;
  bool isOver = true;             // the last step has been left
  int turn = 0;                   // counts the steps, so that one that is late changes nothing
  ChosenPerformancePtr running;   // until its last step
  ChosenPerformancePtr speaking;  // until the server knows; others wait for it
  int waiting = 0;
  int clearings = 0;
  /// Where a target stood and how it is called, as rows of lists are made anew.
  struct Origin {
    Element Around;
    std::string Name;
  };
  std::vector<Origin> origins;   // of the shown holes
  std::vector<Element> awaited;  // a tap on or in one of these leads on
  std::vector<Button> tapped;    // but only once for each button
};
