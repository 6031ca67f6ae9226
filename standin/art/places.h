#pragma once

#include <span>

#include "standin/art/scenery.h"

/// The places of the sample world.
namespace art {

struct Place {
  const char *id, *shows;
  void (*paint)(QPainter&, const Hour&);
  const Hour& hour;
};

std::span<const Place> Outdoors();
std::span<const Place> Rooms();
std::span<const Place> Maze();
/// Quiet pictures behind lists and windows; they have no hour.
std::span<const Place> Backdrops();

}  // namespace art
