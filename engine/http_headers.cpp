#include <algorithm>
#include <cctype>

#include "engine/http.h"

std::optional<std::string> HttpHeaders::Find(std::string_view name) const {
  for (auto& [key, value] : *this) {
    if (std::ranges::equal(key, name, {}, ::tolower, ::tolower)) return value;
  }
  return {};
}
