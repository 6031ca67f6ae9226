#pragma once

#include <string>
#include <vector>

#include "base/motion/timeline.h"

/// How fighters move. A skill's clip plays at the pace of the battle's beat: one written second is one beat. It calls
/// the game at its moments:
///
///     an_0 "jump_in_1_4"    leaves for the opponent, and lands a beat later
///     san                    the blow falls, the ball flies, the song begins
///     an_0 "jump_out_1_4"   returns; all hits must have come by then
///     esan                   the special skill takes the screen
///
/// A skill names its motion by the part before "SequenceIn".
namespace art {

/// Who moves, as far as it matters for how.
struct Fighter {
  double legs = 1;  // their length, as a share of a student's
  bool inSkirt = false;
  int club = 0;
  double pace = 1;  // so that not everybody breathes at once
};
std::vector<Timeline> MovesOf(const Fighter& who);
/// What gathers around her before she throws or calls.
std::string GatheringOf(const Fighter& who);
/// What a student shows when her special skill has the whole screen.
const std::vector<Timeline>& SpecialMoves();

}  // namespace art
