/*
 * Checks the service that holds the state of a maze run, with the server's answers prepared by
 * each test. The fixture subscribes to the state before a test begins and writes down what the
 * screens are told, so that publications can be counted as well as values. Requests without a
 * prepared answer fail, which one test relies on.
 */
#include "api/records/maze.h"

#include "api/endpoints/quest.h"
#include "api/records/maze_run.h"
#include "game_ui/services/maze_state_service.h"
#include "tests/game_ui/services/services_test.h"

using testing::ElementsAre;

namespace {

struct MazeTest : ServicesTest {
  IMazeStateService& maze = root.Get<IMazeStateService>();
  std::vector<i32> told;  // how much ore the screens saw; -1 where there was no state
  // Declared after the list it writes to, so that it is destroyed first and can't write to a list
  // that is gone.
  Disposable screen =
      maze.State.Changed().Subscribe([this](auto& state) { told.push_back(state ? state->OreAmount : -1); });

  MazeTest() {
    db.Update({MazeMaster{.Id = 7}, MazeMaster{.Id = 8}, Maze{.Id = 1, .MazeMasterId = 7}});
    for (i32 level = 1; level <= 3; ++level) {
      db.Update({MazeLevelMaster{.Id = 100 + level, .MazeMasterId = 7, .LevelNumber = level}});
    }
  }
};

}  // namespace

TEST_F(MazeTest, RunsBelowTheHighestOpenLevelAreRemembered) {
  struct Case {
    opt<i64> Cleared;
    i32 Highest;
  };
  api.Answers(PostApiMazeStart, MazeState{.OreAmount = 5});
  // Clearing level 2 (id 102) opens level 3; clearing 103 opens nothing more, as there is no
  // fourth level. The highest open level leaves nothing remembered, and the others do, including 2
  // and 3 in the first case, which lie above it.
  for (auto [cleared, highest] : {Case{{}, 1}, Case{102, 3}, Case{103, 3}}) {
    db.Update({Maze{.Id = 1, .MazeMasterId = 7, .MaxClearedLevelMasterId = cleared}});
    for (i32 level = 1; level <= 3; ++level) {
      EXPECT_TRUE(ResultOf(maze.PostStart(20, level)));
      auto remembered = level == highest ? std::nullopt : std::optional(level);
      EXPECT_EQ(maze.LastReplayedLevelNumber(), remembered) << level << " with " << *cleared;
    }
  }
  EXPECT_EQ(maze.MazeMasterId(), 7);
  EXPECT_EQ(api.Asked.front(), "PostApiMazeStart /api/maze/7/start {\"PartyId\":20,\"LevelNumber\":1}");
}

TEST_F(MazeTest, AFailedCommandLeavesTheState) {
  api.Answers(PostApiMaze, MazeState{.OreAmount = 5});
  EXPECT_TRUE(ResultOf(maze.GetState()));
  // No answer is prepared for the command. The old state stays and isn't published again, hence
  // the single 5.
  EXPECT_FALSE(ResultOf(maze.PostCommand(GoNextCommand())));
  EXPECT_EQ(maze.OreAmount(), 5);
  EXPECT_THAT(told, ElementsAre(5));
}

TEST_F(MazeTest, AStateHoldsUntilTheDayEnds) {
  maze.Publish().Forget();
  api.Answers(PostApiMaze, MazeState{.OreAmount = 5});
  EXPECT_TRUE(ResultOf(maze.GetState()));
  // One second before five the state is still good and is told again. At five sharp it has
  // expired, and Publish fetches a new one.
  time.Date = *FromIso("2024-05-02T04:59:59Z");
  maze.Publish().Forget();
  api.Answers(PostApiMaze, MazeState{.OreAmount = 6});
  time.Date = *FromIso("2024-05-02T05:00:00Z");
  maze.Publish().Forget();
  loop.Step(0.1);
  maze.Clear();
  maze.Publish().Forget();
  // In order: no state yet, the fetched state, the same one again, the new day's state, the
  // clearing, and a publication with nothing to tell.
  EXPECT_THAT(told, ElementsAre(-1, 5, 5, 6, -1, -1));
  EXPECT_EQ(maze.OreAmount(), std::nullopt);
}
