#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/element.h"

struct TextLink {
  int Index{};  // among the links of its text
  std::string Id, Text;
};

/// A text on the screen. Texts that players wrote come through `PlayerText::Escaped`. Characters count UTF-16 units,
/// tags not included.
class Label : public Element {
 public:
  Label() = default;
  explicit Label(const Element& element) : Element(element) {}

  std::string Text() const { return Get("text").AsText(); }
  void SetText(std::string_view text) const { Set("text", text); }

  int Length() const { return static_cast<int>(Get("length").AsWhole()); }
  /// Enlarges and moves one character, until the text changes.
  void SetCharacter(int index, double scale, Vec2 offset = {}) const;

  std::optional<TextLink> LinkAt(Vec2 pointOnCanvas) const;
};
