#include "standin/art/mesh_painter.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace art {

namespace {

struct Corner {
  double x, y, u, v;
};

/// Colours have their four channels side by side, premultiplied; a share is counted from 0 to 256.
std::uint32_t Mixed(std::uint32_t a, std::uint32_t b, std::uint32_t share) {
  constexpr std::uint32_t Even = 0x00ff00ff;
  const std::uint32_t low = ((a & Even) * (256 - share) + (b & Even) * share) >> 8,
                      high = ((a >> 8) & Even) * (256 - share) + ((b >> 8) & Even) * share;
  return (low & Even) | (high & ~Even);
}
std::uint32_t Over(std::uint32_t above, std::uint32_t below) {
  const std::uint32_t left = 255 - (above >> 24);
  return left == 255 ? below : left == 0 ? above : above + Mixed(0, below, left + 1);
}

using Pixels = const std::uint32_t*;

class Canvas {
 public:
  Canvas(QImage& image, const QImage& picture)
      : pixels(reinterpret_cast<std::uint32_t*>(image.bits())),
        width(image.width()),
        height(image.height()),
        texels(reinterpret_cast<Pixels>(picture.constBits())),
        wide(picture.width()),
        high(picture.height()) {}

  /// Each pixel whose middle lies inside; one that lies on an edge belongs to one of its two triangles.
  void Draw(std::array<Corner, 3> t) {
    const double area = (t[1].x - t[0].x) * (t[2].y - t[0].y) - (t[2].x - t[0].x) * (t[1].y - t[0].y);
    if (std::abs(area) < 1e-9) return;
    auto slope = [&](double Corner::* f) {
      const double one = t[1].*f - t[0].*f, two = t[2].*f - t[0].*f;
      return std::pair((one * (t[2].y - t[0].y) - two * (t[1].y - t[0].y)) / area,
                       (two * (t[1].x - t[0].x) - one * (t[2].x - t[0].x)) / area);
    };
    const auto [ux, uy] = slope(&Corner::u);
    const auto [vx, vy] = slope(&Corner::v);
    const auto first = t[0];
    std::ranges::sort(t, {}, &Corner::y);
    const int top = std::max(0, Pixel(t[0].y)), bottom = std::min(height, Pixel(t[2].y));
    for (int y = top; y < bottom; ++y) {
      const double middle = y + 0.5;
      auto along = [&](const Corner& a, const Corner& b) { return a.x + (b.x - a.x) * (middle - a.y) / (b.y - a.y); };
      const double one = along(t[0], t[2]), two = middle < t[1].y ? along(t[0], t[1]) : along(t[1], t[2]);
      const int left = std::max(0, Pixel(std::min(one, two))), right = std::min(width, Pixel(std::max(one, two)));
      const double dx = left + 0.5 - first.x, dy = middle - first.y;
      constexpr double Parts = 65536;  // of a pixel of the picture
      int u = static_cast<int>((first.u + ux * dx + uy * dy - 0.5) * Parts),
          v = static_cast<int>((first.v + vx * dx + vy * dy - 0.5) * Parts);
      const int nextU = static_cast<int>(ux * Parts), nextV = static_cast<int>(vx * Parts);
      auto* line = pixels + static_cast<std::ptrdiff_t>(y) * width;
      for (int x = left; x < right; ++x, u += nextU, v += nextV) line[x] = Over(At(u, v), line[x]);
    }
  }

 private:
  /// The first one whose middle is not before this place.
  static int Pixel(double place) { return static_cast<int>(std::ceil(place - 0.5)); }

  std::uint32_t At(int u, int v) const {
    const int column = std::clamp(u >> 16, 0, wide - 2), row = std::clamp(v >> 16, 0, high - 2);
    const auto* above = texels + static_cast<std::ptrdiff_t>(row) * wide + column;
    const auto* below = above + wide;
    if (!(above[0] | above[1] | below[0] | below[1])) return 0;
    const auto right = static_cast<std::uint32_t>(u >> 8 & 255), down = static_cast<std::uint32_t>(v >> 8 & 255);
    return Mixed(Mixed(above[0], above[1], right), Mixed(below[0], below[1], right), down);
  }

  std::uint32_t* pixels;
  int width, height;
  Pixels texels;
  int wide, high;
};

}  // namespace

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
  std::vector<Corner> corners;
  QRectF all;
  for (auto& corner : mesh.Corners) {
    const auto at = place.map(QPointF(corner.X, -corner.Y));
    corners.push_back({at.x(), at.y(), corner.U, corner.V});
    all |= QRectF(at, QSizeF(1e-6, 1e-6));
  }
  const auto room = all.toAlignedRect() & QRect(0, 0, p.device()->width(), p.device()->height());
  if (room.isEmpty()) return;

  const auto &a = mesh.Corners[0], &b = mesh.Corners[1];
  const double texels = std::hypot(b.U - a.U, b.V - a.V),
               pixels = std::hypot(corners[1].x - corners[0].x, corners[1].y - corners[0].y);
  const auto level = static_cast<std::size_t>(
      std::clamp(std::log2(texels / std::max(pixels, 1e-6)) + 0.25, 0.0, picture.size() - 1.0));
  const auto& sheet = picture[level];
  for (auto& corner : corners) {
    corner.x -= room.x(), corner.y -= room.y();
    corner.u *= static_cast<double>(sheet.width()) / picture[0].width();
    corner.v *= static_cast<double>(sheet.height()) / picture[0].height();
  }

  QImage painted(room.size(), QImage::Format_ARGB32_Premultiplied);
  painted.fill(Qt::transparent);
  Canvas canvas(painted, sheet);
  for (std::size_t i = 0; i + 2 < mesh.Triangles.size(); i += 3)
    canvas.Draw({corners[mesh.Triangles[i]], corners[mesh.Triangles[i + 1]], corners[mesh.Triangles[i + 2]]});
  p.save();
  p.resetTransform();
  p.drawImage(room.topLeft(), painted);
  p.restore();
}

}  // namespace art
