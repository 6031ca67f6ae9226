#pragma once

#include <string>
#include <vector>

#include "base/motion/timeline.h"
#include "standin/art/cast.h"

/// How students move. A track's path is a bone and what changes of it: "arm_left.turn". Values are counted as in the
/// files of figures: y upwards, angles against the clock.
namespace art {

/// All of them; each student has an own way to pass the time.
std::vector<Timeline> MotionsOf(const Student& who);
Timeline MotionOf(const Student& who, const std::string& name);
/// Beside everything else they breathe, and the air moves their hair.
const std::vector<Timeline>& Breath();

}  // namespace art
