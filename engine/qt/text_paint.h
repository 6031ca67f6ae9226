#pragma once

#include <QColor>
#include <QImage>
#include <QPointF>
#include <QRawFont>
#include <QString>
#include <optional>
#include <vector>

#include "base/geometry.h"

constexpr Color Rgb(int rgb, double alpha = 1) {
  return {(rgb >> 16) / 255.0, (rgb >> 8 & 255) / 255.0, (rgb & 255) / 255.0, alpha};
}

/// What surrounds letters. Widths and distances are parts of their size.
struct TextEffect {
  Color Outline{0, 0, 0, 0};
  double Width{};
  Color Shadow{0, 0, 0, 0};
  double Blur{};
  Vec2 Offset{};  // of the shadow
  bool operator==(const TextEffect&) const = default;
};

/// By its name: black, white, blue, pink, orange, lightBlue or shadow. Any other name has none.
TextEffect EffectNamed(const QString& name);

/// How light a colour looks, from 0 to 1.
double Luminance(const QColor& color);
/// The colour of letters that a tag colours, between others. Where those are dark, all stand on something light, and a
/// bright colour is as dark there as it takes to be read.
QColor InkOf(const std::optional<Color>& tagged, const QColor& others);

/// A glyph at its place, in pixels.
struct PlacedGlyph {
  QRawFont face;
  quint32 index{};
  QPointF at;
  QColor color;
};

struct PlacedImage {
  QImage image;
  QPointF at;
};

/// Letters with their effect, as one picture. Letters of this size, in pixels, cast the shadow.
PlacedImage DrawLetters(const std::vector<PlacedGlyph>& letters, const TextEffect& effect, double size);

/// The width of a drawing as a part of its height.
double SpriteProportion(const QString& name);
/// A drawing of this height in pixels. A tint colours its white parts.
QImage DrawSprite(const QString& name, double height, std::optional<Color> tint);
