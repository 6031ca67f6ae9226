#include "game_ui/services/maze_progress.h"

#include <algorithm>

#include "api/records/maze.h"
#include "api/store/memory_db.h"
#include "game_ui/services/period.h"

one<MazeLevelMaster> MazeProgressView::Next() const {
  return Levels.First([this](auto& level) { return !Cleared || level.LevelNumber > Cleared->LevelNumber; });
}
one<MazeLevelMaster> MazeProgressView::Reachable() const {
  auto next = Next();
  return next ? next : Cleared;
}
one<MazeLevelMaster> MazeProgressView::At(i32 levelNumber) const {
  return Levels.First([&](auto& level) { return level.LevelNumber == levelNumber; });
}
bool MazeProgressView::CanBeginAt(i32 levelNumber) const {
  return At(levelNumber) && levelNumber <= Reachable()->LevelNumber;
}

MazeProgressView MazeProgressOf(const IMemoryDB& db, i64 maze) {
  auto run = db.Mazes.First([&](auto& run) { return run.MazeMasterId == maze; });
  return {.Levels = db.MazeLevelsMaster.GetByMazeMasterId[maze],
          .Cleared = run->MaxClearedLevelMasterId ? db.MazeLevelsMaster[*run->MaxClearedLevelMasterId] : nullptr};
}

std::vector<i64> RecommendedInMaze(const IMemoryDB& db, i64 maze, Instant now) {
  return db.MazeRecommendedPartiesMaster
      .First([&](auto& party) { return party.MazeMasterId == maze && IsOpen(party, now, Bounds::Both); })
      ->CharacterMasterIds;
}
