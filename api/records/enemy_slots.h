#pragma once

#include <array>

#include "api/records/quest.h"

/// A place in a party of enemies, where nobody has to stand.
struct EnemySlot {
  opt<ref<EnemyMaster>> Enemy;
  opt<i32> Level;
};

inline std::array<EnemySlot, 6> EnemySlotsOf(const EnemyPartyMaster& party) {
  return {{{party.Enemy1MasterId, party.Enemy1Level},
           {party.Enemy2MasterId, party.Enemy2Level},
           {party.Enemy3MasterId, party.Enemy3Level},
           {party.Enemy4MasterId, party.Enemy4Level},
           {party.Enemy5MasterId, party.Enemy5Level},
           {party.Enemy6MasterId, party.Enemy6Level}}};
}
