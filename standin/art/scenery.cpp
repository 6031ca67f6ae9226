/*
 * Paints the parts of a landscape or a room with one QPainter, all under the same Hour. Outdoor
 * methods work in screen pixels, while planes and boxes are given in metres and projected by At.
 * Surfaces take their colour from Tone, which tints for the hour and fades with distance; lamps
 * and lit windows skip it and so stay bright. Nothing is sorted by depth between calls: a later
 * call covers an earlier one, so calls must run from far to near, with Finish last. Variation
 * comes from Chance, keyed by a seed and an index.
 */
#include "standin/art/scenery.h"

#include <algorithm>
#include <cmath>

#include "standin/art/brush.h"
#include "standin/art/palette.h"

namespace art {

using palette::Hex;

// Values fill Hour by position: the sky from top to bottom, then light, air, shade and cloudShade.
// Reordering the struct's fields would silently swap colours here. Night alone sets the last
// field, stars.
const Hour Morning{Hex(0x6fc0f5), Hex(0xb5e3fb), Hex(0xfff3df), Hex(0xfff2cc),
                   Hex(0xdff1fb), Hex(0xfffdf6), Hex(0xbcd9f2)};
const Hour Noon{Hex(0x2f8fe8), Hex(0x74c4fa), Hex(0xdff5ff), Hex(0xfffbe8),
                Hex(0xcbe9fb), Hex(0xffffff), Hex(0xa9cdf0)};
const Hour Evening{Hex(0x5a79c8), Hex(0xf2a08f), Hex(0xffdc9a), Hex(0xffd9a0),
                   Hex(0xf9b99a), Hex(0xffd9c2), Hex(0xc98aa8)};
const Hour Dusk{Hex(0x35407f), Hex(0x8a72b8), Hex(0xf5a3a0), Hex(0xffc6a8),
                Hex(0x9a82bb), Hex(0xc0aed8), Hex(0x7a6ab0)};
const Hour Night{Hex(0x0f1a4a), Hex(0x263c86), Hex(0x5a78c4), Hex(0xcfe0ff),
                 Hex(0x3a5299), Hex(0x8a9ad6), Hex(0x35488f), true};

namespace {

constexpr QRectF Screen(0, 0, ScreenWidth, ScreenHeight);

/// A crown of round tufts, as one shape.
QPainterPath Tufts(int seed, QPointF center, double width, double height, int count) {
  QPainterPath path;
  // Winding fill joins overlapping ellipses; Qt's default odd-even rule would leave holes where
  // two of them cross.
  path.setFillRule(Qt::WindingFill);
  path.addEllipse(center, width * 0.36, height * 0.36);
  for (int i = 0; i < count; ++i) {
    // Each tuft has its own slice of the circle. Its centre lies 0.5 - radius out, so its edge
    // just reaches the width by height ellipse: radius 0.2 puts the centre at 0.3, and 0.3 + 0.2 =
    // 0.5.
    const double angle = 6.2832 * (i + Chance(seed, i) * 0.6) / count, radius = 0.17 + 0.08 * Chance(seed, i + 100);
    path.addEllipse(
        center + QPointF(std::cos(angle) * width * (0.5 - radius), std::sin(angle) * height * (0.5 - radius)),
        width * radius, height * radius);
  }
  return path;
}

}  // namespace

// Perspective by dividing through z. With the default camera, (1, 0, 5) gives x = 960 + 1150 / 5 =
// 1190 and y = 560 + 1150 * 1.5 / 5 = 905. A point at eye height lands on the horizon at any
// depth.
QPointF Scene::At(double x, double y, double z) const {
  // Keeps the division away from zero; points nearer than 0.3 or behind the viewer are treated as
  // lying at 0.3.
  z = std::max(z, 0.3);
  return {ScreenWidth / 2 + zoom * x / z, horizon - zoom * (y - eye) / z};
}

// Multiplies by the shade first and mixes in the air afterwards, so the haze itself is not
// darkened. Noon's shade is white and leaves the colour as it is.
QColor Scene::Tone(QColor color, double distance) const {
  const auto lit = QColor::fromRgbF(color.redF() * hour.shade.redF(), color.greenF() * hour.shade.greenF(),
                                    color.blueF() * hour.shade.blueF(), color.alphaF());
  return Mix(lit, hour.air, distance);
}

void Scene::Sky() {
  p.fillRect(Screen, Across({0, 0}, {0, horizon + 60}, {{0, hour.skyTop}, {0.55, hour.skyMiddle}, {1, hour.skyLow}}));
  if (!hour.stars) return;
  for (int i = 0; i < 420; ++i) {
    // The power draws stars towards the top: a Chance of 0.5 lands at 0.41 of the way down to the
    // horizon.
    const QPointF place(Chance(1, i) * ScreenWidth, std::pow(Chance(2, i), 1.3) * horizon);
    // The fourth power keeps big stars rare: 0.5 gives a size of 0.92, and only a Chance above
    // about 0.94 passes the 2.3 that earns a sparkle.
    const double size = 0.8 + 1.9 * std::pow(Chance(3, i), 4);
    Fill(p, Circle(place, size), Clear(Mix(palette::White, hour.light, Chance(4, i)), 0.35 + 0.6 * Chance(5, i)));
    if (size > 2.3) Sparkle(p, place, size * 6, Clear(palette::White, 0.8));
  }
}

// Painted from the widest glow inwards, so the white disc ends up on top.
void Scene::Sun(QPointF place, double size) {
  Glow(p, place, size * 9, Clear(hour.light, 0.75));
  Glow(p, place, size * 3.2, Clear(palette::White, 0.9));
  Soft(p, Circle(place, size), palette::White, size * 0.15);
}

void Scene::Clouds(int seed, double top, double bottom, int count, double size) {
  for (int i = 0; i < count; ++i) {
    // Low clouds are far away: small, flat and pale.
    const double low = (i + Chance(seed, i)) / count, y = top + (bottom - top) * low;
    // With count 5, i 2 and each Chance 0.5, low is 0.5, so the width is 0.725 of size, the height
    // 0.27 of that width and pale 0.35.
    const double width = size * (1.1 - 0.75 * low) * (0.7 + 0.6 * Chance(seed, i + 20));
    Cloud(seed * 50 + i, {ScreenWidth * (Chance(seed, i + 40) * 1.2 - 0.1), y}, width, width * (0.34 - 0.14 * low),
          0.1 + 0.5 * low);
  }
}

// Builds an outline from three rows of puffs, fills it with a gradient, then lights each puff
// separately inside that outline.
void Scene::Cloud(int seed, QPointF base, double width, double height, double pale) {
  struct Puff {
    QPointF center;
    double radius;
  };
  std::vector<Puff> puffs;
  for (int row = 0; row < 3; ++row)
    for (int i = 0; i < 9 - 2 * row; ++i) {
      // Rows hold 9, 7 and 5 puffs, and t runs from about -1 at the left to 1 at the right. The
      // factor 1 - t * t makes middle puffs larger and lifts the upper rows most there, which
      // gives the domed top.
      const double t = ((i + 0.5 + 0.5 * (Chance(seed + row, i) - 0.5)) / (9 - 2 * row) * 2 - 1) * (1 - 0.22 * row);
      const double radius = height * (0.2 + 0.16 * Chance(seed + row, i + 20) + 0.1 * (1 - t * t));
      puffs.push_back({base + QPointF(t * width * 0.44, -height * (0.12 + 0.3 * row * (1 - t * t * 0.8))), radius});
    }
  QPainterPath cloud;
  cloud.setFillRule(Qt::WindingFill);
  for (auto& puff : puffs) cloud.addEllipse(puff.center, puff.radius * 1.15, puff.radius);
  const auto box = cloud.boundingRect();
  const auto white = Mix(Mix(palette::White, hour.light, 0.3), hour.air, pale * 0.6),
             dark = Mix(hour.cloudShade, hour.air, pale);
  // The soft copy goes under the sharp fill and shows only as a haze around the edge.
  Soft(p, cloud, Clear(white, 0.55), 14);
  Inside(p, cloud, [&] {
    p.fillRect(box, Across(box.topLeft(), box.bottomLeft(), {{0, white}, {0.35, Mix(white, dark, 0.35)}, {1, dark}}));
    // Each puff is lit from above and stands before the ones higher up.
    std::ranges::sort(puffs, {}, [](auto& puff) { return puff.center.y(); });
    for (auto& [center, radius] : puffs) {
      // The light's centre sits up and to the left of the puff. It is fully clear at 0.95 of its
      // radius, leaving the darker gradient visible on the underside.
      QRadialGradient light(center - QPointF(radius * 0.2, radius * 0.8), radius * 1.7);
      light.setColorAt(0, white);
      light.setColorAt(0.45, Clear(white, 0.7));
      light.setColorAt(0.95, Clear(white, 0));
      Fill(p, Oval(center, radius * 1.15, radius), light);
    }
  });
}

void Scene::Hills(int seed, double base, double height, QColor color, double distance) {
  std::vector<Dot> ridge;
  // Fifteen points, 160 pixels apart, run from -160 to 2080. Together with the corners at -200 and
  // 2120 this keeps the sides of the shape out of the picture.
  for (int i = -1; i <= 13; ++i)
    ridge.push_back({i * ScreenWidth / 12, base - height * (0.35 + 0.65 * Chance(seed, i + 1))});
  auto hills = Line(ridge);
  hills.lineTo(ScreenWidth + 200, base + 40);
  hills.lineTo(-200, base + 40);
  const auto near = Tone(color, distance);
  // The foot fades towards the air, so whatever is painted in front stands out from it.
  Fill(p, hills, Across({0, base - height}, {0, base + 20}, {{0, near}, {1, Mix(near, hour.air, 0.45)}}));
}

void Scene::Town(int seed, double base, double height, double distance) {
  const auto wall = Tone(Hex(0xe9eef6), distance), roof = Tone(Hex(0x8aa0c8), distance);
  for (int i = 0; i < 46; ++i) {
    // Houses start about 43.6 pixels apart and are 34 to 80 wide, so many overlap and some leave
    // gaps. Squaring keeps tall ones rare: 0.5 gives 0.475 of the height.
    const double width = 34 + 46 * Chance(seed, i), x = i * ScreenWidth / 44 - 30,
                 tall = height * (0.3 + 0.7 * std::pow(Chance(seed, i + 60), 2));
    const QRectF house(x, base - tall, width, tall + 6);
    p.fillRect(house, Across(house.topLeft(), house.topRight(), {{0, wall}, {1, Mix(wall, roof, 0.4)}}));
    p.fillRect(QRectF(x - 2, base - tall - 5, width + 4, 6), roof);
    // A house no taller than 18 pixels gets no windows, as the first row would already lie too
    // near the base. Lit windows use a fixed colour that distance does not fade.
    for (double y = base - tall + 10; y < base - 8; y += 15)
      for (double at = x + 7; at < x + width - 8; at += 13)
        p.fillRect(QRectF(at, y, 6, 8), hour.stars && Chance(seed + i, static_cast<int>(at + y)) > 0.45
                                            ? Hex(0xffe6a0)
                                            : Mix(roof, wall, 0.25));
  }
}

void Scene::Sea(double top, double bottom) {
  // The far edge is mixed from sky colours alone, so the water meets the horizon without a hard
  // change.
  const auto far = Mix(hour.skyLow, hour.skyMiddle, 0.75), near = Mix(Tone(Hex(0x1f9fc4)), hour.skyTop, 0.35);
  const QRectF water(0, top, ScreenWidth, bottom - top);
  p.fillRect(water, Across(water.topLeft(), water.bottomLeft(), {{0, far}, {0.25, Mix(far, near, 0.6)}, {1, near}}));
  // Waves and glints may reach past the water's edges, so they are clipped to it.
  Inside(p, Rounded(water, 0), [&] {
    for (int i = 0; i < 260; ++i) {
      // One depth sets place, length and thickness together. The power crowds waves near the
      // horizon: a Chance of 0.5 gives depth 0.22, a short thin wave in the upper quarter.
      const double depth = std::pow(Chance(11, i), 2.2), y = top + 3 + depth * (bottom - top), size = 8 + 130 * depth;
      const double x = Chance(12, i) * ScreenWidth;
      Fill(p, Stroke({{x - size, y}, {x, y - 1 - 3 * depth}, {x + size, y}}, 1.4 + 6 * depth, 0.5, 0.5),
           Clear(i % 3 ? Mix(hour.light, palette::White, 0.5) : near, 0.12 + 0.3 * Chance(13, i)));
    }
    // The path of light on the water.
    for (int i = 0; i < 120; ++i) {
      const double depth = std::pow(Chance(14, i), 1.6), y = top + 2 + depth * (bottom - top);
      // The path is fixed at 0.66 of the width, about x = 1267, and widens from 70 pixels to each
      // side at the top to 380 at the bottom. A sun painted elsewhere does not move it.
      const double x = ScreenWidth * 0.66 + (Chance(15, i) - 0.5) * (140 + 620 * depth);
      Fill(p, Oval({x, y}, 5 + 26 * depth, 1 + 2.6 * depth), Clear(Mix(hour.light, palette::White, 0.6), 0.75));
    }
  });
  p.fillRect(QRectF(0, top - 1, ScreenWidth, 2.5), Clear(palette::White, 0.55));
}

// Paints ground shadow, trunk, two branches and then the crown, which hides the upper ends of the
// wood. Sizes follow from height: at 400 the trunk measure is 22, the crown 344 wide and its
// centre 256 above the base.
void Scene::Tree(int seed, double x, double base, double height, QColor leaves, double distance) {
  const auto bark = Tone(Hex(0x8a6552), distance), leaf = Tone(leaves, distance), dark = Shaded(leaf, 0.36);
  const double width = height * 0.86, trunk = height * 0.055;
  const QPointF crown(x, base - height * 0.64);
  Soft(p, Oval({x + height * 0.04, base}, height * 0.3, height * 0.03), Clear(Shaded(Tone(Hex(0x4f8a4a)), 0.6), 0.45),
       height * 0.02);
  Fill(p,
       Shape({{x - trunk * 0.8, base - height * 0.5, true},
              {x + trunk * 0.8, base - height * 0.5, true},
              {x + trunk * 0.85, base - height * 0.1},
              {x + trunk * 1.25, base, true},
              {x - trunk * 1.25, base, true},
              {x - trunk * 0.85, base - height * 0.1}}),
       Across({x - trunk, 0}, {x + trunk, 0}, {{0, Bright(bark, 0.15)}, {1, Shaded(bark, 0.6)}}));
  for (int side : {-1, 1})
    Fill(p,
         Stroke({{x, base - height * 0.3},
                 {x + side * width * 0.12, base - height * 0.46},
                 {x + side * width * 0.26, base - height * 0.6}},
                trunk, 0.02, 0.8),
         Shaded(bark, 0.3));

  // Some large boughs, the ones behind dark; each carries small tufts that grow brighter towards the light.
  struct Bough {
    QPointF place;
    double size;
  };
  std::vector<Bough> boughs;
  for (int i = 0; i < 9; ++i) {
    // Nine boughs form a ring, every third one pulled further in so that the outline is uneven; a
    // tenth in the middle closes the gap.
    const double angle = 6.2832 * (i + 0.5 * Chance(seed, i)) / 9, reach = i % 3 ? 0.29 : 0.2;
    boughs.push_back({crown + QPointF(std::cos(angle) * width * reach, std::sin(angle) * height * reach * 0.72),
                      0.36 + 0.12 * Chance(seed, i + 10)});
  }
  boughs.push_back({crown, 0.5});
  // All dark shapes come before any bright tuft. Painting them bough by bough would let a dark one
  // cover its neighbour's lit leaves.
  for (auto& bough : boughs)
    Fill(p, Tufts(seed + 3, bough.place, width * bough.size, height * bough.size * 0.74, 11), dark);
  // Lowest first, so higher and brighter boughs overlap the ones below. The position after sorting
  // also picks the tuft numbers, so another order changes the shapes.
  std::ranges::sort(boughs, {}, [](auto& bough) { return -bough.place.y(); });
  for (std::size_t b = 0; b < boughs.size(); ++b) {
    const auto& [place, size] = boughs[b];
    for (int i = 0; i < 7; ++i) {
      // Ten numbers per bough leave room for seven tufts. The offsets 40 and 140 then use 40 to
      // 136 and 140 to 236, so angles and reaches never share a roll.
      const int number = static_cast<int>(b) * 10 + i;
      // The square root spreads tufts evenly over the area; without it they would crowd in the
      // middle.
      const double angle = 6.2832 * Chance(seed, number + 40),
                   reach = 0.34 * std::sqrt(Chance(seed, number + 140)) * size;
      const QPointF tuft = place + QPointF((std::cos(angle) * reach - 0.03) * width,
                                           (std::sin(angle) * reach * 0.7 - 0.05 * i / 7.0) * height);
      // Height above the crown's centre counts most, then lying to the left, then a later i. A
      // tuft a quarter of the height up, with i 4, gets 0.5 + 0.325 + 0.14 = 0.965, close to the
      // brightest tone.
      const double light = std::clamp(
          0.5 - (tuft.y() - crown.y()) / height * 1.3 - (tuft.x() - crown.x()) / width * 0.35 + i * 0.035, 0.0, 1.0);
      // The two halves meet at the plain leaf colour when light is 0.5, so there is no jump
      // between them.
      const auto color = light < 0.5 ? Mix(dark, leaf, light * 2) : Mix(leaf, Bright(leaf, 0.6), light * 2 - 1);
      const double wide = size * (0.5 - 0.05 * i);
      Fill(p, Tufts(seed + number, tuft, width * wide, height * 0.72 * wide, 9), color);
    }
  }
}

// The dark body is centred on base, so half of it hangs below that line. Lighter tufts, set
// slightly to the left and upwards, go over it.
void Scene::Bush(int seed, double x, double base, double width, QColor leaves, double distance) {
  const auto leaf = Tone(leaves, distance);
  Fill(p, Tufts(seed, {x, base}, width, width * 0.5, 12), Shaded(leaf, 0.45));
  for (int i = 0; i < 7; ++i)
    Fill(p,
         Tufts(seed + i, {x + (Chance(seed, i) - 0.55) * width * 0.7, base - width * 0.1 * Chance(seed, i + 9)},
               width * 0.3, width * 0.2, 9),
         Mix(leaf, Bright(leaf, 0.4), Chance(seed, i + 20) * 0.7));
}

void Scene::Grass(double top, double bottom, QColor color) {
  const auto grass = Tone(color);
  const QRectF field(0, top, ScreenWidth, bottom - top);
  p.fillRect(field, Across(field.topLeft(), field.bottomLeft(),
                           {{0, Mix(grass, hour.air, 0.35)}, {0.4, grass}, {1, Shaded(grass, 0.3)}}));
  for (int i = 0; i < 260; ++i) {
    // Blades crowd towards the far edge and grow from 5 to 35 pixels with depth. They are not
    // clipped: roots can hang up to 14 pixels below bottom, and tips can rise above top.
    const double depth = std::pow(Chance(21, i), 1.5), y = top + depth * (bottom - top),
                 x = Chance(22, i) * ScreenWidth, size = 5 + 30 * depth;
    Fill(
        p,
        Stroke(
            {{x, y + size * 0.4}, {x + size * 0.1, y - size * 0.3}, {x + size * 0.4 * (Chance(23, i) - 0.3), y - size}},
            1 + 4 * depth, 0.05, 0.9),
        Clear(i % 2 ? Bright(grass, 0.3) : Shaded(grass, 0.4), 0.6));
  }
}

void Scene::Petals(int seed, int count, QColor color, double size) {
  for (int i = 0; i < count; ++i) {
    // The cube leaves few petals near: 0.5 gives 0.125. Those above 0.35, from a Chance of about
    // 0.7, are large and drawn blurred.
    const double near = std::pow(Chance(seed, i + 300), 3), reach = size * (0.6 + 2.2 * near);
    // The art:: prefix is needed because Scene::At hides the free function. Offsets of 100 keep
    // place, turn and nearness on separate rolls up to a count of 100.
    art::At(p, {Chance(seed, i) * ScreenWidth, Chance(seed, i + 100) * ScreenHeight}, Chance(seed, i + 200) * 360, 1,
            [&] {
              const auto petal = Shape({{0, -reach},
                                        {reach * 0.55, -reach * 0.1},
                                        {reach * 0.12, reach, true},
                                        {0, reach * 0.7, true},
                                        {-reach * 0.12, reach, true},
                                        {-reach * 0.55, -reach * 0.1}});
              if (near > 0.35) Soft(p, petal, Clear(Tone(color), 0.75), reach * 0.35);
              else Fill(p, petal, Clear(Tone(color), 0.9));
            });
  }
}

void Scene::School(QRectF front, double distance) {
  const auto wall = Tone(Hex(0xfbf4e6), distance), trim = Tone(Hex(0xd3c4ad), distance),
             roof = Tone(Hex(0x5f7fb8), distance);
  // Glass mirrors the sky's colours and takes only a little of the wall, so the windows change
  // with the hour.
  const auto glass = Mix(Mix(hour.skyMiddle, hour.skyTop, 0.35), wall, 0.15);
  // Divides part into equal cells. A window fills 0.16 to 0.84 of its cell's width and 0.22 to
  // 0.74 of its height, which leaves room for the ledge at 0.88.
  const auto wing = [&](QRectF part, int floors, int columns) {
    p.fillRect(part, Across(part.topLeft(), part.bottomRight(), {{0, Bright(wall, 0.3)}, {1, Mix(wall, trim, 0.55)}}));
    p.fillRect(QRectF(part.left() - 8, part.top() - 12, part.width() + 16, 14), roof);
    const double tall = part.height() / floors, wide = part.width() / columns;
    for (int row = 0; row < floors; ++row) {
      p.fillRect(QRectF(part.left(), part.top() + row * tall + tall * 0.88, part.width(), tall * 0.07), trim);
      for (int column = 0; column < columns; ++column) {
        const QRectF window(part.left() + (column + 0.16) * wide, part.top() + (row + 0.22) * tall, wide * 0.68,
                            tall * 0.52);
        // The roll depends on row and column alone, so the same windows are lit on each call, and
        // the tower repeats the pattern of the long wing.
        const bool lamp = hour.stars && Chance(row + 7, column) > 0.6;
        p.fillRect(window.adjusted(-3, -3, 3, 3), Bright(wall, 0.5));
        p.fillRect(window, Across(window.topLeft(), window.bottomRight(),
                                  {{0, lamp ? Hex(0xfff0b8) : Bright(glass, 0.35)},
                                   {0.5, lamp ? Hex(0xffe08a) : glass},
                                   {1, Shaded(glass, 0.3)}}));
        p.fillRect(QRectF(window.center().x() - 1.5, window.top(), 3, window.height()), Bright(wall, 0.5));
        p.fillRect(QRectF(window.left(), window.top(), window.width(), window.height() * 0.14),
                   Clear(Shaded(wall, 0.9), 0.35));
      }
    }
  };
  const double middle = front.width() * 0.2;
  wing({front.left(), front.top() + front.height() * 0.2, front.width(), front.height() * 0.8}, 3, 22);
  const QRectF tower(front.center().x() - middle / 2, front.top(), middle, front.height());
  // The shadow must come before the tower, which covers all but the strip of up to 34 pixels on
  // its right.
  Soft(p, Rounded(tower.adjusted(10, 10, 34, 0), 0), Clear(Shaded(wall, 1), 0.35), 12);
  wing(tower, 4, 5);
  Fill(p,
       Shape({{tower.left() - 14, tower.top() - 10, true},
              {tower.center().x(), tower.top() - tower.width() * 0.34, true},
              {tower.right() + 14, tower.top() - 10, true}}),
       Across(tower.topLeft(), tower.topRight(), {{0, Bright(roof, 0.25)}, {1, Shaded(roof, 0.3)}}));
  const QPointF clock(tower.center().x(), tower.top() + tower.height() * 0.1);
  const double size = tower.width() * 0.105;
  Fill(p, Circle(clock, size * 1.18), trim);
  Fill(p, Circle(clock, size), palette::White);
  Fill(p, Stroke({{clock.x(), clock.y()}, {clock.x(), clock.y() - size * 0.75}}, size * 0.13, 0, 0), palette::Ink);
  // This hand points 0.45 right and 0.25 down, about 119 degrees from the top. With the long hand
  // upright the clock reads four.
  Fill(p, Stroke({{clock.x(), clock.y()}, {clock.x() + size * 0.45, clock.y() + size * 0.25}}, size * 0.15, 0, 0),
       palette::Ink);
  const QRectF door(tower.center().x() - tower.width() * 0.2, front.bottom() - front.height() * 0.17,
                    tower.width() * 0.4, front.height() * 0.17);
  // The frame stands out at the sides and top but not below, so the door stays level with the
  // ground.
  p.fillRect(door.adjusted(-8, -8, 8, 0), trim);
  p.fillRect(door, Shaded(glass, 0.45));
}

void Scene::Lamp(double x, double base, double height) {
  const auto metal = Tone(Hex(0x4a5a80));
  p.fillRect(QRectF(x - height * 0.012, base - height, height * 0.024, height), metal);
  const QPointF bulb(x, base - height);
  // Dusk is recognised by its address, not by its colours, so the Scene has to hold that very
  // object; a copy with stars unset gets no glow.
  if (hour.stars || &hour == &Dusk) Glow(p, bulb, height * 0.8, Clear(Hex(0xffe2a0), 0.7));
  Fill(p, Oval(bulb, height * 0.05, height * 0.06), Hex(0xfff6d8));
  Fill(p,
       Shape({{x - height * 0.07, base - height * 1.03, true},
              {x, base - height * 1.1, true},
              {x + height * 0.07, base - height * 1.03, true}}),
       metal);
}

// Takes screen points in order around the edge, and needs at least one, since front() on an empty
// vector is undefined.
void Scene::Quad(const std::vector<QPointF>& corners, const QBrush& brush) {
  QPainterPath path(corners.front());
  for (auto& corner : corners) path.lineTo(corner);
  path.closeSubpath();
  Fill(p, path, brush);
}

// The gradient runs between the projected far and near edges, so the shading follows the floor
// whatever its depth.
void Scene::Floor(double left, double right, double near, double far, QColor color) {
  const auto tone = Tone(color);
  Quad({At(left, 0, near), At(right, 0, near), At(right, 0, far), At(left, 0, far)},
       Across(At(0, 0, far), At(0, 0, near), {{0, Bright(tone, 0.25)}, {1, Shaded(tone, 0.22)}}));
}

void Scene::Ceiling(double left, double right, double height, double near, double far, QColor color) {
  const auto tone = Tone(color);
  Quad({At(left, height, near), At(right, height, near), At(right, height, far), At(left, height, far)},
       Across(At(0, height, far), At(0, height, near), {{0, tone}, {1, Shaded(tone, 0.25)}}));
}

// The gradient's second point takes x from the near edge but y from the far one. That keeps it
// horizontal, with shade lines as upright as the wall.
void Scene::SideWall(double x, double bottom, double top, double near, double far, QColor color) {
  const auto tone = Tone(color);
  Quad({At(x, bottom, near), At(x, top, near), At(x, top, far), At(x, bottom, far)},
       Across(At(x, 0, far), QPointF(At(x, 0, near).x(), At(x, 0, far).y()),
              {{0, Shaded(tone, 0.08)}, {1, Shaded(tone, 0.3)}}));
}

// Needs left < right and bottom < top: y points up in metres but down on the screen, so top gives
// the rectangle's upper corner.
void Scene::BackWall(double z, double left, double right, double bottom, double top, QColor color) {
  const auto tone = Tone(color);
  const QRectF wall(At(left, top, z), At(right, bottom, z));
  p.fillRect(wall, Across(wall.topLeft(), wall.bottomRight(), {{0, Bright(tone, 0.15)}, {1, Shaded(tone, 0.14)}}));
}

// The camera stands at x = 0, so a left side shows only when left > 0, a right side when right <
// 0, the top below eye height and the bottom above it. A table from -1 to 1 with top 0.8 shows
// just top and front. The front goes last and covers the inner edges.
void Scene::Box(double left, double right, double bottom, double top, double near, double far, QColor color) {
  const auto tone = Tone(color);
  if (left > 0)
    Quad({At(left, bottom, near), At(left, top, near), At(left, top, far), At(left, bottom, far)}, Shaded(tone, 0.5));
  if (right < 0)
    Quad({At(right, bottom, near), At(right, top, near), At(right, top, far), At(right, bottom, far)},
         Shaded(tone, 0.5));
  if (top < eye)
    Quad({At(left, top, near), At(right, top, near), At(right, top, far), At(left, top, far)}, Bright(tone, 0.3));
  if (bottom > eye)
    Quad({At(left, bottom, near), At(right, bottom, near), At(right, bottom, far), At(left, bottom, far)},
         Shaded(tone, 0.6));
  const QRectF front(At(left, top, near), At(right, bottom, near));
  p.fillRect(front, Across(front.topLeft(), front.bottomRight(), {{0, tone}, {1, Shaded(tone, 0.22)}}));
}

void Scene::Beams(QPointF from, QPointF towards, int count, double strength) {
  const auto way = towards - from;
  // At right angles to the beams and 0.09 of their length, so the fan's width grows with the
  // distance between the two points.
  const QPointF across(-way.y() * 0.09, way.x() * 0.09);
  for (int i = 0; i < count; ++i) {
    // Spreads beams over -1 to 1 with one slot each: count 4, i 0 and a Chance of 0.5 give -0.75.
    // Offsets of 3 at the start and 8 at the end make them spread apart.
    const double at = (i + 0.2 + 0.6 * Chance(31, i)) / count * 2 - 1, wide = 0.4 + 0.9 * Chance(32, i);
    const QPointF start = from + across * at * 3, end = towards + across * at * 8;
    QPainterPath beam(start - across * wide * 0.3);
    for (auto point : {start + across * wide * 0.3, end + across * wide, end - across * wide}) beam.lineTo(point);
    Soft(p, beam, Clear(hour.light, strength * (0.5 + 0.5 * Chance(33, i))), 22);
  }
}

// The colour is used as given, without Tone. Squaring favours small discs: 0.5 gives a radius of
// 15.5 out of a possible 44.
void Scene::Bokeh(int seed, int count, QColor color) {
  for (int i = 0; i < count; ++i) {
    const QPointF place(Chance(seed, i) * ScreenWidth, Chance(seed, i + 100) * ScreenHeight);
    const double size = 6 + 38 * std::pow(Chance(seed, i + 200), 2);
    Fill(p, Circle(place, size), Clear(color, 0.08 + 0.16 * Chance(seed, i + 300)));
  }
}

// strength scales only the glow; the shade in the corners stays the same.
void Scene::Finish(QPointF light, double strength) {
  Glow(p, light, 1500, Clear(hour.light, 0.34 * strength));
  // Corners away from the light lie in a thin shade.
  QRadialGradient edge(QPointF(960 + (light.x() - 960) * 0.35, 420), 1350);
  edge.setColorAt(0.6, Clear(Shaded(hour.skyTop, 0.8), 0));
  edge.setColorAt(1, Clear(Shaded(hour.skyTop, 0.8), 0.22));
  p.fillRect(Screen, edge);
}

}  // namespace art
