/*
 * Checks how a ranking answer becomes a board of cards, and how a story score becomes the name of
 * a place. Shown flattens the cards to rank, name and score, with a star on the player's own, so
 * that order and marking are compared at once.
 */
#include "api/records/all.h"
#include "game_ui/ranking/ranking_rules.h"
#include "tests/game_ui/fixture/screen_test.h"

using testing::ElementsAre;

struct RankingTest : ScreenTest {
  std::vector<std::string> Shown(const RankingBoard& board) {
    std::vector<std::string> rows;
    for (auto& card : board.Cards) {
      rows.push_back(std::to_string(card.Rank) + " " + card.PlayerName.Raw() + " " + card.Score +
                     (card.IsOwn ? " *" : ""));
    }
    return rows;
  }
};

TEST_F(RankingTest, ThePlayerIsFoundAmongTheOthers) {
  auto user = [](i32 rank, const char* name, i64 power) {
    return RankingUser{.Rank = rank,
                       .UserCode = name,
                       .UserName = PlayerText(name),
                       .Score = RankingScore{.CombatPower = power},
                       .Segmentation = RankingSegmentation{.TacticDifficultLevel = TacticDifficultLevels::Hard}};
  };
  db.Update({User{.Id = 1, .Code = "ben"}});
  // The second rank is given first, so the cards must be sorted by rank. MyRecord carries no
  // score, hence the board's "記録なし" although ben's card shows 999.
  auto board = BoardOf(db, RankingResult{.RankingCategory = RankingGroupCategories::AllCombatPower,
                                         .MyRecord = MyInformation{.RankNumber = 2},
                                         .RankingUsers = {user(2, "ben", 999), user(1, "anna", 1234567)}});
  EXPECT_THAT(Shown(board), ElementsAre("1 anna 1,234,567", "2 ben 999 *"));
  // An index into Cards counted from 0, not a rank.
  EXPECT_EQ(board.Own, 1);
  EXPECT_EQ(board.Score, "記録なし");
  EXPECT_EQ(board.Cards[0].ScoreHead, "<color=#ef3352>HARD</color> 総戦力");
}

TEST_F(RankingTest, ScoresOfTheStoryAreThePlacesOnItsMap) {
  // The sequences leave a gap: 5 is called "1-2", so the name must come from the record and not
  // from the number.
  db.Update({LocationNodeMaster{.Id = 1, .LocationMasterId = 7, .Sequence = 1, .Name = "1-1"},
             LocationNodeMaster{.Id = 2, .LocationMasterId = 7, .Sequence = 5, .Name = "1-2"}});
  auto score = [this](i32 sequence) {
    return GetScore(db, RankingGroupCategories::MainQuest,
                    RankingScore{.LocationMasterId = 7, .LocationSequence = sequence});
  };
  EXPECT_EQ(score(1), "1-1");
  EXPECT_EQ(score(9), "1-2") << "beyond the map: its last place";
}
