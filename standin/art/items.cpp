/*
 * Fills the catalog with square pictures of items, currencies, gear, relics and maze bonuses.
 * Constant tables pair an id and a name with a painter and its look; AddItems walks them and gives
 * the catalog a path, a name, a size and a small function that calls ShowThing for that row. Those
 * functions refer to the rows instead of copying them, so the tables have to outlive the catalog's
 * use of them, as they do at namespace scope.
 */
#include <string>

#include "standin/art/families.h"
#include "standin/art/grades.h"
#include "standin/art/things.h"

namespace art {

using palette::Hex;

namespace {

struct Row {
  // The id is the tail of the picture's path, so two rows of one table must not share it. The name
  // takes no part in the path.
  const char *id, *name;
  Thing paint;
  // Up to two colours and a word such as "star", in that order. A row may stop early, as 30001
  // does after one colour, and the rest then keeps the defaults of Look.
  Look look;
};

using palette::Azure, palette::Coral, palette::Leaf, palette::Lemon, palette::Lilac, palette::Mint, palette::Orange,
    palette::Rose, palette::Sea, palette::Sky, palette::Sun, palette::Violet, palette::White;

// Colours of attributes are taken from Attributes by index, so 11001 and 14001 both use entry 0
// and a new colour there reaches both. Reordering that table, or CharacterTypes for the badges,
// would give these names the wrong colours. Ids have gaps, as from 21003 to 21006, so they don't
// follow from a row's position.
const Row Items[] = {
    // ---- Growth
    {"10001", "育成ノート（初級）", Notebook, {Sky, White, "pencil"}},
    {"10002", "育成ノート（中級）", Notebook, {Sun, White, "pencil"}},
    {"10003", "育成ノート（上級）", Notebook, {Rose, Lemon, "star"}},
    {"11001", "アグレッシブの教科書", Textbook, {Attributes[0].color, White, "flame"}},
    {"11002", "スマートの教科書", Textbook, {Attributes[1].color, White, "book"}},
    {"11003", "シャイの教科書", Textbook, {Attributes[2].color, White, "moon"}},
    {"11004", "キュートの教科書", Textbook, {Attributes[3].color, White, "heart"}},
    {"11005", "コミカルの教科書", Textbook, {Attributes[4].color, White, "smile"}},
    {"11006", "クレバーの教科書", Textbook, {Attributes[5].color, White, "bulb"}},
    {"12001", "OSチップ", Chip, {Azure, White, "cog"}},
    {"12002", "OSチップ（高性能）", Chip, {Violet, White, "bolt"}},
    {"12003", "OSチップ（特製）", Chip, {Rose, White, "star"}},
    {"13001", "モジュールパーツ", Part, {palette::Silver, Sky}},
    {"13002", "モジュールパーツ（精密）", Part, {Sun, Sea}},
    {"13003", "モジュールパーツ（試作品）", Part, {Lilac, Rose}},
    {"14001", "アグレッシブの結晶", Crystal, {Attributes[0].color, White, "flame"}},
    {"14002", "スマートの結晶", Crystal, {Attributes[1].color, White, "book"}},
    {"14003", "シャイの結晶", Crystal, {Attributes[2].color, White, "moon"}},
    {"14004", "キュートの結晶", Crystal, {Attributes[3].color, White, "heart"}},
    {"14005", "コミカルの結晶", Crystal, {Attributes[4].color, White, "smile"}},
    {"14006", "クレバーの結晶", Crystal, {Attributes[5].color, White, "bulb"}},
    {"15001", "物理タイプの校章", Badge, {CharacterTypes[0].color, White, "bolt"}},
    {"15002", "ENタイプの校章", Badge, {CharacterTypes[1].color, White, "drop"}},
    {"15003", "敏捷タイプの校章", Badge, {CharacterTypes[2].color, White, "wing"}},
    {"16001", "思い出フィルム", Film, {Leaf, Coral}},
    {"16002", "思い出のかけら", Puzzle, {Orange, White, "heart"}},

    // ---- Tickets and medals
    {"20001", "ガチャチケット", Ticket, {Sky, White, "star"}},
    {"20002", "10連ガチャチケット", Ticket, {Sun, White, "star"}},
    {"20003", "SSR確定チケット", Ticket, {Rose, Lemon, "crown"}},
    {"20004", "スキップチケット", Ticket, {Mint, White, "wing"}},
    {"20005", "食堂のランチ券", Ticket, {Orange, White, "heart"}},
    {"21001", "文化祭メダル", Medal, {Sun, Coral, "flag"}},
    {"21002", "青葉メダル", Medal, {palette::Silver, Azure, "leaf"}},
    {"21003", "サークルメダル", Medal, {palette::Bronze, Leaf, "people"}},
    {"21006", "星くずメダル", Medal, {Violet, Lemon, "planet"}},
    {"21007", "潮風メダル", Medal, {Sea, White, "shoe"}},
    {"22001", "プレゼント箱", Box, {Sky, Lemon}},
    {"22002", "プレゼント箱（大）", Box, {Rose, White}},
    {"22003", "部室の鍵", Key, {Sun, Rose}},
    {"23001", "エナジーソーダ", Drink, {Mint, Coral, "bolt"}},
    {"23002", "いちごソーダ", Drink, {Rose, White, "heart"}},

    // ---- Presents
    {"30001", "メロンパン", Bread, {Hex(0xf5cf7a)}},
    {"30002", "手作りお弁当", Lunchbox, {Coral, palette::Wood}},
    {"30003", "いちごパフェ", Parfait, {Rose, Hex(0xffe0a8)}},
    {"30004", "文庫本", Textbook, {Hex(0x8a6fb8), White, "quill"}},
    {"30005", "ヘッドホン", Headphones, {Hex(0xf2f5ff), Azure}},
    {"30006", "サッカーボール", Ball, {White, palette::Ink}},
    {"30007", "花束", Bouquet, {Rose, Sky}},
    {"30008", "万年筆", Pen, {palette::Ink, Sun}},
    {"30009", "フィルムカメラ", Camera, {palette::Silver, Hex(0xa8704f)}},
    {"30010", "くまのぬいぐるみ", Plush, {Hex(0xd9a273), Hex(0xfbe3c8)}},
    {"30011", "手編みのマフラー", Scarf, {Coral, White}},
    {"30012", "星座早見盤", StarChart, {Hex(0x4f5fb8), Lilac}},
};

// These ids are words, which makes paths such as bundles/TEII/gem.
const Row Currencies[] = {
    {"money", "資金", Coin, {Sun, White, "flower"}},
    {"gem", "ジェム", Gem, {Hex(0x4fb8ff), Violet}},
    {"exp", "指揮官経験値", Crystal, {Leaf, White, "up"}},
    {"ore", "きらめき石", Cluster, {Hex(0xb98aff), Rose}},
    {"circle_exp", "サークル経験値", Crystal, {Sea, White, "people"}},
    {"trophy", "称号", Medal, {Sun, Rose, "crown"}},
    {"location_unlock_point", "解放ポイント", Key, {palette::Silver, Azure}},
    {"frame", "フレーム", Film, {Lilac, Sun}},
};

// ---- What students wear in contests, and the machines behind it

const Row Modules[] = {
    {"hp_1", "体力モジュール I", Pack, {palette::Silver, Coral, "heart"}},
    {"attack_1", "攻撃モジュール I", Gauntlet, {palette::Silver, Orange, "bolt"}},
    {"defense_1", "防御モジュール I", Boots, {palette::Silver, Sky}},
    {"hp_2", "体力モジュール II", Pack, {Sky, Coral, "heart"}},
    {"attack_2", "攻撃モジュール II", Gauntlet, {Sky, Orange, "bolt"}},
    {"defense_2", "防御モジュール II", Boots, {Sky, Azure}},
    {"hp_3", "体力モジュール III", Pack, {Sun, Rose, "heart"}},
    {"attack_3", "攻撃モジュール III", Gauntlet, {Sun, Rose, "bolt"}},
    {"defense_3", "防御モジュール III", Boots, {Sun, Orange}},
    {"hp_4", "体力モジュール IV", Pack, {Violet, Rose, "heart"}},
    {"attack_4", "攻撃モジュール IV", Gauntlet, {Violet, Sun, "bolt"}},
    {"defense_4", "防御モジュール IV", Boots, {Violet, Lilac}},
};

// Every row draws an Engine, so the look alone tells them apart: the word gives the kind, and the
// first colour the grade, Silver for each _1 and Violet for each _3. The middle grade has a
// different colour in each kind.
const Row Equipment[] = {
    {"generator_1", "ジェネレーター", Engine, {palette::Silver, Sun, "bolt"}},
    {"generator_2", "ジェネレーター改", Engine, {Sky, Sun, "bolt"}},
    {"generator_3", "ジェネレーター極", Engine, {Violet, Sun, "bolt"}},
    {"radiator_1", "ラジエーター", Engine, {palette::Silver, Sky, "snow"}},
    {"radiator_2", "ラジエーター改", Engine, {Mint, Azure, "snow"}},
    {"radiator_3", "ラジエーター極", Engine, {Violet, Sky, "snow"}},
    {"reactor_1", "リアクター", Engine, {palette::Silver, Leaf, "target"}},
    {"reactor_2", "リアクター改", Engine, {Orange, Leaf, "target"}},
    {"reactor_3", "リアクター極", Engine, {Violet, Mint, "target"}},
    {"booster_1", "ブースター", Engine, {palette::Silver, Coral, "flame"}},
    {"booster_2", "ブースター改", Engine, {Rose, Orange, "flame"}},
    {"booster_3", "ブースター極", Engine, {Violet, Coral, "flame"}},
};

// The ids are bare digits because the call in AddItems supplies the start of the file name: os_
// and 1 make os_1.
const Row OperatingSystems[] = {{"1", "OS アサガオ", Chip, {Azure, White, "flower"}},
                                {"2", "OS ヒナタ", Chip, {Orange, White, "flame"}},
                                {"3", "OS ツキカゲ", Chip, {Violet, White, "moon"}},
                                {"4", "OS ワカバ", Chip, {Leaf, White, "leaf"}}};

// ---- Finds from the vaults below the school

const Row Relics[] = {
    {"10001", "迷わずの羅針盤", Compass, {Sun, Azure}},
    {"10002", "地下室のランタン", Lantern, {Hex(0x6f7fa8), Lemon}},
    {"10003", "夏の風鈴", Chime, {Sky, Coral}},
    {"10004", "古いオルゴール", MusicBox, {palette::Wood, palette::Paper}},
    {"10005", "理科室の手鏡", Mirror, {Lilac, Sun}},
    {"10006", "先輩のティーカップ", Teacup, {Mint, palette::Bronze}},
    {"10007", "忘れ物の傘", Umbrella, {Coral, White}},
    {"10008", "学級会のサイコロ", Dice, {White, Coral}},
    {"10009", "停電の夜のろうそく", Candle, {Hex(0xfff0d8), Lilac}},
    {"10010", "冬のスノードーム", SnowGlobe, {Coral}},
    {"10011", "青い鳥の羽根", Feather, {Sky, White}},
    {"10012", "海の貝がら", Shell, {Rose, White}},
    {"10013", "演劇部の仮面", Mask, {Violet, Sun}},
    {"10014", "鉱石の標本", Cluster, {Sea, Lilac}},
    {"10015", "開かずの間の鍵", Key, {palette::Bronze, Violet}},
    {"10016", "校長の万年筆", Pen, {Hex(0x6a3f4f), Sun}},
};

const Row MazeBonuses[] = {
    {"hp", "体力アップ", Crystal, {Coral, White, "heart"}},
    {"attack", "攻撃アップ", Crystal, {Orange, White, "pencil"}},
    {"defense", "防御アップ", Crystal, {Azure, White, "shield"}},
    {"speed", "行動速度アップ", Crystal, {Leaf, White, "wing"}},
    {"ore", "鉱石アップ", Crystal, {Violet, White, "gem"}},
    {"luck", "幸運アップ", Crystal, {Sun, White, "flower"}},
};

}  // namespace

// Items is added twice, at 188 and at double that side, from the same rows. Its 53 rows thus count
// twice, and with the 58 rows of the other tables this makes 164 pictures.
void AddItems(Catalog& world) {
  // The tables differ in length and so in type, which is why rows is a generic reference. Taken by
  // value, an array would decay to a pointer and the loop below could not find its end.
  const auto add = [&](const std::string& folder, const auto& rows, int size) {
    // The reference is to the table's own element, so the painter may still use it after the loop
    // has ended. The size is a parameter of this call and has to be copied.
    for (auto& row : rows)
      world.Picture(folder + row.id, row.name, {size, size},
                    [&row, size](QPainter& p) { ShowThing(p, row.paint, row.look, size); });
  };
  add("bundles/TII/", Items, 188);
  add("bundles/TIBI/", Items, 376);
  add("bundles/TEII/", Currencies, 188);
  add("bundles/TMI/", Modules, 188);
  add("bundles/TTEI/", Equipment, 188);
  // This is a folder plus the start of a file name, hence no slash at the end.
  add("bundles/Local/Ui Textures/os_", OperatingSystems, 188);
  // Relics reuse ids of Items, such as 10001; only the folder keeps bundles/TRI/10001 apart from
  // bundles/TII/10001. The same holds for ore in MazeBonuses and Currencies.
  add("bundles/TRI/", Relics, 188);
  add("bundles/TZBI/", MazeBonuses, 188);
}

}  // namespace art
