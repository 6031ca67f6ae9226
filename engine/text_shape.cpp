/*
 * Turns a text into characters with glyphs, advances and hints on where a line may break; it
 * breaks no lines itself. Shape lets Qt's private text engine split and shape the text, and
 * TakeItem copies the result out before the layout is gone. A character names its glyphs by index
 * into glyphs, and a glyph names its font by index into faces. Both lists grow from one call of
 * Shape to the next, so indices stay good until Clear.
 */
#include "engine/qt/text_shape.h"

#include <QTextCharFormat>
#include <QTextLayout>
#include <QTextOption>
#include <algorithm>
#include <string_view>

#include <private/qrawfont_p.h>
#include <private/qtextengine_p.h>

#include "engine/qt/fonts.h"

namespace {

constexpr std::u16string_view Opening = u"「『【〔［｛〈《〘〖（";
constexpr std::u16string_view Closing = u"」』】〕］｝〉》〙〗）、。，．";
// Other signs with which no line may begin, and with which none may end.
constexpr std::u16string_view NeverFirst = u"・：；？！‼⁇⁈⁉’”々〻ー～…‥ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ";
constexpr std::u16string_view NeverLast = u"‘“";

bool IsIn(std::u16string_view set, char16_t c) { return set.find(c) != std::u16string_view::npos; }

/// Whether a new phrase is likely to begin between two letters: after a mark, or with the noun after a particle.
bool IsPhraseEnd(char16_t before, char16_t next) {
  constexpr std::u16string_view WithinWords = u"おごっ", Marks = u" 　！？…‥・";  // お茶, ご褒美, 真っ白
  auto isHiragana = [](char16_t c) { return c >= u'ぁ' && c <= u'ゖ'; };
  if (IsIn(Closing, before) || IsIn(Marks, before)) return true;
  // In 私は学校 a phrase may begin at 学, since は is hiragana and 学 is not, while お茶 stays whole
  // because お is in WithinWords.
  return isHiragana(before) && !isHiragana(next) && !IsIn(WithinWords, before);
}

QList<QTextLayout::FormatRange> Formats(int weight, const std::vector<TextRun>& runs) {
  QList<QTextLayout::FormatRange> formats;
  for (auto& run : runs) {
    if (!run.Style.Bold && !run.Style.Italic) continue;
    // Text that is already bold or heavier needs Black to stand out. Runs that are only italic
    // keep the weight.
    int bold = weight < QFont::Bold ? QFont::Bold : QFont::Black;
    QTextCharFormat format;
    format.setFont(GameFont(run.Style.Bold ? bold : weight, run.Style.Italic));
    formats.push_back({static_cast<int>(run.Start), static_cast<int>(run.Length), format});
  }
  return formats;
}

/// What a letter is, and how a line may break before it.
void Classify(TextCharacter& character, const QTextEngine& engine) {
  // Only the first letter of a character is looked at, even when several letters share a glyph.
  auto& about = engine.attributes()[character.start];
  char16_t letter = engine.layoutData->string[character.start].unicode();
  character.isBreak = letter == u'\n' || letter == QChar::LineSeparator || letter == QChar::ParagraphSeparator;
  character.isBlank = about.whiteSpace;
  character.isOpening = IsIn(Opening, letter);
  character.isClosing = IsIn(Closing, letter);
  // Qt must allow the break first; the sets here can forbid one but not add one. The test for 0
  // also keeps the look at the letter before within the string. Returning here leaves breaksBefore
  // and beginsPhrase as they were initialised.
  if (character.start == 0 || !about.lineBreak || character.isClosing || IsIn(NeverFirst, letter)) return;
  char16_t before = engine.layoutData->string[character.start - 1].unicode();
  character.breaksBefore = !IsIn(Opening, before) && !IsIn(NeverLast, before);
  character.beginsPhrase = character.breaksBefore && IsPhraseEnd(before, letter);
}

}  // namespace

// Both lists go together, since glyphs hold indices into faces. Characters from earlier calls of
// Shape must not be used with this shaper afterwards.
void TextShaper::Clear() {
  glyphs.clear();
  faces.clear();
}

int TextShaper::FaceOf(QFontEngine* engine) {
  for (std::size_t i = 0; i < faces.size(); ++i) {
    if (QRawFontPrivate::get(faces[i])->fontEngine == engine) return static_cast<int>(i);
  }
  QRawFont face;
  // The face takes a reference to the engine, so it outlives the layout that Shape makes.
  QRawFontPrivate::get(face)->setFontEngine(engine);
  faces.push_back(face);
  return static_cast<int>(faces.size()) - 1;
}

std::vector<TextCharacter> TextShaper::Shape(const QString& text, int weight, const std::vector<TextRun>& runs) {
  std::vector<TextCharacter> characters;
  if (text.isEmpty()) return characters;
  QTextLayout layout(text, GameFont(weight));
  QTextOption option;
  // Fixes the direction of the paragraph only; stretches that run right to left still become items
  // with their own level.
  option.setTextDirection(Qt::LeftToRight);
  layout.setTextOption(option);
  if (auto formats = Formats(weight, runs); !formats.isEmpty()) layout.setFormats(formats);

  auto& engine = *layout.engine();
  engine.itemize();
  engine.attributes();  // now, since it moves what the shapes are written to
  int count = static_cast<int>(engine.layoutData->items.size());
  for (int i = 0; i < count; ++i) engine.shape(i);
  characters.reserve(static_cast<std::size_t>(text.size()));
  // Items come in the order of the text, not of the screen, so the characters do too.
  for (int i = 0; i < count; ++i) TakeItem(engine, i, characters);
  return characters;
}

/// An item is a stretch of one face and one direction. Letters that share a glyph are one character.
void TextShaper::TakeItem(QTextEngine& engine, int index, std::vector<TextCharacter>& to) {
  auto& item = engine.layoutData->items[index];
  int length = engine.length(index);
  bool hasGlyphs = item.num_glyphs > 0 && item.analysis.flags != QScriptAnalysis::Object;
  bool isReversed = item.analysis.bidiLevel % 2;
  auto* clusters = hasGlyphs ? engine.logClusters(&item) : nullptr;
  auto shaped = engine.shapedGlyphs(&item);
  auto* font = engine.fontEngine(item);
  for (int from = 0, next = 0; from < length; from = next) {
    // Each letter's cluster is the index of its first glyph. With clusters 0, 0, 1 and two glyphs,
    // the first character has length 2 and glyph 0, the second length 1 and glyph 1. Without
    // clusters each letter becomes a character with no glyphs.
    for (next = from + 1; next < length && clusters && clusters[next] == clusters[from];) ++next;
    TextCharacter character{.start = item.position + from,
                            .length = next - from,
                            .firstGlyph = static_cast<int>(glyphs.size()),
                            .level = item.analysis.bidiLevel};
    Classify(character, engine);
    // Glyphs run up to the next cluster, or to the end of the item. A line break gets none, and so
    // adds no advance.
    int end = !clusters || character.isBreak ? 0 : next < length ? clusters[next] : item.num_glyphs;
    for (int i = clusters ? clusters[from] : 0; i < end; ++i) {
      if (shaped.attributes[i].dontPrint) continue;
      auto* face = font;
      if (font->type() == QFontEngine::Multi) {  // the number of its face stands in a glyph's highest byte
        // 0x02000041 is glyph 0x41 of face 2. The number of the face is cut off when the glyph is
        // stored, since FaceOf gives it an index of its own.
        face = static_cast<QFontEngineMulti*>(font)->engine(static_cast<int>(shaped.glyphs[i] >> 24));
      }
      QPointF offset(shaped.offsets[i].x.toReal(), shaped.offsets[i].y.toReal());
      // Left to right, a further glyph of the same character stands after the advances gathered so
      // far; in a reversed stretch it keeps just its own offset.
      offset = offset / ShapingSize + QPointF(isReversed ? 0 : character.advance, 0);
      glyphs.push_back({shaped.glyphs[i] & 0xffffff, FaceOf(face), offset});
      character.advance += shaped.advances[i].toReal() / ShapingSize;
    }
    character.glyphCount = static_cast<int>(glyphs.size()) - character.firstGlyph;
    to.push_back(character);
  }
}
