/*
 * Adds to the catalogue the files and pictures that show students and robots in battle, in special
 * skills and in stories. A puppet goes out as two entries, an atlas image and a JSON description
 * naming it, and both ask the same getter for the drawing, so parts and coordinates agree.
 * AddFighters walks the students, then the robots, and hands the catalogue callbacks; FileOf,
 * AddSpecial and AddBack supply the animators and the points that effects follow. The callbacks
 * hold references to the entries of Students() and Robots(), which must therefore outlive them.
 */
#include <algorithm>
#include <memory>
#include <mutex>

#include "base/motion/pose.h"
#include "standin/art/battle/moves.h"
#include "standin/art/battle/robots.h"
#include "standin/art/brush.h"
#include "standin/art/clips.h"
#include "standin/art/families.h"
#include "standin/art/figure_file.h"
#include "standin/art/kept.h"
#include "standin/art/mesh_painter.h"
#include "standin/art/palette.h"

/// Who fights: students seen from behind ("_B") and from the front ("_F"), and the clubs' robots.
namespace art {

namespace {

/// Effects leave from the gear; those of a motion are found under its name.
Value Followers(const std::string& tip) {
  // These groups hang on fixed places of the body, whatever tip is passed in.
  FollowerGroups groups{{"root", {"root"}},
                        {"damage", {"damage"}},
                        {"booster", {"foot_left", "foot_right", "guarding_left", "guarding_right"}},
                        {"status_point", {"status_point"}},
                        {"focus_point", {"focus_point"}},
                        {"san_point", {"strike_point"}},
                        {"fx_point", {"foot_left", "foot_right", "chest", "head"}}};
  // One group per name, each following nothing but the tip; a new motion with effects at the gear
  // needs its name here.
  for (auto* key : {"default", "esan_point", "fx_barrel", "double", "triple", "cast", "support", "extra", "extracast"})
    groups.push_back({key, {tip}});
  // A throw follows the left hand as well as the tip.
  groups.push_back({"throw", {tip, "hand_left"}});
  return FollowersOf(groups);
}

// Takes the fighter by value because the leg length is known only once the drawing exists; the
// caller's copy stays as it was.
QByteArray FileOf(const Drawing& drawing, const std::string& texture, Fighter who) {
  constexpr double HipsOfStudents = 680;
  // The puppet must have a bone named "hips", since the result of the search is used without a
  // check.
  auto hips = std::ranges::find(drawing.puppet.bones, "hips", &Bone::name)->place.y();
  // Leg length relative to a student's: hips at 340 give 340 / 680 = 0.5, and MovesOf below gets
  // the fighter with this value already set.
  who.legs = hips / HipsOfStudents;
  // Both triggers lead to the same SlideIn motion, so the entries differ in the trigger alone.
  auto slide = [](const char* trigger) {
    return Value::Object{{"to", "SlideIn"}, {"trigger", trigger}, {"when", "ManualSequence"}};
  };
  Value::Object animators{{"body", AnimatorOf(drawing.puppet, MovesOf(who), "IdlingLoop",
                                              {slide("SequenceIn"), slide("DoubleSequenceIn")})}};
  // A puppet without this brow picture gets no face animator and moves with its body alone.
  if (drawing.puppet.pictures.contains("brow_angry")) animators.push_back({"face", FaceAnimator("Angry")});
  return Written({.puppet = drawing.puppet,
                  .atlas = drawing.atlas,
                  .texture = texture,
                  .animators = animators,
                  .followers = Followers("gear_tip"),
                  .settings = {{"MecanimController", Value::Object{{"VfxData", Value::List{"booster", "BattleSmokeFoot",
                                                                                           GatheringOf(who)}}}}}});
}

/// The moment of a special skill, seen down to the knees from nearby.
template <class GetDrawing>
void AddSpecial(Catalog& world, std::string id, const std::string& name, std::string place, GetDrawing drawing) {
  // The JSON names the texture without the "bundles/" that both entries are filed under; change
  // the two together.
  const auto key = "SBES/" + id, texture = key + ".atlas.png", shows = name + " at a special skill";
  world.File("bundles/" + texture, shows + ", parts",
             [drawing] { return PngOf(Drawn(drawing().puppet, drawing().atlas)); });
  // The getter is copied into both callbacks and called several times here, so it has to return a
  // kept drawing instead of making a new one.
  world.File("bundles/" + key + ".json", shows, [drawing, texture, place] {
    return Written(
        {.puppet = drawing().puppet,
         .atlas = drawing().atlas,
         .texture = texture,
         .y = -985,
         .scale = 1.1,
         .animators = Value::Object{{"body", AnimatorOf(drawing().puppet, SpecialMoves(), "ExtraSequenceIn")}},
         .followers = Followers("gear_tip"),
         .scenery = "TAB/" + place});
  });
}

void PaintBehindRobot(QPainter& p, const Robot& robot, QRectF box) {
  p.fillRect(box, Across(box.topLeft(), box.bottomRight(),
                         {{0, Lit(robot.color, 0.8)}, {0.6, Lit(robot.color, 0.5)}, {1, Lit(robot.color, 0.15)}}));
  // The burst sits 20 below the middle and grows with the height: 300 gives 261, 640 gives about
  // 557.
  Burst(p, box.center() + QPointF(0, 20), box.height() * 0.87, 18, 6, Clear(palette::White, 0.3));
}

/// A robot's face on the battle's panels and lists.
void PaintRobotIcon(QPainter& p, const Robot& robot, const Drawing& drawing) {
  PaintBehindRobot(p, robot, {0, 0, 300, 300});
  // The order is the stacking order, so "ready" covers "head"; a robot's puppet needs both
  // pictures.
  for (auto* part : {"head", "ready"}) {
    const auto& picture = drawing.puppet.pictures.at(part);
    // Dividing by the detail cancels the resolution the parts were drawn at: 0.68 at detail 1,
    // 0.34 at detail 2, the same size on the icon.
    const double size = 0.68 / drawing.puppet.detail;
    p.save();
    p.translate(150, 226);
    p.scale(size, size);
    // Drawing from minus the joint puts the joint itself at (150, 226), so both parts meet there
    // whatever their image sizes.
    p.drawImage(-picture.joint, picture.image);
    p.restore();
  }
}

/// All of a robot, as it stands.
void PaintRobotCard(QPainter& p, const Robot& robot, const Drawing& drawing) {
  // Painted before the painter is moved and scaled below, because the box is in the picture's own
  // coordinates.
  PaintBehindRobot(p, robot, {0, 0, 360, 640});
  // The plan and the sheets further down come from the same puppet and atlas, which keeps the
  // mesh's texture coordinates valid.
  const ::Pose pose(
      std::make_shared<const FigurePlan>(FigurePlan::From(PlanOf(drawing.puppet, drawing.atlas, "")).value()));
  Mesh mesh;
  pose.Draw(mesh);
  p.translate(180, 590);
  p.scale(0.48, 0.48);
  PaintMesh(p, mesh, SheetsOf(Drawn(drawing.puppet, drawing.atlas)));
}

/// Seen from behind in stories, in the clothes of the day and with empty hands.
void AddBack(Catalog& world, const Student& who) {
  const auto key = std::string("SCBS/") + who.id, texture = key + ".atlas.png",
             shows = std::string(who.name) + " in stories, from behind";
  auto drawing = [&who]() -> const Drawing& {
    // One static serves all students, as the lambda has a single type, so Get must be told which
    // student is meant.
    static KeptForStudents<Drawing> kept;
    return kept.Get(who, [&] { return Drawing(BackOf(who)); });
  };
  world.File("bundles/" + texture, shows + ", parts",
             [drawing] { return PngOf(Drawn(drawing().puppet, drawing().atlas)); });
  world.File("bundles/" + key + ".json", shows, [&who, drawing, texture] {
    return Written({.puppet = drawing().puppet,
                    .atlas = drawing().atlas,
                    .texture = texture,
                    .animators = Value::Object{{"body", AnimatorOf(drawing().puppet, MotionsOf(who), "IdlingLoop")}},
                    .followers = StoryFollowers()});
  });
}

}  // namespace

void AddFighters(Catalog& world) {
  // The counter lives in the lambda and advances with every fighter added, so the order of the
  // calls decides the paces.
  auto add = [&, count = 0](const std::string& key, const std::string& shows, Fighter who, auto drawing) mutable {
    // Spreads the paces from 0.9 to 1.1 so that neighbours don't move in step: the first five get
    // 1.05, 0.95, 1.1, 1.0 and 0.9, then the cycle repeats.
    who.pace = 0.9 + 0.05 * (++count * 3 % 5);
    const auto texture = key + ".atlas.png";
    world.File("bundles/" + texture, shows + ", parts",
               [drawing] { return PngOf(Drawn(drawing().puppet, drawing().atlas)); });
    // Copies the fighter after its pace is set; the leg length follows in FileOf.
    world.File("bundles/" + key + ".json", shows, [=] { return FileOf(drawing(), texture, who); });
  };
  for (auto& who : Students()) {
    for (bool isFromBehind : {true, false}) {
      add(std::string("SBM/") + who.id + (isFromBehind ? "_B" : "_F"),
          std::string(who.name) + (isFromBehind ? " in battle, from behind" : " in battle, from the front"),
          {.inSkirt = who.bottom == Bottom::Skirt, .club = who.team}, [&who, isFromBehind]() -> const Drawing& {
            // Front views are kept at index 0 and back views at 1; a single store would mix up the
            // two drawings of a student.
            static KeptForStudents<Drawing> kept[2];
            constexpr double Detail = 0.8;  // on the field they are far away
            return kept[isFromBehind].Get(who, [&] { return Drawing(FighterOf(who, isFromBehind, Detail)); });
          });
    }
    // Keeps its own front view at PuppetDetail, apart from the coarser one for the field.
    AddSpecial(world, who.id, who.name, who.place, [&who]() -> const Drawing& {
      static KeptForStudents<Drawing> kept;
      return kept.Get(who, [&] { return Drawing(FighterOf(who, false, PuppetDetail)); });
    });
    AddBack(world, who);
  }
  for (auto& robot : Robots()) {
    // A once_flag can't be copied, so the pair is shared by pointer and the copies of the getter
    // use one flag and one drawing. If the drawing throws, the flag stays unset and the next call
    // tries again.
    auto kept = std::make_shared<std::pair<std::once_flag, Drawing>>();
    auto drawing = [&robot, kept]() -> const Drawing& {
      std::call_once(kept->first, [&] { kept->second = Drawing(PuppetOf(robot)); });
      return kept->second;
    };
    // Robots have a front view only and start from a default Fighter, without skirt or club set
    // here.
    add(std::string("SBM/") + robot.id + "_F", robot.name, {}, drawing);
    world.Picture(std::string("bundles/ICS/") + robot.id, std::string(robot.name) + ", face", {300, 300},
                  [&robot, drawing](QPainter& p) { PaintRobotIcon(p, robot, drawing()); });
    world.Picture(std::string("bundles/ICV/") + robot.id, std::string(robot.name) + ", tall", {360, 640},
                  [&robot, drawing](QPainter& p) { PaintRobotCard(p, robot, drawing()); });
    constexpr auto Fountain = "20024";
    if (robot.kind == RobotKind::Teapot) AddSpecial(world, robot.id, robot.name, Fountain, drawing);
  }
}

}  // namespace art
