/*
 * Turns the bytes of a picture file into an image, or into a text that says why not. Decode
 * chooses by the first bytes: DDS files are unpacked here, while others go to QImageReader, PNG
 * files after a walk through their parts. Sizes are checked before memory for the pixels is taken.
 * A decoded image has 32 bits per pixel with premultiplied alpha, or no alpha channel if every
 * pixel is opaque.
 */
#include <QBuffer>
#include <QImageReader>
#include <QtEndian>
#include <algorithm>
#include <array>
#include <cstdint>
#include <cstring>

#include "engine/qt/picture_store.h"

namespace {

/// No picture of the game comes near these; a damaged header does easily.
constexpr int LongestSide = 8192;
// Both limits hold at once: 4096 × 4096 and 8192 × 2048 just pass, 8192 × 4096 does not.
constexpr std::int64_t MostPixels = 16 * 1024 * 1024;

bool IsTooLarge(QSize size) {
  return size.width() > LongestSide || size.height() > LongestSide ||
         std::int64_t{size.width()} * size.height() > MostPixels;
}

using Bytes = const std::uint8_t*;
// The lowest byte comes first, so it reads from the back: 34 12 becomes 0x1234. A count above 4
// would push bytes out of the result.
std::uint32_t Little(Bytes at, int count) {
  std::uint32_t number = 0;
  while (count-- > 0) number = number << 8 | at[count];
  return number;
}

/// Four colours of a compressed block. Without its own alpha, a block may have three colours and a hole.
std::array<QRgb, 4> BlockColors(Bytes block, bool mayHaveHole) {
  auto first = Little(block, 2), second = Little(block + 2, 2);
  auto part = [](std::uint32_t color, int shift, int bits) {
    int value = static_cast<int>(color >> shift & ((1u << bits) - 1));
    // Repeats the high bits in the low ones so that the full range is reached: 31 of 5 bits gives
    // 248 | 7 = 255, where a mere shift would stop at 248.
    return value << (8 - bits) | value >> (2 * bits - 8);
  };
  // The order of the two stored colours is itself the switch between three colours with a hole and
  // four without.
  bool hasHole = mayHaveHole && first <= second;
  auto mix = [&](int a, int b) {
    auto channel = [&](int shift, int bits) {
      return (a * part(first, shift, bits) + b * part(second, shift, bits)) / (a + b);
    };
    return qRgb(channel(11, 5), channel(5, 6), channel(0, 5));
  };
  if (hasHole) return {mix(1, 0), mix(0, 1), mix(1, 1), 0};
  return {mix(1, 0), mix(0, 1), mix(2, 1), mix(1, 2)};
}

std::array<int, 8> BlockAlphas(Bytes block) {
  int first = block[0], second = block[1];
  std::array<int, 8> alphas{first, second};
  // The order of the two values decides here too: six steps between them, or four steps with 0 and
  // 255 added. For 255 and 0 the first step is 6 * 255 / 7 = 218.
  int steps = first > second ? 7 : 5;
  for (int i = 1; i < steps; ++i) alphas[i + 1] = ((steps - i) * first + i * second) / steps;
  if (steps == 5) alphas[6] = 0, alphas[7] = 255;
  return alphas;
}

/// Blocks of 4 × 4 pixels: two colours and an index for each pixel, before them the same for alpha where there is one.
void UnpackBlocks(Bytes data, bool hasAlpha, QImage& image) {
  // Reads 8 bytes for each block, or 16 with alpha, without looking for the end; the caller has to
  // make sure that they are there.
  for (int top = 0; top < image.height(); top += 4) {
    for (int left = 0; left < image.width(); left += 4) {
      std::array<int, 8> alphas{};
      std::uint64_t alphaIndices = 0;
      if (hasAlpha) {
        alphas = BlockAlphas(data);
        // Sixteen indices of 3 bits take 48 bits, more than Little can return, so they are read in
        // two halves.
        alphaIndices = Little(data + 2, 3) | std::uint64_t{Little(data + 5, 3)} << 24;
        data += 8;
      }
      auto colors = BlockColors(data, !hasAlpha);
      auto indices = Little(data + 4, 4);
      data += 8;
      for (int i = 0; i < 16; ++i, indices >>= 2, alphaIndices >>= 3) {
        int x = left + i % 4, y = top + i / 4;
        // Blocks at the right and bottom may stick out of the picture. The loop still shifts the
        // indices past the skipped pixels.
        if (x >= image.width() || y >= image.height()) continue;
        auto color = colors[indices & 3];
        if (hasAlpha) color = (color & 0xffffff) | static_cast<QRgb>(alphas[alphaIndices & 7]) << 24;
        reinterpret_cast<QRgb*>(image.scanLine(y))[x] = color;
      }
    }
  }
}

std::expected<QImage, std::string> DecodeDds(const std::string& file) {
  constexpr std::size_t HeaderSize = 128;
  auto data = reinterpret_cast<Bytes>(file.data());
  if (file.size() < HeaderSize || data[4] != 124) return std::unexpected("Invalid DDS file");
  QSize size(static_cast<int>(Little(data + 16, 2)), static_cast<int>(Little(data + 12, 2)));
  if (size.isEmpty() || IsTooLarge(size)) return std::unexpected("Invalid DDS file: its size is out of bounds");

  auto format = file.substr(84, 4);
  bool isDxt1 = format == "DXT1", isDxt5 = format == "DXT5";
  auto bits = isDxt1 || isDxt5 ? 0 : Little(data + 88, 4);
  if (!isDxt1 && !isDxt5 && bits != 32 && bits != 24) return std::unexpected("Unknown DDS format");
  auto width = static_cast<std::size_t>(size.width()), height = static_cast<std::size_t>(size.height());
  // Blocks are counted upwards: 5 × 5 pixels need 2 × 2 blocks, which is 32 bytes for DXT1 and 64
  // for DXT5.
  auto needed = bits ? width * height * bits / 8 : (width + 3) / 4 * ((height + 3) / 4) * (isDxt1 ? 8 : 16);
  if (file.size() - HeaderSize < needed) return std::unexpected("Invalid DDS file: it ends too early");

  data += HeaderSize;
  if (bits) {
    auto stored = bits == 32 ? QImage::Format_RGBA8888 : QImage::Format_RGB888;
    // Given to QImage because it would otherwise expect lines to be padded to 4 bytes: five pixels
    // of 24 bits take 15 bytes here.
    auto line = static_cast<qsizetype>(width * bits / 8);
    // This QImage only borrows the bytes of the file; the conversion makes a copy that may outlive
    // them.
    return QImage(data, size.width(), size.height(), line, stored).convertToFormat(QImage::Format_ARGB32_Premultiplied);
  }
  QImage image(size, QImage::Format_ARGB32);
  UnpackBlocks(data, isDxt5, image);
  return std::move(image).convertToFormat(QImage::Format_ARGB32_Premultiplied);
}

/// Qt takes as much memory as any part of a PNG file announces.
bool IsCutOff(std::string_view png) {
  constexpr std::size_t Signature = 8, Frame = 12;  // a part has its length and name before it, and a sum behind it
  // Each step skips a part's frame and content: a first part of length 13 leads from 8 to 33. The
  // condition also keeps the subtraction below from wrapping.
  for (std::size_t at = Signature, length = 0; at + Frame <= png.size(); at += Frame + length) {
    length = qFromBigEndian<quint32>(png.data() + at);
    if (length > png.size() - at - Frame) return true;
    if (png.substr(at + 4, 4) == "IEND") return false;
  }
  return true;
}

std::expected<QImage, std::string> Decode(const std::string& file) {
  if (file.starts_with("DDS ")) return DecodeDds(file);
  if (file.starts_with("\x89PNG") && IsCutOff(file)) return std::unexpected("it ends too early");
  // The bytes are not copied, so the file has to stay alive until the image is read.
  auto bytes = QByteArray::fromRawData(file.data(), static_cast<qsizetype>(file.size()));
  QBuffer buffer(&bytes);
  QImageReader reader(&buffer);
  // A header that cannot be read gives a size of -1 × -1, which passes here; read() then reports
  // the error.
  if (IsTooLarge(reader.size())) return std::unexpected("its size is out of bounds");
  QImage image = reader.read();
  if (image.isNull()) return std::unexpected(reader.errorString().toStdString());
  return std::move(image).convertToFormat(QImage::Format_ARGB32_Premultiplied);
}

bool HasHoles(const QImage& image) {
  for (int y = 0; y < image.height(); ++y) {
    auto* line = reinterpret_cast<const QRgb*>(image.constScanLine(y));
    if (!std::all_of(line, line + image.width(), [](QRgb pixel) { return qAlpha(pixel) == 255; })) return true;
  }
  return false;
}

}  // namespace

// The relabelling leaves the pixels alone, as both formats have 32 bits. PictureNode later sees
// from the missing alpha channel that it may turn blending off.
std::expected<QImage, std::string> DecodePicture(const std::string& file) {
  auto image = Decode(file);
  // What lies behind a picture without holes is not drawn.
  if (image && !HasHoles(*image)) image->reinterpretAsFormat(QImage::Format_RGB32);
  return image;
}
