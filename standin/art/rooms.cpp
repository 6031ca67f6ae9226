/*
 * Paints the indoor places in perspective and lists them with their hours. Rooms hands out a table
 * whose entries pair a painter function with an hour, and each painter builds a Scene from the
 * QPainter and that hour. Apart from the simulator, each first lays down a Room's shell and then
 * adds furniture. Painting order decides what covers what, so far things generally go before near
 * ones. Scene takes metres, with x to the right, y up and z away from the viewer, while shapes
 * given straight to the painter are in pixels, with y downwards.
 */
#include <cmath>

#include "standin/art/brush.h"
#include "standin/art/glyphs.h"
#include "standin/art/palette.h"
#include "standin/art/places.h"

namespace art {

using palette::Hex;

namespace {

constexpr QColor Cream = Hex(0xfbf3e2), Planks = Hex(0xdcb184), Chalkboard = Hex(0x3f7d68), Steel = Hex(0x7f90ad);

/// Four walls as seen by someone who has just come in: half the width, the height, and the depth, in metres.
struct Room {
  double half, height, depth;
  QColor wall, floor;

  // Has to come first in a painter, as it would cover anything painted before it. The surfaces
  // start at a depth of 0.5 instead of 0, because perspective divides by depth.
  void Shell(Scene& s) const {
    s.Floor(-half, half, 0.5, depth, floor);
    const auto line = Clear(Shaded(s.Tone(floor), 0.6), 0.3);
    // Seams between the floorboards, 45 cm apart, narrowing from 2 cm near the viewer to 1.5 cm at
    // the back wall on top of what perspective does.
    for (double x = -half; x < half; x += 0.45)
      s.Quad({s.At(x, 0, 0.5), s.At(x + 0.02, 0, 0.5), s.At(x + 0.015, 0, depth), s.At(x, 0, depth)}, line);
    s.Ceiling(-half, half, height, 0.5, depth, Bright(wall, 0.3));
    s.SideWall(-half, 0, height, 0.5, depth, wall);
    s.SideWall(half, 0, height, 0.5, depth, wall);
    s.BackWall(depth, -half, half, 0, height, wall);
    // The skirting lies in the same planes as the walls, so only being painted later brings it to
    // the front.
    const auto skirting = Shaded(wall, 0.35);
    for (double x : {-half, half}) s.SideWall(x, 0, 0.14, 0.5, depth, skirting);
    s.BackWall(depth, -half, half, 0, 0.14, skirting);
  }

  /// Windows along the left wall, and their light on the floor.
  void Windows(Scene& s, double near, int count, double width, double bottom = 0.95, double top = 2.35) const {
    // Each window takes its width plus a gap of 0.28: near 2.2 and width 1.2 put the second one at
    // 3.68 to 4.88. Nothing here checks the room's depth, so callers must choose a count that ends
    // before the back wall; four such windows end at 7.84 in a depth of 8.2.
    for (int i = 0; i < count; ++i) {
      const double from = near + i * (width + 0.28), to = from + width;
      // Fills a rectangle on the left wall, between two heights and two depths. All parts of a
      // window share this plane, so they are layered by order alone: frame, glass, bars, curtain.
      const auto pane = [&](double low, double high, double a, double b, const QBrush& brush) {
        s.Quad({s.At(-half, low, a), s.At(-half, high, a), s.At(-half, high, b), s.At(-half, low, b)}, brush);
      };
      pane(bottom - 0.07, top + 0.07, from - 0.07, to + 0.07, s.Tone(palette::White));
      pane(bottom, top, from, to,
           Across(
               s.At(-half, top, from), s.At(-half, bottom, from),
               {{0, s.hour.skyTop}, {0.55, s.hour.skyMiddle}, {0.85, s.hour.skyLow}, {1, s.Tone(Hex(0x8fc78a), 0.4)}}));
      const double middle = (from + to) / 2, bar = (bottom + top) / 2 + 0.2;
      pane(bottom, top, middle - 0.025, middle + 0.025, s.Tone(palette::White));
      pane(bar - 0.02, bar + 0.02, from, to, s.Tone(palette::White));
      // Curtains, drawn aside.
      pane(bottom - 0.15, top + 0.1, from - 0.1, from + width * 0.14, Clear(s.Tone(Hex(0xfff8ea)), 0.92));
      // The patch of light lies 5 mm above the floor and slants 0.8 towards the viewer. So near
      // has to be more than 0.8, or its corners would reach a depth of zero or less.
      QPainterPath light(s.At(-half + 0.5, 0.005, from));
      for (auto point :
           {s.At(-half + 2.7, 0.005, from - 0.8), s.At(-half + 2.7, 0.005, to - 0.8), s.At(-half + 0.5, 0.005, to)})
        light.lineTo(point);
      Soft(s.p, light, Clear(Mix(s.hour.light, palette::White, 0.4), 0.55), 10);
    }
    s.Beams(s.At(-half, 2.6, near + 1.2), s.At(half * 0.5, -0.4, near + 0.8), 4, 0.2);
  }

  // Pairs of ceiling lamps, repeated until 0.6 before the back wall: from 1.6 in steps of 1.9, a
  // depth of 8.2 gets rows at 1.6, 3.5, 5.4 and 7.3. The step must be positive, or the loop
  // doesn't end. Their white skips Tone, so it is the same at each hour.
  void Lights(Scene& s, double near, double step) const {
    for (double z = near; z < depth - 0.6; z += step)
      for (double x : {-half * 0.45, half * 0.45})
        s.Quad({s.At(x - 0.5, height - 0.02, z), s.At(x + 0.5, height - 0.02, z),
                s.At(x + 0.5, height - 0.02, z + 0.16), s.At(x - 0.5, height - 0.02, z + 0.16)},
               palette::White);
  }
};

// x is the middle of the desk and z its edge nearer the viewer. The parts go from far to near,
// with the far legs first and the chair last, so that each covers what stands behind it.
void Desk(Scene& s, double x, double z, int seed) {
  // The chair stands behind the desk, towards the viewer.
  for (double leg : {x - 0.28, x + 0.26}) s.Box(leg, leg + 0.025, 0, 0.7, z + 0.4, z + 0.42, Steel);
  s.Box(x - 0.32, x + 0.32, 0.7, 0.735, z, z + 0.44, Hex(0xe3b98a));
  s.Box(x - 0.3, x + 0.3, 0.58, 0.7, z + 0.02, z + 0.42, Hex(0xa9b6cc));
  for (double leg : {x - 0.28, x + 0.26}) s.Box(leg, leg + 0.025, 0, 0.6, z, z + 0.02, Steel);
  // A seed divisible by 3 puts something flat on the desk, and its parity picks the colour: 90
  // gives coral, 99 gives sky, 98 leaves the desk empty.
  if (seed % 3 == 0) s.Box(x - 0.2, x + 0.02, 0.735, 0.765, z + 0.1, z + 0.3, seed % 2 ? palette::Sky : palette::Coral);
  for (double leg : {x - 0.18, x + 0.16}) s.Box(leg, leg + 0.022, 0, 0.78, z - 0.3, z - 0.28, Steel);
  s.Box(x - 0.19, x + 0.19, 0.42, 0.45, z - 0.3, z + 0.04, Hex(0xd9a873));
  s.Box(x - 0.19, x + 0.19, 0.6, 0.8, z - 0.32, z - 0.3, Hex(0xd9a873));
}

/// Something flat on the back wall.
QRectF Hang(const Room& room, const Scene& s, double left, double right, double bottom, double top) {
  // The back wall faces the viewer squarely, so two opposite corners give the whole rectangle in
  // pixels. The top goes in first because a greater height means a smaller y on the picture.
  // Nothing is painted here; the caller does that.
  return {s.At(left, top, room.depth), s.At(right, bottom, room.depth)};
}

void Clock(Scene& s, QPointF place, double size) {
  Soft(s.p, Circle(place + QPointF(3, 5), size), Clear(palette::Night, 0.25), 6);
  Body(s.p, Circle(place, size), s.Tone(palette::White), size * 0.12);
  // Both hands are shares of size and don't depend on the scene's hour, so the clock reads just
  // before four wherever it hangs.
  Fill(s.p, Stroke({{place.x(), place.y()}, {place.x() - size * 0.1, place.y() - size * 0.7}}, size * 0.1, 0, 0),
       palette::Ink);
  Fill(s.p, Stroke({{place.x(), place.y()}, {place.x() + size * 0.42, place.y() + size * 0.2}}, size * 0.13, 0, 0),
       palette::Ink);
}

void Notes(Scene& s, QRectF board, int seed, int count) {
  constexpr QColor Papers[] = {palette::White, palette::Lemon, palette::Blossom, Hex(0xbfe8ff), Hex(0xc8f0d0)};
  // The notes hang in two rows of count / 2. The count has to be even, or the last note lands on
  // another, and at least 4, because the spacing divides by inRow - 1: six notes stand at 0.13,
  // 0.5 and 0.87 of the board's width.
  const int inRow = count / 2;
  for (int i = 0; i < count; ++i) {
    // The offsets 50 and 99 give height and tilt draws of their own, apart from the width's, as
    // long as count stays below 50.
    const double width = board.height() * (0.17 + 0.08 * Chance(seed, i)),
                 height = width * (0.8 + 0.5 * Chance(seed, i + 50));
    const QPointF place(board.left() + board.width() * (0.13 + 0.74 * (i % inRow) / (inRow - 1.0)),
                        board.top() + board.height() * (i < inRow ? 0.28 : 0.72));
    At(s.p, place, (Chance(seed, i + 99) - 0.5) * 14, 1, [&] {
      const QRectF paper(-width / 2, -height / 2, width, height);
      s.p.fillRect(paper.translated(2, 3), Clear(palette::Night, 0.2));
      s.p.fillRect(paper, s.Tone(Papers[i % 5]));
      for (double y = -0.25; y < 0.4; y += 0.2)
        s.p.fillRect(QRectF(-width * 0.36, y * height, width * (0.45 + 0.25 * Chance(seed, i * 7)), 2),
                     Clear(palette::Slate, 0.6));
      Fill(s.p, Circle({0, -height * 0.42}, 4), palette::Coral);
    });
  }
}

void Classroom(QPainter& p, const Hour& hour) {
  Scene s(p, hour, 470, 1.5, 1050);
  const Room room{3.7, 3, 8.2, Cream, Planks};
  room.Shell(s);
  room.Lights(s, 1.6, 1.9);
  room.Windows(s, 2.2, 4, 1.2);
  const auto board = Hang(room, s, -2.5, 2.5, 0.95, 2.3);
  // Shadow, frame, slate, then writing: the frame is a larger shape, and the board covers all of
  // it but 10 pixels around the edge.
  Soft(p, Rounded(board.translated(4, 10), 6), Clear(palette::Night, 0.3), 10);
  Fill(p, Rounded(board.adjusted(-10, -10, 10, 10), 6), s.Tone(Hex(0xc8965f)));
  p.fillRect(board, Across(board.topLeft(), board.bottomRight(),
                           {{0, Bright(s.Tone(Chalkboard), 0.14)}, {1, Shaded(s.Tone(Chalkboard), 0.2)}}));
  Write(p, board.center() + QPointF(0, -24), "放課後は、部室へ！", {.size = 48, .color = Clear(palette::White, 0.88)});
  Fill(p, Glyph("flower", board.center() + QPointF(-250, 40), 44), Clear(palette::Blossom, 0.9));
  Fill(p, Glyph("star", board.center() + QPointF(240, 44), 40), Clear(palette::Lemon, 0.9));
  for (int i = 0; i < 3; ++i)
    Fill(p,
         Stroke({{board.center().x() - 150 + i * 20, board.center().y() + 40 + i * 12},
                 {board.center().x() + 140, board.center().y() + 38 + i * 12}},
                3, 0.1, 0.2),
         Clear(palette::White, 0.5));
  Clock(s, s.At(0, 2.68, room.depth), 26);
  const auto notes = Hang(room, s, 2.72, 3.6, 1, 2.2);
  Fill(p, Rounded(notes, 4), s.Tone(Hex(0xd9a873)));
  Notes(s, notes, 5, 6);
  s.Box(-0.55, 0.55, 0, 1.02, 7.1, 7.5, Hex(0xc8965f));  // the teacher's desk
  // Rows run from the back to the front, so that near desks cover far ones. The seed comes from
  // the position, and the 40 keeps it well above zero: x = 1.3 and z = 3.8 give 9.1 + 41.8 + 40,
  // cut to 90.
  for (double z : {6.1, 4.95, 3.8, 2.65})
    for (double x : {-2.45, -1.2, 0.05, 1.3, 2.55}) Desk(s, x, z, static_cast<int>(x * 7 + z * 11 + 40));
  s.Bokeh(3, 26, hour.light);
  s.Finish({100, 250}, 0.6);
}

void Corridor(QPainter& p, const Hour& hour) {
  Scene s(p, hour, 520, 1.5, 980);
  const Room room{1.75, 2.9, 26, Hex(0xf3e6cf), Hex(0xd9b98f)};
  room.Shell(s);
  room.Windows(s, 1.2, 12, 1.5);
  // Counts down to paint the farthest door first. Odd i are skipped, so the doors stand 4.2 apart,
  // from 1.5 to 22.5, and i / 2 + 1 numbers them 1 to 6 from the near end.
  for (int i = 11; i >= 0; --i) {  // doors of classrooms, with their signs
    const double z = 1.5 + i * 2.1;
    if (i % 2) continue;
    s.SideWall(room.half - 0.01, 0, 2.15, z, z + 1.1, Hex(0xc8a07a));
    s.SideWall(room.half - 0.02, 1.1, 1.9, z + 0.25, z + 0.85, Hex(0xcfeaf8));
    s.Box(room.half - 0.42, room.half, 2.25, 2.45, z + 1.3, z + 1.33, palette::White);
    // The text size has to be divided by the depth by hand: about 61 for the nearest sign at 2.8
    // and 7 for the farthest at 23.8.
    Write(p, s.At(room.half - 0.21, 2.35, z + 1.3), QString::number(i / 2 + 1) + "-A",
          {.size = 170 / (z + 1.3), .color = palette::Ink});
  }
  const auto end = Hang(room, s, -0.8, 0.8, 0.6, 2.2);
  // The glow goes under the bright end of the corridor, which covers its centre and leaves a halo.
  Glow(p, end.center(), 210, Clear(hour.light, 0.8));
  p.fillRect(end, Mix(hour.skyLow, palette::White, 0.5));
  s.Finish({200, 300}, 0.3);
}

/// Stands along the way, with its books towards the reader.
void Bookcase(Scene& s, int side, double near, double length, int seed) {
  constexpr QColor Covers[] = {Hex(0xd8695a), Hex(0x4f8fc8), Hex(0xe8b04a), Hex(0x5aa87a),
                               Hex(0x8f78c8), Hex(0xf0e0c0), Hex(0x3f6f8f)};
  // side is -1 or 1 and mirrors the case across the aisle. On the left, front is greater than
  // back, hence the min and max, which give Box its lower x first.
  const double front = side * 2.3, back = side * 4.1;
  const auto wood = Hex(0xb07a52);
  s.Box(std::min(front, back), std::max(front, back), 0, 2.5, near, near + length, wood);
  const auto upright = [&](double low, double high, double from, double to, QColor color) {
    s.Quad({s.At(front, low, from), s.At(front, high, from), s.At(front, high, to), s.At(front, low, to)}, color);
  };
  for (int shelf = 0; shelf < 5; ++shelf) {
    // Five shelves, 0.48 apart, each with an opening of 0.42: the top one reaches 2.46 in a case
    // of 2.5.
    const double low = 0.12 + shelf * 0.48;
    upright(low, low + 0.42, near + 0.06, near + length - 0.06, Shaded(s.Tone(wood), 0.75));
    double at = near + 0.08;
    // A book starts at least 0.15 before the end and is at most 0.09 thick, so the last one still
    // ends within the dark recess. Heights reach 0.39 at most, below the 0.42 of the opening.
    for (int i = 0; at < near + length - 0.15; ++i) {
      const int book = seed * 70 + shelf * 13;
      const double width = 0.04 + 0.05 * Chance(book, i), height = 0.28 + 0.11 * Chance(book, i + 80);
      // The index relies on Chance staying below 1; at 1 it would be 7, past the last cover. Steps
      // of 80 keep the draws apart, since a case 1.5 long holds at most 28 books a shelf.
      const auto cover = s.Tone(Covers[static_cast<int>(Chance(book, i + 160) * 7)]);
      upright(low, low + height, at, at + width, Mix(cover, Shaded(cover, 0.5), 0.4 * Chance(book, i + 240)));
      upright(low + height * 0.74, low + height * 0.8, at, at + width, Clear(palette::Lemon, 0.7));
      at += width + 0.006;
    }
  }
}

void Library(QPainter& p, const Hour& hour) {
  Scene s(p, hour, 500, 1.5, 1020);
  const Room room{4.2, 3.6, 10, Hex(0xf6ead4), Hex(0xc99a6e)};
  room.Shell(s);
  // A tall window at the end, with the trees behind it.
  for (int i = -1; i <= 1; ++i) {
    const auto window = Hang(room, s, i * 1.5 - 0.62, i * 1.5 + 0.62, 0.9, 3.1);
    Glow(p, window.center(), 300, Clear(hour.light, 0.5));
    Fill(p, Rounded(window.adjusted(-9, -9, 9, 9), 60), s.Tone(Hex(0xb98659)));
    // The bush is half as wide again as the window, so it is clipped to the pane. The glazing bars
    // come after it and lie on top.
    Inside(p, Rounded(window, 54), [&] {
      p.fillRect(window, Across(window.topLeft(), window.bottomLeft(),
                                {{0, hour.skyMiddle}, {1, Mix(hour.skyLow, palette::White, 0.4)}}));
      s.Bush(40 + i, window.center().x(), window.bottom(), window.width() * 1.5, Hex(0x7fc27a), 0.35);
    });
    p.fillRect(QRectF(window.center().x() - 3, window.top(), 6, window.height()), s.Tone(Hex(0xb98659)));
    p.fillRect(QRectF(window.left(), window.center().y(), window.width(), 6), s.Tone(Hex(0xb98659)));
  }
  // The far cases go first. Each is 1.5 long on a pitch of 2, the last ending at 9.2, before the
  // back wall at 10. Row and side together make a different seed for each case.
  for (int row = 3; row >= 0; --row)
    for (int side : {-1, 1}) Bookcase(s, side, 1.7 + row * 2, 1.5, row * 40 + side);
  s.Box(-1.1, 1.1, 0.68, 0.74, 3.6, 5, Hex(0xd9a873));  // the reading table
  for (double x : {-1.0, 0.92}) s.Box(x, x + 0.08, 0, 0.68, 3.62, 3.7, Hex(0xb98659));
  s.Box(-0.7, -0.3, 0.74, 0.8, 3.9, 4.3, palette::Azure);
  s.Box(-0.66, -0.28, 0.8, 0.85, 3.92, 4.28, palette::Coral);
  Fill(p, Glyph("book", s.At(0.35, 0.8, 4), 130), s.Tone(palette::White));
  // These ends are pixels, not metres: the beams run from the top middle to just below the
  // picture's edge at 1080.
  s.Beams({960, 60}, {760, 1100}, 5, 0.2);
  s.Bokeh(13, 40, hour.light);
  s.Finish({960, 260});
}

void MusicRoom(QPainter& p, const Hour& hour) {
  Scene s(p, hour, 480, 1.5, 1050);
  const Room room{4, 3.1, 7.6, Hex(0xf4e6d6), Hex(0xcf9f73)};
  room.Shell(s);
  room.Lights(s, 1.8, 1.9);
  const auto panel = Hang(room, s, -3.9, 3.9, 1.2, 2.9);
  for (double x = panel.left() + 12; x < panel.right() - 8; x += 22)
    for (double y = panel.top() + 12; y < panel.bottom() - 6; y += 22)
      Fill(p, Circle({x, y}, 3), Clear(Shaded(s.Tone(room.wall), 0.6), 0.4));
  room.Windows(s, 2.2, 3, 1.3);
  constexpr const char* Signs[] = {"note", "star", "heart", "note", "wing"};
  for (int i = 0; i < 5; ++i) {  // posters of past concerts
    // Posters are placed in pixels from the panel's corner, 130 apart. At then makes each centre
    // the origin, so the shapes inside reach half of 92 by 126 to either side.
    const QRectF poster(panel.left() + 250 + i * 130, panel.top() + 34, 92, 126);
    At(p, poster.center(), (i % 2 ? 2.5 : -2), 1, [&] {
      constexpr QColor Colors[] = {palette::Rose, palette::Azure, palette::Sun, palette::Violet, palette::Leaf};
      Body(p, Rounded({-46, -63, 92, 126}, 4), s.Tone(Colors[i]), 3);
      Fill(p, Glyph(Signs[i], {0, -10}, 56), palette::White);
      p.fillRect(QRectF(-32, 34, 64, 7), Clear(palette::White, 0.8));
    });
  }
  // The carpet comes before everything that stands on it. Amplifiers at 6, drums at 5.4 and the
  // guitar at 4.4 follow in that order, from far to near.
  s.Floor(-1.9, 2.3, 3.7, 6.6, Hex(0xd66f7a));
  // Amplifiers, drums and a guitar.
  for (double x : {-2.9, 2.5}) {
    s.Box(x, x + 0.9, 0, 0.95, 6, 6.6, Hex(0x4a4f68));
    const QRectF front(s.At(x + 0.08, 0.72, 6), s.At(x + 0.82, 0.08, 6));
    p.fillRect(front, s.Tone(Hex(0x6d7390)));
    Fill(p, Circle(front.center(), front.height() * 0.4), s.Tone(Hex(0x3c4058)));
    for (int i = 0; i < 5; ++i) Fill(p, Circle({front.left() + 10 + i * 22.0, front.top() - 15}, 5), palette::Lemon);
  }
  // Only this one point is projected; the rest of the drum kit is laid out around it in pixels.
  // Changing its depth moves the whole set but doesn't rescale it.
  const auto drum = s.At(0.2, 0.45, 5.4);
  for (auto [x, y, size, color] :
       {std::tuple{-92.0, -74.0, 42.0, palette::Coral}, {92.0, -74.0, 42.0, palette::Coral}}) {
    const QRectF body(drum.x() + x - size, drum.y() + y, size * 2, size * 1.2);
    p.fillRect(body, Across(body.topLeft(), body.topRight(),
                            {{0, Bright(s.Tone(color), 0.3)}, {1, Shaded(s.Tone(color), 0.4)}}));
    Fill(p, Oval({body.center().x(), body.top()}, size, size * 0.32), s.Tone(palette::White));
  }
  Body(p, Circle(drum, 88), s.Tone(palette::Coral), 5);
  Body(p, Circle(drum, 74), s.Tone(palette::White), 3);
  Write(p, drum, "AFTERNOTES", {.size = 20, .color = palette::Coral});
  for (int side : {-1, 1}) {
    Fill(p, Stroke({{drum.x() + side * 170.0, drum.y() + 84}, {drum.x() + side * 164.0, drum.y() - 150}}, 6, 0, 0),
         s.Tone(Steel));
    Fill(p, Oval({drum.x() + side * 162.0, drum.y() - 152}, 66, 11), s.Tone(palette::Gold));
  }
  // Local units, tilted by 14 and enlarged by 1.5. The neck goes first so that the body covers its
  // lower end, and the strings go last, across both.
  At(p, s.At(-1.75, 0.62, 4.4), 14, 1.5, [&] {
    Fill(p, Rounded({-6, -170, 12, 150}, 3), s.Tone(Hex(0x8a5a3c)));
    Body(p, Even({{0, -40}, {26, -34}, {22, -6}, {36, 20}, {24, 50}, {0, 56}}), s.Tone(palette::Azure), 3);
    Fill(p, Circle({0, 8}, 11), s.Tone(Hex(0x2c3556)));
    Body(p, Rounded({-9, -194, 18, 30}, 4), s.Tone(Hex(0x6d4630)), 2);
    for (double x : {-3.0, 0.0, 3.0}) p.fillRect(QRectF(x, -180, 1, 224), Clear(palette::White, 0.8));
  });
  s.Finish({100, 250}, 0.6);
}

void Clubroom(QPainter& p, const Hour& hour) {
  Scene s(p, hour, 490, 1.45, 1040);
  const Room room{3.3, 2.8, 6.4, Hex(0xfaf0dc), Planks};
  room.Shell(s);
  room.Windows(s, 1.9, 3, 1.25);
  const auto board = Hang(room, s, -1.9, 0.5, 1.05, 2.25);
  Body(p, Rounded(board.adjusted(-8, -8, 8, 8), 8), s.Tone(Hex(0xc08a5a)), 3);
  p.fillRect(board, s.Tone(Hex(0xe8bd8e)));
  Notes(s, board, 21, 14);
  // Written after the notes, so that it stands over them; the white edge sets it off from the
  // papers.
  Write(p, board.center() + QPointF(0, -2), "クロニクル",
        {.size = 40, .color = palette::Coral, .edge = palette::White, .edgeWidth = 6});
  // Shelf with files, a globe and the camera.
  s.Box(1.1, 2.9, 0, 2.05, 5.9, 6.3, Hex(0xb98659));
  for (int shelf = 0; shelf < 4; ++shelf) {
    const QRectF space(s.At(1.17, 0.5 + shelf * 0.5, 5.9), s.At(2.83, 0.08 + shelf * 0.5, 5.9));
    p.fillRect(space, Shaded(s.Tone(Hex(0xb98659)), 0.65));
    constexpr QColor Files[] = {palette::Azure, palette::Coral, palette::Lemon, palette::Mint, palette::Lilac};
    for (int i = 0; i < 9; ++i) {
      // The third shelf from the floor holds only five files, which leaves room on its right for
      // the globe.
      if (shelf == 2 && i > 4) break;
      // A file starts 8 to 16 pixels below the top of the space but is as tall as all of it, so it
      // would run out at the bottom; the intersection with space cuts it off there.
      const QRectF file(space.left() + 4 + i * space.width() / 9.4, space.top() + 8 + 8 * Chance(shelf, i),
                        space.width() / 11, space.height());
      p.fillRect(file & space, s.Tone(Files[(i + shelf * 2) % 5]));
    }
    if (shelf == 2) {
      Body(p, Circle(space.center() + QPointF(70, 2), 30), s.Tone(palette::Sky), 3);
      Fill(p, Glyph("leaf", space.center() + QPointF(66, 2), 30), s.Tone(palette::Leaf));
    }
  }
  // The sofa and the table where everything is written down.
  s.Box(1.9, 3.1, 0.1, 0.45, 2.7, 4.9, Hex(0x6fb0d8));
  s.Box(2.8, 3.2, 0.1, 0.9, 2.7, 4.9, Hex(0x5a9cc8));
  s.Box(-1.15, 1.15, 0.66, 0.72, 3, 4.5, Hex(0xe3b98a));
  for (double x : {-1.05, 0.97}) s.Box(x, x + 0.08, 0, 0.66, 3.04, 3.12, Hex(0xb98659));
  Fill(p, Glyph("book", s.At(0.1, 0.8, 3.6), 150), s.Tone(palette::White));
  s.Box(-0.8, -0.42, 0.72, 0.8, 3.4, 3.8, palette::Coral);
  s.Box(-0.77, -0.4, 0.8, 0.87, 3.42, 3.78, palette::Azure);
  const auto cup = s.At(0.75, 0.78, 3.5);
  Body(p, Rounded({cup.x() - 18, cup.y() - 24, 36, 40}, 8), s.Tone(palette::White), 3);
  Fill(p, Heart(cup + QPointF(0, -4), 17), palette::Coral);
  for (int i = 0; i < 15; ++i) {  // bunting under the ceiling
    constexpr QColor Flags[] = {palette::Coral, palette::Lemon, palette::Sky, palette::Mint, palette::Lilac};
    // Half a sine wave makes the string sag: y is 108 at both ends and 160 in the middle, at i =
    // 7, as y grows downwards.
    const double x = 390 + i * 82, y = 108 + 52 * std::sin(3.14 * i / 14.0);
    Fill(p, Shape({{x - 26, y, true}, {x + 26, y + 4, true}, {x, y + 54, true}}), s.Tone(Flags[i % 5]));
  }
  s.Bokeh(23, 24, hour.light);
  s.Finish({100, 250}, 0.6);
}

void Cafe(QPainter& p, const Hour& hour) {
  Scene s(p, hour, 500, 1.5, 1040);
  const Room room{4, 3.1, 7.4, Hex(0xfff0dc), Hex(0xc8946a)};
  room.Shell(s);
  room.Windows(s, 1.9, 3, 1.5, 0.5, 2.4);
  for (int i = 0; i < 3; ++i) {  // the menu above the counter
    // Each board is 1.65 wide on a pitch of 1.9, so the third ends at 3.55, before the wall at 4.
    const auto board = Hang(room, s, -1.9 + i * 1.9, -0.25 + i * 1.9, 1.75, 2.65);
    Body(p, Rounded(board, 8), s.Tone(Hex(0x4f6a62)), 4);
    constexpr const char* Names[] = {"いちごパフェ", "メロンソーダ", "ホットケーキ"};
    Write(p, board.center() + QPointF(0, -18), Names[i], {.size = 26, .color = palette::White}, board.width() * 0.86);
    Write(p, board.center() + QPointF(0, 24), "¥ 480", {.size = 22, .color = palette::Lemon});
  }
  s.Box(-2.1, 3.9, 0, 1.1, 6, 6.7, Hex(0xd98f6a));
  s.Box(-2.2, 4, 1.1, 1.17, 5.9, 6.8, Hex(0xfbe6c8));
  for (int i = 0; i < 5; ++i) {
    const auto jar = s.At(-1.5 + i * 0.75, 1.36, 6.2);
    constexpr QColor Sweets[] = {palette::Blossom, palette::Mint, palette::Lemon, palette::Lilac, palette::Coral};
    Fill(p, Rounded({jar.x() - 22, jar.y() - 26, 44, 58}, 12), Clear(s.Tone(Sweets[i]), 0.95));
    Fill(p, Rounded({jar.x() - 24, jar.y() - 36, 48, 14}, 5), s.Tone(palette::White));
  }
  for (double x : {-2.3, 0.0, 2.3}) {  // lamps over the tables
    const auto lamp = s.At(x, 2.35, 4.4);
    // The cord starts at the picture's upper edge instead of the ceiling; only its lower end is
    // projected.
    p.fillRect(QRectF(lamp.x() - 2, 0, 4, lamp.y()), s.Tone(Hex(0x6a5a58)));
    Glow(p, lamp + QPointF(0, 30), 190, Clear(Hex(0xffe0a0), 0.6));
    Body(p, Even({{0, -26, true}, {22, -20}, {52, 26, true}, {0, 30}}).translated(lamp), s.Tone(palette::Mint), 3);
  }
  for (double x : {-2.2, 1.9}) {
    s.Box(x - 0.04, x + 0.04, 0, 0.7, 3.6, 3.7, Steel);
    const auto top = s.At(x, 0.72, 3.65);
    // The same disc, darker and 10 pixels lower, shows as the table's rim once the top is painted
    // over it.
    Fill(p, Oval(top + QPointF(0, 10), 190, 44), Shaded(s.Tone(Hex(0xe8bd8e)), 0.5));
    Fill(p, Oval(top, 190, 42), s.Tone(Hex(0xf3cfa2)));
    Body(p, Even({{0, -74}, {24, -66}, {18, -10}, {8, 2, true}, {0, 2}}).translated(top), s.Tone(Hex(0xffd9e4)), 3);
    Fill(p, Circle(top + QPointF(0, -78), 11), palette::Coral);
  }
  s.Finish({120, 260}, 0.6);
}

/// A hall of light and glass, where lessons are simulated.
void Simulator(QPainter& p, const Hour& hour) {
  Scene s(p, hour, 520, 1.6, 1000);
  // Takes the place of a room's shell. These colours don't go through Tone, so they are the same
  // at each hour. The bright break at 0.48 to 0.5 falls at 518 to 540, close to the 520 given to
  // Scene.
  p.fillRect(
      QRectF(0, 0, 1920, 1080),
      Across({0, 0}, {0, 1080}, {{0, Hex(0x2b4fa8)}, {0.48, Hex(0x7fd0f5)}, {0.5, Hex(0xbff2ff)}, {1, Hex(0x2f6fc8)}}));
  const auto line = Clear(Hex(0xd8faff), 0.55);
  for (double x = -16; x <= 16; x += 1) {
    s.Quad({s.At(x, 0, 1), s.At(x + 0.03, 0, 1), s.At(x + 0.03, 0, 60), s.At(x, 0, 60)}, line);
    s.Quad({s.At(x, 4.2, 1), s.At(x + 0.03, 4.2, 1), s.At(x + 0.03, 4.2, 60), s.At(x, 4.2, 60)}, Clear(line, 0.25));
  }
  // Depth grows by a quarter each time, so the rungs crowd together in the distance: 1, 1.25, 1.56
  // and on to about 55.5. The loop has to start above zero, or multiplying would never move it.
  // Each rung is 1.2% of its depth thick.
  for (double z = 1; z < 60; z *= 1.25)
    s.Quad({s.At(-40, 0, z), s.At(40, 0, z), s.At(40, 0, z * 1.012), s.At(-40, 0, z * 1.012)}, line);
  // The panes are translucent, so the farthest pair, at 13.7, has to be there before the nearer
  // ones, down to 3.2, are laid over it.
  for (int i = 5; i >= 0; --i)  // windows in the air
    for (int side : {-1, 1}) {
      const double z = 3.2 + i * 2.1, x = side * (2.3 + 0.3 * (i % 2)), y = 1.1 + 0.9 * Chance(5, i * 2 + side);
      const QRectF pane(s.At(x - 0.8, y + 1.1, z), s.At(x + 0.8, y, z));
      Fill(p, Rounded(pane, 12), Clear(Hex(0xe8fcff), 0.28));
      Rim(p, Rounded(pane, 12), Clear(palette::White, 0.85), 2.5);
      constexpr const char* Signs[] = {"target", "bolt", "shield", "cog", "star", "wing"};
      Fill(p, Glyph(Signs[i], pane.center() - QPointF(pane.width() * 0.24, 0), pane.height() * 0.5),
           Clear(palette::White, 0.85));
      // Bars start at the pane's centre and take 0.15 to 0.4 of its width, so they end at 0.9 at
      // most, inside the right edge.
      for (int bar = 0; bar < 4; ++bar)
        Fill(p,
             Rounded({pane.center().x(), pane.top() + pane.height() * (0.2 + 0.17 * bar),
                      pane.width() * (0.15 + 0.25 * Chance(i, bar)), pane.height() * 0.06},
                     3),
             Clear(palette::White, 0.75));
    }
  Glow(p, {960, 520}, 760, Clear(palette::White, 0.75));
  for (double size : {430.0, 330.0, 210.0}) Rim(p, Oval({960, 860}, size, size * 0.24), Clear(palette::White, 0.7), 4);
  s.Bokeh(33, 60, palette::White);
}

/// The store room: shelves of boxes, a counter and a warm lamp.
void Archive(QPainter& p, const Hour& hour) {
  Scene s(p, hour, 490, 1.5, 1040);
  const Room room{3.9, 3.1, 7.6, Hex(0xf3e2cb), Hex(0xb98a64)};
  room.Shell(s);
  constexpr QColor Boxes[] = {Hex(0xe3b98a), Hex(0x8fc3e8), Hex(0xf2a69a), Hex(0xf2d58a), Hex(0xa8d8b8), Hex(0xc8b8f0)};
  for (int column = 0; column < 4; ++column) {
    // Columns are 1.76 wide on a pitch of 1.88; the fourth ends at 3.7, inside the wall at 3.9.
    const double left = -3.7 + column * 1.88;
    s.Box(left, left + 1.76, 0, 2.75, 7, 7.5, Hex(0x9a6a48));
    for (int shelf = 0; shelf < 5; ++shelf) {
      const QRectF space(s.At(left + 0.06, 0.54 + shelf * 0.53, 7), s.At(left + 1.7, 0.07 + shelf * 0.53, 7));
      p.fillRect(space, Shaded(s.Tone(Hex(0x9a6a48)), 0.6));
      for (int i = 0; i < 4; ++i) {
        // A box is narrower than its slot, 1/4.4 against 1/4.1 of the shelf, which leaves a gap.
        // It is measured up from the bottom, so that boxes of unequal height all stand on the
        // shelf.
        const double width = space.width() / 4.4,
                     height = space.height() * (0.55 + 0.35 * Chance(column * 9 + shelf, i));
        const QRectF box(space.left() + 6 + i * space.width() / 4.1, space.bottom() - height, width, height);
        const auto color = s.Tone(Boxes[static_cast<int>(6 * Chance(column * 31 + shelf, i + 7))]);
        p.fillRect(box, Across(box.topLeft(), box.bottomRight(), {{0, Bright(color, 0.2)}, {1, Shaded(color, 0.25)}}));
        p.fillRect(QRectF(box.center().x() - width * 0.2, box.center().y() - 6, width * 0.4, 11), palette::White);
      }
    }
  }
  room.Windows(s, 2, 2, 1.3);
  s.Box(-2.4, 2.4, 0, 1.0, 4, 4.8, Hex(0xc98a5e));
  s.Box(-2.55, 2.55, 1.0, 1.08, 3.9, 4.9, Hex(0xf3d3a8));
  for (double left : {-2.3, -0.72, 0.86}) {
    Rim(p, Rounded(QRectF(s.At(left, 0.84, 4), s.At(left + 1.44, 0.16, 4)), 14), Shaded(s.Tone(Hex(0xc98a5e)), 0.3), 5);
  }
  // Two cords from the ceiling at 3.1 down to 2.6. The sign's top is at 2.7 and is painted next,
  // so it covers their ends.
  for (double x : {-0.8, 0.78}) s.Box(x, x + 0.02, 2.6, 3.1, 5, 5.02, Hex(0x9a6a48));
  const QRectF sign(s.At(-1.1, 2.7, 5), s.At(1.1, 2.15, 5));
  Body(p, Rounded(sign, 20), s.Tone(palette::Paper), 3);
  Write(p, sign.center(), "購買部", {.size = 70, .color = s.Tone(palette::Coral)});
  const auto lamp = s.At(1.7, 1.42, 4.3);
  Glow(p, lamp, 330, Clear(Hex(0xffdf9a), 0.6));
  p.fillRect(QRectF(lamp.x() - 5, lamp.y(), 10, 84), s.Tone(palette::Gold));
  Body(p, Even({{0, -40, true}, {30, -36, true}, {56, 20, true}, {0, 26}}).translated(lamp), s.Tone(palette::Leaf), 4);
  for (int i = 0; i < 3; ++i)
    s.Box(-1.9 + i * 0.42, -1.55 + i * 0.42, 1.08, 1.3 + 0.12 * (i % 2), 4.2, 4.5, Boxes[i + 1]);
  s.Finish({1300, 380});
}

/// Flat on the right wall, which runs along the line of sight.
void OnTheRight(Scene& s, const Room& room, double bottom, double top, double near, double far, const QBrush& brush) {
  // Lies exactly in the wall's plane, so what is passed later covers what came before. The brush
  // is used as it is, so callers put its colour through Tone first.
  s.Quad({s.At(room.half, bottom, near), s.At(room.half, top, near), s.At(room.half, top, far),
          s.At(room.half, bottom, far)},
         brush);
}

/// Where the school's plans hang: a month of them, notices, and a long table in the sun.
void CouncilRoom(QPainter& p, const Hour& hour) {
  Scene s(p, hour, 490, 1.5, 1040);
  const Room room{4.4, 3.1, 7.6, Hex(0xfdf8ee), Hex(0xe6c59c)};
  constexpr QColor Papers[] = {palette::White, palette::Lemon, palette::Blossom, Hex(0xbfe8ff), Hex(0xc8f0d0)};
  room.Shell(s);
  room.Lights(s, 1.7, 1.9);
  room.Windows(s, 1.5, 4, 1.25, 0.8, 2.6);

  const auto month = Hang(room, s, -3.3, -0.35, 0.95, 2.35);
  Soft(p, Rounded(month.translated(4, 8), 6), Clear(palette::Night, 0.2), 10);
  Body(p, Rounded(month.adjusted(-7, -7, 7, 7), 8), s.Tone(palette::Mist), 2);
  p.fillRect(month, s.Tone(palette::White));
  p.fillRect(QRectF(month.left(), month.top(), month.width(), month.height() * 0.18), s.Tone(palette::Sky));
  for (int row = 0; row < 4; ++row)
    for (int day = 0; day < 7; ++day) {
      const QRectF cell(month.left() + month.width() * (0.03 + day * 0.135),
                        month.top() + month.height() * (0.24 + row * 0.185), month.width() * 0.12,
                        month.height() * 0.155);
      const double plan = Chance(61, row * 7 + day);
      // One draw decides both: above 0.55 the day is marked, and its hundredths choose one of the
      // four coloured papers, the 1 + leaving out white. 0.73 gives 73 % 4 = 1, so Papers[2].
      p.fillRect(cell, s.Tone(plan > 0.55 ? Papers[1 + static_cast<int>(plan * 100) % 4] : Hex(0xeef4fb)));
    }
  const auto board = Hang(room, s, 0.15, 3.3, 0.95, 2.35);
  Soft(p, Rounded(board.translated(4, 8), 6), Clear(palette::Night, 0.2), 10);
  Body(p, Rounded(board.adjusted(-8, -8, 8, 8), 8), s.Tone(Hex(0xc8965f)), 2);
  p.fillRect(board, s.Tone(Hex(0xf0cda0)));
  Notes(s, board, 67, 12);
  Clock(s, s.At(-0.1, 2.72, room.depth), 25);

  // Notices and a low cupboard along the right wall.
  OnTheRight(s, room, 1.25, 2.5, 2.9, 6.5, s.Tone(Hex(0xc8965f)));
  OnTheRight(s, room, 1.31, 2.44, 2.98, 6.42, s.Tone(Hex(0xf0cda0)));
  for (int i = 0; i < 10; ++i) {
    // Five notices a row on a pitch of 0.66. A lower one reaches 1.43 + 0.46 = 1.89 at most, just
    // under the upper row's 1.9, and the last column ends at 6.2, inside the board's 6.42.
    const double near = 3.1 + (i % 5) * 0.66, low = i < 5 ? 1.9 : 1.38 + 0.05 * Chance(71, i);
    OnTheRight(s, room, low, low + 0.38 + 0.08 * Chance(72, i), near, near + 0.46, s.Tone(Papers[i * 3 % 5]));
  }
  s.Box(3.75, room.half, 0, 0.85, 3.2, 6.9, Hex(0xf3dcb8));
  for (double z : {4.1, 5.0, 5.9})
    s.Quad({s.At(3.75, 0.08, z), s.At(3.75, 0.78, z), s.At(3.75, 0.78, z + 0.03), s.At(3.75, 0.08, z + 0.03)},
           s.Tone(Hex(0xc8a070)));
  // The first plant stands on the cupboard, whose top is at 0.85, the other two on the floor. size
  // scales pot and leaves together.
  for (auto [x, y, z, size] : {std::tuple{4.0, 0.85, 4.6, 0.5}, {-3.7, 0.0, 6.9, 1.1}, {3.4, 0.0, 7.2, 1.0}}) {
    s.Box(x - size * 0.22, x + size * 0.22, y, y + size * 0.42, z - 0.1, z + 0.2, palette::White);
    const auto leaves = s.At(x, y + size * 0.66, z);
    // 1040 / z turns metres at this depth into pixels, with the same 1040 that Scene was given
    // above, so change both together: a size of 0.5 at 4.6 is about 113.
    s.Bush(static_cast<int>(z * 10), leaves.x(), leaves.y(), size * 1040 / z, Hex(0x7fc98a), 0.1);
  }

  s.Box(-1.7, 1.7, 0.68, 0.74, 3.3, 5.3, Hex(0xfbe9cc));
  for (double x : {-1.6, 1.52}) s.Box(x, x + 0.08, 0, 0.68, 3.34, 3.42, Hex(0xd0a878));
  s.Box(-1.1, -0.6, 0.74, 0.77, 3.7, 4.1, palette::White);
  s.Box(0.7, 1.05, 0.74, 0.84, 3.8, 4.2, palette::Sky);
  s.Box(0.72, 1.03, 0.84, 0.92, 3.82, 4.18, palette::Coral);
  const auto vase = s.At(-0.05, 0.9, 4.4);
  Body(p, Rounded({vase.x() - 15, vase.y() - 8, 30, 50}, 10), s.Tone(palette::Sky), 2);
  for (auto [x, y, color] :
       {std::tuple{-24.0, -40.0, palette::Blossom}, {2.0, -60.0, palette::Lemon}, {26.0, -36.0, palette::Coral}})
    Fill(p, Glyph("flower", vase + QPointF(x, y), 44), s.Tone(color));
  s.Bokeh(73, 22, hour.light);
  s.Finish({100, 250}, 0.7);
}

// A painter may appear under two ids with different hours, as Classroom does for morning and
// evening. Place holds its hour by reference, so a constexpr table needs hours with static
// storage.
constexpr Place Places[] = {
    {"20011", "a classroom in the morning", Classroom, Morning},
    {"20012", "the chronicle club's room", Clubroom, Noon},
    {"20014", "a corridor", Corridor, Morning},
    {"20016", "the library", Library, Noon},
    {"20018", "the music room", MusicRoom, Noon},
    {"20023", "the café near the station", Cafe, Noon},
    {"20025", "a classroom after school", Classroom, Evening},
    {"20029", "the club's room in the evening", Clubroom, Evening},
    {"20030", "a corridor in the evening", Corridor, Evening},
    {"20031", "the student council's room", CouncilRoom, Noon},
    {"30130", "the simulator", Simulator, Noon},
    {"30150", "the school's store", Archive, Noon},
};

}  // namespace

// A view, not a copy; it stays valid because Places lasts as long as the program.
std::span<const Place> Rooms() { return Places; }

}  // namespace art
