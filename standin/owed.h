#pragma once

#include "standin/routes.h"

namespace standin {

// What was paid in the store and not handed out yet. Several things can be sold there as one item, by its row among those
// of the stores: which of them was meant is known when the client asks for it.

void Owe(Call& call, i64 platformProductMasterId);
/// One of them is handed out, and the others are no longer owed.
void Settle(Call& call, i64 platformProductMasterId);

}  // namespace standin
