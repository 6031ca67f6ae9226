/*
 * Draws the small signs of the user interface and registers each under a name in the catalog.
 * AddMarks is the way in: it walks tables of kinds, rarities, words and ranks, and for each row
 * hands over a size and a function that paints. Chip joins the two basic layers, a coloured Plate
 * and a white glyph from Sign, while rarities, ranks and toasts are built from lettering with rims
 * and shadows. The painting functions hold either references into the tables or copies of locals,
 * so that they do not depend on the loop or call that made them.
 */
#include <QTransform>

#include "standin/art/brush.h"
#include "standin/art/families.h"
#include "standin/art/glyphs.h"
#include "standin/art/grades.h"

namespace art {

namespace {

const std::string Folder = "bundles/Local/Ui Textures/";

/// Every small sign stands on a plate with a light edge, so that it reads on any picture.
void Plate(QPainter& p, const QPainterPath& shape, QColor color, double edge) {
  // The layers go from back to front: the shadow, shifted down by 0.6 of the edge, then the white
  // rim, then the colour. The colour has to follow the rim, because it covers whatever part of the
  // rim falls inside the shape.
  Soft(p, shape.translated(0, edge * 0.6), Clear(palette::Night, 0.35), edge);
  Rim(p, shape, palette::White, edge * 2);
  const auto box = shape.boundingRect();
  Fill(p, shape, Down(box, Lit(color, 0.3), Shaded(color, 0.12)));
  // The gloss is an oval set on the top edge of the box, so part of it would lie outside the
  // shape; Inside keeps it within.
  Inside(p, shape, [&] {
    Fill(p, Oval({box.center().x(), box.top()}, box.width() * 0.7, box.height() * 0.42), Clear(palette::White, 0.22));
  });
}

// The plate's colour is used only for the shadow, a copy of the glyph shifted down by a twentieth
// of its size. The sign itself is white whatever the plate, so this also works where no plate is
// painted, as for the large skill pictures.
void Sign(QPainter& p, std::string_view glyph, QPointF center, double size, QColor plate) {
  const auto sign = Glyph(glyph, center, size);
  Fill(p, sign.translated(0, size * 0.05), Clear(Outline(plate), 0.45));
  Fill(p, sign, palette::White);
}

enum class Form { Round, Square, Hexagon, Shield, Drop };

// The radius is a nominal one that each form adapts. On a chip of 64 it is 26.24: the square
// becomes 52.48 wide with corners of 13.12, the hexagon gets 28.3 and the drop, a polygon with
// four corners, 30.2. The shield is a glyph and takes a whole size instead, hence the factor 2.1.
QPainterPath Outlined(Form form, QPointF center, double radius) {
  switch (form) {
    case Form::Round: return Circle(center, radius);
    case Form::Square: return Rounded({center.x() - radius, center.y() - radius, radius * 2, radius * 2}, radius * 0.5);
    case Form::Hexagon: return Polygon(center, radius * 1.08, 6, 0.2);
    case Form::Shield: return Glyph("shield", center, radius * 2.1);
    case Form::Drop: return Polygon(center, radius * 1.15, 4, 0.25);
  }
  // Reached only with a value outside the enum. The switch has no default, so that a compiler can
  // warn when a new form lacks its case.
  return {};
}

void Chip(Catalog& world, const std::string& name, const std::string& shows, int size, Form form, QColor color,
          const char* glyph) {
  // Everything is captured by copy, since the parameters are gone once Chip returns. The glyph is
  // copied as a pointer only, so its text must outlive the picture's function; the tables here
  // pass string literals.
  world.Picture(Folder + name, shows, {size, size}, [=](QPainter& p) {
    // The centre lies a little above the middle, at 31.36 on a chip of 64, which leaves more room
    // below, where the shadow falls.
    const QPointF center(size / 2.0, size * 0.49);
    Plate(p, Outlined(form, center, size * 0.41), color, size * 0.045);
    Sign(p, glyph, center, size * (form == Form::Drop ? 0.44 : 0.5), color);
  });
}

// ---- Rarities

QPainterPath GradeLetters(const Rarity& rarity, double size) {
  // Builds the letters and, for a rarity with steps, a raised suffix: none for 0, "+" for 1, "+3"
  // for 3. The suffix has 0.54 of the size and starts 0.02 of the size to the right of the
  // letters' box. Both AddRarities and Grade measure this path, so a change here also alters the
  // width of the large pictures.
  auto letters = Letters(rarity.letters, size, true, -0.02);
  if (rarity.steps > 0) {
    const auto more = rarity.steps == 1 ? QString("+") : "+" + QString::number(rarity.steps);
    letters.addPath(Letters(more, size * 0.54).translated(letters.boundingRect().right() + size * 0.02, -size * 0.34));
  }
  // Slants the letters: x becomes x - 0.14 y. As y grows downwards, a point 50 above the origin
  // moves 7 to the right. Slanting comes last, so that the suffix leans along with the letters.
  return QTransform(1, 0, -0.14, 1, 0, 0).map(letters);
}

constexpr double GradeSize = 0.78, GradeRim = 0.36;  // of the picture's height, and of the letters'

void Grade(QPainter& p, const Rarity& rarity, QRectF room) {
  const double size = room.height() * GradeSize;
  auto letters = GradeLetters(rarity, size);
  // Letters that are too wide are shrunk, but narrow ones are never enlarged. In a room of 128 ×
  // 64 the size is 49.92 and the rim takes 17.97, so letters up to about 110 wide keep their
  // scale.
  const double width = letters.boundingRect().width(), scale = std::min(1.0, (room.width() - size * GradeRim) / width);
  At(p, room.center(), 0, scale, [&] {
    // Sideways the letters are centred by their own box, but the shift down is a fixed share of
    // the size. The height at which they stand thus does not depend on which letters or suffix
    // they have.
    letters.translate(-letters.boundingRect().center().x(), size * 0.36);
    // With Qt's default odd-even rule, places where two letters overlap would become holes.
    letters.setFillRule(Qt::WindingFill);
    // The dark rim is wider and lower than the white one, so it shows around it as a shadow. The
    // fill comes after both and keeps the letters' full shape visible.
    Rim(p, letters.translated(0, size * 0.05), Clear(palette::Night, 0.5), size * 0.26);
    Rim(p, letters, palette::White, size * 0.2);
    const auto box = letters.boundingRect();
    Fill(p, letters,
         Across(box.topLeft(), box.bottomRight(), {{0, rarity.top}, {0.5, rarity.middle}, {1, rarity.bottom}}));
    Inside(p, letters,
           [&] { p.fillRect(QRectF(box.x(), box.y(), box.width(), box.height() * 0.4), Clear(palette::White, 0.25)); });
  });
}

void AddRarities(Catalog& world) {
  for (auto& rarity : Rarities) {
    world.Picture(Folder + "rarity_" + rarity.id, std::string("rarity ") + rarity.id, {128, 64},
                  [&](QPainter& p) { Grade(p, rarity, {0, 0, 128, 64}); });
    constexpr int Height = 120;  // as wide as its letters, so that texts line up with them
    const double size = Height * GradeSize;
    // Leaves room for the rim and rounds up, so that Grade finds enough width and does not shrink
    // the letters. With letters 150 wide, 150 + 33.7 becomes 184; Grade takes the rim off again,
    // has 150.3 left and stays at scale 1.
    const int width = static_cast<int>(GradeLetters(rarity, size).boundingRect().width() + size * GradeRim) + 1;
    // The width belongs to this turn of the loop and must be copied, while the rarity is a
    // reference into its table and can stay one.
    world.Picture(Folder + "rarity_" + rarity.id + "_horizontal", std::string("rarity, large: ") + rarity.id,
                  {width, Height}, [&, width](QPainter& p) { Grade(p, rarity, QRectF(0, 0, width, Height)); });
  }
}

// ---- Labels with words

struct Label {
  const char *name, *text;
  QColor color;
};

constexpr Label Sashes[] = {
    {"reward_firsttime", "初回", palette::Coral},   {"reward_idleactivity", "毎回", palette::Leaf},
    {"reward_memory", "メモリー", palette::Orange}, {"reward_levellink", "リンク", palette::Azure},
    {"unowned", "未所持", palette::Slate},          {"ranking_reward", "受取済", palette::Ink},
    {"possession", "所持", palette::Sea},           {"bonus", "ボーナス", palette::Rose},
    {"release", "解放", palette::Violet},           {"support", "サポート", palette::Leaf},
};

constexpr Label Toasts[] = {
    {"skill_levelup", "SKILL LEVEL UP", palette::Azure}, {"module_levelup", "MODULE LEVEL UP", palette::Sea},
    {"os_levelup", "OS LEVEL UP", palette::Violet},      {"gear_custom", "GEAR CUSTOM", palette::Orange},
    {"module_rankup", "MODULE RANK UP", palette::Rose},
};

void AddLabels(Catalog& world) {
  for (auto& sash : Sashes)
    world.Picture(Folder + "icon_badge_" + sash.name, std::string("sash: ") + sash.text, {132, 40}, [&](QPainter& p) {
      // The right end is notched 10 deep, from x = 128 back to 118. The text is therefore centred
      // at 62 and not at 66, the middle of the picture.
      const auto ribbon = Shape({{4, 5, true}, {128, 5, true}, {118, 19, true}, {128, 33, true}, {4, 33, true}});
      Soft(p, ribbon.translated(0, 3), Clear(palette::Night, 0.35), 4);
      Fill(p, ribbon, Across({0, 0}, {128, 0}, {{0, Lit(sash.color, 0.15)}, {1, Shaded(sash.color, 0.15)}}));
      Fill(p, Rounded({8, 8, 106, 2}, 1), Clear(palette::White, 0.45));
      Write(p, {62, 19}, sash.text, {.size = 25, .color = palette::White}, 108);
    });

  world.Picture(Folder + "icon_badge_normal", "badge: there is something new", {60, 60}, [](QPainter& p) {
    Plate(p, Circle({30, 28}, 24), palette::Hex(0xef3352), 4);
    Write(p, {30, 28}, "!", {.size = 32, .color = palette::White}, 30);
  });
  world.Picture(Folder + "badge_label_level_up", "label: level up", {132, 40}, [](QPainter& p) {
    Plate(p, Rounded({5, 5, 122, 29}, 14), palette::Orange, 3);
    Write(p, {66, 19}, "LEVEL UP", {.size = 22, .color = palette::White}, 112);
  });

  for (auto& toast : Toasts)
    world.Picture(
        Folder + "txt_toast_" + toast.name, std::string("lettering: ") + toast.text, {720, 120}, [&](QPainter& p) {
          // The shadow is the same text written first, 6 lower and with a slightly wider edge.
          // Text and edge share one faint colour, so it reads as a single dark shape behind the
          // coloured lettering.
          Write(p, {360, 66}, toast.text,
                {.size = 76, .color = Clear(palette::Night, 0.25), .edge = Clear(palette::Night, 0.25), .edgeWidth = 9},
                660);
          Write(p, {360, 60}, toast.text, {.size = 76, .color = toast.color, .edge = palette::White, .edgeWidth = 8},
                660);
        });
}

// ---- Grades from S to D

struct Letter {
  const char* name;
  const char* text;
  QColor color;
};

constexpr Letter Ranks[] = {{"s", "S", palette::Rose},  {"a", "A", palette::Orange}, {"b", "B", palette::Leaf},
                            {"c", "C", palette::Azure}, {"d", "D", palette::Slate},  {"none", "–", palette::Mist}};

// Each row gives two pictures: a small hexagon plate with a white letter, and a larger bare letter
// in the rank's colour. The row "none" gets both as well, with a dash for its letter.
void AddRanks(Catalog& world) {
  for (auto& rank : Ranks) {
    world.Picture(Folder + "icon_module_slot_" + rank.name, std::string("gear rank ") + rank.text, {64, 64},
                  [&](QPainter& p) {
                    Plate(p, Polygon({32, 31}, 27, 6, 0.2), rank.color, 3);
                    Write(p, {32, 31}, rank.text, {.size = 30, .color = palette::White});
                  });
    world.Picture(
        Folder + "icon_chara_evaluation_" + rank.name, std::string("status grade ") + rank.text, {96, 96},
        [&](QPainter& p) {
          Write(
              p, {48, 51}, rank.text,
              {.size = 76, .color = Clear(palette::Night, 0.25), .edge = Clear(palette::Night, 0.25), .edgeWidth = 6});
          Write(p, {48, 47}, rank.text, {.size = 76, .color = rank.color, .edge = palette::White, .edgeWidth = 6});
        });
  }
}

// ---- Single signs

struct Single {
  // One call of Chip as data: the name is appended to Folder, the size is the side of the square
  // picture in pixels, and the glyph is looked up by its name.
  const char *name, *shows;
  int size;
  Form form;
  QColor color;
  const char* glyph;
};

constexpr Single Singles[] = {
    {"attribute_all", "all attributes", 102, Form::Round, palette::Ink, "star"},
    {"icon_status_effect_up", "status up", 64, Form::Round, palette::Coral, "up"},
    {"icon_status_effect_down", "status down", 64, Form::Round, palette::Azure, "down"},
    {"icon_event_pin", "event bonus", 64, Form::Drop, palette::Rose, "pin"},
    {"icon_ep_check", "episode read", 64, Form::Round, palette::Leaf, "check"},
    {"icon_badge_favorite", "badge: a present that she loves", 64, Form::Round, palette::Rose, "heart"},
    {"icon_organization_player", "own side", 96, Form::Shield, palette::Azure, "person"},
    {"icon_organization_enemy", "other side", 96, Form::Shield, palette::Coral, "bolt"},
    {"icon_gacha_vantor_point", "store points", 188, Form::Round, palette::Sun, "crown"},
    {"log_icon_intro", "story log: narration", 188, Form::Square, palette::Sky, "book"},
    {"log_icon_mob", "story log: passer-by", 188, Form::Square, palette::Slate, "people"},
    {"log_icon_player", "story log: the player", 188, Form::Square, palette::Azure, "person"},
    {"log_icon_tips", "story log: tips", 188, Form::Square, palette::Leaf, "bulb"},
    {"relic_category_attack", "relics: attack", 188, Form::Drop, palette::Coral, "pencil"},
    {"relic_category_defense", "relics: defence", 188, Form::Drop, palette::Azure, "shield"},
    {"relic_category_support", "relics: support", 188, Form::Drop, palette::Sun, "up"},
    {"relic_category_heal", "relics: recovery", 188, Form::Drop, palette::Leaf, "care"},
    {"relic_category_debuff", "relics: weakening", 188, Form::Drop, palette::Violet, "swirl"},
    {"relic_category_reward", "relics: rewards", 188, Form::Drop, palette::Orange, "gift"},
    {"relic_category_other", "relics: others", 188, Form::Drop, palette::Slate, "star"},
};

/// Members of a party that share an attribute.
void AddPartyBonuses(Catalog& world) {
  // Counts from 0 to 6 give seven pictures, so a party without a bonus has one too, on a pale
  // plate.
  for (int count = 0; count <= 6; ++count)
    world.Picture(Folder + "buff_" + std::to_string(count), "party bonus of " + std::to_string(count) + " members",
                  {96, 96}, [count](QPainter& p) {
                    Plate(p, Circle({48, 46}, 38), count ? palette::Azure : palette::Mist, 4);
                    for (int i = 0; i < 6; ++i) {
                      // The first dot is at the top and the others follow clockwise, as y points
                      // down: dot 1 lands at about (67, 35). With 6 dots on a radius of 22,
                      // neighbours are 22 apart. The first ones, up to the count, are lit, and the
                      // rest stay faint.
                      const auto place = QTransform().rotate(60.0 * i).map(QPointF(0, -22)) + QPointF(48, 46);
                      Fill(p, Circle(place, 8), i < count ? palette::Lemon : Clear(palette::White, 0.45));
                    }
                  });
}

// ---- Signs within texts

void AddTextSigns(Catalog& world) {
  auto sign = [&](const char* name, const char* shows, QSize size, QColor color, const QPainterPath& shape) {
    // Copying matters for the shape above all: it comes in as a reference, often to a temporary
    // that ends with the call of sign.
    world.Picture(Folder + name, std::string("within texts: ") + shows, size,
                  [=](QPainter& p) { Fill(p, shape, color); });
  };
  // The scaling applies to the points first and the shift after it, so the wing is drawn around
  // the origin and then fitted into 64 × 40: the tip (50, 0) lands at (63, 20) and (-50, -40) at
  // (1, 4.8).
  const auto wing = QTransform()
                        .translate(32, 20)
                        .scale(0.62, 0.38)
                        .map(Shape({{50, 0, true},
                                    {10, -30},
                                    {-50, -40, true},
                                    {-20, -10, true},
                                    {-40, -4, true},
                                    {-10, 10, true},
                                    {-24, 18, true},
                                    {20, 20}}));
  // Mirrors within the same 64 pixels: x becomes 64 - x, so the tip at 63 goes to 1.
  const auto otherWing = QTransform(-1, 0, 0, 1, 64, 0).map(wing);
  sign("right_arrow", "arrow", {40, 40}, palette::White, Shape({{10, 6, true}, {32, 20, true}, {10, 34, true}}));
  sign("sentence_blue", "blue mark", {40, 40}, palette::Azure, Polygon({20, 20}, 13, 4, 0.15));
  sign("sentence_pink", "pink mark", {40, 40}, palette::Rose, Polygon({20, 20}, 13, 4, 0.15));
  sign("wing_blue_left", "blue wing", {64, 40}, palette::Azure, wing);
  sign("wing_blue_right", "blue wing", {64, 40}, palette::Azure, otherWing);
  sign("wing_pink_left", "pink wing", {64, 40}, palette::Rose, wing);
  sign("wing_pink_right", "pink wing", {64, 40}, palette::Rose, otherWing);
  sign("memory_symbol", "memory", {40, 40}, palette::Orange, Glyph("camera", {20, 20}, 34));
}

}  // namespace

void AddMarks(Catalog& world) {
  AddRarities(world);
  for (auto& kind : Attributes)
    Chip(world, std::string("attribute_") + kind.id, std::string("attribute: ") + kind.id, 102, Form::Round, kind.color,
         kind.glyph);
  for (auto& kind : Roles)
    Chip(world, std::string("icon_role_") + kind.id, std::string("role: ") + kind.id, 64, Form::Hexagon, kind.color,
         kind.glyph);
  for (auto& kind : CharacterTypes)
    Chip(world, std::string("icon_character_type_") + kind.id, std::string("type: ") + kind.id, 64, Form::Shield,
         kind.color, kind.glyph);
  // Each kind of skill is registered twice, as a chip of 64 and as a bare white sign of 188, in
  // which its colour only tints the shadow.
  for (auto& kind : Skills) {
    Chip(world, std::string("icon_kind_") + kind.id, std::string("kind: ") + kind.id, 64, Form::Square, kind.color,
         kind.glyph);
    world.Picture(Folder + "skill_" + kind.id, std::string("skill: ") + kind.id, {188, 188},
                  [&](QPainter& p) { Sign(p, kind.glyph, {94, 92}, 112, kind.color); });
  }
  for (auto& one : Singles) Chip(world, one.name, one.shows, one.size, one.form, one.color, one.glyph);
  AddLabels(world);
  AddRanks(world);
  AddPartyBonuses(world);
  AddTextSigns(world);
}

}  // namespace art
