#pragma once

#include "api/records/character.h"
#include "standin/maze_run.h"
#include "standin/routes.h"

namespace standin {

/// A student at the level that she has in the maze, where nobody is above the player's rank.
Character InMaze(Call& call, const Player& owner, const Character& character);

/// A student as she fights for the player, and who lends her; nobody where she is the player's own.
struct MazeStudent {
  Character character;
  const Player* lender{};
};
MazeStudent StudentOf(Call& call, const MazeMember& member);

/// Help is offered by type and by attribute in turn.
bool IsHelpByType(const MazeRun& run);
/// Students who can help, whose type or attribute this is.
std::vector<i64> HelpersOf(Call& call, i32 kind);
/// One of them, as she would join.
MazeMember Helper(Call& call, i64 style);

/// Whether the maze favours this student at present.
bool IsRecommended(Call& call, i64 style);

}  // namespace standin
