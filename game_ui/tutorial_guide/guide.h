#pragma once

#include <concepts>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "base/container.h"
#include "base/task.h"
#include "engine/element.h"
#include "game_ui/services/tutorial_service.h"
#include "game_ui/tutorial_guide/performance_at.h"

struct GuideSpeech;
struct GuideViewModel;
struct RunningGuide;
struct UnlockFunctionMaster;

/// The guide that runs, as its callbacks and validators see it: that of a tutorial or of a feature.
struct GuideDetailViewModel {
  std::string PerformAt;
  one<::TutorialMaster> TutorialMaster;
  one<::UnlockFunctionMaster> UnlockFunctionMaster;
};

/// Arrows of a screen that lead on after the main tutorial: `GuideArrow { objectName: "miningArrow" }` in its template.
using GuideFreeArrows = std::map<TutorialFreeNavigationTypes, std::vector<Element>>;

/// To another screen: whether the player has got there. Nobody waits for it, since that screen asks the guide, too.
using GuideWay = Task<bool>;

/// What a guide calls on a screen. It waits for those that are tasks, and may be led elsewhere: by what they yield, or at
/// once by those that are a way themselves.
struct GuideCallback : std::function<Task<GuideWay>(const GuideDetailViewModel&)> {
  using Detail = const GuideDetailViewModel&;
  GuideCallback() = default;
  template <class F>
    requires std::invocable<F&, Detail>
  GuideCallback(F call) : function(Yielding<std::invoke_result_t<F&, Detail>>(std::move(call))) {}

 private:
  template <class Result, class F>
  static auto Yielding(F call) {
    if constexpr (std::is_same_v<Result, Task<GuideWay>>) return call;
    else
      return [call](this auto, Detail guide) -> Task<GuideWay> {
        if constexpr (std::is_same_v<Result, GuideWay>) co_return call(guide);
        else if constexpr (std::is_void_v<Result>) call(guide);
        else co_await call(guide);
        co_return {};
      };
  }
};

/// What a screen offers to the guides at one of its points. They name all of it in the game's data.
struct GuideUiViewModel {
  using Callback = GuideCallback;
  using Validator = std::function<bool(const GuideDetailViewModel&)>;
  /// The view. Its parts are looked for by their names when a step shows them, since tabs and lists make theirs late.
  Element Screen;
  /// Where those are that have another name in the template: {"guideStartHole", "sortieButton"}, {"guideSlot1Hole",
  /// "party/slot#0"}.
  std::map<std::string, std::string> Holes;
  std::string DragArrowRect;
  std::map<std::string, Callback> Callbacks;
  /// Whatever the callbacks have taken from the player is theirs again: called when the guide has had its say here.
  std::function<void()> GiveBack;
  std::map<std::string, Validator> Validators;
  GuideFreeArrows FreeArrows;
  /// What the callbacks belong to: `Hold()`. A guide that runs keeps it valid, also when its screen has closed.
  std::optional<std::weak_ptr<const void>> Owner;
};

FLAGS(GuideTypes, None = 0, Tutorial = 1, UnlockFunction = 2)

/// Where the player is when a guide has had its say.
enum class GuidedTo {
  Here,       // or nothing was due: the screen goes on by itself
  Elsewhere,  // on the way that the guide has led
  Nowhere,    // that way is closed just now
};

/// What developers are told of a guide.
struct GuideDebugInfo {
  std::string Key;
  std::string CurrentPerformAt;
  std::vector<std::string> PendingPerformAt;
};

/// Leads players by the hand, step by step: over a dimmed screen somebody says what to do, and what is to be touched
/// shines through. Screens ask it at the points where a guide may begin or go on:
///
///   guide.PerformIfRequired(GuidePerformanceAt::Mining, {.Screen = Owner(), .Holes = {{"receive", "okButton"}}}).Forget();
///
class IGuideComponent {
 public:
  virtual ~IGuideComponent() = default;
  /// Whether something is due here, which comes in its turn; with `waitPerformance` it is over. The validator may refuse
  /// it.
  virtual Task<bool> PerformIfRequired(std::string performAt, GuideUiViewModel ui = {},
                                       GuideUiViewModel::Validator validator = {}, bool waitPerformance = false) = 0;
  /// The same, also of what has been seen already: for a screen's help button.
  virtual Task<bool> Perform(std::string performAt, GuideUiViewModel ui = {},
                             GuideUiViewModel::Validator validator = {}, bool waitPerformance = false,
                             GuideTypes disableTypes = GuideTypes::None) = 0;
  /// The same for a screen that ends there, unless a guide leads on from it.
  virtual Task<GuidedTo> Lead(std::string performAt, GuideUiViewModel ui,
                              GuideUiViewModel::Validator validator = {}) = 0;
  /// Shows steps that code has made; see `TutorialGuideProcessor`.
  virtual void Apply(std::vector<GuideViewModel> steps) = 0;
  /// To the next step, whatever the present one waits for.
  virtual void Next() = 0;
  /// Shows the arrows that are due, as long as no guide runs.
  virtual void RefreshFreeArrows(const GuideFreeArrows& arrows) = 0;

  // A window that is part of guides has an overlay of its own. See `GuidedWindow`.

  /// The window opens, and goes on with the guide that runs.
  virtual void TakeOverTo(IGuideComponent& window) = 0;
  /// The window closes. Whoever has done there what they were told hears the rest over the page.
  virtual void GiveBackTo(IGuideComponent& page) = 0;
  virtual void GoOnWith(std::shared_ptr<RunningGuide> guide) = 0;
  virtual void GoOnWith(std::shared_ptr<GuideSpeech> rest) = 0;

  /// Forgets the guide that runs, and hides.
  virtual void Clear() = 0;
  virtual GuideDebugInfo GetDebugInfo() const = 0;
};

void RegisterTutorialGuide(Scope& root);
/// An overlay that covers `parent` and lives as long.
IGuideComponent& MakeGuide(const Element& parent, Scope& scope);
