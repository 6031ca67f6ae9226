#pragma once

#include <string>
#include <vector>

#include "engine/element.h"

/// Texts of a view that a player can hardly read: too faint for what they stand on, or too small on a phone.
std::vector<std::string> HardToRead(const Element& view);
