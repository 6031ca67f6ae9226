/*
 * Turns the frames of a chosen performance into the steps that the guide controller shows one by
 * one, and finds on the screen what they point at. The steps hold the performance, so its
 * validators are asked and its callbacks run when a step's turn comes, not when the list is built.
 * Targets keep a path and look it up anew at each use, so a part may appear or go meanwhile.
 */
#include "game_ui/tutorial_guide/guide_step.h"

#include <fmt/format.h>

#include "base/log.h"
#include "engine/sight.h"
#include "game_ui/tutorial_guide/due_guides.h"

namespace {

// A name that the screen doesn't map serves as the path itself.
GuideTarget PartOf(const GuideUiViewModel& screen, const std::string& name) {
  auto place = screen.Holes.find(name);
  return {screen.Screen, place == screen.Holes.end() ? name : place->second};
}

std::vector<GuideViewModel::Hole> HolesOf(const GuideFrame& frame, const GuideUiViewModel& screen) {
  std::vector<GuideViewModel::Hole> holes;
  for (auto& hole : {frame.Hole1, frame.Hole2, frame.Hole3, frame.Hole4, frame.Hole5}) {
    if (!hole || hole->Name.empty()) continue;
    holes.push_back({PartOf(screen, hole->Name), hole->ArrowDirection, hole->Block, hole->DisableBind});
  }
  return holes;
}

GuideViewModel StepOf(const GuideFrame& frame, std::shared_ptr<ChosenPerformance> performance) {
  auto& screen = performance->UiModel;
  GuideViewModel step{.Holes = HolesOf(frame, screen),
                      .OrderInLayer = frame.OrderInLayer,
                      .DisableBackground = frame.DisableBackground,
                      .DisableBackgroundButton = frame.DisableBackgroundButton,
                      .Complete = frame.Complete,
                      .DisableNextOnCallback = frame.DisableNextOnCallback};
  if (!frame.Text.empty()) {
    step.Says = {frame.Text,         frame.CharacterType, frame.Character,
                 frame.PositionType, frame.Position,      frame.VoiceAssetId};
  }
  if (frame.UseDragArrow && screen.DragArrowRect.empty()) {
    Log::Error("UseDragArrow is true but DragArrowRect is null");
  } else if (frame.UseDragArrow) {
    step.DragArrow = PartOf(screen, screen.DragArrowRect);
  }
  // With a name that the screen doesn't know, Callback stays empty and the frame is shown like one
  // without a callback.
  if (screen.Callbacks.contains(frame.Callback)) {
    step.Callback = [performance, name = frame.Callback] { return performance->Call(name); };
  }
  // An empty name sets no condition: with both empty the step is never skipped.
  step.IsSkipped = [performance, needed = frame.Validator, unwanted = frame.ReverseValidator] {
    return (!needed.empty() && !performance->Answers(needed)) || (!unwanted.empty() && performance->Answers(unwanted));
  };
  return step;
}

// Edges that merely meet don't count: from 0 to 10 and from 10 to 20 fails at 10 < 10.
bool Overlap(const Rect& a, const Rect& b) {
  return a.X < b.X + b.Width && b.X < a.X + a.Width && a.Y < b.Y + b.Height && b.Y < a.Y + a.Height;
}

}  // namespace

Element GuideTarget::InSight() const {
  auto item = FindInSight(Screen, Path);
  return item.IsActive() ? item : nullptr;
}

bool GuideTarget::LeadsTo(const Button& button) const {
  auto part = IsWithin(button, Screen) ? InSight() : nullptr;
  return part && Overlap(part.OnCanvas(), button.OnCanvas());
}

std::deque<GuideViewModel> StepsOf(std::shared_ptr<ChosenPerformance> performance) {
  std::deque<GuideViewModel> steps;
  for (auto& frame : performance->Performance.Frames) steps.push_back(StepOf(frame, performance));
  // It has no IsSkipped, so it runs even when all frames were skipped, and it must stay last:
  // HandOver keeps only the back of the list.
  steps.push_back({.Callback = [performance] { return performance->Call(performance->Performance.CallbackAtEnd); }});
  return steps;
}
