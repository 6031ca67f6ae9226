#pragma once

#include <QImage>
#include <QPointF>
#include <QRawFont>
#include <QString>
#include <optional>
#include <vector>

#include "engine/label.h"

/// The effect of this name; none when there is no such name.
TextEffect EffectNamed(const QString& name);

/// A glyph at its place, in pixels.
struct PlacedGlyph {
  QRawFont face;
  quint32 index{};
  QPointF at;
};

struct PlacedImage {
  QImage image;
  QPointF at;
};

/// Outline and shadow of letters, as one picture to put under them. Letters of this size, in pixels, cast the shadow.
PlacedImage DrawEffect(const std::vector<PlacedGlyph>& letters, const TextEffect& effect, double size);

/// The width of a drawing as a part of its height.
double SpriteProportion(const QString& name);
/// A drawing of this height in pixels. A tint colours its white parts.
QImage DrawSprite(const QString& name, double height, std::optional<Color> tint);
