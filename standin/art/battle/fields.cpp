/*
 * Builds five places for contests out of flat pictures and enters them in a catalog. A builder for
 * each place starts from the planes for sky, ground and court, adds a backdrop and things beside
 * the court, and pairs these planes with functions that paint their pictures. The two halves meet
 * only through file names, so a plane and its painting have to build theirs from the same field
 * and part. AddBattleFields keeps the finished fields for good and registers one JSON layout and
 * several pictures for each, with painters that can run later. Scattered details come from Chance
 * with fixed numbers, so one and the same call can be repeated to find a point again.
 */
#include <cmath>
#include <string>
#include <vector>

#include "base/json.h"
#include "standin/art/brush.h"
#include "standin/art/cast.h"
#include "standin/art/families.h"
#include "standin/art/glyphs.h"
#include "standin/art/palette.h"
#include "standin/art/places.h"

/// Where contests are held. A field is built of planes in a world in which a student is 20 high: the ground, a court in
/// its middle, and what stands around it, nearer and further away.
namespace art {

namespace {

using palette::Hex;

// Sizes and places are in units of the world. A larger z is further away: the court lies around z
// = 0 and the sky stands at 430. Members are filled by position in Standing and Basics, so a new
// one belongs at the end and needs a default.
struct Plane {
  const char* name;
  std::string picture;
  double x, y, z;  // of its middle
  bool lies;
  double width, height;
  int order;
  bool isMirrored = false;
};

/// Standing on the ground.
Plane Standing(const char* name, std::string picture, double x, double z, double width, double height, int order,
               double sunk = 0) {
  // Half the height lifts the middle so that the lower edge rests on the ground, and sunk lowers
  // it again, to hide the empty strip that pictures have below their foot. A tower 60 high and
  // sunk by 2 has its middle at 28 and its lower edge at -2.
  return {name, std::move(picture), x, height / 2 - sunk, z, false, width, height, order};
}

/// What closes the view behind a field. Mirrored at both ends, it goes on as far as the widest screens look.
void AddBackdrop(std::vector<Plane>& planes, const Plane& middle) {
  // Three copies side by side: a stand 760 wide at x = 0 also comes at -760 and 760 and covers
  // 2280 in all. The middle must not itself be an element of planes, since the growing vector
  // could move it away from under the reference.
  for (int side : {-1, 0, 1}) {
    planes.push_back(middle);
    planes.back().x += side * middle.width;
    // Turning only the outer copies makes equal edges of the picture meet at both seams, so a
    // picture needs no matching left and right ends.
    planes.back().isMirrored = side != 0;
  }
}

// AddBattleFields unpacks these members by position, and the helpers below fill them the same way,
// so their order matters. What paint captures has to live as long as the painting, or be a copy.
struct Painting {
  std::string name, shows;
  QSize size;
  std::function<void(QPainter&)> paint;
  bool isOpaque = false;
};
// The id becomes part of file names and catalog keys, so it has to differ from field to field. The
// text in shows is used only to describe the entries of the catalog.
struct Field {
  std::string id, shows;
  std::vector<Plane> planes;
  std::vector<Painting> paintings;
};

// The height follows from the proportions of the screen, because the sky is painted as a whole
// screen and would be stretched otherwise.
constexpr double SkyWidth = 1700, SkyHeight = SkyWidth * ScreenHeight / ScreenWidth;
// Painters of ground and court work in these same units, so a change here moves the edge of their
// pictures but not the shapes drawn with fixed numbers.
constexpr double GroundWidth = 1300, GroundDepth = 620, CourtSize = 190;
// The ground gets one pixel for a unit of the world, 1300 for 1300, while the court gets 2048 /
// 190, nearly 11, because its thin lines are less than 2 units wide.
constexpr QSize SkyPixels(1600, 900), GroundPixels(1300, 620), CourtPixels(2048, 2048), FarPixels(2048, 340);

// FileOf("Beach", "sky.jpg") gives "BattleFields/Beach.sky.jpg". A plane whose part differs from
// that of its painting would ask for a picture that is not painted here.
std::string FileOf(const std::string& field, const char* part) { return "BattleFields/" + field + "." + part; }

/// The horizon of the picture comes where the world has its own.
Painting SkyOf(const std::string& field, const Hour& hour, const std::function<void(Scene&)>& more) {
  // The hour is held by reference and the painter outlives this call, so pass one of the lasting
  // hours and not a temporary. The function more is copied.
  return {FileOf(field, "sky.jpg"), "the sky", SkyPixels,
          [&hour, more](QPainter& p) {
            // After this, painters can use the coordinates of the screen whatever SkyPixels is.
            // The sky itself is painted before more, which therefore draws over it.
            p.scale(SkyPixels.width() / ScreenWidth, SkyPixels.height() / ScreenHeight);
            Scene s(p, hour, 640);
            s.Sky();
            more(s);
          },
          true};
}

/// In units of the world around the middle of the field.
Painting GroundOf(const std::string& field, const std::function<void(QPainter&)>& paint) {
  // Being opaque, the picture has to be covered from edge to edge by paint, which is why the
  // grounds begin by filling the whole of GroundWidth by GroundDepth.
  return {FileOf(field, "ground.jpg"), "the ground", GroundPixels,
          [paint](QPainter& p) {
            // Shifting before scaling puts the origin in the middle of the picture. Upwards in the
            // picture is away from the viewer: the plane has its middle at z = 105, so a point at
            // y lies at z = 105 - y.
            p.translate(GroundPixels.width() / 2.0, GroundPixels.height() / 2.0);
            p.scale(GroundPixels.width() / GroundWidth, GroundPixels.height() / GroundDepth);
            paint(p);
          },
          true};
}
// Not opaque, unlike the ground: whatever paint leaves free around the floor stays clear and shows
// the ground below. The picture ends 95 from the middle on all sides, so floors have to keep
// within that.
Painting CourtOf(const std::string& field, const std::function<void(QPainter&)>& paint) {
  return {FileOf(field, "court.png"), "the court", CourtPixels, [paint](QPainter& p) {
            p.translate(CourtPixels.width() / 2.0, CourtPixels.height() / 2.0);
            p.scale(CourtPixels.width() / CourtSize, CourtPixels.height() / CourtSize);
            paint(p);
          }};
}
/// A strip of hills, houses or trees, 1920 by 320, with the ground at 300.
Painting FarOf(const std::string& field, const char* part, const Hour& hour, const std::function<void(Scene&)>& paint) {
  // The strip is six times as wide as high, so its plane should be too: 900 by 150, or 760 by 126.
  // The ground at 300 leaves 20 of 320 below it, which for a plane 126 high is about 7.9, hence a
  // sinking of 8 there.
  return {FileOf(field, part), "far away", FarPixels, [&hour, paint](QPainter& p) {
            p.scale(FarPixels.width() / ScreenWidth, FarPixels.height() / 320.0);
            Scene s(p, hour, 300);
            paint(s);
          }};
}
/// One thing, 400 by 400, with its foot at (200, 384).
Painting ThingOf(const std::string& field, const char* part, const Hour& hour,
                 const std::function<void(Scene&)>& paint) {
  // 560 pixels at a scale of 1.4 give the 400 units. The foot at 384 leaves 16 below it, or 4
  // percent: a plane of 48 has to sink by about 2 to stand on the ground.
  return {FileOf(field, part), "beside the court", {560, 560}, [&hour, paint](QPainter& p) {
            p.scale(1.4, 1.4);
            Scene s(p, hour);
            paint(s);
          }};
}

/// The planes that every field has, from far to near.
std::vector<Plane> Basics(const std::string& field) {
  // The sky is placed so that row 640 of its picture comes 40 above the ground: its upper edge is
  // at SkyHeight * 640 / ScreenHeight + 40, and going down to that row takes away the first part.
  // At z = 430 it stands just behind the ground, which ends at 105 + 310 = 415. The court is
  // raised by 0.02 so that the two lying planes do not fall together.
  return {{"sky", FileOf(field, "sky.jpg"), 0, SkyHeight * (640.0 / ScreenHeight) - SkyHeight / 2 + 40, 430, false,
           SkyWidth, SkyHeight, -9},
          {"ground", FileOf(field, "ground.jpg"), 0, 0, 105, true, GroundWidth, GroundDepth, -7},
          {"court", FileOf(field, "court.png"), 0, 0.02, 0, true, CourtSize, CourtSize, -6}};
}

// The wide, pale line goes first, as a soft edge for the sharp one on top. A width of 0.9 gives an
// edge of 1.98.
void Marking(QPainter& p, const QPainterPath& line, QColor color, double width) {
  Rim(p, line, Clear(color, 0.35), width * 2.2);
  Rim(p, line, color, width);
}
QPainterPath Straight(double x1, double y1, double x2, double y2) {
  QPainterPath line(QPointF(x1, y1));
  line.lineTo(x2, y2);
  return line;
}

/// Lines that sports need: a middle, two halves, and a place for each of six.
void CourtLines(QPainter& p, QColor color, double width) {
  // The box reaches 62 to the sides and 72 to the ends, so a floor has to be larger than that.
  Marking(p, Rounded({-62, -72, 124, 144}, 6), color, width);
  Marking(p, Straight(-62, 0, 62, 0), color, width);
  Marking(p, Circle({}, 17), color, width);
  for (int half : {-1, 1}) {
    // Two rows of three in each half. The numbers keep things apart: the near row begins at 25 - 6
    // = 19, outside the middle circle of 17, and the far row ends at 45 + 6 = 51, before the line
    // at 58.
    for (double row : {25.0, 45.0})
      for (int place : {-1, 0, 1}) Rim(p, Circle({place * 20.0, half * row}, 6), Clear(color, 0.6), width * 0.7);
    Marking(p, Straight(-62, half * 58.0, 62, half * 58.0), Clear(color, 0.8), width * 0.7);
  }
}

// ---- Fields

/// The hall in which the schools practise: tiles of light below a sky that a machine draws.
Field Simulation() {
  const std::string id = "Simulation";
  Field field{id, "the practice hall", Basics(id)};
  field.paintings = {
      SkyOf(id, Noon,
            [](Scene& s) {
              s.Clouds(301, 330, 640, 9, 620);
              // Rings of a machine that draws the sky.
              for (double radius : {260.0, 420.0, 600.0})
                Rim(s.p, Circle({960, 600}, radius), Clear(palette::White, 0.5), 5);
              // Marks every 10 degrees, starting at 440, just outside the ring of 420. Every third
              // one is 44 long instead of 14, which makes twelve long ones, 30 degrees apart.
              for (int i = 0; i < 36; ++i)
                At(s.p, {960, 600}, i * 10, 1,
                   [&] { Fill(s.p, Rounded({440, -3, i % 3 ? 14.0 : 44.0, 6}, 3), Clear(palette::White, 0.7)); });
              Glow(s.p, {960, 610}, 620, Clear(palette::White, 0.55));
            }),
      GroundOf(id,
               [](QPainter& p) {
                 const QRectF all(-GroundWidth / 2, -GroundDepth / 2, GroundWidth, GroundDepth);
                 p.fillRect(all, Across({0, all.top()}, {0, all.bottom()},
                                        {{0, Hex(0x5d9fe0)}, {0.35, Hex(0x3f7fca)}, {1, Hex(0x2f62ae)}}));
                 // The counts are chosen to pass the edges: 33 * 20 = 660 against half a width of
                 // 650, and 16 * 19 = 304 plus the size of a tile against half a depth of 310.
                 for (int x = -33; x <= 33; ++x)
                   for (int y = -16; y <= 16; ++y) {
                     // Odd rows are shifted by half a tile, as in a honeycomb. For negative odd
                     // rows y % 2 is -1, which also counts as true, so the pattern goes on
                     // unbroken through the middle.
                     const QPointF place(x * 20 + (y % 2 ? 10 : 0), y * 19);
                     // One number decides both colour and strength, so the white tiles are also
                     // the strongest: 0.9 gives white at 0.05 + 0.108 = 0.158. The offset keeps
                     // the second argument positive, from 17 to 83.
                     const double chance = Chance(400 + y, x + 50);
                     Fill(p, Polygon(place, 10.8, 6, 0.1, 30),
                          Clear(chance > 0.82 ? palette::White : Hex(0x9fd0ff), 0.05 + 0.12 * chance));
                   }
               }),
      CourtOf(id,
              [](QPainter& p) {
                // 16 wider than the lines of the court on each side, and still 7 short of the edge
                // of the picture at its ends, which leaves room for the soft border.
                const auto floor = Rounded({-78, -88, 156, 176}, 12);
                Soft(p, floor, Clear(Hex(0x2a6fb8), 0.5), 4);
                Fill(p, floor,
                     Across({-78, -88}, {78, 88}, {{0, Hex(0x6fb0ea)}, {0.5, Hex(0x4f92d8)}, {1, Hex(0x3b78c2)}}));
                // The tiles run past the floor, to 86.4 against 78 at the sides, and are cut off
                // along its rounded outline.
                Inside(p, floor, [&] {
                  for (int x = -9; x <= 9; ++x)
                    for (int y = -11; y <= 11; ++y) {
                      const QPointF place(x * 9.6 + (y % 2 ? 4.8 : 0), y * 8.4);
                      Rim(p, Polygon(place, 5.2, 6, 0.08, 30), Clear(Hex(0xc4e4ff), 0.3), 0.28);
                      if (Chance(430 + y, x + 20) > 0.86)
                        Fill(p, Polygon(place, 4.7, 6, 0.08, 30), Clear(Hex(0xa8dcff), 0.25));
                    }
                  // The bands fill the space between the line at 58 and the end of the box at 72,
                  // so they have to change together with CourtLines. Light blue marks the half
                  // nearer to the viewer, coral the further one.
                  for (int half : {-1, 1})
                    p.fillRect(QRectF(-62, half > 0 ? 58 : -72, 124, 14),
                               Clear(half > 0 ? Hex(0x2fd0f0) : palette::Coral, 0.55));
                });
                CourtLines(p, Hex(0xf2fbff), 0.9);
                // Has to come after CourtLines: it hides the piece of the middle line inside the
                // circle and makes a clean ground for the signs. With 16.4 it stops just inside
                // the ring of 17, whose line is 0.9 wide.
                Fill(p, Circle({}, 16.4), Clear(palette::White, 0.8));
                // Signs and colours are paired by position, so the order here has to follow
                // Schools(), which must have at least three entries.
                const char* signs[] = {"leaf", "wave", "star"};
                for (int i = 0; i < 3; ++i)
                  Fill(p, Glyph(signs[i], {(i - 1) * 9.4, i == 1 ? -3.0 : 3.0}, 8.6), Schools()[i].color);
                Rim(p, floor, palette::White, 1.6);
              }),
      FarOf(id, "arcs.png", Noon,
            [](Scene& s) {
              // A low stand with flags of the clubs all around.
              auto& p = s.p;
              for (int row = 0; row < 4; ++row) {
                // Rows go from back to front, 22 apart but 24 high, so that no gap opens between
                // them. The heads rise 7 above their own row and therefore have to be drawn after
                // the row behind.
                const double top = 214 + row * 22;
                p.fillRect(QRectF(0, top, 1920, 24), Mix(Hex(0x86b8ea), Hex(0x3f6fb8), row * 0.3));
                for (int i = 0; i < 150; ++i) {
                  const double x = i * 12.8 + (row % 2 ? 6 : 0);
                  // Leaves a seat empty. The 150 seats, 12.8 apart, fill the width of 1920
                  // exactly.
                  if (Chance(450 + row, i) < 0.3) continue;
                  const QColor coats[] = {palette::Coral, palette::Sun,   palette::Mint,
                                          palette::Sky,   palette::Lilac, palette::White};
                  Fill(p, Circle({x, top - 3}, 4), Mix(Hex(0xffe3d0), Hex(0x7a5444), Chance(460 + row, i) * 0.3));
                  // The index relies on Chance staying below 1: 0.99 * 6 gives 5, the last coat,
                  // while a full 1 would give 6 and read past the end. Head, coat and empty seat
                  // use different first arguments, so they vary independently.
                  Fill(p, Rounded({x - 5, top, 10, 12}, 4),
                       Mix(coats[static_cast<int>(Chance(470 + row, i) * 6)], Hex(0x4f80c4), 0.3));
                }
              }
              p.fillRect(QRectF(0, 296, 1920, 24), Hex(0x28509a));
              for (int i = 0; i < 16; ++i) {
                const double x = 60 + i * 120;
                // Four teams take turns over the 16 flags, so Teams() must have at least four
                // entries.
                const auto& team = Teams()[i % 4];
                p.fillRect(QRectF(x - 2.5, 92, 5, 132), Hex(0xf7fbff));
                const auto flag = Shape({{x, 94, true},
                                         {x + 34, 100},
                                         {x + 62, 92, true},
                                         {x + 60, 138, true},
                                         {x + 32, 146},
                                         {x, 138, true}});
                Fill(p, flag,
                     Across({x, 0}, {x + 62, 0},
                            {{0, Bright(team.color, 0.15)}, {0.6, team.color}, {1, Bright(team.color, 0.3)}}));
                Fill(p, Glyph(team.glyph, {x + 31, 119}, 32), palette::White);
              }
            }),
      ThingOf(id, "tower.png", Noon,
              [](Scene& s) {
                auto& p = s.p;
                // A post with a lamp and a screen.
                Body(p, Rounded({188, 120, 24, 266}, 10), Hex(0xe3eefa), 3);
                Body(p, Rounded({150, 362, 100, 24}, 10), Hex(0x9fc2e4), 3);
                Body(p, Rounded({70, 40, 260, 150}, 20), Hex(0xf7fbff), 4);
                Fill(p, Rounded({84, 54, 232, 122}, 12),
                     Across({84, 54}, {316, 176}, {{0, Hex(0x57b9f7)}, {1, Hex(0x2a78d8)}}));
                Fill(p, Glyph("trophy", {200, 112}, 92), palette::White);
                Glow(p, {200, 110}, 150, Clear(palette::White, 0.2));
              }),
  };
  // This backdrop has order -5, in front of ground and court, while those of the other fields have
  // -8, behind both.
  AddBackdrop(field.planes, Standing("stand", FileOf(id, "arcs.png"), 0, 215, 760, 126, -5, 8));
  for (int side : {-1, 1}) {
    // The further pair stands just behind the court, at z = 96 against its edge of 95. The nearer
    // pair is beside it and so has to stand further out: 128 - 30 = 98 keeps even the edges of its
    // planes off the court.
    field.planes.push_back(Standing("tower", FileOf(id, "tower.png"), side * 112.0, 96, 60, 60, -4, 2));
    field.planes.push_back(Standing("tower", FileOf(id, "tower.png"), side * 128.0, 10, 60, 60, -4, 2));
  }
  return field;
}

/// The running track before the school, in the time of the cherry blossoms.
Field Ground() {
  const std::string id = "Ground";
  Field field{id, "the school's sports field", Basics(id)};
  field.paintings = {
      SkyOf(id, Morning, [](Scene& s) { s.Sun({420, 260}, 34), s.Clouds(311, 260, 640, 9, 700); }),
      GroundOf(id,
               [](QPainter& p) {
                 const QRectF all(-GroundWidth / 2, -GroundDepth / 2, GroundWidth, GroundDepth);
                 p.fillRect(all, Hex(0x93cf74));
                 // Only odd strips are painted, so the base colour shows as the other half of the
                 // mown pattern. 34 strips of 19 make 646, enough for the depth of 620.
                 for (int i = 0; i < 34; ++i)
                   if (i % 2)
                     p.fillRect(QRectF(-GroundWidth / 2, -GroundDepth / 2 + i * 19, GroundWidth, 19),
                                Clear(Hex(0xb4e48c), 0.6));
                 for (int i = 0; i < 900; ++i)
                   Fill(p,
                        Oval({(Chance(501, i) - 0.5) * GroundWidth, (Chance(502, i) - 0.5) * GroundDepth},
                             2 + 6 * Chance(503, i), 1 + 2 * Chance(504, i)),
                        Clear(i % 4 ? Hex(0x6fb75a) : Hex(0xffd3e2), 0.4));
                 // The track lies around the court, whose middle is 105 nearer than that of this picture.
                 p.translate(0, 105);
                 // The corner radius is half the height, 128 and 96, which turns both ends into
                 // half circles. The inner edge, 118 by 96, leaves just enough room for the court,
                 // which reaches 95.
                 const auto outer = Rounded({-190, -128, 380, 256}, 128), inner = Rounded({-118, -96, 236, 192}, 96);
                 Fill(p, outer - inner, Hex(0xe88e66));
                 // Five lines, from the inner edge of the track at 0 to the outer one at 1; the
                 // bound of 1.01 lets the last one in. Halfway, at 0.5, x is 154 and y is 112. A
                 // change to the track's outlines has to be made in these sums too.
                 for (double lane = 0; lane <= 1.01; lane += 0.25) {
                   const double x = 118 + 72 * lane, y = 96 + 32 * lane;
                   Rim(p, Rounded({-x, -y, 2 * x, 2 * y}, y), Clear(palette::White, 0.95), 1.6);
                 }
               }),
      CourtOf(id,
              [](QPainter& p) {
                // This is the outline of the sand and hides the name of the Field that is being
                // built outside.
                const auto field = Rounded({-80, -90, 160, 180}, 20);
                Soft(p, field, Clear(Hex(0xe7c996), 0.95), 5);
                Fill(p, field,
                     Across({-80, -90}, {80, 90}, {{0, Hex(0xf7e2b8)}, {0.5, Hex(0xefd3a0)}, {1, Hex(0xe4c188)}}));
                Inside(p, field, [&] {
                  // Grains are spread over 164 by 184, a little more than the sand, so that they
                  // are as dense at its edge as in the middle; the clip takes off the rest.
                  for (int i = 0; i < 1400; ++i)
                    Fill(p,
                         Oval({(Chance(511, i) - 0.5) * 164, (Chance(512, i) - 0.5) * 184}, 0.2 + 0.8 * Chance(513, i),
                              0.15 + 0.4 * Chance(514, i)),
                         Clear(i % 3 ? Hex(0xc99f66) : Hex(0xfff3d8), 0.5));
                  // Both ends of a scratch ask Chance with the same arguments and get the same
                  // start, so each scratch is 8 long and 1 down, wherever it falls.
                  for (int i = 0; i < 70; ++i)
                    Fill(p,
                         Stroke({{(Chance(515, i) - 0.5) * 150, (Chance(516, i) - 0.5) * 170},
                                 {(Chance(515, i) - 0.5) * 150 + 8, (Chance(516, i) - 0.5) * 170 + 1}},
                                0.5, 0.5, 0.5),
                         Clear(Hex(0xbb8f58), 0.5));
                });
                CourtLines(p, palette::White, 1.3);
                // Petals come after the lines and outside the clip, so they lie on top of the
                // paint and also past the sand, which is only 160 wide, on the clear border of the
                // picture.
                for (int i = 0; i < 130; ++i)
                  At(p, {(Chance(517, i) - 0.5) * 180, (Chance(518, i) - 0.5) * 180}, Chance(519, i) * 360, 1,
                     [&] { Fill(p, Oval({}, 0.9, 0.55), Clear(Hex(0xffb7cf), 0.9)); });
              }),
      FarOf(id, "school.png", Morning,
            [](Scene& s) {
              s.Hills(521, 300, 150, Hex(0x7ab98a), 0.45);
              // The building ends at 92 + 208 = 300, the ground of the strip, and its middle is at
              // 470 + 490 = 960, the middle of the strip. Trees and bushes follow because they
              // stand before it.
              s.School({470, 92, 980, 208}, 0.08);
              for (int i = 0; i < 22; ++i)
                s.Tree(530 + i, 40 + i * 88, 306, 92 + 46 * Chance(531, i), i % 3 ? Hex(0xffb7cf) : Hex(0x6fbf68),
                       0.15);
              for (int i = 0; i < 24; ++i) s.Bush(560 + i, i * 84, 304, 120, Hex(0x63b35e), 0.08);
            }),
      ThingOf(id, "tree.png", Morning, [](Scene& s) { s.Tree(577, 200, 388, 372, Hex(0xffb7cf)); }),
      ThingOf(id, "tent.png", Morning,
              [](Scene& s) {
                auto& p = s.p;
                for (double x : {64.0, 328.0}) Body(p, Rounded({x, 180, 10, 206}, 4), Hex(0xe8eef6), 2);
                p.fillRect(QRectF(74, 300, 254, 12), Hex(0xf7fbff));
                p.fillRect(QRectF(74, 312, 254, 56), Clear(Hex(0x5fa8e8), 0.95));
                Fill(p, Glyph("flag", {200, 340}, 44), palette::White);
                for (int i = 0; i < 8; ++i) {
                  // A stripe of the roof is 40 wide below and a quarter of that above, drawn
                  // together around x = 200. The first runs from 40 to 80 below and from 160 to
                  // 170 above, and its neighbour begins exactly there.
                  const double x = 40 + i * 40;
                  Fill(p,
                       Shape({{200 + (x - 200) * 0.25, 92, true},
                              {200 + (x - 160) * 0.25, 92, true},
                              {x + 40, 188, true},
                              {x + 20, 204},
                              {x, 188, true}}),
                       i % 2 ? palette::White : palette::Coral);
                }
              }),
  };
  AddBackdrop(field.planes, Standing("school", FileOf(id, "school.png"), 0, 330, 900, 150, -8, 8));
  // Each entry is x, z and size. All six feet lie outside the track, which reaches 190 to the
  // sides and 128 away from the middle of the court.
  const double places[][3] = {{-150, 250, 90}, {150, 262, 96}, {-205, 180, 92},
                              {208, 190, 96},  {-226, 90, 96}, {230, 96, 92}};
  for (auto& [x, z, size] : places)
    field.planes.push_back(Standing("tree", FileOf(id, "tree.png"), x, z, size, size, -4, 3));
  for (int side : {-1, 1})
    field.planes.push_back(Standing("tent", FileOf(id, "tent.png"), side * 96.0, 128, 52, 52, -4, 1.5));
  return field;
}

/// The beach below Shiomi, late in the day.
Field Beach() {
  const std::string id = "Beach";
  Field field{id, "the beach", Basics(id)};
  field.paintings = {
      SkyOf(id, Evening, [](Scene& s) { s.Sun({1240, 560}, 54), s.Clouds(321, 250, 620, 9, 760), s.Sea(636, 1080); }),
      GroundOf(id,
               [](QPainter& p) {
                 const double left = -GroundWidth / 2, top = -GroundDepth / 2;
                 p.fillRect(QRectF(left, top, GroundWidth, GroundDepth), Hex(0xf2cf9f));
                 // The sea comes in from far away.
                 for (auto [reach, color] : {std::tuple{212.0, Hex(0xf9e9d2)},
                                             {204.0, Hex(0xa9d6d2)},
                                             {186.0, Hex(0x6fbcc8)},
                                             {150.0, Hex(0x4a9fc0)}}) {
                   // The four areas are painted from the widest to the narrowest, each covering
                   // most of the one before, so only strips of foam and shallow water remain. The
                   // ends lie 20 beyond the picture to keep its corners filled.
                   std::vector<Dot> shore{{left - 20, top - 20, true}};
                   // All four areas use the same Chance(601, i), so their edges run in parallel,
                   // 8, 18 and 36 apart. The widest reaches at most 212 + 12 from the far edge,
                   // which is z = 191, well behind the court.
                   for (int i = 0; i <= 14; ++i)
                     shore.push_back({left + i * GroundWidth / 14, top + reach + 12 * Chance(601, i)});
                   shore.push_back({-left + 20, top - 20, true});
                   Fill(p, Shape(shore), color);
                 }
                 for (int i = 0; i < 260; ++i) {
                   // The glints keep to the first 175 from the far edge, short of the 186 where
                   // the darker water gives way to the shallows.
                   const double x = left + Chance(602, i) * GroundWidth, y = top + Chance(603, i) * 175,
                                size = 6 + 26 * Chance(604, i);
                   Fill(p, Stroke({{x - size, y}, {x, y - 1.5}, {x + size, y}}, 1.6, 0.5, 0.5),
                        Clear(Hex(0xffe9c8), 0.6));
                 }
                 // Two chances are added up, so the grains are densest in the middle of their
                 // range and thin out to both ends. They begin at 40 - 120 = -80, just below the
                 // furthest foam at -86, and those past 310 fall outside the picture.
                 for (int i = 0; i < 700; ++i)
                   Fill(p,
                        Oval({left + Chance(605, i) * GroundWidth, 40 - Chance(606, i) * 120 + Chance(607, i) * 380},
                             2 + 9 * Chance(608, i), 1 + 2 * Chance(609, i)),
                        Clear(i % 2 ? Hex(0xdcae7a) : Hex(0xffe9c9), 0.4));
               }),
      CourtOf(id,
              [](QPainter& p) {
                // Again the outline of the sand, not the Field outside.
                const auto field = Rounded({-82, -92, 164, 184}, 30);
                Soft(p, field, Clear(Hex(0xf6d9ae), 0.95), 7);
                Inside(p, field, [&] {
                  p.fillRect(QRectF(-90, -95, 180, 190),
                             Across({-80, -90}, {80, 90}, {{0, Hex(0xfbe3bd)}, {1, Hex(0xeec690)}}));
                  for (int i = 0; i < 320; ++i) {  // ripples of the wind
                    const double x = (Chance(611, i) - 0.5) * 170, y = (Chance(612, i) - 0.5) * 186,
                                 size = 3 + 8 * Chance(613, i);
                    Fill(p, Stroke({{x - size, y}, {x, y - 0.8}, {x + size, y + 0.3}}, 0.8, 0.5, 0.5),
                         Clear(i % 2 ? Hex(0xd9a870) : Hex(0xfff0d4), 0.5));
                  }
                });
                CourtLines(p, Hex(0x3f8fd8), 1.4);  // tape
                for (int i = 0; i < 26; ++i)
                  Fill(p,
                       Glyph(i % 3 ? "star" : "flower", {(Chance(614, i) - 0.5) * 170, (Chance(615, i) - 0.5) * 180},
                             3.4),
                       Clear(i % 2 ? palette::White : palette::Coral, 0.85));
              }),
      FarOf(id, "cape.png", Evening,
            [](Scene& s) {
              auto& p = s.p;
              const auto cape = s.Tone(Hex(0x6f8f86), 0.35);
              // The cape fades towards the colour of the air at its foot, which makes it look
              // distant.
              Fill(p, Shape({{-20, 306, true}, {-20, 196, true}, {160, 172}, {360, 214}, {560, 262}, {760, 306, true}}),
                   Across({0, 170}, {0, 306}, {{0, cape}, {1, Mix(cape, s.hour.air, 0.4)}}));
              Body(p, Shape({{206, 186, true}, {246, 186, true}, {240, 74, true}, {212, 74, true}}), Hex(0xfff6ea), 2);
              for (double y : {96.0, 140.0}) p.fillRect(QRectF(210, y, 32, 18), Hex(0xe8705e));
              // The glow comes before lamp and roof, so it shines around them and does not wash
              // out their colours.
              Glow(p, {226, 60}, 90, Clear(Hex(0xfff0b8), 0.9));
              Body(p, Rounded({210, 48, 32, 26}, 5), Hex(0xfff0b8), 2);
              Body(p, Shape({{204, 50, true}, {226, 26, true}, {248, 50, true}}), Hex(0xe8705e), 2);
            }),
      ThingOf(id, "parasol.png", Evening,
              [](Scene& s) {
                auto& p = s.p;
                // Tilts the whole parasol by 9 degrees about its foot, so pole and cloth can be
                // given upright, with the foot at the origin.
                At(p, {200, 384}, 9, 1, [&] {
                  Body(p, Rounded({-5, -290, 10, 290}, 4), Hex(0xf7ead8), 2);
                  // Six panels, 50 wide, from -150 to 150, meet in one point at the top.
                  for (int i = 0; i < 6; ++i) {
                    const double x = -150 + i * 50;
                    Body(p, Shape({{0, -320, true}, {x + 50, -210, true}, {x + 25, -198}, {x, -210, true}}),
                         i % 2 ? palette::White : palette::Coral, 2);
                  }
                });
                Body(p, Rounded({236, 356, 120, 20}, 8), palette::Sky, 2);
                Body(p, Circle({92, 362}, 24), palette::White, 2);
                for (int i = 0; i < 3; ++i)
                  At(p, {92, 362}, i * 120, 1, [&] {
                    Fill(p, Shape({{0, 0, true}, {20, -12}, {0, -24, true}}), i ? palette::Sun : palette::Coral);
                  });
              }),
      ThingOf(id, "palm.png", Evening,
              [](Scene& s) {
                auto& p = s.p;
                Fill(p, Stroke({{206, 390}, {190, 250}, {222, 110}}, 26, 0.02, 0.3), s.Tone(Hex(0xa97a56)));
                for (int i = 0; i < 9; ++i) {
                  // Nine leaves, from -160 to 160 degrees in steps of 40, so the gap across the
                  // back is 40 as well and the crown is even all round.
                  const double angle = (i * 40 - 160) * 3.14159 / 180, reach = 150;
                  // The factor 0.6 flattens the crown and 46 lets the tips hang. The leaf at 0
                  // degrees starts at (222, 108), rises to (297, 70) halfway and comes down to
                  // (372, 156).
                  const QPointF tip(222 + std::cos(angle) * reach, 110 + std::sin(angle) * reach * 0.6 + 46);
                  Fill(p,
                       Stroke({{222, 108}, {(222 + tip.x()) / 2, 70 + std::sin(angle) * 50}, {tip.x(), tip.y()}}, 30,
                              0.1, 0.8),
                       s.Tone(Mix(Hex(0x4f9f6a), Hex(0x8fd07a), Chance(621, i))));
                }
              }),
  };
  // Moved 60 to the left; the copies follow it, as AddBackdrop counts from the middle plane. At z
  // = 400 it is still before the far edge of the ground at 415.
  AddBackdrop(field.planes, Standing("cape", FileOf(id, "cape.png"), -60, 400, 980, 163, -8, 6));
  for (int side : {-1, 1}) {
    // The palms stand as a pair, but the parasols below differ in depth, 106 on the left and 130
    // on the right, so that the beach looks less arranged.
    field.planes.push_back(Standing("palm", FileOf(id, "palm.png"), side * 132.0, 86, 84, 84, -4, 2));
    field.planes.push_back(
        Standing("parasol", FileOf(id, "parasol.png"), side * 92.0, 118 + side * 12.0, 40, 40, -3, 1));
  }
  return field;
}

/// The hill of the observatory at night, lit by lanterns.
Field StarHill() {
  const std::string id = "StarHill";
  Field field{id, "the hill of the stars", Basics(id)};
  field.paintings = {
      SkyOf(id, Night,
            [](Scene& s) {
              auto& p = s.p;
              // Ninety faint glows overlap into one band that climbs from (200, 560) on the left
              // to about (1713, 62) on the right; the chances only roughen its edge.
              for (int i = 0; i < 90; ++i)  // the milky way
                Glow(p, {200 + i * 17.0 + 60 * Chance(701, i), 560 - i * 5.6 + 90 * Chance(702, i)},
                     40 + 80 * Chance(703, i), Clear(Hex(0x9fb8ff), 0.14));
              // The same Chance at both ends keeps every streak at 80 across and 40 down, and only
              // its height varies.
              for (int i = 0; i < 5; ++i)
                Fill(
                    p,
                    Stroke({{300 + i * 310.0, 210 + 60 * Chance(704, i)}, {380 + i * 310.0, 250 + 60 * Chance(704, i)}},
                           4, 0.95, 0.05),
                    Clear(palette::White, 0.9));
              // The moon is a disc with a second one cut out. That one is smaller, 56 against 62,
              // and its middle lies about 31 to the upper left, so a crescent of about 37 at its
              // thickest remains at the lower right.
              Glow(p, {1450, 250}, 240, Clear(Hex(0xfff0c8), 0.5));
              Fill(p, Circle({1450, 250}, 62) - Circle({1422, 236}, 56), Hex(0xfff6d8));
            }),
      GroundOf(id,
               [](QPainter& p) {
                 const QRectF all(-GroundWidth / 2, -GroundDepth / 2, GroundWidth, GroundDepth);
                 p.fillRect(all, Across({0, all.top()}, {0, all.bottom()}, {{0, Hex(0x3f5f9a)}, {1, Hex(0x3a6a86)}}));
                 for (int i = 0; i < 1500; ++i)
                   Fill(p,
                        Oval({(Chance(711, i) - 0.5) * GroundWidth, (Chance(712, i) - 0.5) * GroundDepth},
                             2 + 7 * Chance(713, i), 1 + 2 * Chance(714, i)),
                        Clear(i % 5 ? Hex(0x5f9a9a) : Hex(0xbfe0ff), 0.35));
               }),
      CourtOf(id,
              [](QPainter& p) {
                // The round floor is barely large enough for the lines: the rounded corners of
                // their box reach about 92.6 from the middle, right onto the rim at 92. A smaller
                // circle would leave them hanging over the edge.
                const auto floor = Circle({}, 92);
                Soft(p, floor, Clear(Hex(0x1d2a5c), 0.7), 5);
                Fill(p, floor,
                     Across({-80, -90}, {80, 90}, {{0, Hex(0x8fa0dc)}, {0.5, Hex(0x7484c8)}, {1, Hex(0x5a69b0)}}));
                Inside(p, floor, [&] {
                  for (int ring = 1; ring < 9; ++ring) {
                    Rim(p, Circle({}, ring * 11.5), Clear(Hex(0x3f4c94), 0.55), 0.5);
                    // Outer rings get more stones, so that these do not grow too wide: 14 in the
                    // first and 56 in the eighth.
                    const int stones = 8 + ring * 6;
                    // Draws the joints between the stones, from the ring before to this one, and
                    // turns odd rings by half a stone. In the second ring 20 joints stand 18
                    // degrees apart and reach from 11.5 to 23.
                    for (int i = 0; i < stones; ++i)
                      At(p, {}, (i + (ring % 2) * 0.5) * 360.0 / stones, 1, [&] {
                        Fill(p, Rounded({ring * 11.5 - 11.5, -0.25, 11.5, 0.5}, 0.2), Clear(Hex(0x3f4c94), 0.5));
                      });
                  }
                  Glow(p, {0, 0}, 90, Clear(Hex(0xffe9b0), 0.35));
                });
                Rim(p, floor, Hex(0xd8e0ff), 1.6);
                CourtLines(p, Hex(0xffe9a0), 0.9);
                for (int i = 0; i < 12; ++i)
                  At(p, {}, i * 30, 1, [&] { Fill(p, Star({84, 0}, 4.4, 5, 0.5), Hex(0xffe27a)); });
              }),
      FarOf(id, "dome.png", Night,
            [](Scene& s) {
              auto& p = s.p;
              s.Hills(721, 300, 190, Hex(0x4a6a9a), 0.35);
              s.Town(722, 298, 60, 0.3);
              const auto wall = Hex(0xb8c2ea);
              Body(p, Rounded({1010, 196, 190, 106}, 6), wall, 3);
              // The outline is given around x = 0 and then moved to 1105, the middle of the wall,
              // 1010 + 190 / 2. A moved wall needs a new number here.
              Body(p, Even({{0, -104}, {70, -78}, {100, -6, true}, {0, -4}}).translated(1105, 200), Hex(0xdfe6ff), 3);
              Fill(p, Shape({{1088, 104, true}, {1128, 104, true}, {1140, 196, true}, {1100, 196, true}}),
                   Hex(0x2c3870));
              // Comes after the dark opening of the dome, so the tube looks out of it.
              At(p, {1118, 150}, 32, 1, [&] { Body(p, Rounded({-9, -70, 18, 80}, 6), Hex(0x7d63e0), 2); });
              for (double x : {1036.0, 1090.0, 1144.0}) {
                Glow(p, {x + 10, 250}, 34, Clear(Hex(0xffdf90), 0.8));
                Fill(p, Rounded({x, 234, 20, 34}, 9), Hex(0xffeab0));
              }
              // Drawn last, since these trees stand before the building and cover its foot.
              for (int i = 0; i < 26; ++i) s.Tree(740 + i, i * 78, 308, 70 + 40 * Chance(741, i), Hex(0x4f8f8a), 0.25);
            }),
      ThingOf(id, "lantern.png", Night,
              [](Scene& s) {
                auto& p = s.p;
                // The light comes first; painted later it would lie as a haze over post and
                // lantern.
                Glow(p, {200, 170}, 190, Clear(Hex(0xffd98a), 0.75));
                Body(p, Rounded({192, 210, 16, 176}, 6), Hex(0x6a78b8), 2.4);
                Body(p, Rounded({166, 368, 68, 18}, 8), Hex(0x55629c), 2.4);
                Body(p, Even({{0, -64}, {44, -44}, {50, 12}, {28, 46, true}, {0, 48}}).translated(200, 170),
                     Hex(0xffeab0), 3);
                Fill(p, Star({200, 168}, 26, 5, 0.5), Hex(0xff9f4a));
                Body(p, Shape({{150, 126, true}, {200, 84, true}, {250, 126, true}}), Hex(0x7d63e0), 2.4);
              }),
  };
  AddBackdrop(field.planes, Standing("dome", FileOf(id, "dome.png"), 0, 330, 900, 150, -8, 6));
  // Pairs of x and z, the same on both sides. At z = 60 the round floor reaches only about 70 to
  // the side, so lanterns at 96, whose planes begin at 72, stay clear of it.
  const double places[][2] = {{-96, 60}, {96, 60}, {-112, 120}, {112, 120}, {-70, 172}, {70, 172}};
  for (auto& [x, z] : places)
    field.planes.push_back(Standing("lantern", FileOf(id, "lantern.png"), x, z, 48, 48, -4, 2));
  return field;
}

/// The old vaults below the school, lit by lanterns and crystals.
Field Vault() {
  const std::string id = "Vault";
  Field field{id, "the vaults below the school", Basics(id)};
  // Shared by the strip of arches and by the single crystal, which both capture it by value: their
  // painters are still in use after this function has returned, when a reference would point
  // nowhere. All measures are parts of size, so at 210 the middle shard is 262.5 tall and at 70 it
  // is 87.5. It comes last and brighter, to stand before the two shorter ones.
  auto crystal = [](QPainter& p, QPointF foot, double size, QColor color) {
    Glow(p, foot - QPointF(0, size * 0.6), size * 1.8, Clear(color, 0.45));
    for (auto [x, tall, lean] : {std::tuple{-0.42, 0.62, -0.14}, {0.4, 0.74, 0.16}, {0.0, 1.25, 0.02}})
      Body(p,
           Shape({{foot.x() + (x - 0.17) * size, foot.y(), true},
                  {foot.x() + (x - 0.22 + lean) * size, foot.y() - tall * size * 0.66, true},
                  {foot.x() + (x + lean) * size, foot.y() - tall * size, true},
                  {foot.x() + (x + 0.22 + lean) * size, foot.y() - tall * size * 0.62, true},
                  {foot.x() + (x + 0.17) * size, foot.y(), true}}),
           Bright(color, tall > 1 ? 0.3 : 0), 3);
  };
  field.paintings = {
      SkyOf(id, Night,
            [](Scene& s) {
              auto& p = s.p;
              // Covers the night sky that SkyOf has already painted, as there is none to be seen
              // down here.
              p.fillRect(QRectF(0, 0, ScreenWidth, ScreenHeight),
                         Across({0, 0}, {0, 760}, {{0, Hex(0x1c2152)}, {0.7, Hex(0x4b5aa6)}, {1, Hex(0x8a97d8)}}));
              for (int i = 0; i < 60; ++i)
                Glow(p, {Chance(901, i) * 1920, 80 + Chance(902, i) * 560}, 20 + 70 * Chance(903, i),
                     Clear(i % 3 ? Hex(0x9fe8ff) : Hex(0xffd890), 0.16));
            }),
      GroundOf(id,
               [](QPainter& p) {
                 const QRectF all(-GroundWidth / 2, -GroundDepth / 2, GroundWidth, GroundDepth);
                 p.fillRect(all, Across({0, all.top()}, {0, all.bottom()}, {{0, Hex(0x7482c6)}, {1, Hex(0x4f5a9c)}}));
                 // Slabs of 28.5 by 27.5 in steps of 30 by 29 leave joints of 1.5, through which
                 // the base colour shows.
                 for (int x = -22; x < 22; ++x)
                   for (int y = -11; y < 11; ++y)
                     Fill(p, Rounded({x * 30 + (y % 2 ? 15.0 : 0), y * 29.0, 28.5, 27.5}, 3),
                          Clear(Mix(Hex(0x8a97d8), Hex(0x46508e), Chance(910 + y, x + 30)), 0.5));
               }),
      CourtOf(id,
              [](QPainter& p) {
                const auto floor = Rounded({-82, -92, 164, 184}, 6);
                Soft(p, floor, Clear(Hex(0x232a60), 0.7), 5);
                Fill(p, floor,
                     Across({-82, -92}, {82, 92}, {{0, Hex(0x97a4e0)}, {0.5, Hex(0x7d8ace)}, {1, Hex(0x6371b6)}}));
                Inside(p, floor, [&] {
                  for (int x = -8; x < 8; ++x)
                    for (int y = -9; y < 9; ++y) {
                      // Here x and y give the upper left corner, not the middle, so the loops stop
                      // before 8 and 9 and still reach past both sides of the floor. Steps of 10.6
                      // and 10.4 leave joints of 0.4.
                      const QRectF stone(x * 10.6 + (y % 2 ? 5.3 : 0), y * 10.4, 10.2, 10);
                      Fill(p, Rounded(stone, 1),
                           Clear(Mix(Hex(0xaab6ee), Hex(0x5a66aa), Chance(930 + y, x + 20)), 0.45));
                      // Leaves have their own range of first arguments, 941 to 958, apart from the
                      // 921 to 938 of the shades, so where they grow does not depend on how dark a
                      // stone is.
                      if (Chance(950 + y, x + 20) > 0.94)
                        Fill(p, Glyph("leaf", stone.center(), 6), Clear(Hex(0x8fe0b0), 0.7));
                    }
                  Glow(p, {0, 0}, 96, Clear(Hex(0xffe2a8), 0.35));
                });
                CourtLines(p, Hex(0xa8f0ff), 0.9);
                Rim(p, floor, Hex(0xc4cef8), 1.6);
              }),
      FarOf(id, "arches.png", Night,
            [crystal](Scene& s) {
              auto& p = s.p;
              const QColor stone = Hex(0x8d99d6);
              p.fillRect(QRectF(0, 0, 1920, 304), Across({0, 0}, {0, 304}, {{0, Hex(0x39438a)}, {1, Hex(0x6a77bc)}}));
              // Eight bays of 240 fill the 1920. The ninth begins at the right edge and adds only
              // part of a pillar, so that both ends of the strip, and with them the seams between
              // mirrored copies, fall on a pillar.
              for (int i = 0; i < 9; ++i) {
                const double x = i * 240;
                const auto opening = Rounded({x + 34, 66, 172, 420}, 86);
                Fill(p, Rounded({x + 16, 46, 208, 440}, 100), Shaded(stone, 0.1));
                Fill(p, opening, Across({x, 66}, {x, 304}, {{0, Hex(0x20265c)}, {1, Hex(0x4c5aa8)}}));
                Glow(p, {x + 120, 250}, 90, Clear(i % 2 ? Hex(0x9fe8ff) : Hex(0xffd890), 0.55));
                // The pillar is drawn after its own arch and the one to its left, and covers the
                // place where both end.
                Body(p, Rounded({x - 18, 20, 52, 300}, 8), stone, 3);
                Body(p, Rounded({x - 28, 12, 72, 26}, 8), Bright(stone, 0.2), 3);
                // Only odd bays hold a crystal: blue in the bays 1 and 5, violet in 3 and 7. It
                // has to follow the glow of its bay, which would cover it otherwise.
                if (i % 2) crystal(p, {x + 120, 304}, 70, i % 4 == 1 ? Hex(0x7fe0f7) : Hex(0xc49aff));
              }
            }),
      ThingOf(id, "crystal.png", Night, [crystal](Scene& s) { crystal(s.p, {200, 386}, 210, Hex(0x7fe0f7)); }),
      ThingOf(id, "pillar.png", Night,
              [](Scene& s) {
                auto& p = s.p;
                Body(p, Rounded({152, 20, 96, 366}, 10), Hex(0x8d99d6), 4);
                for (double y : {10.0, 352.0}) Body(p, Rounded({136, y, 128, 34}, 10), Hex(0xa9b4ea), 4);
                Glow(p, {200, 150}, 130, Clear(Hex(0xffd890), 0.8));
                Body(p, Rounded({178, 118, 44, 66}, 16), Hex(0xfff0c0), 3);
              }),
  };
  // Nearer and narrower than the other backdrops, which makes the place feel closed in; the three
  // copies still span 1860.
  AddBackdrop(field.planes, Standing("arches", FileOf(id, "arches.png"), 0, 210, 620, 103, -8, 1));
  for (int side : {-1, 1}) {
    field.planes.push_back(Standing("pillar", FileOf(id, "pillar.png"), side * 104.0, 150, 86, 86, -4, 2));
    field.planes.push_back(Standing("crystal", FileOf(id, "crystal.png"), side * 98.0, 96, 44, 44, -4, 2));
    field.planes.push_back(Standing("pillar", FileOf(id, "pillar.png"), side * 118.0, 40, 86, 86, -4, 2));
  }
  return field;
}

// Turns the planes into JSON in the order in which they were added. The paintings are left out,
// and a plane refers to its picture by name alone. A lying plane gets a first turn of 90 and a
// mirrored one a second turn of 180, so nothing but these angles tells a reader of either.
QByteArray Written(const Field& field) {
  Value::List planes;
  for (auto& plane : field.planes)
    planes.push_back(Value::Object{{"Name", plane.name},
                                   {"Picture", plane.picture},
                                   {"Place", Value::List{plane.x, plane.y, plane.z}},
                                   {"Turn", Value::List{plane.lies ? 90 : 0, plane.isMirrored ? 180 : 0, 0}},
                                   {"Size", Value::List{plane.width, plane.height}},
                                   {"Order", plane.order}});
  return QByteArray::fromStdString(WriteJson(Value(Value::Object{{"planes", planes}})));
}

}  // namespace

void AddBattleFields(Catalog& world) {
  // Static because the functions given to the catalog below keep references to these fields and
  // may be called after this function has returned. The list is built once, on the first call, and
  // must not change afterwards.
  static const std::vector<Field> fields{Simulation(), Ground(), Beach(), StarHill(), Vault()};
  for (auto& field : fields) {
    world.File("bundles/BattleFields/" + field.id + ".json", "battlefield: " + field.shows,
               [&field] { return Written(field); });
    for (auto& [name, shows, size, paint, isOpaque] : field.paintings) {
      // Cuts off only the last ending: "BattleFields/Beach.sky.jpg" becomes
      // "bundles/BattleFields/Beach.sky". Two parts of a field that differ in nothing but their
      // ending would therefore get the same key.
      const auto key = "bundles/" + name.substr(0, name.rfind('.')), tells = field.shows + ": " + shows;
      // Opaque paintings, here the skies and grounds, are the ones named .jpg; the others need
      // their clear parts and are named .png. A new painting should keep name and flag in step.
      isOpaque ? world.Photograph(key, tells, size, paint) : world.Picture(key, tells, size, paint);
    }
  }
}

}  // namespace art
