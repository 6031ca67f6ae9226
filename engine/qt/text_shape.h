#pragma once

#include <QPointF>
#include <QRawFont>
#include <QString>
#include <vector>

#include "base/tags.h"

class QFontEngine;
class QTextEngine;

/// A glyph relative to the start of its character, at size 1.
struct TextGlyph {
  quint32 index{};
  int face{};
  QPointF offset;
};

/// A letter with its marks, an insert, or a letter of a reading.
struct TextCharacter {
  int start{}, length{};  // in the text; for a reading, what it stands above
  int run{};
  int firstGlyph{}, glyphCount{};
  int insert = -1;
  int level{};  // odd: runs from right to left
  bool isBreak{}, isBlank{};
  bool isOpening{}, isClosing{};        // fills only one half of its square
  bool breaksBefore{}, beginsPhrase{};  // a line may begin with it, and it would be a good one
  double size{}, advance{}, shift{};    // the glyphs begin after the shift
  QPointF at;                           // on the baseline
};

/// Turns letters into glyphs, and keeps those of all texts that one label shows.
class TextShaper {
 public:
  void Clear();
  /// At size 1. Bold and italic runs take their own faces.
  std::vector<TextCharacter> Shape(const QString& text, int weight, const std::vector<TextRun>& runs = {});

  const std::vector<TextGlyph>& Glyphs() const { return glyphs; }
  const std::vector<QRawFont>& Faces() const { return faces; }

 private:
  void TakeItem(QTextEngine& engine, int index, std::vector<TextCharacter>& to);
  int FaceOf(QFontEngine* engine);

  std::vector<TextGlyph> glyphs;
  std::vector<QRawFont> faces;
};
