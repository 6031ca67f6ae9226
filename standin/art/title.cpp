/*
 * Paints the title picture, the logo and a set of short looping films, and enters them in the
 * catalog. A film is described by a Movie: a list of guests, a painter for what lies behind them,
 * another for what lies in front, and a colour for the petals. Shoot paints both layers once, then
 * puts the moved guests and the petals between them for each frame and hands the JPEG pictures to
 * FilmOf. The motions are laid out to be back at their start after Seconds, so that the end of a
 * film runs into its beginning.
 */
#include <QBuffer>
#include <QTransform>
#include <cmath>

#include "standin/art/brush.h"
#include "standin/art/clips.h"
#include "standin/art/families.h"
#include "standin/art/film.h"
#include "standin/art/glyphs.h"
#include "standin/art/memories.h"
#include "standin/art/palette.h"
#include "standin/art/scenery.h"
#include "standin/art/scenes.h"

namespace art {

using palette::Hex;

namespace {

/// The ones in front come last.
const std::vector<Guest> Everybody{
    {"101201", 196, 668, 0.66, -2, {"StandingLoop", 3, Face::Normal}},
    {"100901", 1796, 660, 0.68, 3, {"StandingLoop", 1, Face::Delighted, Opened::Open, Opened::Open}},
    {"100501", 428, 626, 0.75, 2, {"StandingLoop", 0.5, Face::Normal}},
    {"100301", 1300, 566, 0.85, 3, {"StandingLoop", 0.4, Face::Normal, Opened::Open, Opened::Open}},
    {"100201", 690, 616, 0.87, -2, {"StandingLoop", 2, Face::Normal}},
    {"100401", 1552, 668, 0.86, 4, {"VictoryLoop", 0.9, Face::Custom, Opened::Open, Opened::Open}},
    {"100101", 972, 600, 1.04, -4, {"VictoryLoop", 0.3, Face::Delighted, Opened::Open, Opened::Open}},
};

/// Before the story has begun there are only two.
const std::vector<Guest> TheFirstTwo{{"100201", 1250, 610, 1.02, 3, {"StandingLoop", 1, Face::Normal}},
                                     {"100101", 760, 610, 1.06, -3, {"StandingLoop", 0, Face::Normal}}};

/// They look up.
const std::vector<Guest> Stargazers{{"101201", 1480, 700, 0.9, 4, {"StandingLoop", 1, Face::Surprised}},
                                    {"100601", 470, 690, 0.92, -4, {"StandingLoop", 2, Face::Delighted}},
                                    {"100201", 960, 640, 1.02, -2, {"StandingLoop", 0, Face::Delighted}}};

/// Before a gacha they stand between its list on the left, its name above and its buttons below.
const std::vector<Guest> SpringGuests{{"101101", 1090, 530, 1.0, -3, {"StandingLoop", 1, Face::Delighted}},
                                      {"100101", 1490, 490, 1.08, 3, {"VictoryLoop", 0, Face::Delighted}}};
// The one in the middle (1140, between 770 and 1510) is listed last and so painted over the other
// two. Different start times keep the two that share a clip from moving in step.
const std::vector<Guest> Band{{"100801", 770, 570, 0.86, -4, {"StandingLoop", 2, Face::Normal}},
                              {"100901", 1510, 560, 0.92, 4, {"StandingLoop", 1, Face::Delighted}},
                              {"100401", 1140, 510, 1.04, 0, {"VictoryLoop", 0.5, Face::Custom}}};
const std::vector<Guest> Wishers{{"101201", 1510, 570, 0.86, 4, {"StandingLoop", 1, Face::Surprised}},
                                 {"100601", 770, 570, 0.88, -4, {"StandingLoop", 2, Face::Delighted}},
                                 {"100201", 1140, 520, 0.98, -2, {"StandingLoop", 0, Face::Delighted}}};

void Background(QPainter& p) {
  Scene s(p, Noon, 620, 1.7);
  s.Sky();
  s.Sun({1290, 150}, 34);
  s.Clouds(109, 250, 590, 7, 720);
  s.Hills(105, 624, 90, Hex(0x5f9a86), 0.6);
  s.Sea(620, 870);
  s.Town(107, 862, 80, 0.35);
  s.Grass(858, 1080, Hex(0x8fca6a));
  // The school on its hill.
  const auto hill =
      Shape({{1010, 1100, true}, {1180, 850}, {1400, 742}, {1640, 690}, {1980, 670, true}, {1980, 1100, true}});
  Fill(p, hill, Across({0, 670}, {0, 960}, {{0, s.Tone(Hex(0x93d884), 0.16)}, {1, s.Tone(Hex(0x84c266), 0.02)}}));
  s.School({1420, 500, 480, 190}, 0.12);
  // The row climbs with the hill: from the first tree to the seventh x goes from 1390 to 1942
  // while the foot rises from 716 to 680. Odd ones blossom, even ones are green.
  for (int i = 0; i < 7; ++i)
    s.Tree(110 + i, 1390 + i * 92, 716 - i * 6, 120, i % 2 ? Hex(0xffb7cf) : Hex(0x58b05c), 0.14);
  s.Tree(121, 120, 940, 920, Hex(0xffb7cf));
  s.Beams({1290, 100}, {700, 1150}, 6, 0.2);
}

void Foreground(QPainter& p) {
  // The grass in front is out of focus.
  for (int i = 0; i < 60; ++i) {
    // Place, height, lean and colour draw on seeds of their own, 131 to 134. With a shared seed a
    // blade's height would follow from its place.
    const double x = Chance(131, i) * 1920, high = 60 + 110 * Chance(132, i);
    Soft(p,
         Stroke({{x, 1110}, {x + 8, 1080 - high * 0.5}, {x + 50 * (Chance(133, i) - 0.4), 1080 - high}}, 20, 0.05, 0.9),
         Clear(Mix(Hex(0x5fb060), Hex(0xc8f0a0), Chance(134, i)), 0.8), 6);
  }
  Scene s(p, Noon);
  s.Bokeh(137, 14, palette::White);
  s.Finish({1290, 150});
}

// Here the petals lie behind the guests, while in the films Shoot lets them fall in front.
void Picture(QPainter& p) {
  Background(p);
  Scene(p, Noon).Petals(135, 120, Hex(0xffc0d4), 13);
  for (auto& guest : Everybody) PaintGuest(p, guest);
  Foreground(p);
}

// ---- The same as films that run on and on

struct Movie {
  // Only a reference, so the list has to outlive the Movie. The lists used here are constants of
  // this namespace and do.
  const std::vector<Guest>& guests;
  void (*behind)(QPainter&);
  void (*before)(QPainter&);
  QColor petals;
};

constexpr QSize FilmSize{1280, 720};
constexpr int PerSecond = 18, Seconds = 4;  // all motions of the guests end together after four seconds

// Gives a layer in film pixels, though the painter it calls works in screen units. A new QImage
// holds undefined pixels, hence the transparent fill, and what stays transparent in the front
// layer lets the guests show through. The scale needs a ScreenWidth that is not an integer: 1280 /
// 1920 in whole numbers is 0.
QImage Layer(void (*paint)(QPainter&)) {
  QImage layer(FilmSize, QImage::Format_ARGB32_Premultiplied);
  layer.fill(Qt::transparent);
  QPainter p(&layer);
  p.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
  p.scale(FilmSize.width() / ScreenWidth, FilmSize.height() / ScreenHeight);
  paint(p);
  return layer;
}

/// Petals fall in rows: after the film's length each is where the next one was.
void Fall(QPainter& p, double part, QColor color) {
  // In a row the petals stand 280 down and 110 to the left of one another, and part carries each
  // of them on by one such step. Petal 0 is 140 further down at part 0.5 and reaches the place of
  // petal 1 at part 1. The count starts at -1 so that one enters from above, and the turn of 360 *
  // part also closes with the film.
  for (int row = 0; row < 15; ++row)
    for (int i = -1; i < 5; ++i) {
      const double way = i + part, size = 7 + 7 * Chance(151, row);
      At(p, {Chance(152, row) * 2300 - 110 * way, Chance(153, row) * 280 + 280 * way}, 360 * part + 70 * row, 1, [&] {
        Fill(p,
             Shape({{0, -size},
                    {size * 0.55, -size * 0.1},
                    {size * 0.12, size, true},
                    {0, size * 0.7, true},
                    {-size * 0.12, size, true},
                    {-size * 0.55, -size * 0.1}}),
             color);
      });
    }
}

/// Open, but for a moment that is each one's own.
Opened Blink(double part, int number) {
  // Seconds since this guest's blink began; the first begins at 0.4, the next 0.47 later. At 18
  // pictures a second guest 0 has one half open, three closed and one half open. Guest 7 is done
  // at 3.99, just before the end; a ninth guest would start at 4.16 and not blink at all.
  const double since = part * Seconds - 0.4 - 0.47 * number;
  return since < 0 || since > 0.3 ? Opened::Open : since > 0.08 && since < 0.22 ? Opened::Closed : Opened::Half;
}

QByteArray Shoot(const Movie& film) {
  const auto behind = Layer(film.behind), before = Layer(film.before);
  std::vector<QByteArray> pictures;
  for (int i = 0; i < PerSecond * Seconds; ++i) {
    // Runs from 0 to 71/72 and never reaches 1, because that picture would equal the first one and
    // the film would halt there for a moment.
    const double part = static_cast<double>(i) / (PerSecond * Seconds);
    // The conversion makes a new image for each frame, so the guests are not painted into the
    // shared layer. JPEG has no transparency, so an opaque format suffices.
    QImage picture = behind.convertToFormat(QImage::Format_RGB32);
    QPainter p(&picture);
    p.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    p.scale(FilmSize.width() / ScreenWidth, FilmSize.height() / ScreenHeight);
    int number = 0;
    // A copy on purpose: the pose is changed for this frame, while the list stays as it is for the
    // next one and for the other films.
    for (auto guest : film.guests) {
      // Wraps the time into the clip. A guest that starts at 3 in a clip of 2 seconds is at 5
      // halfway through the film, which gives 1. The loop closes without a jump only if Seconds is
      // a whole multiple of the clip's length.
      guest.pose.time =
          std::fmod(guest.pose.time + part * Seconds, MotionOf(StudentOf(guest.id), guest.pose.clip).Length);
      guest.pose.eyes = Blink(part, number++);
      PaintGuest(p, guest);
    }
    Fall(p, part, film.petals);
    // The front layer is already in film pixels; under the scale it would shrink a second time.
    p.resetTransform();
    p.drawImage(0, 0, before);
    p.end();
    QBuffer bytes;
    picture.save(&bytes, "jpg", 88);
    pictures.push_back(bytes.data());
  }
  return FilmOf(pictures, FilmSize, PerSecond);
}

void Shore(QPainter& p) { PaintScene(p, "20026", {0, 0, ScreenWidth, ScreenHeight}); }
void LastLight(QPainter& p) {
  p.fillRect(QRectF(0, 0, ScreenWidth, ScreenHeight),
             Across({0, 0}, {0, 1080}, {{0, Clear(Hex(0xff9a5a), 0.08)}, {1, Clear(Hex(0x7a3f8f), 0.34)}}));
  Glow(p, {1270, 250}, 900, Clear(Hex(0xffe0a8), 0.35));
}

/// Letters with a fold of light, a white edge and a dark one around it.
void Headline(QPainter& p, const QString& text, QPointF center, double size,
              std::initializer_list<std::pair<double, QColor>> colors) {
  auto letters = Letters(text, size, true, -0.03);
  // The box of the outlines themselves, so that the visible letters are centered, not the line of
  // the font.
  const auto box = letters.boundingRect();
  letters.translate(center - box.center());
  Soft(p, letters.translated(0, size * 0.09), Clear(palette::Night, 0.45), size * 0.08);
  // From wide to narrow, so that each rim leaves a border of the one before: at size 180 they are
  // 48.6, 32.4 and, further down, 5.4.
  Rim(p, letters, palette::Ink, size * 0.27);
  Rim(p, letters, palette::White, size * 0.18);
  for (auto& outline : letters.toSubpathPolygons()) {  // no ink shows through the holes of letters
    QPainterPath filled;
    filled.addPolygon(outline);
    Fill(p, filled, palette::White);
  }
  Rim(p, letters, Hex(0x2f6fd8), size * 0.03);
  // Measured again because box dates from before the letters were moved; the colours and the fold
  // of light need the final place.
  const auto placed = letters.boundingRect();
  Fill(p, letters, Across(placed.topLeft(), placed.bottomRight(), colors));
  // The light covers the upper half down to a slanting edge: at size 190 it ends 11.4 below the
  // middle on the left and 19 above it on the right.
  Inside(p, letters, [&] {
    Fill(p,
         Shape({{placed.left(), placed.top(), true},
                {placed.right(), placed.top(), true},
                {placed.right(), placed.center().y() - size * 0.1, true},
                {placed.left(), placed.center().y() + size * 0.06, true}}),
         Clear(palette::White, 0.3));
  });
}

/// The clouds have gone, and there are more stars than anybody can count.
void StarryNight(QPainter& p) {
  PaintScene(p, "20021", {0, 0, ScreenWidth, ScreenHeight}, {0.5, 0.3}, 1.3);
  // These belong to the layer behind, which is painted once, so the stars stand still and the
  // guests cover them.
  for (int i = 0; i < 140; ++i)
    Sparkle(p, {Chance(161, i) * ScreenWidth, Chance(162, i) * 620}, 4 + 16 * Chance(163, i),
            Clear(palette::White, 0.5 + 0.5 * Chance(164, i)));
}
void NightAir(QPainter& p) {
  p.fillRect(QRectF(0, 0, ScreenWidth, ScreenHeight),
             Across({0, 0}, {0, 1080}, {{0, Clear(Hex(0x2a3f8f), 0)}, {1, Clear(Hex(0x16246b), 0.4)}}));
}

/// What is written keeps away from the upper and lower edge, which a phone cuts off.
void Promise(QPainter& p) {
  // The tint comes first, or it would darken the writing too. As this is the front layer, the
  // words stand before guests and petals.
  NightAir(p);
  Headline(p, "流星観測会", {960, 240}, 180, {{0, Hex(0x8fd0ff)}, {0.5, Hex(0xb59bff)}, {1, Hex(0xfff0a8)}});
  Write(p, {960, 925}, "待ちあわせは、北極星の下",
        {.size = 76, .color = palette::Ink, .edge = palette::White, .edgeWidth = 16});
}

void Courtyard(QPainter& p) { PaintScene(p, "20022", {0, 0, ScreenWidth, ScreenHeight}); }
void SpringAir(QPainter& p) { Glow(p, {1300, 160}, 760, Clear(palette::White, 0.35)); }
void MusicRoom(QPainter& p) { PaintScene(p, "20018", {0, 0, ScreenWidth, ScreenHeight}); }
void StageLight(QPainter& p) {
  for (double x : {420.0, 960.0, 1500.0}) Glow(p, {x, 80}, 520, Clear(Hex(0xffe9a8), 0.28));
}

void Festival(QPainter& p) { PaintScene(p, "30122", {0, 0, ScreenWidth, ScreenHeight}); }
void Invitation(QPainter& p) {
  Headline(p, "青葉祭", {960, 245}, 220, {{0, Hex(0xff6fa8)}, {0.5, Hex(0xff8f5f)}, {1, Hex(0xffc43a)}});
  Write(p, {960, 925}, "文化祭の準備、はじまる！",
        {.size = 76, .color = palette::Ink, .edge = palette::White, .edgeWidth = 16});
}

/// The game's name, on a clock that stands at four in the afternoon.
void Logo(QPainter& p) {
  const QPointF clock(540, 250);
  Glow(p, clock, 330, Clear(palette::White, 0.7));
  Fill(p, Circle(clock, 232), Clear(palette::White, 0.8));
  for (double size : {222.0, 196.0}) Rim(p, Circle(clock, size), Clear(palette::Sky, 0.75), size > 200 ? 9 : 3);
  for (int hour = 0; hour < 12; ++hour) {
    // Turns a point at the top around the clock. Hour 3 gives 90 degrees and, with y pointing
    // down, a mark at the right. Hours that 3 divides get the larger dots.
    const auto mark = clock + QTransform().rotate(hour * 30).map(QPointF(0, -206));
    Fill(p, Circle(mark, hour % 3 ? 5 : 10), hour % 3 ? palette::Sky : palette::Sun);
  }
  Fill(p, Stroke({{540, 250}, {540, 92}}, 11, 0, 0.2), Clear(palette::Azure, 0.8));
  // The end lies 96 to the right and 56 down, about 120 degrees clockwise from the top, which is
  // where the four stands.
  Fill(p, Stroke({{540, 250}, {636, 306}}, 15, 0, 0.2), Clear(palette::Azure, 0.8));

  Headline(p, "放課後", {400, 186}, 190, {{0, Hex(0x35b6ff)}, {0.5, Hex(0x4f86ff)}, {1, Hex(0x8f6bff)}});
  Headline(p, "クロニクル", {610, 368}, 172, {{0, Hex(0xff6fa8)}, {0.5, Hex(0xff8f5f)}, {1, Hex(0xffc43a)}});

  // A quill has just written it.
  Fill(p, Stroke({{170, 480}, {420, 512}, {720, 494}, {980, 452}}, 13, 0.5, 0.1), palette::White);
  // The same line as before but 7 wide instead of 13, which leaves a white edge on both sides.
  Fill(p, Stroke({{170, 480}, {420, 512}, {720, 494}, {980, 452}}, 7, 0.5, 0.1), palette::Sun);
  const auto quill = Glyph("quill", {1010, 376}, 150);
  Rim(p, quill, palette::Ink, 20);
  Rim(p, quill, palette::White, 12);
  Fill(p, quill, Down(quill.boundingRect(), Hex(0x8fe0ff), Hex(0x4f9bff)));
  Write(p, {560, 535}, "AFTER SCHOOL CHRONICLE",
        {.size = 34, .color = palette::Ink, .edge = palette::White, .edgeWidth = 6, .spacing = 0.16});
  Sparkle(p, {716, 92}, 46, palette::White);
  Sparkle(p, {150, 92}, 30, palette::White);
  const auto petal = Glyph("flower", {760, 190}, 82);
  Rim(p, petal, palette::White, 12);
  Fill(p, petal, palette::Blossom);
}

}  // namespace

void AddTitle(Catalog& world) {
  world.Photograph("bundles/Local/Title/background", "the title: all together after school", {1920, 1080}, Picture);
  // Static, because the functions given to the catalog below hold pointers to these films and may
  // be called after AddTitle has returned.
  static const Movie after{Everybody, Background, Foreground, Hex(0xffc0d4)},
      first{TheFirstTwo, Shore, LastLight, Hex(0xffd9b8)}, festival{Everybody, Festival, Invitation, Hex(0xffc0d4)},
      stars{Stargazers, StarryNight, NightAir, Hex(0xfff6c8)},
      spring{SpringGuests, Courtyard, SpringAir, Hex(0xffc0d4)}, concert{Band, MusicRoom, StageLight, Hex(0xffe08a)},
      wish{Wishers, StarryNight, NightAir, Hex(0xbfe4ff)}, observation{Stargazers, StarryNight, Promise, Hex(0xfff6c8)};
  // Only the first entry names its type; the braces after it are read as the same tuple. The
  // lambda copies the pointer, so it does not depend on this list, which ends with the loop.
  for (auto& [name, about, film] : {std::tuple{"Title/title_movie", "the title in motion", &after},
                                    {"Title/intro_title_movie", "the title in motion", &first},
                                    {"Home/10001", "news that come as a film", &festival},
                                    {"Adventure/stars", "the night clears up", &stars},
                                    {"Gacha/10001", "who waits for the player in spring", &spring},
                                    {"Gacha/10002", "who plays after school", &concert},
                                    {"Gacha/10003", "who watches the stars", &wish},
                                    {"Event/10002", "an invitation to watch shooting stars", &observation}})
    world.File(std::string("static/VideoFiles/") + name + ".mp4", about, [film] { return Shoot(*film); });
  world.Picture("bundles/Local/Title/logo.png", "the game's name", {1120, 580}, Logo);
}

}  // namespace art
