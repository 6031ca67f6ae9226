#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/fields.h"
#include "base/geometry.h"
#include "base/task.h"

/// A background on which the game places things of its own: pins on a map.
struct FunctionalBackground {
  /// Counted from the middle of the picture, at its size on the canvas.
  struct LocatorPoint {
    std::int64_t Id{};
    Vec2 LocalPosition, LocalControlPosition;
    FIELDS(Id, LocalPosition, LocalControlPosition)
  };
  std::string Picture;
  std::vector<LocatorPoint> LocatorPoints;
  FIELDS(Picture, LocatorPoints)
};

/// The key leads to a description or to a mere picture. Where there is neither, `otherwise` is the picture.
Task<FunctionalBackground> LoadFunctionalBackground(std::string key, std::string otherwise);
