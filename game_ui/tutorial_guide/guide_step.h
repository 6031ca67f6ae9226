#pragma once

#include <deque>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "base/task.h"
#include "engine/controls.h"
#include "game_ui/tutorial_guide/guide_configuration.h"

struct ChosenPerformance;

/// A part of a screen, found by its name whenever it is needed, or an item that code has at hand: `{skillButton}`.
struct GuideTarget {
  Element Screen;
  std::string Path{};

  /// None as long as it cannot be seen.
  Element InSight() const;
  /// Whether a touch on it can press this button: that is the part itself, in it, around it or below it.
  bool LeadsTo(const Button& button) const;
};

/// One step of a guide: what shines through the dimmed screen, and what somebody says to it.
struct GuideViewModel {
  struct Hole {
    GuideTarget Target;
    std::optional<GuideArrowDirection> ArrowDirection{};  // chosen by its place on the screen when missing
    bool Block = false;                                   // it cannot be tapped
    bool DisableBind = false;                             // a tap on it does not lead on
  };
  struct Narration {
    std::string Text;
    NarrationCharacterTypes CharacterType{};
    std::string Character{};
    NarrationPositionTypes PositionType{};
    opt<int> Position{};  // thousandths of the screen's height above its middle, in place of the type
    std::string VoiceAssetId{};
  };

  std::optional<Narration> Says{};
  std::vector<Hole> Holes{};
  std::optional<GuideTarget> DragArrow{};
  opt<int> OrderInLayer{};         // to stand above windows
  bool DisableBackground = false;  // neither dims nor covers the rest of the screen
  /// Only a tap on a hole, or code, leads on.
  bool DisableBackgroundButton = false;
  bool Complete = false;  // the guide counts as over as soon as this step is seen

  /// Takes the place of all that the step would show.
  std::function<Task<>()> Callback{};
  bool DisableNextOnCallback = false;
  std::function<bool()> IsSkipped{};
};

std::deque<GuideViewModel> StepsOf(std::shared_ptr<ChosenPerformance> performance);
