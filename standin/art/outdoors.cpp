/*
 * Paints the outdoor backgrounds with Qt and lists them in a table with the hour each is to have.
 * A painting function builds a Scene from the painter and the hour, starts with the sky and works
 * towards the viewer; what comes later covers what is there, so the order of calls is the depth of
 * the picture. Backdrops are given in pixels of a picture 1920 by 1080, floors, boxes and fences
 * as x, height and distance, which Scene::At turns into pixels. Outdoors() hands out the table,
 * and a picture is painted when its function is called.
 */
#include <cmath>

#include "standin/art/brush.h"
#include "standin/art/glyphs.h"
#include "standin/art/palette.h"
#include "standin/art/places.h"

namespace art {

using palette::Hex;

namespace {

// Handed as they are to Floor, Grass, Bush, Tree and Petals; where a function paints with one
// itself, it sends it through Tone first, so that it suits the hour.
constexpr QColor Blossoms = Hex(0xffb7cf), Green = Hex(0x58b05c), Lawn = Hex(0x8fca6a), Stone = Hex(0xf0e4d0);

/// Slabs across a way that leads away from the viewer.
void Path(Scene& s, double half, double near, double far, QColor color) {
  // Each joint lies 1.22 times as far off as the last and is deeper in proportion, so on screen
  // the gaps shrink evenly with the distance. From 1.2 to 26 that makes 15 joints, the first at
  // 1.56. The near end must be above zero, or z would never reach the far one.
  s.Floor(-half, half, near, far, color);
  for (double z = near * 1.3; z < far; z *= 1.22)
    s.Quad({s.At(-half, 0, z), s.At(half, 0, z), s.At(half, 0, z * 1.012), s.At(-half, 0, z * 1.012)},
           Clear(Shaded(s.Tone(color), 0.6), 0.4));
}

void Fence(Scene& s, double z, double left, double right, double height) {
  const auto metal = s.Tone(Hex(0xdfe8f2), 0.1);
  // The fence stands at one distance, so its parts are plain rectangles. QRectF takes the upper
  // left corner first, which is the one with the greater height.
  for (double x = left; x <= right; x += 0.22)
    s.p.fillRect(QRectF(s.At(x - 0.012, height, z), s.At(x + 0.012, 0.06, z)), Clear(metal, 0.85));
  for (double y : {0.12, height * 0.55, height})
    s.p.fillRect(QRectF(s.At(left, y + 0.03, z), s.At(right, y, z)), metal);
}

// The seat is 1.5 wide with x in its middle and z at its front edge. The back hides the posts
// behind it, and the seat comes last because it is nearest.
void Bench(Scene& s, double x, double z) {
  const auto wood = Hex(0xc98f5e);
  for (double leg : {x - 0.6, x + 0.55}) s.Box(leg, leg + 0.06, 0, 0.42, z + 0.04, z + 0.4, Hex(0x5a6784));
  for (double post : {x - 0.55, x + 0.49}) s.Box(post, post + 0.06, 0.44, 0.88, z + 0.46, z + 0.5, Hex(0x5a6784));
  s.Box(x - 0.75, x + 0.75, 0.62, 0.92, z + 0.42, z + 0.46, wood);
  s.Box(x - 0.75, x + 0.75, 0.42, 0.48, z, z + 0.44, wood);
}

void Seaside(QPainter& p, const Hour& hour) {
  Scene s(p, hour, 520);
  s.Sky();
  // Finish gets the same point as Sun, here and in the other pictures with a sun, so the two have
  // to be moved together.
  s.Sun({1270, 250}, 30);
  s.Clouds(6, 150, 490, 7, 700);
  s.Hills(3, 524, 70, Hex(0x5f9a86), 0.62);
  s.Sea(520, 930);
  const auto sand = s.Tone(Hex(0xf7e3bd));
  const auto shore = Shape({{-40, 1100, true},
                            {-40, 800, true},
                            {420, 852},
                            {960, 836},
                            {1420, 886},
                            {1960, 930, true},
                            {1960, 1100, true}});
  // The same outline three times: 26 and 12 pixels higher in white, then the sand over both. That
  // leaves a strong strip of foam 12 pixels wide and a faint one of 14 beyond it.
  Fill(p, shore.translated(0, -26), Clear(palette::White, 0.5));
  Fill(p, shore.translated(0, -12), Clear(palette::White, 0.9));
  Fill(
      p, shore,
      Across({0, 820}, {0, 1080}, {{0, Mix(sand, s.Tone(Hex(0x9fd2d8)), 0.35)}, {0.2, sand}, {1, Shaded(sand, 0.25)}}));
  for (int i = 0; i < 90; ++i)
    Fill(p, Oval({Chance(41, i) * 1920, 900 + Chance(42, i) * 180}, 3 + 5 * Chance(43, i), 2),
         Clear(Shaded(sand, 0.6), 0.3));
  s.Finish({1270, 250});
}

void SchoolGate(QPainter& p, const Hour& hour) {
  Scene s(p, hour, 640);
  s.Sky();
  s.Sun({380, 190}, 26);
  s.Clouds(8, 140, 520, 6, 640);
  s.Hills(4, 640, 130, Hex(0x6aa57c), 0.55);
  s.School({430, 330, 1060, 350}, 0.14);
  for (int i = 0; i < 12; ++i) s.Bush(60 + i, 100 + i * 160, 690, 260, Green, 0.2);
  s.Grass(680, 1080, Lawn);
  Path(s, 2.2, 1.2, 26, Stone);
  // From the farthest pair to the nearest, so that near trees cover far ones. With 0.31 for the
  // first pair and 1 for the last, height grows from about 345 to 770 and the distance from the
  // middle from about 504 to 890.
  for (int i = 3; i >= 0; --i) {
    const double near = 1 - i * 0.23, height = 300 + 470 * near * near;
    for (int side : {-1, 1})
      s.Tree(20 + i * 2 + side, 960 + side * (330 + 560 * near), 730 + 210 * near, height, Blossoms, i * 0.1);
  }
  for (int side : {-1, 1}) {
    // The pillars reach from -3 to -2.3 and from 2.3 to 3, just outside the way with its half
    // width of 2.2.
    const double left = side > 0 ? 2.3 : -3;
    s.Box(left, left + 0.7, 0, 2, 4.4, 5, Hex(0xcf9f86));
    const auto joint = Clear(s.Tone(Hex(0xf3ddcb)), 0.6);
    for (int row = 1; row < 10; ++row)
      p.fillRect(QRectF(s.At(left, row * 0.2 + 0.012, 4.4), s.At(left + 0.7, row * 0.2, 4.4)), joint);
    // Odd rows are shifted by 0.12, half of the 0.24 between two joints, as bricks are laid.
    for (int row = 0; row < 10; ++row)
      for (double x : {0.14, 0.38, 0.62})
        p.fillRect(QRectF(s.At(left + x - (row % 2) * 0.12, row * 0.2 + 0.2, 4.4),
                          s.At(left + x - (row % 2) * 0.12 + 0.008, row * 0.2, 4.4)),
                   joint);
    s.Box(left - 0.1, left + 0.8, 2, 2.16, 4.3, 5.1, Hex(0xf5ead8));
  }
  const QRectF plate(s.At(2.42, 1.75, 4.4), s.At(2.88, 0.75, 4.4));
  Body(p, Rounded(plate, 6), s.Tone(Hex(0xfbf6ea)), 3);
  // One character at a time from top to bottom: their middles stand at -0.33, -0.11, 0.11 and 0.33
  // of the height of the plate from its centre, and with a size of 0.2 they keep apart.
  for (int i = 0; i < 4; ++i)
    Write(p, plate.center() + QPointF(0, (i - 1.5) * plate.height() * 0.22), QString("青葉学園").mid(i, 1),
          {.size = plate.height() * 0.2, .color = palette::Ink});
  s.Petals(9, 90, Blossoms);
  s.Finish({380, 190});
}

void Rooftop(QPainter& p, const Hour& hour) {
  Scene s(p, hour, 560, 1.6);
  s.Sky();
  s.Sun({560, 300}, 28);
  s.Clouds(12, 130, 500, 7, 680);
  s.Hills(7, 560, 110, Hex(0x6aa08a), 0.6);
  s.Town(3, 585, 90, 0.45);
  s.p.fillRect(QRectF(0, 583, 1920, 200), s.Tone(Hex(0xa9c48f), 0.35));
  s.Floor(-14, 14, 1, 7.2, Hex(0xd8dfe6));
  for (double x = -12; x <= 12; x += 1.2)
    s.Quad({s.At(x, 0, 1), s.At(x + 0.03, 0, 1), s.At(x + 0.03, 0, 7.2), s.At(x, 0, 7.2)},
           Clear(s.Tone(Hex(0x8f9db3)), 0.45));
  for (double z = 1.4; z < 7; z += 0.9)
    s.Quad({s.At(-14, 0, z), s.At(14, 0, z), s.At(14, 0, z + 0.02), s.At(-14, 0, z + 0.02)},
           Clear(s.Tone(Hex(0x8f9db3)), 0.45));
  s.Box(-14, 14, 0, 0.22, 7.2, 7.5, Hex(0xe9eef2));
  // Painted after the low wall in whose depth it stands, or its lower end would vanish. The stair
  // house comes later and, being nearer, covers part of it.
  Fence(s, 7.25, -9, 9, 2.1);
  // The house over the stairs, with its door.
  s.Box(3.3, 8, 0, 3, 4.8, 7, Hex(0xf6efe0));
  s.Box(3.1, 8.2, 3, 3.15, 4.7, 7.1, Hex(0x7f97c0));
  const QRectF door(s.At(4, 2.1, 4.8), s.At(4.9, 0, 4.8));
  Body(p, Rounded(door, 4), s.Tone(Hex(0x6fa8d8)), 4);
  Fill(p, Circle({door.left() + 22, door.center().y() + 20}, 7), s.Tone(palette::Gold));
  Bench(s, -2.6, 4.6);
  s.Finish({560, 300});
}

void Park(QPainter& p, const Hour& hour) {
  Scene s(p, hour, 540, 1.6);
  s.Sky();
  s.Sun({1380, 260}, 28);
  s.Clouds(17, 120, 470, 6, 640);
  s.Hills(9, 545, 120, Hex(0x74a983), 0.55);
  for (int i = 0; i < 16; ++i) s.Bush(300 + i, i * 126, 606, 210, Green, 0.42);
  for (int i = 0; i < 15; ++i)
    s.Tree(200 + i, 40 + i * 134, 610 + 8 * (i % 3), 210 + 50 * Chance(8, i), i % 3 ? Green : Blossoms, 0.4);
  s.Grass(600, 1080, Lawn);
  // The pond and the path around it.
  const auto pond = Shape({{1010, 700}, {1320, 660}, {1700, 672}, {1860, 730}, {1680, 800}, {1300, 812}, {1040, 766}});
  Fill(p, pond.translated(0, -7), Shaded(s.Tone(Lawn), 0.5));
  // The water mirrors the sky, so its colours run the other way: the low sky at the far shore, the
  // higher sky towards the viewer.
  Fill(p, pond, Across({0, 660}, {0, 812}, {{0, hour.skyLow}, {1, Mix(hour.skyMiddle, hour.skyTop, 0.4)}}));
  Inside(p, pond, [&] {
    for (int i = 0; i < 40; ++i)
      Fill(p, Oval({1000 + Chance(51, i) * 860, 670 + Chance(52, i) * 140}, 10 + 40 * Chance(53, i), 2),
           Clear(palette::White, 0.4));
  });
  // Drawn in pixels, so the perspective is in the points themselves: 820 wide at the bottom, 45 at
  // the far end.
  const auto way = Shape({{-60, 1100, true},
                          {140, 930},
                          {640, 800},
                          {880, 712},
                          {930, 640, true},
                          {975, 640, true},
                          {960, 730},
                          {900, 850},
                          {760, 1100, true}});
  Fill(p, way, Across({0, 640}, {0, 1080}, {{0, Mix(s.Tone(Stone), hour.air, 0.3)}, {1, Shaded(s.Tone(Stone), 0.2)}}));
  s.Lamp(1010, 760, 330);
  s.Tree(31, 230, 900, 900, Blossoms);
  s.Tree(33, 1800, 960, 880, Blossoms, 0.05);
  Bench(s, 1.2, 3.9);
  s.Petals(19, 110, Blossoms);
  s.Finish({1380, 260});
}

void Field(QPainter& p, const Hour& hour) {
  Scene s(p, hour, 540, 1.7);
  s.Sky();
  s.Sun({420, 220}, 28);
  s.Clouds(23, 130, 480, 7, 700);
  s.Hills(5, 550, 120, Hex(0x6fa886), 0.55);
  s.School({1080, 372, 760, 210}, 0.28);
  for (int i = 0; i < 14; ++i) s.Tree(70 + i, i * 84 - 20, 606, 170 + 30 * Chance(6, i), Green, 0.32);
  s.Grass(600, 690, Lawn);
  s.Floor(-40, 40, 1, 21, Hex(0xd9886a));
  // Thirteen lines bound twelve lanes, so the last line gets no number. The first stands at x =
  // -6.9 and has a 1 beside it.
  for (int lane = -6; lane <= 6; ++lane) {
    const double x = lane * 1.15;
    s.Quad({s.At(x, 0, 1), s.At(x + 0.05, 0, 1), s.At(x + 0.05, 0, 21), s.At(x, 0, 21)}, Clear(palette::White, 0.85));
    if (lane < 6 && lane >= -6)
      Write(p, s.At(x + 0.6, 0, 3.3), QString::number(lane + 7), {.size = 74, .color = Clear(palette::White, 0.85)});
  }
  s.Quad({s.At(-9, 0, 4), s.At(9, 0, 4), s.At(9, 0, 4.12), s.At(-9, 0, 4.12)}, Clear(palette::White, 0.9));
  for (int i = 0; i < 3; ++i) {  // hurdles
    // This x sets the hurdles into lane 5, between the lines at -2.3 and -1.15.
    const double z = 7 + i * 4, x = -2.24;
    for (double leg : {x, x + 1}) s.Box(leg, leg + 0.04, 0, 0.85, z, z + 0.05, Hex(0xf2f5fa));
    s.Box(x - 0.03, x + 1.07, 0.78, 0.92, z - 0.02, z + 0.02, palette::Coral);
  }
  s.Finish({420, 220});
}

void Station(QPainter& p, const Hour& hour) {
  Scene s(p, hour, 500, 1.6);
  s.Sky();
  s.Sun({980, 330}, 26);
  s.Clouds(29, 130, 440, 6, 620);
  s.Hills(11, 505, 80, Hex(0x5f9a8a), 0.6);
  s.Sea(500, 640);
  s.Grass(622, 700, Lawn);
  // Rails run past, the platform leads into the distance.
  s.Floor(-14, -1.1, 1, 40, Hex(0xb3a796));
  for (double z = 1.2; z < 34; z *= 1.11)
    s.Quad({s.At(-4.4, 0.03, z), s.At(-1.9, 0.03, z), s.At(-1.9, 0.03, z * 1.035), s.At(-4.4, 0.03, z * 1.035)},
           s.Tone(Hex(0x8d7261)));
  for (double x : {-4.0, -2.4})
    s.Quad({s.At(x, 0.12, 1), s.At(x + 0.08, 0.12, 1), s.At(x + 0.08, 0.12, 40), s.At(x, 0.12, 40)},
           s.Tone(Hex(0xdfe6ee)));
  s.Box(-1.1, 12, -0.2, 0.35, 1.05, 40, Hex(0xcfd6de));
  // At 0.36 the line lies just above the platform, whose top is at 0.35.
  s.Quad({s.At(-0.8, 0.36, 1.05), s.At(-0.62, 0.36, 1.05), s.At(-0.62, 0.36, 40), s.At(-0.8, 0.36, 40)},
         s.Tone(palette::Sun));
  // From far to near. Posts stand 4 apart and each piece of roof reaches 2 before and behind its
  // post, so the pieces meet: 18 to 22, 14 to 18 and so on down to 2 to 6.
  for (double z = 20; z > 3; z -= 4) {
    s.Box(2.9, 3.05, 0.35, 3.4, z, z + 0.15, Hex(0x6f94b8));
    s.Box(0.6, 5.4, 3.4, 3.5, z - 2, z + 2, Hex(0x8fb0cf));
  }
  const QRectF sign(s.At(0.9, 2.35, 6), s.At(2.5, 1.6, 6));
  for (double x : {1.0, 2.35}) s.Box(x, x + 0.05, 0.35, 2.4, 6.05, 6.1, Hex(0x6f7f9f));
  Body(p, Rounded(sign, 8), palette::White, 4);
  p.fillRect(QRectF(sign.left() + 5, sign.bottom() - sign.height() * 0.3, sign.width() - 10, sign.height() * 0.14),
             palette::Sky);
  Write(p, sign.center() - QPointF(0, sign.height() * 0.14), "汐見坂",
        {.size = sign.height() * 0.42, .color = palette::Ink});
  Bench(s, 3.9, 4.4);
  s.Finish({980, 330});
}

/// With the observatory, whose dome is open.
void Hill(QPainter& p, Scene& s) {
  s.Hills(13, 800, 120, Hex(0x4a6fb0), 0.4);
  s.Town(9, 812, 40, 0.5);
  p.fillRect(QRectF(0, 810, ScreenWidth, 270), Across({0, 810}, {0, 1000}, {{0, Hex(0x2c468f)}, {1, Hex(0x1a2b66)}}));
  const auto grass = Mix(s.Tone(Hex(0x3f8f7a)), Hex(0x16245a), 0.35);
  const auto hill = Shape({{-60, 1120, true},
                           {-60, 900, true},
                           {420, 800},
                           {900, 790},
                           {1400, 870},
                           {1980, 980, true},
                           {1980, 1120, true}});
  Fill(p, hill, Across({0, 790}, {0, 1080}, {{0, Bright(grass, 0.2)}, {1, Shaded(grass, 0.6)}}));
  const auto wall = s.Tone(Hex(0xe9e6f6));
  p.fillRect(QRectF(330, 700, 250, 120), Across({330, 0}, {580, 0}, {{0, wall}, {1, Shaded(wall, 0.5)}}));
  // The intersection cuts the oval at y = 700, where the wall begins, and keeps its upper half.
  const auto dome = Oval({455, 700}, 136, 126) & Rounded({300, 560, 320, 140}, 0);
  Fill(p, dome, Across({330, 0}, {590, 0}, {{0, Bright(wall, 0.3)}, {1, Shaded(wall, 0.6)}}));
  Fill(p, Shape({{470, 574, true}, {500, 580, true}, {520, 700, true}, {486, 700, true}}), Hex(0x24356e));
  // Painted after the slit, and ending at y = 556, above the top of the dome at 574, so that it
  // looks out of it.
  Fill(p, Stroke({{494, 660}, {540, 556}}, 20, 0, 0), Hex(0xf2d58a));
  for (double x : {370.0, 440.0, 510.0}) {
    Glow(p, {x + 15, 765}, 70, Clear(Hex(0xffdc90), 0.5));
    Body(p, Rounded({x, 740, 30, 44}, 14), Hex(0xffe6a4), 3);
  }
  for (int i = 0; i < 130; ++i) {
    const double x = Chance(71, i) * 1920, y = 900 + Chance(72, i) * 180;
    Fill(p, Stroke({{x, y}, {x + 4, y - 26}, {x + 16 * (Chance(73, i) - 0.3), y - 60}}, 5, 0.05, 0.9),
         Clear(i % 2 ? Bright(grass, 0.25) : Shaded(grass, 0.5), 0.8));
  }
  for (int i = 0; i < 26; ++i)
    Glow(p, {Chance(74, i) * 1920, 760 + Chance(75, i) * 300}, 9 + 12 * Chance(76, i), Clear(Hex(0xe8ff9a), 0.85));
}

void StarryHill(QPainter& p, const Hour& hour) {
  Scene s(p, hour, 760, 1.6);
  s.Sky();
  // The river of stars.
  for (int i = 0; i < 46; ++i) {
    // 46 glows need 45 as divisor to reach both ends of the line from (300, 780) to (1700, -40).
    const double t = i / 45.0;
    Glow(p, {300 + 1400 * t + 60 * Chance(61, i), 780 - 820 * t + 90 * Chance(62, i)}, 130 + 130 * Chance(63, i),
         Clear(i % 3 ? Hex(0x9fb4ff) : Hex(0xe0a8f0), 0.16));
  }
  for (int i = 0; i < 500; ++i) {
    // The sum of two chances gathers around 1, so the stars are dense along the middle of the
    // river and thin out towards 210 pixels above and below.
    const double t = Chance(64, i), off = (Chance(65, i) + Chance(66, i) - 1) * 210;
    Fill(p, Circle({300 + 1400 * t + off * 0.5, 780 - 820 * t + off}, 0.7 + 1.1 * Chance(67, i)),
         Clear(palette::White, 0.75));
  }
  Fill(p, Stroke({{1240, 150}, {1420, 240}, {1560, 330}}, 5, 0.9, 0.1), Clear(palette::White, 0.85));
  Sparkle(p, {1562, 331}, 22, palette::White);
  Hill(p, s);
}

void CloudedHill(QPainter& p, const Hour& hour) {
  // The copy without stars is for the sky alone. The second Scene has the full hour and paints
  // just the hill; it must not call Sky, which would cover the clouds.
  auto starless = hour;
  starless.stars = false;
  Scene sky(p, starless, 760, 1.6);
  sky.Sky();
  for (int row = 0; row < 5; ++row) sky.Clouds(81 + row, 20 + 130 * row, 200 + 130 * row, 6, 900);
  p.fillRect(QRectF(0, 0, ScreenWidth, 830),
             Across({0, 0}, {0, 830}, {{0, Clear(hour.skyTop, 0.8)}, {1, Clear(hour.skyMiddle, 0.6)}}));
  Scene s(p, hour, 760, 1.6);
  Hill(p, s);
}

void Courtyard(QPainter& p, const Hour& hour) {
  Scene s(p, hour, 560, 1.6);
  s.Sky();
  s.Sun({300, 160}, 26);
  s.Clouds(37, 100, 330, 4, 560);
  s.School({-160, 250, 2240, 400}, 0.1);
  for (int i = 0; i < 9; ++i) s.Tree(90 + i, 60 + i * 230, 690, 280 + 40 * Chance(4, i), Green, 0.16);
  s.Grass(670, 1080, Lawn);
  Path(s, 1.5, 1.1, 16, Stone);
  // The fountain.
  const auto stone = s.Tone(Hex(0xe6e9f0));
  Fill(p, Oval({960, 770}, 300, 62), Shaded(stone, 0.35));
  Fill(p, Oval({960, 752}, 300, 60), stone);
  Fill(p, Oval({960, 752}, 268, 48), Mix(hour.skyMiddle, palette::White, 0.3));
  p.fillRect(QRectF(938, 600, 44, 150), Across({938, 0}, {982, 0}, {{0, stone}, {1, Shaded(stone, 0.4)}}));
  Fill(p, Oval({960, 606}, 104, 22), Shaded(stone, 0.15));
  // Thirteen jets leave from one point. The middle one aims highest, at y = 516 against 540 for
  // the outermost, and they come down at 745, at most 180 to the side, within the water.
  for (int i = -6; i <= 6; ++i)
    Fill(p,
         Stroke(
             {{960, 590}, {960 + i * 9.0, 540 - 4.0 * (6 - std::abs(i))}, {960 + i * 26.0, 650}, {960 + i * 30.0, 745}},
             6, 0.2, 0.3),
         Clear(palette::White, 0.55));
  // Flower beds on both sides.
  constexpr QColor Flowers[] = {palette::Rose, palette::Lemon, palette::White, palette::Lilac, palette::Coral};
  // Both sides ask Chance for the same numbers, so one bed mirrors the other about x = 960. Rows
  // come lower and larger towards the viewer and are painted in that order.
  for (int side : {-1, 1})
    for (int row = 0; row < 3; ++row) {
      for (int i = 0; i < 8; ++i)
        s.Bush(300 + row * 20 + i, 960 + side * (430 + i * 90 + row * 70), 850 + row * 84, 130 + row * 30,
               Hex(0x4f9f5a));
      for (int i = 0; i < 60; ++i) {
        const QPointF place(960 + side * (400 + Chance(81 + row, i) * 640 + row * 70),
                            815 + row * 84 + Chance(84 + row, i) * 42);
        Fill(p, Glyph("flower", place, 20 + row * 8), s.Tone(Flowers[(i + row) % 5]));
      }
    }
  s.Beams({120, -60}, {1100, 1000}, 5, 0.22);
  s.Finish({300, 160});
}

// A function can serve several rows, since the light comes from the hour: the rooftop stands here
// for evening and for noon.
constexpr Place Places[] = {
    {"20013", "the rooftop in the evening", Rooftop, Evening},
    {"20015", "the rooftop at noon", Rooftop, Noon},
    {"20017", "the sports field", Field, Noon},
    {"20019", "the seaside at noon", Seaside, Noon},
    {"20020", "the station by the sea", Station, Morning},
    {"20021", "the hill with the observatory at night", StarryHill, Night},
    {"20021c", "the same hill under clouds", CloudedHill, Night},
    {"20022", "the park in spring", Park, Morning},
    {"20024", "the courtyard with its fountain", Courtyard, Morning},
    {"20026", "the seaside in the evening", Seaside, Evening},
    {"20027", "the station at dusk", Station, Dusk},
    {"20028", "the park in the evening", Park, Evening},
    {"30122", "the school gate in spring", SchoolGate, Morning},
    {"30123", "the school gate in the evening", SchoolGate, Evening},
};

}  // namespace

// The span only points at the table, which stands at namespace scope and so lasts as long as the
// program.
std::span<const Place> Outdoors() { return Places; }

}  // namespace art
