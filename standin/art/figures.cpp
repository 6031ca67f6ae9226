#include <algorithm>
#include <cmath>
#include <map>

#include "base/json.h"
#include "standin/art/families.h"
#include "standin/art/figure.h"
#include "standin/art/kept.h"

namespace art {

namespace {

/// All pictures of a puppet on one sheet.
struct Atlas {
  QSize size;
  std::map<std::string, QPoint> places;  // pictures that look alike share one
};

Atlas Arrange(const Puppet& puppet) {
  constexpr int Width = 1400, Gap = 2;
  std::vector<const Cutout*> byHeight;
  for (auto& [name, picture] : puppet.pictures) byHeight.push_back(&picture);
  std::ranges::sort(byHeight, [](auto* a, auto* b) {
    return std::pair(b->image.height(), a->name) < std::pair(a->image.height(), b->name);
  });

  Atlas atlas;
  std::vector<const Cutout*> placed;
  QPoint next;
  int row = 0;
  for (auto* picture : byHeight) {
    const auto same = std::ranges::find_if(placed, [&](auto* other) { return other->image == picture->image; });
    if (same != placed.end()) {
      atlas.places[picture->name] = atlas.places[(*same)->name];
      continue;
    }
    if (next.x() + picture->image.width() > Width) next = {0, next.y() + row + Gap}, row = 0;
    atlas.places[picture->name] = next;
    next.rx() += picture->image.width() + Gap;
    row = std::max(row, picture->image.height());
    placed.push_back(picture);
  }
  atlas.size = {Width, next.y() + row};
  return atlas;
}

const Atlas& AtlasOf(const Student& who) {
  static KeptForStudents<Atlas> atlases;
  return atlases.Get(who, [&] { return Arrange(PuppetOf(who)); });
}

double Round(double value) { return std::round(value * 100) / 100 + 0.0; }

/// Each motion has a state and a trigger of its name. One that ends goes on with its loop, or else with the first
/// state.
Value BodyAnimator(const std::string& entry) {
  Value::Object states, clips;
  Value::List ways;
  for (auto& motion : Motions()) {
    clips.push_back({motion.Name, motion.ToValue()});
    states.push_back({motion.Name, Value::Object{{"clip", motion.Name}}});
    ways.push_back(Value::Object{{"to", motion.Name}, {"trigger", motion.Name}});
    if (motion.Loops) continue;
    const auto loop = motion.Name.ends_with("In") ? motion.Name.substr(0, motion.Name.size() - 2) + "Loop" : "";
    const bool exists = std::ranges::find(Motions(), loop, &Timeline::Name) != Motions().end();
    ways.push_back(Value::Object{{"from", motion.Name}, {"to", exists ? loop : entry}, {"atEnd", true}});
  }
  ways.push_back(Value::Object{{"to", "FirstCameraIn"}, {"trigger", "Camera_1"}});
  return Value::Object{{"entry", entry}, {"states", states}, {"ways", ways}, {"clips", clips}};
}

/// A face is a clip of a single moment, which changes the brows; eyes and mouth follow by their own animators.
Value FaceAnimator() {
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
  return Value::Object{{"entry", "Normal"}, {"states", states}, {"ways", ways}, {"clips", clips}};
}

/// Which bones the game finds under which key.
Value Followers() {
  const std::vector<std::pair<const char*, std::vector<const char*>>> groups{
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
  Value::List list;
  for (auto& [key, bones] : groups)
    list.push_back(Value::Object{{"key", key}, {"bones", Value::List(bones.begin(), bones.end())}});
  return list;
}

/// How a kind of figure stands: the place of its root, its size, what it does at first, and whether it has a place of
/// its own around it.
struct Stand {
  const char *folder, *ending, *shows;
  double y, scale;
  const char* entry;
  bool inScenery = false;
};

constexpr Stand Stands[] = {
    {"SCS/", "", "in stories", 0, 1, "IdlingLoop"},
    // Those behind a screen are seen down to the knees, with the middle of the screen as their origin.
    {"SBC/", "", "at home and behind screens", -985, 1.1, "IdlingLoop", true},
    {"SBM/", "", "in battle", 0, 1, "IdlingLoop"},
    {"SBM/", "_F", "in battle, in front", 0, 1, "IdlingLoop"},
    {"SBES/", "", "at a special skill", -985, 1.1, "ExtraSequenceIn", true},
    // Cockpits show a face: it lies in the middle.
    {"SBCV/", "", "on a battle panel", -1139 * 0.5, 0.5, "IdlingLoop"},
};

/// The face looks around: it moves on the head, and the fringe follows a little. Each has a bone that marks how far.
struct Look {
  const char *bone, *mark;
  double reach;
};
constexpr Look Face{"face", "face_max", 8}, Fringe{"hair_front", "hair_front_max", 3};

bool IsOfFace(const std::string& layer) { return layer == "eye" || layer == "brow" || layer == "mouth"; }

QByteArray Figure(const Student& who, const Stand& stand) {
  const auto& puppet = PuppetOf(who);
  const auto& atlas = AtlasOf(who);
  Value::List bones, slots;
  Value::Object regions;
  for (auto& bone : puppet.bones) {
    Value::Object one{{"name", bone.name}};
    if (bone.parent.empty()) {
      one.insert(one.end(), {{"x", 0}, {"y", stand.y}, {"scale", stand.scale}});
    } else {
      one.insert(one.end(), {{"parent", bone.parent}, {"x", Round(bone.place.x())}, {"y", Round(bone.place.y())}});
      if (bone.turn != 0) one.push_back({"turn", Round(bone.turn)});
    }
    bones.push_back(one);
  }
  bones.push_back(Value::Object{{"name", Face.bone}, {"parent", "head"}});
  for (auto& look : {Face, Fringe})
    bones.push_back(Value::Object{{"name", look.mark}, {"parent", "head"}, {"x", look.reach}});
  for (auto& layer : puppet.layers)
    slots.push_back(Value::Object{{"name", layer.name},
                                  {"bone", IsOfFace(layer.name) ? Face.bone : layer.bone},
                                  {"pictures", Value::List(layer.pictures.begin(), layer.pictures.end())}});
  for (auto& [name, picture] : puppet.pictures) {
    const auto place = atlas.places.at(name);
    regions.push_back({name, Value::List{place.x(), place.y(), picture.image.width(), picture.image.height(),
                                         Round(picture.joint.x()), Round(picture.joint.y())}});
  }
  static const Value followers = Followers(), face = FaceAnimator();
  const Value settings = Value::Object{{"EyeTrackingAnimator", Value::Object{{"LeftEye", Face.bone},
                                                                             {"LeftEyeMax", Face.mark},
                                                                             {"RightEye", Fringe.bone},
                                                                             {"RightEyeMax", Fringe.mark}}}};
  const std::string scenery = stand.inScenery ? std::string("TAB/") + who.place : "";
  const Value figure = Value::Object{{"texture", std::string("SCS/") + who.id + ".atlas.png"},
                                     {"detail", PuppetDetail},
                                     {"bones", bones},
                                     {"slots", slots},
                                     {"regions", regions},
                                     {"skins", Value::Object{{"mask_chara1", Value::Object{}}}},
                                     {"animators", Value::Object{{"body", BodyAnimator(stand.entry)}, {"face", face}}},
                                     {"followers", followers},
                                     {"scenery", scenery},
                                     {"settings", settings}};
  return QByteArray::fromStdString(WriteJson(figure));
}

void PaintAtlas(QPainter& p, const Student& who) {
  const auto& atlas = AtlasOf(who);
  for (auto& [name, picture] : PuppetOf(who).pictures) {
    p.setCompositionMode(QPainter::CompositionMode_Source);  // shared places are drawn more than once
    p.drawImage(atlas.places.at(name), picture.image);
  }
}

}  // namespace

void AddFigures(Catalog& world) {
  for (auto& who : Students()) {
    world.File(std::string("bundles/SCS/") + who.id + ".atlas.png", std::string(who.name) + ", parts of the figure",
               [&who] {
                 QImage sheet(AtlasOf(who).size, QImage::Format_ARGB32_Premultiplied);
                 sheet.fill(Qt::transparent);
                 QPainter p(&sheet);
                 PaintAtlas(p, who);
                 p.end();
                 return PngOf(sheet);
               });
    for (auto& stand : Stands)
      world.File(std::string("bundles/") + stand.folder + who.id + stand.ending + ".json",
                 std::string(who.name) + ", figure " + stand.shows, [&who, &stand] { return Figure(who, stand); });
  }
  const auto& guide = StudentOf("n10001");
  static constexpr Stand Walker{"", "", "", 0, 0.1, "0_12hour"}, Dummy{"", "", "", 0, 1, "IdlingLoop"},
      SceneDummy{"", "", "", -985, 1.1, "IdlingLoop", true};
  world.File("bundles/SYS/AFK_Mode.json", "the small figure in the menu", [&guide] { return Figure(guide, Walker); });
  world.File("bundles/SBCV/Dummy.json", "for missing figures on battle panels",
             [&guide] { return Figure(guide, Stands[5]); });
  for (auto& [kind, stand] : {std::pair("CharacterStand", &Dummy),
                              {"BackgroundCharacter", &SceneDummy},
                              {"BackgroundScene", &SceneDummy},
                              {"ExtraSkill", &SceneDummy}})
    world.File(std::string("bundles/Assets/Local/Dummies/") + kind + "/Dummy.json", "for missing figures",
               [&guide, stand] { return Figure(guide, *stand); });
}

}  // namespace art
