#include "standin/art/clothes.h"

#include "standin/art/brush.h"
#include "standin/art/glyphs.h"
#include "standin/art/head.h"
#include "standin/art/palette.h"

namespace art {

using palette::Hex;

namespace {

constexpr QColor Shirt = Hex(0xfbfcff);
constexpr double Seam = 2.8;

/// Cloth in the light from the upper left.
void Cloth(QPainter& p, const QPainterPath& shape, QColor color) {
  const auto box = shape.boundingRect();
  Fill(p, shape,
       Across(box.topLeft(), box.bottomLeft(), {{0, Bright(color, 0.06)}, {0.6, color}, {1, Shaded(color, 0.18)}}));
  Inside(p, shape, [&] {
    const double reach = std::min(16.0, box.width() * 0.14);
    Soft(p, shape - shape.translated(-reach, -2), Clear(Shaded(color, 0.8), 0.45), 4);
  });
  Rim(p, shape, Outline(color), Seam);
}

/// A tapering part that hangs from its joint. Its ends are round, so that the next part turns about them, and only its
/// sides have a line. `side` is the one that shows the upper end too.
void Limb(QPainter& p, double length, double above, double middle, double below, QColor color, int side) {
  const std::vector<Dot> right{{above * 0.98, 0}, {middle, length * 0.42}, {below, length}};
  std::vector<Dot> around{{0, -above}, {above * 0.74, -above * 0.66}};
  around.insert(around.end(), right.begin(), right.end());
  around.insert(around.end(), {{below * 0.7, length + below * 0.7}, {0, length + below}});
  const auto shape = Even(around);
  Fill(p, shape, Across({-above, 0}, {above, 0}, {{0, Bright(color, 0.06)}, {0.5, color}, {1, Shaded(color, 0.36)}}));
  for (int edge : {-1, 1}) {
    auto line = right;
    // Over the shoulder the line runs out like a fold.
    if (edge == side) line.insert(line.begin(), {{-above * 0.1, -above}, {above * 0.74, -above * 0.66}});
    const auto stroke = Stroke(line, Seam, edge == side ? 0.28 : 0, 0);
    Fill(p, edge > 0 ? stroke : Mirrored(stroke), Outline(color));
  }
}

QColor Sleeve(const Student& who) { return who.top == Top::Vest ? Shirt : who.cloth; }

double Shoulders(const Student& who) { return who.boy ? 112 : 98; }

/// The outline of what is worn above, down to its hem.
QPainterPath Jacket(const Student& who, double hem, double flare) {
  const double shoulder = Shoulders(who), waist = who.boy ? 88 : 73;
  return Even({{0, -236, true},
               {30, -240, true},
               {shoulder * 0.8, -222},
               {shoulder, -198},
               {shoulder - 8, -140},
               {waist + 2, -40},
               {waist + 8, 30},
               {waist + flare, hem, true},
               {0, hem + 5}});
}

/// Shirt, collar and what is tied below it.
void ShirtFront(QPainter& p, const Student& who) {
  const auto front = Even({{0, -238, true}, {40, -236, true}, {38, -150}, {0, -40, true}});
  Fill(p, front, Shirt);
  Inside(p, front, [&] {
    Soft(p, Even({{0, -240}, {36, -240, true}, {30, -210}, {0, -196}}), Clear(Hex(0x8f9ac8), 0.5), 6);
  });
  if (who.boy || who.top == Top::Vest) {
    Cloth(p, Even({{0, -206, true}, {9, -204, true}, {8, -186}, {15, -92}, {0, -70, true}}), who.accent);
    Body(p, Even({{0, -214, true}, {13, -213, true}, {8, -190, true}, {0, -188}}), who.accent, Seam);
  } else {
    for (int side : {-1, 1}) {
      const auto end = Shape({{2, -200, true}, {14, -180}, {26, -138, true}, {10, -146, true}, {4, -170}});
      const auto loop =
          Shape({{3, -204, true}, {22, -224}, {46, -220, true}, {45, -196}, {40, -180, true}, {20, -188}});
      for (auto& part : {end, loop}) Cloth(p, side > 0 ? part : Mirrored(part), who.accent);
    }
    Body(p, Rounded({-9, -212, 18, 18}, 6), who.accent, Seam);
  }
  for (int side : {-1, 1}) {
    const auto collar = Shape({{2, -214, true}, {26, -250, true}, {44, -234, true}, {30, -196, true}});
    const auto placed = side > 0 ? collar : Mirrored(collar);
    Fill(p, placed, Shirt);
    Rim(p, placed, Hex(0x7f88b4), 2.4);
  }
}

/// A garment that is open at the neck down to `depth`.
void OpenFront(QPainter& p, const Student& who, double hem, double flare, double depth, bool lapels) {
  ShirtFront(p, who);
  const auto opening = Even({{0, -260, true}, {37, -260, true}, {40, -226, true}, {30, -160}, {0, depth, true}});
  const auto shape = Jacket(who, hem, flare) - opening;
  Cloth(p, shape, who.cloth);
  Fill(p, Stroke({{0, depth}, {2, (depth + hem) / 2}, {1, hem + 3}}, 3.4, 0.02, 0.02), Outline(who.cloth));
  if (lapels)
    for (int side : {-1, 1}) {
      const auto lapel = Shape({{39, -236, true},
                                {58, -216, true},
                                {50, -190, true},
                                {62, -180, true},
                                {40, -110},
                                {2, depth + 2, true},
                                {30, -160}});
      Body(p, side > 0 ? lapel : Mirrored(lapel), Shaded(who.cloth, 0.12), Seam);
    }
  for (int i = 0; i < (lapels ? 2 : 4); ++i)
    Body(p, Circle({11, depth + 20 + i * (lapels ? 44.0 : 34.0)}, 5.2), lapels ? palette::Gold : Shirt, 2);
}

void ChestSign(QPainter& p, const Student& who) {
  const auto& school = Schools()[who.school - 1];
  const QPointF place(46, -112);
  Body(p, Glyph("shield", place, 27), school.accent, 2);
  Fill(p, Glyph(school.glyph, place + QPointF(0, -1), 15), palette::White);
}

void Ribbing(QPainter& p, QRectF box, QColor color) {
  Body(p, Rounded(box, 6), Shaded(color, 0.1), Seam);
  for (double x = box.left() + 9; x < box.right() - 4; x += 9)
    Fill(p, Rounded({x, box.top() + 4, 2, box.height() - 8}, 1), Clear(Shaded(color, 0.8), 0.5));
}

void PaintHoodie(QPainter& p, const Student& who) {
  const auto shape = Jacket(who, 92, 16) - Oval({0, -250}, 34, 30);
  Body(p, Even({{0, -262}, {52, -256}, {76, -230}, {60, -200}, {0, -186}}), Shaded(who.cloth, 0.3),
       Seam);  // the hood, behind
  Cloth(p, shape, who.cloth);
  for (int side : {-1, 1}) {
    const auto rim =
        Shape({{0, -196, true}, {30, -212}, {42, -246}, {60, -250}, {72, -226}, {48, -188}, {0, -168, true}});
    Body(p, side > 0 ? rim : Mirrored(rim), Bright(who.cloth, 0.1), Seam);
    Fill(p, Stroke({{side * 12.0, -182}, {side * 16.0, -140}, {side * 13.0, -104}}, 5, 0.02, 0.02), Shirt);
    Body(p, Circle({side * 13.0, -102}, 5), who.accent, 1.8);
  }
  Cloth(p, Even({{0, -14, true}, {36, -14, true}, {58, 40, true}, {56, 66, true}, {0, 66}}), Shaded(who.cloth, 0.06));
  Ribbing(p, {-90.0 - (who.boy ? 12 : 0), 78, 180.0 + (who.boy ? 24 : 0), 26}, who.cloth);
  Body(p, Star({0, -66}, 24, 5, 0.55), who.accent, 2.4);
}

void PaintTracksuit(QPainter& p, const Student& who) {
  const auto shape = Jacket(who, 86, 14);
  Cloth(p, shape, who.cloth);
  Inside(p, shape, [&] {
    for (int side : {-1, 1})
      Fill(p,
           Shape({{side * 120.0, -176, true},
                  {side * 60.0, -150},
                  {0, -132, true},
                  {0, -114, true},
                  {side * 60.0, -132},
                  {side * 120.0, -158, true}}),
           who.accent);
  });
  Rim(p, shape, Outline(who.cloth), Seam);
  Body(p, Even({{0, -216, true}, {32, -222, true}, {35, -256, true}, {0, -248}}), Bright(who.cloth, 0.08), Seam);
  Fill(p, Rounded({-2.5, -248, 5, 334}, 2), Outline(who.cloth));
  Body(p, Rounded({-5, -196, 10, 18}, 4), palette::Silver, 2);
  Ribbing(p, {-88.0 - (who.boy ? 12 : 0), 74, 176.0 + (who.boy ? 24 : 0), 22}, who.cloth);
  Fill(p, Glyph(Teams()[who.team - 1].glyph, {46, -92}, 26), who.accent);
}

}  // namespace

void PaintNeck(QPainter& p, const Student& who) {
  const double half = who.boy ? 29 : 24;
  const auto neck = Even({{0, -330}, {half, -328, true}, {half, -262}, {half + 24, -226, true}, {0, -196}});
  Fill(p, neck, who.skin);
  Inside(p, neck, [&] { Fill(p, Oval({-2, -312}, 60, 50), SkinShade(who.skin)); });
  Rim(p, neck, SkinLine(who.skin), 2.2);
}

void PaintTorso(QPainter& p, const Student& who) {
  switch (who.top) {
    case Top::Blazer: OpenFront(p, who, 100, 22, -84, true); return ChestSign(p, who);
    case Top::Cardigan:
      OpenFront(p, who, 92, 18, -110, false);
      return Ribbing(p, {-94.0 - (who.boy ? 12 : 0), 80, 188.0 + (who.boy ? 24 : 0), 22}, who.cloth);
    case Top::Vest: {
      OpenFront(p, who, 66, 12, -130, false);
      Ribbing(p, {-86.0 - (who.boy ? 12 : 0), 54, 172.0 + (who.boy ? 24 : 0), 22}, who.cloth);
      return ChestSign(p, who);
    }
    case Top::Hoodie: return PaintHoodie(p, who);
    case Top::Tracksuit: return PaintTracksuit(p, who);
  }
}

void PaintUpperArm(QPainter& p, const Student& who, int side) {
  const auto color = Sleeve(who);
  Limb(p, UpperArm, who.boy ? 29 : 25, who.boy ? 28 : 24, who.boy ? 24 : 21, color, side);
  if (who.top == Top::Tracksuit)
    Fill(p, Stroke({{side * 15.0, -16}, {side * 16.0, 70}, {side * 13.0, UpperArm + 12}}, 7, 0.02, 0.02), who.accent);
}

void PaintLowerArm(QPainter& p, const Student& who, int side) {
  const auto color = Sleeve(who);
  const double half = who.boy ? 20 : 18;
  Limb(p, LowerArm - half, who.boy ? 24 : 21, who.boy ? 24 : 21, half, color, 0);
  if (who.top == Top::Tracksuit)
    Fill(p, Stroke({{side * 13.0, -12}, {side * 12.0, 50}, {side * 10.0, LowerArm - 14}}, 7, 0.02, 0.02), who.accent);
  if (who.top == Top::Blazer) Body(p, Rounded({-half, LowerArm - 10, half * 2, 14}, 4), Shirt, 2.2);
  Ribbing(p, {-half - 3, LowerArm - 24, half * 2 + 6, 20}, color);
}

void PaintHand(QPainter& p, const Student& who, int side) {
  auto hand =
      Shape({{-13, -8, true}, {13, -8, true}, {17, 14}, {15, 36}, {9, 52}, {0, 56}, {-9, 50}, {-14, 34}, {-16, 12}});
  auto thumb = Shape({{-13, 4}, {-21, 16}, {-22, 32}, {-14, 36}, {-9, 20}});
  if (side < 0) hand = Mirrored(hand), thumb = Mirrored(thumb);
  for (auto& part : {hand, thumb}) {
    Fill(p, part, Across({-16, 0}, {18, 0}, {{0, who.skin}, {0.6, who.skin}, {1, SkinShade(who.skin)}}));
    Rim(p, part, SkinLine(who.skin), 2.2);
  }
  for (double x : {-4.0, 5.0})
    Fill(p, Stroke({{x * side, 32}, {x * side * 0.9, 52}}, 2, 0.3, 0.1), Clear(SkinLine(who.skin), 0.7));
}

void PaintSkirt(QPainter& p, const Student& who) {
  if (who.bottom == Bottom::Trousers) {
    // The cloth passes into the legs below without an edge.
    const double half = who.boy ? 90 : 84;
    Fill(p, Even({{0, -70, true}, {half - 6, -70, true}, {half, 10, true}, {40, 52}, {0, 60}}),
         Across({0, -70}, {0, 50}, {{0, Shaded(who.lower, 0.2)}, {0.5, who.lower}, {1, Clear(who.lower, 0)}}));
    for (int side : {-1, 1}) Rim(p, Line({{side * (half - 6), -70}, {side * half, 12}}), Outline(who.lower), Seam);
    return Fill(p, Stroke({{0, -50}, {2, 10}, {0, 62}}, 3, 0.3, 0.02), Outline(who.lower));
  }
  const auto skirt =
      Even({{0, -60, true}, {74, -60, true}, {92, 20}, {124, 150}, {140, 292, true}, {70, 306}, {0, 310}});
  Cloth(p, skirt, who.lower);
  Inside(p, skirt, [&] {
    for (int i = -4; i <= 4; ++i) {
      const double top = i * 17, low = i * 32;
      Fill(p, Shape({{top, -60, true}, {low + 3, 316, true}, {low + 19, 316, true}, {top + 4, -60, true}}),
           Clear(Shaded(who.lower, 0.8), 0.38));
      Fill(p, Stroke({{top, -56}, {low, 312}}, 2.6, 0.1, 0.02), Clear(Outline(who.lower), 0.8));
    }
    // A band near the hem in the school's colour.
    const auto band =
        Shape({{-160, 262, true}, {0, 278}, {160, 262, true}, {160, 272, true}, {0, 288}, {-160, 272, true}});
    Fill(p, band, Clear(Bright(Schools()[who.school - 1].accent, 0.35), 0.8));
  });
  Rim(p, skirt, Outline(who.lower), Seam);
}

void PaintThigh(QPainter& p, const Student& who, int side) {
  if (who.bottom == Bottom::Skirt) return Limb(p, Thigh, 40, 37, 29, who.socks, 0);
  Limb(p, Thigh, who.boy ? 46 : 43, who.boy ? 44 : 41, who.boy ? 36 : 33, who.lower, side);
}

void PaintShin(QPainter& p, const Student& who, int side) {
  if (who.bottom == Bottom::Skirt) return Limb(p, Shin - 18, 29, 28, 18, who.socks, 0);
  const double half = who.boy ? 36 : 33;
  const auto leg = Even({{0, -half},
                         {half * 0.74, -half * 0.66},
                         {half, 0},
                         {half - 1, 110},
                         {half - 3, Shin - 16, true},
                         {0, Shin - 10}});
  Fill(p, leg,
       Across({-half, 0}, {half, 0}, {{0, Bright(who.lower, 0.06)}, {0.5, who.lower}, {1, Shaded(who.lower, 0.36)}}));
  Rim(p,
      Line({{half, 0},
            {half - 1, 110},
            {half - 3, Shin - 16, true},
            {0, Shin - 10},
            {3 - half, Shin - 16, true},
            {1 - half, 110},
            {-half, 0}}),
      Outline(who.lower), Seam);
  if (who.top == Top::Tracksuit)
    Fill(p, Stroke({{side * (half - 9), -20}, {side * (half - 10), Shin - 16}}, 8, 0.02, 0.02), who.accent);
}

void PaintFoot(QPainter& p, const Student& who, int side) {
  auto shoe = Shape(
      {{-21, -24, true}, {21, -24, true}, {27, 2}, {33, 24}, {31, 38, true}, {-29, 38, true}, {-30, 22}, {-25, 2}});
  if (side < 0) shoe = Mirrored(shoe);
  Fill(p, Rounded({-20, -50, 40, 40}, 10), who.socks);
  Rim(p, Rounded({-20, -50, 40, 40}, 10), Outline(who.socks), Seam);
  Body(p, shoe, who.shoes, Seam);
  const bool sneakers = who.top == Top::Tracksuit || who.top == Top::Hoodie;
  Inside(p, shoe, [&] {
    Fill(p, Rounded({-40, 30, 80, 12}, 0), sneakers ? palette::White : Shaded(who.shoes, 0.7));
    if (sneakers)
      for (double y : {-10.0, 0.0, 10.0}) Fill(p, Rounded({-10, y, 20, 4}, 2), palette::White);
    else
      Fill(p, Shape({{-26, 6, true}, {0, -2}, {26, 6, true}, {26, 14, true}, {0, 8}, {-26, 14, true}}),
           Shaded(who.shoes, 0.5));
  });
  Rim(p, shoe, Outline(who.shoes), Seam);
}

void PaintNape(QPainter& p, const Student& who) {
  const double half = who.boy ? 29 : 24;
  const auto neck = Even({{0, -330}, {half, -328, true}, {half, -262}, {half + 24, -226, true}, {0, -196}});
  Fill(p, neck, Mix(who.skin, SkinShade(who.skin), 0.35));
  Rim(p, neck, SkinLine(who.skin), 2.2);
}

/// The sign of the club is large enough to be read from the other end of the field.
void PaintBack(QPainter& p, const Student& who) {
  const bool isLong = who.top == Top::Blazer || who.top == Top::Cardigan || who.top == Top::Hoodie;
  const double hem = isLong ? 96 : 78, wide = who.boy ? 12 : 0;
  const auto shape = Jacket(who, hem, 17);
  Cloth(p, shape, who.cloth);
  Inside(p, shape, [&] {
    for (int side : {-1, 1})
      Fill(p, Stroke({{side * 74.0, -190}, {side * 62.0, -90}, {side * 66.0, 30}}, 4, 0.4, 0.5),
           Clear(Shaded(who.cloth, 0.8), 0.5));
    if (who.top == Top::Tracksuit)
      Fill(p,
           Shape({{-130, -176, true}, {0, -150}, {130, -176, true}, {130, -156, true}, {0, -130}, {-130, -156, true}}),
           who.accent);
    if (who.top == Top::Blazer) Fill(p, Stroke({{0, 20}, {1, 60}, {0, hem + 6}}, 3.4, 0.3, 0.02), Outline(who.cloth));
  });
  const auto& team = Teams()[who.team - 1];
  const auto sign = Glyph(team.glyph, {0, -74}, 112);
  Soft(p, sign.translated(0, 3), Clear(Shaded(who.cloth, 0.9), 0.5), 5);
  constexpr double Pale = 0.7;
  Fill(p, sign,
       who.top == Top::Tracksuit       ? who.accent
       : who.cloth.lightnessF() > Pale ? team.color
                                       : Mix(team.accent, palette::White, 0.5));
  Rim(p, shape, Outline(who.cloth), Seam);
  if (who.top != Top::Blazer) Ribbing(p, {-90 - wide, hem - 12, 180 + 2 * wide, 22}, who.cloth);
  if (who.top == Top::Hoodie) {
    const auto hood = Even({{0, -262}, {58, -252}, {80, -214}, {58, -158}, {0, -132}});
    Cloth(p, hood, Bright(who.cloth, 0.06));
    Fill(p, Stroke({{-30, -236}, {0, -214}, {30, -236}}, 4, 0.3, 0.3), Clear(Outline(who.cloth), 0.8));
    return;
  }
  const auto collar = Even({{0, -252, true}, {36, -250}, {52, -226, true}, {0, -214}});
  Body(p, collar, who.top == Top::Tracksuit ? Bright(who.cloth, 0.08) : Shirt, Seam);
}

void PaintHeel(QPainter& p, const Student& who) {
  Fill(p, Rounded({-20, -50, 40, 40}, 10), who.socks);
  Rim(p, Rounded({-20, -50, 40, 40}, 10), Outline(who.socks), Seam);
  const auto shoe = Even({{0, -26, true}, {22, -24, true}, {27, 4}, {28, 30, true}, {0, 32}});
  Body(p, shoe, who.shoes, Seam);
  Inside(p, shoe, [&] {
    Fill(p, Rounded({-40, 20, 80, 16}, 0), Shaded(who.shoes, 0.6));
    Fill(p, Rounded({-8, -22, 16, 24}, 5), who.accent);
  });
  Rim(p, shoe, Outline(who.shoes), Seam);
}

}  // namespace art
