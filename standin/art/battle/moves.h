#pragma once

#include <vector>

#include "base/motion/timeline.h"

/// How fighters move. A skill's clip plays at the pace of the battle's beat: one written second is one beat. It calls
/// the game at its moments:
///
///     an_0 "jump_in_1_10"    leaves for the opponent, and lands a beat later
///     san                    the blow falls, the ball flies, the song begins
///     an_0 "jump_out_1_10"   returns; all hits must have come by then
///     esan                   the special skill takes the screen
///
/// A skill names its motion by the part before "SequenceIn".
namespace art {

/// Who is out sits down, each as the clothes allow. The length is a share of a student's.
struct Legs {
  double length = 1;
  bool inSkirt = false;
};
std::vector<Timeline> MovesOf(const Legs& legs);
/// What a student shows when her special skill has the whole screen.
const std::vector<Timeline>& SpecialMoves();

}  // namespace art
