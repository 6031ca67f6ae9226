#pragma once

/// The machines that guard the maze.
struct EncyclopediaArgs {
  static constexpr auto Page = "GameUi/Encyclopedia";
};
