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
     {{0, {-17, 15, 4}, {-4, 14.5, 26}},
      {0.95, {13, 16, 3}, {6, 15, 27}, OutSine},
      {2.4, {-34, 40, -122}, {0, 5, 4}, InOutCubic}}},
};

QByteArray Written(const Way& way) {
  Timeline clip{.Length = way.length};
  for (auto& [time, place, target, ease] : way.views) {
    clip.Tracks["place"].push_back({time, place, ease});
    clip.Tracks["target"].push_back({time, target, ease});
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
