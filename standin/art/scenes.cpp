/*
 * Keeps a table of paint functions by id and turns each into a 1920 by 1080 image the first time
 * it is asked for. SceneNamed hands out that image, PaintScene shows a part of it in a box, and
 * AddScenes registers the places with the catalog, where painting reads the same images.
 */
#include "standin/art/scenes.h"

#include <algorithm>
#include <functional>
#include <map>
#include <mutex>
#include <stdexcept>
#include <string>

#include "base/geometry.h"
#include "standin/art/families.h"
#include "standin/art/memories.h"
#include "standin/art/places.h"

namespace art {

namespace {

// A once_flag can be neither copied nor moved, so entries must be built in place in the map.
struct Drawn {
  std::function<void(QPainter&)> paint;
  std::once_flag once;
  QImage image;
};

std::map<std::string, Drawn, std::less<>>& All() {
  static std::map<std::string, Drawn, std::less<>> all;
  static std::once_flag filled;
  std::call_once(filled, [] {
    // The closures keep references, so the tables behind these calls must outlive the map. If an
    // id occurs twice, the later table wins.
    for (auto places : {Outdoors(), Rooms(), Maze(), Backdrops()})
      for (auto& place : places) all[place.id].paint = [&place](QPainter& p) { place.paint(p, place.hour); };
    for (auto& moment : Moments())
      all[std::string("memory/") + moment.id].paint = [&moment](QPainter& p) { PaintMoment(p, moment); };
  });
  return all;
}

}  // namespace

const QImage& SceneNamed(std::string_view id) {
  const auto found = All().find(id);
  if (found == All().end()) throw std::invalid_argument("No scene " + std::string(id));
  auto& drawn = found->second;
  // Concurrent callers wait for the first to finish painting. If paint throws, the next call tries
  // again. A scene must not ask for its own id while painting, or it would wait for itself.
  std::call_once(drawn.once, [&] {
    drawn.image = QImage(1920, 1080, QImage::Format_RGB32);
    drawn.image.fill(Qt::white);
    QPainter p(&drawn.image);
    p.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    drawn.paint(p);
  });
  return drawn.image;
}

void PaintScene(QPainter& p, std::string_view id, QRectF box, QPointF around, double zoom, double soft) {
  const auto& scene = SceneNamed(id);
  // The larger ratio makes the scene cover the box: 960 by 1080 gives max(0.5, 1) = 1, and zoom 1
  // cuts out 960 by 1080.
  const double scale = std::max(box.width() / scene.width(), box.height() / scene.height()) * zoom;
  const QSizeF part = box.size() / scale;
  const QPointF corner(Bounded(around.x() * scene.width() - part.width() / 2, 0, scene.width() - part.width()),
                       Bounded(around.y() * scene.height() - part.height() / 2, 0, scene.height() - part.height()));
  auto cut = scene.copy(QRectF(corner, part).toAlignedRect());
  // Far smaller than it is shown, a picture loses its edges.
  const double shrink = 1 / (scale > 1 ? 1 : scale) * (1 + 11 * soft);
  cut = cut.scaled((QSizeF(cut.size()) / shrink).toSize().expandedTo({2, 2}), Qt::IgnoreAspectRatio,
                   Qt::SmoothTransformation);
  if (soft > 0)
    cut = cut.scaled((box.size() / 2).toSize().expandedTo({2, 2}), Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
  p.save();
  p.setRenderHint(QPainter::SmoothPixmapTransform);
  p.drawImage(box, cut);
  p.restore();
}

void AddScenes(Catalog& world) {
  const auto add = [&](const char* folder, std::span<const Place> places) {
    for (auto& place : places)
      world.Photograph(std::string(folder) + place.id, place.shows, {1920, 1080},
                       [&place](QPainter& p) { p.drawImage(0, 0, SceneNamed(place.id)); });
  };
  // Where a story looks around, there is more to see than fits the screen.
  constexpr double Wide = 1.5;
  for (auto& place : Outdoors()) {
    if (std::string_view(place.id) != "20021" && std::string_view(place.id) != "30122") continue;
    // Painted afresh at 2880 by 1620 instead of enlarging the stored image, so shapes stay sharp.
    world.Photograph(std::string("bundles/TAB/") + place.id + "w", std::string(place.shows) + ", all around",
                     QSize(1920, 1080) * Wide, [&place](QPainter& p) {
                       p.scale(Wide, Wide);
                       place.paint(p, place.hour);
                     });
  }
  add("bundles/TAB/", Outdoors());
  add("bundles/TAB/", Rooms());
  add("bundles/TFB/", Backdrops());
  add("bundles/TAB/", Maze());
}

}  // namespace art
