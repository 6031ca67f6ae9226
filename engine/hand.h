#pragma once

#include <string>
#include <string_view>

#include "engine/element.h"

/// A player's hand for tests and tours: it finds items by name among those that are shown and goes the way of the
/// real input. "window/close" looks for the name below another, "card#2" takes the third of that name.
/// Every call answers with what went wrong, or with an empty text.
class Hand {
 public:
  /// It presses as a finger on a touch screen does, in place of a mouse.
  static inline bool IsFinger = false;

  static Element Find(std::string_view path);

  static std::string Tap(std::string_view path);
  static std::string Press(std::string_view path);
  static void Release();
  /// From the middle of the item, in canvas units.
  static std::string Drag(std::string_view path, Vec2 by, double seconds = 0.2);
  /// Types into the item after a tap on it.
  static std::string Type(std::string_view path, std::string_view text);
  /// The same for whatever lies there, in canvas units.
  static void TapAt(Vec2 point);
  static void DragAt(Vec2 point, Vec2 by, double seconds = 0.2);
  /// Two fingers, from so far apart to so far.
  static void PinchAt(Vec2 point, double from, double to);
  /// A thumb holds the device, and touches the screen, while the other hand goes on.
  static void RestThumbAt(Vec2 point);
  static void LiftThumb();
  /// Into the field that is being edited.
  static void Write(std::string_view text);
  /// The same by an input method: words, and after them letters that it has not turned into words yet.
  static void Compose(std::string_view pending, std::string_view words = "");
  static void Key(int code);
  static void Back();
};
