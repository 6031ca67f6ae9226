/*
 * Paints the places of a maze and hands them out as one constant table, in which each row joins a
 * name, a description, a painter and an hour. The painters build a Scene for the hour they are
 * given. Two of them fill it with Corridor, the tower is painted from outside, and the others
 * start with Hall and then add what is special to them. There is no depth test: what is painted
 * later covers what came before, so far things have to come first and the closing effects last.
 */
#include <algorithm>
#include <array>

#include "standin/art/brush.h"
#include "standin/art/glyphs.h"
#include "standin/art/palette.h"
#include "standin/art/places.h"

namespace art {

using palette::Hex;

namespace {

// The maze below the school is one building: the same stone, lanterns and crystals everywhere, and in each hall
// something of its own. What is seen from afar, on the map, is the hall in which the player then stands.

constexpr QColor Slabs = Hex(0x8f9ad0), Stone = Hex(0xa8b2e0), Walls = Hex(0x8a94cc), Vault = Hex(0x5f6ab0),
                 Lamplight = Hex(0xffd890), Ice = Hex(0x9fe8ff), Planks = Hex(0xd9a066);

// The position is in the units of the room, and At turns it into a point of the picture. Sizes are
// divided by z to shrink with distance as the room does: at z = 2 the lamp is 60 wide and 85 high,
// at z = 4 half of that. z must not be 0.
void Lantern(Scene& s, double x, double y, double z, QColor light = Lamplight) {
  const auto lamp = s.At(x, y, z);
  Glow(s.p, lamp, 900 / z, Clear(light, 0.6));
  Fill(s.p, Rounded({lamp.x() - 60 / z, lamp.y() - 90 / z, 120 / z, 170 / z}, 30 / z), Bright(light, 0.6));
}

// Unlike Lantern this takes picture coordinates. base is the lower edge, and the tip is 1.25 times
// size above it, so a crystal of size 100 is 125 high.
void Crystal(Scene& s, double x, double base, double size, QColor color) {
  Glow(s.p, {x, base - size * 0.6}, size * 1.7, Clear(Ice, 0.45));
  Body(s.p,
       Shape({{x - size * 0.25, base, true},
              {x - size * 0.34, base - size * 0.6, true},
              {x, base - size * 1.25, true},
              {x + size * 0.3, base - size * 0.55, true},
              {x + size * 0.22, base, true}}),
       color, 3);
}
/// On both sides of the way.
void Crystals(Scene& s, int seed, int count, double size = 130) {
  // Even ones go left, odd ones right, at least 560 from the middle at 960, which keeps the way
  // and what stands there free. Three seeds in a row are used, so another call needs a seed at
  // least three away, or places and sizes repeat.
  for (int i = 0; i < count; ++i) {
    const double x = (i % 2 ? 1 : -1) * (560 + Chance(seed, i) * 420) + 960;
    Crystal(s, x, 870 + Chance(seed + 1, i) * 200, size * (0.3 + 0.7 * Chance(seed + 2, i)),
            i % 3 ? Hex(0x8fe0f7) : Hex(0xc8a8ff));
  }
}

/// An opening in a wall that faces the viewer, round above.
QPainterPath Opening(const Scene& s, double x, double half, double high, double z) {
  // The corners are the upper left and the lower right, at floor height 0.
  const QRectF box(s.At(x - half, high, z), s.At(x + half, 0, z));
  // Rounding would also round the feet. So the shape is first made longer by its own width, and
  // the part below the floor is cut off again: at a width of 200 the lower curves begin 100 below
  // the floor.
  return Rounded(box.adjusted(0, 0, 0, box.width()), box.width() / 2) & Rounded(box, 0);
}

/// One arch behind the other, up to a light at the end.
void Corridor(Scene& s, QColor lamps, QColor end) {
  s.Floor(-3, 3, 0.6, 30, Slabs);
  s.Ceiling(-3, 3, 4.4, 0.6, 30, Vault);
  for (double side : {-3.0, 3.0}) s.SideWall(side, 0, 4.4, 0.6, 30, Walls);
  // From far to near, so that nearer arches cover farther ones. Dividing by a constant instead of
  // subtracting makes the arches seem evenly spaced in perspective: 24, 18.2, 13.8 and so on to
  // 2.0, ten in all.
  for (double z = 24; z > 1.6; z /= 1.32) {
    // Farther stone takes on more of the air, but no more than 0.6: z = 24 would give 0.8 and is
    // held back, z = 12 gives 0.4.
    const auto stone = s.Tone(Stone, std::min(0.6, z / 30));
    const auto arch = Rounded(QRectF(s.At(-3, 4.4, z), s.At(3, 0, z)), 0);
    // Reaches down to -2.6 so that its rounded lower corners fall below the floor. The arch ends
    // at 0, so taking the opening away leaves two straight legs. The 1000 repeats the last number
    // with which both callers build their Scene; change them together.
    const auto opening = Rounded(QRectF(s.At(-2.35, 3.9, z), s.At(2.35, -2.6, z)), 2.2 * 1000 / z);
    Fill(s.p, arch - opening, Down(arch.boundingRect(), Shaded(stone, 0.2), Shaded(stone, 0.45)));
    for (int side : {-1, 1}) Lantern(s, side * 2.15, 2.5, z, lamps);
  }
  Glow(s.p, {960, 540}, 420, Clear(end, 0.8));
}

/// A way out of a hall, and the light that shines in from there.
struct Way {
  // Middle of the opening in room units, where 0 is the middle of the back wall and Half its right
  // end.
  double x;
  QColor light;
};
// Half the width, the height and the depth of a hall, in room units. The painters below place
// doors and steps by Deep, so these move with the back wall.
constexpr double Half = 4.6, High = 4.4, Deep = 9;

// Paints the empty room from the shell to the pillars. Whatever a caller adds afterwards lies over
// the pillars too, even if it is meant to stand farther away. An empty list leaves the back wall
// closed.
void Hall(Scene& s, std::initializer_list<Way> ways) {
  s.Floor(-Half, Half, 0.6, Deep, Slabs);
  const auto joint = Clear(Shaded(s.Tone(Slabs), 0.6), 0.35);
  // The room is 9.2 wide, so a step of 1.15 makes eight slabs across.
  for (double x = -Half; x < Half; x += 1.15)
    s.Quad({s.At(x, 0, 0.6), s.At(x + 0.03, 0, 0.6), s.At(x + 0.02, 0, Deep), s.At(x, 0, Deep)}, joint);
  for (double z = Deep; z > 0.8; z -= 1.15)
    s.Quad({s.At(-Half, 0, z), s.At(Half, 0, z), s.At(Half, 0, z - 0.03), s.At(-Half, 0, z - 0.03)}, joint);
  s.Ceiling(-Half, Half, High, 0.6, Deep, Vault);
  for (double side : {-Half, Half}) s.SideWall(side, 0, High, 0.6, Deep, Walls);
  s.BackWall(Deep, -Half, Half, 0, High, Walls);
  for (auto& way : ways) {
    // The opening is 0.23 narrower on each side and 0.25 lower than the frame, and that much stone
    // shows around it.
    const auto frame = Opening(s, way.x, 1.05, 3, Deep), opening = Opening(s, way.x, 0.82, 2.75, Deep);
    Fill(s.p, frame, Down(frame.boundingRect(), s.Tone(Stone), Shaded(s.Tone(Stone), 0.3)));
    Fill(s.p, opening, Down(opening.boundingRect(), Shaded(way.light, 0.35), Bright(way.light, 0.55)));
    Glow(s.p, opening.boundingRect().center(), 190, Clear(way.light, 0.6));
    // The patch of light starts as wide as the door, nearly, and spreads to 2.2 at z = 5. Its near
    // end is drawn towards the middle by the factor 0.8: for a way at -2.9 it is centered on
    // -2.32.
    QPainterPath floor(s.At(way.x - 0.8, 0, Deep));
    for (auto point : {s.At(way.x + 0.8, 0, Deep), s.At(way.x * 0.8 + 1.1, 0, 5), s.At(way.x * 0.8 - 1.1, 0, 5)})
      floor.lineTo(point);
    Soft(s.p, floor, Clear(way.light, 0.45), 16);
  }
  // Pillars carry ribs of stone across the ceiling.
  for (double z : {8.0, 5.4, 3.4}) {
    for (int side : {-1, 1}) {
      // Pillars stand inside the walls: the left one from -4.6 to -4.1, the right one from 4.1 to
      // 4.6. The lanterns at 3.85 hang just before their inner faces.
      const double from = side < 0 ? -Half : Half - 0.5;
      s.Box(from, from + 0.5, 0, High, z, z + 0.45, Stone);
      Lantern(s, side * (Half - 0.75), 2.5, z);
    }
    s.Box(-Half, Half, High - 0.28, High, z, z + 0.45, Stone);
  }
}

// Has to be the last call of a painter, because its lights and its finish go over the whole
// picture.
void Finish(Scene& s, int seed) {
  s.Bokeh(seed, 40, Hex(0xbff0ff));
  s.Finish({960, 300}, 0.7);
}

void Vaults(QPainter& p, const Hour& hour) {
  Scene s(p, hour, 560, 1.6, 1000);
  Corridor(s, Lamplight, Hex(0xfff6e0));
  Crystals(s, 81, 16);
  s.Bokeh(91, 50, Hex(0xbff0ff));
}

/// Redder and wilder: whoever goes here looks for it.
void Depths(QPainter& p, const Hour& hour) {
  Scene s(p, hour, 560, 1.6, 1000);
  Corridor(s, Hex(0xff9a8a), Hex(0xffc0d8));
  // Ten more crystals than in Vaults and up to 250 instead of the default 130.
  Crystals(s, 181, 26, 250);
  s.Bokeh(191, 50, Hex(0xffc8e8));
}

void Crossing(QPainter& p, const Hour& hour) {
  Scene s(p, hour, 560, 1.6, 1000);
  // With frames 2.1 wide, ways 2.9 apart leave 0.8 of wall between them.
  Hall(s, {{-2.9, Lamplight}, {0, Hex(0xfff6e0)}, {2.9, Ice}});
  // The signpost knows all the ways, and agrees with none.
  s.Box(-0.05, 0.05, 0, 2.2, 6, 6.1, Planks);
  // turn mirrors the board: with -1 the blunt end lies 20 right of the post and the tip 118 left
  // of it, with 1 the other way round.
  for (auto [height, turn] : {std::pair{2.0, -1.0}, {1.65, 1.0}, {1.3, -1.0}}) {
    const auto at = s.At(0, height, 6);
    Body(p,
         Shape({{at.x() - turn * 20, at.y() - 20, true},
                {at.x() + turn * 92, at.y() - 20, true},
                {at.x() + turn * 118, at.y(), true},
                {at.x() + turn * 92, at.y() + 20, true},
                {at.x() - turn * 20, at.y() + 20, true}}),
         s.Tone(Planks), 3);
  }
  Crystals(s, 201, 10, 110);
  Finish(s, 211);
}

void Treasury(QPainter& p, const Hour& hour) {
  Scene s(p, hour, 560, 1.6, 1000);
  Hall(s, {{0, Hex(0xfff6e0)}});
  // Sets the place (-2.7, 0 and 2.7) and also shifts the seeds of the sparks, so that the three do
  // not sparkle alike.
  int i = 0;
  for (auto [glyph, color] : {std::pair{"shield", palette::Sky}, {"star", palette::Lemon}, {"heart", palette::Rose}}) {
    const double x = (i - 1) * 2.7;
    const auto top = s.At(x, 1.1, 5.6);
    QPainterPath beam(s.At(x - 0.15, High, 5.6));
    for (auto point : {s.At(x + 0.15, High, 5.6), s.At(x + 0.75, 0, 5.6), s.At(x - 0.75, 0, 5.6)}) beam.lineTo(point);
    Soft(p, beam, Clear(Hex(0xfff6d8), 0.4), 14);
    // Foot, shaft and lid: each begins at the height where the one below ends, up to 1.1, the
    // height from which top is taken.
    s.Box(x - 0.5, x + 0.5, 0, 0.16, 5.3, 6.1, Stone);
    s.Box(x - 0.34, x + 0.34, 0.16, 1, 5.4, 6, Stone);
    s.Box(x - 0.42, x + 0.42, 1, 1.1, 5.35, 6.05, Bright(Stone, 0.3));
    Glow(p, top - QPointF(0, 50), 150, Clear(color, 0.8));
    Body(p, Glyph(glyph, top - QPointF(0, 56), 84), color, 4);
    for (int spark = 0; spark < 5; ++spark)
      Sparkle(p, top + QPointF((Chance(221 + i, spark) - 0.5) * 220, -150 * Chance(231 + i, spark)), 12,
              Clear(palette::White, 0.9));
    ++i;
  }
  Finish(s, 241);
}

void Stall(QPainter& p, const Hour& hour) {
  Scene s(p, hour, 560, 1.6, 1000);
  Hall(s, {{2.9, Hex(0xfff6e0)}});
  // Shelves with all that somebody has lost here and somebody else needs.
  constexpr std::array Goods{palette::Coral, palette::Lemon, palette::Mint, palette::Sky, palette::Lilac};
  for (double shelf : {1.3, 2.0, 2.7}) {
    s.Box(-3.9, -0.7, shelf - 0.06, shelf, 7.4, 7.9, Planks);
    for (int i = 0; i < 9; ++i) {
      // A hundred times the shelf's height, about 130, 200 and 270, keeps the indexes of the three
      // shelves apart; with i alone the rows would look the same. Goods are at most 0.48 high and
      // fit under the next board, which is 0.64 above.
      const double x = -3.75 + i * 0.34, high = 0.22 + 0.26 * Chance(251, i + static_cast<int>(shelf * 100));
      s.Box(x, x + 0.25, shelf, shelf + high, 7.45, 7.7, Goods[static_cast<std::size_t>(i + int(shelf * 10)) % 5]);
    }
  }
  for (double post : {-4.05, -0.65}) s.Box(post, post + 0.1, 0, 3.1, 5.2, 5.3, Planks);
  s.Box(-4.05, -0.55, 0, 1.05, 5.2, 6, Planks);
  s.Box(-4.15, -0.45, 1.05, 1.15, 5.1, 6.05, Bright(Planks, 0.4));
  const auto left = s.At(-4.25, 3.35, 5), right = s.At(-0.35, 2.75, 5);
  const double stripe = (right.x() - left.x()) / 10;
  // Each strip joins a shape rounded all round with one that is square at the top, so only the
  // lower ends hang down round.
  for (int i = 0; i < 10; ++i) {
    const double x = left.x() + i * stripe;
    Body(p,
         Rounded({x, left.y() - 20, stripe, right.y() - left.y() + 50}, stripe / 2) |
             Rounded({x, left.y() - 20, stripe, 50}, 0),
         i % 2 ? palette::Paper : palette::Coral, 2);
  }
  Write(p, s.At(-2.3, 0.55, 5.1), "購買部", {.size = 64, .color = palette::Paper, .spacing = 0.3});
  for (auto [x, glyph, color] : {std::tuple{-3.5, "gem", palette::Lilac},
                                 {-2.7, "hourglass", palette::Sun},
                                 {-1.9, "book", palette::Sky},
                                 {-1.1, "leaf", palette::Mint}})
    Body(p, Glyph(glyph, s.At(x, 1.4, 5.2), 74), color, 3);
  Lantern(s, -2.3, 2.45, 5.4);
  Finish(s, 261);
}

void Alcove(QPainter& p, const Hour& hour) {
  Scene s(p, hour, 560, 1.6, 1000);
  Hall(s, {{2.9, Hex(0xfff6e0)}});
  // A bench, and a machine that has been humming here for years.
  s.Box(-4, -2.75, 0, 2.3, 6.4, 7.2, palette::Coral);
  // On the front face of the machine: z has to stay equal to the near side of the box above, or
  // the window drifts off it.
  const QRectF window(s.At(-3.85, 2.1, 6.4), s.At(-2.9, 0.95, 6.4));
  Fill(p, Rounded(window, 8), Down(window, Hex(0xfffbe8), Hex(0xbfe8ff)));
  Glow(p, window.center(), 210, Clear(Hex(0xfff6d8), 0.6));
  // Four columns and three rows. i / 4 is a whole number and is taken before the multiplication,
  // so i = 5 stands in column 1 of row 1. i * 7 % 4 runs 0, 3, 2, 1 and begins anew with each row,
  // which gives each column its own colour.
  for (int i = 0; i < 12; ++i)
    Fill(p, Rounded({window.left() + 12 + i % 4 * 34.0, window.top() + 16 + i / 4 * 56.0, 20, 38}, 7),
         std::array{palette::Sea, palette::Orange, palette::Leaf, palette::Rose}[static_cast<std::size_t>(i * 7 % 4)]);
  for (double leg : {-2.1, -0.5}) s.Box(leg, leg + 0.12, 0, 0.5, 5.6, 6.1, Hex(0x6f7ab8));
  s.Box(-2.3, -0.2, 0.5, 0.6, 5.5, 6.2, Planks);
  s.Box(-2.3, -0.2, 0.85, 1.15, 6.2, 6.26, Planks);
  s.Box(0.1, 0.18, 0, 2.5, 6, 6.08, Hex(0x6f7ab8));
  Lantern(s, 0.14, 2.6, 6);
  Glow(p, s.At(-1.1, 1, 5.8), 520, Clear(Hex(0xffe0a0), 0.5));
  for (double x : {0.75, 4.0}) {
    s.Box(x - 0.28, x + 0.28, 0, 0.4, 6.8, 7.3, Hex(0xe8dcc8));
    const auto soil = s.At(x, 0.4, 6.8);
    // The bush is 96 wide and so starts 48 left of the pot's middle; 8 further down, it sits in
    // the pot and not on its rim. The seeds become 271 and 275, which makes two different plants.
    s.Bush(271 + static_cast<int>(x), soil.x() - 48, soil.y() + 8, 96, Hex(0x7fd0a8));
  }
  Finish(s, 281);
}

void Telephone(QPainter& p, const Hour& hour) {
  Scene s(p, hour, 560, 1.6, 1000);
  Hall(s, {{2.9, Hex(0xfff6e0)}});
  // It rings at home, in the club room, or wherever somebody has time.
  constexpr double X = -1.15, Near = 5.4;
  s.Box(X - 0.52, X + 0.52, 0, 2.7, Near, 6.4, Hex(0xe0605a));
  const QRectF pane(s.At(X - 0.4, 2.2, Near), s.At(X + 0.4, 0.5, Near));
  Fill(p, Rounded(pane, 10), Down(pane, Hex(0xfff3cc), Hex(0xffd890)));
  Glow(p, pane.center(), 330, Clear(Lamplight, 0.75));
  // Two bars each way, at one and two thirds. Taking off 3, half their thickness, centers them: in
  // a pane 150 wide they cover 47 to 53 and 97 to 103.
  for (int i = 1; i < 3; ++i) {
    p.fillRect(QRectF(pane.left() + pane.width() * i / 3 - 3, pane.top(), 6, pane.height()), Hex(0xc84f4c));
    p.fillRect(QRectF(pane.left(), pane.top() + pane.height() * i / 3 - 3, pane.width(), 6), Hex(0xc84f4c));
  }
  Write(p, s.At(X, 2.45, Near), "電話", {.size = 38, .color = palette::Paper, .spacing = 0.3});
  Crystals(s, 291, 8, 100);
  Finish(s, 301);
}

void Ajar(QPainter& p, const Hour& hour) {
  Scene s(p, hour, 560, 1.6, 1000);
  Hall(s, {{2.9, Hex(0xfff6e0)}});
  // A door that should be shut, with light and laughter behind it.
  const auto frame = Opening(s, -1.6, 1.3, 3.4, Deep - 0.1), gap = Opening(s, -1.6, 1.1, 3.15, Deep - 0.1);
  Fill(p, frame, s.Tone(Stone));
  Fill(p, gap, Down(gap.boundingRect(), Hex(0xffe9a8), Hex(0xfff9e0)));
  Glow(p, gap.boundingRect().center(), 300, Clear(Lamplight, 0.8));
  const auto foot = s.At(-2.7, 0, Deep - 0.1), head = s.At(-2.7, 3.1, Deep - 0.1);
  // Drawn in perspective by hand: the free edge on the right reaches 80 higher and 40 lower than
  // the hinges, so the leaf seems to swing towards the viewer.
  Body(p,
       Shape({{foot.x(), head.y() + 90, true},
              {foot.x() + 190, head.y() + 10, true},
              {foot.x() + 190, foot.y() + 40, true},
              {foot.x(), foot.y(), true}}),
       s.Tone(Hex(0xb98458)), 4);
  Fill(p, Circle({foot.x() + 166, foot.y() - 120}, 10), palette::Gold);
  QPainterPath light(s.At(-1.3, 0, Deep));
  for (auto point : {s.At(-0.5, 0, Deep), s.At(1.6, 0, 3.4), s.At(-2.2, 0, 3.4)}) light.lineTo(point);
  Soft(p, light, Clear(Lamplight, 0.55), 20);
  for (auto [x, z, size] : {std::tuple{-4.0, 6.2, 0.8}, {-3.1, 5.6, 0.6}, {1.0, 7.0, 0.7}})
    s.Box(x, x + size, 0, size, z, z + size, Planks);
  Finish(s, 311);
}

void Gate(QPainter& p, const Hour& hour) {
  Scene s(p, hour, 560, 1.6, 1000);
  Hall(s, {});
  const auto middle = s.At(0, 1.75, Deep);
  Glow(p, middle, 560, Clear(Hex(0xffd0f0), 0.7));
  Body(p, Circle(middle, 212), s.Tone(Stone), 6);
  Body(p, Circle(middle, 178), s.Tone(Hex(0x7a68c8)), 5);
  Burst(p, middle, 176, 12, 9, Clear(palette::White, 0.18));
  for (double size : {150.0, 104.0}) Rim(p, Circle(middle, size), Clear(palette::Gold, 0.9), 7);
  Body(p, Star(middle, 92, 5, 0.52, 0.15), palette::Gold, 5);
  // The studs sit at 195, midway between the inner disc at 178 and the rim at 212.
  for (int i = 0; i < 12; ++i) At(p, middle, i * 30, 1, [&] { Body(p, Circle({0, -195}, 11), Bright(Stone, 0.4), 2); });
  // Each step is 0.3 narrower on both sides, 0.13 higher and 0.4 farther back than the one before.
  // They follow the round gate and so stand in front of it.
  for (int step = 0; step < 3; ++step)
    s.Box(-2.6 + step * 0.3, 2.6 - step * 0.3, step * 0.13, step * 0.13 + 0.13, 7.4 + step * 0.4, Deep, Stone);
  for (double x : {-2.4, 2.4}) {
    s.Box(x - 0.2, x + 0.2, 0, 1.3, 6.4, 6.8, Stone);
    const auto fire = s.At(x, 1.6, 6.4);
    Glow(p, fire, 260, Clear(Hex(0xffb0e0), 0.8));
    Fill(p, Glyph("flame", fire, 120), Hex(0xffd6f2));
  }
  Crystals(s, 321, 14, 190);
  Finish(s, 331);
}

/// Up there it is still afternoon.
void Stairs(QPainter& p, const Hour& hour) {
  Scene s(p, hour, 560, 1.6, 1000);
  Hall(s, {});
  const auto door = Opening(s, 0, 2.3, 4.2, Deep);
  Fill(p, Opening(s, 0, 2.6, 4.4, Deep), s.Tone(Stone));
  // Keeps the sky and the clouds, which may reach beyond the door, inside its outline.
  Inside(p, door, [&] {
    const auto sky = door.boundingRect();
    p.fillRect(sky, Down(sky, Hex(0x6fc8f7), Hex(0xfff2d8)));
    s.Cloud(341, {sky.left() + 130, sky.top() + 190}, 260, 90, 0.9);
    s.Cloud(343, {sky.right() - 90, sky.top() + 260}, 220, 80, 0.9);
  });
  constexpr int Steps = 9;
  // Counts from 8 down to 0, the highest and farthest step first, so that lower ones are painted
  // in front. The top of step 8 is at 1.53, and higher steps are lighter, by up to 0.4, as they
  // are nearer to the daylight.
  for (int i = Steps; i-- > 0;)
    s.Box(-2.3, 2.3, i * 0.17, (i + 1) * 0.17, 5.2 + i * 0.42, Deep, Bright(Stone, 0.05 * i));
  Glow(p, door.boundingRect().center(), 700, Clear(Hex(0xfff6d8), 0.75));
  s.Beams(s.At(0.6, 4, Deep), s.At(-1.8, 0, 3), 5, 0.3);
  s.Petals(351, 26, palette::Blossom);
  Finish(s, 361);
}

void Tower(QPainter& p, const Hour& hour) {
  Scene s(p, hour, 900, 1.6);
  s.Sky();
  s.Sun({1380, 240}, 44);
  s.Clouds(93, 500, 860, 7, 760);
  s.Hills(95, 1000, 180, Hex(0x4a5f9f), 0.3);
  // From the ground up. Floors are 150 high but only 132 apart, so each covers the top 18 of the
  // floor below, and with it the middle of that floor's ledge, of which 37 stay visible on either
  // side.
  for (int floor = 6; floor >= 0; --floor) {
    const double width = 250 + floor * 46, top = 150 + floor * 132;
    const QRectF part(960 - width / 2, top, width, 150);
    const auto wall = s.Tone(Hex(0xe4dcf5), 0.05);
    p.fillRect(part, Across(part.topLeft(), part.topRight(), {{0, Bright(wall, 0.2)}, {1, Shaded(wall, 0.55)}}));
    p.fillRect(QRectF(part.left() - 14, part.top(), width + 28, 16), s.Tone(Hex(0x8f7fd0)));
    // Whole numbers: from the top down 3, 3, 4, 4, 5, 5 and 6 windows. The half added to i below
    // centers each in its share of the wall.
    const int windows = 3 + floor / 2;
    for (int i = 0; i < windows; ++i) {
      const double x = part.left() + width * (i + 0.5) / windows;
      Glow(p, {x, top + 80}, 54, Clear(Hex(0xffdc90), 0.6));
      Body(p, Rounded({x - 15, top + 48, 30, 62}, 15), Hex(0xffe6a8), 3);
    }
  }
  Body(p, Shape({{820, 154, true}, {960, -40, true}, {1100, 154, true}}), s.Tone(Hex(0x7a68c8)), 4);
  Body(p, Circle({960, 110}, 34), Hex(0xfff6d8), 4);
  s.Finish({1380, 240});
}

constexpr Place Places[] = {
    {"maze", "the vaults below the school", Vaults, Dusk},
    {"maze_tower", "the tower", Tower, Dusk},
    {"maze_deep", "the depths of the vaults", Depths, Dusk},
    {"maze_crossing", "where the way parts", Crossing, Dusk},
    {"maze_treasury", "where relics are kept", Treasury, Dusk},
    {"maze_stall", "the store in the vaults", Stall, Dusk},
    {"maze_alcove", "a bench in the vaults", Alcove, Dusk},
    {"maze_telephone", "from where somebody can be called", Telephone, Dusk},
    {"maze_door", "a door that is ajar", Ajar, Dusk},
    {"maze_gate", "before the keeper", Gate, Dusk},
    {"maze_stairs", "the way back up", Stairs, Dusk},
};

}  // namespace

// A view of the constant table, not a copy; it stays valid as long as the program runs.
std::span<const Place> Maze() { return Places; }

}  // namespace art
