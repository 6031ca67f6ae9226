#pragma once

#include <type_traits>

#include "game_ui/tutorial_guide/guide.h"
#include "game_ui/tutorial_guide/guide_step.h"

/// Steps that code makes, such as a battle's first explanations:
///
///   TutorialGuideProcessor lesson(guide);
///   lesson.Append({.Says = {{"スキルを選ぼう！"}}, .Holes = {{skillButton}}, .DisableBackgroundButton = true})
///       .AppendCallback([this] { isExplained = true; })
///       .Process();
///
/// A tap on what shines through does not lead on: `Next` does, or a tap elsewhere unless that is disabled.
class TutorialGuideProcessor {
 public:
  explicit TutorialGuideProcessor(IGuideComponent& guide) : guide(guide) {}

  TutorialGuideProcessor& Append(GuideViewModel step) {
    for (auto& hole : step.Holes) hole.DisableBind = true;
    steps.push_back(std::move(step));
    return *this;
  }
  /// The next step waits for a task.
  template <class F>
  TutorialGuideProcessor& AppendCallback(F callback) {
    steps.push_back({.Callback = [callback](this auto) -> Task<> {
      if constexpr (std::is_void_v<std::invoke_result_t<F>>) {
        callback();
        co_return;
      } else {
        co_await callback();
      }
    }});
    return *this;
  }

  void Process() { guide.Apply(steps); }
  void Next() { guide.Next(); }
  /// Ends what is shown, for a new list.
  void Complete() {
    steps.clear();
    guide.Apply({});
  }

 private:
  IGuideComponent& guide;
  std::vector<GuideViewModel> steps;
};
