/*
 * Holds the table of shared moments, paints them and registers their pictures. PaintMoment builds
 * one in layers: the place, the people, an optional table with things, then light and drifting
 * petals. AddMemories does not call it; its pictures ask for a scene named "memory/" and the
 * moment's id, whole or cropped around a face. The order of guests in the table matters to both:
 * later ones are painted over earlier ones, and the last is taken as the one in front.
 */
#include "standin/art/memories.h"

#include "standin/art/brush.h"
#include "standin/art/families.h"
#include "standin/art/glyphs.h"
#include "standin/art/palette.h"
#include "standin/art/scenery.h"
#include "standin/art/scenes.h"

namespace art {

using palette::Hex;

namespace {

constexpr QColor Warm = Hex(0xff9a5a), Blue = Hex(0x2f3f9a), Violet = Hex(0x6a4fa8), Petal = Hex(0xffb7cf),
                 Spark = Hex(0xfff0b0);
constexpr auto Open = Opened::Open, Half = Opened::Half, Closed = Opened::Closed;

// The table is built on the first call and then lives until the program ends, so spans and
// references into it stay valid. An empty colour is an invalid QColor and means none: no tint for
// the air, or nothing drifting. A new guest who should stand in front belongs at the end of the
// list, and every moment needs at least one guest, because AddMemories reads the last.
const std::vector<Moment>& All() {
  static const std::vector<Moment> moments{
      {"10001",
       "桜の下で",
       "30122",
       {},
       {{"101101", 1330, 520, 1.12, 4, {"SecondCameraIn", 1.3, Face::Delighted, Open, Open}},
        {"100101", 740, 500, 1.25, -4, {"VictoryLoop", 0.3, Face::Delighted, Open, Open}}},
       {},
       Petal},
      {"10002",
       "部室の午後",
       "20012",
       {},
       {{"101101", 1420, 470, 1.0, 2, {"IdlingLoop", 1, Face::Delighted, Open, Open}},
        {"100501", 520, 450, 1.05, -2, {"Animation_3_In", 1.2, Face::Normal}},
        {"100101", 970, 470, 1.15, 3, {"IdlingLoop", 0, Face::Custom, Open, Open}}},
       {{Notebook, {palette::Coral, palette::White, "quill"}, 960, 880, 210},
        {Teacup, {palette::Mint, palette::Bronze}, 1400, 890, 190},
        {Camera, {palette::Silver, Hex(0xa8704f)}, 520, 900, 200}},
       {}},
      {"10003",
       "星を数える夜",
       "20021",
       Blue,
       {{"101201", 1440, 560, 0.95, 4, {"IdlingLoop", 1, Face::Normal}},
        {"100601", 560, 560, 0.98, -4, {"Animation_3_In", 1, Face::Surprised, Open, Half}},
        {"100201", 990, 560, 1.12, 2, {"VictoryLoop", 0.2, Face::Shy, Open, Half}}},
       {},
       Spark},
      {"10004",
       "ゴールテープ",
       "20017",
       {},
       {{"100701", 1330, 500, 1.12, 6, {"Animation_4_In", 1.2, Face::Delighted, Open, Open}},
        {"100301", 720, 490, 1.2, -5, {"Animation_4_In", 1.2, Face::Custom, Open, Open}}},
       {},
       palette::Lemon},
      {"10005",
       "はじめての合奏",
       "20018",
       {},
       {{"100901", 1440, 500, 1.05, 3, {"IdlingLoop", 1.2, Face::Delighted, Open, Open}},
        {"100801", 500, 480, 1.05, -3, {"IdlingLoop", 1, Face::Shy, Open, Half}},
        {"100401", 970, 490, 1.2, -4, {"VictoryLoop", 0.2, Face::Custom, Open, Open}}},
       {},
       palette::Lemon},
      {"10006",
       "夕焼けの屋上",
       "20013",
       Warm,
       {{"100201", 1260, 520, 1.15, 4, {"IdlingLoop", 1, Face::Delighted, Open, Closed}},
        {"100801", 700, 500, 1.2, -3, {"Animation_3_In", 1, Face::Shy}}},
       {},
       {}},
      {"10007",
       "海までの寄り道",
       "20019",
       {},
       {{"100301", 1440, 480, 1.05, 4, {"IdlingLoop", 1, Face::Custom, Open, Open}},
        {"104201", 500, 500, 1.08, -4, {"IdlingLoop", 1.2, Face::Normal, Open, Open}},
        {"100701", 970, 510, 1.22, 3, {"VictoryLoop", 0.2, Face::Delighted, Open, Open}}},
       {},
       {}},
      {"10008",
       "図書室の約束",
       "20016",
       {},
       {{"100901", 1290, 470, 1.12, 3, {"IdlingLoop", 1, Face::Shy, Open, Half}},
        {"100501", 690, 450, 1.15, -2, {"IdlingLoop", 0, Face::Normal}}},
       {{Textbook, {Hex(0x8a6fb8), palette::White, "quill"}, 700, 880, 210},
        {Textbook, {palette::Rose, palette::White, "heart"}, 1280, 890, 210},
        {Lantern, {Hex(0x6f7fa8), palette::Lemon}, 1000, 850, 220}},
       {}},
      {"10009",
       "甘い時間",
       "20023",
       {},
       {{"100401", 1290, 470, 1.12, 4, {"IdlingLoop", 1, Face::Custom, Open, Open}},
        {"100901", 690, 470, 1.15, -3, {"IdlingLoop", 1.2, Face::Delighted, Open, Open}}},
       {{Parfait, {palette::Rose, Hex(0xffe0a8)}, 690, 840, 260},
        {Parfait, {palette::Orange, Hex(0xfff0c8)}, 1290, 840, 260},
        {Drink, {palette::Mint, palette::Coral, "heart"}, 1000, 880, 200}},
       {}},
      {"10010",
       "中庭のお昼",
       "20024",
       {},
       {{"101101", 1300, 470, 1.12, 3, {"IdlingLoop", 1, Face::Delighted, Open, Open}},
        {"101001", 690, 450, 1.16, -2, {"IdlingLoop", 0, Face::Surprised, Open, Open}}},
       {{Lunchbox, {palette::Coral, palette::Wood}, 980, 890, 230},
        {Bread, {Hex(0xf5cf7a)}, 620, 910, 190},
        {Drink, {palette::Rose, palette::White, "heart"}, 1400, 870, 210}},
       Petal},
      {"10011",
       "帰りの電車",
       "20027",
       Violet,
       {{"100201", 1250, 510, 1.14, 3, {"IdlingLoop", 1, Face::Normal}},
        {"100101", 720, 510, 1.18, -4, {"IdlingLoop", 1, Face::Delighted, Open, Open}}},
       {},
       {}},
      {"10012",
       "また明日",
       "30123",
       Warm,
       {{"100501", 250, 560, 0.82, -2, {"IdlingLoop", 0, Face::Normal}},
        {"100301", 1680, 550, 0.84, 3, {"VictoryLoop", 0.2, Face::Normal, Open, Open}},
        {"100201", 590, 570, 0.94, -2, {"IdlingLoop", 1, Face::Delighted}},
        {"100401", 1330, 590, 0.95, 4, {"VictoryLoop", 0.6, Face::Custom, Open, Open}},
        {"100101", 960, 560, 1.12, -3, {"VictoryLoop", 0.2, Face::Delighted, Open, Open}}},
       {},
       Petal},
      {"20001",
       "ようこそ、記録部へ",
       "30130",
       {},
       {{"n10002", 1310, 480, 1.12, 2, {"Animation_3_In", 1, Face::Normal}},
        {"n10001", 720, 500, 1.18, -4, {"VictoryLoop", 0.2, Face::Custom, Open, Open}}},
       {},
       palette::White},
  };
  return moments;
}

/// A table runs along the lower edge, with things on it.
void Table(QPainter& p, const std::vector<Prop>& props) {
  // The table top begins at y = 880 and the light line lies across that edge, from 876 to 882.
  // Both are painted before the things, which may rise above the edge and cover it.
  p.fillRect(QRectF(0, 880, 1920, 200),
             Across({0, 880}, {0, 1080}, {{0, Hex(0xf3d2a4)}, {0.6, Hex(0xe3b682)}, {1, Hex(0xb98657)}}));
  p.fillRect(QRectF(0, 876, 1920, 6), Clear(palette::White, 0.6));
  // A thing's x and y are its middle, while painting starts at its corner: the notebook at (960,
  // 880) with size 210 starts at (855, 775) and so reaches 105 above the table's edge.
  for (auto& prop : props)
    At(p, {prop.x - prop.size / 2, prop.y - prop.size / 2}, 0, 1,
       [&] { ShowThing(p, prop.thing, prop.look, prop.size); });
}

}  // namespace

std::span<const Moment> Moments() { return All(); }

void PaintGuest(QPainter& p, const Guest& guest) {
  PaintStudent(p, StudentOf(guest.id), {guest.x, guest.eyes}, guest.scale, guest.lean, guest.pose);
}

// The order of the calls is the depth of the picture. Petals are painted twice, 60 behind the
// people and 18 before them, so that people seem to stand among them. The table comes after the
// people and hides their lower parts; as it is not on their layer, the tint of the air does not
// reach it.
void PaintMoment(QPainter& p, const Moment& moment) {
  const QRectF box(0, 0, ScreenWidth, ScreenHeight);
  PaintScene(p, moment.place, box, {0.5, 0.5}, 1.06, 0.12);
  Scene s(p, Noon);
  if (moment.drifting.isValid()) s.Petals(141, 60, moment.drifting);

  // People get a transparent layer of their own, so that the tint can be limited to them. Its size
  // is fixed and has to agree with ScreenWidth and ScreenHeight, as guests are placed in the same
  // coordinates.
  QImage everybody(1920, 1080, QImage::Format_ARGB32_Premultiplied);
  everybody.fill(Qt::transparent);
  {
    // The block ends this painter before the layer is drawn onto the other one. A new painter does
    // not take over render hints, so they are set again.
    QPainter q(&everybody);
    q.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    for (auto& guest : moment.guests) PaintGuest(q, guest);
    // SourceAtop paints only where the layer already has something and keeps its transparency, so
    // the tint colours the people and leaves the space between them clear. It must be set after
    // the guests are painted, as on an empty layer nothing would appear.
    q.setCompositionMode(QPainter::CompositionMode_SourceAtop);
    if (moment.air.isValid())
      q.fillRect(everybody.rect(),
                 Across({0, 200}, {0, 1080}, {{0, Clear(moment.air, 0.1)}, {1, Clear(moment.air, 0.38)}}));
  }
  p.drawImage(0, 0, everybody);
  if (!moment.props.empty()) Table(p, moment.props);
  if (moment.drifting.isValid()) s.Petals(143, 18, moment.drifting, 15);
  s.Bokeh(145, 30, palette::White);
  Glow(p, {360, 60}, 1300, Clear(Hex(0xfff3d0), 0.3));
}

/// Moments of the story that can hang at home.
constexpr const char* Keepsakes[] = {"10002", "10003", "10007"};

void AddMemories(Catalog& world) {
  // The id is a string of this turn of the loop, so the function below takes a copy of it.
  for (std::string id : Keepsakes) {
    world.Picture("static/ImageFiles/Backgrounds/Character/" + id, "a moment of the story", {1920, 1080},
                  [id](QPainter& p) { p.drawImage(0, 0, SceneNamed("memory/" + id)); });
  }
  for (auto& moment : Moments()) {
    const std::string id = moment.id;
    world.Photograph("bundles/TMB/" + id, moment.title, {1920, 1080},
                     [id](QPainter& p) { p.drawImage(0, 0, SceneNamed("memory/" + id)); });
    // Around the one in front.
    const auto& main = moment.guests.back();
    // The place as a share of the picture, 60 below the eyes. For "10001" the last guest has x =
    // 740 and eyes = 500, which gives about (0.385, 0.519).
    const QPointF face(main.x / ScreenWidth, (main.eyes + 60) / ScreenHeight);
    world.Picture("bundles/IRS/" + id, std::string(moment.title) + ", square", {300, 300},
                  [id, face](QPainter& p) { PaintScene(p, "memory/" + id, {0, 0, 300, 300}, face, 1.35); });
  }
}

}  // namespace art
