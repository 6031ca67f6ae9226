
/*
 * Adds the frames, slots, backgrounds and masks of the user interface to the catalog, each as a
 * name, a description, a size and a function that paints it. Most shapes come from a few shared
 * painters, Frame, Card and Rays, which are fed from tables of rarities, attributes and grounds.
 * The painting functions refer only to entries of those tables and copy all other values, so they
 * do not depend on locals of the function that added them. Pictures meant to be stretched also
 * pass the width of the border that keeps its shape.
 */
#include "standin/art/brush.h"
#include "standin/art/families.h"
#include "standin/art/glyphs.h"
#include "standin/art/grades.h"

namespace art {

namespace {

const std::string Folder = "bundles/Local/Ui Textures/";
constexpr int Icon = 188;
constexpr int Border = 34;  // of all stretched pictures: wide enough for the ornaments in their corners

QRectF Whole(QSizeF size) { return {QPointF(), size}; }

// ---- Frames

/// A ring along the edge, with a fine light line inside. The higher the rarity, the richer the corners.
void Frame(QPainter& p, QRectF box, double radius, double width, const Rarity& rarity, bool corners) {
  const auto outer = Rounded(box.adjusted(1, 1, -1, -1), radius);
  // The inner corners are tighter than the outer ones, but never below 2: a radius of 20 with a
  // width of 8 gives 14.4, a radius of 8 gives 2.4.
  const auto ring = outer - Rounded(box.adjusted(width, width, -width, -width), std::max(2.0, radius - width * 0.7));
  Fill(p, ring, Across(box.topLeft(), box.bottomRight(), {{0, rarity.top}, {0.5, rarity.middle}, {1, rarity.bottom}}));
  Rim(p, outer, Clear(Outline(rarity.bottom), 0.55), 1.5);
  // The light line runs one pixel inside the ring.
  const double in = width + 1;
  Rim(p, Rounded(box.adjusted(in, in, -in, -in), std::max(2.0, radius - width * 0.7)), Clear(palette::White, 0.85), 2);
  if (!corners) return;
  // The lowest bit of `i` chooses right or left, the next one bottom or top: 0 is the upper left,
  // 3 the lower right. At 15 pixels from both edges the middles of the gems lie well within
  // Border.
  for (int i = 0; i < 4; ++i) {
    const QPointF corner(i % 2 ? box.right() - 15 : box.left() + 15, i / 2 ? box.bottom() - 15 : box.top() + 15);
    const auto gem = Polygon(corner, 11, 4, 0.12);
    Fill(p, gem, Mix(rarity.middle, rarity.top, 0.5));
    Rim(p, gem, palette::White, 2.4);
  }
}

void AddRarityFrames(Catalog& world) {
  for (auto& rarity : Rarities) {
    const std::string shows = std::string("frame of rarity ") + rarity.id;
    // Compared as text; two plain pointers would compare addresses.
    const bool corners = std::string_view(rarity.letters) != "R";
    auto square = [&](const std::string& name, double radius) {
      world.Picture(
          Folder + "icon_frm_" + name, shows, {Icon, Icon},
          [&rarity, radius, corners](QPainter& p) { Frame(p, {0, 0, Icon, Icon}, radius, 8, rarity, corners); },
          Border);
    };
    square(rarity.id, 20);
    // With two underscores, as in "icon_frm__sr": the same frame with nearly square corners.
    square(std::string("_") + rarity.id, 8);
    // A radius of half the side makes a circle. It has no straight edge to stretch, so no border
    // is given.
    world.Picture(Folder + "icon_frm_circle_" + rarity.id, shows + ", round", {Icon, Icon},
                  [&rarity](QPainter& p) { Frame(p, {0, 0, Icon, Icon}, Icon / 2.0, 8, rarity, false); });
  }
  for (auto* id : {"sr", "ssr", "ur", "lr"}) {
    // The result is used unchecked: every id listed above has to be in Rarities.
    const auto& rarity = *std::ranges::find(Rarities, std::string_view(id), &Rarity::id);
    // Each frame comes in two sizes, 300 by 168 without an ending and a square one whose name ends
    // in its side.
    for (auto [ending, width] : {std::pair{"", 300}, {"_188", Icon}}) {
      const int height = width == 300 ? 168 : Icon;
      world.Picture(
          Folder + "icon_frm_memory_" + id + ending, std::string("frame of memories, ") + id, {width, height},
          [&rarity, width, height](QPainter& p) {
            // Like a photograph: a white edge within the coloured one.
            const QRectF box(0, 0, width, height);
            // The white band lies between 4 and 13 pixels from the edge, and the ring painted over
            // it between 1 and 6. They overlap, so no gap shows between white and colour.
            Fill(p, Rounded(box.adjusted(4, 4, -4, -4), 10) - Rounded(box.adjusted(13, 13, -13, -13), 4),
                 palette::White);
            Frame(p, box, 12, 6, rarity, false);
          },
          Border);
    }
  }
  world.Picture(
      Folder + "icon_frm_relic_category", "frame of relic categories", {Icon, Icon},
      [](QPainter& p) { Frame(p, {0, 0, Icon, Icon}, 20, 7, Rarities[0], false); }, Border);
  // The bare prefix is the name that an empty id leads to; it gets a fully transparent picture.
  world.Picture(Folder + "icon_frm_", "no frame", {Icon, Icon}, [](QPainter&) {}, Border);
  for (auto [id, color] : {std::pair{"player_front", palette::Azure},
                           {"player_back", palette::Sea},
                           {"enemy_front", palette::Rose},
                           {"enemy_back", palette::Violet},
                           {"bonus", palette::Sun}})
    world.Picture(
        Folder + "icon_frm_" + id, "frame of those who stand in a party", {Icon, Icon},
        [color](QPainter& p) {
          // Frame reads nothing but the three colours, so the other fields may stay empty.
          const Rarity look{"", "", 0, Lit(color, 0.45), color, Shaded(color, 0.12)};
          Frame(p, {0, 0, Icon, Icon}, 8, 8, look, false);
        },
        Border);
  for (auto [id, color] : {std::pair{"meetup", palette::Sun}, {"lave_event", palette::Rose}})
    world.Picture(std::string("bundles/TPIF/") + id, "frame of students at school spots", {Icon, Icon},
                  [color](QPainter& p) {
                    const Rarity look{"", "", 0, Lit(color, 0.5), color, Shaded(color, 0.15)};
                    Frame(p, {0, 0, Icon, Icon}, Icon / 2.0, 10, look, false);
                  });
}

// ---- Empty slots

void AddEmptySlots(Catalog& world) {
  // An empty text leaves out the glyph or the writing. Null is not allowed, since both are looked
  // into.
  auto word = [&](const char* name, const char* glyph, const char* text, QSize size) {
    world.Picture(Folder + "icon_frm_" + name, std::string("in an empty slot: ") + (*text ? text : glyph), size,
                  [=](QPainter& p) {
                    // With both, the glyph sits above the writing: at a height of 112, around 40
                    // and 90. One alone goes to the middle, and a lone glyph takes up 90 percent
                    // of the height.
                    const double top = *text ? size.height() * 0.36 : size.height() * 0.5;
                    if (*glyph)
                      Fill(p, Glyph(glyph, {size.width() / 2.0, top}, *text ? 40 : size.height() * 0.9),
                           palette::Slate);
                    if (*text)
                      Write(p, {size.width() / 2.0, size.height() * (*glyph ? 0.8 : 0.5)}, text,
                            {.size = 42, .color = palette::Ink});  // icons may be half as large
                  });
  };
  word("blank_txt", "", "未設定", {160, 56});
  word("locked_txt", "lock", "未解放", {160, 112});
  word("empty_plus", "plus", "", {72, 72});
  word("locked_mini", "lock", "", {48, 48});
  word("blank_vertical", "person", "未編成", {160, 116});
}

// ---- Style cards: a tilted card in the colour of its attribute

constexpr double CardSide = 116;

// The card stays centred while it grows by `grow` on each side: Card(0) reaches from 36 to 152,
// Card(14) from 22 to 166, with the corner radius going from 12 to 19.
QPainterPath Card(double grow) {
  const double side = CardSide + grow * 2;
  return Rounded({(Icon - side) / 2, (Icon - side) / 2, side, side}, 12 + grow / 2);
}

void AddStyleCards(Catalog& world) {
  for (auto& kind : Attributes) {
    world.Picture(Folder + "stylecard_" + kind.id, std::string("style card frame: ") + kind.id, {Icon, Icon},
                  [&](QPainter& p) {
                    // The middle stays open, 116 pixels wide, for what is shown within the frame.
                    const auto ring = Card(14) - Card(0);
                    // Painted first and 5 pixels lower, so that the ring covers most of it and the
                    // rest shows as a shadow.
                    Soft(p, (Card(14) - Card(-1)).translated(0, 5), Clear(palette::Night, 0.3), 6);
                    Fill(p, ring, Down(ring.boundingRect(), Lit(kind.color, 0.35), Shaded(kind.color, 0.1)));
                    Rim(p, Card(14), Outline(kind.color), 2);
                    Rim(p, Card(1), palette::White, 3);
                    // The badge sits on the lower right corner, around 156. With its radius of 20
                    // it ends at 176, still inside the picture.
                    const QPointF corner(Icon / 2.0 + 62, Icon / 2.0 + 62);
                    Fill(p, Circle(corner, 20), palette::White);
                    Fill(p, Circle(corner, 17), kind.color);
                    Fill(p, Glyph(kind.glyph, corner, 22), palette::White);
                  });
    world.Picture(Folder + "icon_frm_empty_stylecard_" + kind.id, std::string("no style card: ") + kind.id,
                  {Icon, Icon}, [&](QPainter& p) {
                    At(p, {94, 94}, -6.5, 1, [&] {
                      // Card counts from the corner of the picture. Shifting back by half its side
                      // keeps that true while the card turns around its middle.
                      p.translate(-94, -94);
                      Fill(p, Card(8), Clear(kind.color, 0.22));
                      p.strokePath(Card(8), QPen(Clear(kind.color, 0.8), 4, Qt::DashLine, Qt::RoundCap));
                      Fill(p, Glyph(kind.glyph, {94, 94}, 64), Clear(kind.color, 0.75));
                    });
                  });
  }
}

// ---- Backgrounds

/// Soft rays from below, so that a thing in front of them seems to shine.
void Rays(QPainter& p, QRectF box, QColor top, QColor bottom, double strength) {
  p.fillRect(box, Across(box.topLeft(), box.bottomRight(), {{0, top}, {1, bottom}}));
  // The rays start below the middle, 30 percent of the height above the lower edge: at 131.6 in an
  // icon.
  const auto center = QPointF(box.center().x(), box.bottom() - box.height() * 0.3);
  // Width and height together exceed the diagonal, 376 against about 266 for an icon, so the size
  // is enough for every corner of the box.
  Burst(p, center, box.width() + box.height(), 12, 12, Clear(palette::White, strength));
  Glow(p, center, box.height() * 0.7, Clear(palette::White, 0.75));
}

// `name` ends the file's name, `shows` ends its description, and `rays` is the opacity of the
// white rays.
struct Ground {
  const char *name, *shows;
  QSize size;
  QColor top, bottom;
  double rays;
};

constexpr Ground Grounds[] = {
    {"r", "things of rarity R", {Icon, Icon}, palette::Hex(0xe3effc), palette::Hex(0xa9c8ee), 0.16},
    {"sr", "things of rarity SR", {Icon, Icon}, palette::Hex(0xfff3cf), palette::Hex(0xffcf74), 0.28},
    {"ssr", "things of rarity SSR", {Icon, Icon}, palette::Hex(0xffdcec), palette::Hex(0xb9b4ff), 0.3},
    {"ur", "things of rarity UR", {Icon, Icon}, palette::Hex(0xe2ccff), palette::Hex(0x8d7cf0), 0.25},
    {"active", "active skills", {Icon, Icon}, palette::Hex(0xff9ebb), palette::Hex(0xf2457f), 0.12},
    {"passive", "passive skills", {Icon, Icon}, palette::Hex(0x8fd0ff), palette::Hex(0x2a84ea), 0.12},
    {"extra", "extra skills", {Icon, Icon}, palette::Hex(0xffd07a), palette::Hex(0xff8330), 0.16},
    {"os", "operating systems", {Icon, Icon}, palette::Hex(0xcdbcff), palette::Hex(0x6f5be0), 0.08},
    {"module", "modules", {Icon, Icon}, palette::Hex(0xb9f0e4), palette::Hex(0x3aa8b8), 0.08},
    {"relic_category", "relic categories", {Icon, Icon}, palette::Hex(0xf4f0ff), palette::Hex(0xcfc6ee), 0.2},
};

void AddBackgrounds(Catalog& world) {
  for (auto& ground : Grounds)
    world.Picture(Folder + "icon_bg_" + ground.name, std::string("behind ") + ground.shows, ground.size,
                  [&](QPainter& p) { Rays(p, Whole(ground.size), ground.top, ground.bottom, ground.rays); });

  auto slot = [&](const char* name, QSize size, double radius, bool open) {
    world.Picture(
        Folder + "icon_bg_" + name, open ? "slot that can be filled" : "slot without use", size,
        [=](QPainter& p) {
          // Moved in by 3 pixels so that the outline, half of which lies outside the shape, is not
          // cut off at the edge.
          const auto shape = Rounded(Whole(size).adjusted(3, 3, -3, -3), radius);
          Fill(p, shape, open ? Clear(palette::White, 0.82) : Clear(palette::Mist, 0.75));
          p.strokePath(
              shape, QPen(open ? palette::Sky : palette::Slate, 3, open ? Qt::DashLine : Qt::SolidLine, Qt::RoundCap));
        },
        radius < 40 ? Border : 0);
  };
  // 91 is half of what the inset leaves, (188 - 6) / 2, and makes a full circle. Such a curve does
  // not fit into Border, so these two are added without one.
  slot("circle_blank", {Icon, Icon}, 91, false);
  slot("circle_empty", {Icon, Icon}, 91, true);
  slot("blank_horizontal", {300, Icon}, 16, false);
  slot("empty_horizontal", {300, Icon}, 16, true);
  slot("blank_vertical", {Icon, 240}, 16, false);
}

// ---- Masks: what is white stays

void AddMasks(Catalog& world) {
  // `shape` is copied into the painting function, as the one passed in is gone after the call.
  auto mask = [&](const std::string& name, const char* shows, const std::function<QPainterPath(QRectF)>& shape,
                  int size, int borders) {
    world.Picture(
        Folder + name + "_ui_mask_texture", std::string("mask: ") + shows, {size, size},
        [=](QPainter& p) { Fill(p, shape({0, 0, double(size), double(size)}), palette::White); }, borders);
  };
  for (int radius : {12, 20, 30}) {
    // For radius 20, "half" uses a box of 188 by 208: its lower curves begin at 188, just below
    // the picture, so the lower corners stay square.
    const auto name = "r" + std::to_string(radius);
    // The border equals the radius, so stretching leaves the curves alone.
    mask(name, "round corners", [=](QRectF box) { return Rounded(box, radius); }, Icon, radius);
    // The others are round at some corners only: the shape reaches beyond the edge where it stays square.
    mask(
        name + "_half", "round above", [=](QRectF box) { return Rounded(box.adjusted(0, 0, 0, radius), radius); }, Icon,
        radius);
    mask(
        name + "_side", "round at the left", [=](QRectF box) { return Rounded(box.adjusted(0, 0, radius, 0), radius); },
        Icon, radius);
    mask(
        name + "_quarter", "round at the upper left",
        [=](QRectF box) { return Rounded(box.adjusted(0, 0, radius, radius), radius); }, Icon, radius);
  }
  mask("circle_300", "circle", [](QRectF box) { return Circle(box.center(), box.width() / 2); }, 300, 0);
}

// ---- Cards of the gacha's result

void AddGachaCards(Catalog& world) {
  for (auto* id : {"r", "sr", "ssr"}) {
    const auto& rarity = *std::ranges::find(Rarities, std::string_view(id), &Rarity::id);
    world.Picture(Folder + "frm_gacha_result_bg_" + id, std::string("gacha card: ") + id, {360, 640}, [&](QPainter& p) {
      // Rays fills the whole rectangle and has to be confined to the rounded card. The frame
      // follows and covers the seam.
      Inside(p, Rounded({0, 0, 360, 640}, 22),
             [&] { Rays(p, {0, 0, 360, 640}, Lit(rarity.top, 0.35), rarity.middle, 0.2); });
      Frame(p, {0, 0, 360, 640}, 22, 12, rarity, true);
    });
    world.Picture(Folder + "frm_gacha_result_light_" + id, std::string("light around a gacha card: ") + id, {480, 760},
                  [&](QPainter& p) {
                    // The picture is 60 pixels larger than the card on every side, which leaves
                    // room for the light. The coloured glow is wide, and a narrower white one lies
                    // over it.
                    const auto card = Rounded({60, 60, 360, 640}, 30);
                    Soft(p, card, Clear(rarity.middle, 0.9), 44);
                    Soft(p, card, Clear(palette::White, 0.9), 18);
                  });
  }
}

}  // namespace

void AddFrames(Catalog& world) {
  AddRarityFrames(world);
  AddEmptySlots(world);
  AddStyleCards(world);
  AddBackgrounds(world);
  AddMasks(world);
  AddGachaCards(world);
}

}  // namespace art
