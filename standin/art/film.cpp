/*
 * Wraps finished JPEG pictures into an MP4 file without touching their bytes. FilmOf nests boxes
 * from the inside out and joins three of them: the file type, the table of contents and the
 * pictures themselves. All lengths and places are 32-bit numbers, so the whole film has to stay
 * below 4 GiB.
 */
#include "standin/art/film.h"

#include <QtEndian>
#include <initializer_list>

namespace art {

namespace {

/// The file is a tree of boxes: a length, a name of four letters, and what is in it. Numbers begin with their high
/// byte.
QByteArray Numbers(std::initializer_list<quint32> values) {
  QByteArray bytes;
  for (quint32 value : values) {
    value = qToBigEndian(value);
    bytes.append(reinterpret_cast<const char*>(&value), 4);
  }
  return bytes;
}

// The length counts itself and the name: "url " with one number inside gives 4 + 4 + 4 = 12.
QByteArray Box(const char* name, std::initializer_list<QByteArray> parts) {
  QByteArray content(name, 4);
  for (auto& part : parts) content += part;
  return Numbers({static_cast<quint32>(content.size() + 4)}) + content;
}

/// Nothing is turned, moved or scaled.
const QByteArray& Straight() {
  // Fixed-point numbers: 0x10000 is 1 with 16 bits of fraction, and 0x40000000 is 1 with 30, as
  // the last column has it.
  static const auto matrix = Numbers({0x10000, 0, 0, 0, 0x10000, 0, 0, 0, 0x40000000});
  return matrix;
}

}  // namespace

QByteArray FilmOf(const std::vector<QByteArray>& pictures, QSize size, int perSecond) {
  const auto count = static_cast<quint32>(pictures.size()), speed = static_cast<quint32>(perSecond);
  const auto width = static_cast<quint32>(size.width()), height = static_cast<quint32>(size.height());
  QByteArray data, lengths;
  for (auto& picture : pictures) {
    data += picture;
    lengths += Numbers({static_cast<quint32>(picture.size())});
  }
  const auto type = Box("ftyp", {"isom", Numbers({0x200}), "isommp42"});

  // The table of contents names the place of the first picture, and so depends on its own length.
  const auto contents = [&](quint32 first) {
    // Width and height share one number, 16 bits each. Texts with zero bytes need their explicit
    // lengths, or they would end at the first zero.
    const auto format = Box("jpeg", {Numbers({0, 1, 0, 0, 0, 0, width << 16 | height, 0x480000, 0x480000, 0}),
                                     QByteArray("\0\1", 2), QByteArray(32, '\0'), QByteArray("\0\x18\xff\xff", 4)});
    // All pictures form a single chunk, so one place is enough and the lengths tell the rest. Each
    // picture lasts one tick of a clock with `speed` ticks per second: 50 pictures at 25 take two
    // seconds.
    const auto table =
        Box("stbl", {Box("stsd", {Numbers({0, 1}), format}), Box("stts", {Numbers({0, 1, count, 1})}),
                     Box("stsc", {Numbers({0, 1, 1, count, 1})}), Box("stsz", {Numbers({0, 0, count}), lengths}),
                     Box("stco", {Numbers({0, 1, first})})});
    const auto source = Box("dinf", {Box("dref", {Numbers({0, 1}), Box("url ", {Numbers({1})})})});
    const auto media = Box("mdia", {Box("mdhd", {Numbers({0, 0, 0, speed, count, 0x55c40000})}),
                                    Box("hdlr", {Numbers({0, 0}), "vide", Numbers({0, 0, 0}), QByteArray(1, '\0')}),
                                    Box("minf", {Box("vmhd", {Numbers({1, 0, 0})}), source, table})});
    const auto track = Box(
        "trak",
        {Box("tkhd", {Numbers({3, 0, 0, 1, 0, count, 0, 0, 0, 0}), Straight(), Numbers({width << 16, height << 16})}),
         media});
    return Box("moov", {Box("mvhd", {Numbers({0, 0, 0, speed, count, 0x10000, 0x1000000, 0, 0}), Straight(),
                                     Numbers({0, 0, 0, 0, 0, 0, 2})}),
                        track});
  };
  // Numbers always take four bytes, so a trial with 0 has the final length. The 8 are the length
  // and name of the "mdat" box, which stand before the first picture.
  const auto first = static_cast<quint32>(type.size() + contents(0).size() + 8);
  return type + contents(first) + Box("mdat", {data});
}

}  // namespace art
