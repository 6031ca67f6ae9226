#pragma once

#include <string>
#include <vector>

#include "base/motion/timeline.h"

/// How students move. A track's path is a bone and what changes of it: "arm_left.turn". Values are counted as in the
/// files of figures: y upwards, angles against the clock.
namespace art {

const std::vector<Timeline>& Motions();
const Timeline& MotionNamed(const std::string& name);

}  // namespace art
