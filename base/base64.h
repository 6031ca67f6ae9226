#pragma once

#include <optional>
#include <string>
#include <string_view>

/// The bytes of a text in standard Base64, with its padding. None if it is no such text.
std::optional<std::string> FromBase64(std::string_view text);
std::string ToBase64(std::string_view bytes);
