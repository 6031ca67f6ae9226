#pragma once

#include <string_view>

#include "api/records/type.h"

namespace standin {

struct Call;

// Every call is looked through in one place before its operation sees it. An argument's name tells which row its id
// must be; arguments.cpp lists those whose names don't, and those that are free.

/// Throws where a call, or a record in its body, has an id of which that can't be told.
void ExpectKnownIds(std::string_view name, const records::Shape& shape);

/// Refuses ids of rows that the player, or the world, doesn't have, choices that there are not, and texts that are
/// longer than players can write.
void CheckArgument(const Call& call, std::string_view name, const records::Shape& shape, const void* value);

}  // namespace standin
