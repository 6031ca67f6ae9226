#include "engine/qt/label_node.h"

#include <QGlyphRun>
#include <QQuickWindow>
#include <algorithm>
#include <cmath>

#include <private/qquickitem_p.h>
#include <private/qquicktextnode_p.h>

#include "engine/qt/fonts.h"

namespace {

/// How many pixels of the window a unit of the canvas has.
double PixelsAt(const QQuickItem* item) {
  double scale = 1;
  for (; item->parentItem(); item = item->parentItem()) scale = item->scale();
  return scale;
}

QColor ToColor(const Color& color) {
  auto part = [](double value) { return static_cast<float>(std::clamp(value, 0.0, 1.0)); };
  return QColor::fromRgbF(part(color.R), part(color.G), part(color.B), part(color.A));
}

/// Glyphs that are drawn at once.
struct GlyphGroup {
  int face{};
  double size{};
  QColor color;
  QList<quint32> glyphs;
  QList<QPointF> places;
};

}  // namespace

LabelNode::LabelNode(QQuickItem* item) : item(item) { setFlag(UsePreprocess); }

void LabelNode::Draw(const TextDrawing& drawing) {
  while (auto* child = firstChild()) delete child;
  pixels = PixelsAt(item);
  auto& layout = drawing.layout;
  double unit = pixels * layout.Scale();
  std::vector<GlyphGroup> groups;
  for (auto& character : layout.Shown()) {
    if (drawing.visibleLength >= 0 && character.start >= drawing.visibleLength) continue;
    auto& style = layout.StyleOf(character);
    auto color = style.Color ? ToColor(*style.Color) : drawing.color;
    double size = character.size * unit;
    QPointF at(drawing.origin.x() * pixels + character.at.x() * unit,
               std::round(drawing.origin.y() * pixels + character.at.y() * unit));
    for (int i = character.firstGlyph; i < character.firstGlyph + character.glyphCount; ++i) {
      auto& glyph = layout.Glyphs()[static_cast<std::size_t>(i)];
      auto group = std::ranges::find_if(groups, [&](const GlyphGroup& group) {
        return group.face == glyph.face && group.size == size && group.color == color;
      });
      if (group == groups.end()) group = groups.insert(group, {glyph.face, size, color, {}, {}});
      group->glyphs << glyph.index;
      group->places << at + glyph.offset * size;
    }
  }
  auto* text = new QQuickTextNode(item);
  text->setUseNativeRenderer(true);
  for (auto& group : groups) {
    QGlyphRun run;
    run.setRawFont(AtSize(layout.Faces()[static_cast<std::size_t>(group.face)], group.size));
    run.setGlyphIndexes(group.glyphs);
    run.setPositions(group.places);
    text->addGlyphs({0, 0}, run, group.color);
  }
  appendChildNode(text);
  QMatrix4x4 matrix;
  matrix.scale(static_cast<float>(1 / pixels));
  setMatrix(matrix);
  markDirty(DirtyMatrix);
}

void LabelNode::preprocess() {}
