#include "base/json.h"
#include "base/motion/timeline.h"
#include "standin/art/families.h"

/// Cameras that move by a clip of their own, in the world of a battle: players stand at z -25 and -45 and look at
/// enemies at 25 and 45; a student is 20 high.
namespace art {

namespace {

using enum Ease;

struct View {
  double time;
  Value::List place, target;
  Ease ease = InOutSine;
  double fieldOfView = 40;
};
struct Way {
  const char *key, *shows;
  double length;
  std::vector<View> views;
};

const Way Ways[] = {
    // Past the faces of the opponents, then up and back until everybody is in sight.
    {"Entrance",
     "a battle begins",
     2.4,
     {{0, {-17, 15, 4}, {-4, 13, 26}},
      {0.95, {13, 16, 3}, {6, 13.5, 27}, OutSine},
      {2.4, {-34, 40, -122}, {0, 5, 4}, InOutCubic}}},
    // Low behind whoever uses her special skill, and near when she strikes. Counted from her and from her target.
    {"Finale",
     "the end of a special skill",
     2.8,
     {{0, {10, 4, -26}, {0, 15, 0}, InOutSine, 52},
      {0.65, {12, 5, -20}, {-1, 14, 0}, InOutSine, 48},
      {0.95, {11, 5, -14}, {-2, 11, 0}, InOutCubic, 42},
      {1, {9, 6, -10}, {-2, 10.5, 0}, OutCubic, 38},
      {2, {14, 9, -14}, {-2, 9.5, 0}, InOutSine, 38},
      {2.8, {14, 15, -20}, {-2, 9, 0}, InOutSine, 40}}},
};

QByteArray Written(const Way& way) {
  Timeline clip{.Length = way.length};
  for (auto& [time, place, target, ease, fieldOfView] : way.views) {
    clip.Tracks["place"].push_back({time, place, ease});
    clip.Tracks["target"].push_back({time, target, ease});
    clip.Tracks["fieldOfView"].push_back({time, fieldOfView, ease});
  }
  return QByteArray::fromStdString(WriteJson(Value(Value::Object{{"clip", clip.ToValue()}})));
}

}  // namespace

void AddBattleCameras(Catalog& world) {
  for (auto& way : Ways)
    world.File(std::string("bundles/VC/") + way.key + ".json", std::string("camera: ") + way.shows,
               [&way] { return Written(way); });
}

}  // namespace art
