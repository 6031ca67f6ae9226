/*
 * Registers the photos from posts as pictures in the catalog. A fixed table of moments holds what
 * each photo shows, and AddPhotos walks it once, giving the catalog a path, a title, a size and a
 * callback that passes the moment to PaintMoment. The callbacks refer back into the table, so it
 * has to outlive them.
 */
#include "standin/art/families.h"
#include "standin/art/memories.h"
#include "standin/art/palette.h"

namespace art {

using palette::Hex;

namespace {

constexpr auto Open = Opened::Open, Half = Opened::Half;
constexpr QColor Melon = Hex(0xf5cf7a), Curry = Hex(0xb8742e), Toast = Hex(0xe0a45c);

/// What students and their school put into their posts.
const std::vector<Moment>& Photos() {
  // Built on the first call and kept until the program ends. AddPhotos hands out references to its
  // elements, so it must stay static and keep its elements where they are.
  static const std::vector<Moment> photos{
      {"20001",
       "a welcome in the club room",
       "20012",
       {},
       {{"100501", 1480, 480, 1.0, 3, {"IdlingLoop", 1, Face::Normal}},
        {"100401", 430, 470, 1.05, -4, {"VictoryLoop", 0.2, Face::Custom, Open, Open}},
        {"100101", 950, 500, 1.3, 2, {"VictoryLoop", 0.3, Face::Delighted, Open, Open}}},
       {},
       palette::Lemon},
      {"20002",
       "the election of the best bread",
       "20023",
       {},
       {{"100901", 960, 440, 1.2, 2, {"IdlingLoop", 1.2, Face::Delighted, Open, Open}}},
       {{Bread, {Melon}, 520, 880, 300}, {Bread, {Curry}, 960, 900, 300}, {Bread, {Toast}, 1400, 880, 300}},
       {}},
      {"20003",
       "a night for shooting stars",
       "20021",
       Hex(0x2f3f9a),
       {{"100201", 1300, 600, 1.15, -3, {"IdlingLoop", 1, Face::Shy, Open, Half}}},
       {{Teacup, {palette::Mint, palette::Bronze}, 620, 900, 200}},
       Hex(0xfff0b0)},
      {"20004",
       "fresh from the oven",
       "20011",
       {},
       {},
       {{Bread, {Melon}, 480, 640, 420},
        {Bread, {Melon}, 960, 600, 420},
        {Bread, {Melon}, 1440, 640, 420},
        {Bread, {Melon}, 720, 840, 460},
        {Bread, {Melon}, 1200, 840, 460}},
       {}},
      {"20005",
       "an invention, a moment before",
       "20018",
       {},
       {{"100601", 900, 480, 1.25, -3, {"IdlingLoop", 1, Face::Delighted, Open, Open}}},
       {{Engine, {palette::Silver, palette::Mint}, 1420, 760, 420},
        {Teacup, {palette::Mint, palette::Bronze}, 440, 900, 220}},
       {}},
  };
  return photos;
}

}  // namespace

void AddPhotos(Catalog& world) {
  for (auto& photo : Photos()) {
    world.Picture(std::string("static/ImageFiles/Panels/Information/") + photo.id, photo.title, {960, 540},
                  [&photo](QPainter& p) {
                    // The moments are laid out on a canvas of 1920 by 1080, while the picture is
                    // 960 by 540: a figure at x 960 lands at 480, the middle.
                    p.scale(0.5, 0.5);
                    PaintMoment(p, photo);
                  });
  }
}

}  // namespace art
