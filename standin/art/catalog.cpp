#include "standin/art/catalog.h"

#include <QDir>
#include <QFileInfo>
#include <QImage>
#include <QImageWriter>
#include <QSaveFile>
#include <algorithm>
#include <atomic>
#include <cstdio>
#include <thread>

namespace art {

namespace {

std::string Ending(std::string key, const char* ending) { return key.ends_with(ending) ? key : key + ending; }

bool WritePicture(const std::string& file, const QImage& picture) {
  QImageWriter writer(QString::fromStdString(file), "png");
  writer.setCompression(30);  // half the time of the default, and hardly larger
  return writer.write(picture);
}

}  // namespace

void Catalog::Picture(std::string key, std::string shows, QSize size, std::function<void(QPainter&)> paint,
                      int borders) {
  auto write = [size, borders, paint = std::move(paint)](const std::string& file) {
    QImage picture(size, QImage::Format_ARGB32_Premultiplied);
    picture.fill(Qt::transparent);
    {
      QPainter p(&picture);
      p.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
      paint(p);
    }
    if (borders > 0) picture.setText("borders", QString::number(borders));
    return WritePicture(file, picture);
  };
  entries.push_back({Ending(std::move(key), ".png"), std::move(shows), 1e-6 * size.width() * size.height(), write});
}

void Catalog::Sound(std::string key, std::string shows, std::function<Clip()> play) {
  const double effort = key.find("/ASBM/") != std::string::npos ? 50 : 0.1;
  entries.push_back({Ending(std::move(key), ".ogg"), std::move(shows), effort,
                     [play = std::move(play)](const std::string& file) { return WriteOgg(file, play()); }});
}

void Catalog::File(std::string path, std::string shows, std::function<QByteArray()> make) {
  entries.push_back({std::move(path), std::move(shows), 3, [make = std::move(make)](const std::string& file) {
                       QSaveFile out(QString::fromStdString(file));
                       return out.open(QIODevice::WriteOnly) && out.write(make()) >= 0 && out.commit();
                     }});
}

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
