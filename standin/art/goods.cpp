/*
 * Registers the pictures of the school store with the catalog. Each entry of Shelves gives two
 * pictures, a wide one and a square one, both painted by Heap, which fits the same pieces to
 * either box. Each entry of Posters gives one large picture of a scene with its guests in front.
 * The painting functions handed to the catalog refer to the entries of these two constant tables
 * and don't copy them, so the tables must outlive every use of the pictures; as globals they do.
 */
#include <string>

#include "standin/art/brush.h"
#include "standin/art/families.h"
#include "standin/art/memories.h"
#include "standin/art/palette.h"
#include "standin/art/scenes.h"
#include "standin/art/things.h"

namespace art {

namespace {

using palette::Azure, palette::Blossom, palette::Coral, palette::Leaf, palette::Lemon, palette::Lilac, palette::Mint,
    palette::Orange, palette::Rose, palette::Sea, palette::Sky, palette::Sun, palette::Violet, palette::White,
    palette::Wood;

struct Piece {
  Thing thing;
  Look look;
};
// These have to stand above Shelves: globals of one source file are initialised from top to
// bottom, and Shelves copies them into its lists.
const Piece BlueGem{Gem, {Azure, White}}, PinkGem{Gem, {Rose, White}}, Notes{Notebook, {Sky, White, "pencil"}},
    BetterNotes{Notebook, {Sun, White, "pencil"}}, Draw{Ticket, {Sky, White, "star"}},
    BestDraw{Ticket, {Rose, Lemon, "crown"}}, Loaf{Bread, {Wood, Lemon}}, Parcel{Box, {Coral, Lemon}},
    Money{Coin, {Sun, White}};

/// What the school store sells: its things before a wall of their colour. `count` is how many lie in a heap.
struct Goods {
  // Becomes the last part of the path of both pictures, so a changed id moves them to another
  // name.
  const char* id;
  const char* name;
  QColor wall;
  std::vector<Piece> pieces;
  bool isLasting = false;  // comes with the game; all others are put out by the server
};
// The order of the pieces is their order from left to right, and a later piece covers an earlier
// one where they overlap. Where the last value is left out, isLasting stays false. The texts
// within the looks, such as "pencil" or "wing", are all names found in the table of glyphs.cpp.
const std::vector<Goods> Shelves{
    {"101", "60 gems", Sky, {BlueGem}, true},
    {"102", "300 gems", Sky, {BlueGem, BlueGem}, true},
    {"103", "600 gems", Sea, {BlueGem, PinkGem, BlueGem}, true},
    {"104", "1500 gems", Sea, {BlueGem, PinkGem, BlueGem, PinkGem}, true},
    {"105", "3000 gems", Violet, {BlueGem, PinkGem, BlueGem, PinkGem, BlueGem}, true},
    {"106", "6000 gems", Violet, {PinkGem, BlueGem, Parcel, BlueGem, PinkGem, BlueGem}, true},
    {"201", "a welcome", Coral, {BlueGem, Parcel, Draw}},
    {"202", "the second day", Orange, {BlueGem, BestDraw}},
    {"301", "today's gift", Leaf, {BlueGem, Money}, true},
    {"302", "notebooks for a day", Sky, {Notes, Notes, BetterNotes}, true},
    {"303", "fresh bread", Sun, {Loaf, Loaf, Loaf}, true},
    {"311",
     "textbooks",
     Mint,
     {{Textbook, {Coral, White, "flame"}},
      {Textbook, {Azure, White, "book"}},
      {Textbook, {Lilac, White, "moon"}},
      {Textbook, {Rose, White, "heart"}}},
     true},
    {"312", "presents", Blossom, {{Plush, {Wood, White}}, Parcel, {Bouquet, {Rose, Leaf}}}, true},
    {"321", "draws for a month", Lilac, {Draw, {Ticket, {Sun, White, "star"}}, Draw}, true},
    {"401", "the festival", Coral, {BlueGem, {Medal, {Sun, Coral, "flag"}}, {Lantern, {Coral, Lemon}}}},
    {"501", "a pass for quests", Azure, {{Notebook, {Azure, White, "flag"}}, BlueGem}},
    {"502", "a pass for every day", Sun, {{Badge, {Sun, White, "check"}}, BlueGem}},
    {"503", "the next pass for quests", Violet, {{Notebook, {Violet, White, "flag"}}, PinkGem}},
    {"601", "ten draws", Violet, {Draw, BestDraw, Draw}},
    {"602",
     "an album of the way home",
     Orange,
     {{Film, {Orange, Coral}}, {Puzzle, {Orange, White, "heart"}}, BetterNotes}},
    {"603", "an album of the stars", Violet, {{Film, {Violet, Lilac}}, {Puzzle, {Violet, White, "star"}}, BetterNotes}},
    {"701", "tickets to skip", Mint, {{Ticket, {Mint, White, "wing"}}, {Ticket, {Mint, White, "wing"}}}, true},
    {"702", "money", Sun, {Money, Money, Money}, true},
    {"801", "a bag for newcomers", Coral, {BlueGem, Parcel, Loaf}},
    {"802", "a relay of bags", Leaf, {Draw, BlueGem, Notes}},
    {"803", "a bag for those who return", Azure, {Parcel, BlueGem}},
};

void Heap(QPainter& p, const Goods& goods, QRectF box) {
  // The layers go from back to front: wall, rays, glow, pieces and at last the sparkles, which may
  // lie over the pieces.
  p.fillRect(box, Down(box, Lit(goods.wall, 0.55), goods.wall));
  Burst(p, box.center() + QPointF(0, box.height() * 0.2), box.width(), 14, 9, Clear(White, 0.16));
  Glow(p, box.center(), box.height() * 0.9, Clear(White, 0.75));
  const double size = box.height() * 0.92;
  const int count = static_cast<int>(goods.pieces.size());
  // The pieces stand 0.74 of their size apart unless the box is too narrow; then they close up
  // until the outermost centres lie half a size from the edges. In a box of 720 by 240 the size is
  // 220.8: three pieces stand 163.4 apart, six just 99.8. In one of 300 by 300 two pieces are 24
  // apart. The max keeps a single piece from dividing by zero.
  const double step = std::min(size * 0.74, (box.width() - size) / std::max(1, count - 1));
  for (int i = 0; i < count; ++i) {
    // Counts from the middle of the row: three pieces get -1, 0 and 1, four get -1.5, -0.5, 0.5
    // and 1.5. The same number sets both place and tilt, so the heap fans out evenly.
    const double from = i - (count - 1) / 2.0;
    // Every second piece sits a little lower, which breaks the straight row.
    const QPointF place(box.center().x() + from * step, box.center().y() + size * (i % 2 ? 0.06 : -0.02));
    At(p, place, from * 6, 1, [&] {
      // Moves the origin from the middle of the piece to its upper left corner, so that it turns
      // about its middle. The next place is again measured in the box, so this relies on At to
      // restore the painter.
      p.translate(-size / 2, -size / 2);
      ShowThing(p, goods.pieces[static_cast<std::size_t>(i)].thing, goods.pieces[static_cast<std::size_t>(i)].look,
                size);
    });
  }
  Sparkle(p, box.topLeft() + QPointF(box.width() * 0.17, box.height() * 0.26), box.height() * 0.12, White);
  Sparkle(p, box.topRight() + QPointF(-box.width() * 0.16, box.height() * 0.64), box.height() * 0.1, White);
}

/// Posters behind passes, and behind memories that are sold alone.
struct Poster {
  // `place` names the scene handed to PaintScene; `id` ends the picture's path and repeats an id
  // from Shelves.
  const char *id, *shows, *place;
  std::vector<Guest> guests;
};
// The two memories have no guests, so their scene is painted alone.
const std::vector<Poster> Posters{
    {"501", "notes of quests", "20012", {{"100101", 960, 470, 1.5, 2, {"VictoryLoop", 0.4, Face::Delighted}}}},
    {"502", "every morning", "20011", {{"101101", 960, 470, 1.5, -2, {"IdlingLoop", 0.3, Face::Delighted}}}},
    {"503", "more notes of quests", "20021", {{"100201", 960, 470, 1.5, 2, {"IdlingLoop", 0.3, Face::Delighted}}}},
    {"602", "the way home", "memory/10011", {}},
    {"603", "counting stars", "memory/10003", {}},
};

}  // namespace

void AddGoods(Catalog& world) {
  for (auto& goods : Shelves) {
    // Makes a painting function for a given size. `size` is copied because it is a parameter that
    // ends with this call, while `goods` may be held by reference since it lives in Shelves.
    const auto paint = [&goods](QSizeF size) {
      return [&goods, size](QPainter& p) { Heap(p, goods, {{0, 0}, size}); };
    };
    // A std::string is needed here: the folder chosen below is a plain character pointer, and two
    // of those can't be joined with +.
    const std::string id = goods.id;
    world.Picture((goods.isLasting ? "bundles/TST/" : "static/ImageFiles/Thumbnails/Shop/") + id, goods.name,
                  {720, 240}, paint({720, 240}));
    world.Picture((goods.isLasting ? "bundles/TPI/" : "static/ImageFiles/ProductIcons/Shop/") + id, goods.name,
                  {300, 300}, paint({300, 300}));
  }
  for (auto& poster : Posters) {
    world.Picture(std::string("static/ImageFiles/Backgrounds/Shop/") + poster.id, poster.shows, {1920, 1080},
                  [&poster](QPainter& p) {
                    // The scene fills the whole picture and therefore has to come before the
                    // guests.
                    PaintScene(p, poster.place, {0, 0, 1920, 1080}, {0.5, 0.5}, 1.1, 0.1);
                    for (auto& guest : poster.guests) PaintGuest(p, guest);
                  });
  }
}

}  // namespace art
