/*
 * Turns a decoded film frame into an RGB picture on the processor. Frames in two common layouts
 * are mapped into memory and handled row by row: the coarse tints are spread over the pixels of a
 * row, then mixed with the brightness of each. The loops work in whole numbers, with factors
 * worked out once for a frame. Other layouts, and frames that can't be mapped, go through Qt's own
 * conversion.
 */
#include "engine/qt/film_frame.h"

#include <QVideoFrame>
#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

namespace {

/// What makes colours of how bright a pixel is, and how much bluer and redder than grey: in parts of `One`.
struct Mixture {
  // `Spread` adds tints with weights that sum to 16, and `tint` divides its factors by the same
  // 16, so the two cancel. Change them together.
  static constexpr int Bits = 16, One = 1 << Bits, TintParts = 16;  // tints are told in finer steps
  int Black, Bright, RedByRed, GreenByRed, GreenByBlue, BlueByBlue;

  explicit Mixture(const QVideoFrameFormat& format) {
    constexpr int Standard = 576;  // lines; who says nothing and has more is one of the newer kind
    auto space = format.colorSpace();
    bool isOld = space == QVideoFrameFormat::ColorSpace_BT601 ||
                 (space == QVideoFrameFormat::ColorSpace_Undefined && format.frameHeight() <= Standard);
    bool isWhole = format.colorRange() == QVideoFrameFormat::ColorRange_Full;
    double red = isOld ? 0.299 : 0.2126, blue = isOld ? 0.114 : 0.0722, green = 1 - red - blue;
    auto part = [](double value) { return static_cast<int>(std::lround(value * One)); };
    auto tint = [&](double value) { return part(value * (isWhole ? 1 : 255 / 224.0) / TintParts); };
    Black = isWhole ? 0 : 16;
    // In the narrow range 255 / 219 becomes 76309 parts: luma 16 gives 0, and 235 gives 219 *
    // 76309, which ends as 255.
    Bright = part(isWhole ? 1 : 255 / 219.0);
    RedByRed = tint(2 * (1 - red));
    GreenByRed = tint(-2 * (1 - red) * red / green);
    GreenByBlue = tint(-2 * (1 - blue) * blue / green);
    BlueByBlue = tint(2 * (1 - blue));
  }

  QRgb Mix(int luma, int bluer, int redder) const {
    // The half makes the shift in `whole` round to the nearest. Strong tints can carry a sum past
    // either end, hence the clamp.
    int grey = (luma - Black) * Bright + One / 2;
    auto whole = [](int parts) { return std::clamp(parts >> Bits, 0, 255); };
    return qRgb(whole(grey + redder * RedByRed), whole(grey + redder * GreenByRed + bluer * GreenByBlue),
                whole(grey + bluer * BlueByBlue));
  }
};

/// For each four pixels a film tells one tint. Between them it changes evenly.
void Spread(const uchar* near, const uchar* far, int step, std::vector<int>& line) {
  constexpr int Grey = 128 * Mixture::TintParts;
  auto count = static_cast<int>(line.size()) / 2;
  auto told = [&](int i) { return 3 * near[i * step] + far[i * step]; };
  auto* tint = line.data();
  // At both ends the tint stands in for its missing neighbour, so nothing outside the row is read.
  for (int i = 0, before = told(0), now = before; i < count; ++i) {
    int next = i + 1 < count ? told(i + 1) : now;
    *tint++ = 3 * now + before - Grey;
    *tint++ = 3 * now + next - Grey;
    before = std::exchange(now, next);
  }
}

}  // namespace

QImage PictureOf(const QVideoFrame& frame) {
  auto film = frame;
  bool isMixed = film.pixelFormat() == QVideoFrameFormat::Format_NV12;
  bool isKnown = isMixed || film.pixelFormat() == QVideoFrameFormat::Format_YUV420P;
  if (!isKnown || !film.map(QVideoFrame::ReadOnly)) return frame.toImage();

  const Mixture mixture(film.surfaceFormat());
  QImage image(film.size(), QImage::Format_RGB32);
  auto width = static_cast<std::size_t>(image.width());
  // `Spread` writes pairs, so an odd width is rounded up: 5 pixels need 6 places, the last of them
  // unused.
  std::vector<int> bluer((width + 1) / 2 * 2), redder(bluer.size());
  for (int y = 0; y < image.height(); ++y) {
    // Even rows lean on the tint row above, odd ones on that below: row 4 takes 2 and 1, row 5
    // takes 2 and 3. At the edges the near row counts twice.
    int near = y / 2, far = std::clamp(near + (y % 2 ? 1 : -1), 0, (image.height() - 1) / 2);
    auto line = [&](int plane, int row) { return film.bits(plane) + row * film.bytesPerLine(plane); };
    // In NV12 both tints alternate in plane 1, with red one byte further on, which is what `step -
    // 1` adds. Otherwise red has plane 2 to itself and the offset is 0.
    int step = isMixed ? 2 : 1, reds = isMixed ? 1 : 2;
    Spread(line(1, near), line(1, far), step, bluer);
    Spread(line(reds, near) + step - 1, line(reds, far) + step - 1, step, redder);
    auto* luma = line(0, y);
    auto* pixels = reinterpret_cast<QRgb*>(image.scanLine(y));
    for (std::size_t x = 0; x < width; ++x) pixels[x] = mixture.Mix(luma[x], bluer[x], redder[x]);
  }
  film.unmap();
  return image;
}
