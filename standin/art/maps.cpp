/*
 * Registers one JSON file for each entry of a fixed table of maps. Described puts a file's text
 * together, the map's picture and its list of pins, when the function handed to the catalog is
 * called.
 */
#include <QPoint>
#include <span>

#include "base/json.h"
#include "standin/art/families.h"

namespace art {

namespace {

/// A pin on a map, counted from its middle, y upwards.
struct Pin {
  int id;
  QPoint place;
};
struct Map {
  int area;
  const char *shows, *scene;
  std::vector<Pin> pins;
};

const Map Maps[] = {
    {1, "the school building", "30122", {{1, {-420, -40}}, {2, {-10, 150}}, {3, {430, -10}}, {8, {390, 270}}}},
    {2, "the courtyard", "20024", {{4, {40, 40}}}},
    {3, "the field", "20017", {{5, {-120, -60}}}},
    {4, "the town", "20022", {{6, {-460, -30}}, {7, {40, 130}}}},
};

Value PointAt(QPoint place) { return Value::List{place.x(), place.y()}; }

QByteArray Described(const Map& map) {
  constexpr QPoint Above(0, 120);  // from a pin to its label
  Value::List points;
  // Both positions count y upwards, so adding 120 lifts the label: pin 1 at (-420, -40) gets its
  // label at (-420, 80).
  for (auto& [id, place] : map.pins)
    points.push_back(
        Value::Object{{"Id", id}, {"LocalPosition", PointAt(place)}, {"LocalControlPosition", PointAt(place + Above)}});
  const Value::Object file{{"Picture", std::string("TAB/") + map.scene}, {"LocatorPoints", points}};
  return QByteArray::fromStdString(WriteJson(file));
}

}  // namespace

void AddMaps(Catalog& world) {
  // The function keeps a reference into the static table, not to anything local, so it may run
  // after this loop has ended.
  for (auto& map : Maps)
    world.File("bundles/FBSA/" + std::to_string(map.area) + ".json", std::string("places to meet: ") + map.shows,
               [&map] { return Described(map); });
}

}  // namespace art
