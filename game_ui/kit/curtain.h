#pragma once

#include "base/motion/tween.h"
#include "engine/element.h"

/// Closes over the screen while something behind it changes: `Curtain { objectName: "curtain" }` in the template.
///
///   co_await curtain->Close();
///   co_await Change();
///   co_await curtain->Open();
class Curtain : public Component {
 public:
  enum class Styles { Straight, Diagonal };

  /// `text` can be read as long as it is closed.
  Task<> Close(Styles style = Styles::Straight, std::string text = "");
  /// Not before its sign has been seen.
  Task<> Open();
  /// At once, wherever it is.
  void Remove();
  bool IsOpen() const { return closed == 0; }

  void OnHidden() override { Remove(); }

 private:
  Task<> MoveTo(double closed);

  double closed = 0, closedAt = 0;
  TweenSlot moving;
};
