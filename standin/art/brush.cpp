/*
 * Turns dots and numbers into paths, mixes colours, and paints with fills, outlines, blurs, glows
 * and letters. Curved shapes go through Run and cornered ones through RoundCorners; the resulting
 * paths are then handed to painting functions such as Fill, Rim, Body or Soft. Soft works in
 * pixels of the device, the others in the units of the painter. Nothing is remembered between
 * calls, and Chance depends on its arguments alone. Since y grows downwards, angles that begin at
 * -Pi / 2 begin at the top.
 */
#include "standin/art/brush.h"

#include <QFont>
#include <QImage>
#include <QTransform>
#include <algorithm>
#include <cmath>
#include <cstdint>
#include <numbers>

namespace art {

namespace {

constexpr double Pi = std::numbers::pi;

QPointF Spot(const Dot& dot) { return {dot.x, dot.y}; }

/// Catmull-Rom through the dots, as cubic curves.
void Run(QPainterPath& path, const std::vector<Dot>& dots, bool closed) {
  // The path must already stand on the first dot, and there must be at least one.
  const int count = static_cast<int>(dots.size());
  // A closed line wraps around, so -1 is the last dot. An open one repeats its end dots as their
  // own neighbours.
  auto dot = [&](int i) { return closed ? dots[(i + count) % count] : dots[std::clamp(i, 0, count - 1)]; };
  // Handles are cut where neighbours lie close, or the line would make loops there.
  auto handle = [&](int at, int towards) {
    // The dot before is the mirror image of the one ahead, so one function serves both directions:
    // at 3 towards 4 it takes 2, and at 3 towards 2 it takes 4.
    const auto here = dot(at), next = dot(towards), before = dot(2 * at - towards);
    // With its handle on the dot itself the curve may turn abruptly, and two sharp neighbours are
    // joined by a straight line.
    if (here.sharp) return Spot(here);
    const auto along = (Spot(next) - Spot(before)) / 6;
    // With neighbours at -300 and 12 around a dot at 0, the handle would be 52 long, far past the
    // near one; this cuts it to 5.
    const auto reach = std::hypot(next.x - here.x, next.y - here.y) / 2.4;
    const auto length = std::hypot(along.x(), along.y());
    return Spot(here) + (length > reach ? along * (reach / length) : along);
  };
  for (int i = 0; i < (closed ? count : count - 1); ++i)
    path.cubicTo(handle(i, i + 1), handle(i + 1, i), Spot(dot(i + 1)));
}

/// Corners of a polygon, each cut round by a share of its sides.
QPainterPath RoundCorners(const std::vector<QPointF>& corners, double roundness) {
  QPainterPath path;
  const auto count = corners.size();
  for (std::size_t i = 0; i < count; ++i) {
    const auto here = corners[i], before = corners[(i + count - 1) % count], next = corners[(i + 1) % count];
    // Shares above 0.5 would make the cuts of two neighbouring corners overlap on their common
    // side. At 0.25 a side of 100 is left 25 before the corner.
    const auto in = here + (before - here) * roundness, out = here + (next - here) * roundness;
    i == 0 ? path.moveTo(in) : path.lineTo(in);
    path.quadTo(here, out);
  }
  path.closeSubpath();
  return path;
}

/// Three passes of a moving average come close to a true blur.
void Blur(QImage& mask, int radius) {
  if (radius < 1) return;
  // A copy of the line, because the pass writes over the pixels that later sums still need.
  std::vector<uchar> line;
  auto pass = [&](uchar* first, int count, qsizetype step) {
    line.resize(count);
    for (int i = 0; i < count; ++i) line[i] = first[i * step];
    int sum = 0;
    // Starts early to fill the window before the first pixel is written. With radius 2 the sum at
    // pixel 0 holds pixels 0 to 2 but is divided by 5: what lies outside counts as clear.
    for (int i = -radius; i < count + radius; ++i) {
      if (i + radius < count && i + radius >= 0) sum += line[i + radius];
      if (i - radius - 1 >= 0 && i - radius - 1 < count) sum -= line[i - radius - 1];
      if (i >= 0 && i < count) first[i * step] = static_cast<uchar>(sum / (2 * radius + 1));
    }
  };
  for (int round = 0; round < 3; ++round) {
    for (int y = 0; y < mask.height(); ++y) pass(mask.scanLine(y), mask.width(), 1);
    // Columns step by bytesPerLine, not by the width, since rows may be padded.
    for (int x = 0; x < mask.width(); ++x) pass(mask.bits() + x, mask.height(), mask.bytesPerLine());
  }
}

}  // namespace

QColor Mix(QColor from, QColor to, double share) {
  auto part = [share](float a, float b) { return static_cast<float>(a + (b - a) * share); };
  return QColor::fromRgbF(part(from.redF(), to.redF()), part(from.greenF(), to.greenF()),
                          part(from.blueF(), to.blueF()), part(from.alphaF(), to.alphaF()));
}

QColor Lit(QColor color, double amount) {
  return Mix(color, QColor::fromRgbF(1, 0.985f, 0.93f, color.alphaF()), amount);
}

// Green loses most and blue least, so shade turns towards violet. White shaded by 0.4 becomes
// 0.84, 0.812, 0.88. The opacity stays.
QColor Shaded(QColor color, double amount) {
  const auto cool =
      QColor::fromRgbF(color.redF() * 0.60f, color.greenF() * 0.53f, color.blueF() * 0.70f, color.alphaF());
  return Mix(color, cool, amount);
}

QColor Bright(QColor color, double amount) {
  float hue, saturation, lightness, alpha;
  color.getHslF(&hue, &saturation, &lightness, &alpha);
  // Goes a share of the way to full lightness: 0.6 by 0.5 gives 0.8. Greys report a hue of -1,
  // which is lifted to 0; with no saturation it makes no difference.
  return QColor::fromHslF(std::max(hue, 0.0f), saturation, lightness + (1 - lightness) * static_cast<float>(amount),
                          alpha);
}

// Replaces the opacity instead of multiplying it, which is why Glow and Sparkle multiply by the
// old one themselves.
QColor Clear(QColor color, double opacity) {
  color.setAlphaF(static_cast<float>(opacity));
  return color;
}

QColor Outline(QColor color) { return Shaded(Shaded(color, 0.75), 0.35); }

QPainterPath Line(const std::vector<Dot>& dots) {
  QPainterPath path(Spot(dots.front()));
  Run(path, dots, false);
  return path;
}

QPainterPath Shape(const std::vector<Dot>& dots) {
  QPainterPath path(Spot(dots.front()));
  Run(path, dots, true);
  path.closeSubpath();
  return path;
}

// Expects the right half in order from one end of the middle line to the other. The copies are
// added backwards to close the round, and dots with x = 0 aren't doubled: five dots, two of them
// on the middle line, become eight.
QPainterPath Even(std::vector<Dot> right) {
  for (int i = static_cast<int>(right.size()) - 1; i >= 0; --i)
    if (right[i].x != 0) right.push_back({-right[i].x, right[i].y, right[i].sharp});
  return Shape(right);
}

QPainterPath Stroke(const std::vector<Dot>& dots, double width, double thinStart, double thinEnd) {
  const auto line = Line(dots);
  // About one step for 4 units: a length of 230 gets 57. The limits keep short strokes round and
  // long ones cheap.
  const int steps = std::clamp(static_cast<int>(line.length() / 4), 8, 60);
  std::vector<QPointF> left, right;
  for (int i = 0; i <= steps; ++i) {
    const double at = static_cast<double>(i) / steps;
    const double rise = thinStart > 0 ? std::min(1.0, at / thinStart) : 1;
    const double fall = thinEnd > 0 ? std::min(1.0, (1 - at) / thinEnd) : 1;
    // The ends thin out along a sine. A stroke 20 wide with a thin start of 0.5 has, a quarter of
    // the way along, half its width at 14.1 / 2, about 7.1. A share of 0 leaves that end blunt.
    const double half = width / 2 * std::sin(rise * Pi / 2) * std::sin(fall * Pi / 2);
    const double angle = line.angleAtPercent(at) * Pi / 180;
    // Qt counts this angle counterclockwise as seen on the screen, hence both minus signs: a line
    // to the right has angle 0 and its left side above it.
    const QPointF across(-std::sin(angle) * half, -std::cos(angle) * half), here = line.pointAtPercent(at);
    left.push_back(here + across);
    right.push_back(here - across);
  }
  QPainterPath path(left.front());
  for (auto& point : left) path.lineTo(point);
  for (auto point = right.rbegin(); point != right.rend(); ++point) path.lineTo(*point);
  path.closeSubpath();
  // In tight bends the sides cross each other, and the odd-even rule would leave holes there.
  path.setFillRule(Qt::WindingFill);
  return path;
}

QPainterPath Mirrored(const QPainterPath& path) { return QTransform::fromScale(-1, 1).map(path); }

QPainterPath Rounded(QRectF box, double radius) {
  QPainterPath path;
  path.addRoundedRect(box, radius, radius);
  return path;
}

QPainterPath Circle(QPointF center, double radius) { return Oval(center, radius, radius); }

QPainterPath Oval(QPointF center, double rx, double ry) {
  QPainterPath path;
  path.addEllipse(center, rx, ry);
  return path;
}

QPainterPath Star(QPointF center, double radius, int points, double inner, double roundness) {
  std::vector<QPointF> corners;
  for (int i = 0; i < points * 2; ++i) {
    const double reach = i % 2 ? radius * inner : radius, angle = Pi * i / points - Pi / 2;
    corners.push_back(center + QPointF(std::cos(angle), std::sin(angle)) * reach);
  }
  return RoundCorners(corners, roundness);
}

// The first corner points up before the turn, which is in degrees and clockwise. A hexagon turned
// by 30 has a flat top.
QPainterPath Polygon(QPointF center, double radius, int corners, double roundness, double turn) {
  std::vector<QPointF> places;
  for (int i = 0; i < corners; ++i) {
    const double angle = 2 * Pi * i / corners - Pi / 2 + turn * Pi / 180;
    places.push_back(center + QPointF(std::cos(angle), std::sin(angle)) * radius);
  }
  return RoundCorners(places, roundness);
}

QPainterPath Heart(QPointF center, double size) {
  const double s = size / 2;
  QPainterPath path;
  path.moveTo(0, s * 0.95);
  path.cubicTo(-s * 1.5, -s * 0.05, -s * 0.95, -s * 1.15, 0, -s * 0.42);
  path.cubicTo(s * 0.95, -s * 1.15, s * 1.5, -s * 0.05, 0, s * 0.95);
  return path.translated(center);
}

QPainterPath Cog(QPointF center, double radius, int teeth, double hole) {
  std::vector<QPointF> corners;
  for (int i = 0; i < teeth; ++i)
    for (auto [share, reach] : {std::pair{-0.29, 0.8}, {-0.19, 1.0}, {0.19, 1.0}, {0.29, 0.8}}) {
      // Each tooth has four corners, at shares of its own angle. With 8 teeth that is 45 degrees,
      // so a tooth is about 26 wide at its foot and 17 at its top.
      const double angle = 2 * Pi * (i + share) / teeth - Pi / 2;
      corners.push_back(center + QPointF(std::cos(angle), std::sin(angle)) * radius * reach);
    }
  auto path = RoundCorners(corners, 0.18);
  // Stays open because of the path's default odd-even rule; a winding fill could close it.
  path.addEllipse(center, hole, hole);
  return path;
}

void Fill(QPainter& p, const QPainterPath& shape, const QBrush& brush) { p.fillPath(shape, brush); }

void Rim(QPainter& p, const QPainterPath& shape, QColor color, double width) {
  // The pen runs along the middle of the outline, so half of the width lies inside the shape.
  p.strokePath(shape, QPen(color, width, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
}

QLinearGradient Down(QRectF box, QColor top, QColor bottom) {
  return Across(box.topLeft(), box.bottomLeft(), {{0, top}, {1, bottom}});
}

QLinearGradient Across(QPointF from, QPointF to, std::initializer_list<std::pair<double, QColor>> stops) {
  QLinearGradient gradient(from, to);
  for (auto& [at, color] : stops) gradient.setColorAt(at, color);
  return gradient;
}

void Body(QPainter& p, const QPainterPath& shape, QColor color, double line) {
  const auto box = shape.boundingRect();
  Fill(p, shape,
       Across(box.topLeft(), QPointF(box.left() + box.width() * 0.25, box.bottom()),
              {{0, Lit(color, 0.28)}, {0.45, color}, {1, Shaded(color, 0.28)}}));
  if (line > 0) Rim(p, shape, Outline(color), line);
}

void Soft(QPainter& p, const QPainterPath& shape, QColor color, double blur) {
  const auto& transform = p.transform();
  // A mean of both directions: the scale of 1 by 0.42 in Piece::Circle counts as about 0.65.
  const double scale = std::sqrt(std::abs(transform.determinant()));
  const double reach = blur * scale;
  // A blurred picture has no fine detail: it is made small and drawn large.
  const double shrink = std::clamp(reach / 4, 1.0, 16.0);
  // Wider than the device, since a shape just outside can still blur into view.
  const auto device = QRectF(0, 0, p.device()->width(), p.device()->height()).adjusted(-reach, -reach, reach, reach);
  // Three passes of half the reach spread by 1.5 times the reach, so twice is enough room.
  const auto box =
      (transform.mapRect(shape.boundingRect()).adjusted(-2 * reach, -2 * reach, 2 * reach, 2 * reach)) & device;
  if (box.isEmpty()) return;

  QImage mask(static_cast<int>(box.width() / shrink) + 2, static_cast<int>(box.height() / shrink) + 2,
              QImage::Format_Alpha8);
  mask.fill(0);
  {
    QPainter q(&mask);
    q.setRenderHint(QPainter::Antialiasing);
    q.scale(1 / shrink, 1 / shrink);
    q.translate(-box.topLeft());
    // The order matters: first the painter's own transform, then the move to the corner of the
    // box, then the shrinking.
    q.setTransform(transform * q.transform());
    q.fillPath(shape, Qt::black);
  }
  // A reach of 10 shrinks by 2.5 and gets radius 2. From 4 to 64 the radius remains 2, so larger
  // blurs need no wider window. Below 1 it rounds to 0 and Blur does nothing.
  Blur(mask, static_cast<int>(std::lround(reach / shrink / 2)));

  QImage tinted(mask.size(), QImage::Format_ARGB32_Premultiplied);
  tinted.fill(color);
  {
    QPainter q(&tinted);
    // Keeps the flat colour only as far as the mask is opaque, so the colour's own opacity still
    // counts.
    q.setCompositionMode(QPainter::CompositionMode_DestinationIn);
    q.drawImage(0, 0, mask);
  }
  p.save();
  // The box is already in pixels of the device. A clip set earlier, as by Inside, stays in force.
  p.resetTransform();
  p.setRenderHint(QPainter::SmoothPixmapTransform);
  // Uses the size of the mask, not of the box, because the mask was rounded and given spare
  // pixels; otherwise the picture would be squeezed.
  p.drawImage(QRectF(box.topLeft(), QSizeF(tinted.width() * shrink, tinted.height() * shrink)), tinted);
  p.restore();
}

void Glow(QPainter& p, QPointF center, double radius, QColor color) {
  QRadialGradient light(center, radius);
  // The stops follow the square of the distance left: halfway out a quarter of the opacity
  // remains, and at the rim none, so no edge shows.
  for (double at : {0.0, 0.15, 0.3, 0.5, 0.7, 0.85, 1.0})
    light.setColorAt(at, Clear(color, color.alphaF() * std::pow(1 - at, 2)));
  Fill(p, Circle(center, radius), light);
}

void Burst(QPainter& p, QPointF center, double reach, int rays, double wide, QColor color) {
  for (int i = 0; i < rays; ++i) {
    QPainterPath ray(center);
    for (double off : {-wide / 2, wide / 2})
      ray.lineTo(center + QTransform().rotate(360.0 * i / rays + off).map(QPointF(0, -reach)));
    Fill(p, ray, color);
  }
}

void Sparkle(QPainter& p, QPointF center, double size, QColor color) {
  Glow(p, center, size * 0.9, Clear(color, color.alphaF() * 0.55));
  QPainterPath path(center + QPointF(0, -size));
  // The centre serves as the control point of all four curves, which pulls the sides in and leaves
  // thin tips.
  for (auto tip : {QPointF(size * 0.7, 0), QPointF(0, size), QPointF(-size * 0.7, 0), QPointF(0, -size)})
    path.quadTo(center, center + tip);
  Fill(p, path, color);
}

void Inside(QPainter& p, const QPainterPath& shape, const std::function<void()>& paint) {
  p.save();
  // Narrows a clip that is already set, so calls can be nested.
  p.setClipPath(shape, Qt::IntersectClip);
  paint();
  p.restore();
}

// The order of the three steps puts the origin of paint on the place, then turns and scales around
// it. Whatever paint changes in the painter is undone afterwards.
void At(QPainter& p, QPointF place, double turn, double scale, const std::function<void()>& paint) {
  p.save();
  p.translate(place);
  p.rotate(turn);
  p.scale(scale, scale);
  paint();
  p.restore();
}

QPainterPath Letters(const QString& text, double size, bool bold, double spacing) {
  QFont font("Noto Sans CJK JP");
  // Outlines are taken at one size and scaled later, so the spacing is a share of the letter size:
  // 0.2 at size 46 adds 9.2.
  font.setPixelSize(100);
  font.setBold(bold);
  font.setLetterSpacing(QFont::AbsoluteSpacing, spacing * 100);
  font.setHintingPreference(QFont::PreferNoHinting);
  QPainterPath path;
  path.addText(0, 0, font, text);
  return QTransform::fromScale(size / 100, size / 100).map(path);
}

void Write(QPainter& p, QPointF center, const QString& text, const Lettering& look, double room) {
  const auto letters = Letters(text, look.size, look.bold, look.spacing);
  const auto width = letters.boundingRect().width();
  // Only ever shrinks: 400 wide in a room of 300 gives 0.75. A room of 0 or less sets no limit.
  const double scale = room > 0 && width > room ? room / width : 1;
  At(p, center, 0, scale, [&] {
    // Centred on the height of capitals and kanji, so that lines of different letters stand level.
    p.translate(-letters.boundingRect().center().x(), look.size * 0.37);
    // Drawn first and twice as wide, since the fill then covers the inner half and edgeWidth
    // remains visible outside.
    if (look.edgeWidth > 0) Rim(p, letters, look.edge, look.edgeWidth * 2);
    Fill(p, letters, look.color);
  });
}

// The same seed and index give the same number on each call, from 0 up to but not including 1, so
// pictures can be drawn again unchanged. Callers use a seed of their own for each property, so
// that size and angle don't vary in step. The last line keeps 53 bits, as many as a double holds
// exactly.
double Chance(int seed, int index) {
  auto mix =
      static_cast<std::uint64_t>(seed) * 0x9e3779b97f4a7c15u + static_cast<std::uint64_t>(index) * 0xbf58476d1ce4e5b9u;
  mix = (mix ^ (mix >> 30)) * 0xbf58476d1ce4e5b9u;
  mix = (mix ^ (mix >> 27)) * 0x94d049bb133111ebu;
  return static_cast<double>((mix ^ (mix >> 31)) >> 11) / 9007199254740992.0;
}

}  // namespace art
