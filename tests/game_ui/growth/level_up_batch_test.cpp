/*
 * Checks how single level-up presses are gathered into posts to the server. A press raises the
 * foreseen level and sets its cost aside at once, while the store changes only when an answer is
 * taken in. The fixture records the posts and holds back the answers, so a test can press, flush
 * or look at the stock while a post is still open.
 */
#include "game_ui/growth/level_up_batch.h"

#include "base/loop.h"
#include "tests/game_ui/services/rules_test.h"

using testing::ElementsAre;
using testing::FieldsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

/// Each level costs one item. The player has ten, and the server answers when the test does.
struct LevelUpBatchTest : RulesTest {
  Loop loop;
  OneShot<bool> answer;
  std::vector<std::vector<LevelUpBatch::Rise>> posts;
  std::shared_ptr<LevelUpBatch> rises =
      MakeKept<LevelUpBatch>(db, [this](this auto, std::vector<LevelUpBatch::Rise> levels) -> Task<bool> {
        posts.push_back(levels);
        // Each post waits for an answer of its own. The local copy shares its state with the
        // member, so Answer reaches it, and a later post can replace the member without disturbing
        // this wait.
        answer = OneShot<bool>();
        auto now = answer;
        co_return co_await now;
      });

  LevelUpBatchTest() {
    db.Update({Item{.Id = 1, .ItemMasterId = 7, .Stock = 10}, Character{.Id = 5, .Level = 1}});
    for (int level = 1; level < 20; ++level) {
      db.Update({CharacterLevelMaster{.Id = level, .Level = level, .ItemMasterId1 = 7, .Quantity1 = 1}});
    }
  }
  // Includes presses that the server hasn't confirmed, unlike the level in the store.
  i32 Level() const { return rises->Foreseen(*db.Characters[5]).Level; }
  void Press() { rises->Raise(*db.Characters[5], Level() + 1); }
  /// The store changes before the call returns.
  void TakeIn() {
    // Stock follows from the level reached: level 4 has cost 3 items and leaves 7.
    auto level = posts.back().front().To;
    db.Update({Item{.Id = 1, .ItemMasterId = 7, .Stock = 10 - (level - 1)}, Character{.Id = 5, .Level = level}});
  }
  void Answer(bool isRaised) {
    if (isRaised) TakeIn();
    answer.Complete(isRaised);
    // Gives the waiting post a turn to go on with its answer.
    loop.Step(0);
  }
};

}  // namespace

TEST_F(LevelUpBatchTest, PressesGoTogetherWhenTheyHaveStopped) {
  // Presses 0.2 apart restart the wait, so nothing is sent after 0.6 in all. It takes more than
  // 0.2 of quiet, and 0.4 is enough.
  for (int i = 0; i < 3; ++i) {
    Press();
    loop.Step(0.2);
  }
  EXPECT_EQ(Level(), 4);
  EXPECT_EQ(rises->StockLeft(7), 7);
  EXPECT_THAT(posts, IsEmpty());
  loop.Step(0.2);
  EXPECT_THAT(posts, ElementsAre(ElementsAre(FieldsAre(5, 1, 4))));
  Answer(true);
  loop.Step(1);
  EXPECT_THAT(posts, SizeIs(1));
  // Still 7 and not 4: once the store has paid, nothing remains set aside.
  EXPECT_EQ(rises->StockLeft(7), 7);
  EXPECT_FALSE(rises->IsPending());
}

TEST_F(LevelUpBatchTest, WhatIsPressedDuringAPostIsPaidAndSentAfterIt) {
  Press();
  rises->Flush().Forget();
  Press();
  Press();
  EXPECT_EQ(Level(), 4);
  EXPECT_EQ(rises->StockLeft(7), 7);
  // Can't post while the first is open, so it finishes with the second answer.
  auto next = rises->Flush();
  EXPECT_THAT(posts, SizeIs(1)) << "one at a time";
  Answer(true);
  EXPECT_THAT(posts.back(), ElementsAre(FieldsAre(5, 2, 4)));
  EXPECT_EQ(Level(), 4);
  Answer(true);
  EXPECT_TRUE(next.IsDone());
  EXPECT_EQ(rises->StockLeft(7), 7);
}

/// After the first of several answers some of it has been paid.
TEST_F(LevelUpBatchTest, WhatHasBeenTakenIsNotSetAsideAsWell) {
  for (int i = 0; i < 3; ++i) Press();
  rises->Flush().Forget();
  Press();
  TakeIn();
  // The store is at level 4 with 7 items, and only the step to 5 is still set aside. Counting the
  // whole post again would leave 3.
  EXPECT_EQ(rises->StockLeft(7), 6);
  EXPECT_EQ(rises->ReachFrom(Level(), 20).Level, 11);
}

TEST_F(LevelUpBatchTest, ARefusalTakesBackAllThatWasBuiltOnIt) {
  Press();
  rises->Flush().Forget();
  Press();
  Answer(false);
  // Long enough for another post, if the second press had survived the refusal.
  loop.Step(1);
  EXPECT_THAT(posts, SizeIs(1));
  EXPECT_EQ(Level(), 1);
  EXPECT_EQ(rises->StockLeft(7), 10);
}

TEST_F(LevelUpBatchTest, NoPressSpendsWhatAnotherHasPromised) {
  Press();
  Press();
  auto reach = rises->ReachFrom(Level(), 20);
  // Two presses promise 2 of the 10 items. The other 8 lead from level 3 to 11.
  EXPECT_EQ(reach.Level, 11);
  EXPECT_THAT(reach.Cost.Items, ElementsAre(FieldsAre(7, 8)));
  EXPECT_EQ(rises->ReachFrom(Level(), 5).Level, 5);
}
