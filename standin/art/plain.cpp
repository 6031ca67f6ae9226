/*
 * Fills the catalog with simple cards, a glyph on a gradient, for whole families of pictures.
 * Families lists the folder, label, size, colour, glyph and ids of each family, and AddPlain
 * registers one picture per id. Cards within a family look alike, since the painter gets nothing
 * of the id. The table lives only while AddPlain runs, so each callback carries its own copies of
 * what it needs.
 */
#include <string>
#include <vector>

#include "standin/art/brush.h"
#include "standin/art/families.h"
#include "standin/art/glyphs.h"
#include "standin/art/palette.h"

namespace art {

namespace {

/// A family of pictures that has no drawing of its own yet: cards with a sign, of the right size.
struct Family {
  // The folder is joined to an id as it stands, so it has to end with a slash.
  const char *folder, *shows;
  QSize size;
  QColor color;
  const char* glyph;
  std::vector<std::string> ids;
};

// Counts upwards from first: Numbers(10001, 3) gives 10001, 10002 and 10003. A count of zero gives
// an empty list, and no leading zeros are added.
std::vector<std::string> Numbers(int first, int count) {
  std::vector<std::string> ids;
  for (int i = 0; i < count; ++i) ids.push_back(std::to_string(first + i));
  return ids;
}

constexpr QSize Icon{188, 188}, Screen{1920, 1080}, Jacket{640, 360}, Banner{720, 240}, Logo{640, 280};

std::vector<Family> Families() {
  return {
      {"bundles/TII/", "item", Icon, palette::Sky, "gift", Numbers(10001, 3)},
      {"bundles/TEII/",
       "currency",
       Icon,
       palette::Sun,
       "gem",
       {"money", "gem", "exp", "ore", "circle_exp", "trophy", "location_unlock_point", "frame"}},

      {"bundles/IRS/", "memory, square", {300, 300}, palette::Orange, "camera", Numbers(10001, 12)},
      {"bundles/TMB/", "memory", Screen, palette::Orange, "camera", Numbers(10001, 12)},
      {"bundles/TQTB/", "monitor of the quest top", {960, 540}, palette::Azure, "flag", Numbers(30001, 5)},
      {"bundles/TMCT/", "chapter jacket", Jacket, palette::Azure, "book", Numbers(10001, 4)},
      {"bundles/TMET/", "episode jacket", Jacket, palette::Sky, "book", Numbers(10001, 8)},
      {"bundles/TCI/", "circle icon", Icon, palette::Mint, "people", Numbers(1, 8)},
      {"bundles/TPIF/", "profile frame", Icon, palette::Gold, "star", Numbers(1, 4)},
      {"bundles/TTEI/", "equipment", Icon, palette::Sea, "cog", Numbers(10001, 4)},
      {"bundles/TRI/", "relic", Icon, palette::Violet, "star", Numbers(10001, 8)},
      {"bundles/TZBI/", "maze bonus", Icon, palette::Orange, "up", Numbers(10001, 4)},
      {"bundles/TMI/", "module", Icon, palette::Sea, "cog", Numbers(10001, 3)},
      {"bundles/TCC/",
       "soundtrack",
       {300, 300},
       palette::Rose,
       "note",
       {"10001", "10002", "10005", "20001", "20002", "20003"}},
      {"bundles/TTE/", "team emblem", {300, 300}, palette::Azure, "shield", Numbers(1, 4)},
      {"bundles/TTI/", "team icon", {128, 128}, palette::Azure, "shield", Numbers(1, 4)},
      {"bundles/TTL/", "team logo", {480, 160}, palette::Azure, "shield", Numbers(1, 4)},
      {"bundles/TSL/", "school logo", {480, 160}, palette::Leaf, "book", Numbers(1, 3)},
      {"bundles/TSI/", "stamp", {300, 300}, palette::Lemon, "smile", Numbers(1, 12)},
      {"static/ImageFiles/Banners/Event/", "event banner", Banner, palette::Rose, "flag", Numbers(10001, 3)},
      {"static/ImageFiles/Banners/Gacha/", "gacha banner", Banner, palette::Violet, "star", Numbers(10001, 3)},
      {"static/ImageFiles/Banners/Shop/", "shop banner", Banner, palette::Leaf, "gift", Numbers(10001, 3)},
      {"static/ImageFiles/Backgrounds/Gacha/", "gacha background", Screen, palette::Violet, "star", Numbers(10001, 3)},
      {"static/ImageFiles/Logos/Gacha/", "gacha logo", Logo, palette::Violet, "star", Numbers(10001, 3)},
  };
}

}  // namespace

void AddPlain(Catalog& world) {
  // The loop keeps the returned table alive until it ends, so references to family and id are
  // valid here but not in a callback that runs later.
  for (auto& family : Families())
    for (auto& id : family.ids)
      world.Picture(family.folder + id, std::string(family.shows) + " (plain)", family.size,
                    [size = family.size, color = family.color, glyph = family.glyph](QPainter& p) {
                      // Size, colour and glyph are captured by value for that reason. The glyph is
                      // only a pointer, which holds because the table fills it from string
                      // literals.
                      const QRectF box(QPointF(), size);
                      p.fillRect(box, Down(box, Lit(color, 0.45), color));
                      // Sized by the height, so that the sign fits wide cards too: 120 on a banner
                      // of 720 by 240, 94 on an icon of 188.
                      Fill(p, Glyph(glyph, box.center(), size.height() * 0.5), Clear(palette::White, 0.85));
                    });
}

}  // namespace art
