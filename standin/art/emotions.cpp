/*
 * Paints fifteen signs of emotion onto one sheet and writes the JSON figure that shows them. The
 * table of names and painters drives both halves: AddEmotions paints entry i into cell i of the
 * sheet, while Icons names that cell as a region and builds a pop clip, a swaying loop and a
 * trigger around it. Each half works out the cell from the index by itself, so their arithmetic
 * has to agree. The painters draw about the origin, which is moved to the middle of the cell
 * before each one runs.
 */
#include <array>

#include "base/json.h"
#include "standin/art/brush.h"
#include "standin/art/families.h"
#include "standin/art/glyphs.h"
#include "standin/art/palette.h"

/// The signs of emotion that pop up beside a head, as one small figure.
namespace art {

namespace {

constexpr int Cell = 180, Columns = 5;
constexpr double Detail = 1.3;  // pixels for each unit
constexpr const char* Sheet = "VE/emotions.png";

/// A sign in a white rim, so that it can be read on hair and sky.
void Sign(QPainter& p, const QPainterPath& shape, QColor color) {
  // The rim has to come first: painted later, it would lie over the coloured body.
  Rim(p, shape, palette::White, 16);
  Body(p, shape, color, 4);
}
void Word(QPainter& p, const QString& text, QColor color) {
  auto letters = Letters(text, 120);
  letters.translate(-letters.boundingRect().center());
  Sign(p, letters, color);
}

void Drop(QPainter& p, QPointF place, double size, double turn) {
  At(p, place, turn, 1, [&] { Sign(p, Glyph("drop", {}, size), palette::Sky); });
}
void Puff(QPainter& p, QPointF place, double size) { Sign(p, Oval(place, size, size * 0.8), palette::Cloud); }

/// Four bent lines that meet in an angry temple.
void Vein(QPainter& p) {
  // The four lines become one path before they are painted, so that a single rim runs around them
  // and none cuts into its neighbour.
  QPainterPath vein;
  for (int i = 0; i < 4; ++i)
    vein |= QTransform().rotate(i * 90).map(Stroke({{10, -50}, {14, -16}, {50, -10}}, 15, 0.2, 0.8));
  Sign(p, vein, palette::Coral);
}

struct Emotion {
  const char* name;
  void (*paint)(QPainter&);
};

// The place in this table decides the cell on the sheet, and the name becomes region, state and
// trigger, so names must differ. The size is fixed at 15: a shorter list would still compile and
// leave entries with a null name and painter.
const std::array<Emotion, 15> Emotions{{
    {"Note", [](QPainter& p) { Sign(p, Glyph("note", {}, 112), palette::Sun); }},
    {"Shock", [](QPainter& p) { Sign(p, Glyph("bolt", {}, 118), palette::Lilac); }},
    {"Angry", Vein},
    {"ExclamationMark", [](QPainter& p) { Word(p, "!", palette::Coral); }},
    {"Sweat1", [](QPainter& p) { Drop(p, {}, 96, 12); }},
    {"Sweat2",
     [](QPainter& p) {
       Drop(p, {-40, 8}, 58, -28);
       Drop(p, {0, -18}, 72, 0);
       Drop(p, {42, 10}, 58, 28);
     }},
    {"Heart", [](QPainter& p) { Sign(p, Heart({}, 108), palette::Rose); }},
    {"QuestionMark", [](QPainter& p) { Word(p, "?", palette::Azure); }},
    {"Surprise", [](QPainter& p) { Word(p, "!?", palette::Orange); }},
    {"Sigh",
     [](QPainter& p) {
       Puff(p, {-30, -14}, 16);
       Puff(p, {0, 4}, 24);
       Puff(p, {36, 14}, 34);
     }},
    {"Sparkle",
     [](QPainter& p) {
       for (auto [place, size] : {std::pair(QPointF(-12, 10), 46.0), {{40, -34}, 26.0}, {{34, 44}, 20.0}})
         Sign(p, Star(place, size, 4, 0.3, 0.1), palette::Lemon);
     }},
    {"Silence",
     [](QPainter& p) {
       Sign(p, Rounded({-64, -36, 128, 72}, 34), palette::Paper);
       for (double x : {-32, 0, 32}) Fill(p, Circle({x, 0}, 9), palette::Slate);
     }},
    {"Laugh",
     [](QPainter& p) {
       for (double turn : {-36, 0, 36})
         Sign(p, QTransform().rotate(turn).map(Stroke({{0, -20}, {0, -62}}, 18, 0.1, 0.9)), palette::Sun);
     }},
    {"Dissatisfaction", [](QPainter& p) { Sign(p, Glyph("swirl", {}, 112), palette::Slate); }},
    {"Inspiration", [](QPainter& p) { Sign(p, Glyph("bulb", {}, 116), palette::Lemon); }},
}};

Value::List Keys(std::initializer_list<std::array<double, 3>> keys) {
  Value::List list;
  for (auto& [time, value, ease] : keys) list.push_back(Value::List{time, value, static_cast<int>(ease)});
  return list;
}

/// Each emotion pops up and then sways until the next one.
QByteArray Icons() {
  constexpr int OutBack = 27, InOutSine = 4;
  Value::Object regions, states{{"None", Value::Object{}}}, clips;
  Value::List pictures{""}, ways{Value::Object{{"to", "None"}, {"trigger", "None"}}};
  clips.push_back(
      {"None", Value::Object{{"tracks", Value::Object{{"sign.shows", Value::List(1, Value::List{0, ""})}}}}});
  for (std::size_t i = 0; i < Emotions.size(); ++i) {
    const std::string name = Emotions[i].name;
    const int column = static_cast<int>(i) % Columns, row = static_cast<int>(i) / Columns;
    // Entry 7, QuestionMark, falls in column 2, row 1. Its region starts at 360, 180, and the half
    // cells at the end lead to 450, 270, where AddEmotions centres the painter.
    regions.push_back({name, Value::List{column * Cell, row * Cell, Cell, Cell, Cell / 2, Cell / 2}});
    pictures.push_back(name);
    const Value shows = Value::List(1, Value::List{0, name});
    const Value pop = Keys({{0, 0, 0}, {0.28, 1, OutBack}});
    // The sway ends on the -5 it began with, so the loop closes without a jump.
    const Value sway = Keys({{0, -5, 0}, {0.7, 5, InOutSine}, {1.4, -5, InOutSine}});
    clips.push_back(
        {name,
         Value::Object{{"tracks", Value::Object{{"sign.shows", shows}, {"root.scaleX", pop}, {"root.scaleY", pop}}}}});
    clips.push_back({name + "_Loop", Value::Object{{"loops", true}, {"tracks", Value::Object{{"root.turn", sway}}}}});
    states.push_back({name, Value::Object{{"restarts", true}}});
    states.push_back({name + "_Loop", Value::Object{}});
    // This way names no state to come from, while the one into the loop starts from the pop alone
    // and is taken at its end.
    ways.push_back(Value::Object{{"to", name}, {"trigger", name}});
    ways.push_back(Value::Object{{"from", name}, {"to", name + "_Loop"}, {"atEnd", true}});
  }
  const Value::Object figure{
      {"texture", Sheet},
      {"detail", Detail},
      {"bones", Value::List{Value::Object{{"name", "root"}}}},
      {"slots", Value::List{Value::Object{{"name", "sign"}, {"bone", "root"}, {"pictures", pictures}}}},
      {"regions", regions},
      {"animators", Value::Object{{"sign", Value::Object{{"states", states}, {"ways", ways}, {"clips", clips}}}}}};
  return QByteArray::fromStdString(WriteJson(figure));
}

}  // namespace

void AddEmotions(Catalog& world) {
  // Rounds up, so that a partly filled last row still gets its height: 15 signs give 19 / 5 = 3
  // rows, and 16 would give 4.
  const int rows = (static_cast<int>(Emotions.size()) + Columns - 1) / Columns;
  world.Picture(std::string("bundles/") + Sheet, "signs of emotion", {Columns * Cell, rows * Cell}, [](QPainter& p) {
    for (std::size_t i = 0; i < Emotions.size(); ++i) {
      const int column = static_cast<int>(i) % Columns, row = static_cast<int>(i) / Columns;
      At(p, {(column + 0.5) * Cell, (row + 0.5) * Cell}, 0, 1, [&] { Emotions[i].paint(p); });
    }
  });
  world.File("bundles/Assets/AssetTemplates/EmotionsIconsVfx/EmotionsIconVfx.json", "signs of emotion beside a head",
             Icons);
}

}  // namespace art
