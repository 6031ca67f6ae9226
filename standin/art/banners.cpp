/*
 * Registers pictures for happenings, ready-made scenes and maze keepers with the Catalog, handing
 * it a path, a description, a size and a painting function for each. The tables hold the data,
 * while painters such as Banner, Wall and Product draw in fixed coordinates, so each one fits one
 * canvas size. AddHappenings pairs table, size and painter; AddCuts does the same for scenes in
 * several sizes and for the keepers. The registered functions hold references into constant tables
 * or copies of small values, not references to locals, so they stay valid after registration has
 * returned.
 */
#include "standin/art/brush.h"
#include "standin/art/families.h"
#include "standin/art/glyphs.h"
#include "standin/art/memories.h"
#include "standin/art/palette.h"
#include "standin/art/scenes.h"

namespace art {

namespace {

using palette::Azure, palette::Coral, palette::Leaf, palette::Orange, palette::Rose, palette::Sea, palette::Sky,
    palette::Sun, palette::Violet, palette::White;

// ---- What goes on in the world: each happening has a banner, a logo and a background of its own

struct Happening {
  // The id becomes the last part of the file path, and place is the scene name handed to
  // PaintScene. Title and line are the large and the small text that Words writes.
  const char *id, *title, *line, *place;
  QColor color;
  const char* glyph;
  std::vector<const char*> students;
};

// Ids need to be unique only within one list, because each list goes to folders of its own; 10001
// occurs in all five. The number of students steers the layout of Banner and Wall, and three is
// the most that occurs here.
const std::vector<Happening> Events{
    {"10001", "青葉祭", "文化祭の準備、はじまる！", "30122", Coral, "flag", {"100101", "100401", "101001"}},
    {"10002", "流星観測会", "今夜、丘の上で", "20021", Violet, "planet", {"100201", "100601", "101201"}},
    {"10003", "海辺のリレー", "バトンは風にのって", "20019", Sea, "shoe", {"100301", "100701", "104201"}},
    {"10004",
     "サークル対抗制圧戦",
     "みんなで、ひとつの強敵に",
     "30130",
     Orange,
     "people",
     {"100601", "100901", "100301"}},
};
const std::vector<Happening> Gachas{
    {"10001", "春風ガチャ", "ひなた・コハル ピックアップ", "20022", Rose, "flower", {"100101", "101101"}},
    {"10002", "放課後ライブガチャ", "カナデ・モモ ピックアップ", "20018", Violet, "note", {"100401", "100901"}},
    {"10003", "星空ガチャ", "会いたい生徒に、願いごと", "20021", Violet, "star", {"100201", "100601"}},
    {"10004", "SSR確定ガチャ", "金のチケットで、とくべつな出会い", "30122", Sun, "star", {"100601", "100401"}},
    {"10005", "階段のぼりガチャ", "三段目はSSR確定！", "20015", Coral, "flag", {"104201", "100301"}},
    {"10006", "ともだちガチャ", "サークルの仲間といっしょに", "20012", Leaf, "heart", {"100501", "101101"}},
    {"10007", "部長たちのガチャ", "四つの部の人気者 ピックアップ", "20024", Azure, "check", {"100101", "100401"}},
    {"10008", "はじめてのガチャ", "最初の仲間を、むかえにいこう", "30122", Sky, "flower", {"100501", "100101"}},
    {"10009", "はじめましてガチャ", "まだ会っていない生徒に会える", "20023", Rose, "gift", {"100301", "100601"}},
};
// Besides banners and backgrounds this list feeds Product, where the glyph also picks the object
// shown: "gem" gives a Gem, everything else a Box.
const std::vector<Happening> Sales{
    {"10001", "購買部 新入荷", "ジェムと育成セット", "30150", Leaf, "gift", {"n10001"}},
    {"10002", "応援パック", "はじめての方におすすめ", "20012", Azure, "heart", {"100101"}},
    {"10003", "月間パス", "毎日ジェムがもらえる", "20023", Sun, "gem", {"100901"}},
};
const std::vector<Happening> Logins{
    {"10001", "毎日の出席", "今日も会えたね", "20011", Sky, "check", {"100101"}},
    {"10002", "春の応援ログイン", "7日間プレゼント", "20022", Rose, "gift", {"101101", "100901"}},
    {"10003", "一周年ありがとう", "5日間、毎日ジェム", "30122", Sun, "star", {"100901", "100501"}},
    {"10004", "出席パス", "今日のごほうび", "20023", Leaf, "gem", {"n10001"}},
};
// The two students appear on the banner only, since the background for this list is painted by
// Place, which ignores them.
const std::vector<Happening> Missions{
    {"10001", "七日間の記録", "はじめてのミッション", "20012", Azure, "quill", {"100101", "100501"}}};

// Sizes follow from the height of the box: a box 180 high gives a title of 75.6 and a line below
// it of about 30.
void Words(QPainter& p, const Happening& what, QRectF box) {
  const double size = box.height() * 0.42;
  // The title is written twice at the same spot. The ink edge of 0.15 goes first and the white
  // edge of 0.1 covers its inner part, so a thin dark outline remains around the white one. In the
  // other order the ink would hide the white.
  Write(p, {box.center().x(), box.top() + box.height() * 0.38}, what.title,
        {.size = size, .color = what.color, .edge = palette::Ink, .edgeWidth = size * 0.15}, box.width());
  Write(p, {box.center().x(), box.top() + box.height() * 0.38}, what.title,
        {.size = size, .color = what.color, .edge = White, .edgeWidth = size * 0.1}, box.width());
  Write(p, {box.center().x(), box.top() + box.height() * 0.8}, what.line,
        {.size = size * 0.4, .color = palette::Ink, .edge = White, .edgeWidth = size * 0.08}, box.width());
}

// Draws for a canvas of 720 by 240, from back to front: scene, colour wash, large pale glyph,
// students, words, rim.
void Banner(QPainter& p, const Happening& what) {
  const QRectF box(0, 0, 720, 240);
  PaintScene(p, what.place, box, {0.5, 0.5}, 1, 0.08);
  p.fillRect(box, Across({0, 0}, {720, 0},
                         {{0, Clear(what.color, 0.55)}, {0.6, Clear(what.color, 0.12)}, {1, Clear(what.color, 0.35)}}));
  Fill(p, Glyph(what.glyph, {110, 116}, 200), Clear(White, 0.35));
  const int count = static_cast<int>(what.students.size());
  // Counts down so that the first student is painted last and stands in front. With three students
  // the x positions are 608, 482 and 356, and every second one stands 10 lower.
  for (int i = count - 1; i >= 0; --i)
    PaintGuest(p, {what.students[i],
                   608 - i * 126.0,
                   128 + 10.0 * (i % 2),
                   0.5,
                   3.0 - i * 3,
                   {"IdlingLoop", 0.5 * i, i % 2 ? Face::Normal : Face::Delighted, Opened::Open, Opened::Open}});
  // The text box gives up 122 of width for each student: 538 remain beside one student, 416 beside
  // two and 294 beside three. A fourth would leave only 172.
  Words(p, what, {24, 34, 660 - count * 122.0, 180});
  Rim(p, Rounded(box.adjusted(3, 3, -3, -3), 6), Clear(White, 0.9), 6);
}

// Paints no scene and no fill over the whole canvas, just a soft white oval that keeps the words
// readable on whatever lies behind the logo.
void Logo(QPainter& p, const Happening& what) {
  Soft(p, Oval({320, 140}, 230, 70), Clear(White, 0.7), 50);
  Fill(p, Glyph(what.glyph, {320, 126}, 230), Clear(what.color, 0.35));
  Words(p, what, {20, 50, 600, 200});
}

// The scene without anybody in it, tinted most strongly at the left edge. Wall builds on it, and
// some backgrounds use it as it is.
void Place(QPainter& p, const Happening& what) {
  const QRectF box(0, 0, 1920, 1080);
  PaintScene(p, what.place, box, {0.5, 0.5}, 1, 0.1);
  p.fillRect(box, Across({0, 0}, {1920, 0},
                         {{0, Clear(what.color, 0.5)}, {0.5, Clear(what.color, 0.05)}, {1, Clear(what.color, 0.15)}}));
}

void Wall(QPainter& p, const Happening& what) {
  Place(p, what);
  const int count = static_cast<int>(what.students.size());
  // The row shifts to the right by 100 for each further student, while neighbours stay 420 apart:
  // one stands at 1420, two at 1520 and 1100, three at 1620, 1200 and 780. As on the banners, the
  // first one is painted last; she is also the one with the "VictoryLoop" pose.
  for (int i = count - 1; i >= 0; --i)
    PaintGuest(p, {what.students[i],
                   1420 - i * 420.0 + 200.0 * (count - 1) * 0.5,
                   430 + 40.0 * (i % 2),
                   1.3,
                   4.0 - i * 5,
                   {i ? "IdlingLoop" : "VictoryLoop", 0.4, i % 2 ? Face::Normal : Face::Delighted, Opened::Open,
                    Opened::Open}});
}

void Poster(QPainter& p, const Happening& what) {
  // Wall and the words below use coordinates of a 1920 by 1080 canvas, and two thirds of that is
  // the 1280 by 720 of a Board. The scale must therefore be set before either of them paints. The
  // text box at 690 ends up at 460.
  p.scale(2 / 3.0, 2 / 3.0);
  Wall(p, what);
  Words(p, what, {60, 690, 1800, 340});
}

void Product(QPainter& p, const Happening& what) {
  Fill(p, Rounded({6, 6, 288, 288}, 34), Down({0, 0, 300, 300}, Lit(what.color, 0.6), what.color));
  Glow(p, {150, 140}, 150, Clear(White, 0.8));
  At(p, {150, 150}, 0, 1, [&] {
    // Moves back by half of the 240 that ShowThing is given, so that the thing is centred on 150,
    // 150, the middle of the icon.
    p.translate(-120, -120);
    // The string_view makes this a comparison of text; two plain pointers would compare addresses
    // instead.
    ShowThing(p, what.glyph == std::string_view("gem") ? Gem : Box, {what.color, palette::Lemon}, 240);
  });
}

void AddHappenings(Catalog& world) {
  // Takes the list by reference because the painting functions keep references to its elements.
  // Passing a temporary list here would leave them dangling; the constant tables above live as
  // long as the program.
  const auto add = [&](const std::string& folder, const std::vector<Happening>& list, QSize size,
                       void (*paint)(QPainter&, const Happening&)) {
    for (auto& what : list)
      world.Picture("static/ImageFiles/" + folder + "/" + what.id, what.title, size,
                    [&what, paint](QPainter& p) { paint(p, what); });
  };
  // Each size has to match the coordinates in the painter it is used with: Strip with Banner,
  // Title with Logo, Screen with Wall and Place, Board with Poster, Icon with Product.
  constexpr QSize Strip{720, 240}, Title{640, 280}, Screen{1920, 1080}, Board{1280, 720}, Icon{300, 300};
  // The first entry is spelled out as a std::pair so that the type of the whole braced list can be
  // deduced. The tables are held by pointer, which avoids copying them.
  for (auto [kind, list] : {std::pair{"Event", &Events},
                            {"Gacha", &Gachas},
                            {"Shop", &Sales},
                            {"LoginBonus", &Logins},
                            {"SevenDaysMission", &Missions}})
    add(std::string("Banners/") + kind, *list, Strip, Banner);
  for (auto [kind, list] :
       {std::pair{"Event", &Events}, {"Gacha", &Gachas}, {"LoginBonus", &Logins}, {"SevenDaysMission", &Missions}})
    add(std::string("Logos/") + kind, *list, Title, Logo);
  for (auto [kind, list] : {std::pair{"Gacha", &Gachas}, {"Shop", &Sales}, {"LoginBonus", &Logins}})
    add(std::string("Backgrounds/") + kind, *list, Screen, Wall);
  add("Backgrounds/SevenDaysMission", Missions, Screen, Place);  // a sheet covers whoever would stand there
  // Both folders receive the same icons made from Sales; the list Gachas has no part in this.
  for (auto* kind : {"Shop", "Gacha"}) add(std::string("ProductIcons/") + kind, Sales, Icon, Product);
  add("Thumbnails/Shop", Sales, Strip, Banner);
  // The same scenes as the login backgrounds above, but without the students.
  add("Backgrounds/LoginBonus/Places", Logins, Screen, Place);
  add("Panels/Information", Events, Board, Poster);
  add("Panels/Gacha", Gachas, Board, Poster);
  for (auto& what : Events)
    world.Picture(std::string("static/ImageFiles/Panels/EventFrame/") + what.id, std::string("frame of ") + what.title,
                  {640, 360}, [&what](QPainter& p) {
                    // Subtracting the inner shape from the outer one leaves a band 18 wide, and
                    // the middle of the picture stays unpainted for whatever is shown through the
                    // frame.
                    const auto frame = Rounded({4, 4, 632, 352}, 26) - Rounded({22, 22, 596, 316}, 14);
                    Fill(p, frame, Across({0, 0}, {640, 360}, {{0, Bright(what.color, 0.4)}, {1, what.color}}));
                    Rim(p, Rounded({22, 22, 596, 316}, 14), White, 4);
                    // One badge in each lower corner. With a radius of 34 around y 320 it reaches
                    // down to 354, just inside the height of 360.
                    for (double x : {40.0, 600.0}) {
                      Fill(p, Circle({x, 320}, 34), White);
                      Fill(p, Glyph(what.glyph, {x, 320}, 44), what.color);
                    }
                  });
}

// ---- Parts of places and memories in all the sizes that screens ask for

struct Cut {
  // Folder carries its own trailing slash, since the path is simply folder and id joined. From
  // names either a place or a memory, and both go to PaintScene in the same way.
  const char *folder, *id, *shows, *from;
  QSize size;
};

// Jacket, Monitor and Full share the proportions 16 to 9. Thumbnail is slightly narrower for its
// height, so whatever is scaled down to it from Full needs a factor of its own for each direction.
constexpr QSize Jacket{640, 360}, Monitor{960, 540}, Thumbnail{300, 188}, Full{1920, 1080};

// Folder and id together form the path and must not repeat. The same source may appear often:
// "maze" serves as a full background, a monitor picture and a jacket.
const Cut Cuts[] = {
    {"TMCT/", "10001", "chapter 1", "memory/10001", Jacket},
    {"TMCT/", "10002", "chapter 2", "memory/10003", Jacket},
    {"TMCT/", "10003", "chapter 3", "memory/10007", Jacket},
    {"TMCT/", "10004", "chapter 4", "memory/10012", Jacket},
    {"TFB/", "maze", "the vaults below the school", "maze", Full},
    {"TFB/", "maze_tower", "the tower", "maze_tower", Full},
    {"TAB/", "1", "where the chronicle club is at home", "20012", Full},
    {"TAB/", "2", "where the stargazers are at home", "20021", Full},
    {"TAB/", "3", "where the runners are at home", "20017", Full},
    {"TAB/", "4", "where the musicians are at home", "20018", Full},
    {"TMCB/", "10001", "behind chapter 1", "30122", Full},
    {"TMCB/", "10002", "behind chapter 2", "20021", Full},
    {"TMCB/", "10003", "behind chapter 3", "20019", Full},
    {"TMCB/", "10004", "behind chapter 4", "30123", Full},
    {"TMET/", "10001", "episode", "memory/10001", Jacket},
    {"TMET/", "10002", "episode", "memory/10002", Jacket},
    {"TMET/", "10003", "episode", "memory/10010", Jacket},
    {"TMET/", "10004", "episode", "memory/10008", Jacket},
    {"TMET/", "10005", "episode", "memory/10003", Jacket},
    {"TMET/", "10006", "episode", "memory/10006", Jacket},
    {"TMET/", "10007", "episode", "memory/10004", Jacket},
    {"TMET/", "10008", "episode", "memory/10007", Jacket},
    {"TMET/", "10009", "episode", "memory/10005", Jacket},
    {"TMET/", "10010", "episode", "memory/10009", Jacket},
    {"TMET/", "10011", "episode", "memory/10011", Jacket},
    {"TMET/", "10012", "episode", "memory/10012", Jacket},
    {"TQTB/", "30001", "on the monitor: the school", "30122", Monitor},
    {"TQTB/", "30002", "on the monitor: the field", "20017", Monitor},
    {"TQTB/", "30003", "on the monitor: the sea", "20019", Monitor},
    {"TQTB/", "30004", "on the monitor: the hill", "20021", Monitor},
    {"TQTB/", "30005", "on the monitor: the simulator", "30130", Monitor},
    {"TAIT/", "10001", "story thumbnail", "memory/10002", Thumbnail},
    {"TAIT/", "10002", "story thumbnail", "memory/10006", Thumbnail},
    {"TAIT/", "10003", "story thumbnail", "memory/10011", Thumbnail},
    {"TSAT/", "1", "the school building", "20011", Jacket},
    {"TSAT/", "2", "the courtyard", "20024", Jacket},
    {"TSAT/", "3", "the field", "20017", Jacket},
    {"TSAT/", "4", "the town", "20023", Jacket},
    {"TSAPT/", "1", "a classroom", "20011", Thumbnail},
    {"TSAPT/", "2", "the library", "20016", Thumbnail},
    {"TSAPT/", "3", "the music room", "20018", Thumbnail},
    {"TSAPT/", "4", "the rooftop", "20015", Thumbnail},
    {"TSAPT/", "5", "the courtyard", "20024", Thumbnail},
    {"TSAPT/", "6", "the field", "20017", Thumbnail},
    {"TSAPT/", "7", "the café", "20023", Thumbnail},
    {"TSAPT/", "8", "the station", "20020", Thumbnail},
    {"TZRT/", "battle", "way to a contest", "maze", Monitor},
    {"TZRT/", "elite", "way to a hard contest", "maze_deep", Monitor},
    {"TZRT/", "boss", "way to the keeper", "maze_gate", Monitor},
    {"TZRT/", "shop", "way to a store", "maze_stall", Monitor},
    {"TZRT/", "event", "way to something unknown", "maze_door", Monitor},
    {"TZRT/", "rest", "way to a rest", "maze_alcove", Monitor},
    {"TZRT/", "help", "way to somebody who helps", "maze_telephone", Monitor},
    {"TZRT/", "battle_nc", "contest from afar", "maze", Jacket},
    {"TZRT/", "elite_nc", "hard contest from afar", "maze_deep", Jacket},
    {"TZRT/", "boss_nc", "keeper from afar", "maze_gate", Jacket},
    {"TZRT/", "shop_nc", "store from afar", "maze_stall", Jacket},
    {"TZRT/", "event_nc", "something unknown from afar", "maze_door", Jacket},
    {"TZRT/", "rest_nc", "rest from afar", "maze_alcove", Jacket},
    {"TZRT/", "help_nc", "somebody who helps from afar", "maze_telephone", Jacket},
    {"TZEB/", "10001", "a meeting in the vaults", "maze", Full},
    {"TZEB/", "10002", "a meeting in the tower", "maze_tower", Full},
    {"TSB/", "1", "the store", "30150", Full},
    {"TST/", "1", "daily goods", "30150", Jacket},
    {"TST/", "2", "weekly goods", "20023", Jacket},
    {"TST/", "3", "monthly goods", "20012", Jacket},
    {"TSST/", "1", "small offer", "20022", Jacket},
    {"TSST/", "2", "medium offer", "20024", Jacket},
    {"TSST/", "3", "large offer", "30122", Jacket},
};

void AddCuts(Catalog& world) {
  for (auto& cut : Cuts)
    world.Photograph(std::string("bundles/") + cut.folder + cut.id, cut.shows, cut.size, [&cut](QPainter& p) {
      // Monitor and Full, at least 960 wide, use the factor 1; Jacket and Thumbnail use 1.1.
      PaintScene(p, cut.from, {{0, 0}, QSizeF(cut.size)}, {0.5, 0.48}, cut.size.width() >= Monitor.width() ? 1 : 1.1);
    });
  for (auto& what : Sales)
    world.Picture(std::string("bundles/TPI/") + what.id, what.title, {300, 300},
                  [&what](QPainter& p) { Product(p, what); });
  // These go into the same folder as the three story thumbnails in Cuts. The ids here begin with
  // 200 and those there with 100, so no path is used twice.
  for (auto* id : {"20011", "20012", "20013", "20015", "20016", "20017", "20018", "20021", "20022"})
    world.Photograph(std::string("bundles/TAIT/") + id, "where a keeper likes to be", Thumbnail,
                     [id](QPainter& p) { PaintScene(p, id, {{0, 0}, QSizeF(Thumbnail)}, {0.5, 0.48}, 1.1); });
  // The keepers of the maze are students in the guise of their clubs.
  constexpr const char* Keepers[] = {"101201", "100601", "100801", "104201", "100701",
                                     "100101", "101101", "101001", "100501", "100201"};
  // Numbers are raised before use, so the first keeper is 10001 and the tenth 10010. The order of
  // Keepers thus decides the file names: an entry put in the middle renames all that follow.
  int number = 10000;
  for (auto* id : Keepers) {
    auto name = std::to_string(++number);
    world.Picture("bundles/TMGT/" + name, "a keeper of the maze", {300, 300}, [id](QPainter& p) {
      PaintScene(p, "maze", {0, 0, 300, 300}, {0.5, 0.6}, 1.6, 0.2);
      PaintGuest(p, {id, 150, 160, 0.84, 0, {"GuardingLoop", 0, Face::Normal}});
    });
    // Captures the id by value, because the loop variable changes with each round. The larger
    // figure in the middle is painted last and so lies over the two at the sides.
    auto threeViews = [id](QPainter& p) {
      PaintScene(p, "maze", {0, 0, 1920, 1080}, {0.5, 0.5}, 1, 0.35);
      PaintGuest(p, {id, 430, 330, 1.05, -3, {"IdlingLoop", 0, Face::Delighted}});
      PaintGuest(p, {id, 1490, 330, 1.05, 3, {"FirstCameraIn", 0.6, Face::Delighted}});
      PaintGuest(p, {id, 960, 300, 1.3, 0, {"GuardingLoop", 0, Face::Normal}});
    };
    world.Photograph("bundles/TMGIB/" + name, "a keeper from three sides", Full, threeViews);
    // Copies threeViews, which is a local of this round of the loop. The scale is 0.156 across and
    // 0.174 down, which fits the drawing for 1920 by 1080 exactly into 300 by 188.
    world.Photograph("bundles/TMGIT/" + name, "a keeper from three sides, small", Thumbnail, [=](QPainter& p) {
      p.scale(Thumbnail.width() / 1920.0, Thumbnail.height() / 1080.0);
      threeViews(p);
    });
  }
}

}  // namespace

void AddBanners(Catalog& world) {
  AddHappenings(world);
  AddCuts(world);
}

}  // namespace art
