#pragma once

#include <QColor>
#include <QImage>
#include <QPointF>
#include <QRawFont>
#include <QString>
#include <optional>
#include <vector>

#include "engine/label.h"

constexpr Color Rgb(int rgb, double alpha = 1) {
  return {(rgb >> 16) / 255.0, (rgb >> 8 & 255) / 255.0, (rgb & 255) / 255.0, alpha};
}

/// The effect of this name; none when there is no such name.
TextEffect EffectNamed(const QString& name);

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
