/*
 * Turns an authored figure description into a shared FigureFile and hands it out by key. All
 * loading goes through one static store, which is given Read as its parser. A plan that does not
 * parse fails the whole figure.
 */
#include "assets/figures/figure_file.h"

#include <algorithm>

#include "assets/authored_files.h"
#include "base/convert.h"

namespace {

/// Where the figure can reach: its parts at rest, and some room to stretch its arms.
Rect ExtentOf(const FigurePlan& plan) {
  Mesh mesh;
  // The pointer has an empty owner and only borrows the caller's plan, which is enough because the
  // Pose dies with this statement.
  Pose(std::shared_ptr<const FigurePlan>(std::shared_ptr<void>(), &plan)).Draw(mesh);
  if (mesh.Corners.empty()) return {};
  auto [left, right] = std::ranges::minmax(mesh.Corners, {}, &Mesh::Corner::X);
  auto [bottom, top] = std::ranges::minmax(mesh.Corners, {}, &Mesh::Corner::Y);
  // Parts 100 wide and 200 high get a room of 60 on each side, so the extent is 220 by 320.
  double width = right.X - left.X, height = top.Y - bottom.Y, room = std::max(width, height) * 0.3;
  return {left.X - room, bottom.Y - room, width + 2 * room, height + 2 * room};
}

std::expected<FigureFile, std::string> Read(const Value& file) {
  auto plan = FigurePlan::From(file);
  if (!plan) return std::unexpected(plan.error());
  FigureFile figure{.Settings = file["settings"], .Scenery = file["scenery"].AsText(), .Extent = ExtentOf(*plan)};
  // The plan moves only after ExtentOf has read it, and before the loose bones, which are looked
  // up in figure.Plan.
  figure.Plan = std::move(*plan);
  figure.Loose = LooseBone::From(file["loose"], figure.Plan);
  for (auto& [name, animator] : file["animators"].Members()) figure.Animators.push_back(AnimatorPlan::From(animator));
  for (auto& group : file["followers"].Items()) {
    figure.Followers.push_back({.Key = group["key"].AsText()});
    FromValue(group["bones"], figure.Followers.back().Bones);
  }
  return figure;
}

}  // namespace

Task<FigureFilePtr> LoadFigure(std::string key) {
  static AuthoredFiles<FigureFile> files(&Read);
  return files.Get(std::move(key));
}
