/*
 * Packs a picture into the bytes of an uncompressed DDS file. HasHoles decides between RGB and
 * RGBA, and Dds converts the pixels, fills a zeroed header at offsets counted from the file's
 * start, and appends the rows from the top down.
 */
#include "standin/art/dds.h"

#include <QtEndian>
#include <algorithm>

namespace art {

namespace {

bool HasHoles(const QImage& picture) {
  for (int y = 0; y < picture.height(); ++y) {
    for (int x = 0; x < picture.width(); ++x) {
      if (qAlpha(picture.pixel(x, y)) < 255) return true;
    }
  }
  return false;
}

}  // namespace

QByteArray Dds(const QImage& picture) {
  bool hasAlpha = HasHoles(picture);
  auto pixels = picture.convertToFormat(hasAlpha ? QImage::Format_RGBA8888 : QImage::Format_RGB888);
  constexpr int HeaderSize = 128;
  auto line = qsizetype{pixels.depth() / 8} * pixels.width();
  QByteArray file(HeaderSize + line * pixels.height(), 0);
  auto put = [&](int at, quint32 value) { qToLittleEndian(value, file.data() + at); };
  file.replace(0, 4, "DDS ");
  put(4, 124);     // the header's size
  put(8, 0x100F);  // size, pitch and pixel format are set
  put(12, static_cast<quint32>(pixels.height()));
  put(16, static_cast<quint32>(pixels.width()));
  put(20, static_cast<quint32>(line));
  put(76, 32);                      // the pixel format's size
  put(80, hasAlpha ? 0x41 : 0x40);  // red, green and blue, with or without alpha
  put(88, static_cast<quint32>(pixels.depth()));
  put(92, 0xFF), put(96, 0xFF00), put(100, 0xFF0000), put(104, hasAlpha ? 0xFF000000 : 0);
  for (int row = 0; row < pixels.height(); ++row) {
    // QImage pads its scan lines to a multiple of four bytes, so only the pixels themselves are
    // copied: an RGB row 3 wide fills 9 of its 12 bytes.
    std::copy_n(pixels.constScanLine(row), line, file.data() + HeaderSize + line * row);
  }
  return file;
}

}  // namespace art
