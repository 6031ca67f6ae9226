#pragma once

#include <vector>

#include "base/geometry.h"

/// A point at this part of the way from origin to target, moved to the left of it by `perpendicularDistance`.
Vec3 CalculatePerpendicularPoint(Vec3 origin, Vec3 target, double distance, double perpendicularDistance);

Vec3 CalculateFiniteCentroid(const std::vector<Vec3>& points);

/// Answers true with this probability, from 0 to 1.
bool ShouldIDoIt(double percentage);

/// How far above the ground the camera looks, for what stands so high.
double CalculateFocusCameraYOffset(double distanceFromGround);
