#pragma once

#include <functional>
#include <map>
#include <string>

#include "api/records/tutorial.h"
#include "base/container.h"
#include "base/task.h"
#include "engine/element.h"

/// The guide that runs, as its callbacks and validators see it.
struct GuideDetailViewModel {
  std::string PerformAt;
  one<::TutorialMaster> TutorialMaster;
};

/// What a screen offers to the guides at one of its points.
struct GuideUiViewModel {
  using Callback = std::function<Task<>(const GuideDetailViewModel&)>;
  std::map<std::string, Element> Holes;
  std::map<std::string, Callback> Callbacks;
};

/// Leads a new player by the hand. Screens ask it at the points where a guide may begin.
class IGuideComponent {
 public:
  virtual ~IGuideComponent() = default;
  /// Whether a guide was due here and has begun.
  virtual Task<bool> PerformIfRequired(std::string performAt, GuideUiViewModel ui = {}) = 0;
  virtual void Clear() = 0;
};

void RegisterGuide(Scope& root);
