#pragma once

#include <QImage>
#include <QPainter>
#include <string_view>

namespace art {

/// A place of the world, or "memory/" with the id of a moment, at 1920 × 1080; drawn once for all pictures that show
/// it.
const QImage& SceneNamed(std::string_view id);

/// The part of a place around a point (in shares of its size) that fills the box. `soft` from 0 to 1 is how far out of
/// focus it lies.
void PaintScene(QPainter& p, std::string_view id, QRectF box, QPointF around = {0.5, 0.5}, double zoom = 1,
                double soft = 0);

}  // namespace art
