#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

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
  /// An outline and a shadow by name, see `SetTextEffect`.
  void SetEffect(std::string_view name) const { Set("effect", name); }

  int Length() const { return static_cast<int>(Get("length").AsWhole()); }
  /// Shows only the first characters. All when negative.
  void SetVisibleLength(int count) const { Set("visibleLength", count); }
  /// Enlarges and moves one character, until the text changes.
  void SetCharacter(int index, double scale, Vec2 offset = {}) const;

  /// The size that a text would have in this label, if it went on in the next line at this width.
  Vec2 SizeFor(std::string_view text, double width) const;
  std::optional<TextLink> LinkAt(Vec2 pointOnCanvas) const;
};

/// What surrounds letters. Widths and distances are parts of their size.
struct TextEffect {
  Color Outline{0, 0, 0, 0};
  double Width{};
  Color Shadow{0, 0, 0, 0};
  double Blur{};
  Vec2 Offset{};  // of the shadow
  bool operator==(const TextEffect&) const = default;
};

/// Gives an effect its name, or another look. Black, white, blue, pink, orange, lightBlue and shadow are there.
void SetTextEffect(std::string_view name, const TextEffect& effect);

/// A small drawing that stands in texts like a letter: "<sprite name=right_arrow>". It is 100 high, counted upwards.
struct TextSprite {
  struct Shape {
    std::vector<Vec2> Corners;
    Color Fill;
    double Rounding{};
  };
  double Width{};
  std::vector<Shape> Shapes;
};

/// Where texts find their drawings; the answer stays valid. Without one, or without an answer, there are the game's
/// own.
using TextSprites = const TextSprite* (*)(std::string_view name);
void SetTextSprites(TextSprites find);
