/*
 * Draws small things such as books, sweets and tools from simple shapes, in the colours and with
 * the sign of a Look. The painters share one signature and draw around the origin, so that
 * ShowThing can take one as a Thing, scale the canvas, lay a shadow and run it in the middle.
 * Within a painter the order of calls decides what hides what: parts at the back come first, and
 * later shapes cover their loose ends. Patterns that reach past a shape are cut with Inside, often
 * followed by a Rim that draws the edge again.
 */
#include "standin/art/things.h"

#include <QTransform>
#include <cmath>
#include <numbers>

#include "standin/art/brush.h"
#include "standin/art/glyphs.h"

namespace art {

using palette::Hex;

namespace {

// Reads the first letter of the sign, so the sign must not be null. An empty one leaves the place
// bare, which lets the same thing be drawn without a sign.
void Label(QPainter& p, const Look& look, QPointF place, double size, QColor color = palette::White) {
  if (*look.sign) Fill(p, Glyph(look.sign, place, size), color);
}

}  // namespace

void Notebook(QPainter& p, const Look& look) {
  At(p, {0, 0}, -9, 1, [&] {
    Body(p, Rounded({-44, -60, 96, 122}, 8), palette::White);
    for (int i = 0; i < 3; ++i) Fill(p, Rounded({-38.0, 50 + i * 3.5, 86, 1.6}, 1), palette::Mist);
    // The cover ends at y = 54 and the paper beneath it at 62, so a strip of pages stays in sight
    // below.
    Body(p, Rounded({-52, -62, 98, 116}, 9), look.color);
    Fill(p, Rounded({-52, -62, 20, 116}, 7), Clear(Shaded(look.color, 0.8), 0.4));
    Body(p, Rounded({-20, -40, 54, 34}, 5), palette::Paper, 2.5);
    for (double y : {-31.0, -23.0, -15.0}) Fill(p, Rounded({-13, y, 40, 3}, 1.5), palette::Mist);
    Label(p, look, {7, 24}, 36, look.accent);
  });
}

// Back cover, pages and front cover lie on each other in this order. Their lower right corners are
// at (56, 44), (56, 36) and (50, 32), which leaves pages and back cover showing at the right and
// below.
void Textbook(QPainter& p, const Look& look) {
  At(p, {0, 2}, 8, 1, [&] {
    Body(p, Shape({{-50, -50, true}, {44, -62, true}, {56, 44, true}, {-40, 60, true}}), Shaded(look.color, 0.35));
    Body(p, Shape({{-46, -52, true}, {48, -64, true}, {56, 36, true}, {-38, 50, true}}), palette::Paper, 3);
    Body(p, Shape({{-54, -58, true}, {40, -70, true}, {50, 32, true}, {-44, 46, true}}), look.color);
    Fill(p, Circle({-2, -14}, 31), Clear(palette::White, 0.25));
    Label(p, look, {-2, -14}, 44);
    Fill(p, Rounded({-34, 26, 60, 5}, 2.5), Clear(palette::White, 0.8));
  });
}

void Ticket(QPainter& p, const Look& look) {
  // The turn also tells the two tickets apart: what is below -10 is the one behind, darker and
  // without print. Their heights follow from it too: -16 gives -9.6 + 6 = -3.6, and -4 gives 3.6.
  for (double turn : {-16.0, -4.0})
    At(p, {0, turn * 0.6 + 6}, turn, 1, [&] {
      // The notches are circles around the middle of the short edges, at x = -66 and 66, so half
      // of each bites into the paper. A change of the ticket's width has to move them as well.
      auto paper = Rounded({-66, -36, 132, 72}, 10) - Circle({-66, 0}, 12) - Circle({66, 0}, 12);
      Body(p, paper, turn < -10 ? Shaded(look.color, 0.2) : look.color);
      // Leaves the lambda for this ticket, not the loop, so the front one is still drawn.
      if (turn < -10) return;
      p.strokePath(Line({{34, -30}, {34, 30}}), QPen(Clear(palette::White, 0.9), 3, Qt::DashLine));
      Label(p, look, {-14, 0}, 48, look.accent);
      Fill(p, Star({50, 0}, 8), Clear(palette::White, 0.9));
    });
}

void Chip(QPainter& p, const Look& look) {
  // Three pins are drawn for the upper side and turned by 0, 90, 180 and 270 degrees, which makes
  // twelve. They reach down to y = -42, and the plate, which starts at -46, covers their inner
  // ends.
  for (int side = 0; side < 4; ++side)
    At(p, {0, 0}, side * 90, 1, [&] {
      for (double x : {-28.0, 0.0, 28.0}) Body(p, Rounded({x - 6, -66, 12, 24}, 3), palette::Gold, 2.4);
    });
  Body(p, Rounded({-46, -46, 92, 92}, 12), look.color);
  Body(p, Rounded({-30, -30, 60, 60}, 8), Bright(look.color, 0.35), 2.6);
  Label(p, look, {0, 0}, 40);
}

void Part(QPainter& p, const Look& look) {
  Body(p, Cog({-16, 12}, 50, 9, 17), look.color);
  // The smaller wheel comes second and lies over the larger one where they meet.
  Body(p, Cog({36, -34}, 31, 8, 10), look.accent);
}

void Medal(QPainter& p, const Look& look) {
  // The lower ends reach across the middle, to x = 10 for the left band and -10 for the right, so
  // that the bands cross with the right one on top. They end at y = -10, beneath the disc that
  // starts at -24.
  for (int side : {-1, 1}) {
    const auto band =
        Shape({{side * 6.0, -66, true}, {side * 36.0, -66, true}, {side * 16.0, -10, true}, {side * -10.0, -10, true}});
    Body(p, band, side > 0 ? look.accent : Shaded(look.accent, 0.25), 3);
  }
  Body(p, Circle({0, 20}, 44), look.color);
  Rim(p, Circle({0, 20}, 34), Clear(palette::White, 0.7), 3);
  Label(p, look, {0, 20}, 42, Outline(look.color));
}

/// A disc that is turned to the hour; its window shows the sky of that night.
void StarChart(QPainter& p, const Look& look) {
  Body(p, Circle({0, 0}, 66), look.accent);
  for (int hour = 0; hour < 24; ++hour) {
    // An hour is 15 degrees. Hours 0, 6, 12 and 18 get longer marks, from 54 instead of 58. Both
    // lengths stay in the ring between the inner disc at 52 and the edge at 66.
    const double turn = hour * std::numbers::pi / 12, inner = hour % 6 ? 58 : 54;
    const double x = std::cos(turn), y = std::sin(turn);
    Fill(p, Stroke({{x * inner, y * inner}, {x * 63, y * 63}}, 2.4, 1, 1), Outline(look.color));
  }
  Body(p, Circle({0, 0}, 52), look.color, 3);
  const auto window = Oval({0, 7}, 41, 33);
  Fill(p, window, Shaded(look.color, 0.55));
  // Painted before the window's rim, which then closes over anything that touches the edge.
  Inside(p, window, [&] {
    const QPointF dipper[] = {{-30, -4}, {-17, -9}, {-6, -3}, {5, 3}, {8, 17}, {24, 19}, {25, 4}};
    for (auto& star : dipper) Fill(p, Circle(star, 3.4), palette::White);
    Sparkle(p, {-8, 24}, 9, Hex(0xffe9a0));
  });
  Rim(p, window, Clear(palette::White, 0.8), 3);
  Body(p, Circle({0, -38}, 6), Hex(0xffd76a), 2);
}

void Coin(QPainter& p, const Look& look) {
  // The two smaller coins come first, and the large one lies in front of them. Each has a darker
  // disc 6 lower, painted before its face, so that a sliver below looks like the coin's thickness.
  for (auto [x, y, size] : {std::tuple{-34.0, 26.0, 34.0}, {38.0, 30.0, 32.0}, {2.0, -8.0, 48.0}}) {
    Body(p, Circle({x, y + 6}, size), Shaded(look.color, 0.35));
    Body(p, Circle({x, y}, size), look.color);
    Rim(p, Circle({x, y}, size * 0.76), Clear(palette::White, 0.65), 3);
    Label(p, look, {x, y}, size * 0.95, Outline(look.color));
  }
}

void Gem(QPainter& p, const Look& look) {
  const auto stone = Shape({{-34, -46, true}, {34, -46, true}, {62, -12, true}, {0, 62, true}, {-62, -12, true}});
  Glow(p, {0, 0}, 92, Clear(look.color, 0.45));
  Body(p, stone, look.color);
  // The facets share their corners with the stone and with each other: the left and middle ones
  // meet at x = -22, the middle and right ones at 22. Whoever moves a corner of the stone has to
  // move it here too, or gaps appear.
  Inside(p, stone, [&] {
    Fill(p, Shape({{-62, -12, true}, {-34, -46, true}, {-22, -12, true}, {0, 62, true}}), Clear(palette::White, 0.35));
    Fill(p, Shape({{-22, -12, true}, {0, -46, true}, {22, -12, true}, {0, 62, true}}), Clear(palette::White, 0.2));
    Fill(p, Shape({{22, -12, true}, {34, -46, true}, {62, -12, true}}), Clear(look.accent, 0.4));
  });
  Rim(p, stone, Outline(look.color), 4);
  Sparkle(p, {-26, -28}, 17, palette::White);
}

// Both hexagons have the same centre, number of corners and rounding, so the border between them
// keeps an even width when only their sizes change.
void Crystal(QPainter& p, const Look& look) {
  Glow(p, {0, 0}, 90, Clear(look.color, 0.4));
  Body(p, Polygon({0, 0}, 64, 6, 0.14), look.color);
  Body(p, Polygon({0, 0}, 45, 6, 0.14), Bright(look.color, 0.25), 2.6);
  Label(p, look, {0, 0}, 50);
}

void Box(QPainter& p, const Look& look) {
  Body(p, Rounded({-50, -18, 100, 74}, 7), look.color);
  Body(p, Rounded({-58, -36, 116, 28}, 7), Bright(look.color, 0.15));
  // The ribbon runs from the top of the lid at y = -36 to 56, which is where the box ends. Lid and
  // box have to be there already, since it crosses both.
  Fill(p, Rounded({-11, -36, 22, 92}, 0), look.accent);
  for (int side : {-1, 1}) {
    // One loop is described, for the right side, and mirrored for the left. The knot comes after
    // both and covers the place where they meet.
    const auto loop = Shape({{0, -36, true}, {12, -62}, {42, -66}, {40, -42}});
    Body(p, side > 0 ? loop : Mirrored(loop), look.accent, 3);
  }
  Body(p, Circle({0, -38}, 9), look.accent, 3);
}

void Key(QPainter& p, const Look& look) {
  At(p, {0, 0}, 38, 1, [&] {
    // The hole is taken out of the ring before the shaft is added. The shaft starts at y = -8,
    // within the ring but below the hole, which ends at -22, so the hole stays open. Joined into
    // one simplified path, the key gets one outline without seams across its parts.
    const auto key = (Circle({0, -36}, 31) - Circle({0, -36}, 14)) | Rounded({-8, -8, 16, 74}, 5) |
                     Rounded({4, 34, 24, 11}, 4) | Rounded({4, 52, 18, 11}, 4);
    Body(p, key.simplified(), look.color);
  });
  // Outside the turned block, so the star stands upright at a place counted from the middle of the
  // picture.
  Body(p, Star({44, 32}, 17), look.accent, 3);
}

void Film(QPainter& p, const Look& look) {
  At(p, {0, 0}, -8, 1, [&] {
    Body(p, Rounded({-58, -54, 116, 108}, 8), palette::White);
    const QRectF photo(-46, -43, 92, 70);
    p.fillRect(photo, Down(photo, Hex(0x8fd0ff), Hex(0xfff0d0)));
    // The hills run from x = -60 to 60 and down to y = 30, past the photo on three sides, so that
    // their ends are cut off and don't show.
    Inside(p, Rounded(photo, 0), [&] {
      Fill(p, Circle({20, -18}, 12), palette::Lemon);
      Fill(p, Shape({{-60, 30, true}, {-30, -4}, {0, 14}, {30, 0}, {60, 30, true}}), look.color);
    });
    Rim(p, Rounded(photo, 2), Clear(palette::Ink, 0.4), 2);
    Fill(p, Heart({0, 41}, 16), look.accent);
  });
}

void Drink(QPainter& p, const Look& look) {
  At(p, {0, 0}, 7, 1, [&] {
    // The straw comes before glass and lid, which hide its lower end.
    Fill(p, Stroke({{10, -30}, {16, -58}, {40, -68}}, 8, 0, 0), look.accent);
    Body(p, Even({{0, -36, true}, {40, -36, true}, {34, 20}, {27, 62, true}, {0, 64}}),
         Clear(Bright(look.color, 0.2), 1));
    // The same outline as the glass above; both have to be changed together, or the drink leaves
    // its glass. With chances from 0 to 1 the bubbles lie between x = -22 and 22 and between y =
    // -6 and 50, with radii from 3 to 6.
    Inside(p, Even({{0, -36, true}, {40, -36, true}, {34, 20}, {27, 62, true}, {0, 64}}), [&] {
      p.fillRect(QRectF(-50, -36, 100, 18), Bright(look.color, 0.7));
      for (int i = 0; i < 7; ++i)
        Fill(p, Circle({-22 + 44 * Chance(3, i), -6 + 56 * Chance(4, i)}, 3 + 3 * Chance(5, i)),
             Clear(palette::White, 0.6));
    });
    Body(p, Rounded({-45, -44, 90, 13}, 6), palette::White, 3);
    Label(p, look, {0, 14}, 36);
  });
}

void Bread(QPainter& p, const Look& look) {
  const auto loaf = Even({{0, -46}, {44, -34}, {62, 6}, {46, 40}, {0, 46}});
  Body(p, loaf, look.color);
  Inside(p, loaf, [&] {
    // Each step draws two crossing lines, for i = 0 from -30 to 30 and back the other way. They
    // start and end at y = -60 and 60, beyond the loaf, so that the pattern reaches its crust
    // everywhere.
    for (int i = -3; i <= 3; ++i) {
      Fill(p, Stroke({{i * 24.0 - 30, -60}, {i * 24.0 + 30, 60}}, 4, 0, 0), Clear(Shaded(look.color, 0.6), 0.5));
      Fill(p, Stroke({{i * 24.0 + 30, -60}, {i * 24.0 - 30, 60}}, 4, 0, 0), Clear(Shaded(look.color, 0.6), 0.5));
    }
    Glow(p, {-20, -24}, 40, Clear(palette::White, 0.6));
  });
}

void Lunchbox(QPainter& p, const Look& look) {
  Body(p, Rounded({-62, -44, 124, 92}, 22), look.color);
  const auto inside = Rounded({-50, -33, 100, 70}, 14);
  Fill(p, inside, palette::Paper);
  // The green half is painted as far as x = 62, though the inner box ends at 50; cutting it here
  // gives it the box's rounded corners.
  Inside(p, inside, [&] {
    p.fillRect(QRectF(2, -40, 60, 90), Hex(0xbfe89a));
    Fill(p, Circle({-24, 2}, 7), palette::Coral);
    Body(p, Rounded({8, -26, 34, 20}, 8), palette::Sun, 2.4);
    Body(p, Circle({20, 16}, 11), Hex(0xd9805a), 2.4);
    Body(p, Circle({40, 16}, 9), palette::Coral, 2.4);
  });
  Rim(p, inside, Outline(look.color), 3);
  for (double x : {-4.0, 5.0}) At(p, {x, 60}, 0, 1, [&] { Body(p, Rounded({-48, -3, 96, 6}, 3), look.accent, 2); });
}

void Parfait(QPainter& p, const Look& look) {
  const auto glass = Even({{0, -26, true}, {42, -26, true}, {30, 20}, {9, 40, true}, {9, 52}, {28, 62, true}, {0, 62}});
  Body(p, glass, Hex(0xe8f4ff));
  // The layers follow each other without gaps, at y = -26, -4 and 12, and end at 42. Below that
  // the foot keeps the colour of the glass. As plain bands they get their slanted sides from the
  // cut.
  Inside(p, glass, [&] {
    p.fillRect(QRectF(-50, -26, 100, 22), look.color);
    p.fillRect(QRectF(-50, -4, 100, 16), palette::White);
    p.fillRect(QRectF(-50, 12, 100, 30), look.accent);
  });
  Rim(p, glass, Hex(0x7f8fc0), 4);
  // After the rim of the glass, so that the scoops rise in front of its upper edge.
  for (auto [x, y, size] : {std::tuple{-20.0, -36.0, 21.0}, {20.0, -36.0, 21.0}, {0.0, -50.0, 20.0}})
    Body(p, Circle({x, y}, size), palette::White, 3);
  Body(p, Even({{0, -84}, {13, -78}, {9, -60}, {0, -52}}), palette::Coral, 3);
}

void Headphones(QPainter& p, const Look& look) {
  Body(p, Stroke({{-52, 16}, {-46, -34}, {0, -60}, {46, -34}, {52, 16}}, 14, 0, 0), look.color);
  // Taking half the width off the centre keeps the sides alike: the pads span -65 to -31 and 31 to
  // 65. They cover the ends of the band at x = -52 and 52.
  for (int side : {-1, 1}) {
    Body(p, Rounded({side * 48.0 - 17, 2, 34, 52}, 15), look.accent);
    Body(p, Rounded({side * 58.0 - 8, 10, 16, 36}, 8), look.color, 3);
  }
}

void Ball(QPainter& p, const Look& look) {
  Body(p, Circle({0, 0}, 58), look.color);
  Inside(p, Circle({0, 0}, 58), [&] {
    Fill(p, Polygon({0, 0}, 21, 5), look.accent);
    for (int i = 0; i < 5; ++i) {
      // The outer patches sit at 36, 108, 180, 252 and 324 degrees. With their centres at 52 and a
      // size of 18 they reach beyond the ball's radius of 58, so that the edge cuts through them.
      const auto place = QTransform().rotate(i * 72 + 36).map(QPointF(0, -52));
      Fill(p, Polygon(place, 18, 5, 0.2, i * 72), look.accent);
      const auto edge = QTransform().rotate(i * 72 + 36).map(QPointF(0, -36));
      // The seam starts at 0.45 * 36 = 16.2 from the middle, just within the central patch, so no
      // gap is left between them.
      Fill(p, Stroke({{edge.x() * 0.45, edge.y() * 0.45}, {edge.x(), edge.y()}}, 4, 0, 0), look.accent);
    }
    Glow(p, {-22, -26}, 34, Clear(palette::White, 0.7));
  });
  Rim(p, Circle({0, 0}, 58), Outline(look.color), 4);
}

void Bouquet(QPainter& p, const Look& look) {
  Body(p, Shape({{-42, -4, true}, {42, -4, true}, {12, 66, true}, {-12, 66, true}}), palette::Paper);
  Fill(p, Shape({{-20, 28, true}, {20, 28, true}, {17, 38, true}, {-17, 38, true}}), look.accent);
  // Leaves from x = -44 to 44, in turn at y = -8 and -18, hide the upper edge of the paper and
  // fill the spaces between the flowers.
  for (int i = 0; i < 9; ++i) Fill(p, Circle({-44 + i * 11.0, -8 - 10.0 * (i % 2)}, 13), palette::Leaf);
  constexpr QColor Others[] = {palette::White, palette::Lemon};
  for (auto [x, y, i] :
       {std::tuple{-32.0, -20.0, 0}, {32.0, -20.0, 1}, {0.0, -14.0, 0}, {-18.0, -46.0, 2}, {20.0, -44.0, 2}}) {
    // The third value chooses a colour and is not a count: 0 is a lighter shade of the thing's
    // own, 1 is lemon, 2 the full colour. The two full ones come last and lie over their
    // neighbours.
    const auto color = i == 2 ? look.color : i == 1 ? Others[1] : Bright(look.color, 0.3);
    Body(p, Glyph("flower", {x, y}, 42), color, 2.6);
    Body(p, Circle({x, y}, 6), palette::Sun, 1.6);
  }
}

void Pen(QPainter& p, const Look& look) {
  At(p, {0, 0}, 42, 1, [&] {
    // The nib reaches up to y = 34 and the barrel, which is drawn over it, down to 38, so they
    // join without a gap.
    Body(p, Shape({{-10, 34, true}, {10, 34, true}, {4, 62}, {0, 72, true}, {-4, 62}}), palette::Gold, 3);
    Body(p, Rounded({-13, -64, 26, 102}, 11), look.color);
    Fill(p, Rounded({-13, 2, 26, 8}, 0), look.accent);
    Body(p, Rounded({6, -56, 7, 48}, 3), palette::Gold, 2);
  });
}

void Camera(QPainter& p, const Look& look) {
  // The hump goes down to y = -24 and the case starts at -34, so the case has to come second to
  // hide the seam.
  Body(p, Rounded({-22, -50, 44, 26}, 8), Shaded(look.color, 0.2));
  Body(p, Rounded({-62, -34, 124, 82}, 14), look.color);
  Fill(p, Rounded({-62, -8, 124, 32}, 0), Clear(look.accent, 0.85));
  Body(p, Circle({0, 8}, 34), Hex(0x4a5578));
  Body(p, Circle({0, 8}, 22), Hex(0x7fc0f0), 3);
  Fill(p, Circle({-8, 0}, 7), Clear(palette::White, 0.9));
  Fill(p, Circle({46, -20}, 6), palette::Coral);
}

void Plush(QPainter& p, const Look& look) {
  // Ears and feet come first, then the belly, then the head, which overlaps them. The face is
  // last, with the nose on its muzzle. Multiplying by `side` mirrors the places.
  for (int side : {-1, 1}) {
    Body(p, Circle({side * 34.0, -46}, 18), look.color);
    Fill(p, Circle({side * 34.0, -44}, 9), look.accent);
    Body(p, Oval({side * 36.0, 46}, 17, 14), look.color);
  }
  Body(p, Oval({0, 34}, 36, 32), look.color);
  Fill(p, Oval({0, 38}, 20, 20), look.accent);
  Body(p, Oval({0, -16}, 46, 38), look.color);
  for (int side : {-1, 1}) Fill(p, Oval({side * 17.0, -18}, 5, 6.5), palette::Ink);
  Fill(p, Oval({0, -4}, 14, 10), look.accent);
  Fill(p, Oval({0, -8}, 5, 4), palette::Ink);
}

void Scarf(QPainter& p, const Look& look) {
  // Draws one piece of cloth with its stripes. `across` lays them from side to side, with `places`
  // counted as heights; otherwise they run up and down, with `places` counted from left to right.
  // Stripes are 160 long, more than either piece, and are cut to the cloth before its edge is
  // drawn again.
  const auto stripes = [&](const QPainterPath& cloth, std::initializer_list<double> places, bool across) {
    Body(p, cloth, look.color);
    Inside(p, cloth, [&] {
      for (double at : places)
        p.fillRect(across ? QRectF(-80, at, 160, 9) : QRectF(at, -80, 9, 160), Clear(look.accent, 0.85));
    });
    Rim(p, cloth, Outline(look.color), 4);
  };
  // The hanging end comes first, then the dark opening, and then the part around the neck, which
  // covers the top of the one and the lower half of the other.
  stripes(Shape({{4, 4, true}, {36, 0, true}, {44, 60, true}, {12, 66, true}}), {16, 34, 52}, true);
  Fill(p, Oval({0, -30}, 40, 15), Shaded(look.color, 0.7));
  stripes(Shape({{-62, -32}, {-40, -26}, {0, -18}, {40, -26}, {62, -32}, {58, 6}, {0, 24}, {-58, 6}}),
          {-46, -20, 8, 36}, false);
}

void Puzzle(QPainter& p, const Look& look) {
  // Knobs are added at the top and right, and sockets are then cut at the left and bottom. The
  // knobs have to join before the outline is drawn, or a line would run between them and the
  // piece.
  const auto piece = (Rounded({-44, -38, 84, 84}, 8) | Circle({-2, -46}, 17) | Circle({48, 4}, 17)) -
                     Circle({-38, 4}, 16) - Circle({-2, 40}, 16);
  Body(p, piece.simplified(), look.color);
  Label(p, look, {4, -2}, 34);
}

void Badge(QPainter& p, const Look& look) {
  Body(p, Glyph("shield", {0, 0}, 132), look.color);
  Rim(p, Glyph("shield", {0, 0}, 108), Clear(palette::White, 0.6), 3);
  Label(p, look, {0, -4}, 58, look.accent);
}

/// Crystals that grew together.
void Cluster(QPainter& p, const Look& look) {
  Glow(p, {0, 6}, 84, Clear(look.color, 0.45));
  // Each stone stands with its foot at y = 52 and turns around it, so the outer two lean away from
  // each other. The largest comes last and stands in front; its `light` of 0 leaves it the plain
  // colour, while the others take some of the accent.
  for (auto [x, turn, size, light] :
       {std::tuple{-26.0, -26.0, 0.72, 0.1}, {28.0, 24.0, 0.8, 0.2}, {0.0, -3.0, 1.12, 0.0}})
    At(p, {x, 52}, turn, size, [&] {
      const auto stone = Shape({{-20, 0, true}, {-25, -56, true}, {0, -100, true}, {23, -54, true}, {18, 0, true}});
      Body(p, stone, Mix(look.color, look.accent, light));
      Inside(p, stone, [&] {
        Fill(p, Shape({{-25, -56, true}, {0, -100, true}, {-2, 0, true}, {-20, 0, true}}), Clear(palette::White, 0.4));
      });
    });
}

void Lantern(QPainter& p, const Look& look) {
  Glow(p, {0, 8}, 88, Clear(look.accent, 0.6));
  Rim(p, Circle({0, -54}, 14), Outline(look.color), 6);
  Body(p, Shape({{-34, -28, true}, {-12, -50, true}, {12, -50, true}, {34, -28, true}}), look.color);
  Body(p, Rounded({-32, -28, 64, 70}, 6), Bright(look.accent, 0.4));
  Body(p, Even({{0, -14, true}, {11, 8}, {0, 26}}), palette::Orange, 2.6);
  // The posts are 8 wide and stand on the edges of the glass, from -32 to -24 and from 24 to 32.
  // They come after the flame, so that it stays behind them.
  for (double x : {-32.0, 24.0}) Body(p, Rounded({x, -28, 8, 70}, 2), look.color, 2.6);
  Body(p, Rounded({-40, 40, 80, 16}, 5), look.color);
}

void Compass(QPainter& p, const Look& look) {
  Body(p, Circle({0, -58}, 12), look.color);
  Body(p, Circle({0, 4}, 56), look.color);
  Body(p, Circle({0, 4}, 43), palette::Paper, 3);
  // Both halves of the needle turn together around the middle of the dial at (0, 4), so one angle
  // sets them. The pin afterwards covers the line where they meet.
  At(p, {0, 4}, 32, 1, [&] {
    Body(p, Shape({{0, -38, true}, {9, 0, true}, {-9, 0, true}}), palette::Coral, 2.4);
    Body(p, Shape({{0, 38, true}, {9, 0, true}, {-9, 0, true}}), look.accent, 2.4);
  });
  Fill(p, Circle({0, 4}, 5), palette::Ink);
}

void Chime(QPainter& p, const Look& look) {
  Fill(p, Stroke({{0, -68}, {0, -40}}, 5, 0, 0), look.accent);
  Body(p, Even({{0, -46}, {40, -30}, {50, 4, true}, {0, 10}}), Bright(look.color, 0.25));
  for (double x : {-26.0, 2.0, 26.0}) Fill(p, Glyph("flower", {x, -14}, 20), Clear(palette::White, 0.85));
  // The thread ends at y = 28, a little below the top of the strip at 26, which is drawn over it
  // and hides its end.
  Fill(p, Stroke({{0, 6}, {0, 28}}, 4, 0, 0), palette::Slate);
  Body(p, Rounded({-14, 26, 28, 42}, 4), look.accent, 3);
}

void MusicBox(QPainter& p, const Look& look) {
  Body(p, Shape({{-56, -6, true}, {-42, -50, true}, {62, -50, true}, {54, -6, true}}), Shaded(look.color, 0.3));
  // The box starts at y = -8, above the lid's lower edge at -6, and so hides the joint.
  Body(p, Rounded({-58, -8, 116, 60}, 7), look.color);
  Body(p, Rounded({-40, 6, 80, 30}, 6), look.accent, 3);
  Fill(p, Glyph("note", {0, 21}, 26), look.color);
  Fill(p, Glyph("note", {-14, -44}, 34), palette::Gold);
  Fill(p, Glyph("note", {24, -56}, 26), palette::Rose);
}

void Mirror(QPainter& p, const Look& look) {
  Body(p, Rounded({-9, 20, 18, 52}, 8), look.color);
  Body(p, Oval({0, -18}, 46, 52), look.color);
  const auto glass = Oval({0, -18}, 34, 40);
  Body(p, glass, Hex(0xbfe8ff), 3);
  Inside(p, glass, [&] {
    // The test on `x` gives the left gleam a width of 13 and the right one 6. Both start and end
    // outside the glass and are cut to it.
    for (double x : {-26.0, 2.0})
      Fill(p, Stroke({{x, 30}, {x + 36, -66}}, x < 0 ? 13 : 6, 0, 0), Clear(palette::White, 0.75));
  });
  Body(p, Circle({0, -70}, 9), look.accent, 2.6);
}

void Teacup(QPainter& p, const Look& look) {
  // Two strokes along one circle make a handle with an outline: 15 wide in the dark colour, then 8
  // in the cup's own, leaves 3.5 dark on either side. The cup follows and covers the part that
  // would lie inside it.
  Rim(p, Circle({44, 0}, 18), Outline(look.color), 15);
  Rim(p, Circle({44, 0}, 18), look.color, 8);
  Body(p, Oval({0, 46}, 62, 13), Bright(look.color, 0.3));
  Body(p, Even({{0, -28, true}, {46, -28, true}, {38, 22}, {18, 42, true}, {0, 42}}), look.color);
  Body(p, Oval({0, -28}, 46, 11), look.accent, 3);
  Fill(p, Heart({0, 6}, 26), Clear(palette::White, 0.9));
  for (double x : {-16.0, 12.0})
    Fill(p, Stroke({{x, -42}, {x + 9, -56}, {x - 4, -68}, {x + 6, -82}}, 6, 0.4, 0.5), Clear(palette::White, 0.85));
}

void Umbrella(QPainter& p, const Look& look) {
  At(p, {0, 0}, 14, 1, [&] {
    Fill(p, Stroke({{0, -62}, {0, 50}, {10, 64}, {24, 54}}, 7, 0, 0), palette::Wood);
    const auto cloth = Even({{0, -56}, {44, -40}, {66, 4, true}, {46, -6}, {24, 4, true}, {0, -6}});
    Body(p, cloth, look.color);
    // The panel starts at y = -60, above the cloth, whose outline begins at -56; the cut fits it
    // to the top.
    Inside(p, cloth,
           [&] { Fill(p, Even({{0, -60, true}, {16, -30}, {24, 8, true}, {0, 4}}), Clear(look.accent, 0.6)); });
    Rim(p, cloth, Outline(look.color), 4);
  });
}

void Dice(QPainter& p, const Look& look) {
  const auto cube = [&](QPointF place, double turn, QColor color, int dots) {
    At(p, place, turn, 1, [&] {
      Body(p, Rounded({-32, -32, 64, 64}, 13), color);
      // `from` is the lowest count at which a dot appears, and the middle one also needs an odd
      // count. So 2 gives one diagonal, 3 adds the middle, 4 gives the corners and 5 all of them.
      // The table goes no further than 5.
      for (auto [x, y, from] :
           {std::tuple{0.0, 0.0, 1}, {-16.0, -16.0, 2}, {16.0, 16.0, 2}, {16.0, -16.0, 4}, {-16.0, 16.0, 4}})
        if (dots >= from && (from != 1 || dots % 2)) Fill(p, Circle({x, y}, 6), look.accent);
    });
  };
  cube({-26, -22}, -14, Shaded(look.color, 0.08), 5);
  cube({24, 24}, 18, look.color, 3);
}

void Candle(QPainter& p, const Look& look) {
  Glow(p, {0, -44}, 76, Clear(palette::Sun, 0.65));
  Body(p, Rounded({-20, -18, 40, 66}, 8), look.color);
  Fill(p, Shape({{-20, -14, true}, {20, -14, true}, {18, 6}, {10, -2}, {2, 14}, {-8, 0}, {-18, 10}}),
       Bright(look.color, 0.5));
  Body(p, Even({{0, -72, true}, {13, -42}, {0, -22}}), palette::Orange, 3);
  Fill(p, Even({{0, -52, true}, {6, -36}, {0, -26}}), palette::Lemon);
  // The dish comes last, because its oval from y = 38 to 62 has to hide the candle's foot at 48.
  Body(p, Oval({0, 50}, 46, 12), look.accent);
}

void SnowGlobe(QPainter& p, const Look& look) {
  Body(p, Circle({0, -10}, 52), Hex(0xcfeeff));
  Inside(p, Circle({0, -10}, 52), [&] {
    Fill(p, Oval({0, 44}, 60, 30), palette::White);
    // Each tree has three tiers. A tier lies 13 higher than the one below and is 3 narrower on
    // either side, with half widths of 16, 13 and 10, and gets a little darker.
    for (double x : {-20.0, 16.0})
      for (int i = 0; i < 3; ++i)
        Fill(p,
             Shape({{x - 16 + i * 3, 16.0 - i * 13, true},
                    {x, -14.0 - i * 13, true},
                    {x + 16 - i * 3, 16.0 - i * 13, true}}),
             Shaded(palette::Leaf, 0.1 * i));
    for (int i = 0; i < 16; ++i) Fill(p, Circle({-44 + 88 * Chance(5, i), -56 + 80 * Chance(6, i)}, 3), palette::White);
    Glow(p, {-22, -34}, 26, Clear(palette::White, 0.8));
  });
  Rim(p, Circle({0, -10}, 52), Outline(Hex(0xcfeeff)), 4);
  // Starts at y = 32, while the globe reaches 42, so the stand covers the bottom of the glass.
  Body(p, Shape({{-42, 32, true}, {42, 32, true}, {52, 60, true}, {-52, 60, true}}), look.color);
}

void Feather(QPainter& p, const Look& look) {
  const auto plume = Shape({{52, -62, true}, {46, -10}, {10, 32}, {-26, 42, true}, {-30, 6}, {4, -42}});
  Body(p, plume, look.color);
  Inside(p, plume, [&] {
    for (int i = 0; i < 5; ++i)
      Fill(p, Stroke({{-10 + i * 13.0, 26 - i * 17.0}, {10 + i * 11.0, 22 - i * 14.0}}, 4, 0, 0.5),
           Clear(look.accent, 0.8));
  });
  // The shaft follows the barbs and covers their ends where they cross it. It isn't held inside
  // the plume, since the quill sticks out below.
  Fill(p, Stroke({{-54, 66}, {-24, 34}, {14, -10}, {44, -52}}, 6, 0.1, 0.5), Outline(look.color));
}

void Shell(QPainter& p, const Look& look) {
  const auto shell = Even({{0, -54}, {34, -46}, {58, -12}, {40, 24}, {16, 44, true}, {0, 46}});
  Body(p, shell, look.color);
  Inside(p, shell, [&] {
    // The ribs spread like a fan: their feet are 3 apart and their tops 20, so the outermost goes
    // from x = 9 to 60 and is cut at the shell's edge.
    for (int i = -3; i <= 3; ++i) Fill(p, Stroke({{i * 3.0, 44}, {i * 20.0, -60}}, 5, 0.2, 0), Clear(look.accent, 0.8));
  });
  Rim(p, shell, Outline(look.color), 4);
  Body(p, Rounded({-20, 40, 40, 15}, 6), Shaded(look.color, 0.15), 3);
}

void Mask(QPainter& p, const Look& look) {
  const auto mask = Shape({{-62, -22, true},
                           {-30, -34},
                           {0, -24},
                           {30, -34},
                           {62, -22, true},
                           {52, 22},
                           {22, 30},
                           {0, 12},
                           {-22, 30},
                           {-52, 22}});
  Body(p, mask, look.color);
  // One set of numbers serves both sides, since `side` turns only x around. The holes are laid on
  // the finished mask as dark ovals and don't show what is behind it.
  for (int side : {-1, 1}) {
    Body(p, Oval({side * 26.0, -2}, 15, 11), palette::Night, 3);
    Fill(p, Stroke({{side * 40.0, -30}, {side * 52.0, -56}, {side * 40.0, -74}}, 10, 0.1, 0.6), look.accent);
  }
  Body(p, Polygon({0, -18}, 11, 4), look.accent, 2.6);
}

// ---- What students wear in contests

void Pack(QPainter& p, const Look& look) {
  // The straps go first; the bag starts at y = -48 and leaves only their upper bends in sight.
  for (int side : {-1, 1}) Rim(p, Rounded({side * 34.0 - 14, -56, 28, 60}, 13), Outline(look.color), 8);
  Body(p, Rounded({-46, -48, 92, 108}, 24), look.color);
  Body(p, Rounded({-34, 4, 68, 42}, 11), Bright(look.color, 0.25), 3);
  Body(p, Circle({0, -20}, 20), look.accent, 3);
  Label(p, look, {0, -20}, 25);
}

void Gauntlet(QPainter& p, const Look& look) {
  At(p, {0, 2}, 16, 1, [&] {
    for (int i = 0; i < 4; ++i)
      Body(p, Rounded({-32 + i * 16.0, -64 + 4.0 * std::abs(i - 1.5), 16, 44}, 8), Bright(look.color, 0.12), 3);
    Body(p, Rounded({-58, -26, 34, 18}, 9), Bright(look.color, 0.12), 3);
    Body(p, Rounded({-36, -34, 72, 50}, 14), look.color);
    Body(p, Shape({{-32, 14, true}, {32, 14, true}, {42, 60, true}, {-42, 60, true}}), Shaded(look.color, 0.12));
    Body(p, Circle({0, -8}, 18), look.accent, 3);
    Label(p, look, {0, -8}, 22);
  });
}

void Boots(QPainter& p, const Look& look) {
  // The second boot stands lower and further right, and lies over the first.
  for (auto [x, y] : {std::pair{-24.0, -8.0}, {16.0, 6.0}})
    At(p, {x, y}, 0, 0.92, [&] {
      Body(p, Shape({{-26, -56, true}, {14, -56, true}, {16, 8}, {46, 24}, {50, 48, true}, {-28, 48, true}}),
           look.color);
      Body(p, Rounded({-32, 44, 86, 13}, 5), look.accent, 3);
      Fill(p, Glyph("wing", {-8, -14}, 32), palette::White);
    });
}

/// Machines that a whole school runs on.
void Engine(QPainter& p, const Look& look) {
  // The pipes reach down to y = -24, behind the case that starts at -32, so they have to come
  // before it.
  for (double x : {-36.0, 22.0}) Body(p, Rounded({x, -64, 16, 40}, 5), Shaded(look.color, 0.3), 3);
  Body(p, Rounded({-56, -32, 112, 84}, 13), look.color);
  Glow(p, {0, 10}, 52, Clear(look.accent, 0.7));
  Body(p, Circle({0, 10}, 29), look.accent, 3.4);
  Label(p, look, {0, 10}, 36);
  for (double x : {-44.0, 44.0})
    for (double y : {-20.0, 40.0}) Fill(p, Circle({x, y}, 4.5), Clear(palette::White, 0.9));
}

// Things are drawn for a square of 188 units, which is scaled to `size`. The origin lands at (94,
// 90), enlarged by 1.02, so a point at y = -84 comes to about 4.3 and still lies on the picture.
// The scale stays on the painter afterwards; a caller that goes on drawing has to save and restore
// it.
void ShowThing(QPainter& p, Thing thing, const Look& look, double size) {
  constexpr double Usual = 188;
  p.scale(size / Usual, size / Usual);
  Soft(p, Oval({94, 156}, 52, 9), Clear(palette::Night, 0.28), 8);
  At(p, {94, 90}, 0, 1.02, [&] { thing(p, look); });
}

}  // namespace art
