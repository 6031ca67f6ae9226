#include "standin/art/scenes.h"

#include <algorithm>
#include <map>
#include <mutex>
#include <stdexcept>
#include <string>

#include "standin/art/families.h"
#include "standin/art/places.h"

namespace art {

namespace {

struct Drawn {
  const Place* place;
  std::once_flag once;
  QImage image;
};

std::map<std::string, Drawn, std::less<>>& All() {
  static std::map<std::string, Drawn, std::less<>> all;
  static std::once_flag filled;
  std::call_once(filled, [] {
    for (auto places : {Outdoors(), Rooms()})
      for (auto& place : places) all[place.id].place = &place;
  });
  return all;
}

}  // namespace

const QImage& SceneNamed(std::string_view id) {
  const auto found = All().find(id);
  if (found == All().end()) throw std::invalid_argument("No scene " + std::string(id));
  auto& drawn = found->second;
  std::call_once(drawn.once, [&] {
    drawn.image = QImage(1920, 1080, QImage::Format_RGB32);
    drawn.image.fill(Qt::white);
    QPainter p(&drawn.image);
    p.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    drawn.place->paint(p, drawn.place->hour);
  });
  return drawn.image;
}

void PaintScene(QPainter& p, std::string_view id, QRectF box, QPointF around, double zoom, double soft) {
  const auto& scene = SceneNamed(id);
  const double scale = std::max(box.width() / scene.width(), box.height() / scene.height()) * zoom;
  const QSizeF part = box.size() / scale;
  const QPointF corner(
      std::clamp(around.x() * scene.width() - part.width() / 2, 0.0, scene.width() - part.width()),
      std::clamp(around.y() * scene.height() - part.height() / 2, 0.0, scene.height() - part.height()));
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
  for (auto& [id, drawn] : All())
    world.Picture("bundles/TAB/" + id, drawn.place->shows, {1920, 1080},
                  [&id](QPainter& p) { p.drawImage(0, 0, SceneNamed(id)); });
  for (auto& place : Backdrops())
    world.Picture(std::string("bundles/TFB/") + place.id, place.shows, {1920, 1080},
                  [&](QPainter& p) { place.paint(p, place.hour); });
}

}  // namespace art
