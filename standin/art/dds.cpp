#include "standin/art/dds.h"

#include <QtEndian>
#include <algorithm>

namespace art {

QByteArray Dds(const QImage& picture) {
  auto pixels = picture.convertToFormat(QImage::Format_RGBA8888);
  constexpr int HeaderSize = 128;
  auto line = qsizetype{4} * pixels.width();
  QByteArray file(HeaderSize + line * pixels.height(), 0);
  auto put = [&](int at, quint32 value) { qToLittleEndian(value, file.data() + at); };
  file.replace(0, 4, "DDS ");
  put(4, 124);     // the header's size
  put(8, 0x100F);  // size, pitch and pixel format are set
  put(12, static_cast<quint32>(pixels.height()));
  put(16, static_cast<quint32>(pixels.width()));
  put(20, static_cast<quint32>(line));
  put(76, 32);    // the pixel format's size
  put(80, 0x41);  // red, green and blue with alpha
  put(88, 32);
  put(92, 0xFF), put(96, 0xFF00), put(100, 0xFF0000), put(104, 0xFF000000);
  for (int row = 0; row < pixels.height(); ++row) {
    std::copy_n(pixels.constScanLine(row), line, file.data() + HeaderSize + line * row);
  }
  return file;
}

}  // namespace art
