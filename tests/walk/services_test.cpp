#include "api/records/all.h"
#include "api/store/memory_db.h"
#include "game_ui/services/episode_service.h"
#include "game_ui/services/maze_state_service.h"
#include "tests/walk/walk.h"

/// Without a screen: the script of a story, and a search of the maze.
TEST_F(Walk, ScriptsAndRunsComeFromTheServer) {
  GoHome();
  auto& services = game->Services();
  auto& db = services.Get<IMemoryDB>();

  auto script = services.Get<IEpisodeService>().DownloadSceneFrameMasters(db.ScenesMaster.First()->Id);
  auto& maze = services.Get<IMazeStateService>();
  auto begun = maze.PostStart(db.Parties.First()->Id, 1);
  engine.Pass(1);
  EXPECT_GT(script.Result().size(), 1);
  EXPECT_TRUE(begun.Result());
  EXPECT_TRUE(maze.OreAmount());
  EXPECT_THAT(errors, testing::IsEmpty());
}
