#pragma once

#include <random>

#include "base/random.h"

/// From now on chance takes the turns of this seed, for the client and the server.
inline void FixChance(unsigned seed = 1) {
  Random::SetSource([turns = std::minstd_rand(seed)]() mutable { return turns() / 2147483648.0; });
}
inline void FreeChance() { Random::SetSource({}); }
