#pragma once

#include <QPainter>

#include "standin/art/cast.h"

/// What a club brings to a contest: a pen as long as an arm, a star on a staff, a pennant, a guitar. It hangs from the
/// hand that holds it, which is (0, 0).
namespace art {

inline constexpr double GearLength = 470;

void PaintGear(QPainter& p, const Student& who);

}  // namespace art
