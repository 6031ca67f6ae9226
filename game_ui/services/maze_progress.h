#pragma once

#include <string>
#include <vector>

#include "api/store/table.h"

class IMemoryDB;
struct MazeLevelMaster;

/// How deep the player has come, and where a search may begin: anywhere up to the area after the deepest one that is
/// cleared.
struct MazeProgressView {
  RowsOf<MazeLevelMaster> Levels;  // by their numbers
  one<MazeLevelMaster> Cleared;    // the deepest one; none at first

  one<MazeLevelMaster> Next() const;       // none at the bottom
  one<MazeLevelMaster> Reachable() const;  // the deepest one
  one<MazeLevelMaster> At(i32 levelNumber) const;
  bool CanBeginAt(i32 levelNumber) const;
};
MazeProgressView MazeProgressOf(const IMemoryDB& db, i64 maze);

/// Students whom the maze favours just now.
std::vector<i64> RecommendedInMaze(const IMemoryDB& db, i64 maze, Instant now);
