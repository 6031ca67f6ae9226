/*
 * Holds a fixed set of small drawings as tables of corners and paints them at the height that a
 * text asks for. SpriteNamed looks a drawing up; SpriteProportion uses it to tell how much room
 * the drawing takes, and DrawSprite to paint it. Corners are counted upwards on a scale of 100,
 * and DrawSprite turns them over, as pictures count downwards.
 */
#include <QPainter>
#include <QPainterPath>
#include <algorithm>
#include <cmath>
#include <map>
#include <string>
#include <vector>

#include "base/log.h"
#include "engine/qt/element_body.h"
#include "engine/qt/text_paint.h"

namespace {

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

constexpr Color Azure = Rgb(0x0096ff), Fuchsia = Rgb(0xfa3c8c), White = Rgb(0xffffff);

TextSprite::Shape Slanted(double left, double width, double height, Color fill, double alpha) {
  constexpr double Lean = 0.28;
  // For height 68 the stroke runs from 16 to 84 and lean is 68 * 0.28 / 2 = 9.52: the lower edge
  // moves that far left, the upper that far right.
  double low = 50 - height / 2, high = 50 + height / 2, lean = height * Lean / 2;
  fill.A = alpha;
  return {{{left - lean, low}, {left + width - lean, low}, {left + width + lean, high}, {left + lean, high}}, fill, 6};
}

/// Strokes that become shorter and paler away from the title that they frame.
TextSprite Wing(Color fill, bool isRight) {
  TextSprite wing{
      .Width = 106,
      .Shapes = {Slanted(60, 12, 68, fill, 1), Slanted(38, 10, 48, fill, 0.6), Slanted(19, 8, 30, fill, 0.3)}};
  if (!isRight) return wing;
  for (auto& shape : wing.Shapes) {  // turned by half a circle, so that both lean the same way
    // The corner (69.52, 84) becomes (36.48, 16); a mirrored wing would lean the other way.
    for (auto& corner : shape.Corners) corner = {wing.Width - corner.X, 100 - corner.Y};
  }
  return wing;
}

TextSprite Diamond(Color fill) {
  return {.Width = 70,
          .Shapes = {{{{35, 24}, {61, 50}, {35, 76}, {9, 50}}, fill, 10},
                     {{{35, 42}, {43, 50}, {35, 58}, {27, 50}}, White, 4}}};
}

const TextSprite* SpriteNamed(const QString& name) {
  // Built at the first call and not changed afterwards, so pointers into it stay valid. A
  // drawing's shapes are painted in order, so later ones cover earlier ones.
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
  auto found = sprites.find(name.toStdString());
  return found == sprites.end() ? nullptr : &found->second;
}

}  // namespace

// Gives the width for a height of 1: 0.52 for "right_arrow", which is 26 pixels at a height of 50.
// An unknown name is logged here and takes no room, while DrawSprite passes over it silently.
double SpriteProportion(const QString& name) {
  auto* sprite = SpriteNamed(name);
  if (!sprite) Log::Warning("A text names a drawing that does not exist: " + name.toStdString());
  return sprite ? sprite->Width / 100 : 0;
}

QImage DrawSprite(const QString& name, double height, std::optional<Color> tint) {
  auto* sprite = SpriteNamed(name);
  if (!sprite) return {};
  double unit = height / 100;
  // Rounded up so that no edge is cut off: "right_arrow" at height 33 needs 17.16 pixels and gets
  // 18.
  QImage drawn(std::max(1, static_cast<int>(std::ceil(sprite->Width * unit))),
               std::max(1, static_cast<int>(std::ceil(height))), QImage::Format_ARGB32_Premultiplied);
  drawn.fill(Qt::transparent);
  QPainter painter(&drawn);
  painter.setRenderHint(QPainter::Antialiasing);
  painter.scale(unit, unit);
  for (auto& shape : sprite->Shapes) {
    auto fill = shape.Fill;
    // Multiplying lets white parts take on the tint and keeps pale strokes paler than the rest:
    // alpha 0.6 under a tint of alpha 0.5 becomes 0.3.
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
      // The stroke reaches half of Rounding beyond the corners, so the tables must leave that much
      // room at the edges. Body and stroke become one path, since filling them in turn would show
      // their overlap in a half transparent colour.
      path = path.united(round.createStroke(path));
    }
    painter.fillPath(path, ToQt(fill));
  }
  return drawn;
}
