/*
 * Paints a textured mesh through an image of its own. PaintMesh maps the corners to device pixels,
 * picks the sheet from SheetsOf that suits the size on screen, fills the triangles in mesh order
 * and lays the result on the painter.
 */
#include "standin/art/mesh_painter.h"

#include <algorithm>
#include <cmath>

#include "engine/qt/triangles.h"

namespace art {

Sheets SheetsOf(QImage picture) {
  Sheets sheets{std::move(picture)};
  for (int i = 0; i < 2; ++i)
    sheets.push_back(sheets.back()
                         .scaled(sheets.back().size() / 2, Qt::IgnoreAspectRatio, Qt::SmoothTransformation)
                         .convertToFormat(QImage::Format_ARGB32_Premultiplied));
  return sheets;
}

void PaintMesh(QPainter& p, const Mesh& mesh, const Sheets& picture) {
  if (mesh.Corners.empty()) return;
  const auto place = p.deviceTransform();
  std::vector<Triangles::Corner> corners;
  QRectF all;
  for (auto& corner : mesh.Corners) {
    const auto at = place.map(QPointF(corner.X, -corner.Y));
    corners.push_back({at.x(), at.y(), corner.U, corner.V});
    // A rectangle without any size would be ignored by Qt's union, hence the tiny one.
    all |= QRectF(at, QSizeF(1e-6, 1e-6));
  }
  const auto room = all.toAlignedRect() & QRect(0, 0, p.device()->width(), p.device()->height());
  if (room.isEmpty()) return;

  const auto &a = mesh.Corners[0], &b = mesh.Corners[1];
  const double texels = std::hypot(b.U - a.U, b.V - a.V),
               pixels = std::hypot(corners[1].x - corners[0].x, corners[1].y - corners[0].y);
  // Judged by the first edge alone: 400 texels on 100 pixels give 2.25, so sheet 2, a quarter of
  // the size. The half sheet starts at about 1.68 texels per pixel.
  const auto level = static_cast<std::size_t>(
      std::clamp(std::log2(texels / std::max(pixels, 1e-6)) + 0.25, 0.0, picture.size() - 1.0));
  const auto& sheet = picture[level];
  for (auto& corner : corners) {
    corner.x -= room.x(), corner.y -= room.y();
    // U and V count pixels of the full picture, so they shrink with the sheet.
    corner.u *= static_cast<double>(sheet.width()) / picture[0].width();
    corner.v *= static_cast<double>(sheet.height()) / picture[0].height();
  }

  QImage painted(room.size(), QImage::Format_ARGB32_Premultiplied);
  painted.fill(Qt::transparent);
  Triangles triangles(painted, sheet);
  for (std::size_t i = 0; i + 2 < mesh.Triangles.size(); i += 3)
    triangles.Fill({corners[mesh.Triangles[i]], corners[mesh.Triangles[i + 1]], corners[mesh.Triangles[i + 2]]},
                   [](QRgb& pixel, QRgb seen, int, int) { pixel = Triangles::Over(seen, pixel); });
  p.save();
  // The corners are already in device pixels; the painter's transform must not apply twice.
  p.resetTransform();
  p.drawImage(room.topLeft(), painted);
  p.restore();
}

}  // namespace art
