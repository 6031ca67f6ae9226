/*
 * Checks which advice DefeatTips gives after a lost battle, in what order, and where its button
 * leads. The fixture sets up a party for which no particular advice applies; each test then
 * changes the database, the master data, the events or the locked functions and asks again. Tips,
 * Titles and First build on each other, and Tips hands the present state to Create on every call.
 */
#include "battle/report/defeat_tips.h"

#include "api/records/all.h"
#include "battle/core/battle_data_storage_model.h"
#include "game_ui/character/character.h"
#include "tests/game_ui/services/services_test.h"

using testing::ElementsAre;
using testing::StartsWith;

/// A party of two fresh students has lost, and the player has nothing that could help them.
struct DefeatTipsTest : ServicesTest {
  MasterDataView data;
  BattleDataStorageModel battle;
  std::vector<IBattleEngineEvent> events;

  DefeatTipsTest() {
    root.Scoped<DefeatTips>();
    for (i64 id = 1; id <= 2; ++id) {
      // Students 1 and 2 have masters 11 and 12. Both belong in front, which the first case below
      // contradicts.
      db.Update({CharacterMaster{.Id = 10 + id, .PositionType = CharacterPositionTypes::Front},
                 Character{.Id = id, .CharacterMasterId = 10 + id, .Level = 1}});
      data.Pawns.push_back(PawnMasterView{.Id = PawnId{id}, .DataId = PawnDataId{PawnDataSources::Character, id}});
    }
    db.Update({Maze{.Id = 1}});
    // Locked functions give no advice, so these stay out of the way until a case unlocks one.
    for (auto slot : {27, 28, 29, 30, 31, 32}) functions.Locked.insert(UnlockFunctionTypes(slot));
  }
  std::vector<DefeatTip> Tips() {
    // Changes made to data reach the battle only here, so a test may edit it freely between two
    // calls.
    battle.MasterData = data;
    return root.Get<DefeatTips>().Create(battle, events);
  }
  std::vector<std::string> Titles() {
    std::vector<std::string> titles;
    for (auto& tip : Tips()) titles.push_back(tip.Title);
    return titles;
  }
  // Needs at least one tip, as front has no meaning for an empty list.
  std::string First() { return Titles().front(); }
};

TEST_F(DefeatTipsTest, WithoutAReasonThreeGeneralOnesAreDrawn) {
  auto tips = Tips();
  ASSERT_EQ(tips.size(), 3u);
  for (auto& tip : tips) EXPECT_NE(tip.ButtonLabel, "");
  events = {BattleEndedEvent{.Outcome = BattleOutcome::Victory}};
  EXPECT_TRUE(Tips().empty());
}

TEST_F(DefeatTipsTest, WhatFitsThePartyComesFirst) {
  // The changes pile up and are not undone, so every row must outrank all rows above it: the table
  // runs from the weakest reason to the strongest.
  struct {
    const char* Begins;
    std::function<void()> Change;
  } cases[] = {
      {"生徒の配置を変更してみよう！",
       [&] {
         // Student 2 is spawned in the back line, although master 12 belongs in front.
         auto place = FormationLocationView{.Line = FormationLines::Back};
         events = {PawnSpawnedEvent{.Pawn = PawnView{.Id = PawnId{2}, .Team = Teams::Player, .Location = place}}};
       }},
      {"敵の属性に有利な",
       [&] {
         using enum CharacterAttributes;
         for (auto& pawn : data.Pawns) pawn.Edit().Attribute = Shy;
         data.Pawns.push_back(PawnMasterView{.Attribute = Aggressive, .DataId = PawnDataId{PawnDataSources::Enemy}});
       }},
      {"属性を合わせて", [&] { db.Update({PartyBonusMaster{.Id = 1, .Type = PartyBonusTypes::AttributeOrTeam}}); }},
      {"メモリーをセット", [&] { functions.Locked.erase(UnlockFunctionTypes::PartyMemory1); }},
      {"ギアカスタムを",
       [&] {
         db.Update({ItemMaster{.Id = 5, .Category = ItemCategories::GearCustom},
                    Item{.Id = 5, .ItemMasterId = 5, .Stock = 1}});
       }},
      {"メイズ探索でタイプ別装備",
       [&] {
         // The cleared level allows equipment up to 10, and the piece owned has 9, so there is
         // something to gain.
         db.Update({MazeLevelMaster{.Id = 3, .EquipmentMaxLevel = 10}, Maze{.Id = 1, .MaxClearedLevelMasterId = 3},
                    TypeEquipment{.Id = 1, .Level = 9}});
       }},
      {"メイズ探索のデイリー報酬", [&] { db.Update({Maze{.Id = 1, .CanReceiveDailyRewards = true}}); }},
  };
  for (auto& [begins, change] : cases) {
    change();
    EXPECT_THAT(First(), StartsWith(begins));
  }
  // After a defeat in the maze itself, both tips that lead into the maze fall away and the next in
  // rank comes first.
  battle.BattleType = BattleTypes::Maze;
  EXPECT_THAT(First(), StartsWith("ギアカスタムを"));
  battle.BattleType = {};
  db.Update({}, {DeletedDataObject{"Maze", 1}});
  // More reasons than these still apply, but the list ends at three, strongest first. The two maze
  // tips remain even with the maze's own record deleted.
  EXPECT_THAT(Titles(), ElementsAre(StartsWith("メイズ探索のデイリー報酬"), StartsWith("メイズ探索でタイプ別装備"),
                                    StartsWith("ギアカスタムを")));
}

TEST_F(DefeatTipsTest, AButtonLeadsToTheStudentWhoCanGrow) {
  db.Update(
      {ItemMaster{.Id = 5, .Category = ItemCategories::GearCustom}, Item{.Id = 5, .ItemMasterId = 5, .Stock = 1}});
  auto& tips = root.Get<DefeatTips>();
  tips.Follow(Tips().front()).Forget();
  auto detail = windows.Visited.back().As<CharacterDetailArgs>();
  ASSERT_TRUE(detail);
  // Both students could use the item; the first of the party is chosen, and the whole party is
  // passed along in its order.
  EXPECT_EQ(detail->CharacterId, 1);
  EXPECT_EQ(detail->TabType, CharacterDetailTabTypes::Module);
  EXPECT_THAT(detail->OrderedCharacterIds, ElementsAre(1, 2));
}
