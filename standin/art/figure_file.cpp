/*
 * Turns a puppet into the two halves of a figure: a sheet with its pictures, and a JSON text that
 * tells how they hang from bones. Arrange gives the pictures their places; Drawn paints them there
 * and PlanOf writes the same places down, so all three need the same puppet. Written adds
 * animators, followers and settings to that plan and makes the text. The drawing and the sheets of
 * a student are kept, and the sheets are made from the kept drawing, so both halves agree on one
 * atlas.
 */
#include "standin/art/figure_file.h"

#include <algorithm>
#include <cmath>
#include <set>

#include "base/json.h"
#include "standin/art/kept.h"

namespace art {

namespace {

double Round(double value) { return std::round(value * 100) / 100 + 0.0; }

/// The face turns to where the player points. A bone marks how far.
struct Look {
  // `bone` has to be among the puppet's own bones; `mark` is added by PlanOf, `reach` units along
  // x from the head.
  const char *bone, *mark;
  double reach;
};
constexpr Look FaceLook{"look", "look_max", 11};

// A layer called "eye" decides. PlanOf and Written both ask here, so the mark and the setting that
// names it appear together or not at all.
bool HasFace(const Puppet& puppet) {
  return std::ranges::find(puppet.layers, "eye", &Layer::name) != puppet.layers.end();
}

/// Cut along the lines that cross the picture.
Value MeshOf(const Puppet& puppet, const Cutout& picture, QPoint place, const Bending& bending) {
  const double detail = puppet.detail;
  auto lines = [&](const std::vector<double>& inner, double joint, int length) {
    std::vector<double> all{0};
    for (double line : inner)
      if (const double at = line * detail + joint; at > all.back() + 1 && at < length - 1) all.push_back(at);
    all.push_back(length);
    return all;
  };
  const auto columns = lines(bending.columns, picture.joint.x(), picture.image.width()),
             rows = lines(bending.rows, picture.joint.y(), picture.image.height());
  Value::List corners, triangles;
  for (double y : rows)
    for (double x : columns) {
      const auto at = (QPointF(x, y) - picture.joint) / detail;
      // A corner is one flat list: its place on the sheet, then four numbers for each bone that
      // pulls: the bone's number, x, y and weight.
      Value::List corner{Round(place.x() + x), Round(place.y() + y)};
      for (auto& [bone, weight, joint] : bending.pulls(at)) {
        // The weight of a dropped pull is not shared out, so the written ones may add up to
        // slightly less than 1.
        if (std::abs(weight) < 0.004) continue;
        // Bones are known here by their position in the puppet's list, which PlanOf writes in the
        // same order. The name has to exist: an unknown one would give the number after the last
        // bone.
        const auto number = std::ranges::find(puppet.bones, bone, &Bone::name) - puppet.bones.begin();
        // Pictures count y downwards and bones upwards, hence the swapped difference for y.
        corner.insert(corner.end(),
                      {number, Round(at.x() - joint.x()), Round(joint.y() - at.y()), std::round(weight * 1e4) / 1e4});
      }
      corners.push_back(std::move(corner));
    }
  const auto width = static_cast<int>(columns.size());
  for (int y = 0; y + 1 < static_cast<int>(rows.size()); ++y)
    for (int x = 0; x + 1 < width; ++x) {
      // Corners lie row by row, so the one below is `width` further on. With three columns, the
      // second cell of the top row starts at 1 and gives the triangles 1, 2, 4 and 4, 2, 5.
      const int at = y * width + x;
      for (int corner : {at, at + 1, at + width, at + width, at + 1, at + width + 1}) triangles.push_back(corner);
    }
  return Value::Object{{"corners", corners}, {"triangles", triangles}};
}

}  // namespace

Atlas Arrange(const Puppet& puppet) {
  constexpr int Gap = 2;
  int width = 1400;
  std::vector<const Cutout*> byHeight;
  for (auto& [name, picture] : puppet.pictures) {
    byHeight.push_back(&picture);
    // No picture is wider than the sheet, so each fits at least into a row of its own.
    width = std::max(width, picture.image.width());
  }
  // The heights are swapped between the two sides and the names are not: high pictures come first,
  // and equal heights go by name, so that the order never depends on the sorting.
  std::ranges::sort(byHeight, [](auto* a, auto* b) {
    return std::pair(b->image.height(), a->name) < std::pair(a->image.height(), b->name);
  });

  Atlas atlas;
  std::vector<const Cutout*> placed;
  QPoint next;
  int row = 0;
  for (auto* picture : byHeight) {
    // Compares the pixels. A twin takes over the place found and uses up no room.
    const auto same = std::ranges::find_if(placed, [&](auto* other) { return other->image == picture->image; });
    if (same != placed.end()) {
      atlas.places[picture->name] = atlas.places[(*same)->name];
      continue;
    }
    // The old row height is read before it is reset. On a sheet 1400 wide, a picture of 900 by 300
    // moves `next` to 902; one of 600 by 200 no longer fits there and goes to (0, 302), which
    // makes the sheet 502 high.
    if (next.x() + picture->image.width() > width) next = {0, next.y() + row + Gap}, row = 0;
    atlas.places[picture->name] = next;
    next.rx() += picture->image.width() + Gap;
    row = std::max(row, picture->image.height());
    placed.push_back(picture);
  }
  atlas.size = {width, next.y() + row};
  return atlas;
}

// Needs the atlas of this very puppet: `at` throws for a picture without a place.
QImage Drawn(const Puppet& puppet, const Atlas& atlas) {
  QImage sheet(atlas.size, QImage::Format_ARGB32_Premultiplied);
  sheet.fill(Qt::transparent);
  QPainter p(&sheet);
  p.setCompositionMode(QPainter::CompositionMode_Source);  // shared places are drawn more than once
  for (auto& [name, picture] : puppet.pictures) p.drawImage(atlas.places.at(name), picture.image);
  p.end();
  return sheet;
}

const Drawing& DrawingOf(const Student& who) {
  static KeptForStudents<Drawing> drawings;
  return drawings.Get(who, [&] { return Drawing(PuppetOf(who)); });
}
const Sheets& SheetsOf(const Student& who) {
  static KeptForStudents<Sheets> sheets;
  // The inner SheetsOf is the overload that takes a painted sheet.
  return sheets.Get(who, [&] { return SheetsOf(Drawn(DrawingOf(who).puppet, DrawingOf(who).atlas)); });
}

Value AnimatorOf(const Puppet& puppet, const std::vector<Timeline>& motions, const std::string& entry,
                 Value::List ways) {
  std::set<std::string> parts;
  for (auto& bone : puppet.bones) parts.insert(bone.name);
  for (auto& layer : puppet.layers) parts.insert(layer.name);
  Value::Object states, clips;
  for (auto motion : motions) {
    // What stands before the last dot names the part: "brow.shows" belongs to "brow". The loop
    // works on copies, so the caller's motions keep their tracks.
    std::erase_if(motion.Tracks,
                  [&](auto& track) { return !parts.contains(track.first.substr(0, track.first.rfind('.'))); });
    clips.push_back({motion.Name, motion.ToValue()});
    states.push_back({motion.Name, Value::Object{{"clip", motion.Name}}});
    ways.push_back(Value::Object{{"to", motion.Name}, {"trigger", motion.Name}});
    if (motion.Loops) continue;
    // "VictoryIn" looks for "VictoryLoop". Other names leave an empty text, which matches no named
    // motion, and so lead back to `entry`.
    const auto loop = motion.Name.ends_with("In") ? motion.Name.substr(0, motion.Name.size() - 2) + "Loop" : "";
    const bool exists = std::ranges::find(motions, loop, &Timeline::Name) != motions.end();
    ways.push_back(Value::Object{{"from", motion.Name}, {"to", exists ? loop : entry}, {"atEnd", true}});
  }
  return Value::Object{{"entry", entry}, {"states", states}, {"ways", ways}, {"clips", clips}};
}

Value FaceAnimator(const std::string& entry) {
  // The state and trigger, then the ending of the brow's picture. The two are not always the same
  // word: "Surprised" shows "brow_surprise".
  constexpr std::pair<const char*, const char*> Faces[] = {
      {"Normal", "normal"},     {"Shy", "shy"},       {"Delighted", "delighted"},
      {"Angry", "angry"},       {"Sad", "sad"},       {"Surprised", "surprise"},
      {"Confused", "confused"}, {"Scared", "scared"}, {"Custom", "custom"}};
  Value::Object states, clips;
  Value::List ways;
  for (auto& [name, word] : Faces) {
    const Value::List keys(1, Value::List{0, std::string("brow_") + word});  // in braces it would be no list of keys
    clips.push_back(
        {name, Value::Object{{"length", 0.1}, {"loops", true}, {"tracks", Value::Object{{"brow.shows", keys}}}}});
    states.push_back({name, Value::Object{{"clip", name}}});
    ways.push_back(Value::Object{{"to", name}, {"trigger", name}});
  }
  // In battle nobody sends a face.
  for (auto& [deed, face] : {std::pair{"VictoryIn", "Delighted"}, {"DamageIn", "Scared"}, {"DefeatedIn", "Sad"}})
    ways.push_back(Value::Object{{"to", face}, {"trigger", deed}});
  return Value::Object{{"entry", entry}, {"states", states}, {"ways", ways}, {"clips", clips}};
}

Value FollowersOf(const FollowerGroups& groups) {
  Value::List list;
  for (auto& [key, bones] : groups)
    list.push_back(Value::Object{{"key", key}, {"bones", Value::List(bones.begin(), bones.end())}});
  return list;
}

// A bone may stand under several keys, as the right hand does. Nothing here checks that a puppet
// has these bones.
Value StoryFollowers() {
  const FollowerGroups groups{
      {"default",
       {"root", "head", "chest", "hand_left", "hand_right", "emotion_top_left", "emotion_top_right", "emotion_lower"}},
      {"root", {"root"}},
      {"damage", {"damage"}},
      {"booster", {"foot_left", "foot_right"}},
      {"guarding", {"chest"}},
      {"san_point", {"hand_right"}},
      {"esan_point", {"hand_right"}},
      {"fx_point", {"fx_point"}},
      {"fx_barrel", {"fx_barrel"}},
      {"tap_point_c", {"tap_point_c"}},
      {"tap_point_r", {"tap_point_r"}},
      {"speech_bubble_point", {"speech_bubble_point"}},
      {"chara_ctrl", {"chara_ctrl"}},
      {"face_locator", {"face_locator"}},
      {"focus_point", {"focus_point"}},
      {"status_point", {"status_point"}},
  };
  return FollowersOf(groups);
}

Value::Object PlanOf(const Puppet& puppet, const Atlas& atlas, const std::string& texture, double y, double scale) {
  Value::List bones, slots, loose;
  Value::Object regions, meshes;
  for (auto& bone : puppet.bones) {
    Value::Object one{{"name", bone.name}};
    if (bone.parent.empty()) {
      // Only a root takes the offset and the scale; of its own place just the height counts. A
      // battle panel passes -569.5 and 0.5.
      one.insert(one.end(), {{"x", 0}, {"y", bone.place.y() + y}, {"scale", scale}});
    } else {
      one.insert(one.end(), {{"parent", bone.parent}, {"x", Round(bone.place.x())}, {"y", Round(bone.place.y())}});
      if (bone.turn != 0) one.push_back({"turn", Round(bone.turn)});
    }
    bones.push_back(one);
  }
  // Has to come after the puppet's bones: in front of them it would shift the numbers that MeshOf
  // writes.
  if (HasFace(puppet))
    bones.push_back(Value::Object{{"name", FaceLook.mark}, {"parent", "head"}, {"x", FaceLook.reach}});
  for (auto& layer : puppet.layers)
    slots.push_back(Value::Object{{"name", layer.name},
                                  {"bone", layer.bone},
                                  {"pictures", Value::List(layer.pictures.begin(), layer.pictures.end())}});
  for (auto& [name, picture] : puppet.pictures) {
    const auto place = atlas.places.at(name);
    const auto bending = puppet.bending.find(name);
    // Each picture goes either to the meshes or to the regions, never to both.
    if (bending != puppet.bending.end()) meshes.push_back({name, MeshOf(puppet, picture, place, bending->second)});
    else
      regions.push_back({name, Value::List{place.x(), place.y(), picture.image.width(), picture.image.height(),
                                           Round(picture.joint.x()), Round(picture.joint.y())}});
  }
  for (auto& [bone, length, hangs, swings, calm, most] : puppet.loose)
    loose.push_back(Value::Object{
        {"bone", bone}, {"length", length}, {"hangs", hangs}, {"swings", swings}, {"calm", calm}, {"most", most}});
  return {{"texture", texture}, {"detail", puppet.detail}, {"bones", bones}, {"slots", slots},
          {"regions", regions}, {"meshes", meshes},        {"loose", loose}};
}

QByteArray Written(const FigureSheet& figure) {
  // The names follow the order of the fields in FigureSheet; a new field needs its name at the
  // same position here.
  const auto& [puppet, atlas, texture, y, scale, animators, followers, scenery, authored] = figure;
  // A copy, because the sheet is constant and the eye setting is added only for puppets with a
  // face.
  auto settings = authored;
  if (HasFace(puppet))
    settings.push_back(
        {"EyeTrackingAnimator", Value::Object{{"LeftEye", FaceLook.bone}, {"LeftEyeMax", FaceLook.mark}}});
  auto file = PlanOf(puppet, atlas, texture, y, scale);
  file.insert(file.end(), {{"skins", Value::Object{{"mask_chara1", Value::Object{}}}},
                           {"animators", animators},
                           {"followers", followers},
                           {"scenery", scenery},
                           {"settings", settings}});
  return QByteArray::fromStdString(WriteJson(Value(file)));
}

}  // namespace art
