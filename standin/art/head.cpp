/*
 * Paints a student's head in separate layers: hair behind, tail, face, eyes, brows, mouth, side
 * hair, front hair and extras, or the whole head seen from behind. Apart from the tail, the layers
 * share one coordinate system with x 0 on the midline, y growing downwards and the face from about
 * -112 to 101. Each function covers what was painted before it, so the caller's order decides what
 * lies in front. The outline of the fringe serves the front hair, its shadow on the face and the
 * spiky head from behind, so a change to it shows in all three.
 */
#include "standin/art/head.h"

#include <array>
#include <cmath>

#include "standin/art/brush.h"
#include "standin/art/palette.h"

namespace art {

using palette::Hex;

namespace {

QPainterPath FaceShape(const Student& who) {
  // A boy's jaw is broader and longer: the chin goes from y 101 to 105 and the dot at x 37 moves
  // out to 41. The dots give the right half, which Even completes.
  const double jaw = who.boy ? 4 : 0;
  return Even({{0, -112},
               {56, -100},
               {83, -58},
               {85, -12},
               {80, 27},
               {64 + jaw / 2, 59},
               {37 + jaw, 85 + jaw / 2},
               {14 + jaw, 98 + jaw},
               {0, 101 + jaw}});
}

// ---- Eyes

/// How an eye looks: the lid's height, the rise of its outer end, the size of the iris and where it turns.
struct Gaze {
  enum { Open, Line, Arc } form = Open;
  // These defaults are the calm, open eye, and a face names just what differs. `lid` multiplies
  // the height of the upper lid. `slant` is added to y, so a negative one lifts the outer end and
  // a positive one lets it sink. `x` and `y` shift the iris.
  double lid = 1, slant = 0, iris = 1, x = 0, y = 0;
};

Gaze GazeOf(Face face, Opened opened) {
  // A closed eye ignores all the measures below; the face decides between the arc and the plain
  // line alone.
  if (opened == Opened::Closed) return {.form = face == Face::Delighted ? Gaze::Arc : Gaze::Line};
  Gaze gaze;
  switch (face) {
    // Returns at once, since an arc has no lid to lower: half open and open look the same here.
    case Face::Delighted: return {.form = Gaze::Arc};
    case Face::Angry: gaze = {.lid = 0.82, .slant = -0.16, .iris = 0.96}; break;
    case Face::Sad: gaze = {.lid = 0.8, .slant = 0.16, .y = 1}; break;
    case Face::Surprised: gaze = {.lid = 1.1, .iris = 0.84}; break;
    case Face::Scared: gaze = {.lid = 1.08, .slant = 0.08, .iris = 0.74}; break;
    case Face::Shy: gaze = {.lid = 0.84, .slant = 0.06, .x = 5, .y = 2}; break;
    case Face::Confused: gaze = {.lid = 0.8, .slant = 0.04, .iris = 0.9, .x = -4, .y = -3}; break;
    default: break;
  }
  // Multiplies the lid of the face and doesn't replace it, so the expression survives a blink:
  // angry goes from 0.82 to about 0.43.
  if (opened == Opened::Half) gaze.lid *= 0.52;
  return gaze;
}

// Paints one eye and is thrown away at once. It holds references to the painter and the student,
// so it must not outlive them.
class Eye {
 public:
  // `side` is 1 for the eye at the right of the picture and -1 for the left; the code multiplies
  // by it, so no other value fits.
  Eye(QPainter& p, const Student& who, Gaze gaze, int side)
      : p(p), who(who), gaze(gaze), side(side), lash(Shaded(Outline(who.hair), 0.4)), height(who.boy ? 0.84 : 1) {}

  void Paint() {
    switch (gaze.form) {
      case Gaze::Open: return PaintOpen();
      case Gaze::Line: return PaintLid({{-22, 6}, {-8, 15}, {8, 15}, {26, 3}});
      case Gaze::Arc: return PaintLid({{-22, 12}, {-10, -3}, {8, -4}, {25, 10}});
    }
  }

 private:
  /// Shapes are drawn for the eye at the right of the picture; the other one is their mirror image.
  QPainterPath Placed(const QPainterPath& shape) const {
    // Mirroring comes before the move, while the shape still lies around x 0. The inner corner at
    // -20 thus lands at 22 on the right and at -22 on the left, facing the nose both times.
    return (side > 0 ? shape : Mirrored(shape)).translated(side * 42, 0);
  }
  /// The upper lid sinks towards the lower one, and turns about the inner corner.
  std::vector<Dot> Lidded(std::vector<Dot> dots) const {
    for (auto& [x, y, sharp] : dots) {
      // The list is a copy, so changing the dots through the references leaves the caller's shape
      // alone. The height is applied first, so the tests against 8 see the flattened eye.
      y *= height;
      // Dots above y 8 are drawn towards it, those below keep their height: with a lid of 0.52 the
      // dot at -24 comes to -8.64. The slant grows from nothing at x -20, the inner corner: at x
      // 22 an angry -0.16 lifts a dot by 6.72. Below y 8 it counts for 0.3, so the lower lid tilts
      // less.
      y = (y < 8 ? 8 + (y - 8) * gaze.lid : y) + (x + 20) * gaze.slant * (y < 8 ? 1 : 0.3);
    }
    return dots;
  }

  void PaintLid(const std::vector<Dot>& line) {
    Fill(p, Placed(Stroke(line, 6.4, 0.25, 0.3)), lash);
    if (who.boy) return;
    // The last dot has to be the outer end, since the extra lash starts there. For a line ending
    // at (26, 3) it runs from (21, 4) to (32, 0). Boys get none.
    const auto end = line.back();
    Fill(p, Placed(Stroke({{end.x - 5, end.y + 1}, {end.x + 6, end.y - 3}}, 3.4, 0.1, 0.9)), lash);
  }

  void PaintOpen() {
    const auto opening = Placed(
        Shape(Lidded({{-20, 8, true}, {-17, -12}, {-4, -24}, {11, -23}, {22, -7, true}, {20, 12}, {8, 25}, {-9, 24}})));
    // gaze.x is not multiplied by the side, so both eyes look the same way in the picture. The lid
    // doesn't move the centre either: a sinking lid covers the iris and leaves it in place.
    const QPointF center(side * 42.5 + gaze.x, 1 + gaze.y);
    Fill(p, opening, Hex(0xfefdff));
    // The iris is taller than a lowered lid leaves room for; clipping to the opening cuts it and
    // the shadow off at the lids.
    Inside(p, opening, [&] {
      PaintIris(center);
      // The lid's shadow on the eye.
      Fill(p, Placed(Shape(Lidded({{-26, -34, true}, {28, -34, true}, {28, -5}, {9, -14}, {-8, -13}, {-24, 4}}))),
           Clear(Hex(0x6a4a7a), 0.26));
    });
    // The glints are painted after the clipped part so that the lid's shadow doesn't dim them.
    // They sit at the same offset in both eyes, not mirrored, as if lit from one place. The larger
    // one flattens with the lid, to 0.62 when a calm eye is half open, and never grows beyond full
    // height for a wide one.
    Fill(p, Oval(center + QPointF(-6, -9 * height), 5.2 * gaze.iris, 6.4 * gaze.iris * std::min(1.0, gaze.lid + 0.1)),
         palette::White);
    Fill(p, Oval(center + QPointF(6.5, 10 * height), 2.7, 3.1), Clear(palette::White, 0.95));
    PaintLashes();
  }

  void PaintIris(QPointF center) {
    const double rx = 17.5 * gaze.iris, ry = 25 * gaze.iris * height;
    const auto iris = Oval(center, rx, ry);
    // The colour runs from dark at the top to bright at the bottom.
    Fill(
        p, iris,
        Across(
            {0, center.y() - ry}, {0, center.y() + ry},
            {{0, Shaded(who.eyes, 0.9)}, {0.4, Shaded(who.eyes, 0.35)}, {0.65, who.eyes}, {1, Bright(who.eyes, 0.5)}}));
    Rim(p, iris, Shaded(Outline(who.eyes), 0.3), 2.2);
    Fill(p, Oval(center + QPointF(0, -2), rx * 0.4, ry * 0.42), Shaded(Outline(who.eyes), 0.5));
    // This oval is centred just below the lower edge of the iris, so the clip leaves its upper
    // part as a bright crescent.
    Inside(p, iris, [&] {
      Fill(p, Oval(center + QPointF(0, ry * 1.02), rx * 0.78, ry * 0.55), Clear(Bright(who.eyes, 0.7), 0.65));
    });
  }

  void PaintLashes() {
    // The x of the lash's outermost point, which sticks out farther for girls.
    const double flick = who.boy ? 26 : 32;
    // The outline goes outwards along the upper edge of the lashes and back along the lower one.
    // Like the opening it passes through Lidded, so the lashes stay on the lid when it sinks or
    // tilts.
    Fill(p,
         Placed(Shape(Lidded({{-23, 8, true},
                              {-20, -13},
                              {-5, -28.5},
                              {12, -27.5},
                              {23, -14},
                              {flick, -12, true},
                              {26, -2},
                              {21.5, 1, true},
                              {18, -10},
                              {10, -20.5},
                              {-4, -21.5},
                              {-15, -11}}))),
         lash);
    // The lower lashes skip Lidded, since the lower lid stays where it is; they need the height
    // factor all the same to follow a boy's flatter eye.
    Fill(p, Placed(Stroke({{-10, 25 * height + 1}, {4, 26.5 * height + 1}, {15, 20.5 * height + 1}}, 2.2, 0.5, 0.5)),
         Clear(lash, 0.65));
    // The crease above the eye passes through Lidded and comes down with the lid.
    Fill(p, Placed(Stroke(Lidded({{-14, -31.5}, {0, -37}, {16, -34}}), 2.2, 0.5, 0.5)), Clear(SkinLine(who.skin), 0.7));
  }

  QPainter& p;
  const Student& who;
  const Gaze gaze;
  const int side;
  const QColor lash;
  const double height;
};

// ---- Mouths

/// A closed mouth is a line; an open one is given by its width, height, and how much its corners rise.
struct Mouth {
  // `width` is measured from the middle to a corner, so the mouth is twice as broad. A negative
  // `smile` lets the corners drop, and 0 also makes them round when the mouth is open.
  double width, height, smile;
};

Mouth MouthOf(Face face) {
  switch (face) {
    case Face::Delighted: return {19, 21, 6};
    case Face::Angry: return {12, 11, -4};
    case Face::Sad: return {10, 10, -4};
    case Face::Surprised: return {8, 17, 0};
    case Face::Scared: return {15, 11, -2};
    case Face::Shy: return {9, 9, 2};
    case Face::Confused: return {10, 9, -1};
    case Face::Custom: return {15, 16, 6};
    default: return {13, 15, 4};
  }
}

// ---- Hair

/// The edge of the fringe from left to right: valleys and tips in turn.
const std::vector<QPointF>& Teeth(Fringe fringe) {
  // Every table starts at the left edge, ends at the right edge and has an odd number of points:
  // odd indexes are tips, even ones between the ends are valleys. PaintFrontHair picks the valleys
  // by index, so a new point must come with a partner. The tables are static, which keeps the
  // returned reference valid.
  static const std::vector<QPointF> parted{{-117, 10}, {-110, 34}, {-92, -30}, {-82, 2},  {-64, -58}, {-58, -20},
                                           {-34, -66}, {-30, -36}, {-6, -104}, {34, -24}, {40, -58},  {68, -8},
                                           {74, -40},  {94, 12},   {98, -22},  {110, 34}, {117, 10}};
  static const std::vector<QPointF> straight{{-117, 12}, {-104, 20}, {-90, -34}, {-74, -22}, {-62, -50}, {-44, -26},
                                             {-28, -54}, {-10, -27}, {4, -55},   {24, -27},  {38, -53},  {56, -24},
                                             {70, -46},  {86, -18},  {94, -34},  {106, 20},  {117, 12}};
  static const std::vector<QPointF> swept{{-117, 4},  {-110, 30}, {-94, -34}, {-86, -8}, {-66, -62}, {-58, -30},
                                          {-50, -84}, {-10, -22}, {-4, -52},  {30, -16}, {32, -54},  {66, -6},
                                          {70, -40},  {94, 14},   {98, -20},  {110, 32}, {117, 4}};
  static const std::vector<QPointF> curtain{{-117, 8},  {-104, 30}, {-86, -22}, {-74, 4},  {-56, -50},
                                            {-44, -30}, {0, -92},   {44, -30},  {56, -50}, {74, 4},
                                            {86, -22},  {104, 30},  {117, 8}};
  static const std::vector<QPointF> tousled{{-117, 8},  {-111, 32}, {-95, -30}, {-84, 0},   {-68, -52},
                                            {-54, -16}, {-44, -46}, {-28, -22}, {-14, -76}, {16, -12},
                                            {20, -44},  {40, -22},  {44, -58},  {74, -8},   {78, -36},
                                            {94, 8},    {98, -24},  {110, 32},  {117, 8}};
  static const std::vector<QPointF> cropped{{-114, -24}, {-104, -6}, {-92, -56}, {-80, -40}, {-58, -76},
                                            {-40, -52},  {-18, -82}, {8, -52},   {26, -82},  {50, -50},
                                            {64, -74},   {84, -40},  {94, -56},  {104, -6},  {114, -24}};
  static const std::vector<QPointF> spiky{{-117, -10}, {-111, 16}, {-95, -48}, {-88, -16}, {-72, -66}, {-60, -30},
                                          {-50, -78},  {-22, -18}, {-16, -56}, {14, -20},  {14, -74},  {48, -22},
                                          {50, -60},   {80, -14},  {84, -46},  {108, 14},  {117, -10}};
  switch (fringe) {
    case Fringe::Parted: return parted;
    case Fringe::Straight: return straight;
    case Fringe::Swept: return swept;
    case Fringe::Curtain: return curtain;
    case Fringe::Tousled: return tousled;
    case Fringe::Short: return cropped;
    case Fringe::Spiky: return spiky;
  }
  // Reached when the value is none of those named above.
  return parted;
}

/// Where the hair is parted: from there it falls to both sides.
double Parting(Fringe fringe) {
  switch (fringe) {
    case Fringe::Parted: return -6;
    case Fringe::Swept: return -60;
    case Fringe::Tousled: return -14;
    case Fringe::Short: return -40;
    case Fringe::Spiky: return -50;
    // Straight and curtain fringes part in the middle.
    default: return 0;
  }
}

/// Each lock is a crescent that bends away from the parting.
QPainterPath FringeShape(Fringe fringe) {
  // The path follows the teeth from left to right and then returns over the crown to its start,
  // which closes it.
  const auto& teeth = Teeth(fringe);
  const double parting = Parting(fringe), bend = fringe == Fringe::Straight ? 0.05 : 0.15;
  QPainterPath path(teeth.front());
  for (std::size_t i = 1; i < teeth.size(); ++i) {
    const auto from = teeth[i - 1], to = teeth[i];
    // The lower end of an edge is its tip, whichever way the edge runs. Both edges of a lock thus
    // ask about the same point and bend to the same side.
    const auto tip = from.y() < to.y() ? to : from;
    const double way = tip.x() < parting ? -1 : 1, length = std::hypot(to.x() - from.x(), to.y() - from.y());
    // The control point leaves the middle of the edge towards the parting and downwards, in
    // proportion to the edge's length. For the parted edge from (-6, -104) to (34, -24), about
    // 89.4 long, the middle (14, -64) moves to about (0.6, -53.3).
    path.quadTo((from + to) / 2 + QPointF(-way * bend, bend * 0.8) * length, to);
  }
  const auto right = teeth.back(), left = teeth.front();
  if (fringe == Fringe::Spiky) {
    // The spikes go back from right to left, because the teeth ended at the right. The sum of two
    // points times 0.5 would be their middle; 0.53 pushes the control point 6 percent farther from
    // the head's centre, so each edge swells outwards.
    for (auto [x, y] : {std::pair{124, -40},
                        {106, -62},
                        {122, -92},
                        {92, -100},
                        {92, -136},
                        {54, -124},
                        {34, -156},
                        {4, -134},
                        {-34, -158},
                        {-48, -130},
                        {-88, -134},
                        {-90, -100},
                        {-122, -88},
                        {-108, -58},
                        {-124, -36}})
      path.quadTo((path.currentPosition() + QPointF(x, y)) * 0.53, QPointF(x, y));
    path.quadTo({-112, -40}, left);
    return path;
  }
  // Two curves meet at the top of the crown, (0, -142). They start and end at the outer teeth, so
  // a table with other ends still gives a closed outline.
  path.cubicTo({right.x() + 9, right.y() - 70}, {92, -140}, {0, -142});
  path.cubicTo({-92, -140}, {left.x() - 9, left.y() - 70}, left);
  return path;
}

/// A lock of hair with the light on its upper half.
void Lock(QPainter& p, const QPainterPath& shape, const Student& who, double line = 2.6) {
  // The colour is spread over the lock's own box: it stays plain for the upper 55 percent and
  // reaches the tip colour at the lower end, however long the lock is.
  const auto box = shape.boundingRect();
  Fill(p, shape, Across(box.topLeft(), box.bottomLeft(), {{0, who.hair}, {0.55, who.hair}, {1, who.tip}}));
  Rim(p, shape, Outline(who.hair), line);
}

// Strands are not clipped here. Where lines might leave the lock, the caller has to wrap the call
// in Inside, as PaintTail does for the long tail.
void Strands(QPainter& p, const Student& who, const std::vector<std::vector<Dot>>& lines, double width = 3) {
  for (auto& line : lines) Fill(p, Stroke(line, width, 0.3, 0.7), Clear(Shaded(who.hair, 0.55), 0.8));
}

/// The light around the crown lies on single strands.
void Shine(QPainter& p, const Student& who) {
  for (int i = -11; i <= 11; ++i) {
    // t runs from -1 to 1. The strokes lie on an arc from y -96 in the middle to -50 at x 92 on
    // either side and get shorter outwards, by up to half.
    const double t = i / 11.0, x = t * 92, y = -96 + t * t * 46,
                 reach = (9 + 13 * Chance(7, i + 20)) * (1 - t * t * 0.5);
    // Leaves a gap between about x 25 and 50, so that the band of light looks broken.
    if (i == 4 || i == 5) continue;
    Fill(p, Stroke({{x * 0.97, y - reach}, {x, y}, {x * 1.03, y + reach}}, 8.5, 0.45, 0.45),
         Clear(Mix(Bright(who.tip, 0.45), palette::White, 0.25), 0.6));
  }
}

/// The right half of the hair behind the head, from the crown to its ends.
std::vector<Dot> BackHairOf(BackHair back) {
  // Each list starts and ends at x 0, where the mirrored half has to meet it. Buns and braids have
  // no case of their own: they get the short default, and PaintTail adds the rest.
  switch (back) {
    case BackHair::Short:
      return {{0, -128}, {80, -114}, {106, -60}, {101, 0}, {86, 40}, {64, 78, true}, {44, 66}, {0, 72}};
    case BackHair::Bob:
      return {{0, -130},        {80, -116}, {113, -60},      {120, 10}, {122, 76},
              {106, 126, true}, {92, 112},  {70, 130, true}, {50, 114}, {0, 118}};
    case BackHair::Long:
      return {{0, -130},  {80, -116},      {113, -60}, {120, 20},       {126, 130}, {132, 260}, {126, 372, true},
              {108, 346}, {92, 392, true}, {66, 356},  {40, 398, true}, {20, 366},  {0, 390}};
    case BackHair::Wavy:
      return {{0, -130},  {80, -116},       {113, -60}, {118, 10},       {138, 70}, {124, 130}, {144, 196},
              {126, 250}, {112, 292, true}, {92, 262},  {64, 304, true}, {40, 270}, {0, 292}};
    default: return {{0, -130}, {80, -116}, {112, -60}, {114, 0}, {98, 60}, {80, 92, true}, {40, 84}, {0, 88}};
  }
}

}  // namespace

// The outlines of face and ears take their colour from here. It is mixed with the student's own
// skin, so they suit light and dark skin alike.
QColor SkinLine(QColor skin) { return Mix(Hex(0xa2544a), Shaded(skin, 0.9), 0.25); }
QColor SkinShade(QColor skin) { return Mix(skin, Hex(0xd9776c), 0.3); }

// The shape is filled right across the middle, so it has to be painted before the face or it would
// hide it. Its colours are darkened to set it back behind the front hair.
void PaintBackHair(QPainter& p, const Student& who) {
  const auto shape = Even(BackHairOf(who.back));
  const auto box = shape.boundingRect();
  Fill(p, shape,
       Across({0, box.top()}, {0, box.bottom()},
              {{0, Shaded(who.hair, 0.5)}, {0.5, Shaded(who.hair, 0.55)}, {1, Shaded(who.tip, 0.3)}}));
  Inside(p, shape, [&] {
    for (int i = -4; i <= 4; ++i) {
      const double x = i * 26;
      // The strands spread as they fall, from 0.8 to 1.1 of their x, and end 20 units above the
      // lowest point, wherever that lies for this style. The clip removes what leaves the hair.
      Fill(p, Stroke({{x * 0.8, 0}, {x * 1.05, box.bottom() * 0.5}, {x * 1.1, box.bottom() - 20}}, 5, 0.4, 0.7),
           Clear(Shaded(who.hair, 0.95), 0.35));
    }
  });
  Rim(p, shape, Outline(who.hair), 2.8);
}

void PaintHeadFromBehind(QPainter& p, const Student& who) {
  const auto ear = Shape({{80, -10}, {97, -16}, {100, 6}, {90, 28}, {78, 26}});
  // The ears come first, so that the hair painted below covers their inner edges.
  for (auto& one : {ear, Mirrored(ear)}) {
    Fill(p, one, Mix(who.skin, SkinShade(who.skin), 0.6));
    Rim(p, one, SkinLine(who.skin), 2.2);
  }
  auto crown = Even({{0, -143}, {64, -134}, {110, -86}, {119, -30}, {106, 20}, {70, 50}, {0, 56}});
  // The spikes stand out beyond the crown and would be missed from behind. Other fringes add
  // nothing.
  if (who.fringe == Fringe::Spiky) crown |= FringeShape(who.fringe);
  // Crown and hanging hair become one outline, so the rim and the colour run around both without a
  // seam.
  const auto shape = (crown | Even(BackHairOf(who.back))).simplified();
  const auto box = shape.boundingRect();
  Fill(p, shape,
       Across({0, box.top()}, {0, box.bottom()}, {{0, Bright(who.hair, 0.06)}, {0.5, who.hair}, {1, who.tip}}));
  Inside(p, shape, [&] {
    Fill(p, Stroke({{104, -110}, {122, -20}, {112, box.bottom()}}, 46, 0.3, 0.1), Clear(Shaded(who.hair, 0.5), 0.4));
    for (int i = -5; i <= 5; ++i) {
      // The ends are staggered at 14, 22 and 30 units above the lowest point. abs is needed
      // because i % 3 is negative for the strands on the left.
      const double x = i * 22.0, end = box.bottom() - 14 - 8 * std::abs(i % 3);
      Fill(p, Stroke({{x * 0.16, -118}, {x * 0.86, -50}, {x * 1.05, (end - 40) / 2}, {x * 0.98, end}}, 4, 0.5, 0.5),
           Clear(Shaded(who.hair, 0.6), 0.5));
    }
    Shine(p, who);
  });
  Rim(p, shape, Outline(who.hair), 2.8);
  // Just these three reach around the head; a clip, glasses, flower or star is left out in this
  // view.
  if (who.extra == Extra::Headphones || who.extra == Extra::Hairband || who.extra == Extra::Ribbon) PaintExtra(p, who);
}

// The origin is the place where the hair is tied, not the middle of the head, so the painter must
// be moved there first. Any style other than bun and braid gets the loose tail, even short hair;
// whether there is a tail at all has to be decided before the call.
void PaintTail(QPainter& p, const Student& who) {
  if (who.back == BackHair::Bun) {
    const auto bun = Shape({{-46, -20}, {-20, -50}, {24, -48}, {48, -16}, {42, 24}, {8, 42}, {-34, 28}});
    Lock(p, bun, who);
    Strands(p, who,
            {{{-30, 16}, {-10, -10}, {20, -22}}, {{-18, 28}, {8, 8}, {34, -4}}, {{-34, -6}, {-14, -28}, {10, -36}}});
    return;
  }
  if (who.back == BackHair::Braid) {
    // Runs from the lowest plait to the highest so that each covers the top of the one beneath.
    // They are 34 apart but 50 high, which gives an overlap of 16, and their half width shrinks
    // from 25 to 16 downwards.
    for (int i = 6; i >= 0; --i) {
      const double y = 24 + i * 34, half = 25 - i * 1.5;
      Lock(p,
           Shape({{-half, y - 12},
                  {0, y - 24},
                  {half, y - 12},
                  {half * 0.85, y + 14},
                  {0, y + 26, true},
                  {-half * 0.85, y + 14}}),
           who);
      Strands(p, who, {{{-half * 0.6, y - 10}, {-4, y + 4}, {0, y + 18}}}, 2.6);
    }
    // The loose end comes before the band, which hides the joint between it and the last plait.
    Lock(p, Shape({{-13, 254, true}, {13, 254, true}, {16, 280}, {2, 308, true}, {-14, 280}}), who);
    Body(p, Rounded({-16, 246, 32, 14}, 6), who.accent, 2.4);
    return;
  }
  const auto tail = Shape({{-16, -8},
                           {16, -8},
                           {40, 40},
                           {46, 130},
                           {34, 214},
                           {14, 268, true},
                           {8, 240},
                           {-12, 290, true},
                           {-18, 246},
                           {-34, 262, true},
                           {-42, 180},
                           {-44, 90},
                           {-34, 30}});
  Lock(p, tail, who);
  // The strands and the soft light reach the edges of the tail, so they are clipped to it.
  Inside(p, tail, [&] {
    Strands(p, who,
            {{{-8, 10}, {-22, 100}, {-20, 230}}, {{6, 10}, {8, 120}, {-4, 250}}, {{14, 14}, {28, 100}, {20, 220}}}, 4);
    Soft(p, Stroke({{-30, 84}, {0, 70}, {34, 82}}, 22, 0.4, 0.4), Clear(Bright(who.hair, 0.6), 0.55), 4);
  });
  // Painted last to cover the upper end of the tail.
  Body(p, Rounded({-19, -14, 38, 19}, 8), who.accent, 2.6);
}

void PaintFace(QPainter& p, const Student& who) {
  const auto ear = Shape({{80, -10}, {97, -16}, {100, 6}, {90, 28}, {78, 26}});
  // The ears reach inwards to x 78 while the face is up to 85 wide, so the face has to be filled
  // after them to hide their roots.
  for (auto& one : {ear, Mirrored(ear)}) {
    Fill(p, one, Mix(who.skin, SkinShade(who.skin), 0.6));
    Rim(p, one, SkinLine(who.skin), 2.2);
  }
  const auto face = FaceShape(who);
  Fill(p, face, who.skin);
  Inside(p, face, [&] {
    // Taking the face, moved 9 to the left and 5 up, away from itself leaves a crescent along the
    // right and lower edge, which becomes the shadow.
    Soft(p, face - face.translated(-9, -5), Clear(SkinShade(who.skin), 0.6), 5);
    // The shadow of the fringe is the fringe itself, 10 units lower. PaintFrontHair later covers
    // most of it and leaves a strip below the tips. The clip keeps it off the ears.
    Fill(p, FringeShape(who.fringe).translated(0, 10), Clear(SkinShade(who.skin), 0.75));
    for (int side : {-1, 1}) Glow(p, {side * 58.0, 37}, 30, Clear(Hex(0xff6f78), who.boy ? 0.3 : 0.5));
  });
  Rim(p, face, SkinLine(who.skin), 2.4);
  Fill(p, Stroke({{0, 36}, {2.5, 41}, {-1, 43}}, 2.2, 0.4, 0.4), Clear(SkinLine(who.skin), 0.8));
}

void PaintEyes(QPainter& p, const Student& who, Face face, Opened opened) {
  auto left = GazeOf(face, opened), right = left;
  // The eye at the right of the picture stays an arc however far the other one is opened.
  if (face == Face::Custom) right = {.form = Gaze::Arc};  // a wink
  constexpr double Large = 1.09;
  // Scaling by 1.09 would also push the eyes apart, from 42 to 45.78. The shift of 42 * (1 -
  // 1.09), or -3.78, takes that back, so the eyes grow in place.
  for (int side : {-1, 1})
    At(p, {side * 42 * (1 - Large), 2}, 0, Large, [&] { Eye(p, who, side < 0 ? left : right, side).Paint(); });
}

void PaintBrows(QPainter& p, const Student& who, Face face) {
  // Height of the inner end, the middle and the outer end.
  std::array<double, 3> rise{-47, -54, -47};
  // A smaller number is higher up. Angry brows thus drop at the nose, from -47 to -38, and sad or
  // scared ones rise there to -57 while their outer ends sink.
  switch (face) {
    case Face::Angry: rise = {-38, -48, -54}; break;
    case Face::Sad:
    case Face::Scared: rise = {-57, -54, -43}; break;
    case Face::Shy:
    case Face::Confused: rise = {-54, -55, -45}; break;
    case Face::Surprised:
    case Face::Delighted: rise = {-55, -63, -55}; break;
    default: break;
  }
  for (int side : {-1, 1}) {
    // One raised brow makes the doubt: just the right one goes up by 7.
    const double lift = face == Face::Confused && side > 0 ? -7 : 0;
    // Drawn for the right side from the inner end outwards and mirrored for the left.
    const auto brow =
        Stroke({{21, rise[0] + lift}, {40, rise[1] + lift}, {62, rise[2] + lift}}, who.boy ? 6.2 : 4.6, 0.5, 0.7);
    Fill(p, side > 0 ? brow : Mirrored(brow), Shaded(who.hair, 0.5));
  }
}

void PaintMouth(QPainter& p, const Student& who, Face face, Opened opened) {
  const auto line = Mix(Hex(0x9a3f48), SkinLine(who.skin), 0.3);
  const auto mouth = MouthOf(face);
  const double y = 65;
  // The height plays no part in a closed mouth. A confused one is a fixed wavy line and ignores
  // its width too.
  if (opened == Opened::Closed) {
    if (face == Face::Confused)
      return Fill(p, Stroke({{-12, y + 1}, {-4, y - 2}, {4, y + 2}, {12, y - 2}}, 3, 0.3, 0.3), line);
    // Corners rise by 0.9 of the smile: a delighted mouth has them 5.4 above the middle, an angry
    // one 3.6 below.
    const double bend = mouth.smile * 0.9;
    return Fill(
        p,
        Stroke({{-mouth.width, y - bend}, {-mouth.width * 0.45, y}, {mouth.width * 0.45, y}, {mouth.width, y - bend}},
               3.1, 0.3, 0.3),
        line);
  }
  // Half open means half the height but 0.86 of the width, so a delighted mouth goes from 19 by 21
  // to about 16.3 by 10.5.
  const double height = mouth.height * (opened == Opened::Half ? 0.5 : 1),
               width = mouth.width * (opened == Opened::Half ? 0.86 : 1);
  // Serves as the mark for sharp dots: without a smile, as in surprise, both corners are rounded
  // and the mouth becomes an oval.
  const bool corners = mouth.smile != 0;
  // A negative smile also lifts the middle of the upper lip: for anger it goes from y 62 to 58
  // while the corners sink to 67.4. A positive one moves the corners alone.
  const auto shape = Shape({{-width, y - mouth.smile * 0.6, corners},
                            {0, y - 3 + std::min(0.0, mouth.smile)},
                            {width, y - mouth.smile * 0.6, corners},
                            {width * 0.6, y + height * 0.75},
                            {0, y + height},
                            {-width * 0.6, y + height * 0.75}});
  Fill(p, shape, Hex(0xb5485a));
  Inside(p, shape, [&] {
    // The tongue is centred below the mouth's lower edge, so the clip leaves just its top. Teeth
    // need a rising smile and a fully open mouth.
    Fill(p, Oval({0, y + height * 1.05}, width * 0.8, height * 0.5), Hex(0xff9a9a));
    if (mouth.smile > 0 && opened == Opened::Open) Fill(p, Oval({0, y - 6}, width * 0.85, 7.5), palette::White);
  });
  Rim(p, shape, line, 2.4);
}

void PaintSideHair(QPainter& p, const Student& who, int side) {
  QPainterPath lock;
  // The order of the tests matters: a short fringe wins over everything, then boys, then the
  // straight fringe. Long hair lengthens the side lock for girls with one of the remaining
  // fringes.
  if (who.fringe == Fringe::Short)
    lock = Shape({{94, -64, true}, {113, -34}, {108, -6}, {96, 14, true}, {90, -8}, {84, -30}});
  else if (who.boy) lock = Shape({{94, -64, true}, {115, -30}, {112, 8}, {98, 40, true}, {92, 8}, {84, -30}});
  else if (who.fringe == Fringe::Straight)
    lock = Shape({{92, -70, true}, {118, -30}, {118, 40}, {112, 92, true}, {94, 96, true}, {90, 40}, {82, -30}});
  else if (who.fringe == Fringe::Curtain || who.back == BackHair::Long)
    lock = Shape({{92, -70, true}, {118, -30}, {120, 50}, {106, 138, true}, {98, 60}, {84, 0}, {80, -40}});
  else lock = Shape({{92, -70, true}, {117, -30}, {116, 30}, {98, 86, true}, {96, 40}, {84, 0}, {80, -40}});
  // Cut to the lock by intersection while both still lie on the right, so lock and strand can be
  // mirrored separately and still fit.
  const auto strand = Stroke({{104, -40}, {107, 10}, {101, 52}}, 3, 0.3, 0.7) & lock;
  Lock(p, side > 0 ? lock : Mirrored(lock), who);
  Fill(p, side > 0 ? strand : Mirrored(strand), Clear(Shaded(who.hair, 0.55), 0.6));
}

void PaintFrontHair(QPainter& p, const Student& who) {
  // The tuft starts at y -138, below the top of the crown, and is painted first so that the fringe
  // hides its root.
  if (who.fringe == Fringe::Tousled || who.fringe == Fringe::Swept)
    Lock(p, Shape({{-8, -138, true}, {2, -164}, {26, -178}, {44, -168, true}, {24, -164}, {12, -150}, {8, -138, true}}),
         who, 2.4);
  const auto fringe = FringeShape(who.fringe);
  const auto box = fringe.boundingRect();
  Fill(p, fringe,
       Across({0, box.top()}, {0, box.bottom()}, {{0, Bright(who.hair, 0.08)}, {0.55, who.hair}, {1, who.tip}}));
  Inside(p, fringe, [&] {
    Fill(p, Stroke({{96, -110}, {112, -60}, {110, 0}}, 40, 0.4, 0.5), Clear(Shaded(who.hair, 0.5), 0.35));
    const auto& teeth = Teeth(who.fringe);
    // Walks the inner valleys by even index and skips both ends: with 17 points i goes from 2 to
    // 14. From each valley a dark line runs up towards the middle of the crown and parts the
    // locks.
    for (std::size_t i = 2; i + 1 < teeth.size(); i += 2) {
      const auto valley = teeth[i];
      Fill(p,
           Stroke(
               {{valley.x(), valley.y() + 3}, {valley.x() * 0.9, valley.y() - 22}, {valley.x() * 0.6, valley.y() - 50}},
               5, 0.02, 1),
           Shaded(who.hair, 0.55));
    }
    for (int i = -4; i <= 4; ++i) {
      const double x = i * 24;
      Fill(p, Stroke({{x * 0.35, -128}, {x * 0.8, -92}, {x * 1.02, -50}}, 2, 0.6, 0.6),
           Clear(Shaded(who.hair, 0.5), 0.45));
    }
    Shine(p, who);
  });
  // The rim follows the clipped details so that its line stays whole.
  Rim(p, fringe, Outline(who.hair), 2.8);
}

void PaintExtra(QPainter& p, const Student& who) {
  const auto accent = who.accent;
  switch (who.extra) {
    case Extra::None: return;
    case Extra::Clip:
      // Two bars on one spot, tilted by -24 and -8 degrees. The tilt also sets their height, -21.8
      // and -10.6, which keeps them apart.
      for (double turn : {-24.0, -8.0})
        At(p, {78, -58}, turn, 1, [&] { Body(p, Rounded({-17, -5 + turn * 0.7, 34, 9}, 4), accent, 2.2); });
      return;
    case Extra::Ribbon:
      for (int side : {-1, 1}) {
        const auto loop =
            Shape({{74, -108, true}, {94, -138}, {128, -142, true}, {122, -112}, {126, -86, true}, {96, -92}});
        Body(p, side > 0 ? loop : Mirrored(loop), accent, 2.4);
      }
      // The knots come after the loops and cover their inner ends at x 74.
      for (int side : {-1, 1}) Body(p, Circle({side * 76.0, -108}, 10), Shaded(accent, 0.1), 2.2);
      return;
    case Extra::Glasses:
      // The lenses are nearly clear, so the eyes must already be painted to show through. The
      // streak of light leans the same way in both and isn't mirrored.
      for (int side : {-1, 1}) {
        const auto glass = Rounded({side * 43.0 - 31, -27, 62, 58}, 22);
        Fill(p, glass, Clear(palette::White, 0.16));
        Fill(p, Stroke({{side * 43.0 - 18, 14}, {side * 43.0 + 2, -16}}, 5, 0.3, 0.3), Clear(palette::White, 0.4));
        Rim(p, glass, Shaded(accent, 0.55), 3.6);
        Fill(p, Stroke({{side * 73.0, -6}, {side * 90.0, -10}}, 4, 0, 0), Shaded(accent, 0.55));
      }
      return Fill(p, Stroke({{-13, -4}, {0, -8}, {13, -4}}, 4, 0, 0), Shaded(accent, 0.55));
    case Extra::Headphones: {
      const auto band = Stroke({{-116, -20}, {-104, -100}, {0, -152}, {104, -100}, {116, -20}}, 15, 0.02, 0.02);
      Body(p, band, Hex(0xf7f8ff), 2.6);
      // The cups are painted over the ends of the band.
      for (int side : {-1, 1}) {
        Body(p, Rounded({side * 118.0 - 17, -34, 34, 62}, 15), accent, 2.8);
        Body(p, Rounded({side * 128.0 - 8, -24, 16, 42}, 8), Hex(0xf7f8ff), 2.2);
      }
      return;
    }
    case Extra::Hairband: {
      const auto band = Stroke({{-112, -34}, {-92, -96}, {0, -128}, {92, -96}, {112, -34}}, 15, 0.1, 0.1);
      return Body(p, band, accent, 2.4);
    }
    case Extra::Flower:
      // Five petals are turned about the flower's middle, each 13 units away from it; the centre
      // comes last and covers where they meet.
      for (int i = 0; i < 5; ++i)
        At(p, {84, -66}, i * 72, 1, [&] { Body(p, Oval({0, -13}, 9, 12), Hex(0xfff1f4), 2); });
      return Body(p, Circle({84, -66}, 7), palette::Sun, 2);
    case Extra::Star:
      Body(p, Star({80, -60}, 17, 5, 0.55), palette::Lemon, 2.4);
      return Body(p, Star({60, -74}, 9, 5, 0.55), palette::Lemon, 2);
  }
}

}  // namespace art
