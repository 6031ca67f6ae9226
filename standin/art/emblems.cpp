/*
 * Draws the flat signs of the world, from school logos and club signs to chat stamps and music
 * covers. AddEmblems calls one function for each group; these walk their tables and give the
 * catalog a key, a description, a size and a function that paints one row. Layers go from back to
 * front, so the order of the painting calls matters. Many keys are numbered by a row's place in
 * its table, so a row put in the middle shifts the keys after it.
 */
#include <QTransform>
#include <cmath>

#include "standin/art/brush.h"
#include "standin/art/cast.h"
#include "standin/art/families.h"
#include "standin/art/figure.h"
#include "standin/art/glyphs.h"
#include "standin/art/palette.h"
#include "standin/art/scenes.h"

namespace art {

using palette::Hex;

namespace {

using palette::Azure, palette::Coral, palette::Leaf, palette::Lemon, palette::Lilac, palette::Mint, palette::Orange,
    palette::Rose, palette::Sea, palette::Sky, palette::Sun, palette::Violet, palette::White;

// ---- Schools and teams

/// Around (0, 0), 200 wide: a crest for a school, a round badge for a team.
void Crest(QPainter& p, const School& school) {
  // The gold shield is 208 in size and the coloured one on it 182, which leaves a gold border of
  // about 13 at the sides.
  Body(p, Glyph("shield", {0, 0}, 208), palette::Gold, 5);
  Body(p, Glyph("shield", {0, -2}, 182), school.color, 4);
  Fill(p, Glyph(school.glyph, {0, -14}, 92), White);
  for (int side : {-1, 1}) Fill(p, Stroke({{side * 62.0, 30}, {side * 34.0, 58}, {0, 70}}, 9, 0.3, 0.1), school.accent);
}

void Badge(QPainter& p, const Team& team) {
  // Twelve turns of 30 degrees close the circle. The small discs reach 88 + 15 = 103 from the
  // middle, and the large one of radius 86, painted after them, covers their inner parts so that
  // only scallops stick out.
  for (int i = 0; i < 12; ++i)
    At(p, {0, 0}, i * 30, 1, [&] { Fill(p, Circle({0, -88}, 15), Shaded(team.color, 0.15)); });
  Body(p, Circle({0, 0}, 86), team.color, 5);
  Rim(p, Circle({0, 0}, 70), Clear(White, 0.75), 4);
  // The same glyph, 4 lower and half clear, serves as a shadow and so has to come before the white
  // one.
  Fill(p, Glyph(team.glyph, {0, 4}, 92), Clear(Outline(team.color), 0.5));
  Fill(p, Glyph(team.glyph, {0, 0}, 92), White);
}

template <class Group>
void Logo(QPainter& p, const Group& group, void (*sign)(QPainter&, const Group&)) {
  At(p, {78, 80}, 0, 0.66, [&] { sign(p, group); });
  Write(p, {306, 66}, group.name, {.size = 58, .color = group.color, .edge = White, .edgeWidth = 6}, 310);
  Write(p, {306, 120}, group.english,
        {.size = 21, .color = palette::Ink, .edge = White, .edgeWidth = 4, .spacing = 0.16}, 300);
}

void AddGroups(Catalog& world) {
  for (auto& school : Schools())
    world.Picture("bundles/TSL/" + std::to_string(school.id), school.name, {480, 160},
                  [&](QPainter& p) { Logo(p, school, Crest); });
  for (auto& team : Teams()) {
    const auto id = std::to_string(team.id);
    world.Picture("bundles/TTL/" + id, std::string(team.name) + ", logo", {480, 160},
                  [&](QPainter& p) { Logo(p, team, Badge); });
    world.Picture("bundles/TTE/" + id, std::string(team.name) + ", emblem", {300, 300}, [&](QPainter& p) {
      Soft(p, Circle({150, 158}, 130), Clear(palette::Night, 0.3), 10);
      // A badge reaches about 103 from its middle, so 1.36 brings it to 140 of the 150 there are
      // here, and the icon's 0.6 to 62 of 64.
      At(p, {150, 148}, 0, 1.36, [&] { Badge(p, team); });
    });
    world.Picture("bundles/TTI/" + id, std::string(team.name) + ", icon", {128, 128},
                  [&](QPainter& p) { At(p, {64, 64}, 0, 0.6, [&] { Badge(p, team); }); });
  }
}

// ---- Clubs of players

struct Sign {
  const char* glyph;
  QColor color;
};
constexpr Sign Clubs[] = {{"people", Azure},       {"star", Sun},      {"note", Rose},    {"ball", Leaf},
                          {"book", Sea},           {"camera", Violet}, {"flower", Coral}, {"planet", Hex(0x4f5fb8)},
                          {"cog", palette::Slate}, {"wing", Sky},      {"crown", Orange}, {"leaf", Mint}};

// The number is raised before use, so the keys run from 1 to 12. The painting functions refer to
// the rows themselves, which are static and outlast the loop.
void AddClubs(Catalog& world) {
  int number = 0;
  for (auto& [glyph, color] : Clubs)
    world.Picture("bundles/TCI/" + std::to_string(++number), std::string("club sign: ") + glyph, {188, 188},
                  [&](QPainter& p) {
                    const QRectF box(0, 0, 188, 188);
                    p.fillRect(box, Across({0, 0}, {188, 188}, {{0, Lit(color, 0.35)}, {1, Shaded(color, 0.1)}}));
                    Burst(p, box.center(), 200, 5, 36, Clear(White, 0.1));
                    Fill(p, Glyph(glyph, {94, 99}, 104), Clear(Outline(color), 0.4));
                    Fill(p, Glyph(glyph, {94, 94}, 104), White);
                  });
}

// ---- Frames around a player's picture

struct Ring {
  const char* name;
  QColor from, to;
  const char* ornament;
};
constexpr Ring Rings[] = {
    {"はじまりのフレーム", Sky, Azure, ""},           {"桜のフレーム", palette::Blossom, Rose, "flower"},
    {"星空のフレーム", Lilac, Hex(0x4f5fb8), "star"}, {"若葉のフレーム", Mint, Leaf, "leaf"},
    {"音楽のフレーム", Lemon, Orange, "note"},        {"王冠のフレーム", Lemon, Sun, "crown"}};

void AddRings(Catalog& world) {
  int number = 0;
  for (auto& [name, from, to, ornament] : Rings)
    world.Picture("bundles/TPIF/" + std::to_string(++number), name, {188, 188}, [&](QPainter& p) {
      // One disc cut out of another leaves a band 14 wide, with a hole that stays unpainted for
      // the player's picture.
      const auto ring = Circle({94, 94}, 92) - Circle({94, 94}, 78);
      Fill(p, ring, Across({20, 0}, {168, 188}, {{0, from}, {1, to}}));
      Rim(p, Circle({94, 94}, 92), Outline(to), 2);
      Rim(p, Circle({94, 94}, 78), White, 3);
      if (!*ornament) return;
      for (int i = 0; i < 5; ++i) {
        // Turns a point about (0, 0) and then moves it to the middle of the frame. The angles run
        // from 110 to 250 and lie evenly about the bottom; the third is 180, which gives (94,
        // 168), and its ornament is the larger one.
        const auto place = QTransform().rotate(110 + i * 35).map(QPointF(0, -74)) + QPointF(94, 94);
        const double size = i == 2 ? 34 : 24;
        Rim(p, Glyph(ornament, place, size), Outline(to), 7);
        Fill(p, Glyph(ornament, place, size), Bright(from, 0.4));
      }
    });
}

// ---- Titles that a player can bear

void AddTrophies(Catalog& world) {
  struct Plate {
    const char *name, *glyph;
    QColor from, to;
  };
  // Static because the painting functions keep references to the rows, which must not end with
  // this function.
  static constexpr Plate Plates[] = {{"blue", "leaf", Sky, Azure},
                                     {"silver", "star", White, palette::Silver},
                                     {"gold", "crown", Lemon, Sun},
                                     {"rainbow", "flower", Rose, Azure}};
  for (auto& [name, glyph, from, to] : Plates)
    world.Picture(
        std::string("bundles/TTF/") + name, std::string("plate of a title, ") + name, {560, 120}, [&](QPainter& p) {
          const auto plate = Shape(
              {{30, 14, true}, {530, 14, true}, {552, 60, true}, {530, 106, true}, {30, 106, true}, {8, 60, true}});
          Soft(p, plate.translated(0, 5), Clear(palette::Night, 0.3), 7);
          Fill(p, plate, Across({0, 0}, {560, 120}, {{0, Bright(from, 0.3)}, {0.5, from}, {1, to}}));
          Rim(p, plate, Outline(to), 3);
          Fill(p, Shape({{112, 28, true}, {516, 28, true}, {532, 60, true}, {516, 92, true}, {112, 92, true}}),
               Clear(White, 0.72));
        });
  static constexpr Sign Marks[] = {{"question", palette::Slate},
                                   {"pencil", Azure},
                                   {"shield", Sea},
                                   {"trophy", Sun},
                                   {"heart", Rose},
                                   {"people", Leaf},
                                   {"crown", Orange},
                                   {"planet", Violet}};
  int number = 0;
  // Here the number is used before it is raised, so these keys run from 0 to 7, while the other
  // counts start at 1.
  for (auto& [glyph, color] : Marks)
    world.Picture("bundles/TTT/" + std::to_string(number++), std::string("sign of a title: ") + glyph, {96, 96},
                  [&](QPainter& p) {
                    Body(p, Circle({48, 48}, 42), color, 4);
                    Fill(p, Glyph(glyph, {48, 48}, 50), White);
                  });
  number = 0;
  // The loop's colour is gone after its round, so each function takes a copy.
  for (QColor color : {palette::Bronze, palette::Silver, palette::Gold, Rose})
    world.Picture("bundles/TTS/" + std::to_string(++number), "step of a title", {32, 32},
                  [color](QPainter& p) { Body(p, Star({16, 17}, 14), color, 2); });
  number = 0;
  for (QColor color : {palette::Bronze, palette::Silver, palette::Gold, Rose, Violet})
    world.Picture("bundles/TVI/" + std::to_string(++number), "rank of honour", {300, 300}, [color](QPainter& p) {
      Glow(p, {150, 150}, 148, Clear(color, 0.5));
      for (int side : {-1, 1})
        for (int i = 0; i < 6; ++i) {
          // The leaves start 35 degrees from the bottom and climb in steps of 23 to 150, mirrored
          // by side. That leaves a gap of 70 degrees below and 60 above.
          const auto place = QTransform().rotate(side * (35 + i * 23)).map(QPointF(0, 112)) + QPointF(150, 150);
          Body(p, Glyph("leaf", place, 40), Bright(color, 0.2), 2.4);
        }
      Body(p, Circle({150, 150}, 82), color, 5);
      Fill(p, Glyph("crown", {150, 152}, 92), White);
    });
}

// ---- Stamps for the chat

struct Stamp {
  // The student's id only finds the figure. The stamp's key is its place in the table, so one
  // student can have several rows.
  const char *student, *words;
  Face face;
  Opened mouth;
  QColor color;
};
constexpr Stamp Stamps[] = {
    {"100101", "おはよう！", Face::Delighted, Opened::Open, Orange},
    {"100401", "ありがとう", Face::Custom, Opened::Open, Rose},
    {"100301", "がんばろう！", Face::Normal, Opened::Open, Coral},
    {"100201", "おやすみ…", Face::Shy, Opened::Closed, Violet},
    {"100501", "なるほど", Face::Normal, Opened::Closed, Sea},
    {"100701", "おつかれさま！", Face::Delighted, Opened::Open, Azure},
    {"100801", "ごめん…", Face::Sad, Opened::Closed, palette::Slate},
    {"100901", "すごい！", Face::Surprised, Opened::Open, Rose},
    {"101001", "まかせて！", Face::Custom, Opened::Open, Leaf},
    {"101101", "りょうかい", Face::Delighted, Opened::Closed, Leaf},
    {"100601", "えっ？", Face::Confused, Opened::Half, Violet},
    {"104201", "やったー！", Face::Delighted, Opened::Open, Coral},
    {"101201", "いってらっしゃい", Face::Normal, Opened::Half, Azure},
    {"n10001", "通信中だよ！", Face::Custom, Opened::Open, Sky},
    {"n10002", "確認しました", Face::Normal, Opened::Closed, Violet},
    {"100101", "部室で待ってるね", Face::Normal, Opened::Open, Coral},
};

void PaintStamp(QPainter& p, const Stamp& stamp) {
  // The bust gets an image of its own, clear at first, because its alpha is needed again as the
  // shape of the white edge.
  QImage bust(300, 300, QImage::Format_ARGB32_Premultiplied);
  bust.fill(Qt::transparent);
  {
    QPainter q(&bust);
    q.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    // Keeps the bust 8 away from either side, enough for the white edge of 7, and ends it at 240
    // with round corners. The top of the clip lies above the picture, at -60.
    q.setClipPath(Rounded({8, -60, 284, 300}, 90));
    PaintStudent(q, StudentOf(stamp.student), {150, 136}, 0.6, -3, {.face = stamp.face, .mouth = stamp.mouth});
  }
  // A white edge, like that of a sticker.
  QImage edge = bust;
  {
    QPainter q(&edge);
    // SourceIn keeps the alpha that is there and replaces the colours, so the copy becomes a white
    // silhouette.
    q.setCompositionMode(QPainter::CompositionMode_SourceIn);
    q.fillRect(edge.rect(), White);
  }
  // Twenty silhouettes, each moved by 7 and 18 degrees on from the last, go once round and widen
  // the shape by 7. The bust then covers all but that edge.
  for (int i = 0; i < 20; ++i) p.drawImage(QTransform().rotate(i * 18).map(QPointF(0, 7)), edge);
  p.drawImage(0, 0, bust);
  // Written twice: the dark edge of 10 shows past the white one of 7 as a thin line, so it has to
  // be first.
  Write(p, {150, 252}, stamp.words, {.size = 46, .color = palette::Ink, .edge = palette::Ink, .edgeWidth = 10}, 262);
  Write(p, {150, 252}, stamp.words, {.size = 46, .color = stamp.color, .edge = White, .edgeWidth = 7}, 262);
}

void AddStamps(Catalog& world) {
  int number = 0;
  for (auto& stamp : Stamps)
    world.Picture("bundles/TSI/" + std::to_string(++number), std::string("stamp: ") + stamp.words, {300, 300},
                  [&](QPainter& p) { PaintStamp(p, stamp); });
}

// ---- Covers of the music

struct Cover {
  // The id ends the key and the place picks the scene behind the cover, so these rows can change
  // order without changing keys.
  const char *id, *title, *place;
  QColor color;
};
constexpr Cover Covers[] = {
    {"50002", "放課後へ", "30122", Azure},      {"10010", "また明日", "20026", Violet},
    {"10001", "朝のひだまり", "20011", Orange}, {"10002", "窓辺の灯り", "20029", Lilac},
    {"10005", "甘い寄り道", "20023", Rose},     {"10015", "深呼吸", "20015", Sky},
    {"10016", "よーいドン！", "20017", Coral},  {"10017", "決勝戦", "20013", Hex(0xe0504a)},
    {"10024", "好敵手", "30130", Azure},        {"20001", "いい一日", "20028", Orange},
    {"20002", "友だちの手紙", "20012", Leaf},   {"20003", "帰り道", "20020", Sea},
};

void AddCovers(Catalog& world) {
  for (auto& cover : Covers)
    world.Picture(
        std::string("bundles/TCC/") + cover.id, std::string("cover: ") + cover.title, {300, 300}, [&](QPainter& p) {
          const QRectF box(0, 0, 300, 300);
          PaintScene(p, cover.place, box, {0.5, 0.5}, 1, 0.05);
          p.fillRect(box, Across({0, 0}, {300, 300}, {{0, Clear(cover.color, 0.1)}, {1, Clear(cover.color, 0.55)}}));
          Rim(p, Circle({214, 96}, 58), Clear(White, 0.85), 7);
          Fill(p, Glyph("note", {210, 96}, 60), White);
          // The pale band covers the lowest 88 of the scene, so that both lines of text stay
          // legible on it.
          p.fillRect(QRectF(0, 212, 300, 88), Clear(White, 0.86));
          Write(p, {150, 246}, cover.title, {.size = 40, .color = Shaded(cover.color, 0.3)}, 260);
          Write(p, {150, 281}, "AFTER SCHOOL CHRONICLE", {.size = 13, .color = palette::Slate, .spacing = 0.14}, 260);
        });
}

}  // namespace

// Each group has key beginnings of its own, so equal numbers in two groups don't clash.
void AddEmblems(Catalog& world) {
  AddGroups(world);
  AddClubs(world);
  AddRings(world);
  AddTrophies(world);
  AddStamps(world);
  AddCovers(world);
}

}  // namespace art
