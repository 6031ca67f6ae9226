#include "api/connection/http.h"

#include <algorithm>
#include <cctype>

std::optional<std::string> HttpHeaders::Find(std::string_view name) const {
  for (auto& [key, value] : *this) {
    if (std::ranges::equal(key, name, {}, ::tolower, ::tolower)) return value;
  }
  return {};
}
