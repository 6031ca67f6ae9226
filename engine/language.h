#pragma once

#include <compare>
#include <string_view>

/// Texts in the order in which the game's players look for them: "あ" goes before "い", and "a" before "B".
std::weak_ordering CompareInLanguage(std::string_view a, std::string_view b);
