#include "standin/art/clips.h"
#include "standin/art/families.h"
#include "standin/art/figure.h"
#include "standin/art/figure_file.h"

namespace art {

namespace {

/// How a kind of figure stands: the place of its root, its size, what it does at first, and whether it has a place of
/// its own around it.
struct Stand {
  const char *folder, *ending, *shows;
  double y, scale;
  const char* entry;
  bool inScenery = false, isInStories = false;
};

constexpr Stand Stands[] = {
    {"SCS/", "", "in stories", 0, 1, "IdlingLoop", false, true},
    // Those behind a screen are seen down to the knees, with the middle of the screen as their origin.
    {"SBC/", "", "at home and behind screens", -985, 1.1, "IdlingLoop", true},
    // Cockpits show a face: it lies in the middle.
    {"SBCV/", "", "on a battle panel", -1139 * 0.5, 0.5, "IdlingLoop", true},
};

/// In a story the body answers to the face.
constexpr std::pair<const char*, const char*> Gestures[] = {
    {"Normal", "Gesture_Explain"},  {"Shy", "Gesture_Fidget"},    {"Delighted", "SecondCameraIn"},
    {"Angry", "Gesture_Insist"},    {"Sad", "Animation_1_In"},    {"Surprised", "ThirdCameraIn"},
    {"Confused", "Animation_3_In"}, {"Scared", "Gesture_Shrink"}, {"Custom", "Gesture_Insist"},
};

QByteArray Figure(const Student& who, const Stand& stand) {
  static const Value followers = StoryFollowers(), face = FaceAnimator();
  auto ways = Value::List{Value::Object{{"to", "FirstCameraIn"}, {"trigger", "Camera_1"}}};
  if (stand.isInStories) {
    for (auto& [face, gesture] : Gestures) ways.push_back(Value::Object{{"to", gesture}, {"trigger", face}});
  }
  const auto& [puppet, atlas] = DrawingOf(who);
  return Written({.puppet = puppet,
                  .atlas = atlas,
                  .texture = std::string("SCS/") + who.id + ".atlas.png",
                  .y = stand.y,
                  .scale = stand.scale,
                  .animators = Value::Object{{"body", AnimatorOf(puppet, MotionsOf(who), stand.entry, ways)},
                                             {"breath", AnimatorOf(puppet, Breath(), "Breath")},
                                             {"face", face}},
                  .followers = followers,
                  .scenery = stand.inScenery ? std::string("TAB/") + who.place : ""});
}

}  // namespace

void AddFigures(Catalog& world) {
  for (auto& who : Students()) {
    world.File(std::string("bundles/SCS/") + who.id + ".atlas.png", std::string(who.name) + ", parts of the figure",
               [&who] { return PngOf(SheetsOf(who).front()); });
    for (auto& stand : Stands)
      world.File(std::string("bundles/") + stand.folder + who.id + stand.ending + ".json",
                 std::string(who.name) + ", figure " + stand.shows, [&who, &stand] { return Figure(who, stand); });
  }
  const auto& guide = StudentOf("n10001");
  static constexpr Stand Walker{"", "", "", 0, 0.1, "0_12hour"}, Dummy{"", "", "", 0, 1, "IdlingLoop"},
      SceneDummy{"", "", "", -985, 1.1, "IdlingLoop", true};
  world.File("bundles/SYS/AFK_Mode.json", "the small figure in the menu", [&guide] { return Figure(guide, Walker); });
  world.File("bundles/SBCV/Dummy.json", "for missing figures on battle panels",
             [&guide] { return Figure(guide, Stands[2]); });
  for (auto& [kind, stand] : {std::pair("CharacterStand", &Dummy),
                              {"BackgroundCharacter", &SceneDummy},
                              {"BackgroundScene", &SceneDummy},
                              {"ExtraSkill", &SceneDummy}})
    world.File(std::string("bundles/Assets/Local/Dummies/") + kind + "/Dummy.json", "for missing figures",
               [&guide, stand] { return Figure(guide, *stand); });
}

}  // namespace art
