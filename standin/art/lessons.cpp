/*
 * Paints five pages on which the guide explains the game, and AddLessons puts them in the catalog.
 * Apart from the story, which is a plain scene, the painters lay down scenes or the ruled notebook
 * first and then figures, arrows and labels, so the order of calls decides what hides what.
 */
#include <cmath>

#include "standin/art/brush.h"
#include "standin/art/cast.h"
#include "standin/art/families.h"
#include "standin/art/glyphs.h"
#include "standin/art/grades.h"
#include "standin/art/memories.h"
#include "standin/art/scenes.h"

namespace art {

namespace {

using palette::Ink, palette::Paper, palette::White;

// Most places below are plain numbers meant for this size, so a change here does not move them
// along.
constexpr QSize Page{960, 540};

/// What the guide explains stands on a page of the club's notebook.
void Notebook(QPainter& p) {
  const QRectF page({0, 0}, QSizeF(Page));
  p.fillRect(page, Down(page, White, Paper));
  for (int y = 45; y < Page.height(); y += 45) p.fillRect(QRectF(0, y, page.width(), 2), Clear(palette::Sky, 0.22));
  p.fillRect(QRectF(46, 0, 3, page.height()), Clear(palette::Coral, 0.3));
}

void Arrow(QPainter& p, QPointF from, QPointF to, QColor color) {
  const auto way = to - from;
  const double length = std::hypot(way.x(), way.y());
  At(p, from, std::atan2(way.y(), way.x()) * 180 / M_PI, 1, [&] {
    // Built along the x axis and turned as a whole by At. The shaft ends 20 short of the length,
    // so the two points have to lie further apart than that: the arrows of WhoIsFirst are 38 long
    // and keep a shaft of 18.
    const auto arrow = Polygon({length - 16, 0}, 22, 3, 0.2, 90) | Rounded({0, -6, length - 20, 12}, 6);
    Rim(p, arrow, White, 8);
    Fill(p, arrow, color);
  });
}

void Portrait(QPainter& p, const char* id, QPointF center, double radius, Face face = Face::Normal) {
  const auto window = Circle(center, radius);
  Soft(p, window.translated(0, 5), Clear(Ink, 0.3), 8);
  Fill(p, window, Lit(palette::Sky, 0.6));
  // The figure grows with the window: a radius of 66 gives a scale of about 0.35 and sets it 6.6
  // below the centre.
  Inside(p, window,
         [&] { PaintGuest(p, {id, center.x(), center.y() + radius * 0.1, radius / 190, 0, {"IdlingLoop", 0, face}}); });
  Rim(p, window, White, 7);
}

// ---- The lessons

void ThreeSchools(QPainter& p) {
  // Matched with Schools() by position, so both have to keep the same order.
  constexpr std::pair<const char*, const char*> Seen[] = {
      {"30122", "100101"}, {"20019", "100301"}, {"20021", "100201"}};
  const double width = Page.width() / 3.0;
  for (std::size_t i = 0; i < std::size(Seen); ++i) {
    const auto& school = Schools()[i];
    const QRectF part(width * static_cast<double>(i), 0, width, Page.height());
    p.save();
    p.setClipRect(part);
    PaintScene(p, Seen[i].first, part, {0.5, 0.5}, 1, 0.15);
    PaintGuest(p, {Seen[i].second, part.center().x(), 215, 0.8, 0, {"IdlingLoop", 0, Face::Delighted}});
    p.restore();
    const QRectF sign = QRectF(part.left() + 20, 438, width - 40, 76);
    Body(p, Rounded(sign, 20), school.color, 4);
    Write(p, sign.center(), school.name, {.size = 38, .color = White}, sign.width() - 30);
    // The bar straddles the border, from 316 to 324 for the second school. It is drawn along with
    // the right-hand part, whose scene would otherwise cover half of it.
    if (i > 0) p.fillRect(QRectF(part.left() - 4, 0, 8, Page.height()), White);
  }
}

void WhoBeatsWhom(QPainter& p) {
  struct Seen {
    const char *id, *name;
    QPointF place;
  };
  // Each beats the next; the last two beat each other.
  static const Seen Wheel[] = {{"aggressive", "アグレッシブ", {360, 128}}, {"shy", "シャイ", {560, 262}},
                               {"cute", "キュート", {360, 412}},           {"smart", "スマート", {160, 262}},
                               {"comical", "コミカル", {790, 150}},        {"clever", "クレバー", {790, 390}}};
  Notebook(p);
  // Every id in Wheel has to exist in Attributes, since the result is dereferenced at once. The
  // string_view makes this compare text, not pointers.
  const auto kind = [](const Seen& seen) {
    return *std::ranges::find(Attributes, std::string_view(seen.id), [](auto& k) { return std::string_view(k.id); });
  };
  // Arrows start 72 from the winner's centre and stop 76 short of the loser's, clear of the discs
  // of radius 56. From {360, 128} to {560, 262} is about 241, which leaves an arrow of about 93.
  const auto beats = [&](const Seen& one, const Seen& other, QPointF aside = {}) {
    const auto way = other.place - one.place, step = way / std::hypot(way.x(), way.y());
    Arrow(p, one.place + step * 72 + aside, other.place - step * 76 + aside, kind(one).color);
  };
  for (int i = 0; i < 4; ++i) beats(Wheel[i], Wheel[(i + 1) % 4]);
  // These two arrows share one vertical, so they are moved aside to x 768 and 812; otherwise they
  // would lie on each other.
  beats(Wheel[4], Wheel[5], {-22, 0});
  beats(Wheel[5], Wheel[4], {22, 0});
  for (auto& seen : Wheel) {
    Body(p, Circle(seen.place, 56), kind(seen).color, 5);
    Fill(p, Glyph(kind(seen).glyph, seen.place, 66), White);
    Write(p, seen.place + QPointF(0, seen.place.y() < 200 ? -80 : 80), seen.name,
          {.size = 28, .color = Ink, .edge = White, .edgeWidth = 7});
  }
}

void WhereStudentsStand(QPainter& p) {
  PaintScene(p, "20017", {{0, 0}, QSizeF(Page)}, {0.5, 0.7}, 1.2, 0.4);
  p.fillRect(QRectF({0, 0}, QSizeF(Page)), Clear(White, 0.35));
  struct Line {
    double x;
    const char* name;
    QColor color;
    std::array<const char*, 3> students;
  };
  static const Line Lines[] = {{120, "後列", palette::Azure, {"100201", "101101", nullptr}},
                               {320, "前列", palette::Azure, {"100101", "101001", "100301"}},
                               {640, "前列", palette::Coral, {"104201", "100701", "100801"}},
                               {840, "後列", palette::Coral, {"100601", nullptr, "100901"}}};
  for (auto& line : Lines) {
    for (int i = 0; i < 3; ++i) {
      const QPointF place(line.x, 165 + i * 145.0);
      Fill(p, Circle(place, 62), Clear(line.color, 0.3));
      Rim(p, Circle(place, 62), line.color, 5);
      // A null id marks an empty place, which keeps its ring but gets no portrait.
      if (line.students[i]) Portrait(p, line.students[i], place, 56);
    }
    Write(p, {line.x, 54}, line.name, {.size = 36, .color = line.color, .edge = White, .edgeWidth = 9});
  }
  Arrow(p, {415, 270}, {545, 270}, palette::Azure);
  Arrow(p, {545, 350}, {415, 350}, palette::Coral);
}

void WhoIsFirst(QPainter& p) {
  // Nothing sorts these, so the speeds have to be written from high to low.
  constexpr std::pair<const char*, const char*> Order[] = {
      {"100301", "142"}, {"100701", "131"}, {"100101", "120"}, {"100601", "109"}, {"101001", "94"}};
  Notebook(p);
  for (int i = 0; i < 5; ++i) {
    const QPointF place(140 + i * 175.0, 250);
    // Portraits stand 175 apart with a radius of 66, which leaves 43 between them; the arrow takes
    // 38 of that.
    if (i > 0) Arrow(p, place - QPointF(108, 0), place - QPointF(70, 0), palette::Azure);
    Portrait(p, Order[i].first, place, 66, i ? Face::Normal : Face::Delighted);
    Write(p, place - QPointF(0, 112), QString::number(i + 1), {.size = 52, .color = palette::Azure});
    Write(p, place + QPointF(0, 104), "行動速度", {.size = 24, .color = Ink});
    Write(p, place + QPointF(0, 146), Order[i].second, {.size = 44, .color = Ink});
  }
}

}  // namespace

void AddLessons(Catalog& world) {
  // A plain function pointer accepts free functions and lambdas that capture nothing, like the one
  // for the story.
  const auto add = [&](const std::string& name, const std::string& shows, void (*paint)(QPainter&)) {
    world.Picture("static/ImageFiles/Panels/Guide/" + name, "the guide explains " + shows, Page, paint);
  };
  add("story", "what happened", [](QPainter& p) { PaintScene(p, "memory/10001", {{0, 0}, QSizeF(Page)}); });
  add("schools", "the three schools", ThreeSchools);
  add("attributes", "which attribute beats which", WhoBeatsWhom);
  add("battle", "where students stand", WhereStudentsStand);
  add("turns", "who acts first", WhoIsFirst);
}

}  // namespace art
