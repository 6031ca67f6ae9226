#pragma once

#include <QImage>
#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>

/// Paints triangles of a picture onto an image, for machines without a GPU. Both are premultiplied, 32 bits a pixel.
class Triangles {
 public:
  struct Corner {
    double x, y;  // pixels of the image
    double u, v;  // pixels of the picture
  };
  Triangles(QImage& image, const QImage& picture)
      : pixels(reinterpret_cast<QRgb*>(image.bits())),
        wide(image.width()),
        high(image.height()),
        texels(reinterpret_cast<const QRgb*>(picture.constBits())),
        row(picture.bytesPerLine() / 4),
        lastU((picture.width() - 1) * Parts),
        lastV((picture.height() - 1) * Parts) {}

  /// Two colours, all channels side by side: `share` from 0 to 256 is that of the second one.
  static QRgb Mixed(QRgb first, QRgb second, QRgb share) {
    constexpr QRgb Pair = 0xff00ff;
    QRgb even = ((first & Pair) * (256 - share) + (second & Pair) * share) >> 8 & Pair;
    QRgb odd = ((first >> 8 & Pair) * (256 - share) + (second >> 8 & Pair) * share) & ~Pair;
    return even | odd;
  }
  static QRgb Over(QRgb above, QRgb below) {
    auto covered = static_cast<QRgb>(qAlpha(above));
    return above + Mixed(0, below, 256 - covered - (covered >> 7));
  }

  /// Calls `paint(pixel, seen, x, y)` for each pixel whose middle lies inside, with what is seen of the picture there.
  /// Of two triangles that share an edge, one has the pixels on it. Authored files may hold any numbers.
  template <class Paint>
  void Fill(std::array<Corner, 3> t, const Paint& paint) const {
    const double area = (t[1].x - t[0].x) * (t[2].y - t[0].y) - (t[2].x - t[0].x) * (t[1].y - t[0].y);
    if (!(std::abs(area) > 1e-9) || !std::isfinite(area)) return;
    auto slope = [&](double Corner::* f) {
      const double one = t[1].*f - t[0].*f, two = t[2].*f - t[0].*f;
      return std::pair((one * (t[2].y - t[0].y) - two * (t[1].y - t[0].y)) / area,
                       (two * (t[1].x - t[0].x) - one * (t[2].x - t[0].x)) / area);
    };
    const auto [ux, uy] = slope(&Corner::u);
    const auto [vx, vy] = slope(&Corner::v);
    const auto nextU = InParts(ux), nextV = InParts(vx);
    const auto first = t[0];
    std::ranges::sort(t, {}, &Corner::y);
    for (int y = From(t[0].y, high), end = From(t[2].y, high); y < end; ++y) {
      const double middle = y + 0.5;
      auto along = [&](const Corner& a, const Corner& b) { return a.x + (b.x - a.x) * (middle - a.y) / (b.y - a.y); };
      const double one = along(t[0], t[2]), two = middle < t[1].y ? along(t[0], t[1]) : along(t[1], t[2]);
      const int left = From(std::min(one, two), wide), right = From(std::max(one, two), wide);
      const double dx = left + 0.5 - first.x, dy = middle - first.y;
      auto u = InParts(first.u + ux * dx + uy * dy - 0.5), v = InParts(first.v + vx * dx + vy * dy - 0.5);
      auto* line = pixels + static_cast<std::ptrdiff_t>(y) * wide;
      for (int x = left; x < right; ++x, u += nextU, v += nextV) {
        if (auto seen = At(u, v)) paint(line[x], seen, x, y);
      }
    }
  }

 private:
  static constexpr std::int64_t Parts = 65536;  // of a pixel of the picture

  static std::int64_t InParts(double place) {
    constexpr double Farthest = 1e6;
    return static_cast<std::int64_t>(std::min(std::max(-Farthest, place), Farthest) * Parts);
  }
  /// The first pixel whose middle is not before this place.
  static int From(double place, int most) {
    return static_cast<int>(std::min(std::max(0.0, std::ceil(place - 0.5)), static_cast<double>(most)));
  }

  QRgb At(std::int64_t u, std::int64_t v) const {
    u = std::clamp<std::int64_t>(u, 0, lastU), v = std::clamp<std::int64_t>(v, 0, lastV);
    const auto* above = texels + (v / Parts) * row + u / Parts;
    const auto* below = v < lastV ? above + row : above;
    const std::ptrdiff_t next = u < lastU;
    if (!(above[0] | above[next] | below[0] | below[next])) return 0;
    const auto right = static_cast<QRgb>(u >> 8 & 255), down = static_cast<QRgb>(v >> 8 & 255);
    return Mixed(Mixed(above[0], above[next], right), Mixed(below[0], below[next], right), down);
  }

  QRgb* pixels;
  int wide, high;
  const QRgb* texels;
  std::ptrdiff_t row;
  std::int64_t lastU, lastV;
};
