/*
 * Turns the frames of a chosen performance into the queue of steps that a guide shows, one per
 * frame and in their order, followed by a step that only carries the closing callback. Each frame
 * is matched against what the screen offers: holes, callbacks and the rectangle for the drag
 * arrow. The callbacks and skip tests inside the steps share ownership of the performance, so it
 * stays alive as long as a step that needs it.
 */
#include "game_ui/tutorial_guide/step.h"

#include <fmt/format.h>

#include "base/log.h"
#include "game_ui/tutorial_guide/due_guides.h"

namespace {

using HoleConfigurations = std::vector<GuideHoleConfiguration>;

// Unset places are passed over and the order is kept: with only Hole1 and Hole3 set, the result
// has two entries.
HoleConfigurations HolesOf(const GuideFrame& frame) {
  HoleConfigurations holes;
  for (auto& hole : {frame.Hole1, frame.Hole2, frame.Hole3, frame.Hole4, frame.Hole5}) {
    if (hole) holes.push_back(*hole);
  }
  return holes;
}

/// What the screen lacks is left out.
std::vector<GuideViewModel::Hole> Found(const HoleConfigurations& wanted, const GuideUiViewModel& screen) {
  std::vector<GuideViewModel::Hole> holes;
  for (auto& hole : wanted) {
    auto target = screen.Holes.find(hole.Name);
    if (target == screen.Holes.end()) {
      Log::Warning(fmt::format("not found {} in holes", hole.Name));
      continue;
    }
    holes.push_back({target->second, hole.ArrowDirection, hole.Block, hole.DisableBind});
  }
  return holes;
}

GuideViewModel StepOf(const GuideFrame& frame, std::shared_ptr<const ChosenPerformance> performance) {
  auto& screen = performance->UiModel;
  auto wanted = HolesOf(frame);
  auto holes = Found(wanted, screen);
  // If a frame wants two holes and the screen has neither, this is false and the background button
  // stays enabled. One hole found is enough to keep the frame's own setting.
  bool canBeTapped = wanted.empty() || !holes.empty();  // otherwise the player could not get on
  GuideViewModel step{.Holes = std::move(holes),
                      .OrderInLayer = frame.OrderInLayer,
                      .DisableBackgroundButton = frame.DisableBackgroundButton && canBeTapped,
                      .Complete = frame.Complete,
                      .DisableNextOnCallback = frame.DisableNextOnCallback};
  if (!frame.Text.empty()) {
    step.Says = {frame.Text,         frame.CharacterType, frame.Character,
                 frame.PositionType, frame.Position,      frame.VoiceAssetId};
  }
  // Without anything to highlight the whole screen is covered.
  if (!step.Holes.empty() || frame.OrderInLayer) {
    // Tests step.Holes because the local list has been moved from by now. A frame without holes
    // gets here only through its OrderInLayer.
    step.DisableBackground = frame.DisableBackground;
    if (frame.UseDragArrow) step.DragArrow = screen.DragArrowRect;
    if (frame.UseDragArrow && !step.DragArrow) Log::Error("UseDragArrow is true but DragArrowRect is null");
  }
  if (screen.Callbacks.contains(frame.Callback)) {
    // The name is copied into the closure, so the step does not depend on the reference to the
    // frame.
    step.Callback = [performance, name = frame.Callback] { return performance->Call(name); };
  }
  // Both conditions are asked when the step's turn comes to be tested, not while the queue is
  // built, so answers may change in between. An empty name sets no condition; with both empty the
  // step is not skipped.
  step.IsSkipped = [performance, needed = frame.Validator, unwanted = frame.ReverseValidator] {
    return (!needed.empty() && !performance->Answers(needed)) || (!unwanted.empty() && performance->Answers(unwanted));
  };
  return step;
}

}  // namespace

std::deque<GuideViewModel> StepsOf(std::shared_ptr<const ChosenPerformance> performance) {
  std::deque<GuideViewModel> steps;
  for (auto& frame : performance->Performance.Frames) steps.push_back(StepOf(frame, performance));
  // Added even when there are no frames, so the queue has at least one step and the closing
  // callback has a place.
  steps.push_back({.Callback = [performance] { return performance->Call(performance->Performance.CallbackAtEnd); }});
  return steps;
}
