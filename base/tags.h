#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/geometry.h"

/// The game's texts carry tags: "<size=36>", "<color=#fa3c8c>" or "<#fa3c8c>", "<b>", "<i>", "<u>", "<s>",
/// "<align=center>", "<line-height=65>", "<voffset=-0.2em>", "<space=1.5em>", "<br>", "<sprite name=wing color=red>",
/// "<r=reading>", "<link=id>" and "<noparse>". Every tag name has its own stack, so tags may cross and stay open.
/// What is no such tag is text like any other. Places and lengths count UTF-16 units.

/// In canvas units, or relative to the size of the text: 1.5 em, 80 %.
struct TagMeasure {
  enum Kinds { Units, Em, Percent };
  double Amount{};
  Kinds Kind{};
  bool operator==(const TagMeasure&) const = default;
};

enum class TagAlign { Left, Center, Right };

/// What the tags say about a stretch of text. Where they say nothing, the label decides.
struct TextStyle {
  std::optional<TagMeasure> Size, LineHeight, Raised;
  std::optional<::Color> Color;
  std::optional<TagAlign> Align;
  bool Bold{}, Italic{}, Underline{}, Strike{};
  bool operator==(const TextStyle&) const = default;
};

struct TextRun {
  std::size_t Start{}, Length{};
  TextStyle Style;
  bool operator==(const TextRun&) const = default;
};

/// A reading that stands above its text, or a link with its identifier.
struct TextNote {
  std::size_t Start{}, Length{};
  std::u16string Note;
  bool operator==(const TextNote&) const = default;
};

/// A picture by name, or an empty space, that stands in the text as one character.
struct TextInsert {
  std::size_t At{};
  std::u16string Sprite;
  std::optional<::Color> Color;
  TagMeasure Space;
  bool operator==(const TextInsert&) const = default;
};

/// The character that holds the place of an insert.
inline constexpr char16_t InsertMark = u'\uFFFC';

struct TaggedText {
  std::u16string Text;
  std::vector<TextRun> Runs;  // all of the text, in order
  std::vector<TextNote> Readings, Links;
  std::vector<TextInsert> Inserts;
};

/// Whether a text needs the reader at all.
bool HasTags(std::u16string_view text);
TaggedText ReadTags(std::u16string_view text);
/// How many characters a label shows of a text.
std::size_t ShownLength(std::string_view text);
