#pragma once

#include "standin/rows.h"

namespace standin {

/// Adds all that follows from a rule: levels and their prices, what each rarity brings, the chances of a draw. The
/// constants of these rules stand at the top of growth_tables.cpp.
///
/// Of the rows that people write, it fills in numbers that are not given: the status values of students, from their
/// rarity and their grades, and the combat power of students and enemy parties.
void AddGrowthTables(GameWorld& world);

}  // namespace standin
