
/*
 * Paints the pictures that the catalog holds for each student: face, tall card, skill, jackets and
 * name plate. AddStudents goes through the students and registers every picture under a folder and
 * the student's id, together with a function that paints it. Those functions work from back to
 * front, with scenery and tints first and the student or the writing on top, and take their
 * colours and signs from the student's team or school.
 */
#include "standin/art/brush.h"
#include "standin/art/families.h"
#include "standin/art/figure.h"
#include "standin/art/glyphs.h"
#include "standin/art/grades.h"
#include "standin/art/palette.h"
#include "standin/art/scenes.h"

namespace art {

namespace {

// Teams and schools are numbered from one, so team 1 is entry 0 and a zero would reach before the
// list. The result is a reference, so the lists have to last.
const Team& TeamOf(const Student& who) { return Teams()[who.team - 1]; }
const School& SchoolOf(const Student& who) { return Schools()[who.school - 1]; }

/// What a student likes to look like on a small picture.
Face Favourite(const Student& who) {
  // As a string_view, so that == compares the letters and not addresses.
  const std::string_view attribute = who.attribute;
  if (attribute == "comical") return Face::Custom;
  if (attribute == "cute") return Face::Delighted;
  if (attribute == "shy") return Face::Shy;
  return Face::Normal;
}

/// The team's colour with its sign, in soft light.
void Backdrop(QPainter& p, const Student& who, QRectF box) {
  const auto color = TeamOf(who).color;
  p.fillRect(box, Across(box.topLeft(), box.bottomRight(),
                         {{0, Lit(color, 0.82)}, {0.55, Lit(color, 0.55)}, {1, Lit(color, 0.2)}}));
  // Stripes lean to the right by half the height. Counting starts at -1 to cover the upper left:
  // in a box of 300 that stripe goes from x = -66 at the bottom to 84 at the top.
  for (int i = -1; i < 8; ++i) {
    const double x = box.left() + i * box.width() * 0.22, step = box.height() * 0.5;
    Fill(p,
         Shape({{x, box.bottom(), true},
                {x + step, box.top(), true},
                {x + step + box.width() * 0.08, box.top(), true},
                {x + box.width() * 0.08, box.bottom(), true}}),
         Clear(palette::White, 0.14));
  }
  Fill(p,
       Glyph(TeamOf(who).glyph, {box.right() - box.width() * 0.17, box.top() + box.width() * 0.17}, box.width() * 0.3),
       Clear(palette::White, 0.4));
  Glow(p, {box.left() + box.width() * 0.4, box.top() + box.height() * 0.45}, box.width() * 0.75,
       Clear(palette::White, 0.7));
}

void FaceIcon(QPainter& p, const Student& who) {
  Backdrop(p, who, {0, 0, 300, 300});
  PaintStudent(
      p, who, {150, 166}, 0.9, 0,
      {.face = Favourite(who), .mouth = who.attribute == std::string_view("cute") ? Opened::Open : Opened::Closed});
}

void TallCard(QPainter& p, const Student& who) {
  const QRectF box(0, 0, 360, 640);
  PaintScene(p, who.place, box, {0.5, 0.45}, 1.1, 0.35);
  // The tint begins at y = 300 and grows towards the lower edge. It is laid before the student,
  // who therefore keeps her own colours.
  p.fillRect(box, Across({0, 300}, {0, 640}, {{0, Clear(TeamOf(who).color, 0)}, {1, Clear(TeamOf(who).color, 0.6)}}));
  Glow(p, {150, 200}, 330, Clear(palette::White, 0.5));
  const double scale = who.boy ? 0.98 : 1.02;
  PaintStudent(p, who, {180, 196}, scale, 0,
               {.clip = "Animation_2_In", .time = 0.2, .face = Face::Normal, .mouth = Opened::Closed});
}

/// The moment of a student's special skill.
void SkillCut(QPainter& p, const Student& who) {
  const auto color = TeamOf(who).color;
  const QRectF box(0, 0, 300, 300);
  p.fillRect(box, Across({0, 0}, {300, 300}, {{0, Bright(color, 0.35)}, {1, Shaded(color, 0.4)}}));
  Burst(p, {150, 165}, 300, 30, 4.5, Clear(palette::White, 0.34));
  Glow(p, {150, 150}, 150, Clear(palette::White, 0.6));
  PaintStudent(p, who, {154, 180}, 0.82, -8, {.clip = "VictoryLoop", .mouth = Opened::Open});
  Fill(p, Glyph(TeamOf(who).glyph, {52, 52}, 62), palette::White);
}

void NamePlate(QPainter& p, const Student& who) {
  const auto color = SchoolOf(who).color;
  // The slanted plate reaches to x = -10 at its lower left; the intersection cuts it off at x = 0,
  // which its edge crosses at about y = 93.
  const auto plate =
      Shape({{20, 20, true}, {560, 20, true}, {530, 130, true}, {-10, 130, true}}) & Rounded({0, 0, 560, 150}, 14);
  Soft(p, plate.translated(0, 6), Clear(palette::Night, 0.3), 10);
  Fill(p, plate, Across({0, 0}, {560, 0}, {{0, color}, {1, Bright(color, 0.4)}}));
  // The sign is larger than the plate is high, so it is held inside the plate's outline.
  Inside(p, plate, [&] { Fill(p, Glyph(SchoolOf(who).glyph, {470, 70}, 190), Clear(palette::White, 0.2)); });
  Write(p, {262, 62}, who.name, {.size = 50, .color = palette::White}, 440);
  Write(p, {262, 108}, who.english, {.size = 19, .color = Clear(palette::White, 0.85), .spacing = 0.14}, 440);
}

/// The cover of a student's own story.
void Jacket(QPainter& p, const Student& who) {
  const QRectF box(0, 0, 640, 360);
  PaintScene(p, who.place, box, {0.5, 0.45}, 1.1, 0.12);
  p.fillRect(box, Across({220, 0}, {640, 0}, {{0, Clear(TeamOf(who).color, 0)}, {1, Clear(TeamOf(who).color, 0.6)}}));
  Fill(p, Glyph(TeamOf(who).glyph, {500, 180}, 210), Clear(palette::White, 0.3));
  PaintStudent(p, who, {230, 168}, 0.92, 0,
               {.clip = "Animation_3_In", .time = 1, .face = Favourite(who), .mouth = Opened::Half});
}

}  // namespace

void AddStudents(Catalog& world) {
  for (auto& who : Students()) {
    const auto shows = [&](const char* what) { return std::string(who.name) + ", " + what; };
    // Takes a plain function pointer, so a painter that is passed here can't capture anything.
    const auto picture = [&](const char* folder, const char* what, QSize size,
                             void (*paint)(QPainter&, const Student&)) {
      // `paint` is copied because it is gone when this call returns. The student is held by
      // reference, so the list from Students has to live until the picture has been painted.
      world.Picture(folder + std::string(who.id), shows(what), size, [&who, paint](QPainter& p) { paint(p, who); });
    };
    picture("bundles/ICS/", "face", {300, 300}, FaceIcon);
    picture("bundles/ICV/", "tall", {360, 640}, TallCard);
    picture("bundles/TEST/", "special skill", {300, 300}, SkillCut);
    picture("bundles/TMCT/", "chapter jacket", {640, 360}, Jacket);
    // Both jackets share one painter and one size, so a change to Jacket alters chapters and
    // episodes alike.
    picture("bundles/TMET/", "episode jacket", {640, 360}, Jacket);
    picture("bundles/TCNP/", "name plate", {560, 150}, NamePlate);
  }
}

}  // namespace art
