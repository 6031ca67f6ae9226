/*
 * Builds descriptions of battle effects and registers each with the Catalog as a JSON file, along
 * with the sheet of pieces that their particles are cut from. Small builders such as Flash, Ring
 * and Sparks return one emitter each; larger ones combine them into an Effect with timed cues and
 * settings, once for each entry of Styles or Kinds. All gathers the results and Written turns one
 * into JSON. Effects refer to each other by path, such as "VE/Hit_1", so a key changed in one
 * builder must be changed wherever another names it.
 */
#include <map>
#include <string>
#include <vector>

#include "base/json.h"
#include "standin/art/battle/sheet.h"
#include "standin/art/brush.h"
#include "standin/art/families.h"
#include "standin/art/glyphs.h"
#include "standin/art/palette.h"

/// What flies, flashes and bursts in battles. A student is 1,300 high here. Blows stand around the chest of whoever
/// strikes; what follows them stands on the ground below whoever is hit.
namespace art {

namespace {

using palette::Hex;

using Shades = std::vector<Color>;
// Converts to channels between 0 and 1. The opacity comes from the second argument alone; an alpha
// in the QColor itself is dropped.
Color Tone(QColor color, double alpha = 1) { return {color.redF(), color.greenF(), color.blueF(), alpha}; }

/// The hand that a club writes with: its colours, and the small things that fly around.
struct Style {
  // Used as the suffix of every key made for this style, as in "Volley_3", and in the paths by
  // which those effects name each other.
  const char* name;
  QColor color, deep, light;
  Piece piece;
};
// A new row is enough to create a full set of effects, because All runs through this table with
// every builder that takes a Style.
const Style Styles[] = {
    {"1", Hex(0x3f97f5), Hex(0x2346b4), Hex(0xdff1ff), Piece::Ink},
    {"2", Hex(0x9a7bff), Hex(0x4a33b8), Hex(0xffec9a), Piece::Star},
    {"3", Hex(0xff8a4a), Hex(0xd8401e), Hex(0xfff0c0), Piece::Gust},
    {"4", Hex(0x2fd0a4), Hex(0xd83a86), Hex(0xffe3f0), Piece::Note},
    {"5", Hex(0xffc23e), Hex(0xd0561e), Hex(0xfff6d0), Piece::Chip},  // robots
};

// Height of the chest above the ground. Effects that start on the ground add it to reach the
// chest, and Call, which starts at the chest, subtracts it to reach the feet.
constexpr double Chest = 620;

struct Cue {
  double time;
  const char* name;
  // Written leaves an empty argument out, so such a cue is stored as two values instead of three.
  std::string argument = "";
};

// One file in the making. Cues are written only if length is above zero, so an effect that needs
// any cue must be given a length too.
struct Effect {
  // The key is the file name without its ending, and also the name by which other effects refer to
  // this one. Shows is only the description for the catalog.
  std::string key, shows;
  std::vector<EmitterPlan> emitters;
  double length = 0;  // without one it ends with its last particle
  std::vector<Cue> cues = {};
  // These entries are appended to the top level of the file beside "emitters" and "clip", so
  // neither of those two names may be used as a setting.
  Value::Object settings = {};
};

// The names of cues that builders may place. The closing "VFX_EVENT_End" is missing here because
// Written adds it to every clip by itself.
constexpr auto Action = "VFX_EVENT_Action", LightFlash = "VFX_EVENT_LightFlash", DarkFlash = "VFX_EVENT_DarkFlash",
               Shake = "VFX_EVENT_CameraNoise", TimeStop = "VFX_EVENT_TimeStop";

// Turns "Battle_Hit" into "SE/Battle_Hit.ogg".
std::string Sound(const char* name) { return std::string("SE/") + name + ".ogg"; }

// ---- Parts of effects

/// The way of the blade: a white core in a broad stroke of colour, gone before one can look at it.
void AddSlash(std::vector<EmitterPlan>& to, const Style& style, double at, double turn, double size, double spin) {
  // Appends one layer of the stroke. The three layers share start, turn and spin, so they move as
  // one blade and differ in width, life and colour only.
  const auto stroke = [&](QColor color, double width, double life, double alpha) {
    to.push_back(Of(Piece::Slash,
                    {.Delay = at,
                     .Count = 1,
                     .Life = life,
                     .Turn = turn,
                     .Spin = spin,
                     .Size = width,
                     .Growth = {0.62, 1, 1.08, 1.12},
                     .Colors = {Tone(color, alpha), Tone(color, alpha), Tone(color, alpha * 0.5), Tone(color, 0)}}));
  };
  // The wider a layer, the longer it lives, so the white core goes out first and the deep edge
  // last. For a size of 1420 the widths are about 1590, 1477 and 1335, and the lives 0.36, 0.32
  // and 0.24.
  stroke(style.deep, size * 1.12, 0.36, 0.85);
  stroke(style.color, size * 1.04, 0.32, 1);
  stroke(palette::White, size * 0.94, 0.24, 1);
}

EmitterPlan Flash(QColor color, double size, double at = 0, Vec2 place = {}) {
  return Of(Piece::Light, {.Delay = at,
                           .Count = 1,
                           .Place = place,
                           .Life = 0.22,
                           .Size = size,
                           .Growth = {0.7, 1, 0.9},
                           .Colors = {Tone(color), Tone(color, 0.8), Tone(color, 0)},
                           .Glow = 0.6});
}
// A single ring that spreads from 0.15 of its size to all of it, so size is the final extent: 1150
// begins at about 172. Most of the growth comes in the first step, which makes it burst open and
// then slow down.
EmitterPlan Ring(QColor color, double size, double at = 0, Vec2 place = {}, double life = 0.42) {
  return Of(Piece::Ring, {.Delay = at,
                          .Count = 1,
                          .Place = place,
                          .Life = life,
                          .Size = size,
                          .Growth = {0.15, 0.72, 0.92, 1},
                          .Colors = {Tone(color), Tone(color, 0.9), Tone(color, 0)},
                          .Glow = 0.2});
}
// Each star gets a random turn, so that the stars HitOn stacks on one spot don't point in the same
// directions and hide each other's rays.
EmitterPlan Star(QColor color, double size, double at, Vec2 place, double life = 0.2) {
  return Of(Piece::Impact, {.Delay = at,
                            .Count = 1,
                            .Place = place,
                            .Life = life,
                            .Turn = {0, 360},
                            .Size = size,
                            .Growth = {0.5, 1, 1.05, 0.7},
                            .Colors = {Tone(color), Tone(color), Tone(color, 0)}});
}
/// Fast at first, stopped by the air.
EmitterPlan Sparks(QColor color, int count, double speed, double at, Vec2 place, Range direction = {0, 360}) {
  // Speed is the upper limit, and the slowest sparks get 0.4 of it: 3300 gives 1320 to 3300.
  // Negative gravity pulls down, since y grows upwards here. Without a direction they fly to all
  // sides.
  return Of(Piece::Spark, {.Delay = at,
                           .Count = count,
                           .Place = place,
                           .Life = {0.22, 0.5},
                           .Direction = direction,
                           .Speed = {speed * 0.4, speed},
                           .Gravity = {0, -1500},
                           .Drag = 0.93,
                           .Size = {50, 110},
                           .Growth = {1, 0.8, 0.3},
                           .Colors = {Tone(palette::White), Tone(color), Tone(color, 0)},
                           .Glow = 0.2,
                           .Stretch = 0.7});
}
// The counterpart of Sparks in the hand of the style: it throws the style's own piece, which runs
// from its light colour through the main one to the deep one. The bits are slower than sparks,
// live longer and tumble.
EmitterPlan Bits(const Style& style, int count, double speed, double at, Vec2 place) {
  return Of(style.piece,
            {.Delay = at,
             .Count = count,
             .Place = place,
             .Life = {0.45, 0.9},
             .Speed = {speed * 0.3, speed},
             .Turn = {-40, 40},
             .Spin = {-260, 260},
             .Gravity = {0, -900},
             .Drag = 0.8,
             .Size = {50, 120},
             .Growth = {0.3, 1, 0.9, 0},
             .Colors = {Tone(style.light), Tone(style.color), Tone(style.color, 0.9), Tone(style.deep, 0)}});
}
/// Dust that rolls away to both sides.
EmitterPlan Dust(int count, double speed, double at = 0, Vec2 place = {}, QColor color = Hex(0xf3e6cf)) {
  // An angle of 90 points up, so -8 to 188 covers the upper half and a little below the horizon on
  // both sides. The small positive gravity lets the dust drift upwards while drag stops it.
  return Of(Piece::Puff, {.Delay = at,
                          .Count = count,
                          .Place = place,
                          .Area = {160, 20},
                          .Life = {0.4, 0.85},
                          .Direction = {-8, 188},
                          .Speed = {speed * 0.25, speed},
                          .Turn = {0, 360},
                          .Spin = {-90, 90},
                          .Gravity = {0, 60},
                          .Drag = 0.95,
                          .Size = {90, 230},
                          .Growth = {0.35, 0.9, 1.1, 1.2},
                          .Colors = {Tone(color, 0.9), Tone(color, 0.6), Tone(color, 0)}});
}
// Count is the number of pieces for the whole time, not per second: 14 in 0.4 seconds become a
// rate of 35. Seconds must therefore not be zero. The last pieces live up to one second longer
// than the emission.
EmitterPlan Rising(Piece piece, QColor color, int count, double width, double seconds, double at = 0, Vec2 place = {}) {
  return Of(piece, {.Delay = at,
                    .Rate = count / seconds,
                    .Seconds = seconds,
                    .Place = place,
                    .Area = {width, 60},
                    .Life = {0.5, 1},
                    .Direction = 90,
                    .Speed = {420, 1100},
                    .Drag = 0.5,
                    .Size = {46, 110},
                    .Growth = {0.2, 1, 0.9, 0.2},
                    .Colors = {Tone(color, 0), Tone(color), Tone(color), Tone(color, 0)}});
}
/// Drawn to a point from all around.
EmitterPlan Drawn(QColor color, double seconds, double reach, double rate, Vec2 place = {}) {
  // Sparks start on a circle of 0.8 to 1.1 times reach and run inwards. Speed grows with reach
  // while life stays the same, so they cover about 0.6 to 1.1 times reach at any scale and go out
  // near the centre. With a reach of 620 they start 496 to 682 away.
  return Of(Piece::Spark, {.Rate = rate,
                           .Seconds = seconds,
                           .Place = place,
                           .Radius = {reach * 0.8, reach * 1.1},
                           .Life = {0.26, 0.36},
                           .Direction = 180,
                           .Speed = {reach * 2.2, reach * 3},
                           .Size = {60, 130},
                           .Growth = {0.3, 1, 0.5},
                           .Colors = {Tone(color, 0), Tone(color), Tone(palette::White)},
                           .Stretch = 0.5});
}
// A circle that opens quickly, stands still through the repeated values of 1, and widens a little
// as it fades. Life is chosen by the caller, so it decides how long the standing part lasts.
EmitterPlan Seal(QColor color, double size, double at, double life, Vec2 place) {
  return Of(Piece::Circle, {.Delay = at,
                            .Count = 1,
                            .Place = place,
                            .Life = life,
                            .Size = size,
                            .Growth = {0.2, 0.94, 1, 1, 1, 1.1},
                            .Colors = {Tone(color, 0), Tone(color), Tone(color), Tone(color), Tone(color, 0)},
                            .Glow = 0.15});
}

/// What lies over the target at the moment of a blow.
std::vector<EmitterPlan> HitOn(const Style& style, double size) {
  // Places count from the ground below the target, so everything but the dust is raised to the
  // chest.
  const Vec2 chest{0, Chest};
  // Size scales extents, speeds and counts but not the lives, so a harder hit is bigger without
  // lasting longer. Counts are cut to whole numbers: 0.62 gives 11 sparks, 4 bits and 4 puffs, and
  // 1.45 gives 26, 11 and 11. Dust has to stay the last entry, because All removes it with
  // pop_back when it makes a burst.
  return {Flash(palette::Lemon, 900 * size, 0, chest),
          Star(Hex(0xff7a1e), 1050 * size, 0, chest, 0.26),
          Star(palette::Lemon, 860 * size, 0, chest, 0.22),
          Star(palette::White, 640 * size, 0, chest, 0.18),
          Ring(palette::White, 1150 * size, 0, chest, 0.34),
          Ring(style.color, 820 * size, 0.04, chest, 0.36),
          Sparks(palette::Sun, static_cast<int>(18 * size), 3300 * size, 0, chest),
          Bits(style, static_cast<int>(8 * size), 1500 * size, 0, chest),
          Dust(static_cast<int>(8 * size), 1100 * size)};
}

// ---- Skills

/// Blows of one, two or three strokes. Each is a hit for the game.
Effect Blows(const Style& style, int hits) {
  // One row for each number of hits, read at hits - 1, so hits must be 1, 2 or 3. The unused
  // places of the shorter rows are zero and are not read, since the loop ends at hits.
  constexpr double Times[][3] = {{0.05}, {0.05, 0.47}, {0.05, 0.38, 0.8}};
  constexpr double Turns[] = {-20, 120, -70}, Spins[] = {-420, -420, -420};
  static const char* Names[] = {"Strike", "Double", "Triple"};
  // The key joins name and style, as in "Double_4". The length of 1.15 leaves room after the
  // latest cue, which is the pause at 0.86 of three hits.
  Effect effect{Names[hits - 1] + std::string("_") + style.name, "blows: " + std::to_string(hits), {}, 1.15};
  for (int i = 0; i < hits; ++i) {
    const double at = Times[hits - 1][i];
    const bool isLast = i == hits - 1;
    // The blade starts 0.05 seconds before its hit counts, and max keeps that from falling below
    // zero. For three hits the strokes begin at 0, 0.33 and 0.75, and the hits fall at 0.05, 0.38
    // and 0.8. The last stroke is larger.
    AddSlash(effect.emitters, style, std::max(0.0, at - 0.05), Turns[i], isLast ? 1420 : 1180, Spins[i]);
    // Each Action cue stands for one hit, so their number must stay equal to hits.
    effect.cues.push_back({at, Action});
    effect.cues.push_back({at, Shake, isLast ? "a3.2_f1.4_d0.32" : "a1.6_f1.2_d0.18"});
    // Only the last blow holds time for a moment, 0.06 seconds after it lands, so the earlier ones
    // keep their rhythm.
    if (isLast) effect.cues.push_back({at + 0.06, TimeStop, "v0.06_d0.1"});
  }
  // Names the effect for whoever is hit: the third degree of blows leaves "HardHit_", the other
  // two "Hit_". Both are made in All for every style.
  effect.settings = {{"afterEffectPrefab", "VE/" + std::string(hits == 3 ? "HardHit_" : "Hit_") + style.name},
                     {"AudioClip", Sound(hits == 1   ? "Battle_Strike"
                                         : hits == 2 ? "Battle_Strike2"
                                                     : "Battle_Strike3")}};
  return effect;
}

/// Things that fly in bows, and burst where they arrive.
Effect Volley(const Style& style) {
  // The length stays 0, so the file gets no clip and no cues; the strikes are described by the
  // ProjectileEmitter instead. Its three paths name the Shot, Burst and Muzzle effects that All
  // makes for the same style.
  return {"Volley_" + std::string(style.name),
          "a volley",
          {Flash(style.light, 420), Ring(style.color, 420)},
          0,
          {},
          {{"AudioClip", Sound("Battle_Throw")},
           {"ProjectileEmitter", Value::Object{{"projectilePrefab", "VE/Shot_" + std::string(style.name)},
                                               {"impactPrefab", "VE/Burst_" + std::string(style.name)},
                                               {"initiationPrefab", "VE/Muzzle_" + std::string(style.name)},
                                               {"durationMinMax", Value::List{0.34, 0.46}},
                                               {"delayMinMax", Value::List{0.05, 0.08}},
                                               {"curveRadiusMinMax", Value::List{6, 16}},
                                               {"curveDegreeMinMax", Value::List{-80, 80}},
                                               {"deviationRadius", 2.5},
                                               {"loopCount", 3},
                                               {"lookAtTarget", true}}}}};
}
Effect Shot(const Style& style) {
  // Only the star spins in flight; the other pieces keep their upright position. The life of 0.6
  // is longer than the longest flight of 0.46 that Volley sets, so the piece does not vanish on
  // its way.
  auto body = Of(style.piece, {.Count = 1,
                               .Life = 0.6,
                               .Turn = 0,
                               .Spin = style.piece == Piece::Star ? Range(500) : Range(0),
                               .Size = 330,
                               .Growth = {0.7, 1, 1},
                               .Colors = {Tone(style.light), Tone(style.light)}});
  auto glow = Of(
      Piece::Light,
      {.Count = 1, .Life = 0.6, .Size = 330, .Colors = {Tone(style.color, 0.9), Tone(style.color, 0.9)}, .Glow = 0.3});
  // Direction 180 sends the short streaks out behind the piece, and their lives of at most 0.18
  // keep the tail close to it.
  auto streak = Of(Piece::Spark, {.Rate = 70,
                                  .Seconds = 0.6,
                                  .Area = {20, 60},
                                  .Life = {0.1, 0.18},
                                  .Direction = 180,
                                  .Speed = {500, 1300},
                                  .Size = {160, 380},
                                  .Growth = {1, 0.4},
                                  .Colors = {Tone(style.light), Tone(style.color, 0.8), Tone(style.color, 0)},
                                  .Stretch = 0.4});
  return {"Shot_" + std::string(style.name), "something thrown", {glow, streak, body}};
}

/// Light gathers around a caster, before it breaks out below every target.
Effect Gather(const Style& style) {
  // The light gathers 340 above the chest, at 960 from the ground. Cast counts from the chest and
  // places its flash at 340, which is the same spot, so it breaks out where this one was drawn
  // together.
  const Vec2 chest{0, Chest + 340};
  return {"Gather_" + std::string(style.name),
          "light gathers around a caster",
          {Seal(style.color, 1000, 0, 0.8, {0, 30}), Drawn(style.light, 0.36, 620, 90, chest),
           Rising(style.piece, style.light, 14, 700, 0.4, 0, {0, 30})}};
}
Effect Cast(const Style& style, int hits) {
  // The caster only lights up here. What the targets see is the Pillar effect named in the
  // settings below, and the cues decide when the hits fall.
  Effect effect{"Cast" + std::to_string(hits) + "_" + style.name,
                "a cast, hits: " + std::to_string(hits),
                {Flash(style.light, 640, 0, {0, 340}), Ring(style.light, 700, 0, {0, 340})},
                1.3};
  effect.cues = {{0, DarkFlash, "c0.45,0.5,0.72_i0.12_o0.5"}};
  for (int i = 0; i < hits; ++i) {
    // The first hit falls at 0.32 and a second at 0.66, well inside the length of 1.3. More hits
    // would need a greater length: a fourth at 1.34 would come after the end.
    effect.cues.push_back({0.32 + i * 0.34, Action});
    effect.cues.push_back({0.32 + i * 0.34, Shake, "a2.4_f1.3_d0.3"});
  }
  effect.settings = {{"afterEffectPrefab", "VE/Pillar_" + std::string(style.name)},
                     {"AudioClip", Sound("Battle_Cast")}};
  return effect;
}
Effect Pillar(const Style& style) {
  const Vec2 chest{0, Chest};
  // The light is turned by 90 degrees and centred at 700, which makes an upright beam over the
  // body of the target.
  auto beam = Of(Piece::Light, {.Count = 1,
                                .Place = {0, 700},
                                .Life = 0.4,
                                .Turn = 90,
                                .Size = 1500,
                                .Growth = {0.5, 1, 1},
                                .Colors = {Tone(style.light), Tone(style.color, 0.8), Tone(style.color, 0)},
                                .Glow = 0.3});
  Effect effect{"Pillar_" + std::string(style.name), "light below a target", HitOn(style, 0.8)};
  // Beam, seal and rising pieces go in front of the list that HitOn returned, so they come before
  // the hit in the file, and only the wide ring is added after it.
  effect.emitters.insert(effect.emitters.begin(),
                         {beam, Seal(style.deep, 900, 0, 0.6, {}), Rising(Piece::Spark, style.light, 26, 360, 0.25),
                          Rising(style.piece, style.color, 9, 420, 0.3)});
  effect.emitters.push_back(Ring(style.light, 1100, 0.08, chest));
  return effect;
}

/// The last picture of a special skill: the field grows dark, and then everything is light.
Effect Finale(const Style& style, int hits, bool isCast) {
  // The key says who strikes, how often and in which style, as in "FinaleCast2_3". The flag isCast
  // chooses light around the caster in place of strokes of a blade.
  Effect effect{(isCast ? "FinaleCast" : "Finale") + std::to_string(hits) + "_" + style.name,
                "the end of a special skill, hits: " + std::to_string(hits),
                {},
                1.6};
  // The dark comes first, at 0, so that the bright flashes of the hits stand out against it.
  effect.cues.push_back({0, DarkFlash, "c0.2,0.22,0.45_i0.08_o0.9"});
  const Vec2 above{0, 300};
  // Assigns the whole list, which is still empty at this point. Emitters added before this line
  // would be lost.
  if (isCast)
    effect.emitters = {Flash(style.light, 900, 0, above), Ring(style.light, 1000, 0, above),
                       Bits(style, 16, 1900, 0, above)};
  for (int i = 0; i < hits; ++i) {
    // Start of each round: a cast has them at 0.34 and 0.76, a strike at 0.06 and 0.48.
    const double at = (isCast ? 0.34 : 0.06) + i * 0.42;
    if (!isCast)
      for (double turn : {-20.0, 120.0, -70.0})
        AddSlash(effect.emitters, style, at + (turn == 28 ? 0.05 : turn == -80 ? 0.1 : 0) - 0.04, turn, 1650, -460);
    // For a strike the hit counts 0.08 after the start of the round, together with flash and
    // shake. For a cast it counts at the start itself, and the flash follows 0.08 later.
    effect.cues.push_back({at + (isCast ? 0 : 0.08), Action});
    effect.cues.push_back({at + 0.08, LightFlash, "c2.4,2.2,1.8_s1,1,1_i0.04_o0.3"});
    effect.cues.push_back({at + 0.08, Shake, "a5_f1.6_d0.5"});
    // Time is held once, after the last hit. With two hits of a cast that is at 0.9, inside the
    // length of 1.6.
    if (i == hits - 1) effect.cues.push_back({at + 0.14, TimeStop, "v0.05_d0.18"});
  }
  // Targets of a cast stand in a pillar of light, and targets of a strike get the hard hit. Both
  // effects exist for every style.
  effect.settings = {{"afterEffectPrefab", "VE/" + std::string(isCast ? "Pillar_" : "HardHit_") + style.name},
                     {"AudioClip", Sound("Battle_Finale")}};
  return effect;
}

// ---- Help

struct Kindness {
  // The name is the key of the effect on the giver, and with "ed" added that of the effect on the
  // receiver: "Heal" leads to "Healed". A new name has to form a sensible key both ways.
  const char *name, *shows, *sound;
  Piece piece;
  QColor color, light;
  bool isFriendly;
};
// Cheer and Hinder share the arrow. Given tells them apart by isFriendly, which sends the arrows
// up for one and down for the other.
const Kindness Kinds[] = {
    {"Heal", "healing", "Battle_Heal", Piece::Heart, Hex(0x4fd98c), Hex(0xeaffd8), true},
    {"Cheer", "stronger for a while", "Battle_Cheer", Piece::Arrow, Hex(0xff9a3c), Hex(0xfff2b0), true},
    {"Cover", "a shield", "Battle_Cover", Piece::Shield, Hex(0x4fb4ff), Hex(0xe6f7ff), true},
    {"Hinder", "weaker for a while", "Battle_Hinder", Piece::Arrow, Hex(0x8a63d8), Hex(0xe6d4ff), false},
};

// Shown on the giver. The cue at 0.3 triggers the effect on the receivers, and it is written only
// because a length of 1.1 is given.
Effect Call(const Kindness& kind) {
  // Origin is the chest, so the ground lies 620 below it; 30 above that gives -590.
  const Vec2 feet{0, -Chest + 30};
  return {kind.name,
          std::string(kind.shows) + ", from whoever gives it",
          {Seal(kind.color, 900, 0, 0.9, feet), Ring(kind.light, 800, 0.2, {0, 120}),
           Rising(kind.piece, kind.color, 10, 560, 0.5, 0, feet), Flash(kind.light, 620, 0.2, {0, 120})},
          1.1,
          {{0.3, Action}},
          {{"afterEffectPrefab", "VE/" + std::string(kind.name) + "ed"}, {"AudioClip", Sound(kind.sound)}}};
}
// Shown on the receiver and counted from the ground. It has neither length nor cues and so ends
// with its last particle.
Effect Given(const Kindness& kind) {
  const Vec2 chest{0, Chest};
  Effect effect{std::string(kind.name) + "ed",
                std::string(kind.shows) + ", on whoever receives it",
                {Seal(kind.color, 760, 0, 0.8, {0, 10}), Flash(kind.light, 900, 0, chest)}};
  // Helpful signs start at 120, near the feet, and rise. Harmful ones start at 1250, just below
  // the top of the head at 1300, to have the whole body to fall past.
  auto signs = Rising(kind.piece, kind.color, 9, 520, 0.4, 0, {0, kind.isFriendly ? 120.0 : 1250.0});
  // Rising sends its pieces upwards, so both the way and the picture are turned round here.
  // Without the turn the arrows would fall while still pointing up.
  if (!kind.isFriendly) signs.Direction = -90, signs.Turn = 180;
  effect.emitters.push_back(signs);
  effect.emitters.push_back(kind.isFriendly ? Rising(Piece::Spark, kind.light, 18, 460, 0.4)
                                            : Ring(kind.color, 820, 0.05, chest));
  // A shield also shows one large shield over the body, apart from the small ones that rise. It
  // swings slightly past its size, to 1.04, and then settles.
  if (kind.piece == Piece::Shield)
    effect.emitters.push_back(Of(Piece::Shield, {.Count = 1,
                                                 .Place = chest,
                                                 .Life = 0.8,
                                                 .Size = 1150,
                                                 .Growth = {0.5, 1.04, 1, 1, 1.06},
                                                 .Colors = {Tone(kind.light, 0), Tone(kind.light),
                                                            Tone(kind.color, 0.9), Tone(kind.color, 0)}}));
  return effect;
}

// ---- What the game itself shows

EmitterPlan Endless(EmitterPlan plan) {
  // The plan is a copy, so builders like Drawn and Rising can be used for lasting effects without
  // changing what they return elsewhere.
  plan.Endless = true;
  return plan;
}

// Effects that belong to no style and no kind, with their keys written out in full. Those with
// endless emitters don't end by themselves.
std::vector<Effect> Always() {
  using namespace palette;
  // A point 200 above the origin, shared by the two effects that announce a skill.
  const Vec2 above{0, 200};
  // Centred at 1330, just above a head at 1300. The directions from 0 to 180 let the stars drift
  // sideways and upwards but not down into the face.
  auto around = Of(Piece::Star, {.Rate = 5,
                                 .Endless = true,
                                 .Place = {0, 1330},
                                 .Area = {420, 60},
                                 .Life = {0.7, 1},
                                 .Direction = {0, 180},
                                 .Speed = {40, 160},
                                 .Turn = {0, 360},
                                 .Spin = {-200, 200},
                                 .Size = {90, 150},
                                 .Growth = {0.2, 1, 0.9, 0.1},
                                 .Colors = {Tone(Lemon), Tone(Sun), Tone(Sun, 0)}});
  // At 1.6 rings a second with a life of 1.2, about two are visible at once, each shrinking from
  // 1.1 to 0.72 of its size. One has not yet gone when the next appears, so the grip looks
  // unbroken.
  auto chain = Of(Piece::Ring, {.Rate = 1.6,
                                .Endless = true,
                                .Place = {0, 560},
                                .Life = 1.2,
                                .Size = 1000,
                                .Growth = {1.1, 0.8, 0.72},
                                .Colors = {Tone(Lilac, 0), Tone(Lilac, 0.9), Tone(Violet, 0)}});
  // Pieces spread over an area of 9000 by 3200 around a height of 1500, drifting mostly to the
  // left. Rate times life gives how many are in the air: 9 a second living 3 to 6 seconds means
  // between 27 and 54.
  auto floating = [](Piece piece, QColor color, double rate, double size) {
    return Of(piece, {.Rate = rate,
                      .Endless = true,
                      .Place = {0, 1500},
                      .Area = {9000, 3200},
                      .Life = {3, 6},
                      .Direction = {140, 215},
                      .Speed = {60, 220},
                      .Turn = {0, 360},
                      .Spin = {-40, 40},
                      .Size = {size * 0.5, size},
                      .Colors = {Tone(color, 0), Tone(color, 0.8), Tone(color, 0.7), Tone(color, 0)}});
  };
  // In the entries the strings are key and description, then follow emitters, length, cues and
  // settings. Where a setting is needed without a clip, 0 and an empty list stand in between.
  // StatusUp and StatusDown have a length of 0.9 because their Action cue would not be written
  // otherwise.
  return {
      {"BattleDust",
       "light and petals over the field",
       {floating(Piece::Light, White, 9, 60), floating(Piece::Petal, Blossom, 6, 54)}},
      {"BattleNight",
       "stars over the field",
       {floating(Piece::Light, Lemon, 12, 50), floating(Piece::Star, Lemon, 4, 46)}},
      {"BattleWind", "sand in the wind", {floating(Piece::Gust, White, 6, 260), floating(Piece::Light, White, 7, 46)}},
      {"ActiveSkillPrepared",
       "a skill begins",
       {Ring(Sky, 900, 0, above), Flash(White, 520, 0, above), Drawn(Sky, 0.2, 640, 90, above)},
       0,
       {},
       {{"AudioClip", Sound("Battle_Ready")}}},
      {"PassiveSkillPrepared",
       "a skill answers",
       {Ring(Lemon, 800, 0, above), Flash(Lemon, 520, 0, above), Rising(Piece::Star, Lemon, 8, 420, 0.2)},
       0,
       {},
       {{"AudioClip", Sound("Battle_Ready")}}},
      {"GN_SP_None_None_1_11",
       "somebody gathers strength",
       {Endless(Drawn(Sun, 1, 560, 36)),
        Of(Piece::Light, {.Rate = 6,
                          .Endless = true,
                          .Life = 0.5,
                          .Size = 620,
                          .Growth = {0.6, 1, 0.6},
                          .Colors = {Tone(Orange, 0), Tone(Sun, 0.7), Tone(Sun, 0)},
                          .Glow = 0.5}),
        Endless(Rising(Piece::Spark, Lemon, 16, 460, 1, 0, {0, -600}))}},
      {"HE_SP_None_None_1_1",
       "somebody holds the guard",
       {Of(Piece::Shield, {.Rate = 2.5,
                           .Endless = true,
                           .Life = 0.8,
                           .Size = 1050,
                           .Growth = {0.96, 1, 1.02},
                           .Colors = {Tone(White, 0), Tone(Hex(0xbfeaff), 0.9), Tone(Sky, 0)}}),
        Ring(White, 1200), Sparks(Sky, 16, 1600, 0, {})},
       0,
       {},
       {{"AudioClip", Sound("Battle_Guard")}}},
      {"ControlEffect", "somebody cannot act", {chain}},
      {"Abnormal_Piyo", "somebody sees stars", {around}},
      {"booster",
       "wind from the shoes",
       {Of(Piece::Spark, {.Rate = 90,
                          .Seconds = 0.32,
                          .Area = {30, 30},
                          .Life = {0.12, 0.24},
                          .Direction = {250, 290},
                          .Speed = {600, 1500},
                          .Size = {70, 150},
                          .Growth = {1, 0.3},
                          .Colors = {Tone(White), Tone(Sky), Tone(Azure, 0)},
                          .Stretch = 0.5}),
        Flash(Sky, 260)}},
      {"Farewell",
       "whoever is beaten becomes light and petals",
       {Of(Piece::Light, {.Count = 1,
                          .Place = {0, 640},
                          .Life = 1.3,
                          .Size = 1700,
                          .Growth = {0.5, 0.9, 1, 0.8},
                          .Colors = {Tone(Hex(0xfff6d8), 0), Tone(Hex(0xfff6d8), 0.75), Tone(Hex(0xffe6ee), 0)}}),
        Of(Piece::Light, {.Rate = 60,
                          .Seconds = 1,
                          .Place = {0, 560},
                          .Area = {300, 1000},
                          .Life = {0.7, 1.4},
                          .Direction = {70, 110},
                          .Speed = {160, 520},
                          .Size = {40, 120},
                          .Growth = {0.3, 1, 0.7, 0.1},
                          .Colors = {Tone(White, 0), Tone(Hex(0xfff3c0)), Tone(Lemon, 0.8), Tone(Sun, 0)},
                          .Glow = 0.4}),
        Of(Piece::Petal, {.Delay = 0.15,
                          .Rate = 44,
                          .Seconds = 0.9,
                          .Place = {0, 620},
                          .Area = {320, 980},
                          .Life = {1, 1.8},
                          .Direction = {30, 150},
                          .Speed = {160, 620},
                          .Turn = {0, 360},
                          .Spin = {-220, 220},
                          .Gravity = {120, 40},
                          .Drag = 0.4,
                          .Size = {60, 130},
                          .Growth = {0.3, 1, 1, 0.5},
                          .Colors = {Tone(White), Tone(Blossom), Tone(Blossom), Tone(Rose, 0)}})}},
      {"BattleSmokeFoot", "dust below a step", {Dust(7, 700), Ring(White, 420)}},
      {"StatusUp", "a status rises", {Rising(Piece::Arrow, Orange, 6, 420, 0.3, 0, {0, -300})}, 0.9, {{0.1, Action}}},
      {"StatusDown", "a status falls", {Rising(Piece::Arrow, Violet, 6, 420, 0.3, 0, {0, -200})}, 0.9, {{0.1, Action}}},
  };
}

// The complete list of effects. Every path under "VE/" that a builder mentions must lead to a key
// made here, so leaving out a call also breaks the effects that name its result.
std::vector<Effect> All() {
  std::vector<Effect> all = Always();
  for (auto& style : Styles) {
    const std::string name = style.name;
    // Covers exactly the numbers of hits for which Blows has times, turns and names.
    for (int hits : {1, 2, 3}) all.push_back(Blows(style, hits));
    all.push_back(Volley(style));
    all.push_back(Shot(style));
    all.push_back(
        {"Muzzle_" + name, "where it was thrown", {Flash(style.light, 360), Ring(style.color, 380, 0, {}, 0.25)}});
    // A smaller hit for things that were thrown, counted from the point of arrival and not from
    // the ground.
    auto burst = HitOn(style, 0.62);
    for (auto& emitter : burst) emitter.Place = {};  // it arrives at the chest
    // Takes away the dust, the last entry of HitOn. With all places reset it would roll through
    // the air at the chest instead of along the ground.
    burst.pop_back();
    all.push_back({"Burst_" + name, "where it arrived", burst, 0, {}, {{"AudioClip", Sound("Battle_Hit")}}});
    // The same hit in two strengths; Blows and Finale choose between them by these two names.
    all.push_back({"Hit_" + name, "a hit", HitOn(style, 1)});
    all.push_back({"HardHit_" + name, "a hard hit", HitOn(style, 1.45)});
    all.push_back(Pillar(style));
    all.push_back(Gather(style));
    // Casts and finales exist for one or two hits. With both values of isCast that makes four
    // finales for each style.
    for (int hits : {1, 2}) {
      all.push_back(Cast(style, hits));
      for (bool isCast : {false, true}) all.push_back(Finale(style, hits, isCast));
    }
  }
  // Giver and receiver are added together, since Call names the effect of Given as what follows
  // it.
  for (auto& kind : Kinds) all.push_back(Call(kind)), all.push_back(Given(kind));
  return all;
}

// The file holds "emitters" first, then the settings at the same level, and last a "clip" if there
// is one.
QByteArray Written(const Effect& effect) {
  Value::Object file{{"emitters", ToValue(effect.emitters)}};
  file.insert(file.end(), effect.settings.begin(), effect.settings.end());
  // Without a length there is no clip, and any cues in the effect are silently left out.
  if (effect.length > 0) {
    Value::List cues;
    for (auto& cue : effect.cues) {
      // A cue becomes a list of time and name, with the argument as a third value only if it has
      // one. Cues are written in the order given and not sorted, so builders should add them by
      // rising time.
      Value::List one{cue.time, cue.name};
      if (!cue.argument.empty()) one.push_back(cue.argument);
      cues.push_back(one);
    }
    // The end is marked by a cue at the very length of the clip, added after all others. Cues
    // placed later than the length would stand before it in the list but after it in time.
    cues.push_back(Value::List{effect.length, "VFX_EVENT_End"});
    file.push_back({"clip", Value::Object{{"length", effect.length}, {"cues", cues}}});
  }
  return QByteArray::fromStdString(WriteJson(file));
}

}  // namespace

void AddBattleEffects(Catalog& world) {
  // Divides and rounds up, so a last row that is only partly filled still gets its space: 10
  // pieces in rows of 4 would need 3 rows. The height of the sheet grows with Piece::Count by
  // itself.
  constexpr int Rows = (static_cast<int>(Piece::Count) + PiecesInRow - 1) / PiecesInRow;
  world.Picture(std::string("bundles/") + BattleSheet, "parts of effects in battles",
                {PieceSize * PiecesInRow, PieceSize * Rows}, PaintSheet);
  // Spelling out the first tuple fixes the type for the second entry in plain braces. The painting
  // function captures copies, because this list ends with the loop.
  for (auto& [name, color, sign] : {std::tuple("physical", palette::Sun, "shield"), {"energy", palette::Azure, "bolt"}})
    world.Picture(std::string("bundles/Battle/") + name + "_Shield", "what a shield took", {160, 160},
                  [=](QPainter& p) {
                    // Three layers from back to front: a white shield of 150, a coloured one of
                    // 128 that leaves a white border, and the sign of the kind of damage on top.
                    Fill(p, Glyph("shield", {80, 84}, 150), palette::White);
                    Body(p, Glyph("shield", {80, 84}, 128), color, 5);
                    Fill(p, Glyph(sign, {80, 80}, 62), Clear(palette::White, 0.9));
                  });
  // Static because the functions registered below keep references to these elements after this
  // function has returned. It is built once, on the first call, and a plain local would leave
  // those references dangling.
  static const auto effects = All();
  for (auto& effect : effects)
    world.File("bundles/VE/" + effect.key + ".json", "in battle: " + effect.shows,
               [&effect] { return Written(effect); });
}

}  // namespace art
