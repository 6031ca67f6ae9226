/*
 * Keeps a list of files to be made, each a path with a closure that draws, encodes and writes it.
 * Adding an entry draws nothing; the work happens in Write, where threads take entries from a
 * shared counter, largest effort first. Every encoded result passes through WriteFile, and its
 * success is handed back up to Write. List and Write select entries through Chosen, which returns
 * pointers into the list, so nothing may be added while they are in use.
 */
#include "standin/art/catalog.h"

#include <QBuffer>
#include <QDir>
#include <QFileInfo>
#include <QImage>
#include <QImageWriter>
#include <QSaveFile>
#include <QThreadPool>
#include <algorithm>
#include <atomic>
#include <cstdio>
#include <stdexcept>

#include "standin/art/dds.h"
#include "standin/gzip.h"

namespace art {

namespace {

std::string Ending(std::string key, const char* ending) { return key.ends_with(ending) ? key : key + ending; }

// QSaveFile writes to a temporary file and commit puts it in place. When an earlier step fails,
// commit is not reached and a file already at that path stays as it was.
bool WriteFile(const std::string& file, const QByteArray& bytes) {
  QSaveFile out(QString::fromStdString(file));
  return out.open(QIODevice::WriteOnly) && out.write(bytes) == bytes.size() && out.flush() && out.commit();
}

QImage Painted(QSize size, const std::function<void(QPainter&)>& paint) {
  // A new QImage holds whatever was in memory, hence the fill before painting.
  QImage picture(size, QImage::Format_ARGB32_Premultiplied);
  picture.fill(Qt::transparent);
  QPainter p(&picture);
  p.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
  paint(p);
  return picture;
}

/// Leaves out every other shade. Nobody sees a difference, and wide gradients take a third less on their way.
QImage Calmed(const QImage& picture) {
  // Out of premultiplied form first: there a colour may not exceed its alpha, and changing the
  // channels one by one could break that.
  auto calm = picture.convertToFormat(QImage::Format_ARGB32);
  for (int y = 0; y < calm.height(); ++y) {
    // The lowest bit of each channel becomes a copy of its highest: 127 turns into 126, 128 into
    // 129, 255 stays 255.
    auto* line = reinterpret_cast<QRgb*>(calm.scanLine(y));
    // Nothing stays nothing, and what is full stays full.
    for (int x = 0; x < calm.width(); ++x) line[x] = (line[x] & 0xfefefefe) | (line[x] >> 7 & 0x01010101);
  }
  return calm;
}

}  // namespace

QByteArray PngOf(const QImage& picture) {
  QBuffer bytes;
  QImageWriter writer(&bytes, "png");
  writer.setCompression(70);  // beyond this it takes much longer, and is hardly smaller
  writer.write(Calmed(picture));
  return bytes.data();
}

void Catalog::Picture(std::string key, std::string shows, QSize size, std::function<void(QPainter&)> paint,
                      int borders) {
  // Read before the key is moved away below.
  bool isStatic = key.starts_with("static/");
  auto write = [=, paint = std::move(paint)](const std::string& file) {
    auto picture = Painted(size, paint);
    if (isStatic) return WriteFile(file, standin::Gzip(Dds(Calmed(picture))));
    if (borders > 0) picture.setText("borders", QString::number(borders));
    return WriteFile(file, PngOf(picture));
  };
  // Effort is in megapixels: 1000 by 500 gives 0.5. Sounds and other files use estimates on the
  // same scale.
  Add({Ending(std::move(key), isStatic ? ".dds.gz" : ".png"), std::move(shows), 1e-6 * size.width() * size.height(),
       write});
}

// JPEG has no alpha, so the painter has to cover the whole area.
void Catalog::Photograph(std::string key, std::string shows, QSize size, std::function<void(QPainter&)> paint) {
  auto write = [size, paint = std::move(paint)](const std::string& file) {
    constexpr int Quality = 95;
    QBuffer bytes;
    return Painted(size, paint).save(&bytes, "jpg", Quality) && WriteFile(file, bytes.data());
  };
  Add({std::move(key) + ".jpg", std::move(shows), 1e-6 * size.width() * size.height(), write});
}

void Catalog::Sound(std::string key, std::string shows, std::function<Clip()> play) {
  const double effort = key.find("/ASBM/") != std::string::npos ? 50 : 0.1;
  const auto path = Ending(key, ".ogg");
  Add({path, std::move(shows), effort,
       [play = std::move(play)](const std::string& file) { return WriteFile(file, OggOf(play())); }});
}

void Catalog::File(std::string path, std::string shows, std::function<QByteArray()> make) {
  const double effort = path.ends_with(".mp4") ? 100 : 0.5;
  Add({std::move(path), std::move(shows), effort,
       [make = std::move(make)](const std::string& file) { return WriteFile(file, make()); }});
}

void Catalog::Add(Entry entry) {
  // A second entry would overwrite the first one's file, perhaps at the same moment on another
  // thread.
  if (!paths.insert(entry.path).second) throw std::logic_error("Drawn twice: " + entry.path);
  entries.push_back(std::move(entry));
}

// The first folder may be left out of `only`: "static/a/b" is found by "a/" as well as by
// "static/a". Without a slash, npos + 1 is 0 and the whole path is compared.
std::vector<const Catalog::Entry*> Catalog::Chosen(const std::string& only) const {
  std::vector<const Entry*> chosen;
  for (auto& entry : entries)
    if (entry.path.substr(entry.path.find('/') + 1).starts_with(only) || entry.path.starts_with(only))
      chosen.push_back(&entry);
  return chosen;
}

void Catalog::List(const std::string& only) const {
  for (auto* entry : Chosen(only)) std::printf("%s\t%s\n", entry->path.c_str(), entry->shows.c_str());
}

bool Catalog::Write(const std::string& folder, const std::string& only, int threads) const {
  auto chosen = Chosen(only);
  std::ranges::sort(chosen, std::greater{}, &Entry::effort);
  // Folders are made before the threads start, as QSaveFile does not create them.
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
  // Qt's own pool: pictures that are scaled on one of its threads do not call for further ones.
  auto* pool = QThreadPool::globalInstance();
  pool->setMaxThreadCount(threads);
  for (int i = 0; i < threads; ++i) pool->start(work);
  // The workers refer to local variables, so they must end before this returns.
  pool->waitForDone();
  std::printf("%zu files in %s\n", chosen.size(), folder.c_str());
  return whole;
}

}  // namespace art
