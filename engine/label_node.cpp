#include "engine/qt/label_node.h"

#include <QGlyphRun>
#include <QQuickWindow>
#include <algorithm>
#include <cmath>
#include <utility>

#include <private/qquickitem_p.h>
#include <private/qquicktextnode_p.h>

#include "engine/qt/element_body.h"
#include "engine/qt/fonts.h"
#include "engine/qt/text_effect.h"

namespace {

constexpr double SpriteTop = 0.88;
constexpr double UnderlineAt = 0.14, StrikeAt = -0.36, Thickness = 0.06;

/// Glyphs that are drawn at once.
struct GlyphGroup {
  int face{};
  double size{};
  QColor color;
  QList<quint32> glyphs;
  QList<QPointF> places;
};

/// Puts the letters of one drawing into nodes. It counts in pixels of the screen, `ratio` of which make one of the
/// window's own.
class Writer {
 public:
  Writer(QQuickItem* item, const TextDrawing& drawing, double ratio)
      : item(item), drawing(drawing), layout(drawing.layout), ratio(ratio), unit(drawing.pixels * layout.Scale()) {}

  void WriteInto(QSGNode& parent) {
    std::vector<const TextCharacter*> letters, posed;
    for (auto& character : layout.Shown()) {
      if (drawing.visibleLength >= 0 && character.start >= drawing.visibleLength) continue;
      (drawing.poses.contains(character.start) ? posed : letters).push_back(&character);
    }
    auto* text = new QQuickTextNode(item);
    parent.appendChildNode(text);
    Write(*text, letters);
    WriteLines(*text, letters);
    for (auto* character : posed) {
      auto* alone = new QQuickTextNode(item);
      parent.appendChildNode(alone);
      Write(*alone, {character});
      alone->setMatrix(MatrixFor(*character));
    }
  }

 private:
  QPointF PlaceOf(const TextCharacter& character) const {
    auto at = drawing.origin * drawing.pixels + character.at * unit;
    return {at.x(), std::round(at.y() * ratio) / ratio};
  }
  QColor ColorOf(const TextCharacter& character) const {
    auto& color = layout.StyleOf(character).Color;
    return color ? ToQt(*color) : drawing.color;
  }

  QMatrix4x4 MatrixFor(const TextCharacter& character) const {
    constexpr double Middle = 0.375;
    auto& pose = drawing.poses.at(character.start);
    double width = character.advance - 2 * character.shift;
    auto middle = PlaceOf(character) + QPointF(width, -2 * Middle * character.size) / 2 * unit;
    auto to = middle + pose.offset * drawing.pixels;
    QMatrix4x4 matrix;
    matrix.translate(static_cast<float>(to.x()), static_cast<float>(to.y()));
    matrix.scale(static_cast<float>(pose.scale));
    matrix.translate(static_cast<float>(-middle.x()), static_cast<float>(-middle.y()));
    return matrix;
  }

  void Write(QQuickTextNode& text, const std::vector<const TextCharacter*>& letters) {
    std::vector<GlyphGroup> groups;
    for (auto* character : letters) {
      if (character->insert >= 0) {
        WriteSprite(text, *character);
        continue;
      }
      auto color = ColorOf(*character);
      auto at = PlaceOf(*character);
      double size = character->size * unit;
      for (int i = character->firstGlyph; i < character->firstGlyph + character->glyphCount; ++i) {
        auto& glyph = layout.Glyphs()[static_cast<std::size_t>(i)];
        auto group = std::ranges::find_if(groups, [&](const GlyphGroup& group) {
          return group.face == glyph.face && group.size == size && group.color == color;
        });
        if (group == groups.end()) group = groups.insert(group, {glyph.face, size, color, {}, {}});
        group->glyphs << glyph.index;
        group->places << at + glyph.offset * size;
      }
    }
    if (drawing.effect.Outline.A > 0 || drawing.effect.Shadow.A > 0) WriteEffect(text, groups);
    for (auto& group : groups) {
      QGlyphRun run;
      run.setRawFont(FaceOf(group, 1));
      run.setGlyphIndexes(group.glyphs);
      run.setPositions(group.places);
      text.addGlyphs({0, 0}, run, group.color);
    }
  }

  QRawFont FaceOf(const GlyphGroup& group, double by) const {
    return AtSize(layout.Faces()[static_cast<std::size_t>(group.face)], group.size * by);
  }

  void WriteEffect(QQuickTextNode& text, const std::vector<GlyphGroup>& groups) {
    std::vector<PlacedGlyph> letters;
    for (auto& group : groups) {
      auto face = FaceOf(group, ratio);
      for (int i = 0; i < group.glyphs.size(); ++i) letters.push_back({face, group.glyphs[i], group.places[i] * ratio});
    }
    // A long text gets a picture for every few lines.
    constexpr double Tallest = 400;
    std::ranges::stable_sort(letters, {},
                             [](const PlacedGlyph& letter) { return std::floor(letter.at.y() / Tallest); });
    for (auto from = letters.begin(); from != letters.end();) {
      auto band = std::floor(from->at.y() / Tallest);
      auto to =
          std::find_if(from, letters.end(), [&](auto& letter) { return std::floor(letter.at.y() / Tallest) != band; });
      auto [image, at] = DrawEffect({from, to}, drawing.effect, drawing.size * unit * ratio);
      if (!image.isNull()) text.addImage({at / ratio, QSizeF(image.size()) / ratio}, image);
      from = to;
    }
  }

  void WriteSprite(QQuickTextNode& text, const TextCharacter& character) {
    auto& insert = layout.Tags().Inserts[static_cast<std::size_t>(character.insert)];
    if (insert.Sprite.empty()) return;
    double size = character.size * unit;
    auto image = DrawSprite(QString::fromStdU16String(insert.Sprite), size * ratio, insert.Color);
    if (image.isNull()) return;
    auto corner = PlaceOf(character) - QPointF(0, SpriteTop * size);
    corner = QPointF(std::round(corner.x() * ratio), std::round(corner.y() * ratio)) / ratio;
    text.addImage({corner, QSizeF(image.size()) / ratio}, image);
  }

  /// Lines under and through neighbours of the same look are one.
  void WriteLines(QQuickTextNode& text, const std::vector<const TextCharacter*>& letters) {
    for (bool isStrike : {false, true}) {
      for (auto from = letters.begin(); from != letters.end();) {
        auto& first = **from;
        auto& style = layout.StyleOf(first);
        auto to = std::find_if(from, letters.end(), [&](const TextCharacter* other) {
          return other->run != first.run || other->at.y() != first.at.y();
        });
        if (isStrike ? style.Strike : style.Underline) {
          auto& last = **(to - 1);
          auto start = PlaceOf(first);
          double right = PlaceOf(last).x() + last.advance * unit, size = first.size * unit;
          double thick = std::max(1.0, std::round(Thickness * size * ratio)) / ratio;
          double top = start.y() + std::round((isStrike ? StrikeAt : UnderlineAt) * size * ratio) / ratio;
          text.addRectangleNode({start.x(), top, right - start.x(), thick}, ColorOf(first));
        }
        from = to;
      }
    }
  }

  QQuickItem* item;
  const TextDrawing& drawing;
  const TextLayout& layout;
  double ratio, unit;
};

}  // namespace

LabelNode::LabelNode(QQuickItem* item, std::function<void(double)> blurred) : item(item), blurred(std::move(blurred)) {
  setFlag(UsePreprocess);
  appendChildNode(content);
}

void LabelNode::Draw(const TextDrawing& drawing) {
  while (auto* child = content->firstChild()) delete child;
  pixels = drawing.pixels;
  ratio = item->window()->effectiveDevicePixelRatio();
  framesBlurred = 0;
  Writer writer(item, drawing, ratio);
  writer.WriteInto(*content);
  if (drawing.repeatAfter <= 0) return;
  auto* second = new QSGTransformNode;
  QMatrix4x4 aside;
  aside.translate(static_cast<float>(std::round(drawing.repeatAfter * pixels)), 0);
  second->setMatrix(aside);
  content->appendChildNode(second);
  writer.WriteInto(*second);
}

void LabelNode::Shift(double by) {
  QMatrix4x4 matrix;
  matrix.translate(static_cast<float>(-std::round(by * pixels * ratio) / ratio), 0);
  content->setMatrix(matrix);
}

/// Once the places of all items are known: moves the text to the nearest whole pixel.
void LabelNode::preprocess() {
  QMatrix4x4 outer;
  for (auto* node = parent(); node; node = node->parent()) {
    if (node->type() == TransformNodeType) outer = static_cast<QSGTransformNode*>(node)->matrix() * outer;
  }
  double scale = outer(0, 0);
  bool isUpright = outer(0, 1) == 0 && outer(1, 0) == 0 && outer(3, 0) == 0 && outer(3, 1) == 0 && scale > 0;
  bool isSharp = isUpright && std::abs(scale / pixels - 1) < 1e-3;
  QMatrix4x4 inner;
  if (isSharp) {
    auto toWhole = [&](double at) { return static_cast<float>((std::round(at * ratio) / ratio - at) / scale); };
    inner.translate(toWhole(outer(0, 3)), toWhole(outer(1, 3)));
  }
  inner.scale(static_cast<float>(1 / pixels));
  if (inner != matrix()) setMatrix(inner);

  constexpr int Patience = 8;
  framesBlurred = isSharp || !isUpright ? 0 : framesBlurred + 1;
  if (framesBlurred == Patience) blurred(scale);
}
