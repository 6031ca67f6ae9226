/*
 * Paints the gear a student carries, with the club deciding between pen, staff, pennant and
 * guitar. PaintGear looks up the club's colours and hands them to one painter. The four share a
 * frame: the shaft is centred on x = 0 and runs along y from negative values towards GearLength.
 * Parts are laid down from back to front, so the order of the calls decides what covers what.
 */
#include "standin/art/battle/gear.h"

#include "standin/art/brush.h"
#include "standin/art/glyphs.h"
#include "standin/art/palette.h"

namespace art {

using palette::Hex;

namespace {

constexpr double Line = 3.4;

/// Light on a round shaft, from the left.
void Shaft(QPainter& p, double top, double bottom, double half, QColor color) {
  // A corner radius of half the width rounds the ends fully. The pen's half of 21 gives a shaft 42
  // wide, brightest at 35 percent of the way, x = -6.3.
  const auto shape = Rounded({-half, top, half * 2, bottom - top}, half);
  Fill(p, shape,
       Across({-half, 0}, {half, 0}, {{0, Bright(color, 0.25)}, {0.35, Bright(color, 0.45)}, {1, Shaded(color, 0.4)}}));
  Rim(p, shape, Outline(color), Line);
}

void PaintPen(QPainter& p, QColor color, QColor accent) {
  Shaft(p, -190, 330, 21, color);
  // The bands are 48 wide on a shaft of 42, so they stand out by 3 on either side.
  for (double y : {-150.0, -60.0, 300.0}) Body(p, Rounded({-24, y, 48, 15}, 6), accent, Line);
  Body(p, Shape({{18, -190, true}, {34, -176}, {36, -60}, {26, -52, true}, {22, -120}}), accent, Line);  // the clip
  // Starts at 326, 4 before the shaft ends, so no gap shows between them. Its point passes
  // GearLength by 8, which leaves the slit below inside the nib.
  const auto nib = Even({{0, 326, true}, {25, 328, true}, {27, 384}, {0, GearLength + 8, true}});
  Fill(p, nib, Across({-26, 0}, {26, 0}, {{0, Hex(0xfff3c8)}, {0.5, palette::Gold}, {1, Hex(0xc98a2c)}}));
  Rim(p, nib, Hex(0x8a5a1c), Line);
  Fill(p, Stroke({{0, 396}, {0, GearLength}}, 4, 0.02, 0.4), Hex(0x8a5a1c));
  Fill(p, Circle({0, 390}, 7), Hex(0x8a5a1c));
}

void PaintStaff(QPainter& p, QColor color, QColor accent) {
  Shaft(p, -230, 330, 12, Mix(color, palette::White, 0.55));
  Body(p, Circle({0, -236}, 17), accent, Line);
  // Comes before the ring and star so that the light lies behind them.
  Glow(p, {0, 400}, 150, Clear(accent, 0.5));
  // Subtracting the smaller circle leaves an open band, through which the glow stays visible.
  const auto ring = Circle({0, 400}, 92) - Circle({0, 400}, 74);
  Body(p, ring, color, Line);
  Body(p, Star({0, 402}, 74, 5, 0.52), accent, Line + 0.6);
  Fill(p, Star({-8, 392}, 34, 5, 0.52), Clear(palette::White, 0.75));
  // (78, 350) is about 92.6 from the ring's centre at (0, 400), which puts it on the outer edge of
  // 92.
  Body(p, Circle({78, 350}, 17), Bright(color, 0.4), Line);  // a moon on its orbit
}

void PaintPennant(QPainter& p, QColor color, QColor accent) {
  const auto cloth =
      Shape({{8, 120, true}, {120, 140}, {210, 128}, {262, 236, true}, {180, 262}, {96, 330}, {8, 372, true}});
  Fill(p, cloth, Across({0, 120}, {260, 320}, {{0, Bright(color, 0.12)}, {0.55, color}, {1, Shaded(color, 0.3)}}));
  // Clips to the cloth, since the stripe runs from x = 0 to 260, past the cloth's edges. The rim
  // follows afterwards so that the stripe can't cover it.
  Inside(p, cloth, [&] {
    Fill(p, Stroke({{0, 150}, {130, 172}, {260, 150}}, 24, 0.02, 0.02), Clear(palette::White, 0.9));
    At(p, {84, 252}, 90, 1, [&] { Fill(p, Glyph("shoe", {0, 0}, 96), palette::White); });
  });
  Rim(p, cloth, Outline(color), Line);
  // Drawn after the cloth, whose straight edge at x = 8 disappears under the pole's half width of
  // 13.
  Shaft(p, -230, GearLength - 40, 13, palette::White);
  // Six bands start at -200, -90, 20, 130, 240 and 350, as wide as the pole.
  for (int i = 0; i < 6; ++i) Fill(p, Rounded({-13, -200 + i * 110.0, 26, 40}, 4), Clear(accent, 0.95));
  Body(p, Circle({0, GearLength - 30}, 22), palette::Gold, Line);
}

void PaintGuitar(QPainter& p, QColor color, QColor accent) {
  // The neck reaches down to 240, and the body painted later hides its end.
  Shaft(p, -150, 240, 15, Hex(0xb97a4a));
  for (int i = 0; i < 8; ++i) Fill(p, Rounded({-14, -110 + i * 40.0, 28, 4}, 2), Hex(0xfff0d0));
  const auto head = Shape({{-22, -150, true}, {-30, -226}, {6, -250, true}, {28, -214}, {20, -150, true}});
  Body(p, head, Shaded(color, 0.2), Line);
  for (double y : {-176.0, -200.0, -224.0})
    for (int side : {-1, 1}) Body(p, Circle({side * 31.0, y}, 7), palette::Silver, 2.4);
  const auto body = Shape({{-26, 216},
                           {-96, 190},
                           {-112, 246},
                           {-78, 316},
                           {-124, 400},
                           {-92, 480},
                           {0, 500},
                           {94, 478},
                           {122, 398},
                           {80, 316},
                           {126, 222},
                           {92, 172, true},
                           {40, 240}});
  Fill(p, body, Across({-110, 200}, {120, 480}, {{0, Bright(color, 0.4)}, {0.5, color}, {1, Shaded(color, 0.45)}}));
  Rim(p, body, Outline(color), Line + 0.8);
  Body(p, Shape({{-20, 300, true}, {-70, 400}, {-40, 452}, {46, 446}, {74, 392}, {24, 300, true}}), accent, Line);
  for (double y : {330.0, 380.0}) Body(p, Rounded({-34, y, 68, 18}, 6), Hex(0x3d4468), 2.4);
  Body(p, Rounded({-38, 428, 76, 13}, 5), palette::Silver, 2.4);
  // Five strings centred at -10.8, -5.4, 0, 5.4 and 10.8, within the neck's half width of 15. They
  // end at 432, on the bridge that starts at 428, and come last to lie over everything else.
  for (int i = -2; i <= 2; ++i) Fill(p, Rounded({i * 5.4 - 0.9, -150, 1.8, 582}, 1), Clear(palette::White, 0.85));
}

}  // namespace

void PaintGear(QPainter& p, const Student& who) {
  // Clubs count from 1 and the list from 0. The lookup precedes the switch, so a number outside
  // the list fails here and never reaches the default.
  const auto& team = Teams()[who.team - 1];
  switch (who.team) {
    case 1: return PaintPen(p, team.color, palette::Silver);
    case 2: return PaintStaff(p, team.color, team.accent);
    case 3: return PaintPennant(p, team.color, team.accent);
    default: return PaintGuitar(p, team.color, team.accent);
  }
}

}  // namespace art
