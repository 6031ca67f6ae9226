/*
 * Cuts a type's name out of the compiler's text for a function signature.
 */
#pragma once

#include <string_view>

template <class T>
constexpr std::string_view TypeName() {
  std::string_view text = __PRETTY_FUNCTION__;  // "… [T = Name]"
  text.remove_prefix(text.rfind("T = ") + 4);
  return text.substr(0, text.size() - 1);
}
