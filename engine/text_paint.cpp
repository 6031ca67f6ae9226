/*
 * Draws placed glyphs, with an optional outline and shadow, into one picture, and picks the
 * colours that text is written in. DrawLetters asks MaskOf for an alpha mask of each glyph, joins
 * the masks into one shape with Join, and lets Fill colour that shape, from the shadow up to the
 * letters. Masks live in a hash shared by all calls. Masks and the working shape are Format_Alpha8
 * and the finished picture is premultiplied ARGB; EachRow and its callers depend on these formats.
 */
#include "engine/qt/text_paint.h"

#include <QHash>
#include <QPainter>
#include <QPainterPath>
#include <algorithm>
#include <array>
#include <cmath>
#include <iterator>
#include <string_view>
#include <utility>

#include <private/qrawfont_p.h>

#include "engine/qt/element_body.h"
#include "engine/qt/picture_node.h"

namespace {

constexpr TextEffect Outlined(int rgb) { return {.Outline = Rgb(rgb), .Width = 0.085}; }

constexpr std::pair<std::string_view, TextEffect> Effects[] = {
    {"black", Outlined(0x2b3033)},
    {"white", Outlined(0xffffff)},
    {"blue", Outlined(0x0078d2)},
    {"pink", Outlined(0xe8327d)},
    {"orange", Outlined(0xf0640f)},
    {"lightBlue", Outlined(0x34b5e8)},
    {"shadow", {.Shadow = Rgb(0x1a2a3a, 0.55), .Blur = 0.12, .Offset = {0, -0.05}}},
};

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
  // The returned reference points into this hash, and a later call may insert or clear, so a
  // caller must take what it needs before it asks for another mask.
  static QHash<MaskKey, Mask> masks;
  // A letter at x = 12.6 gives floor(0.6 * 4) = 2, so its glyph is drawn 2 / 4 of a pixel to the
  // right; DrawLetters then puts the mask at the whole pixel 12.
  double fraction = std::floor((letter.at.x() - std::floor(letter.at.x())) * Fractions);
  // Radii are told apart in eighths of a pixel: 2.0 and 2.04 both become 16 and share the mask of
  // whichever came first.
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
    // Half of a stroke falls inside the glyph's edge, so the pen must be twice as wide as the
    // radius to reach that far outwards.
    painter.setPen(QPen(Qt::white, 2 * radius, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
  } else {
    painter.setPen(Qt::NoPen);
  }
  painter.drawPath(path);
  painter.end();
  return *masks.insert(key, {letter.face, drawn.convertToFormat(QImage::Format_Alpha8), bounds.topLeft()});
}

/// Calls back with each row that two pictures share: the shape's pixels, the target's, and their number.
void EachRow(const QImage& shape, QImage& to, QPoint at, auto&& visit) {
  // The shape's corner may lie outside the target: with at.x() = -2 and a shape 5 wide, a row
  // starts at the shape's pixel 2 and has 3 pixels. Without an overlap the rectangle is empty and
  // nothing is visited. The shape needs one byte to a pixel, since its columns are counted as
  // bytes.
  auto shared = QRect(at, shape.size()) & to.rect();
  int bytes = to.depth() / 8;
  for (int y = shared.top(); y <= shared.bottom(); ++y) {
    visit(shape.constScanLine(y - at.y()) + shared.left() - at.x(), to.scanLine(y) + shared.left() * bytes,
          shared.width());
  }
}

// Keeps the stronger of two coverages instead of adding them, so letters that overlap merge into
// one shape: 128 on 128 stays 128.
void Join(QImage& to, const QImage& shape, QPoint at) {
  EachRow(shape, to, at, [](const uchar* from, uchar* line, int count) {
    for (int x = 0; x < count; ++x) line[x] = std::max(line[x], from[x]);
  });
}

/// Lays a colour over a picture wherever a shape is.
void Fill(QImage& to, const QImage& shape, QPoint at, const QColor& color) {
  // One premultiplied shade for each coverage: a colour of alpha 140 under coverage 128 gets 128 *
  // 140 / 255 = 70.
  std::array<QRgb, 256> shades;
  auto rgba = color.rgba();
  for (int alpha = 0; alpha < 256; ++alpha) {
    shades[alpha] = qPremultiply((rgba & RGB_MASK) | static_cast<QRgb>(alpha * qAlpha(rgba) / 255) << 24);
  }
  EachRow(shape, to, at, [&](const uchar* from, uchar* bytes, int count) {
    auto* line = reinterpret_cast<QRgb*>(bytes);
    for (int x = 0; x < count; ++x) {
      QRgb shade = shades[from[x]], below = line[x];
      unsigned rest = 255 - qAlpha(shade);
      // Lays shade over ground, one channel at a time. In premultiplied pixels no channel exceeds
      // its alpha, so the sum stays within 255 and cannot carry into the next channel.
      auto mix = [&](int shift) { return ((shade >> shift & 255) + (below >> shift & 255) * rest / 255) << shift; };
      line[x] = below == 0 ? shade : mix(0) | mix(8) | mix(16) | mix(24);
    }
  });
}

}  // namespace

// A name that is not in the table gives a default TextEffect, not an error.
TextEffect EffectNamed(const QString& name) {
  auto found = std::ranges::find(Effects, name.toStdString(), &std::pair<std::string_view, TextEffect>::first);
  return found == std::end(Effects) ? TextEffect() : found->second;
}

// Relative luminance, from 0 for black to 1 for white. The sRGB curve is undone first, since the
// weights hold for linear light only.
double Luminance(const QColor& color) {
  auto linear = [](double part) { return part <= 0.04045 ? part / 12.92 : std::pow((part + 0.055) / 1.055, 2.4); };
  return 0.2126 * linear(color.redF()) + 0.7152 * linear(color.greenF()) + 0.0722 * linear(color.blueF());
}

// A tagged colour is dimmed only if it is brighter than Readable, not nearly white, and the other
// text is dark. Its alpha is kept.
QColor InkOf(const std::optional<Color>& tagged, const QColor& others) {
  constexpr double Dark = 0.25, Readable = 0.14, Gamma = 2.2;
  if (!tagged) return others;
  auto color = ToQt(*tagged);
  double light = Luminance(color);
  bool isWhite = light > 0.95;  // chosen for a dark ground
  if (light <= Readable || isWhite || Luminance(others) > Dark) return color;
  // Brings a ratio of light to the scale of stored channels: from 0.56 down to 0.14 is a quarter,
  // and 0.25 ^ (1 / 2.2) is about 0.53. One factor for all three channels keeps the hue.
  auto part = static_cast<float>(std::pow(Readable / light, 1 / Gamma));
  return QColor::fromRgbF(color.redF() * part, color.greenF() * part, color.blueF() * part, color.alphaF());
}

PlacedImage DrawLetters(const std::vector<PlacedGlyph>& letters, const TextEffect& effect, double size) {
  struct Placed {
    QImage shape;
    QPoint at;
  };
  // fills gets one entry for each letter, in order, because the last loop finds them by the
  // letter's index.
  std::vector<Placed> fills, outlines;
  QRect bounds;
  bool hasShadow = effect.Shadow.A > 0, hasOutline = effect.Outline.A > 0;
  for (auto& letter : letters) {
    QPoint at(static_cast<int>(std::floor(letter.at.x())), static_cast<int>(std::lround(letter.at.y())));
    auto place = [&](std::vector<Placed>& to, double radius) {
      auto& mask = MaskOf(letter, radius);
      to.push_back({mask.alpha, at + mask.at});
      bounds |= QRect(to.back().at, mask.alpha.size());
    };
    place(fills, 0);
    if (hasOutline) place(outlines, effect.Width * letter.face.pixelSize());
  }
  // At size 40 the "shadow" effect gives a blur of 2.4, rounded to 2, and an offset of 2 pixels
  // down, as effects count upwards and pictures downwards. The margin becomes 3 * 2 + 2 = 8.
  int blur = static_cast<int>(std::lround(effect.Blur * size / 2));
  QPoint offset(static_cast<int>(std::lround(effect.Offset.X * size)),
                static_cast<int>(std::lround(-effect.Offset.Y * size)));
  if (hasShadow) {
    int margin = 3 * blur + std::max(std::abs(offset.x()), std::abs(offset.y()));
    bounds.adjust(-margin, -margin, margin, margin);
  }
  if (bounds.isEmpty()) return {};

  QImage drawn(bounds.size(), QImage::Format_ARGB32_Premultiplied), shape(bounds.size(), QImage::Format_Alpha8);
  drawn.fill(0);
  shape.fill(0);
  if (hasShadow || hasOutline) {
    // All outlines go down before the first fill; drawn letter by letter, an outline would cover
    // part of its neighbour.
    for (auto& [mask, at] : hasOutline ? outlines : fills) Join(shape, mask, at - bounds.topLeft());
    if (hasShadow) {
      // A copy is blurred, since the outline still needs the sharp shape.
      auto soft = shape;
      if (blur > 0) Blur(soft, blur);
      Fill(drawn, soft, offset, ToQt(effect.Shadow));
    }
    if (hasOutline) Fill(drawn, shape, {}, ToQt(effect.Outline));
    shape.fill(0);
  }
  for (std::size_t i = 0; i < letters.size(); ++i) {
    Join(shape, fills[i].shape, fills[i].at - bounds.topLeft());
    // Neighbours of one colour are gathered and filled together: colours A, A, B give one fill
    // after the second letter and one after the third.
    if (i + 1 < letters.size() && letters[i + 1].color == letters[i].color) continue;
    Fill(drawn, shape, {}, letters[i].color);
    if (i + 1 < letters.size()) shape.fill(0);
  }
  return {drawn, bounds.topLeft()};
}
