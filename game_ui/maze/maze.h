#pragma once

/// The maze, wherever the player's search stands.
struct MazeArgs {
  static constexpr auto Page = "GameUi/Maze";
};
