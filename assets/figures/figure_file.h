#pragma once

#include <string>
#include <vector>

#include "base/fields.h"
#include "base/geometry.h"
#include "base/motion/animator.h"
#include "base/motion/loose_bones.h"
#include "base/motion/pose.h"
#include "base/task.h"

/// A figure as its file describes it, shared by all that show it. See standin/art/FIGURES.md.
struct FigureFile {
  FigurePlan Plan;
  std::vector<LooseBone> Loose;
  std::vector<AnimatorPlan> Animators;  // they run side by side; the first one moves the body
  struct FollowerGroup {
    std::string Key;
    std::vector<std::string> Bones;
  };
  std::vector<FollowerGroup> Followers;
  /// Of its components, by their names and those of their fields.
  Value Settings;
  /// A picture that stands behind the figure.
  std::string Scenery;
  Rect Extent;
};
using FigureFilePtr = std::shared_ptr<const FigureFile>;

/// The figure, or nothing and a line in the log when its file is missing or damaged.
Task<FigureFilePtr> LoadFigure(std::string key);
