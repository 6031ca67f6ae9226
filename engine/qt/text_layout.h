#pragma once

#include <QSizeF>
#include <QString>
#include <limits>
#include <vector>

#include "base/tags.h"
#include "engine/qt/text_shape.h"

/// Letters stand in a square as high as their size. Its middle, where kanji, digits and capitals look centred, and its
/// edges count from the baseline.
constexpr double SquareTop = 0.88, Middle = 0.38, SquareBottom = 0.12;

/// How a text looks where its tags say nothing.
struct TextLook {
  double size = 28;
  int weight = 500;
  double lineHeight = 1.4;      // from baseline to baseline, as a part of the size
  double letterSpacing = 0;     // as a part of the size
  double paragraphSpacing = 0;  // after each line break that stands in the text
  TagAlign align = TagAlign::Left;
  bool operator==(const TextLook&) const = default;
};

/// The room for a text, and what becomes of it when that is too small.
struct TextRoom {
  static constexpr double Unlimited = std::numeric_limits<double>::infinity();
  double width = Unlimited, height = Unlimited;
  int lines = std::numeric_limits<int>::max();
  bool wraps = false, shrinks = false, cuts = false;
  bool operator==(const TextRoom&) const = default;
};

struct TextLine {
  int first{}, last{};  // characters
  bool isCut{};
  double x{}, width{};
  double above{}, below{}, baseline{};
};

/// A text with its tags, shaped once and set into lines for any room. Everything counts in canvas units, downwards.
class TextLayout {
 public:
  /// The width of an insert picture as a part of its height.
  using Proportion = double (*)(const QString& sprite);

  void Read(const QString& text, const TextLook& look, Proportion proportion);
  void Place(const TextRoom& room);

  /// Sizes and places have to be multiplied by this: less than 1 when the text had to shrink.
  double Scale() const { return scale; }
  QSizeF Size() const { return size * scale; }
  bool IsCut() const { return isCut; }
  int Length() const { return static_cast<int>(tags.Text.size()); }

  const TaggedText& Tags() const { return tags; }
  const std::vector<TextLine>& Lines() const { return lines; }
  /// What is seen, in lines, then the readings.
  const std::vector<TextCharacter>& Shown() const { return shown; }
  const std::vector<TextGlyph>& Glyphs() const { return shaper.Glyphs(); }
  const std::vector<QRawFont>& Faces() const { return shaper.Faces(); }
  const TextStyle& StyleOf(const TextCharacter& character) const { return tags.Runs[character.run].Style; }

  /// The link at a point of the text, or -1.
  int LinkAt(QPointF point) const;

 private:
  struct Reading {
    std::vector<TextCharacter> characters;
    double width{};
    int first{}, last{};
  };
  struct LineRule {
    double width{};
    bool keepsPhrases = false;
  };

  void Measure(Proportion proportion);
  void CloseGaps();
  void ReadReadings();
  bool Fits(const TextRoom& room, double scale);
  int EndOfLine(int first, const LineRule& rule) const;
  LineRule RuleFor(int first, double width) const;
  void Break(const TextRoom& room);
  void Stack();
  void Cut(TextLine& line, double width);
  void PlaceLine(TextLine& line, double width);
  void PlaceReading(const Reading& reading, const TextLine& line);
  double WidthOf(int first, int last) const;
  TagAlign AlignOf(int character) const { return StyleOf(characters[character]).Align.value_or(look.align); }

  TextLook look;
  TaggedText tags;
  TextShaper shaper;
  std::vector<TextCharacter> characters, shown;
  TextCharacter ellipsis;
  std::vector<Reading> readings;
  std::vector<TextLine> lines;
  QSizeF size;
  double scale = 1;
  bool isCut = false;
};
