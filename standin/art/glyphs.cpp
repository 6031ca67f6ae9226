/*
 * Builds each sign as one filled outline, put together from simple shapes with the path operators:
 * | joins, - cuts away and & keeps what two shapes share. A name is looked up in a table of
 * builder functions, and the builder found there makes its path anew on each call, so nothing but
 * the table is kept between calls. Shapes lie around the origin with y growing downwards; the
 * sized form of Glyph scales and moves the finished path. Details such as eyes or a keyhole are
 * holes, so whatever lies behind a sign shows through them.
 */
#include "standin/art/glyphs.h"

#include <QTransform>
#include <functional>
#include <map>
#include <stdexcept>
#include <string>

#include "standin/art/brush.h"

namespace art {

namespace {

QPainterPath Bar(double x, double y, double width, double height, double radius = 4) {
  return Rounded(QRectF(x, y, width, height), radius);
}

// Turns about the origin, not about the path's own middle, and clockwise on the screen for
// positive degrees, since y points down. A part that shall turn in place must therefore be turned
// before it is moved.
QPainterPath Turned(const QPainterPath& path, double degrees) { return QTransform().rotate(degrees).map(path); }

QPainterPath Arrow() {
  QPainterPath path;
  // The corners run clockwise from the point at the top. addPolygon leaves its outline open, so
  // closeSubpath has to follow for the last edge to exist when the path is stroked.
  path.addPolygon(QPolygonF({{0, -46}, {42, 2}, {18, 2}, {18, 42}, {-18, 42}, {-18, 2}, {-42, 2}}));
  path.closeSubpath();
  return path;
}

QPainterPath Pencil() {
  // Four units stay empty between the parts: the tip ends at y -30 and the body begins at -26, the
  // body ends at 28 and the last piece begins at 32. The pencil is built upright and leans after
  // the parts are joined, so they share one turn.
  auto body = Bar(-12, -26, 24, 54, 2) | Bar(-12, 32, 24, 14, 6);
  QPainterPath tip(QPointF(0, -50));
  tip.lineTo(12, -30);
  tip.lineTo(-12, -30);
  tip.closeSubpath();
  return Turned(body | tip, 42);
}

// The dots give the right half from the top of the midline down to its foot; Even supplies the
// left half.
QPainterPath Shield() { return Even({{0, -46, true}, {20, -38}, {40, -36, true}, {40, 0}, {24, 30}, {0, 48, true}}); }

QPainterPath Planet() {
  // The ring is a flat oval with a smaller one cut out. Its turn of -22 degrees is repeated in the
  // lines below and must be changed together with them, or ring, gap and globe no longer line up.
  auto ring = Turned(Oval({}, 50, 17) - Oval({}, 39, 9), -22);
  // The globe first loses a tilted band, which leaves a gap beside the ring. After the ring is
  // joined, the part of the globe above y -2, measured before the turn, is added again and closes
  // the gap there, so the ring seems to pass behind the globe at the top and in front below.
  return (Circle({}, 27) - Turned(Oval({0, 3}, 45, 13), -22)) | ring |
         (Circle({}, 27) & Turned(Bar(-50, -50, 100, 48, 0), -22));
}

QPainterPath Person(double x, double scale) {
  // The head ends at y -1 and the shoulders begin at 4; this gap keeps the two apart.
  auto path = Circle({0, -20}, 19) | Even({{0, 4}, {22, 8}, {34, 30}, {32, 42, true}, {0, 42}});
  // QTransform applies the call written last first: the figure is scaled about the origin, then
  // moved by the unscaled x. With x 27 and scale 0.72 the head's centre (0, -20) comes to (27,
  // -14.4).
  return QTransform().translate(x, 0).scale(scale, scale).map(path);
}

const std::map<std::string, std::function<QPainterPath()>, std::less<>>& Signs() {
  // Made on the first call and kept until the program ends. The values are functions, so no path
  // is computed before its sign is asked for. std::less<> lets find take a std::string_view
  // without building a std::string. The keys are also written as plain text in grades.h, so a
  // renamed key must be changed there too.
  static const std::map<std::string, std::function<QPainterPath()>, std::less<>> signs{
      {"flame",
       [] {
         return Shape({{2, -50, true},
                       {14, -26},
                       {32, -4},
                       {34, 22},
                       {16, 46},
                       {-14, 46},
                       {-34, 24},
                       {-32, -2},
                       {-20, -18, true},
                       {-10, -6},
                       {-4, -24}}) -
                Shape({{2, 2, true}, {14, 20}, {12, 36}, {0, 42}, {-12, 36}, {-12, 22}});
       }},
      {"book",
       [] {
         // The page begins at x 3, so its mirror image ends at -3 and six units stay empty as the
         // fold.
         auto page =
             Shape({{3, -28, true}, {22, -38}, {48, -32, true}, {48, 0}, {48, 32, true}, {22, 28}, {3, 38, true}});
         return page | Mirrored(page);
       }},
      {"moon", [] { return Circle({-2, 0}, 44) - Circle({20, -12}, 38); }},
      {"heart", [] { return Heart({0, 2}, 88); }},
      {"star", [] { return Star({0, 4}, 50, 5, 0.52, 0.2); }},
      {"bulb",
       [] {
         // Minus binds tighter than |, but the brackets make plain that the slit is cut from the
         // glass alone. The bars of the base come afterwards and stay whole.
         return (Even({{0, -48}, {28, -38}, {36, -12}, {22, 10}, {16, 22, true}, {0, 22}}) - Bar(-3, -14, 6, 30, 3)) |
                Bar(-15, 27, 30, 9) | Bar(-10, 40, 20, 8);
       }},
      {"smile",
       [] {
         return Circle({}, 46) - Oval({-16, -12}, 6, 9) - Oval({16, -12}, 6, 9) -
                Shape({{-26, 8, true}, {0, 16}, {26, 8, true}, {14, 28}, {-14, 28}});
       }},
      {"pencil", Pencil},
      {"pencils", [] { return Pencil() | Mirrored(Pencil()); }},
      {"shield", Shield},
      {"wand",
       [] {
         return Turned(Bar(-6, -8, 12, 58), 40) | Star({18, -20}, 32, 4, 0.38, 0.1) |
                Star({-24, -30}, 14, 4, 0.38, 0.1);
       }},
      {"flag",
       [] {
         return Bar(-34, -48, 10, 96) | Shape({{-20, -42, true},
                                               {4, -46},
                                               {22, -36},
                                               {44, -40, true},
                                               {40, -16},
                                               {44, 6, true},
                                               {20, 10},
                                               {2, 0},
                                               {-20, 6, true}});
       }},
      {"hourglass",
       [] {
         auto bulb =
             Even({{0, -38, true}, {28, -38, true}, {24, -16}, {5, 0, true}, {24, 16}, {28, 38, true}, {0, 38, true}});
         return Bar(-36, -48, 72, 10) | Bar(-36, 38, 72, 10) | bulb;
       }},
      {"wing",
       [] {
         return Shape({{-40, 30, true},
                       {-34, -6},
                       {-6, -32},
                       {46, -42, true},
                       {40, -22},
                       {22, -14, true},
                       {34, -12},
                       {26, 4},
                       {8, 8, true},
                       {18, 12},
                       {8, 24},
                       {-14, 22, true},
                       {-26, 24}});
       }},
      {"up", Arrow},
      {"down", [] { return Turned(Arrow(), 180); }},
      {"care", [] { return Heart({0, 2}, 96) - (Bar(-6, -22, 12, 40) | Bar(-20, -8, 40, 12)); }},
      {"swirl",
       [] {
         return Stroke({{4, 2},
                        {-10, 0},
                        {-8, -18},
                        {12, -20},
                        {24, -2},
                        {12, 22},
                        {-16, 24},
                        {-36, 2},
                        {-26, -32},
                        {6, -44},
                        {36, -30}},
                       13, 0.1, 0.5);
       }},
      {"note",
       [] {
         return Oval({-24, 32}, 17, 13) | Oval({26, 24}, 17, 13) | Bar(-17, -36, 9, 70) | Bar(33, -44, 9, 70) |
                Shape({{-17, -34, true}, {42, -46, true}, {42, -24, true}, {-17, -12, true}});
       }},
      {"planet", Planet},
      {"shoe",
       [] {
         return Shape({{-44, -24, true},
                       {-20, -30, true},
                       {-8, -16},
                       {10, -6},
                       {36, 2},
                       {47, 18},
                       {44, 26, true},
                       {-44, 26, true}}) |
                Bar(-46, 30, 92, 10, 5);
       }},
      {"quill",
       [] {
         return Shape({{44, -46, true}, {38, -10}, {12, 20}, {-18, 26, true}, {-20, 4}, {0, -26}}) |
                Stroke({{-44, 46}, {-30, 32}, {-14, 16}}, 8, 0.1, 0.1);
       }},
      {"leaf",
       [] {
         // The vein is cut from the blade before the stem is joined; the other way round, the cut
         // could run into the stem.
         return Shape({{40, -44, true}, {44, 2}, {16, 34}, {-24, 30, true}, {-36, -4}, {-8, -34}}) -
                    Stroke({{-26, 32}, {-4, 6}, {24, -24}}, 6, 0.05, 0.6) |
                Stroke({{-42, 46}, {-34, 38}, {-24, 28}}, 8, 0.1, 0.1);
       }},
      {"wave",
       [] {
         QPainterPath path;
         // One wavy stroke is repeated at three heights, 24 units apart.
         for (double y : {-24.0, 0.0, 24.0})
           path |=
               Stroke({{-46, y + 6}, {-30, y - 8}, {-12, y + 8}, {8, y - 8}, {28, y + 8}, {46, y - 6}}, 13, 0.12, 0.12);
         return path;
       }},
      {"bolt",
       [] {
         QPainterPath path;
         path.addPolygon(QPolygonF({{10, -50}, {-32, 8}, {-4, 8}, {-12, 50}, {32, -10}, {4, -10}}));
         path.closeSubpath();
         return path;
       }},
      {"pin", [] { return Even({{0, -46}, {30, -34}, {34, -6}, {0, 48, true}}) - Circle({0, -14}, 13); }},
      {"check", [] { return Stroke({{-36, 4, true}, {-12, 28, true}, {38, -28, true}}, 16, 0.04, 0.04); }},
      {"question",
       [] {
         return Stroke({{-22, -24}, {-14, -42}, {10, -42}, {22, -24}, {10, -6}, {0, 6}, {0, 18}}, 15, 0.06, 0.06) |
                Circle({0, 38}, 9);
       }},
      {"person", [] { return Person(0, 1.05); }},
      {"people", [] { return Person(-27, 0.72) | Person(27, 0.72) | Person(0, 0.95); }},
      {"lock",
       [] {
         // The bar at the end cuts the shackle off at y -6, the top edge of the body. Its rounded
         // lower end is thus gone before the union and can't fill any of the keyhole.
         return (Bar(-34, -6, 68, 50, 12) - Circle({0, 14}, 7) - Bar(-3, 14, 6, 16, 3)) |
                (Rounded({-22, -46, 44, 60}, 22) - Rounded({-11, -35, 22, 50}, 11) - Bar(-40, -6, 80, 40, 0));
       }},
      {"plus", [] { return Bar(-8, -40, 16, 80, 8) | Bar(-40, -8, 80, 16, 8); }},
      {"gift",
       [] {
         // The ribbon is empty space between four blocks: 12 units wide from x -6 to 6, and 6
         // units high from y 0 to 6.
         return Bar(-42, -16, 36, 16) | Bar(6, -16, 36, 16) | Bar(-36, 6, 30, 40) | Bar(6, 6, 30, 40) |
                Shape({{-2, -18, true}, {-30, -22}, {-30, -42}, {-12, -42}}) |
                Shape({{2, -18, true}, {30, -22}, {30, -42}, {12, -42}});
       }},
      {"crown",
       [] {
         return Shape({{-44, -26, true},
                       {-20, -4, true},
                       {0, -42, true},
                       {20, -4, true},
                       {44, -26, true},
                       {36, 22, true},
                       {-36, 22, true}}) |
                Bar(-36, 28, 72, 11);
       }},
      {"cog", [] { return Cog({}, 48, 8, 16); }},
      {"eye",
       [] {
         // The inner brackets take the small circle out of the iris before the iris is cut from
         // the eye, so that circle stays filled as a glint inside the hole.
         return Shape({{-48, 0, true}, {0, -32}, {48, 0, true}, {0, 32}}) - (Circle({}, 18) - Circle({6, -6}, 6));
       }},
      {"target", [] { return Circle({}, 46) - Circle({}, 34) | Circle({}, 24) - Circle({}, 12) | Circle({}, 5); }},
      {"drop", [] { return Even({{0, -48, true}, {20, -12}, {32, 18}, {18, 42}, {0, 46}}); }},
      {"snow",
       [] {
         QPainterPath path;
         // Each arm is a bar from the centre to y -48 with two twigs. A twig is turned by 45
         // degrees about the origin first and then moved up by 26, so both grow from the same
         // place on the arm. The whole arm is turned last, by 60 degrees for each step.
         for (int i = 0; i < 6; ++i)
           path |= Turned(Bar(-5, -48, 10, 48, 5) | Turned(Bar(-4, -14, 8, 18, 4), 45).translated(0, -26) |
                              Turned(Bar(-4, -14, 8, 18, 4), -45).translated(0, -26),
                          i * 60);
         return path;
       }},
      {"gem",
       [] {
         return Shape({{-30, -36, true}, {30, -36, true}, {48, -10, true}, {0, 44, true}, {-48, -10, true}}) -
                Bar(-40, -13, 80, 5, 0);
       }},
      {"ball",
       [] {
         return Circle({}, 46) - Stroke({{-40, -30}, {-12, -8}, {-12, 24}, {-26, 44}}, 5, 0.02, 0.02) -
                Stroke({{40, -30}, {12, -8}, {12, 24}, {26, 44}}, 5, 0.02, 0.02);
       }},
      {"camera",
       [] {
         // Cutting away a ring, not a disc, leaves the inner circle of radius 13 filled as the
         // lens.
         return (Bar(-46, -24, 92, 62, 14) | Bar(-18, -40, 36, 22, 8)) - (Circle({0, 8}, 22) - Circle({0, 8}, 13));
       }},
      {"trophy",
       [] {
         auto cup = Even({{0, -44, true}, {28, -44, true}, {24, -8}, {0, 12}});
         auto ears = Oval({-28, -24}, 18, 16) - Oval({-28, -24}, 9, 8);
         return cup | (ears - cup) | (Mirrored(ears) - cup) | Bar(-6, 8, 12, 20, 2) | Bar(-26, 28, 52, 15, 5);
       }},
      {"flower",
       [] {
         QPainterPath path;
         for (int i = 0; i < 5; ++i) path |= Turned(Oval({0, -27}, 18, 22), i * 72);
         // The middle is cut after the petals are joined. They reach to within 5 units of the
         // centre, so a hole of radius 11 trims each of them.
         return path - Circle({}, 11);
       }},
  };
  return signs;
}

}  // namespace

QPainterPath Glyph(std::string_view name) {
  const auto sign = Signs().find(name);
  // An unknown name is an error of the caller and throws; no empty path is returned that would
  // leave a sign silently out of a picture.
  if (sign == Signs().end()) throw std::invalid_argument("No glyph named " + std::string(name));
  return sign->second();
}

QPainterPath Glyph(std::string_view name, QPointF center, double size) {
  // Signs are drawn 100 units wide, hence the division. Scaling acts before the move: with size 50
  // and centre (200, 100), the point (0, -46) comes to (200, 77). A size of 0 shrinks the sign to
  // a point.
  return QTransform().translate(center.x(), center.y()).scale(size / 100, size / 100).map(Glyph(name));
}

}  // namespace art
