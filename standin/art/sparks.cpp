/*
 * Describes effects made of small moving pictures and gives them to the catalog: one sheet with
 * the pictures and a JSON file for each effect. Effects puts each effect together from emitters,
 * which come from helpers such as Burst, Wave and Rising; these go through Of, which sets the
 * sheet and the part's place in it. Written turns one effect into JSON, with its sound and its
 * cues if it has them. The order of Part is the order in the sheet, for painting and for reading
 * alike.
 */
#include <array>

#include "base/json.h"
#include "base/motion/particles.h"
#include "standin/art/brush.h"
#include "standin/art/families.h"
#include "standin/art/palette.h"

/// Effects that play on screens and in battles: sparkles, stars and confetti out of one sheet.
namespace art {

namespace {

constexpr int Cell = 128;
constexpr const char* Sheet = "VE/parts.png";

// Parts comes last and so is the number of pictures, 8; a new one goes before it and needs a case
// in PaintPart.
enum Part { Dot, Glitter, FiveStar, Ring, Petal, Love, Ray, Paper, Parts };

// Painted around the origin, with 64 to each side before the neighbour in the sheet begins. White
// leaves the colour to the emitters, which bring their own.
void PaintPart(QPainter& p, Part part) {
  const QColor white = palette::White;
  switch (part) {
    case Dot: return Glow(p, {}, 58, white);
    case Glitter: Glow(p, {}, 40, Clear(white, 0.5)); return Sparkle(p, {}, 56, white);
    case FiveStar: return Fill(p, Star({}, 50), white);
    case Ring: {
      const auto ring = Circle({}, 50) - Circle({}, 42);
      Soft(p, ring, Clear(white, 0.8), 6);
      return Fill(p, ring, white);
    }
    case Petal: return Fill(p, Even({{0, -46}, {26, -22}, {30, 10}, {0, 46, true}}), white);
    case Love: return Fill(p, Heart({}, 92), white);
    case Ray: return Fill(p, Oval({}, 58, 5), white);
    case Paper: return Fill(p, Rounded({-30, -20, 60, 40}, 6), white);
    default: return;
  }
}

// Has to match where AddSparks paints: FiveStar, number 2, begins at 256 and has its middle at
// 320.
Rect PlaceOf(Part part) { return {static_cast<double>(part) * Cell, 0, Cell, Cell}; }

using Shades = std::vector<Color>;
Color Tone(QColor color, double alpha = 1) { return {color.redF(), color.greenF(), color.blueF(), alpha}; }
/// Appears, stays and fades.
Shades Shining(QColor color) { return {Tone(color, 0), Tone(color), Tone(color, 0.9), Tone(color, 0)}; }
Shades Fading(QColor color) { return {Tone(color), Tone(color), Tone(color, 0)}; }

// Overwrites Picture and Region whatever the plan holds, so the helpers leave them out.
EmitterPlan Of(Part part, EmitterPlan plan) {
  plan.Picture = Sheet;
  plan.Region = PlaceOf(part);
  return plan;
}

// ---- What effects are made of

EmitterPlan Burst(Part part, QColor color, int count, double speed) {
  // The pull downwards grows with the speed: at 620 the parts leave with 248 to 620 and are drawn
  // down by 310.
  return Of(part, {.Count = count,
                   .Life = {0.5, 0.95},
                   .Speed = {speed * 0.4, speed},
                   .Turn = {0, 360},
                   .Spin = {-160, 160},
                   .Gravity = {0, -speed * 0.5},
                   .Drag = 0.85,
                   .Size = {30, 84},
                   .Growth = {0.4, 1, 0.7, 0},
                   .Colors = Fading(color),
                   .Glow = 0.15});
}
EmitterPlan Wave(QColor color, double size, double delay = 0) {
  // The delay lets rings follow one another, as in GachaCard01, where the second starts 0.12
  // seconds after the first.
  return Of(Ring, {.Delay = delay,
                   .Count = 1,
                   .Life = 0.55,
                   .Size = size,
                   .Growth = {0.1, 0.75, 0.95, 1},
                   .Colors = Fading(color),
                   .Glow = 0.7});
}
EmitterPlan Flash(QColor color, double size) {
  return Of(Dot, {.Count = 1, .Life = 0.35, .Size = size, .Growth = {0.3, 1, 0.8}, .Colors = Fading(color), .Glow = 1});
}
EmitterPlan Rising(Part part, QColor color, double width, double seconds) {
  // Sends out 60 a second, so 0.8 seconds make about 48 parts. `width` is that of the strip they
  // rise from.
  return Of(part, {.Rate = 60,
                   .Seconds = seconds,
                   .Area = {width, 40},
                   .Life = {0.7, 1.3},
                   .Direction = 90,
                   .Speed = {150, 420},
                   .Turn = {0, 360},
                   .Spin = {-90, 90},
                   .Size = {24, 66},
                   .Growth = {0.3, 1, 0.2},
                   .Colors = Shining(color),
                   .Glow = 0.2});
}
EmitterPlan Confetti(QColor color) {
  // Sixteen pieces at once and 14 more over a second, about 30 for each colour. They start at 560,
  // just above the upper edge of a screen 1080 high with 0 in its middle, and fall, as 270 is
  // straight down.
  return Of(Paper, {.Count = 16,
                    .Rate = 14,
                    .Seconds = 1,
                    .Place = {0, 560},
                    .Area = {1800, 120},
                    .Life = {2.4, 3.4},
                    .Direction = {250, 290},
                    .Speed = {120, 300},
                    .Turn = {0, 360},
                    .Spin = {-320, 320},
                    .Gravity = {0, -140},
                    .Size = {18, 32},
                    .Colors = {Tone(color), Tone(color), Tone(color, 0)}});
}
EmitterPlan Floating(Part part, QColor color, double rate) {
  return Of(part, {.Rate = rate,
                   .Endless = true,
                   .Area = {1920, 1080},
                   .Life = {2.5, 5},
                   .Direction = {70, 110},
                   .Speed = {12, 50},
                   .Spin = {-30, 30},
                   .Size = {10, 46},
                   .Colors = Shining(color),
                   .Glow = 0.7});
}
/// For a few seconds, over all of the screen.
EmitterPlan Passing(EmitterPlan plan) {
  // Parts are sent out for 2.2 seconds and live up to 2.6, so the last are gone after 4.8. The
  // rate stays as it was: 26 a second make about 57 petals.
  plan.Endless = false;
  plan.Seconds = 2.2;
  plan.Life = {1.8, 2.6};
  return plan;
}
EmitterPlan ShootingStar(double delay, Vec2 from) {
  // Turn repeats Direction, so that the streak lies along its flight; change both together. At
  // 1500 for 0.9 seconds it covers about 1350.
  return Of(Ray, {.Delay = delay,
                  .Count = 1,
                  .Place = from,
                  .Life = 0.9,
                  .Direction = -24,
                  .Speed = 1500,
                  .Turn = -24,
                  .Size = 130,
                  .Growth = {0.2, 1, 0.6, 0},
                  .Colors = Shining(palette::White),
                  .Glow = 1,
                  .Stretch = 1.2});
}
/// Drawn to the middle from all around.
EmitterPlan Gathering(QColor color, double seconds) {
  // Rays start on a ring, and 180 sends them back towards its middle. Speed times life is about
  // 260 for a middling ray, close to the ring's radius, so they go out near the middle.
  return Of(Ray, {.Rate = 46,
                  .Seconds = seconds,
                  .Radius = {240, 330},
                  .Life = {0.4, 0.6},
                  .Direction = 180,
                  .Speed = {420, 620},
                  .Size = {26, 60},
                  .Colors = Shining(color),
                  .Glow = 1,
                  .Stretch = 1.6});
}

struct Effect {
  // `key` is the path of the file below VE and `shows` describes it. Where there is no sound,
  // `sound` is empty but not null, since Written reads its first character.
  const char *key, *shows, *sound;
  std::vector<EmitterPlan> emitters;
  double moment = 0;  // after which what it carries goes on without it, for those that have one
};

// The emitters of one effect run side by side, and delays set their order: in levellink rays
// gather for 0.7 seconds, and the ring opens at 0.6, when the first of them have arrived.
std::vector<Effect> Effects() {
  using namespace palette;
  return {
      {"powerup",
       "a student grows",
       "enhance_level",
       {Flash(Lemon, 620), Wave(Lemon, 640), Rising(Glitter, Lemon, 340, 0.8), Burst(Glitter, White, 26, 620)}},
      {"levellink",
       "levels are linked",
       "enhance_level",
       {Gathering(Sky, 0.7), Wave(Azure, 560, 0.6), Rising(Glitter, Sky, 420, 0.9)}},
      {"getpoint",
       "points are gained",
       "ItemGet",
       {Flash(Sun, 420), Burst(FiveStar, Sun, 22, 760), Burst(Glitter, White, 14, 520)}},
      {"schoollevel/main",
       "the school grows",
       "enhance_school",
       {Confetti(Rose), Confetti(Sky), Confetti(Lemon), Confetti(Mint), Wave(White, 900)}},
      {"schoollevel/sub",
       "a part of the school grows",
       "",
       {Wave(Mint, 420), Burst(Glitter, White, 14, 420), Burst(FiveStar, Lemon, 8, 380)}},
      {"volunteer", "a job is done", "", {Wave(Mint, 200), Burst(Glitter, Lemon, 10, 260)}},
      {"PowerUpBase5",
       "a rare student steps forward",
       "",
       {Flash(Sun, 900), Rising(Glitter, Sun, 900, 1.6), Wave(Lemon, 900)}},
      {"PowerUpBase6",
       "a very rare student steps forward",
       "",
       {Flash(White, 1100), Rising(Glitter, Lemon, 1100, 2), Rising(FiveStar, Rose, 1100, 2), Wave(White, 1000),
        Wave(Rose, 1200, 0.15), Burst(Glitter, White, 30, 900)}},
      {"GachaCard03", "an ordinary card turns", "", {Wave(Sky, 380), Burst(Glitter, White, 10, 360)}},
      {"GachaCard02",
       "a good card turns",
       "",
       {Flash(Sun, 420), Wave(Lemon, 460), Burst(FiveStar, Sun, 12, 520), Burst(Glitter, White, 14, 420)}},
      {"GachaCard01",
       "the best of cards turns",
       "",
       {Flash(White, 640), Wave(Rose, 560), Wave(Lemon, 700, 0.12), Burst(FiveStar, Lemon, 20, 720),
        Burst(Petal, Blossom, 16, 560), Rising(Glitter, White, 300, 1.2)}},
      {"GachaFlash01", "a card becomes rarer", "", {Gathering(Sun, 0.4), Flash(Lemon, 900), Wave(Sun, 760)}},
      {"GachaFlash02",
       "a card becomes the rarest",
       "",
       {Gathering(Rose, 0.5), Flash(White, 1300), Wave(Rose, 900), Wave(Sky, 1100, 0.1),
        Burst(FiveStar, Lemon, 26, 980)}},
      {"Cyberback2",
       "squares of light rise before a draw",
       "",
       {Rising(Paper, Sky, 1900, 1.1), Rising(Dot, Azure, 1700, 1.1)}},
      {"StageOpen1", "a stage opens", "unlock", {Wave(Azure, 420), Burst(Glitter, White, 18, 480)}},
      {"mapseagritter", "the sea glitters", "", {Floating(Glitter, White, 12)}},
      {"hearts", "closer friends", "levelup_love", {Rising(Love, Rose, 360, 1.2), Burst(Love, Blossom, 14, 420)}},
      {"petals", "petals in the wind", "", {Floating(Petal, Blossom, 7)}},
      {"story/petals", "a gust of wind in spring", "", {Passing(Floating(Petal, Blossom, 26))}},
      {"story/glitter", "stars begin to shine", "", {Passing(Floating(Glitter, White, 18))}},
      {"story/star", "shooting stars", "", {ShootingStar(0, {-640, 420}), ShootingStar(0.35, {-260, 500})}},
      {"title", "the title of a scene", "", {Passing(Floating(Glitter, Sky, 14)), Wave(White, 1500)}, 2.6},
  };
}

QByteArray Written(const Effect& effect) {
  Value::Object file{{"emitters", ToValue(effect.emitters)}};
  // For the title, 2.6 gives one cue at 2.6 and one at 3.2; an effect with 0 gets no clip.
  if (effect.moment > 0) {
    const Value::List cues{Value::List{effect.moment, "VFX_EVENT_Action"},
                           Value::List{effect.moment + 0.6, "VFX_EVENT_End"}};
    file.emplace_back("clip", Value::Object{{"cues", cues}});
  }
  // An empty sound leaves the entry out altogether; "unlock" becomes
  // Local/SoundEffects/unlock.ogg.
  if (*effect.sound) file.emplace_back("AudioClip", std::string("Local/SoundEffects/") + effect.sound + ".ogg");
  return QByteArray::fromStdString(WriteJson(file));
}

}  // namespace

void AddSparks(Catalog& world) {
  // Eight cells in one row, 1024 by 128. The emitters name the same file without "bundles/".
  world.Picture(std::string("bundles/") + Sheet, "parts of effects", {Cell * Parts, Cell}, [](QPainter& p) {
    for (int part = 0; part < Parts; ++part)
      At(p, {(part + 0.5) * Cell, Cell * 0.5}, 0, 1, [&] { PaintPart(p, static_cast<Part>(part)); });
  });
  // Static, because the functions given to the catalog keep references to these effects and may
  // run after this one has returned.
  static const auto effects = Effects();
  for (auto& effect : effects)
    world.File(std::string("bundles/VE/") + effect.key + ".json", std::string("effect: ") + effect.shows,
               [&effect] { return Written(effect); });
}

}  // namespace art
