/*
 * Computes points, chances and camera offsets for the battle from plain numbers, keeping no state
 * of its own.
 */
#include "battle/core/geometry.h"

#include <algorithm>

#include "base/random.h"

Vec3 CalculatePerpendicularPoint(Vec3 origin, Vec3 target, double distance, double perpendicularDistance) {
  // A vector of almost no length becomes zero instead of being divided by it, so equal origin and
  // target give back the origin.
  auto unit = [](Vec3 v) { return v.Length() > 0.00001 ? v * (1 / v.Length()) : Vec3{}; };
  auto way = target - origin;
  auto ahead = unit(way);
  // The distance is a share of the way, the perpendicular one a length: from (0,0,0) to (10,0,0)
  // with 0.5 and 2 comes (5,0,2).
  return origin + way * std::clamp(distance, 0., 1.) + unit({-ahead.Z, 0, ahead.X}) * perpendicularDistance;
}

Vec3 CalculateFiniteCentroid(const std::vector<Vec3>& points) {
  Vec3 sum;
  for (auto& point : points) sum = sum + point;
  return points.empty() ? sum : sum * (1. / static_cast<double>(points.size()));
}

bool ShouldIDoIt(double percentage) { return Random::Real(0, 1) < percentage; }

double CalculateFocusCameraYOffset(double distanceFromGround) {
  return distanceFromGround < 15 ? 10 : distanceFromGround < 30 ? 25 : 40;
}
