/*
 * Builds the large animations of a battle and registers each as two files, a picture of its parts
 * and a JSON plan with their motion. A maker such as Started or Boss fills a Title: joints and
 * painted parts in the puppet, tracks in the motion, further entries in the settings. Tracks find
 * their parts by name, so a name must be the same in both places. AddBattleTitles runs a maker
 * when one of its two files is first asked for, and both files then share that Title and its
 * Atlas.
 */
#include <map>
#include <memory>
#include <mutex>

#include "base/json.h"
#include "standin/art/brush.h"
#include "standin/art/families.h"
#include "standin/art/figure_file.h"
#include "standin/art/glyphs.h"
#include "standin/art/motion.h"
#include "standin/art/palette.h"

/// What moves over the whole screen in a battle: the start, the strong opponent, memories, and whoever calls out a
/// skill. The middle of the canvas is (0, 0).
namespace art {

namespace {

using enum Ease;
using palette::Hex;

/// So far below its place the game hangs what it adds.
constexpr double HangsBelow = 1000;

/// So wide are bands that end beyond the sides of all screens, also while they glide.
constexpr double Widest = 2800;

/// A sheet with one picture for each moving part.
struct Title {
  Puppet puppet;
  Motion motion;
  // Added to the top level of the JSON, behind what PlanOf gives for the parts.
  Value::Object settings;

  // The joint sits in the middle of the box, so paint draws around (0, 0). The size has to include
  // soft edges as well: a height of 300 leaves 150 above and below.
  void Part(const std::string& name, QSizeF size, const std::function<void(QPainter&)>& paint) {
    puppet.Join(name, "root", {});
    puppet.Hang(name, {-size.width() / 2, -size.height() / 2, size.width(), size.height()}, paint);
  }
};

Track Glide(const std::string& part, const char* field, std::vector<Key> keys) {
  return {part, field, std::move(keys)};
}
/// Comes, stays, and goes.
Track Shown(const std::string& part, double from, double until) {
  // Fully visible from 0.06 after the start until the given end, then gone 0.14 later.
  // Shown("words", 0.22, 1.3) is full from 0.28 to 1.3 and gone at 1.44, which must still lie
  // within the clip. The end may not come before the start plus 0.06, or the keys would be out of
  // order.
  return {part,
          "alpha",
          {{0, 0, Linear}, {from, 0, Linear}, {from + 0.06, 1, Linear}, {until, 1, Linear}, {until + 0.14, 0, Linear}}};
}

QPainterPath Band(double width, double height, double slant) {
  // The slant moves the top to the right and the bottom to the left, so the whole is wider than
  // its width by twice the slant: 2800 with a slant of 40 covers 2880. All corners are sharp,
  // which keeps the sides straight.
  return Shape({{-width / 2 + slant, -height / 2, true},
                {width / 2 + slant, -height / 2, true},
                {width / 2 - slant, height / 2, true},
                {-width / 2 - slant, height / 2, true}});
}

/// Below whoever is seen from nearby.
Title Started() {
  constexpr double Low = 345;
  Title title;
  title.puppet.detail = 1;
  title.puppet.Join("root", "", {0, Low});
  for (auto [name, color] : {std::pair("blue", palette::Azure), {"coral", palette::Coral}})
    title.Part(name, {Widest + 200, 300}, [&](QPainter& p) {
      const auto band = Band(Widest, 170, 40);
      // With the band 85 to each side of the middle, the shade moved down by 12 and at most 28 of
      // blur, this reaches 125 of the 150 that the part has below.
      Soft(p, band.translated(0, 12), Clear(palette::Night, 0.35), 14);
      Fill(p, band,
           Across({-Widest / 2, 0}, {Widest / 2, 0},
                  {{0, Shaded(color, 0.15)}, {0.5, color}, {1, Bright(color, 0.35)}}));
      Inside(p, band, [&] {
        for (int i = -16; i < 16; ++i) Fill(p, Band(36, 170, 40).translated(i * 92, 0), Clear(palette::White, 0.12));
      });
      p.fillRect(QRectF(-Widest / 2 + 50, -78, Widest - 100, 6), Clear(palette::White, 0.8));
    });
  title.Part("light", {900, 900}, [](QPainter& p) { Glow(p, {}, 430, palette::White); });
  title.Part("words", {1500, 420}, [](QPainter& p) {
    Write(p, {0, -20}, "試合開始！", {.size = 180, .color = palette::White, .edge = palette::Ink, .edgeWidth = 20});
    Write(p, {0, 118}, "READY  SET  GO",
          {.size = 46, .color = palette::Lemon, .edge = palette::Ink, .edgeWidth = 10, .spacing = 0.2});
  });
  // The bands meet at 0.28, just when the light is brightest, and are away by 1.6, before the clip
  // ends. Scales rest at 0, not at 1: the words stand at 0 once they have arrived. At the start
  // the near end of a band is 1360 from the middle, so a larger Widest also needs no new keys.
  title.motion = {
      "clip",
      1.7,
      false,
      {Glide("blue", "x", {{0, -Widest}, {0.28, 30, OutCubic}, {1.25, 90, Linear}, {1.6, Widest, InCubic}}),
       Glide("blue", "y", {{0, -56}}),
       Glide("coral", "x", {{0, Widest}, {0.28, -30, OutCubic}, {1.25, -90, Linear}, {1.6, -Widest, InCubic}}),
       Glide("coral", "y", {{0, 76}}),
       Glide("light", "scaleX", {{0, -0.9}, {0.26, -0.9}, {0.42, 1.2, OutCubic}}),
       Glide("light", "scaleY", {{0, -0.9}, {0.26, -0.9}, {0.42, 0.4, OutCubic}}),
       {"light", "alpha", {{0, 0}, {0.25, 0}, {0.28, 1, Linear}, {0.6, 0, OutQuad}}},
       Glide("words", "scaleX", {{0, 1.6}, {0.22, 1.6}, {0.42, 0, OutBack}, {1.25, 0.05, Linear}, {1.5, 0.9, InCubic}}),
       Glide("words", "scaleY", {{0, 1.6}, {0.22, 1.6}, {0.42, 0, OutBack}, {1.25, 0.05, Linear}, {1.5, 0.9, InCubic}}),
       Shown("words", 0.22, 1.3)}};
  title.settings.push_back({"AudioClip", "SE/Battle_Start.ogg"});
  return title;
}

/// Below whoever appears.
Title Boss() {
  constexpr double Low = 165;
  Title title;
  title.puppet.detail = 1;
  title.puppet.Join("root", "", {0, Low});
  title.Part("shade", {Widest + 40, 480}, [](QPainter& p) {
    const auto band = Band(Widest, 360, 0);
    // Clear at the upper and lower edge, so that the shade has no visible border.
    Fill(p, band,
         Across({0, -180}, {0, 180},
                {{0, Clear(palette::Night, 0)},
                 {0.2, Clear(palette::Night, 0.85)},
                 {0.8, Clear(palette::Night, 0.85)},
                 {1, Clear(palette::Night, 0)}}));
  });
  for (auto* name : {"upper", "lower"})
    title.Part(name, {Widest, 90}, [](QPainter& p) {  // the tape around a large thing
      p.fillRect(QRectF(-Widest / 2, -30, Widest, 60), palette::Sun);
      // Stripes 44 wide and 84 apart leave 40 of the tape's colour between them. They run from
      // -1428 to 1428, so the pattern holds up to both ends.
      for (int i = -17; i < 18; ++i) Fill(p, Band(44, 60, 22).translated(i * 84, 0), palette::Ink);
    });
  title.Part("words", {1600, 330}, [](QPainter& p) {
    Write(p, {0, -26}, "強敵あらわる！",
          {.size = 190, .color = palette::White, .edge = Hex(0xe0483c), .edgeWidth = 24});
    Write(p, {0, 110}, "BIG CHALLENGER", {.size = 52, .color = palette::Lemon, .spacing = 0.3});
  });
  // Three things share the time 0.46: the words reach their size, their shaking starts, and the
  // cue shakes the camera. Move them together, or the blow falls apart.
  title.motion = {"clip",
                  2.1,
                  false,
                  {Shown("shade", 0, 1.75),
                   Glide("upper", "x", {{0, Widest}, {0.3, 60, OutCubic}, {1.8, -60, Linear}, {2.1, -Widest, InCubic}}),
                   Glide("upper", "y", {{0, -178}}),
                   Glide("lower", "x", {{0, -Widest}, {0.3, -60, OutCubic}, {1.8, 60, Linear}, {2.1, Widest, InCubic}}),
                   Glide("lower", "y", {{0, 178}}),
                   Glide("words", "scaleX", {{0, 2.4}, {0.26, 2.4}, {0.46, 0, InQuad}, {1.7, 0.07, Linear}}),
                   Glide("words", "scaleY", {{0, 2.4}, {0.26, 2.4}, {0.46, 0, InQuad}, {1.7, 0.07, Linear}}),
                   // It lands, and shakes.
                   Glide("words", "y", {{0, 0}, {0.46, 0}, {0.5, 18}, {0.54, -14}, {0.58, 9}, {0.62, -5}, {0.68, 0}}),
                   Shown("words", 0.26, 1.75)},
                  {{0.46, "VFX_EVENT_CameraNoise", "a4_f1.5_d0.4"}}};
  title.settings.push_back({"AudioClip", "SE/Battle_Boss.ogg"});
  return title;
}

/// The party's memories fly in like photographs and are put on a string.
Title Memories(int count) {
  Title title;
  title.puppet.detail = 1;
  title.puppet.Join("root", "", {});
  title.motion = {"clip", 2.1, false, {}};
  // Up to three cards stand 430 apart; from four on they share 1700. Four get 425, barely more
  // than the 424 of a card, while six get about 283 and overlap.
  const double step = std::min(430.0, 1700.0 / count);
  Value::List places;
  for (int i = 0; i < count; ++i) {
    const auto name = "card_" + std::to_string(i + 1);
    title.Part(name, {480, 540}, [](QPainter& p) {
      const auto card = Rounded({-212, -212, 424, 480}, 16);
      Soft(p, card.translated(0, 14), Clear(palette::Night, 0.45), 16);
      Fill(p, card, palette::Paper);
      Write(p, {0, 228}, "MEMORY", {.size = 30, .color = palette::Slate, .spacing = 0.3});
    });
    // The joint lies as far above the card as the game hangs its picture below the joint, so the
    // picture ends up on the card.
    title.puppet.Join(name + "_picture", name, {0, -HangsBelow});
    places.push_back(name + "_picture");
    // The row is centred: three cards stand at -430, 0 and 430. Each starts 0.08 after the one
    // before and tilts by up to 7 degrees either way.
    const double x = (i - (count - 1) / 2.0) * step, at = 0.08 * i, turn = (Chance(801, i) - 0.5) * 14;
    // Until its turn a card waits out of place, held by two equal keys. The sixth starts at 0.4
    // and has settled by 0.82, well before all leave together at 1.7; many more cards would run
    // into that moment.
    title.motion.tracks.insert(
        title.motion.tracks.end(),
        {Glide(name, "x",
               {{0, x + 300}, {at, x + 300}, {at + 0.4, x, OutBack}, {1.7, x - 14, Linear}, {2.05, x - 500, InCubic}}),
         Glide(name, "y",
               {{0, 900},
                {at, 900},
                {at + 0.4, i % 2 ? 26.0 : -26.0, OutBack},
                {1.7, i % 2 ? 20.0 : -20.0, Linear},
                {2.05, -1000, InCubic}}),
         Glide(name, "turn",
               {{0, turn + 40}, {at, turn + 40}, {at + 0.42, turn, OutBack}, {1.7, turn}, {2.05, turn - 30}})});
  }
  title.settings = {{"AttachementSlots", places}, {"AudioClip", "SE/Battle_Memory.ogg"}};
  return title;
}

/// Somebody calls out a skill while the battle goes on. One second of it is a beat.
Title CutIn(const Team& team) {
  constexpr double High = 800;  // down to the edge of the highest screens
  Title title;
  title.puppet.detail = 1;
  title.puppet.Join("root", "", {});
  title.Part("band", {Widest + 100, High + 120}, [&](QPainter& p) {
    // The upper edge climbs by 150 to the right. When the band has come up to 390, that edge runs
    // from 100 on the left to -50 on the right, and the lower edge lies at 790.
    const auto band = Shape({{-Widest / 2, -High / 2 + 110, true},
                             {Widest / 2, -High / 2 - 40, true},
                             {Widest / 2, High / 2, true},
                             {-Widest / 2, High / 2, true}});
    Soft(p, band.translated(0, -12), Clear(palette::Night, 0.4), 16);
    Fill(p, band,
         Across({-Widest / 2, 0}, {Widest / 2, 0},
                {{0, Shaded(team.color, 0.3)}, {0.45, team.color}, {1, Bright(team.color, 0.5)}}));
    Inside(p, band, [&] {
      for (int i = 0; i < 70; ++i) {
        const double x = (Chance(821, i) - 0.5) * Widest, y = (Chance(822, i) - 0.4) * High,
                     size = 60 + 260 * Chance(823, i);
        Fill(p, Stroke({{x - size, y}, {x + size, y - size * 0.12}}, 4 + 12 * Chance(824, i), 0.5, 0.5),
             Clear(palette::White, 0.24));
      }
      Fill(p, Glyph(team.glyph, {460, -90}, 420), Clear(palette::White, 0.4));
    });
    // Follows the upper edge of the band, so its ends must change along with those corners.
    Rim(p, Stroke({{-Widest / 2, -High / 2 + 110}, {Widest / 2, -High / 2 - 40}}, 12, 1, 1), palette::White, 10);
  });
  // Neither joint has a picture. The first carries the motion, the second makes up for HangsBelow
  // and is the one named in the settings.
  title.puppet.Join("student", "root", {});
  title.puppet.Join("student_place", "student", {0, -HangsBelow});
  // The lower half of the screen, so that the field can still be seen above it.
  title.motion = {
      "clip",
      2,  // gone before the first hit
      false,
      {Glide("band", "y", {{0, 1200}, {0.3, 390, OutCubic}, {1.65, 370, Linear}, {1.95, 1200, InQuad}}),
       Glide("band", "x", {{0, 200}, {2, -200, Linear}}),
       Glide("student", "x", {{0, 1500}, {0.4, -260, OutCubic}, {1.6, -340, Linear}, {1.95, -1900, InCubic}}),
       Glide("student", "y", {{0, 170}})}};
  title.settings = {{"AttachementSlots", Value::List{"student_place"}}};
  return title;
}

}  // namespace

void AddBattleTitles(Catalog& world) {
  auto add = [&](const std::string& key, const std::string& shows, std::function<Title()> make) {
    struct Made {
      std::once_flag once;
      Title title;
      Atlas atlas;
    };
    // Held by both file makers, so it outlives this function. It is made in place because a
    // once_flag can be neither copied nor moved.
    auto kept = std::make_shared<Made>();
    auto made = [kept, make = std::move(make)]() -> const Made& {
      // Whichever file is asked for first does the work; a call from another thread waits for it.
      // If making fails with an exception, the next call tries again.
      std::call_once(kept->once, [&] { kept->title = make(), kept->atlas = Arrange(kept->title.puppet); });
      return *kept;
    };
    const auto texture = key + ".parts.png";  // without its ending a name stands for the effect
    world.File("bundles/" + texture, shows + ", parts",
               [made] { return PngOf(Drawn(made().title.puppet, made().atlas)); });
    world.File("bundles/" + key + ".json", shows, [made, texture] {
      auto& [once, title, atlas] = made();
      // The plan has to use the very atlas that the picture was drawn with, or the parts would be
      // cut from wrong places.
      auto file = PlanOf(title.puppet, atlas, texture);
      file.insert(file.end(), title.settings.begin(), title.settings.end());
      auto clip = Finished(title.motion);
      // The end is cued here, at the length of the finished clip, so the makers needn't add it
      // themselves.
      clip.Cues.push_back({clip.Length, "VFX_EVENT_End", {}});
      file.push_back({"clip", clip.ToValue()});
      return QByteArray::fromStdString(WriteJson(Value(file)));
    });
  };
  add("VE/StartDispray3", "a contest begins", Started);
  add("VE/BossLabel", "a strong opponent", Boss);
  // The number is captured by value, because the loop is long over when a file is made.
  for (int count = 1; count <= 6; ++count)
    add("VA/Memory_" + std::to_string(count), "memories before a battle: " + std::to_string(count),
        [count] { return Memories(count); });
  for (auto& team : Teams())
    add("VA/CutIn_" + std::to_string(team.id), std::string("somebody calls out a skill, ") + team.english,
        [&team] { return CutIn(team); });
}

}  // namespace art
