/*
 * Paints the full-screen pictures that stand behind pages, and offers them as one table of places.
 * Each entry ties a name to a painting function and an hour. Most pictures start from a shared
 * ground, such as Quiet, Festival or Rays, and add their own shapes; two others lay a pale veil
 * over a finished scene. Everything goes straight onto the painter, so later calls cover earlier
 * ones and the order of lines is part of each picture.
 */
#include <array>
#include <cmath>

#include "standin/art/brush.h"
#include "standin/art/glyphs.h"
#include "standin/art/grades.h"
#include "standin/art/palette.h"
#include "standin/art/places.h"
#include "standin/art/scenes.h"

namespace art {

using palette::Hex;

namespace {

// Positions below are written out for 1920 by 1080 and don't follow these constants.
constexpr QRectF Screen(0, 0, ScreenWidth, ScreenHeight);

/// Wide bands of light and rows of faint signs on a gradient: quiet enough for a list to stand before it.
void Quiet(QPainter& p, QColor top, QColor bottom, std::initializer_list<const char*> signs, double strength = 0.2) {
  p.fillRect(Screen, Across({0, 0}, {1100, 1080}, {{0, top}, {1, bottom}}));
  for (int i = 0; i < 6; ++i) {
    // The bands lean to the right as they rise. The first starts at -300 and the last at 1800, so
    // that with a lean of 620 they cross the whole width.
    const double x = -300 + i * 420, width = 90 + 190 * Chance(3, i);
    Fill(p, Shape({{x, 1080, true}, {x + 620, 0, true}, {x + 620 + width, 0, true}, {x + width, 1080, true}}),
         Clear(palette::White, 0.1 + 0.1 * Chance(4, i)));
  }
  // An initializer list can't be indexed, hence the copy. The loop below must keep its test for an
  // empty one, since the choice of a sign divides by the list's size.
  const auto list = std::vector(signs);
  for (int row = 0; row < 6 && !list.empty(); ++row)
    for (int column = 0; column < 11; ++column) {
      // Odd rows move by 95, half the distance between columns. Adding row to column when choosing
      // the sign shifts the order by one per row, so the same sign doesn't stand in straight
      // columns.
      const QPointF place(60 + column * 190 + (row % 2) * 95, 70 + row * 190);
      At(p, place, -14, 1, [&] {
        Fill(p, Glyph(list[static_cast<std::size_t>(row + column) % list.size()], {0, 0}, 62),
             Clear(palette::White, strength));
      });
    }
  // Comes last, so that it also softens the bands and signs in the upper left.
  Glow(p, {430, 260}, 900, Clear(palette::White, 0.55));
}

/// Calm water, seen from above: maps lie on it.
void Water(QPainter& p, const Hour&) {
  p.fillRect(Screen, Across({0, 0}, {1920, 1080}, {{0, Hex(0x8fe3ee)}, {0.5, Hex(0x4fc0e0)}, {1, Hex(0x2f93d0)}}));
  // Two of three patches are light and every third is dark, which breaks up the even gradient.
  for (int i = 0; i < 26; ++i)
    Glow(p, {Chance(1, i) * 1920, Chance(2, i) * 1080}, 160 + 260 * Chance(3, i),
         Clear(i % 3 ? Hex(0xb9f5f0) : Hex(0x2f86c8), 0.22));
  // A net of light on the waves.
  for (int row = 0; row < 12; ++row)
    for (int column = 0; column < 16; ++column) {
      // Numbers the cells without repeats only while the factor equals the count of columns.
      const int i = row * 16 + column;
      const double x = column * 130 + (row % 2) * 65 - 40, y = row * 100 - 30;
      // Shifts a corner around its place, by up to 23 sideways and 18 up or down for chances from
      // 0 to 1. Each corner draws on numbers of its own, so the line bends instead of moving as a
      // whole.
      const auto moved = [&](int corner, double dx, double dy) {
        return Dot{x + dx + 46 * (Chance(11 + corner, i) - 0.5), y + dy + 36 * (Chance(21 + corner, i) - 0.5)};
      };
      // A line is about 128 wide in a cell of 130, so neighbours nearly meet and the rows read as
      // a net.
      Fill(p,
           Stroke({moved(0, 0, 30), moved(1, 40, 0), moved(2, 90, 12), moved(3, 128, 44)}, 5 + 5 * Chance(31, i), 0.5,
                  0.5),
           Clear(palette::White, 0.12 + 0.2 * Chance(32, i)));
    }
  for (int i = 0; i < 60; ++i)
    Sparkle(p, {Chance(41, i) * 1920, Chance(42, i) * 1080}, 5 + 10 * Chance(43, i), Clear(palette::White, 0.75));
}

void Portal(QPainter& p, const Hour&) {
  Quiet(p, Hex(0xdff2ff), Hex(0x9fcdf7), {"book", "note", "leaf", "star", "camera"});
  // All rings share a centre right of the middle, which leaves the left side calm.
  for (double size : {520.0, 400.0, 250.0}) Rim(p, Circle({1500, 560}, size), Clear(palette::White, 0.5), 10);
}
/// The first picture that a player sees; it stays for three seconds.
void Caution(QPainter& p, const Hour&) {
  Quiet(p, Hex(0xffffff), Hex(0xd9ecfb), {"leaf", "flower"}, 0.5);
  Write(p, {960, 300}, "ご注意", {.size = 76, .color = Hex(0x0096ff), .spacing = 0.1});
  // Entries stand 78 apart, so the fifth is at 772. There is room for eight, the last at 1006; a
  // ninth would lie below the screen.
  double y = 460;
  for (auto* line : {"このゲームはフィクションです。", "登場する人物・団体・名称などは、実在のものとは関係ありません。",
                     "", "部屋を明るくして、画面から離れて遊んでください。", "ときどき目と体を休ませましょう。"}) {
    Write(p, {960, y}, line, {.size = 42, .color = Hex(0x3c4346), .bold = false});
    y += 78;
  }
}
void Workshop(QPainter& p, const Hour&) {
  Quiet(p, Hex(0xd9f7ee), Hex(0x7fcfd0), {});
  // The first entry sets the type of all the others, so its positions and size must keep their
  // decimal points.
  for (auto [x, y, size, teeth] : {std::tuple{1600.0, 300.0, 330.0, 14},
                                   {1180.0, 720.0, 230.0, 11},
                                   {1730.0, 860.0, 200.0, 10},
                                   {180.0, 900.0, 280.0, 13}})
    Fill(p, Cog({x, y}, size, teeth, size * 0.42), Clear(palette::White, 0.26));
}
void Honour(QPainter& p, const Hour&) {
  Quiet(p, Hex(0xfff8e0), Hex(0xf7cf8a), {"crown", "star"}, 0.3);
  // The ribbons narrow from 46 to 22, and both ends lie beyond the screen so that no tip shows.
  for (int i = 0; i < 4; ++i)
    Fill(p,
         Stroke({{-60, 200.0 + i * 60}, {500, 520.0 + i * 46}, {1200, 260.0 + i * 70}, {2000, 640.0 + i * 50}},
                46 - i * 8, 0.2, 0.2),
         Clear(i % 2 ? palette::Gold : palette::White, 0.4));
}
void Detail(QPainter& p, const Hour&) { Quiet(p, Hex(0xf3f7ff), Hex(0xb9cdf2), {}); }

/// The student council's room, so far out of focus that lists can be read before it.
void Council(QPainter& p, const Hour&) {
  PaintScene(p, "20031", Screen, {0.5, 0.5}, 1, 0.4);
  // The veil has to follow the scene, which would otherwise cover it.
  p.fillRect(Screen, Across({0, 0}, {0, 1080}, {{0, Clear(Hex(0x9fd4ff), 0.45)}, {1, Clear(Hex(0xd2ecff), 0.45)}}));
}

// Strings three lines of flags over a quiet ground and scatters confetti below. Only the two
// colours of the ground differ between its callers.
void Festival(QPainter& p, QColor top, QColor bottom) {
  Quiet(p, top, bottom, {});
  constexpr QColor Flags[] = {palette::Coral, palette::Lemon, palette::Sky, palette::Mint, palette::Lilac};
  for (int line = 0; line < 3; ++line) {
    const double high = 40 + line * 84;
    // Gives the height of a cord at x. The squared sine is never negative, so a cord only sags:
    // the first hangs from 40 down to 160 at x = 480 and is back at 40 at x = 960. Each further
    // line is shifted by a third of that span.
    const auto hang = [&](double x) {
      return high + 120 * std::sin(3.1416 * (x + line * 320) / 960) * std::sin(3.1416 * (x + line * 320) / 960);
    };
    for (double x = -40; x < 1960; x += 74) {
      // Pieces are 76 long but start every 74, and this small overlap closes the joints.
      Fill(p, Stroke({{x, hang(x)}, {x + 76, hang(x + 76)}}, 4, 0, 0), Clear(palette::White, 0.9));
      // Both upper corners ask hang for their height, so a flag tilts with its cord. The 5 in the
      // colour's index keeps the number positive before it is cut to a whole one: x = -40 gives 4
      // and x = 34 gives 0, where without it both would give 0.
      Fill(p, Shape({{x + 8, hang(x + 8), true}, {x + 62, hang(x + 62), true}, {x + 35, hang(x + 35) + 66, true}}),
           Clear(Flags[static_cast<int>(x / 74 + line + 5) % 5], 0.85));
    }
  }
  for (int i = 0; i < 120; ++i)
    At(p, {Chance(51, i) * 1920, 250 + Chance(52, i) * 800}, Chance(53, i) * 180, 1,
       [&] { p.fillRect(QRectF(-7, -4, 14, 8), Clear(Flags[i % 5], 0.5)); });
}
void Circles(QPainter& p, const Hour&) { Festival(p, Hex(0xfff1f4), Hex(0xa8dcf7)); }
void CirclesTop(QPainter& p, const Hour&) { Festival(p, Hex(0xe8f8ff), Hex(0xffd0a8)); }

void Rays(QPainter& p, const std::array<QColor, 3>& colors) {
  // The first colour is lightened because the glow lies on that side.
  p.fillRect(Screen, Across({0, 0}, {1920, 1080}, {{0, Bright(colors[0], 0.3)}, {0.5, colors[1]}, {1, colors[2]}}));
  // Rays and glow have nearly the same centre, so the rays seem to come out of the light.
  Burst(p, {620, 620}, 2200, 24, 6.4, Clear(palette::White, 0.15));
  Glow(p, {620, 600}, 820, Clear(palette::White, 0.75));
  for (int i = 0; i < 46; ++i)
    Sparkle(p, {Chance(61, i) * 1920, Chance(62, i) * 1080}, 8 + 26 * Chance(63, i), Clear(palette::White, 0.8));
}
void ProfileR(QPainter& p, const Hour&) { Rays(p, Plain); }
void ProfileSr(QPainter& p, const Hour&) { Rays(p, Golden); }
void ProfileSsr(QPainter& p, const Hour&) { Rays(p, Rainbow); }

/// The hall of lessons that are only simulated, far away.
void Training(QPainter& p, const Hour&) {
  PaintScene(p, "30130", Screen, {0.5, 0.5}, 1, 0.2);
  // A thin veil sets the scene back; it must be painted after it.
  p.fillRect(Screen, Clear(Hex(0xe6f4ff), 0.3));
}

/// The map of the school grounds.
void Grounds(QPainter& p, const Hour& hour) {
  // The scene and the direct fills share one painter, so ground, ways, trees and houses must stay
  // in this order.
  Scene s(p, hour);
  p.fillRect(Screen, Across({0, 0}, {0, 1080}, {{0, Hex(0xb5e3a0)}, {1, Hex(0x8fd080)}}));
  // Paints a way twice: first 14 wider in dark green, then in sand, which leaves an edge of 7 on
  // each side.
  const auto way = [&](const std::vector<Dot>& dots, double width) {
    Fill(p, Stroke(dots, width + 14, 0, 0), Hex(0x86bf74));
    Fill(p, Stroke(dots, width, 0, 0), Hex(0xf8ecd2));
  };
  way({{960, 1120}, {960, 760}, {960, 470}}, 70);
  way({{-40, 640}, {420, 700}, {960, 640}, {1480, 700}, {1980, 600}}, 52);
  // The two side ways start at bends of the one across, (420, 700) and (1480, 700). Move these
  // points together, or the ways come apart.
  way({{420, 700}, {330, 420}, {560, 250}}, 44);
  way({{1480, 700}, {1620, 420}, {1400, 250}}, 44);
  // The track, the pond and the court.
  Fill(p, Rounded({1330, 790, 500, 230}, 115), Hex(0xe08f70));
  Fill(p, Rounded({1400, 845, 360, 120}, 60), Hex(0x9bd48a));
  // Lane lines move inwards by 17 and 14 each. The third runs from 1381 to 1779 across, just
  // outside the lawn at 1400 to 1760; a fourth would touch it.
  for (int i = 1; i < 4; ++i)
    Rim(p, Rounded(QRectF(1330, 790, 500, 230).adjusted(i * 17, i * 14, -i * 17, -i * 14), 100),
        Clear(palette::White, 0.8), 3);
  Fill(p, Shape({{90, 860}, {260, 800}, {480, 830}, {520, 930}, {340, 1000}, {130, 970}}), Hex(0x8fdcf0));
  Fill(p, Shape({{150, 870}, {270, 830}, {430, 850}, {400, 890}, {220, 900}}), Clear(palette::White, 0.4));
  // Counts attempts, not trees: a place too near the middle way, the way across or the track is
  // passed over, so fewer than 46 may grow.
  for (int i = 0; i < 46; ++i) {
    const double x = Chance(71, i) * 1920, y = 120 + Chance(72, i) * 960;
    if (std::abs(x - 960) > 130 && std::abs(y - 660) > 90 && !(x > 1300 && y > 740))
      s.Tree(80 + i, x, y, 110 + 50 * Chance(73, i), i % 4 ? Hex(0x5fb566) : Hex(0xffb7cf));
  }
  // Follows the trees, so that the school hides those which chance has put behind it.
  s.School({620, 150, 680, 270}, 0);
  for (auto [x, y, width, roof] : {std::tuple{190.0, 330.0, 250.0, Hex(0xf2846a)},
                                   {1540.0, 330.0, 260.0, Hex(0x6fa8e0)},
                                   {620.0, 790.0, 200.0, Hex(0xf2c04a)}}) {
    p.fillRect(QRectF(x, y, width, width * 0.42),
               Across({x, y}, {x + width, y}, {{0, Hex(0xfffaf0)}, {1, Hex(0xe3d5c0)}}));
    // The roof overhangs the wall by 18 on each side and reaches 6 below its top, which hides the
    // seam. It therefore comes after the wall.
    Body(p,
         Shape({{x - 18, y + 6, true},
                {x + width * 0.2, y - width * 0.26, true},
                {x + width * 0.8, y - width * 0.26, true},
                {x + width + 18, y + 6, true}}),
         roof, 3);
    // Windows scale with the house. The fourth ends at 0.88 of the width; a fifth would start at
    // 0.98 and stick out of the wall.
    for (int i = 0; i < 4; ++i)
      Body(p, Rounded({x + width * (0.1 + i * 0.22), y + width * 0.12, width * 0.12, width * 0.15}, 4), Hex(0x8fd0f5),
           2);
  }
  s.Finish({500, 160});
}

/// Where quests are planned. The page brings its own monitor.
void Planning(QPainter& p, const Hour&) { Quiet(p, Hex(0xe4f5ff), Hex(0x9ed3f5), {"flag", "pin", "shoe", "star"}); }

// Every function takes an hour so that it fits the table, but only Grounds makes use of it. For
// the others a different hour here would change nothing in the painting itself.
constexpr Place Places[] = {
    {"sea", "water from above, behind maps", Water, Noon},
    {"portal", "the school's portal", Portal, Noon},
    {"start_caution", "the first notice", Caution, Noon},
    {"actuator", "the workshop", Workshop, Noon},
    {"simulate", "the simulator", Training, Noon},
    {"vip", "honours", Honour, Noon},
    {"spot", "the map of the school", Grounds, Noon},
    {"character_detail", "behind a student's page", Detail, Noon},
    {"circle", "the clubs' festival", Circles, Noon},
    {"circle_top", "a club's own page", CirclesTop, Noon},
    {"character_profile_r", "behind an R student", ProfileR, Noon},
    {"character_profile_sr", "behind an SR student", ProfileSr, Noon},
    {"character_profile_ssr", "behind an SSR student", ProfileSsr, Noon},
    {"cyber", "where the school's plans are made", Council, Noon},
    {"quest_top", "where quests are planned", Planning, Noon},
};

}  // namespace

// The span points into a constant table that lives as long as the program, so callers may keep it.
std::span<const Place> Backdrops() { return Places; }

}  // namespace art
