#include "standin/art/catalog.h"

#include <QBuffer>
#include <QDir>
#include <QFileInfo>
#include <QImage>
#include <QImageWriter>
#include <QSaveFile>
#include <QtEndian>
#include <algorithm>
#include <atomic>
#include <cstdio>
#include <cstring>
#include <stdexcept>
#include <thread>

#include <zlib.h>

namespace art {

namespace {

std::string Ending(std::string key, const char* ending) { return key.ends_with(ending) ? key : key + ending; }

bool WriteFile(const std::string& file, const QByteArray& bytes) {
  QSaveFile out(QString::fromStdString(file));
  return out.open(QIODevice::WriteOnly) && out.write(bytes) == bytes.size() && out.commit();
}

QByteArray Gzip(QByteArray bytes) {
  z_stream stream{};
  deflateInit2(&stream, 1, Z_DEFLATED, 15 + 16, 9, Z_DEFAULT_STRATEGY);
  QByteArray packed(static_cast<qsizetype>(deflateBound(&stream, bytes.size())), Qt::Uninitialized);
  stream.next_in = reinterpret_cast<Bytef*>(bytes.data());
  stream.avail_in = static_cast<uInt>(bytes.size());
  stream.next_out = reinterpret_cast<Bytef*>(packed.data());
  stream.avail_out = static_cast<uInt>(packed.size());
  deflate(&stream, Z_FINISH);
  packed.truncate(static_cast<qsizetype>(stream.total_out));
  deflateEnd(&stream);
  return packed;
}

/// Uncompressed colours behind the header of a DDS file.
bool WriteTexture(const std::string& file, const QImage& picture) {
  constexpr int HeaderSize = 128, Caps = 0x1, Height = 0x2, Width = 0x4, PixelFormat = 0x1000, Rgb = 0x40, Alpha = 0x1,
                Texture = 0x1000;
  const auto pixels = picture.convertToFormat(QImage::Format_RGBA8888);
  QByteArray bytes(HeaderSize, '\0');
  const auto put = [&](int at, quint32 value) { qToLittleEndian(value, bytes.data() + at); };
  std::memcpy(bytes.data(), "DDS ", 4);
  put(4, HeaderSize - 4);
  put(8, Caps | Height | Width | PixelFormat);
  put(12, pixels.height());
  put(16, pixels.width());
  put(76, 32);  // size of the pixel format that follows
  put(80, Rgb | Alpha);
  put(88, 32);
  for (int channel = 0; channel < 4; ++channel) put(92 + 4 * channel, 0xffu << 8 * channel);
  put(108, Texture);
  for (int y = 0; y < pixels.height(); ++y)
    bytes.append(reinterpret_cast<const char*>(pixels.constScanLine(y)), pixels.width() * 4);
  return WriteFile(file, Gzip(std::move(bytes)));
}

}  // namespace

QByteArray PngOf(const QImage& picture) {
  QBuffer bytes;
  QImageWriter writer(&bytes, "png");
  writer.setCompression(30);  // half the time of the default, and hardly larger
  writer.write(picture);
  return bytes.data();
}

void Catalog::Picture(std::string key, std::string shows, QSize size, std::function<void(QPainter&)> paint,
                      int borders) {
  constexpr std::string_view Static = "static/";
  const bool isTexture = key.starts_with(Static);
  const auto path = isTexture ? "static/DDS/" + key.substr(Static.size()) + ".dds.gz" : Ending(key, ".png");
  auto write = [=, paint = std::move(paint)](const std::string& file) {
    QImage picture(size, QImage::Format_ARGB32_Premultiplied);
    picture.fill(Qt::transparent);
    {
      QPainter p(&picture);
      p.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
      paint(p);
    }
    if (borders > 0) picture.setText("borders", QString::number(borders));
    return isTexture ? WriteTexture(file, picture) : WriteFile(file, PngOf(picture));
  };
  Add({key, path, std::move(shows), 1e-6 * size.width() * size.height(), write});
}

void Catalog::Sound(std::string key, std::string shows, std::function<Clip()> play) {
  const double effort = key.find("/ASBM/") != std::string::npos ? 50 : 0.1;
  const auto path = Ending(key, ".ogg");
  Add({std::move(key), path, std::move(shows), effort,
       [play = std::move(play)](const std::string& file) { return WriteFile(file, OggOf(play())); }});
}

void Catalog::File(std::string path, std::string shows, std::function<QByteArray()> make) {
  Add({path, path, std::move(shows), 0.5,
       [make = std::move(make)](const std::string& file) { return WriteFile(file, make()); }});
}

void Catalog::Add(Entry entry) {
  if (!paths.insert(entry.path).second) throw std::logic_error("Drawn twice: " + entry.path);
  entries.push_back(std::move(entry));
}

std::vector<const Catalog::Entry*> Catalog::Chosen(const std::string& only) const {
  std::vector<const Entry*> chosen;
  for (auto& entry : entries)
    if (entry.key.substr(entry.key.find('/') + 1).starts_with(only) || entry.key.starts_with(only))
      chosen.push_back(&entry);
  return chosen;
}

void Catalog::List(const std::string& only) const {
  for (auto* entry : Chosen(only)) std::printf("%s\t%s\n", entry->path.c_str(), entry->shows.c_str());
}

bool Catalog::Write(const std::string& folder, const std::string& only, int threads) const {
  auto chosen = Chosen(only);
  std::ranges::sort(chosen, std::greater{}, &Entry::effort);
  for (auto* entry : chosen) QDir().mkpath(QFileInfo(QString::fromStdString(folder + "/" + entry->path)).path());

  std::atomic<std::size_t> next{0};
  std::atomic<bool> whole{true};
  auto work = [&] {
    for (auto i = next++; i < chosen.size(); i = next++) {
      if (chosen[i]->write(folder + "/" + chosen[i]->path)) continue;
      std::fprintf(stderr, "Could not write %s/%s\n", folder.c_str(), chosen[i]->path.c_str());
      whole = false;
    }
  };
  {
    std::vector<std::jthread> workers;
    for (int i = 1; i < threads; ++i) workers.emplace_back(work);
    work();
  }
  std::printf("%zu files in %s\n", chosen.size(), folder.c_str());
  return whole;
}

}  // namespace art
