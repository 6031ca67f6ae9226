#include "engine/qt/label_node.h"

#include <QGlyphRun>
#include <QPainter>
#include <QQuickWindow>
#include <QSGImageNode>
#include <QSGRectangleNode>
#include <algorithm>
#include <cmath>
#include <memory>
#include <utility>

#include <private/qquicktextnode_p.h>

#include "engine/qt/element_body.h"
#include "engine/qt/fonts.h"
#include "engine/qt/mesh_node.h"
#include "engine/qt/text_paint.h"

namespace {

constexpr double UnderlineAt = 0.14, StrikeAt = -0.36, Thickness = 0.06;

// The soft ends of a running text are as wide as a letter, but leave most of a small label clear.
constexpr double MostSoft = 0.12;
constexpr int Steps = 12;

/// Puts the characters of a text into nodes, counted in pixels of the screen.
class Writer {
 public:
  Writer(QQuickItem* item, const TextDrawing& drawing)
      : item(item), drawing(drawing), layout(drawing.layout), unit(drawing.pixels * layout.Scale()) {
    for (auto& run : layout.Tags().Runs) inks.push_back(InkFor(run.Style.Color));
  }

  /// All of it as one picture.
  PlacedImage WriteStrip() {
    QSGNode nowhere;
    collects = true;
    WriteInto(nowhere);
    QRect bounds;
    for (auto& [image, at] : collected) bounds |= QRectF(at, QSizeF(image.size())).toAlignedRect();
    QImage strip(bounds.size().expandedTo({1, 1}), QImage::Format_ARGB32_Premultiplied);
    strip.fill(Qt::transparent);
    QPainter painter(&strip);
    for (auto& [image, at] : collected) painter.drawImage(at - bounds.topLeft(), image);
    return {strip, bounds.topLeft()};
  }

  void WriteInto(QSGNode& parent) {
    std::vector<const TextCharacter*> characters, posed;
    for (auto& character : layout.Shown()) {
      if (drawing.visibleLength >= 0 && character.start >= drawing.visibleLength) continue;
      (drawing.poses.contains(character.start) ? posed : characters).push_back(&character);
    }
    Write(parent, characters);
    WriteLines(parent, characters);
    for (auto* character : posed) {
      auto* alone = new QSGTransformNode;
      alone->setMatrix(MatrixFor(*character));
      parent.appendChildNode(alone);
      Write(*alone, {character});
    }
  }

 private:
  /// On its baseline, which lies on a whole pixel.
  QPointF PlaceOf(const TextCharacter& character) const {
    auto at = drawing.origin * drawing.pixels + character.at * unit;
    return {at.x(), std::round(at.y())};
  }
  QColor InkFor(const std::optional<Color>& tagged) const {
    return drawing.effect.Outline.A > 0 && tagged ? ToQt(*tagged) : InkOf(tagged, drawing.color);
  }
  const QColor& ColorOf(const TextCharacter& character) const { return inks[character.run]; }

  QMatrix4x4 MatrixFor(const TextCharacter& character) const {
    auto& pose = drawing.poses.at(character.start);
    double width = character.advance - 2 * character.shift;
    auto middle = PlaceOf(character) + QPointF(width / 2, -Middle * character.size) * unit;
    auto to = middle + pose.offset * drawing.pixels;
    QMatrix4x4 matrix;
    matrix.translate(static_cast<float>(to.x()), static_cast<float>(to.y()));
    matrix.scale(static_cast<float>(pose.scale));
    matrix.translate(static_cast<float>(-middle.x()), static_cast<float>(-middle.y()));
    return matrix;
  }

  void Write(QSGNode& parent, const std::vector<const TextCharacter*>& characters) {
    std::vector<PlacedGlyph> letters;
    for (auto* character : characters) {
      if (character->insert >= 0) WriteSprite(parent, *character);
      double size = character->size * unit;
      for (int i = 0; i < character->glyphCount; ++i) {
        auto& glyph = layout.Glyphs()[static_cast<std::size_t>(character->firstGlyph + i)];
        letters.push_back({.face = AtSize(layout.Faces()[static_cast<std::size_t>(glyph.face)], size),
                           .index = glyph.index,
                           .at = PlaceOf(*character) + glyph.offset * size,
                           .color = ColorOf(*character)});
      }
    }
    constexpr double Page = 2000;
    if (layout.Size().height() * drawing.pixels > Page) {
      WritePage(parent, letters);
    } else if (auto [image, at] = DrawLetters(letters, drawing.effect, drawing.size * unit); !image.isNull()) {
      Add(parent, image, at);
    }
  }

  void Add(QSGNode& parent, const QImage& image, QPointF at) {
    if (collects) return collected.push_back({image, at});
    auto* window = item->window();
    auto* node = window->createImageNode();
    node->setOwnsTexture(true);
    constexpr QQuickWindow::CreateTextureOptions Small{QQuickWindow::TextureHasAlphaChannel,
                                                       QQuickWindow::TextureCanUseAtlas};
    node->setTexture(window->createTextureFromImage(image, Small));
    node->setFiltering(QSGTexture::Linear);
    node->setRect({at, QSizeF(image.size())});
    parent.appendChildNode(node);
  }

  /// As a picture, pages of text would take too much memory. Their letters come from a common store, without effects.
  void WritePage(QSGNode& parent, std::vector<PlacedGlyph>& letters) {
    auto* text = new QQuickTextNode(item);
    text->setUseNativeRenderer(true);
    parent.appendChildNode(text);
    for (auto from = letters.begin(); from != letters.end();) {
      auto to = std::find_if(from, letters.end(), [&](const PlacedGlyph& other) {
        return other.face != from->face || other.color != from->color;
      });
      QList<quint32> glyphs;
      QList<QPointF> places;
      for (auto letter = from; letter != to; ++letter) {
        glyphs << letter->index;
        places << letter->at;
      }
      QGlyphRun run;
      run.setRawFont(from->face);
      run.setGlyphIndexes(glyphs);
      run.setPositions(places);
      text->addGlyphs({0, 0}, run, from->color);
      from = to;
    }
  }

  void WriteSprite(QSGNode& parent, const TextCharacter& character) {
    auto& insert = layout.Tags().Inserts[static_cast<std::size_t>(character.insert)];
    if (insert.Sprite.empty()) return;
    double size = character.size * unit;
    auto image = DrawSprite(QString::fromStdU16String(insert.Sprite), size, insert.Color);
    auto corner = PlaceOf(character) - QPointF(0, SquareTop * size);
    if (!image.isNull()) Add(parent, image, {std::round(corner.x()), std::round(corner.y())});
  }

  /// Lines under and through neighbours of the same look are one.
  void WriteLines(QSGNode& parent, const std::vector<const TextCharacter*>& characters) {
    for (bool isStrike : {false, true}) {
      for (auto from = characters.begin(); from != characters.end();) {
        auto& first = **from;
        auto& style = layout.StyleOf(first);
        auto to = std::find_if(from, characters.end(), [&](const TextCharacter* other) {
          return other->run != first.run || other->at.y() != first.at.y();
        });
        if (isStrike ? style.Strike : style.Underline) {
          auto& last = **(to - 1);
          auto start = PlaceOf(first);
          double right = PlaceOf(last).x() + last.advance * unit, size = first.size * unit;
          double top = start.y() + std::round((isStrike ? StrikeAt : UnderlineAt) * size);
          AddLine(parent, {start.x(), top, right - start.x(), std::max(1.0, std::round(Thickness * size))},
                  ColorOf(first));
        }
        from = to;
      }
    }
  }

  void AddLine(QSGNode& parent, const QRectF& place, const QColor& color) {
    if (collects) {
      QImage line(place.size().toSize().expandedTo({1, 1}), QImage::Format_ARGB32_Premultiplied);
      line.fill(color);
      return Add(parent, line, place.topLeft());
    }
    auto* line = item->window()->createRectangleNode();
    line->setRect(place);
    line->setColor(color);
    parent.appendChildNode(line);
  }

  QQuickItem* item;
  const TextDrawing& drawing;
  const TextLayout& layout;
  double unit;
  bool collects = false;
  std::vector<PlacedImage> collected;
  std::vector<QColor> inks;  // of each run of letters between two tags
};

}  // namespace

LabelNode::LabelNode(QQuickItem* item, std::function<void(double)> blurred) : item(item), blurred(std::move(blurred)) {
  setFlag(UsePreprocess);
  appendChildNode(content);
}

void LabelNode::Draw(TextDrawing drawing) {
  while (auto* child = content->firstChild()) delete child;
  ratio = item->window()->effectiveDevicePixelRatio();
  pixels = drawing.pixels *= ratio;
  framesBlurred = 0;
  Writer writer(item, drawing);
  strip = {};
  if (drawing.repeatAfter <= 0) return writer.WriteInto(*content);
  auto [image, at] = writer.WriteStrip();
  strip = {.picture = std::make_shared<const QImage>(image),
           .at = at,
           .width = item->width() * pixels,
           .length = std::round(drawing.repeatAfter * pixels),
           .softness = std::max(1.0, std::min(drawing.size, item->width() * MostSoft) * pixels)};
}

/// The ends are soft where the text goes on: at its start only the right one is.
void LabelNode::Shift(double by) {
  if (!strip.picture) return;
  by *= pixels;
  double soft = strip.softness, gone = std::clamp(std::min(by, strip.length - by) / soft, 0.0, 1.0);
  auto shadeAt = [&](double x) {
    double left = 1 - gone * (1 - std::min(x / soft, 1.0)), right = std::min((strip.width - x) / soft, 1.0);
    auto part = static_cast<std::uint8_t>(std::lround(255 * std::clamp(std::min(left, right), 0.0, 1.0)));
    return Mesh::Shade{part, part, part, part};
  };

  Mesh mesh;
  double top = strip.at.y(), bottom = top + strip.picture->height();
  auto add = [&](double from, double to, double start) {
    auto first = static_cast<std::uint16_t>(mesh.Corners.size());
    for (double x : {from, to}) {
      for (double y : {top, bottom}) {
        mesh.Corners.push_back({static_cast<float>(x), static_cast<float>(-y), static_cast<float>(x - start),
                                static_cast<float>(y - top), shadeAt(x)});
      }
    }
    for (int corner : {0, 1, 2, 1, 3, 2}) mesh.Triangles.push_back(static_cast<std::uint16_t>(first + corner));
  };
  for (double start : {strip.at.x() - by, strip.at.x() - by + strip.length}) {  // it follows itself
    double from = std::max(0.0, start), end = std::min(strip.width, start + strip.picture->width());
    for (int step = 1; step <= 2 * Steps + 1 && from < end; ++step) {
      double to = step <= Steps ? soft * step / Steps : strip.width - soft * (2 * Steps + 1 - step) / Steps;
      if (to <= from) continue;
      add(from, std::min(to, end), start);
      from = to;
    }
  }
  auto* old = content->firstChild();
  auto* drawn = DrawMesh(old, *item->window(), {.mesh = mesh, .root = {}, .picture = strip.picture, .look = {}});
  if (!old) content->appendChildNode(drawn);
}

/// Once the places of all items are known: a text that rests moves to the nearest whole pixel.
void LabelNode::preprocess() {
  QMatrix4x4 outer;
  for (auto* node = parent(); node; node = node->parent()) {
    if (node->type() == TransformNodeType) outer = static_cast<QSGTransformNode*>(node)->matrix() * outer;
  }
  double scale = outer(0, 0) * ratio;
  QPointF corner(outer(0, 3) * ratio, outer(1, 3) * ratio);
  bool isUpright = outer(0, 1) == 0 && outer(1, 0) == 0 && outer(3, 0) == 0 && outer(3, 1) == 0 && scale > 0;
  bool isSharp = isUpright && std::abs(scale / pixels - 1) < 1e-3;

  constexpr double Slow = 2;  // in a slow movement whole pixels would show as steps
  auto step = corner - std::exchange(lastCorner, corner);
  bool creeps = !step.isNull() && std::hypot(step.x(), step.y()) < Slow;
  QMatrix4x4 inner;
  if (isSharp && !creeps) {
    auto toWhole = [&](double at) { return static_cast<float>((std::round(at) - at) / scale); };
    inner.translate(toWhole(corner.x()), toWhole(corner.y()));
  }
  inner.scale(static_cast<float>(1 / pixels));
  if (inner != matrix()) setMatrix(inner);

  constexpr int Patience = 8;
  framesBlurred = isSharp || !isUpright ? 0 : framesBlurred + 1;
  if (framesBlurred > 0) blurred(framesBlurred < Patience ? 0 : scale / ratio);
}
