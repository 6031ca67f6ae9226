/*
 * Paints seven robots of three kinds and assembles them as puppets. PuppetOf() takes a row of the
 * table, looks up the sizes of its kind in BuildOf(), sets up the joints and hangs pictures on
 * them. The painters draw around their own joint at (0, 0), with y growing downwards. Head and
 * face are tied together by the screen in Build: the head carries it empty, and the faces are
 * separate pictures laid over it, which the clips from MovesOf() choose by name.
 */
#include "standin/art/battle/robots.h"

#include <cmath>
#include <string>

#include "standin/art/brush.h"
#include "standin/art/glyphs.h"
#include "standin/art/palette.h"

namespace art {

using palette::Hex;

namespace {

constexpr double Line = 4;
constexpr QColor Steel = Hex(0x9fb0cc), Screen = Hex(0x25315c), Glass = Hex(0x8ff0ff);

// Rows of one kind share sizes and painters and differ in their two colours: the first is for the
// large shells, the second for parts such as caps, gloves, lids and feet.
constexpr Robot AllRobots[] = {
    {"900101", "practice dummy of the runners", RobotKind::Dummy, Hex(0xff8a5c), Hex(0xfff0c8)},
    {"900102", "practice dummy of the record club", RobotKind::Dummy, Hex(0x4f9ff2), Hex(0xe6f3ff)},
    {"900103", "practice dummy of the stargazers", RobotKind::Dummy, Hex(0x8a6fe6), Hex(0xffe690)},
    {"900201", "ball thrower, green", RobotKind::Pitcher, Hex(0x3fb98c), Hex(0xfff2b8)},
    {"900202", "ball thrower, red", RobotKind::Pitcher, Hex(0xf0646e), Hex(0xffe0a8)},
    {"900301", "tea robot", RobotKind::Teapot, Hex(0xf4f0ff), Hex(0x7d63e0)},
    {"900302", "tea robot in gold", RobotKind::Teapot, Hex(0xffd66a), Hex(0xe0566c)},
};

/// A shell of painted metal with a strip of light.
void Shell(QPainter& p, const QPainterPath& shape, QColor color, double line = Line) {
  // Light and shade are measured on the bounding box, so they run from its upper left to its lower
  // right whatever the shape, even for a ring such as the teapot's handle.
  const auto box = shape.boundingRect();
  Fill(p, shape,
       Across(box.topLeft(), box.bottomRight(),
              {{0, Bright(color, 0.4)}, {0.35, color}, {0.75, Shaded(color, 0.22)}, {1, Shaded(color, 0.5)}}));
  Inside(p, shape, [&] {
    Soft(p,
         Oval({box.left() + box.width() * 0.3, box.top() + box.height() * 0.2}, box.width() * 0.2, box.height() * 0.1),
         Clear(palette::White, 0.75), 5);
    // Taking away a copy moved up and to the left leaves a strip of up to 9 along the right and
    // lower edges, which is darkened.
    Fill(p, shape - shape.translated(-9, -9), Clear(Shaded(color, 0.9), 0.22));
  });
  Rim(p, shape, Outline(color), line);
}

void Bolt(QPainter& p, QPointF place, double radius) {
  Shell(p, Circle(place, radius), Steel, 2.6);
  Fill(p, Rounded({place.x() - radius * 0.6, place.y() - 1.6, radius * 1.2, 3.2}, 1.4), Outline(Steel));
}

/// A face on a screen: eyes and mouth as light.
void PaintScreenFace(QPainter& p, QRectF box, const char* mood) {
  const std::string_view is = mood;
  // For the dummy's screen of 212 by 138, the eyes stand 46.64 to either side of the middle and
  // size is 19.32.
  const double x = box.center().x(), y = box.center().y(), eye = box.width() * 0.22, size = box.height() * 0.14;
  for (int side : {-1, 1}) {
    const QPointF place(x + side * eye, y - box.height() * 0.08);
    Glow(p, place, size * 2.2, Clear(Glass, 0.4));
    if (is == "dizzy") {
      // Two bars at right angles make a cross for an eye.
      for (int turn : {45, -45})
        At(p, place, turn, 1,
           [&] { Fill(p, Rounded({-size, -size * 0.24, size * 2, size * 0.48}, size * 0.2), Glass); });
    } else if (is == "happy") {
      // The ends lie lower than the middle, which makes an arch, a laughing eye.
      Fill(p,
           Stroke({{place.x() - size, place.y() + size * 0.5},
                   {place.x(), place.y() - size * 0.6},
                   {place.x() + size, place.y() + size * 0.5}},
                  size * 0.6, 0.1, 0.1),
           Glass);
    } else {
      // "ready" ends up here, and so does a mood without a branch of its own. The lid is painted
      // over the eye in the colour of the screen, so it has to come second. It hangs lower towards
      // the middle of the face, and side mirrors it for the other eye.
      Fill(p, Rounded({place.x() - size * 0.7, place.y() - size, size * 1.4, size * 2}, size * 0.7), Glass);
      // Lids that mean business.
      Fill(p,
           Shape({{place.x() - side * size * 1.3, place.y() - size * 0.2, true},
                  {place.x() - side * size * 1.3, place.y() - size * 1.7, true},
                  {place.x() + side * size * 1.3, place.y() - size * 1.7, true},
                  {place.x() + side * size * 1.3, place.y() - size * 1.1, true}}),
           Screen);
    }
  }
  const double low = y + box.height() * 0.24, wide = box.width() * 0.1;
  // The sign turns the mouth: at 7 the corners lie 3.5 above low and the middle 3.5 below, a
  // smile; at -6 the corners hang.
  const double bend = is == "dizzy" ? -6 : 7;
  Fill(p, Stroke({{x - wide, low - bend * 0.5}, {x, low + bend * 0.5}, {x + wide, low - bend * 0.5}}, 6, 0.2, 0.2),
       Glass);
}

void PaintScreen(QPainter& p, QRectF box, double radius) {
  Body(p, Rounded(box.adjusted(-11, -11, 11, 11), radius + 9), Steel, Line);
  Fill(p, Rounded(box, radius), Across(box.topLeft(), box.bottomRight(), {{0, Bright(Screen, 0.18)}, {1, Screen}}));
  Fill(p,
       Shape({{box.left() + 14, box.top() + 10},
              {box.left() + box.width() * 0.4, box.top() + 10, true},
              {box.left() + box.width() * 0.16, box.bottom() - 10, true},
              {box.left() + 12, box.bottom() - 20}}),
       Clear(palette::White, 0.1));
}

/// How a robot is built: where its joints are, and the screen that is its face.
struct Build {
  double hips, head;        // heights above the ground and above the chest's joint
  QPointF shoulder, thigh;  // from their joints, on the right
  double upperArm, lowerArm, leg;
  QRectF screen;
};

constexpr Build BuildOf(RobotKind kind) {
  // The dummy takes the default, so a new kind without a case would get its sizes, while
  // PaintHead() would give it nothing but a screen.
  switch (kind) {
    case RobotKind::Pitcher: return {330, 330, {176, -236}, {74, 10}, 118, 116, 142, {-92, -110, 184, 122}};
    case RobotKind::Teapot: return {380, 400, {214, -250}, {86, 10}, 138, 140, 166, {-106, -190, 212, 136}};
    default: return {390, 320, {150, -230}, {62, 10}, 128, 126, 172, {-106, -176, 212, 138}};
  }
}

void PaintHead(QPainter& p, const Robot& robot) {
  // PuppetOf() paints the faces into this same rectangle, so head and face fit without further
  // numbers.
  const auto box = BuildOf(robot.kind).screen;
  switch (robot.kind) {
    case RobotKind::Dummy:
      // The ears and the antenna come before the head, whose shell covers their inner ends.
      for (int side : {-1, 1}) {
        Shell(p, Rounded({side * 158.0 - 22, -150, 44, 100}, 20), robot.accent);
        Bolt(p, {side * 158.0, -100}, 13);
      }
      Fill(p, Rounded({-5, -290, 10, 60}, 4), Outline(Steel));
      Shell(p, Circle({0, -300}, 21), palette::Coral);
      Shell(p, Even({{0, -250}, {104, -236}, {156, -160}, {150, -60}, {92, 6}, {0, 12}}), robot.color);
      break;
    case RobotKind::Pitcher:
      // The outlines for Even run down the right half, from the top middle to the bottom middle.
      // The peak of the cap points to the left alone and is therefore a Shape.
      Shell(p, Even({{0, -176}, {110, -168}, {150, -110}, {146, -20}, {110, 26}, {0, 30}}), robot.color);
      Shell(p, Even({{0, -204}, {90, -194}, {148, -142}, {150, -122, true}, {0, -134}}), robot.accent);  // a cap
      Shell(p, Shape({{-60, -140, true}, {-176, -126}, {-188, -108, true}, {-60, -116, true}}), robot.accent);
      break;
    case RobotKind::Teapot:
      // Spout and handle come first, so that the pot covers the places where they join it.
      Shell(p,
            Shape({{120, -60},
                   {214, -70},
                   {236, -200},
                   {286, -246, true},
                   {322, -214, true},
                   {282, -150},
                   {262, -30},
                   {140, 30}}),
            robot.color);                                                           // the spout
      Shell(p, (Circle({-196, -90}, 92) - Circle({-196, -90}, 56)), robot.accent);  // the handle
      Shell(p, Even({{0, -232}, {120, -220}, {190, -140}, {196, -40}, {130, 40}, {0, 52}}), robot.color);
      Shell(p, Even({{0, -296}, {70, -282}, {128, -226}, {124, -214, true}, {0, -206}}), robot.accent);  // the lid
      Shell(p, Circle({0, -312}, 28), palette::Gold);
      break;
  }
  PaintScreen(p, box, 34);
}

void PaintChest(QPainter& p, const Robot& robot) {
  switch (robot.kind) {
    case RobotKind::Dummy: {
      Body(p, Rounded({-46, -330, 92, 60}, 18), Steel, Line);
      Shell(p, Even({{0, -300}, {116, -286}, {152, -214}, {126, -60}, {78, 10}, {0, 18}}), robot.color);
      const QPointF middle(0, -146);  // what one aims at
      // From the largest to the smallest, because each disc covers the middle of the one before.
      // What stays visible are bands 26, 24 and 24 wide around a centre of 18.
      for (auto [radius, color] :
           {std::pair{92.0, robot.accent}, {66.0, palette::Coral}, {42.0, robot.accent}, {18.0, palette::Coral}})
        Body(p, Circle(middle, radius), color, 3);
      return;
    }
    case RobotKind::Pitcher:
      Body(p, Rounded({-50, -340, 100, 60}, 18), Steel, Line);
      Shell(p, Rounded({-168, -310, 336, 320}, 66), robot.color);
      Shell(p, Circle({0, -150}, 104), Steel);
      Fill(p, Circle({0, -150}, 82), Hex(0x2c3658));
      Body(p, Circle({-6, -142}, 58), palette::White, 3);  // the next ball is ready
      for (int side : {-1, 1})
        Fill(p, Stroke({{side * 50.0 - 6, -180}, {side * 26.0 - 6, -142}, {side * 50.0 - 6, -104}}, 5, 0.2, 0.2),
             palette::Coral);
      for (int side : {-1, 1})
        for (double y : {-274.0, -26.0}) Bolt(p, {side * 132.0, y}, 13);
      return;
    case RobotKind::Teapot:
      Body(p, Rounded({-62, -420, 124, 80}, 20), Steel, Line);
      Shell(p, Even({{0, -372}, {150, -356}, {214, -262}, {206, -110}, {130, 8}, {0, 18}}), robot.color);
      Shell(p, Even({{0, -330, true}, {120, -318}, {150, -200}, {118, -40}, {0, -22}}), robot.accent);  // an apron
      Body(p, Rounded({-66, -176, 132, 96}, 20), Bright(robot.accent, 0.35), Line);
      Fill(p, Glyph("heart", {0, -236}, 76), palette::White);
      for (int side : {-1, 1}) Bolt(p, {side * 172.0, -262}, 14);
      return;
  }
}

void PaintHips(QPainter& p, const Robot& robot) {
  // The thigh hoses reach 32 beyond their joints, so with 40 this plate covers their tops: 102
  // against 94 for the dummy.
  const double half = BuildOf(robot.kind).thigh.x() + 40;
  Shell(p, Rounded({-half, -34, half * 2, 74}, 32), Shaded(robot.color, 0.25));
}

/// Rings of rubber between two joints.
void PaintHose(QPainter& p, double length, double half) {
  // Rings are as high as half and follow at 0.72 of that, so they overlap and leave no gap. An
  // upper arm of 128 with half at 26 gets seven, from 0 to 112.32. half has to be above 0, or y
  // would not advance and the loop would not end.
  for (double y = 0; y <= length; y += half * 0.72)
    Shell(p, Rounded({-half, y - half * 0.5, half * 2, half}, half * 0.5), Steel, 2.8);
}

void PaintHandOf(QPainter& p, const Robot& robot, int side) {
  if (robot.kind == RobotKind::Teapot) {  // cups for fists
    Shell(p, Circle({side * 58.0, 44}, 30) - Circle({side * 58.0, 44}, 15), robot.accent);
    Shell(p, Even({{0, -18}, {40, -8}, {62, 78, true}, {0, 84}}), palette::White);
    return Shell(p, Oval({0, 80}, 62, 15), Hex(0xd9a25e), 3);
  }
  // The thumb lies towards the body, on the opposite side from the ear of the teacup above. It is
  // painted first, so that the glove covers its root.
  const auto thumb = Oval({-side * 46.0, 20}, 20, 34);
  Shell(p, thumb, robot.accent);
  Shell(p, Rounded({-50, -20, 100, 104}, 44), robot.accent);  // a soft glove: nobody gets hurt
  Fill(p, Stroke({{-30, 12}, {0, 20}, {30, 12}}, 6, 0.2, 0.2), Clear(Outline(robot.accent), 0.7));
}

void PaintFootOf(QPainter& p, const Robot& robot) {
  Shell(p, Even({{0, -34}, {44, -30}, {66, 6}, {70, 34, true}, {0, 36}}), robot.accent);
  Fill(p, Rounded({-68, 24, 136, 14}, 6), Outline(Steel));
}

}  // namespace

std::span<const Robot> Robots() { return AllRobots; }

Puppet PuppetOf(const Robot& robot) {
  const auto build = BuildOf(robot.kind);
  // The picture around a joint, which a painter should not leave. The highest part is the teapot's
  // neck, at -420.
  constexpr QRectF Room(-380, -460, 760, 760);
  Puppet puppet{.detail = robot.kind == RobotKind::Teapot ? 1.0 : 0.8};  // the large one is seen from near
  auto sided = [](const char* name, int side) { return std::string(name) + (side < 0 ? "_left" : "_right"); };

  // Parents are joined before their children. Knee and shin share one place, as do shoulder and
  // arm, and elbow and forearm; the pictures hang on shin, arm and forearm.
  puppet.Join("root", "", {});
  puppet.Join("hips", "root", {0, -build.hips});
  puppet.Join("chest", "hips", {0, -24});
  for (int side : {-1, 1}) {
    puppet.Join(sided("thigh", side), "hips", {side * build.thigh.x(), build.thigh.y()}, -side * 3);
    puppet.Join(sided("knee", side), sided("thigh", side), {0, build.leg});
    puppet.Join(sided("shin", side), sided("knee", side), {});
    // What is left of the height after hips, thigh and leg, less 36, because the foot is painted
    // about that far below its joint: 390 - 172 - 10 - 36 = 172 for the dummy. The turn undoes the
    // thigh's, so that the sole lies flat.
    puppet.Join(sided("foot", side), sided("shin", side), {0, build.hips - build.leg - build.thigh.y() - 36}, side * 3);
    puppet.Join(sided("shoulder", side), "chest", {side * build.shoulder.x(), build.shoulder.y()});
    puppet.Join(sided("arm", side), sided("shoulder", side), {}, -side * 16);
    puppet.Join(sided("elbow", side), sided("arm", side), {0, build.upperArm}, side * 6);
    puppet.Join(sided("forearm", side), sided("elbow", side), {});
    puppet.Join(sided("hand", side), sided("forearm", side), {0, build.lowerArm});
    puppet.Join(sided("guarding", side), "chest", {side * 210.0, -60});
  }
  puppet.Join("head", "chest", {0, -build.head});
  puppet.Join("gear", "hand_right", {0, 30});
  puppet.Join("gear_tip", "gear", {0, 60});
  // This point hangs from the root and not from the chest, so a swaying body does not carry it
  // along. Beside() in moves.cpp sets its x to 540.
  puppet.Join("strike_point", "root", {0, -build.hips - 180});
  puppet.Join("damage", "chest", {0, -150});
  puppet.Join("focus_point", "chest", {0, -190});
  puppet.Join("fx_point", "chest", {0, -150});
  puppet.Join("status_point", "head", {0, -330});

  // Layers go from back to front: legs, hips, chest, head, face, arms. The painters capture side
  // and build by reference, so they have to run before their loop goes on.
  for (int side : {-1, 1}) {
    puppet.Hang(sided("foot", side), Room, [&](QPainter& p) { PaintFootOf(p, robot); });
    puppet.Hang(sided("shin", side), Room, [&](QPainter& p) { PaintHose(p, build.hips - build.leg - 60, 27); });
    puppet.Hang(sided("thigh", side), Room, [&](QPainter& p) { PaintHose(p, build.leg, 32); });
  }
  puppet.Hang("hips", Room, [&](QPainter& p) { PaintHips(p, robot); });
  puppet.Hang("chest", Room, [&](QPainter& p) { PaintChest(p, robot); });
  puppet.Hang("head", Room, [&](QPainter& p) { PaintHead(p, robot); });
  Layer mood{"mood", "head", {}};
  for (auto* word : {"ready", "happy", "dizzy"}) {
    // The three faces share one room and one joint, so they can replace each other in place.
    // PaintScreenFace() compares the same words that MovesOf() writes into its mood tracks.
    puppet.pictures.emplace(
        word, CutOut(word, Room, puppet.detail, [&](QPainter& p) { PaintScreenFace(p, build.screen, word); }));
    mood.pictures.push_back(word);
  }
  puppet.layers.push_back(mood);
  for (int side : {-1, 1}) {
    puppet.Hang(sided("arm", side), Room, [&](QPainter& p) {
      PaintHose(p, build.upperArm, 26);
      Shell(p, Circle({}, 52), robot.color);
    });
    puppet.Hang(sided("forearm", side), Room, [&](QPainter& p) { PaintHose(p, build.lowerArm, 26); });
    puppet.Hang(sided("hand", side), Room, [&](QPainter& p) { PaintHandOf(p, robot, side); });
  }
  // Broader shoulders get a broader ground: 225 for the dummy, 321 for the teapot.
  puppet.Ground(build.shoulder.x() * 1.5);
  return puppet;
}

}  // namespace art
