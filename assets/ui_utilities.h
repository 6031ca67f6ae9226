#pragma once

#include <string>
#include <vector>

#include "base/motion/tween.h"
#include "engine/element.h"

// Small helpers of screens. Others are part of the items themselves: `Picture` scrolls, `Touch` has holes and shapes,
// `Label` runs when it is too long, and `TextField` waits for the input method.

/// Moves the `amount` of an item, a `ProgressBar` or a `Picture`, and writes the percentage as its `text` if it has
/// one:
///   ProgressBar { property string component: "FillGauge"; glides: false }
class FillGauge : public Component {
 public:
  /// Ends when the gauge is there, or goes elsewhere.
  Task<> UpdateValue(std::int64_t current, std::int64_t max, double duration);

 private:
  TweenSlot moving;
};

/// Types one text after the other into an item.
class TextCarousel : public Component {
 public:
  double Duration = 1, IntervalBetweenTexts = 0.1;
  std::string Scramble;  // letters that stand for those that are still to come

  void Play(std::vector<std::string> texts);
  void Stop() { typing.Kill(); }
  void Set(const std::string& text) { Owner().Set("text", text); }
  void OnHidden() override { Stop(); }

 private:
  TweenSlot typing;
};
