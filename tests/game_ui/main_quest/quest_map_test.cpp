/*
 * Builds the cells of a quest map from master rows, the player's Location row and the friends
 * found there, then checks what the map would show. Tests change rows through Change and Stand and
 * ask for a fresh map each time, because Map computes it from the database as it is at that
 * moment. The last tests cover the progress text of the hall and the first visible cell of the
 * way.
 */
#include "game_ui/main_quest/quest_map.h"

#include "api/records/all.h"
#include "game_ui/icons/icon_args_from_thing.h"
#include "game_ui/quest_top/quest_progress.h"
#include "tests/game_ui/fixture/screen_test.h"

using testing::ElementsAre;
using testing::IsEmpty;

/// Map 10 of the main story: two chapters with the places 1 to 4 and 5 to 6. The hard way, map 20, has one place.
struct QuestMapTest : ScreenTest {
  QuestMaps* maps;
  list<one<FriendLocationResult>> people;

  QuestMapTest() {
    root.Single<IconArgsFromThing>();
    root.Single<QuestMaps>();
    maps = &root.Get<QuestMaps>();
    db.Update(
        {LocationMaster{.Id = 10, .Type = LocationTypes::Normal}, LocationMaster{.Id = 20, .Type = LocationTypes::Hard},
         ChapterMaster{.Id = 1, .Title = "第1章", .Order = 1, .ChapterGroupMasterId = 1},
         ChapterMaster{.Id = 2, .Title = "第2章", .Order = 2, .ChapterGroupMasterId = 1},
         LocationNodeMaster{.Id = 21, .LocationMasterId = 20, .Sequence = 1, .Name = "H-1", .ChapterMasterId = 1}});
    // Node ids are 10 plus the place, so node 15 is place 5, the first of the second chapter.
    for (i32 place = 1; place <= 6; ++place) {
      db.Update({LocationNodeMaster{.Id = 10 + place,
                                    .LocationMasterId = 10,
                                    .Sequence = place,
                                    .Name = std::to_string(place),
                                    .ChapterMasterId = place < 5 ? 1 : 2}});
    }
  }
  // Works on a copy and writes it back under the same Id; changing the row in place would bypass
  // the database.
  void Change(i64 node, auto change) {
    auto row = *db.LocationNodesMaster[node];
    change(row);
    db.Update({row});
  }
  // Without this call the player has no Location row and stands at place 1. Repeated calls replace
  // the same row, as the Id stays 1.
  void Stand(i32 cleared, i32 seen) {
    db.Update(
        {Location{.Id = 1, .LocationMasterId = 10, .ClearedSequence = cleared, .LastViewedChangeStageSequence = seen}});
  }
  QuestMap Map() { return maps->Of(*db.LocationsMaster[10], people); }
  /// "2 " in front of the place where the player is, "+" for cleared ones, "!" for one that opens before their eyes.
  std::vector<std::string> Way() {
    std::vector<std::string> way;
    for (auto& cell : Map().Cells) {
      // Marks follow the name in a fixed order: a place that is current and opening reads "3*!", a
      // cleared one where the player still stands "6+*".
      way.push_back(cell.LocationName + (cell.IsCleared ? "+" : "") + (cell.IsCurrentNode ? "*" : "") +
                    (cell.IsOpening ? "!" : ""));
    }
    return way;
  }
};

TEST_F(QuestMapTest, ItShowsTheChapterInWhichThePlayerIs) {
  // The way begins with a nameless cell, so in the first chapter the index of a cell equals its
  // place number.
  EXPECT_THAT(Way(), ElementsAre("", "1*", "2", "3", "4")) << "nothing opens at the beginning of a chapter";
  // Two places are cleared and the change was last viewed at 2, so place 3 opens visibly. Once 3
  // has been viewed the mark is gone.
  Stand(2, 2);
  EXPECT_THAT(Way(), ElementsAre("", "1+", "2+", "3*!", "4"));
  Stand(2, 3);
  EXPECT_THAT(Way(), ElementsAre("", "1+", "2+", "3*", "4"));
  // Clearing the last place of a chapter moves the map to the next one, where place 5 is current
  // without an opening.
  Stand(4, 4);
  EXPECT_THAT(Way(), ElementsAre("", "5*", "6"));
  Stand(6, 6);
  EXPECT_THAT(Way(), ElementsAre("", "5+", "6+*"));
  EXPECT_TRUE(Map().Quest.AllClear);
}

TEST_F(QuestMapTest, AChapterIsIntroducedOnce) {
  // The introduction shows while the last viewed sequence is 4 and no longer once it is 5.
  Change(15, [](auto& node) { node.ChangeStageAssetId = "20021"; });
  Stand(4, 4);
  ASSERT_TRUE(Map().Chapter);
  EXPECT_EQ(Map().Chapter->ChapterName, "第2章");
  Stand(4, 5);
  EXPECT_FALSE(Map().Chapter);
}

TEST_F(QuestMapTest, OfPlacesThatOpenTogetherTheFirstSaysWhen) {
  auto later = time.Date + std::chrono::hours(30);
  for (auto node : {12, 13, 14}) Change(node, [&](auto& row) { row.UnlockDate = later; });
  std::vector<std::string> notes;
  for (auto& cell : Map().Cells) notes.push_back(cell.UnlockText);
  // Places 2 to 4 share one date thirty hours ahead, told as two days, and the note stands on the
  // first of them alone.
  EXPECT_THAT(notes, ElementsAre("", "", "2日後に解放", "", ""));
  time.Date = later + std::chrono::seconds(1);
  EXPECT_THAT(Map().Cells[2].UnlockText, "");
}

TEST_F(QuestMapTest, EveryoneIsMetOnceAndWhereTheyAre) {
  auto person = [](const char* code, const char* name, i32 at, i64 map = 10) {
    return one(FriendLocationResult{
        .UserCode = code, .LocationMasterId = map, .ClearedSequence = at, .UserName = PlayerText(name)});
  };
  // Of the four entries two count at place 2: "a" and "c". "b" is on map 20, and the second "a"
  // repeats a UserCode already met, so place 3 stays empty.
  people = {person("a", "friend", 2), person("b", "elsewhere", 2, 20), person("a", "the same", 3), person("c", "c", 2)};
  auto cells = Map().Cells;
  ASSERT_EQ(cells[2].ClearPlayers.size(), 2u);
  EXPECT_EQ(cells[2].ClearPlayers[0].Name, PlayerText("friend"));
  EXPECT_THAT(cells[3].ClearPlayers, IsEmpty());
}

TEST_F(QuestMapTest, TheEndThatIsDifferentForEverybodyHasItsOwnColour) {
  for (i64 node : {12, 14}) db.Update({OverrideLocationNodeMaster{.Id = node, .LocationNodeMasterId = node}});
  std::vector<ThemaTypes> colors;
  for (auto& cell : Map().Cells) colors.push_back(cell.NextThema);
  using enum ThemaTypes;
  // The colour belongs to the cell before: place 3 leads to 4, the end of the chapter. Place 2 has
  // an override as well, but as it is not the end, place 1 stays normal.
  EXPECT_THAT(colors, ElementsAre(Normal, Normal, Normal, Branch, Normal));
}

TEST_F(QuestMapTest, TheHallTellsWhatComesNext) {
  EXPECT_EQ(MainQuestProgressOf(db).Text, "第1章<color=#0096ff>1</color>");
  Stand(5, 5);
  EXPECT_EQ(MainQuestProgressOf(db).Text, "第2章<color=#0096ff>6</color>");
  // With the normal map finished the text goes on to the hard one, in another colour. When that is
  // cleared too there is nothing left to name.
  Stand(6, 6);
  EXPECT_EQ(MainQuestProgressOf(db).Text, "第1章<color=#ff1c0b>H-1</color>");
  db.Update({Location{.Id = 2, .LocationMasterId = 20, .ClearedSequence = 1}});
  EXPECT_EQ(MainQuestProgressOf(db).Text, "COMING SOON");
}

TEST(VisibleWay, BeginsFourPlacesBeforeThePlayer) {
  // Place 10 gives 10 - 4 = 6. Near the start the result is held at 0, and near the end at 11, so
  // that the last nine of twenty cells remain in view.
  EXPECT_EQ(FirstVisibleCell(2, 20), 0);
  EXPECT_EQ(FirstVisibleCell(10, 20), 6);
  EXPECT_EQ(FirstVisibleCell(18, 20), 11);
  EXPECT_EQ(FirstVisibleCell(-1, 20), 0);
}
