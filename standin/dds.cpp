#include "standin/dds.h"

#include <QtEndian>

namespace standin {

QByteArray Dds(const QImage& picture) {
  auto pixels = picture.convertToFormat(QImage::Format_RGBA8888);
  QByteArray file(128, 0);
  auto put = [&](int at, quint32 value) { qToLittleEndian(value, file.data() + at); };
  file.replace(0, 4, "DDS ");
  put(4, 124);     // the header's size
  put(8, 0x100F);  // size, pitch and pixel format are set
  put(12, static_cast<quint32>(pixels.height()));
  put(16, static_cast<quint32>(pixels.width()));
  put(20, static_cast<quint32>(pixels.width() * 4));
  put(76, 32);    // the pixel format's size
  put(80, 0x41);  // red, green and blue with alpha
  put(88, 32);
  put(92, 0xFF), put(96, 0xFF00), put(100, 0xFF0000), put(104, 0xFF000000);
  for (int row = 0; row < pixels.height(); ++row) {
    file.append(reinterpret_cast<const char*>(pixels.constScanLine(row)), pixels.width() * 4);
  }
  return file;
}

}  // namespace standin
