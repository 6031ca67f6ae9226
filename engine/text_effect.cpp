#include "engine/qt/text_effect.h"

#include <QHash>
#include <QPainter>
#include <QPainterPath>
#include <algorithm>
#include <cmath>
#include <map>

#include <private/qrawfont_p.h>

#include "engine/qt/element_body.h"
#include "engine/qt/picture_node.h"

namespace {

constexpr Color Solid(int rgb, double alpha = 1) {
  return {(rgb >> 16) / 255.0, (rgb >> 8 & 255) / 255.0, (rgb & 255) / 255.0, alpha};
}
constexpr TextEffect Outlined(int rgb) { return {.Outline = Solid(rgb), .Width = 0.085}; }

std::map<std::string, TextEffect, std::less<>>& Effects() {
  static std::map<std::string, TextEffect, std::less<>> effects{
      {"black", Outlined(0x2b3033)},
      {"white", Outlined(0xffffff)},
      {"blue", Outlined(0x0078d2)},
      {"pink", Outlined(0xe8327d)},
      {"orange", Outlined(0xf0640f)},
      {"lightBlue", Outlined(0x34b5e8)},
      {"shadow", {.Shadow = Solid(0x1a2a3a, 0.55), .Blur = 0.12, .Offset = {0, -0.05}}},
  };
  return effects;
}

/// The shape of a glyph with all that lies within a radius of it.
struct Mask {
  QRawFont face;  // keeps the key's address taken
  QImage alpha;
  QPoint at;
};

struct MaskKey {
  const QFontEngine* face;
  quint32 glyph;
  int radius, fraction;
  bool operator==(const MaskKey&) const = default;
  friend std::size_t qHash(const MaskKey& key, std::size_t seed) {
    return qHashMulti(seed, key.face, key.glyph, key.radius, key.fraction);
  }
};

/// Strokes are slow to draw, so each is drawn once. Letters stand on quarters of a pixel.
const Mask& MaskOf(const PlacedGlyph& letter, double radius) {
  constexpr int Fractions = 4, RadiusSteps = 8, MostKept = 4000;
  static QHash<MaskKey, Mask> masks;
  double fraction = std::floor((letter.at.x() - std::floor(letter.at.x())) * Fractions);
  MaskKey key{QRawFontPrivate::get(letter.face)->fontEngine, letter.index,
              static_cast<int>(std::lround(radius * RadiusSteps)), static_cast<int>(fraction)};
  if (auto known = masks.constFind(key); known != masks.constEnd()) return *known;
  if (masks.size() > MostKept) masks.clear();

  auto path = letter.face.pathForGlyph(letter.index);
  path.translate(fraction / Fractions, 0);
  double margin = radius + 1;
  auto bounds = path.boundingRect().adjusted(-margin, -margin, margin, margin).toAlignedRect();
  QImage drawn(bounds.size().expandedTo({1, 1}), QImage::Format_ARGB32_Premultiplied);
  drawn.fill(Qt::transparent);
  QPainter painter(&drawn);
  painter.setRenderHint(QPainter::Antialiasing);
  painter.translate(-bounds.topLeft());
  painter.setBrush(Qt::white);
  if (radius > 0) {
    painter.setPen(QPen(Qt::white, 2 * radius, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
  } else {
    painter.setPen(Qt::NoPen);
  }
  painter.drawPath(path);
  painter.end();
  return *masks.insert(key, {letter.face, drawn.convertToFormat(QImage::Format_Alpha8), bounds.topLeft()});
}

void Join(QImage& to, const QImage& mask, QPoint at) {
  for (int y = 0; y < mask.height(); ++y) {
    auto* from = mask.constScanLine(y);
    auto* line = to.scanLine(at.y() + y) + at.x();
    for (int x = 0; x < mask.width(); ++x) line[x] = std::max(line[x], from[x]);
  }
}

QImage Filled(const QImage& alpha, const Color& color) {
  QImage filled(alpha.size(), QImage::Format_ARGB32_Premultiplied);
  filled.fill(ToQt(color));
  QPainter painter(&filled);
  painter.setCompositionMode(QPainter::CompositionMode_DestinationIn);
  painter.drawImage(0, 0, alpha);
  return filled;
}

// The game's own drawings.

constexpr Color Azure = Solid(0x0096ff), Fuchsia = Solid(0xfa3c8c), White = Solid(0xffffff);

TextSprite::Shape Slanted(double left, double width, double height, Color fill, double alpha) {
  constexpr double Lean = 0.28;
  double low = 50 - height / 2, high = 50 + height / 2, lean = height * Lean / 2;
  fill.A = alpha;
  return {{{left - lean, low}, {left + width - lean, low}, {left + width + lean, high}, {left + lean, high}}, fill, 6};
}

/// Strokes that become shorter and paler away from the title that they frame.
TextSprite Wing(Color fill, bool isRight) {
  TextSprite wing{
      .Width = 96,
      .Shapes = {Slanted(60, 12, 68, fill, 1), Slanted(38, 10, 48, fill, 0.6), Slanted(19, 8, 30, fill, 0.3)}};
  if (!isRight) return wing;
  for (auto& shape : wing.Shapes) {  // turned by half a circle, so that both lean the same way
    for (auto& corner : shape.Corners) corner = {wing.Width - corner.X, 100 - corner.Y};
  }
  return wing;
}

TextSprite Diamond(Color fill) {
  return {.Width = 70,
          .Shapes = {{{{35, 24}, {61, 50}, {35, 76}, {9, 50}}, fill, 10},
                     {{{35, 42}, {43, 50}, {35, 58}, {27, 50}}, White, 4}}};
}

const TextSprite* OwnSprite(std::string_view name) {
  static const std::map<std::string, TextSprite, std::less<>> sprites{
      {"right_arrow",
       {.Width = 52, .Shapes = {{{{10, 22}, {22, 22}, {44, 50}, {22, 78}, {10, 78}, {30, 50}}, White, 6}}}},
      {"sentence_blue", Diamond(Azure)},
      {"sentence_pink", Diamond(Fuchsia)},
      {"wing_blue_left", Wing(Azure, false)},
      {"wing_blue_right", Wing(Azure, true)},
      {"wing_pink_left", Wing(Fuchsia, false)},
      {"wing_pink_right", Wing(Fuchsia, true)},
      {"memory_symbol",
       {.Width = 88,
        .Shapes = {{{{13, 13}, {75, 13}, {75, 87}, {13, 87}}, Azure, 14},
                   {{{22, 34}, {66, 34}, {66, 78}, {22, 78}}, White, 4},
                   {{{26, 38}, {38, 60}, {46, 50}, {52, 58}, {62, 38}}, Azure, 2}}}},
  };
  auto found = sprites.find(name);
  return found == sprites.end() ? nullptr : &found->second;
}

TextSprites findSprite{};

const TextSprite* SpriteNamed(const QString& name) {
  auto text = name.toStdString();
  auto* found = findSprite ? findSprite(text) : nullptr;
  return found ? found : OwnSprite(text);
}

}  // namespace

void SetTextEffect(std::string_view name, const TextEffect& effect) {
  Effects().insert_or_assign(std::string(name), effect);
}

TextEffect EffectNamed(const QString& name) {
  auto found = Effects().find(name.toStdString());
  return found == Effects().end() ? TextEffect() : found->second;
}

PlacedImage DrawEffect(const std::vector<PlacedGlyph>& letters, const TextEffect& effect, double size) {
  struct Placed {
    QImage alpha;
    QPoint at;
  };
  std::vector<Placed> masks;
  QRect bounds;
  for (auto& letter : letters) {
    double radius = effect.Outline.A > 0 ? effect.Width * letter.face.pixelSize() : 0;
    auto& mask = MaskOf(letter, radius);
    QPoint at(static_cast<int>(std::floor(letter.at.x())), static_cast<int>(std::lround(letter.at.y())));
    masks.push_back({mask.alpha, at + mask.at});
    bounds |= QRect(at + mask.at, mask.alpha.size());
  }
  bool hasShadow = effect.Shadow.A > 0;
  int blur = static_cast<int>(std::lround(effect.Blur * size / 2));
  QPoint offset(static_cast<int>(std::lround(effect.Offset.X * size)),
                static_cast<int>(std::lround(-effect.Offset.Y * size)));
  if (hasShadow) {
    int margin = 3 * blur + std::max(std::abs(offset.x()), std::abs(offset.y()));
    bounds.adjust(-margin, -margin, margin, margin);
  }
  if (bounds.isEmpty()) return {};
  QImage alpha(bounds.size(), QImage::Format_Alpha8);
  alpha.fill(0);
  for (auto& [mask, at] : masks) Join(alpha, mask, at - bounds.topLeft());

  auto outline = Filled(alpha, effect.Outline);
  if (!hasShadow) return {outline, bounds.topLeft()};
  if (blur > 0) Blur(alpha, blur);
  QImage drawn(bounds.size(), QImage::Format_ARGB32_Premultiplied);
  drawn.fill(Qt::transparent);
  QPainter painter(&drawn);
  painter.drawImage(offset, Filled(alpha, effect.Shadow));
  painter.drawImage(0, 0, outline);
  return {drawn, bounds.topLeft()};
}

void SetTextSprites(TextSprites find) { findSprite = find; }

double SpriteProportion(const QString& name) {
  auto* sprite = SpriteNamed(name);
  return sprite ? sprite->Width / 100 : 0;
}

QImage DrawSprite(const QString& name, double height, std::optional<Color> tint) {
  auto* sprite = SpriteNamed(name);
  if (!sprite) return {};
  double unit = height / 100;
  QImage drawn(std::max(1, static_cast<int>(std::ceil(sprite->Width * unit))),
               std::max(1, static_cast<int>(std::ceil(height))), QImage::Format_ARGB32_Premultiplied);
  drawn.fill(Qt::transparent);
  QPainter painter(&drawn);
  painter.setRenderHint(QPainter::Antialiasing);
  painter.scale(unit, unit);
  for (auto& shape : sprite->Shapes) {
    auto fill = shape.Fill;
    if (tint) fill = {fill.R * tint->R, fill.G * tint->G, fill.B * tint->B, fill.A * tint->A};
    QPainterPath path;
    QPolygonF corners;
    for (auto& corner : shape.Corners) corners << QPointF(corner.X, 100 - corner.Y);
    path.addPolygon(corners);
    path.closeSubpath();
    if (shape.Rounding > 0) {
      QPainterPathStroker round;
      round.setWidth(shape.Rounding);
      round.setJoinStyle(Qt::RoundJoin);
      path = path.united(round.createStroke(path));
    }
    painter.fillPath(path, ToQt(fill));
  }
  return drawn;
}
