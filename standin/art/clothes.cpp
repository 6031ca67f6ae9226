/*
 * Paints a student piece by piece as layered vector shapes: torso, neck, sleeves, hands, skirt or
 * trousers, legs and feet, and a back view of torso, nape and heels. The fields of Student pick
 * the outline, the colours and the extras. A piece is mostly built in the same order: fill the
 * outline, shade and decorate within it, then draw its edge, so later layers hide the loose ends
 * of earlier ones. Coordinates are local to the piece, with y growing downwards, and the painter
 * must already be moved to its place. Nothing is kept between calls, but PaintHand and PaintFoot
 * leave the painter scaled.
 */
#include "standin/art/clothes.h"

#include <QTransform>

#include "standin/art/brush.h"
#include "standin/art/glyphs.h"
#include "standin/art/head.h"
#include "standin/art/palette.h"

namespace art {

using palette::Hex;

namespace {

// Also the colour of cardigan and vest buttons, of hood strings and of the sleeves below a vest.
constexpr QColor Shirt = Hex(0xfbfcff);
// Width of the line around large pieces of cloth. Skin and small parts such as buttons and flaps
// get thinner lines.
constexpr double Seam = 2.6;

/// Cloth in the light from the upper left: a shadow with an edge lies along its other side.
void Cloth(QPainter& p, const QPainterPath& shape, QColor color) {
  // The box sets both the direction of the gradient, top to bottom, and the width of the shadow.
  const auto box = shape.boundingRect();
  Fill(p, shape,
       Across(box.topLeft(), box.bottomLeft(), {{0, Bright(color, 0.09)}, {0.5, color}, {1, Shaded(color, 0.16)}}));
  Inside(p, shape, [&] {
    // The shadow grows with the piece but stays between 4 and 15: a jacket 206 wide would give
    // 22.7 and gets 15, a tie 28 wide would give 3.1 and gets 4.
    const double reach = std::clamp(box.width() * 0.11, 4.0, 15.0);
    // Taking a copy moved left and slightly up away from the shape leaves a strip along the right
    // and lower edges, which is the shadow. The next line moves the copy the other way and so
    // keeps a narrower strip of light at the upper left.
    Fill(p, shape - shape.translated(-reach, -reach * 0.2), Clear(Shaded(color, 0.9), 0.4));
    Fill(p, shape - shape.translated(reach * 0.4, reach * 0.3), Clear(Bright(color, 0.5), 0.3));
  });
  // The edge comes last, as the shading reaches right up to it.
  Rim(p, shape, Outline(color), Seam);
}

/// Creases: soft strokes in the shade of the cloth.
void Creases(QPainter& p, QColor color, const std::vector<std::vector<Dot>>& lines, double width = 4) {
  // Nothing is clipped here. Callers run this within Inside, because many creases start right at
  // the edge of the garment.
  for (auto& line : lines) Fill(p, Stroke(line, width, 0.2, 0.75), Clear(Shaded(color, 1), 0.5));
}

// Shapes are listed for side 1, with the outer side at positive x; side -1 gets the mirror image.
// Shading is added after the mirroring, so the light stays at the upper left on both sides.
QPainterPath Sided(const QPainterPath& path, int side) { return side > 0 ? path : Mirrored(path); }

// A vest has no sleeves, so the arms show the shirt.
QColor SleeveColor(const Student& who) { return who.top == Top::Vest ? Shirt : who.cloth; }

// Half the width at the shoulders. Jacket and ShoulderOf both build on it, so the arms move along
// when it changes.
double Shoulders(const Student& who) { return who.boy ? 103 : 87; }

/// The outline of what is worn above, down to its hem.
QPainterPath Jacket(const Student& who, double hem, double flare) {
  // Points run down one half, from the middle of the neck to the middle of the hem. The hem is
  // `waist + flare` wide to each side: a boy's blazer with flare 22 ends at 83 + 22 = 105. In the
  // middle it hangs 6 lower than `hem`, which a band over it has to cover.
  const double shoulder = Shoulders(who), waist = who.boy ? 83 : 66;
  return Even({{0, -226, true},
               {27, -232, true},
               {shoulder * 0.66, -218},
               {shoulder - 2, -203},
               {shoulder + 1, -178},
               {shoulder - 7, -132},
               {waist + 3, -62},
               {waist, -18},
               {waist + 9, 34},
               {waist + flare, hem, true},
               {0, hem + 6}});
}

/// Shirt, collar and what is tied below it.
void ShirtFront(QPainter& p, const Student& who) {
  // The shirt reaches down to -40, below the deepest opening used here (-80), so no gap shows
  // between it and the garment painted over it.
  const auto front = Even({{0, -230, true}, {38, -228, true}, {36, -144}, {0, -40, true}});
  Fill(p, front, Shirt);
  Inside(p, front, [&] {
    Fill(p, Even({{0, -240}, {40, -240, true}, {30, -196}, {0, -184}}), Clear(Hex(0x8f9ac8), 0.42));
    Fill(p, Shape({{18, -200, true}, {44, -210, true}, {36, -120}, {4, -40, true}, {14, -120}}),
         Clear(Hex(0x8f9ac8), 0.2));
  });
  if (who.boy || who.top == Top::Vest) {
    // The tie ends at -70, lower than any opening PaintTorso asks for, so its tip disappears below
    // the garment. The knot is painted after it to hide the upper end.
    Cloth(p, Even({{0, -198, true}, {8, -196, true}, {8, -178}, {14, -92}, {0, -70, true}}), who.accent);
    Body(p, Even({{0, -206, true}, {13, -205, true}, {8, -182, true}, {0, -180}}), who.accent, Seam);
  } else {
    for (int side : {-1, 1}) {
      // The hanging ends come before the loops, which cover their tops. The loops start 3 away
      // from the middle, and the square knot, 8.5 to each side, closes that gap.
      const auto end =
          Shape({{2, -192, true}, {13, -174}, {19, -150}, {29, -122, true}, {17, -126}, {10, -132, true}, {5, -164}});
      const auto loop = Shape({{3, -197, true}, {20, -213}, {42, -217}, {47, -202}, {41, -182}, {20, -181}});
      Cloth(p, Sided(end, side), who.accent);
      Cloth(p, Sided(loop, side), who.accent);
      Fill(p, Stroke({{side * 9.0, -197}, {side * 24.0, -202}, {side * 34.0, -200}}, 3, 0.1, 0.8),
           Clear(Outline(who.accent), 0.7));
    }
    Body(p, Rounded({-8.5, -205, 17, 17}, 6), who.accent, Seam);
  }
  // The collar is painted after the tie or bow, so these seem to come out from under it.
  for (int side : {-1, 1}) {
    const auto placed =
        Sided(Shape({{1, -206, true}, {12, -228}, {27, -243, true}, {41, -226, true}, {29, -190, true}}), side);
    Fill(p, placed, Shirt);
    Inside(p, placed, [&] { Fill(p, placed - placed.translated(-4, -5), Clear(Hex(0x8f9ac8), 0.35)); });
    Rim(p, placed, Hex(0x7f88b4), 2.3);
  }
}

/// A garment that is open at the neck down to `depth`.
void OpenFront(QPainter& p, const Student& who, double hem, double flare, double depth, bool lapels) {
  // The shirt goes first and the garment is then laid over it with the neck opening cut out; in
  // the other order the shirt would cover the front of the garment.
  ShirtFront(p, who);
  // The opening starts at -256, well above the garment's top at about -232, so the cut leaves no
  // sliver of cloth at the neck. Its lower tip is at `depth`, and a smaller (more negative) value
  // closes the garment higher.
  const auto opening = Even({{0, -256, true}, {35, -256, true}, {38, -218, true}, {29, -152}, {0, depth, true}});
  const auto shape = Jacket(who, hem, flare) - opening;
  Cloth(p, shape, who.cloth);
  Inside(p, shape, [&] {
    const double waist = who.boy ? 83 : 66;
    Creases(p, who.cloth,
            {{{-waist, -30}, {-waist + 24, -22}, {-waist + 44, -26}},
             {{waist, -34}, {waist - 26, -24}, {waist - 46, -28}},
             {{-waist + 2, -120}, {-waist + 22, -104}, {-waist + 30, -84}},
             {{waist - 2, -120}, {waist - 22, -104}, {waist - 30, -84}}});
  });
  // The line where the two halves meet runs from the tip of the opening to just past the hem.
  Fill(p, Stroke({{0, depth}, {2, (depth + hem) / 2}, {1, hem + 3}}, 3.2, 0.02, 0.02), Outline(who.cloth));
  if (lapels) {
    for (int side : {-1, 1}) {
      const auto lapel = Sided(Shape({{37, -228, true},
                                      {52, -212, true},
                                      {45, -187, true},
                                      {56, -176, true},
                                      {44, -128},
                                      {2, depth + 2, true},
                                      {28, -150}}),
                               side);
      // The lapel's shadow is cut to the garment, otherwise it would also darken the shirt in the
      // opening.
      Fill(p, lapel.translated(3, 5) & shape, Clear(Shaded(who.cloth, 1), 0.4));
      Body(p, lapel, Shaded(who.cloth, 0.08), Seam);
      // A flap above each pocket.
      const auto flap = Sided(Shape({{24, 38, true}, {60, 33, true}, {62, 49}, {58, 52}, {27, 56}, {24, 52}}), side);
      Body(p, flap, Shaded(who.cloth, 0.08), 2.2);
    }
  }
  // Buttons follow the opening downwards. A blazer with depth -80 has two, at -58 and -14; a
  // cardigan with depth -104 has four, at -82, -48, -14 and 20. With another depth or hem, check
  // that the last one still lies on the cloth.
  for (int i = 0; i < (lapels ? 2 : 4); ++i) {
    const QPointF place(11, depth + 22 + i * (lapels ? 44.0 : 34.0));
    Fill(p, Circle(place + QPointF(1.5, 2.5), 5.4), Clear(Shaded(who.cloth, 1), 0.5));
    Body(p, Circle(place, 5.2), lapels ? palette::Gold : Shirt, 2);
  }
}

void ChestSign(QPainter& p, const Student& who) {
  // Schools are counted from 1, so `who.school` must be at least 1 and no more than the number of
  // schools. It is not checked here.
  const auto& school = Schools()[who.school - 1];
  const QPointF place(44, -100);
  Body(p, Glyph("shield", place, 25), school.accent, 2);
  Fill(p, Glyph(school.glyph, place + QPointF(0, -1), 14), palette::White);
}

void Ribbing(QPainter& p, QRectF box, QColor color) {
  Body(p, Rounded(box, 6), Shaded(color, 0.1), Seam);
  // Ribs stand 8 apart and stop 4 before the right edge. A cuff 45.2 wide gets five, at 8, 16, 24,
  // 32 and 40 from its left.
  for (double x = box.left() + 8; x < box.right() - 4; x += 8)
    Fill(p, Rounded({x, box.top() + 4, 1.8, box.height() - 8}, 1), Clear(Shaded(color, 0.8), 0.5));
}

void HemBand(QPainter& p, const Student& who, double half, double top) {
  // The 17 is the difference between the two waists in Jacket, 83 and 66. Callers therefore pass
  // `half` for the narrower figure: the vest's 78 is 66 plus its flare of 12.
  const double wide = who.boy ? 17 : 0;
  // The band is 22 high and callers start it 12 to 14 above the hem, so it also covers the middle
  // of the hem, which hangs 6 lower. Move `top` along with the hem.
  Ribbing(p, {-half - wide, top, 2 * (half + wide), 22}, who.cloth);
}

void PaintHoodie(QPainter& p, const Student& who) {
  // The oval cuts the neck hole, through which the back of the hood, painted first, remains
  // visible.
  const auto shape = Jacket(who, 92, 16) - Oval({0, -240}, 32, 30);
  Body(p, Even({{0, -252}, {48, -247}, {72, -222}, {56, -192}, {0, -178}}), Shaded(who.cloth, 0.3),
       Seam);  // the hood, behind
  Cloth(p, shape, who.cloth);
  Inside(p, shape, [&] {
    Creases(p, who.cloth,
            {{{-72, -40}, {-46, -28}, {-24, -30}},
             {{74, -44}, {48, -30}, {28, -32}},
             {{-76, -120}, {-56, -100}, {-50, -78}},
             {{76, -120}, {56, -100}, {50, -78}}},
            5);
  });
  for (int side : {-1, 1}) {
    const auto rim = Sided(
        Shape({{0, -188, true}, {28, -203}, {38, -237}, {56, -241}, {68, -217}, {46, -180}, {0, -158, true}}), side);
    // As with lapels, the shadow of the hood's rim is kept on the cloth.
    Fill(p, rim.translated(3, 6) & shape, Clear(Shaded(who.cloth, 1), 0.35));
    Body(p, rim, Bright(who.cloth, 0.1), Seam);
    Fill(p, Stroke({{side * 12.0, -174}, {side * 16.0, -134}, {side * 13.0, -100}}, 4.6, 0.02, 0.02), Shirt);
    Body(p, Circle({side * 13.0, -98}, 4.6), who.accent, 1.8);
  }
  // The pocket ends at 66, above the band that starts at 78.
  Cloth(p, Even({{0, -12, true}, {34, -12, true}, {54, 40, true}, {52, 66, true}, {0, 66}}), Shaded(who.cloth, 0.05));
  HemBand(p, who, 82, 78);
  Body(p, Star({0, -62}, 23, 5, 0.55), who.accent, 2.4);
}

void PaintTracksuit(QPainter& p, const Student& who) {
  const auto shape = Jacket(who, 86, 14);
  Cloth(p, shape, who.cloth);
  Inside(p, shape, [&] {
    // The stripes start at 120, outside the widest point of the jacket (104), and are cut off by
    // Inside. Both halves meet at x = 0 between -124 and -107, and keep a height of 17 all along.
    for (int side : {-1, 1})
      Fill(p,
           Shape({{side * 120.0, -168, true},
                  {side * 56.0, -142},
                  {0, -124, true},
                  {0, -107, true},
                  {side * 56.0, -125},
                  {side * 120.0, -151, true}}),
           who.accent);
    Creases(
        p, who.cloth,
        {{{-72, -30}, {-48, -20}, {-26, -24}}, {{74, -34}, {48, -22}, {26, -26}}, {{-70, 40}, {-40, 46}, {-14, 40}}});
  });
  // The stripes run over the edge that Cloth has drawn, so it is drawn once more.
  Rim(p, shape, Outline(who.cloth), Seam);
  Body(p, Even({{0, -208, true}, {30, -214, true}, {33, -246, true}, {0, -239}}), Bright(who.cloth, 0.08), Seam);
  Fill(p, Rounded({-2, -240, 4, 326}, 2), Outline(who.cloth));
  Body(p, Rounded({-4.5, -188, 9, 17}, 4), palette::Silver, 2);
  HemBand(p, who, 80, 74);
  // Teams are counted from 1 like schools, and `who.team` must name an existing one.
  Fill(p, Glyph(Teams()[who.team - 1].glyph, {44, -84}, 25), who.accent);
}

QPainterPath Finger(QPointF from, double angle, double length, double width) {
  // The finger is built pointing down with its round base on the origin, then turned, then moved
  // to `from`. A positive angle swings the tip to the left: 20 degrees and length 23 put it about
  // 7.9 left of and 21.6 below the base.
  return QTransform()
      .translate(from.x(), from.y())
      .rotate(angle)
      .map(Rounded({-width / 2, -width / 2, width, length + width / 2}, width / 2));
}

}  // namespace

// The joint lies 9 inside the shoulder width: at 94 to each side for boys and 78 otherwise.
// PaintSleeve draws around this point as its origin.
QPointF ShoulderOf(const Student& who, int side) { return {side * (Shoulders(who) - 9), -176}; }

void PaintNeck(QPainter& p, const Student& who) {
  // Same widths as in PaintNape, so the neck doesn't change when the student turns round.
  const double half = who.boy ? 26 : 20;
  const auto neck =
      Even({{0, -320}, {half, -318, true}, {half, -256}, {half + 5, -236}, {half + 26, -218, true}, {0, -186}});
  Fill(p, neck, who.skin);
  Inside(p, neck, [&] { Fill(p, Oval({4, -292}, 60, 50), SkinShade(who.skin)); });
  Rim(p, neck, SkinLine(who.skin), 2.2);
}

void PaintTorso(QPainter& p, const Student& who) {
  // Signs and bands come after the garment, since it would hide them. The last two numbers for
  // OpenFront are how much the hem flares and how far down the neck is open.
  switch (who.top) {
    case Top::Blazer: OpenFront(p, who, 100, 22, -80, true); return ChestSign(p, who);
    case Top::Cardigan: OpenFront(p, who, 92, 18, -104, false); return HemBand(p, who, 86, 80);
    case Top::Vest: {
      OpenFront(p, who, 66, 12, -124, false);
      HemBand(p, who, 78, 54);
      return ChestSign(p, who);
    }
    case Top::Hoodie: return PaintHoodie(p, who);
    case Top::Tracksuit: return PaintTracksuit(p, who);
  }
}

/// One piece from the shoulder to the wrist; it bends at the elbow. Over the shoulder its line runs out like a fold.
void PaintSleeve(QPainter& p, const Student& who, int side) {
  const auto color = SleeveColor(who);
  // Only widths are scaled, never lengths, so elbow and wrist stay where the joints are. A boy's
  // hoodie gets 1.12 * 1.08, about 1.21.
  const double wide = (who.boy ? 1.12 : 1) * (who.top == Top::Hoodie || who.top == Top::Cardigan ? 1.08 : 1),
               wrist = UpperArm + LowerArm - 14;
  // `outer` runs from the shoulder down and `inner` from the wrist back up, so put one after the
  // other they go once around the sleeve. Keep these directions when changing points.
  std::vector<Dot> outer{{-8, -28},        {8, -27},  {22, -15}, {27, 14},           {26.5, 84},
                         {23.5, UpperArm}, {25, 200}, {23, 244}, {19.5, wrist, true}},
      inner{{-18.5, wrist, true}, {-22, 244}, {-23.5, 200}, {-22, UpperArm}, {-24, 84}, {-25, 24}, {-22, -12}};
  for (auto* line : {&outer, &inner})
    for (auto& dot : *line) dot.x *= wide;
  auto around = outer;
  around.insert(around.end(), inner.begin(), inner.end());
  const auto shape = Sided(Shape(around), side);
  Fill(p, shape, Across({0, -30}, {0, wrist}, {{0, Bright(color, 0.07)}, {0.5, color}, {1, Shaded(color, 0.12)}}));
  Inside(p, shape, [&] {
    // Nothing is shaded over the shoulder, where the jacket begins.
    const auto body = shape.translated(0, 26);
    // `body` lies 26 lower than the sleeve, so both strips begin below the shoulder; what hangs
    // out past the wrist is cut off by Inside.
    Fill(p, body - shape.translated(-8 * wide, 0), Clear(Shaded(color, 0.9), 0.4));
    Fill(p, body - shape.translated(4, 0), Clear(Bright(color, 0.5), 0.3));
    if (who.top == Top::Tracksuit)
      Fill(p,
           Stroke({{side * 13.0, 38}, {side * 11.0, 84}, {side * 7.0, UpperArm}, {side * 7.0, wrist}}, 7, 0.02, 0.02),
           who.accent);
    Creases(p, color,
            {{{-side * 24.0, UpperArm - 16}, {-side * 6.0, UpperArm - 4}, {side * 6.0, UpperArm - 6}},
             {{-side * 24.0, UpperArm + 10}, {-side * 10.0, UpperArm + 8}, {side * 2.0, UpperArm + 14}},
             {{side * 24.0, 232}, {side * 8.0, 240}, {-side * 2.0, 236}}});
  });
  for (auto line : {outer, std::vector<Dot>(inner.rbegin(), inner.rend())}) {
    // Tells the two lines apart by their first point after `inner` is turned round: -8 against
    // -22, both scaled. At the largest scale the outer one is at -9.7, still above -10; a scale of
    // 1.25 or more would break this.
    const bool isOuter = line.front().x > -10;
    line.erase(line.begin());  // the jacket's line leads there
    // The inner line loses two points and starts at 84, below the armpit. The loop works on
    // copies, so the outline itself is untouched.
    if (!isOuter) line.erase(line.begin());
    Fill(p, Sided(Stroke(line, Seam, isOuter ? 0.16 : 0.06, 0), side), Outline(color));
  }
  const double half = 20 * wide;
  if (who.top == Top::Blazer) {
    // The shirt's cuff reaches to `wrist + 10` and the sleeve's end over it to `wrist + 2`, which
    // leaves 8 of white showing.
    Body(p, Rounded({-half + 3, wrist - 4, half * 2 - 6, 14}, 4), Shirt, 2.2);
    Body(p, Rounded({-half, wrist - 12, half * 2, 14}, 5), color, Seam);
    for (double y : {wrist - 24, wrist - 35}) Body(p, Circle({side * half * 0.45, y}, 3), palette::Gold, 1.4);
    return;
  }
  Ribbing(p, {-half - 1, wrist - 10, half * 2 + 2, 20}, color);
}

/// Fingers point down. At the right of the picture the thumb is on the left.
void PaintHand(QPainter& p, const Student& who, int side, Hand hand) {
  QPainterPath shape;
  std::vector<std::vector<Dot>> lines;
  const auto palm =
      Shape({{-9, -10, true}, {9, -10, true}, {13, 6}, {14, 20}, {10, 32}, {-9, 32}, {-13.5, 20}, {-12, 6}});
  switch (hand) {
    case Hand::Easy:
      // A relaxed hand is one outline with the fingers together, and the lines drawn later part
      // them. The thumb is a second shape joined to it.
      shape = Shape({{-9, -10, true},
                     {9, -10, true},
                     {14, 8},
                     {14, 24},
                     {12, 40},
                     {7, 53},
                     {0, 57},
                     {-7, 53},
                     {-11, 40},
                     {-13, 22},
                     {-12, 6}}) |
              Shape({{-9, 2}, {-18, 14}, {-20, 28}, {-15, 36}, {-10, 30}, {-8, 16}});
      lines = {{{5, 30}, {5, 42}, {3, 54}}, {{-3, 31}, {-3, 43}, {-3, 54}}, {{-11, 18}, {-9, 26}, {-11, 33}}};
      break;
    case Hand::Open:
      // Angles fall from 20 to -21 across the four fingers and so spread them; the last Finger is
      // the thumb. Flat uses the same palm with angles near 0.
      shape = palm | Finger({-9.5, 27}, 20, 23, 8.2) | Finger({-3.4, 29}, 6, 27, 8.4) | Finger({3.4, 29}, -7, 26, 8.2) |
              Finger({9.4, 26}, -21, 20, 7.6) | Finger({-9, 10}, 58, 24, 8.8);
      lines = {{{-8, 14}, {-3, 20}, {-2, 28}}};
      break;
    case Hand::Flat:
      shape = palm | Finger({-9, 27}, 3, 22, 8.4) | Finger({-3, 28}, 1, 26, 8.4) | Finger({3, 28}, -1, 25, 8.4) |
              Finger({9, 26}, -4, 19, 7.8) | Finger({-9, 9}, 34, 23, 8.8);
      lines = {{{-6, 32}, {-6.5, 42}, {-7, 50}}, {{0, 33}, {0, 44}, {0, 53}}, {{6, 32}, {7, 41}, {8, 48}}};
      break;
    case Hand::Point:
    case Hand::Peace:
    case Hand::Fist:
      shape =
          Shape({{-9, -10, true}, {9, -10, true}, {14, 4}, {16, 18}, {14, 32}, {4, 37}, {-9, 35}, {-15, 24}, {-13, 6}});
      // Three gestures share the closed fist. Pointing adds one finger at 4 degrees; for Peace it
      // leans to 14 and a second one leans to -11, which makes the V.
      if (hand != Hand::Fist) shape |= Finger({-8, 28}, hand == Hand::Peace ? 14 : 4, 32, 8.6);
      if (hand == Hand::Peace) shape |= Finger({0, 29}, -11, 34, 8.6);
      lines = {{{-14, 14}, {-4, 20}, {6, 18}},
               {{-6, 23}, {-6, 30}, {-5, 35}},
               {{1, 23}, {2, 30}, {2, 36}},
               {{8, 21}, {9, 28}, {9, 34}}};
      break;
  }
  constexpr double Large = 1.14;
  // The scale stays on the painter after the return, so callers have to save and restore it around
  // this call.
  p.scale(Large, Large);
  // Palm and fingers must be one outline before the edge is drawn, or lines would cross the hand
  // where they overlap.
  shape = Sided(shape.simplified(), side);
  Fill(p, shape, who.skin);
  Inside(p, shape, [&] { Fill(p, shape - shape.translated(-4, -3), Clear(SkinShade(who.skin), 0.75)); });
  Rim(p, shape, SkinLine(who.skin), 2.1);
  for (auto& line : lines) Fill(p, Sided(Stroke(line, 2, 0.3, 0.3), side), Clear(SkinLine(who.skin), 0.75));
}

void PaintSkirt(QPainter& p, const Student& who) {
  if (who.bottom == Bottom::Trousers) {
    // The cloth passes into the legs below without an edge.
    const double half = who.boy ? 79 : 75;
    // The colour fades to nothing at y = 50, over the top of the legs. For the same reason just
    // the two sides get an edge below, as a full one would draw a line across the hips.
    Fill(p, Even({{0, -70, true}, {half - 6, -70, true}, {half, 10, true}, {40, 52}, {0, 60}}),
         Across({0, -70}, {0, 50}, {{0, Shaded(who.lower, 0.2)}, {0.5, who.lower}, {1, Clear(who.lower, 0)}}));
    for (int side : {-1, 1}) Rim(p, Line({{side * (half - 6), -70}, {side * half, 12}}), Outline(who.lower), Seam);
    return Fill(p, Stroke({{0, -50}, {2, 4}, {0, 44}}, 3, 0.3, 0.4), Outline(who.lower));
  }
  // Pleats lie over each other from the middle outwards; each one ends a little lower than the next.
  constexpr int Pleats = 6;
  // Gives the x of fold `i` at the waist and at the hem. Folds widen outwards: fold 1 ends at
  // 20.7, fold 6 at 123 + 7.2 = 130.2. The `i * std::abs(i)` keeps the sign, so left and right
  // mirror each other.
  const auto at = [](double i) { return std::pair(i * 11.2, i * 20.5 + i * std::abs(i) * 0.2); };
  // The hem curves up towards the sides, from 304 in the middle to about 285 at x = 130.2.
  const auto hem = [](double x) { return 304 - x * x * 0.0011; };
  QPainterPath skirt({-at(Pleats).first, -60});
  skirt.cubicTo({-80, 20}, {-108, 140}, {-at(Pleats).second, hem(at(Pleats).second)});
  for (int i = -Pleats; i < Pleats; ++i) {
    const double from = at(i).second, to = at(i + 1).second;
    // The end of a pleat nearer the middle hangs 3 lower and the far end 2 higher, which makes a
    // step of 5 at a fold: at fold 1 from about 301.5 to 306.5. At x = 0 both neighbours give 307,
    // so the middle has no step.
    skirt.lineTo(from, hem(from) + (i < 0 ? -2 : 3));
    skirt.lineTo(to, hem(to) + (i < 0 ? 3 : -2));
  }
  skirt.cubicTo({108, 140}, {80, 20}, {at(Pleats).first, -60});
  skirt.closeSubpath();
  Fill(p, skirt,
       Across({0, -60}, {0, 306}, {{0, Shaded(who.lower, 0.12)}, {0.35, who.lower}, {1, Bright(who.lower, 0.06)}}));
  Inside(p, skirt, [&] {
    // A band near the hem in the school's colour.
    const auto band =
        Shape({{-170, 246, true}, {0, 272}, {170, 246, true}, {170, 256, true}, {0, 282}, {-170, 256, true}});
    // The band comes before the folds, so their shade falls on it too.
    Fill(p, band, Clear(Bright(Schools()[who.school - 1].accent, 0.35), 0.85));
    // The outermost folds, -6 and 6, are left out because they are the sides of the skirt. The
    // shade lies on the side of the fold away from the middle and widens from 2 at the waist to
    // 14; it runs past the hem to 316 and is cut there.
    for (int i = -Pleats + 1; i < Pleats; ++i) {
      const auto [top, low] = at(i);
      const int way = i < 0 ? -1 : 1;
      Fill(p, Shape({{top, -60, true}, {low, 316, true}, {low + way * 14.0, 316, true}, {top + way * 2.0, -60, true}}),
           Clear(Shaded(who.lower, 0.95), 0.42));
      Fill(p, Stroke({{top, -56}, {(top + low) / 2 - low * 0.04, 120}, {low, 312}}, 2.4, 0.15, 0.02),
           Clear(Outline(who.lower), 0.85));
    }
    Fill(p, skirt - skirt.translated(-15, 0), Clear(Shaded(who.lower, 0.9), 0.35));
    // The jacket's shadow.
    Soft(p, Even({{0, -70, true}, {110, -70, true}, {104, 24}, {0, 34}}), Clear(Shaded(who.lower, 1), 0.4), 6);
  });
  Rim(p, skirt, Outline(who.lower), Seam);
}

/// One piece from the hip to the ankle; it bends at the knee.
void PaintLeg(QPainter& p, const Student& who, int side) {
  const double end = Thigh + Shin;
  std::vector<Dot> outer, inner;
  const bool isBare = who.bottom == Bottom::Skirt;
  // With a skirt the leg has the colour of the socks all the way from hip to ankle.
  const auto color = isBare ? who.socks : who.lower;
  if (isBare) {
    // As in PaintSleeve, `outer` goes down and `inner` comes back up. Both begin at -20, above the
    // hip joint, so the top lies under skirt or trousers.
    outer = {{37, -20, true}, {38, 100}, {33, 230}, {25.5, Thigh - 10},  {25, Thigh + 12},
             {29.5, 396},     {27, 462}, {17, 560}, {14, end - 14, true}};
    inner = {{-14, end - 14, true}, {-15, 560}, {-21, 470}, {-26, 410},      {-24, Thigh + 14},
             {-25, Thigh - 14},     {-31, 230}, {-36, 100}, {-35, -20, true}};
  } else {
    const double wide = who.boy ? 1.08 : 1;
    outer = {{42, -20, true}, {42, 100}, {38, 230}, {34, Thigh}, {34, 470}, {34, end - 12, true}};
    inner = {{-31, end - 12, true}, {-31, 470}, {-31, Thigh}, {-35, 230}, {-40, 100}, {-40, -20, true}};
    for (auto* line : {&outer, &inner})
      for (auto& dot : *line) dot.x *= wide;
  }
  auto around = outer;
  around.insert(around.end(), inner.begin(), inner.end());
  const auto leg = Sided(Shape(around), side);
  Fill(p, leg, Across({0, 0}, {0, end}, {{0, Shaded(color, 0.1)}, {0.5, color}, {1, Bright(color, 0.04)}}));
  Inside(p, leg, [&] {
    Fill(p, leg - leg.translated(isBare ? -9 : -12, 0), Clear(Shaded(color, 0.9), 0.42));
    Fill(p, leg - leg.translated(5, 0), Clear(Bright(color, 0.5), 0.28));
    if (isBare) return;
    Creases(p, color,
            {{{-32, Thigh - 10}, {-10, Thigh + 2}, {8, Thigh - 2}},
             {{30, Thigh + 18}, {10, Thigh + 24}, {-4, Thigh + 18}},
             {{-30, end - 46}, {-10, end - 38}, {6, end - 42}}},
            5);
    if (who.top == Top::Tracksuit)
      Fill(p, Stroke({{side * 30.0, -20}, {side * 25.0, Thigh}, {side * 24.0, end}}, 8, 0.02, 0.02), who.accent);
  });
  // The two sides are drawn separately so that no line crosses the hip. `inner` ends at the top,
  // so on trousers its last part thins out there and passes into the piece from PaintSkirt.
  for (auto* line : {&outer, &inner})
    Fill(p, Sided(Stroke(*line, Seam, 0, !isBare && line == &inner ? 0.3 : 0), side), Outline(color));
  if (!isBare)
    Fill(p, Stroke({{side * 34.0, end - 12}, {0, end - 9}, {-side * 31.0, end - 12}}, Seam, 0, 0), Outline(color));
}

void PaintFoot(QPainter& p, const Student& who, int side) {
  const auto ankle = Rounded({-15, -46, 30, 40}, 8);
  Fill(p, ankle, who.socks);
  Rim(p, ankle, Outline(who.socks), Seam);
  constexpr double Large = 1.1;  // the sole stays on the ground
  // Scaling alone would push the sole down to 41.8. Moving up by 3.8 first keeps y = 38 in place
  // while the rest of the shoe grows upwards. The ankle is painted before this and keeps its size,
  // and the painter stays scaled for the caller.
  p.translate(0, 38 * (1 - Large));
  p.scale(Large, Large);
  // The toe points a little outwards.
  const auto shoe = Sided(Shape({{-18, -18, true},
                                 {0, -13},
                                 {18, -19, true},
                                 {22, -4},
                                 {31, 14},
                                 {35, 28},
                                 {29, 38, true},
                                 {-16, 38, true},
                                 {-24, 30},
                                 {-24, 12},
                                 {-20, -2}}),
                          side);
  const bool sneakers = who.top == Top::Tracksuit || who.top == Top::Hoodie;
  Body(p, shoe, who.shoes, Seam);
  Inside(p, shoe, [&] {
    Fill(p, shoe - shoe.translated(-7, -3), Clear(Shaded(who.shoes, 0.9), 0.4));
    // The sole is a plain bar wider than the shoe; Inside gives it the shoe's outline.
    Fill(p, Rounded({-44, 30, 88, 12}, 0), sneakers ? palette::White : Shaded(who.shoes, 0.8));
    if (sneakers) {
      for (double y : {-6.0, 3.0, 12.0}) Fill(p, Sided(Rounded({-9 + y * 0.3, y, 20, 4}, 2), side), palette::White);
    } else {
      Fill(p, Sided(Shape({{-24, 8, true}, {2, 2}, {28, 9, true}, {30, 17, true}, {3, 11}, {-25, 17, true}}), side),
           Shaded(who.shoes, 0.5));
      Fill(p, Sided(Stroke({{2, 20}, {14, 19}, {24, 24}}, 3.4, 0.4, 0.5), side), Clear(Bright(who.shoes, 0.8), 0.6));
    }
  });
  // Sole and stripes have run over the edge, so it is drawn again.
  Rim(p, shoe, Outline(who.shoes), Seam);
}

void PaintNape(QPainter& p, const Student& who) {
  const double half = who.boy ? 26 : 20;
  const auto neck = Even({{0, -320}, {half, -318, true}, {half, -252}, {half + 24, -218, true}, {0, -188}});
  Fill(p, neck, Mix(who.skin, SkinShade(who.skin), 0.35));
  Rim(p, neck, SkinLine(who.skin), 2.2);
}

/// The sign of the club is large enough to be read from the other end of the field.
void PaintBack(QPainter& p, const Student& who) {
  const bool isLong = who.top == Top::Blazer || who.top == Top::Cardigan || who.top == Top::Hoodie;
  // These hems differ a little from those in PaintTorso. The band below is placed from this value,
  // so the two stay together.
  const double hem = isLong ? 96 : 78;
  const auto shape = Jacket(who, hem, 17);
  Cloth(p, shape, who.cloth);
  Inside(p, shape, [&] {
    for (int side : {-1, 1})
      Fill(p, Stroke({{side * 68.0, -182}, {side * 56.0, -90}, {side * 60.0, 30}}, 4, 0.4, 0.5),
           Clear(Shaded(who.cloth, 0.8), 0.5));
    if (who.top == Top::Tracksuit)
      Fill(p,
           Shape({{-130, -168, true}, {0, -142}, {130, -168, true}, {130, -148, true}, {0, -122}, {-130, -148, true}}),
           who.accent);
    if (who.top == Top::Blazer) Fill(p, Stroke({{0, 20}, {1, 60}, {0, hem + 6}}, 3.4, 0.3, 0.02), Outline(who.cloth));
  });
  const auto& team = Teams()[who.team - 1];
  const auto sign = Glyph(team.glyph, {0, -74}, 104);
  // A blurred copy a little lower lifts the sign off the cloth.
  Soft(p, sign.translated(0, 3), Clear(Shaded(who.cloth, 0.9), 0.5), 5);
  constexpr double Pale = 0.7;
  // The sign has to stand out from the cloth. A tracksuit uses its own accent; cloth lighter than
  // 0.7 takes the team's colour, so a nearly white one of lightness 0.99 does, and darker cloth
  // takes the team's accent mixed with white.
  Fill(p, sign,
       who.top == Top::Tracksuit       ? who.accent
       : who.cloth.lightnessF() > Pale ? team.color
                                       : Mix(team.accent, palette::White, 0.5));
  Rim(p, shape, Outline(who.cloth), Seam);
  // A blazer has a plain hem, with the slit drawn above. The 83 is the narrower waist of 66 plus
  // the flare of 17, so the band is flush with the jacket.
  if (who.top != Top::Blazer) HemBand(p, who, 83, hem - 12);
  if (who.top == Top::Hoodie) {
    // The hood hangs down over the back and takes the place of the collar, hence the early return.
    const auto hood = Even({{0, -252}, {54, -242}, {74, -206}, {54, -152}, {0, -128}});
    Cloth(p, hood, Bright(who.cloth, 0.06));
    Fill(p, Stroke({{-28, -228}, {0, -206}, {28, -228}}, 4, 0.3, 0.3), Clear(Outline(who.cloth), 0.8));
    return;
  }
  const auto collar = Even({{0, -242, true}, {33, -240}, {48, -217, true}, {0, -206}});
  Body(p, collar, who.top == Top::Tracksuit ? Bright(who.cloth, 0.08) : Shirt, Seam);
}

void PaintHeel(QPainter& p, const Student& who) {
  // The same ankle as in PaintFoot. Seen from behind the shoe is even on both sides, so no side is
  // needed, and the painter's scale is left alone.
  const auto ankle = Rounded({-15, -46, 30, 40}, 8);
  Fill(p, ankle, who.socks);
  Rim(p, ankle, Outline(who.socks), Seam);
  const auto shoe = Even({{0, -22, true}, {19, -20, true}, {25, 4}, {26, 30, true}, {0, 32}});
  Body(p, shoe, who.shoes, Seam);
  Inside(p, shoe, [&] {
    Fill(p, Rounded({-40, 20, 80, 16}, 0), Shaded(who.shoes, 0.6));
    Fill(p, Rounded({-7, -18, 14, 22}, 5), who.accent);
  });
  Rim(p, shoe, Outline(who.shoes), Seam);
}

}  // namespace art
