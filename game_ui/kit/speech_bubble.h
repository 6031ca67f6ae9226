#pragma once

#include <optional>
#include <string>

#include "app/background_manager.h"
#include "engine/element.h"

/// What a character says, as code drives it: `SpeechBubble { objectName: "speechBubble" }` in the template.
class SpeechBubble : public Element {
 public:
  using Element::Element;
  explicit SpeechBubble(const Element& element) : Element(element) {}

  struct Args {
    std::string Text;
    std::optional<SpeechBubbleDirection> Direction;
    std::optional<Vec2> Position;  // on the canvas
    opt<double> MaxTextWidth;
  };
  void Apply(const Args& args) const;
  /// At once.
  void Hide() const { Apply({}); }
  /// After it has stayed for a while.
  void StartHide() const { Call("startHide"); }
};
