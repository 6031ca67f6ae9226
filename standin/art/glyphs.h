#pragma once

#include <QPainterPath>
#include <string_view>

namespace art {

/// A simple sign within a square from -50 to 50, readable at the size of a thumbnail: "flame", "book", "shield" ...
QPainterPath Glyph(std::string_view name);
/// The same, centred on a place and as large as asked.
QPainterPath Glyph(std::string_view name, QPointF center, double size);

}  // namespace art
