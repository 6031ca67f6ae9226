#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/fields.h"
#include "base/geometry.h"
#include "base/task.h"

/// A battlefield as its file describes it: pictures that lie and stand in the world.
struct FieldFile {
  struct Plane {
    std::string Name;  // those with one name change their colour together
    std::string Picture;
    Vec3 Place, Turn;  // of its middle, in degrees: [90, 0, 0] lies on the ground
    Vec2 Size;
    int Order = -1;  // what has a higher one covers it
    Color Tint;
    FIELDS(Name, Picture, Place, Turn, Size, Order, Tint)
  };
  std::vector<Plane> planes;
  FIELDS(planes)
};
using FieldFilePtr = std::shared_ptr<const FieldFile>;

/// The field, or nothing and a line in the log when its file is missing or damaged.
Task<FieldFilePtr> LoadFieldFile(std::string key);
