#pragma once

#include <QByteArray>
#include <QImage>
#include <QPainter>
#include <QSize>
#include <functional>
#include <set>
#include <string>
#include <vector>

#include "standin/art/sound.h"

namespace art {

/// Every file of the sample world: its path, what it shows, and how it is made.
class Catalog {
 public:
  /// In a bundle, a PNG file; ".png" is added unless the key has it already. In the static content, a packed texture,
  /// which goes to the client as it is. The painter stands at the upper left corner. `borders` is for pictures that
  /// are stretched: the width of the edge that keeps its size.
  void Picture(std::string key, std::string shows, QSize size, std::function<void(QPainter&)> paint, int borders = 0);
  /// A large picture without transparent parts: a ".jpg" file, which is written and read much faster.
  void Photograph(std::string key, std::string shows, QSize size, std::function<void(QPainter&)> paint);
  /// Ends in ".ogg", added where it is missing.
  void Sound(std::string key, std::string shows, std::function<Clip()> play);
  /// Any other file, with its ending.
  void File(std::string path, std::string shows, std::function<QByteArray()> make);

  void List(const std::string& only) const;
  /// Makes all files whose key begins with `only`, on as many threads. False when one could not be written.
  bool Write(const std::string& folder, const std::string& only, int threads) const;

 private:
  struct Entry {
    std::string path, shows;
    double effort;  // large ones start first, so that all threads end together
    std::function<bool(const std::string& file)> write;
  };
  void Add(Entry entry);
  std::vector<const Entry*> Chosen(const std::string& only) const;

  std::vector<Entry> entries;
  std::set<std::string> paths;
};

QByteArray PngOf(const QImage& picture);

}  // namespace art
