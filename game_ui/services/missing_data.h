#pragma once

#include <string_view>

/// Tells the developers, once, that the game's data lack a row that a rule needs. The rule then answers "no" or zero.
void TellMissing(std::string_view row);
