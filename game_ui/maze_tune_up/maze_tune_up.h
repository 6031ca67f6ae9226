#pragma once

/// How far the equipment is that strengthens all students of a type.
struct MazeTuneUpArgs {
  static constexpr auto Page = "GameUi/MazeTuneUp";
};
