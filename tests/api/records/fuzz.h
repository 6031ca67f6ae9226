#pragma once

#include <string_view>

/// Reads arbitrary bytes as many things. What can be read must be written and read again as the same.
void Fuzz(std::string_view bytes);
