#include "api/records/enumerations.h"

#include <charconv>

namespace records {
namespace {

/// Cuts the next "Name = 1" off a list of members.
std::pair<std::string_view, std::int32_t> Next(std::string_view& members) {
  auto name = members.substr(0, members.find(' '));
  auto number = members.substr(name.size() + std::string_view(" = ").size());
  std::int32_t value{};
  auto end = std::from_chars(number.data(), number.data() + number.size(), value).ptr;
  members.remove_prefix(end - members.data());
  members.remove_prefix(std::min(members.size(), std::string_view(", ").size()));
  return {name, value};
}

}  // namespace

std::string NameOf(std::string_view members, std::int32_t value) {
  while (!members.empty()) {
    if (auto [name, number] = Next(members); number == value) return std::string(name);
  }
  return std::to_string(value);
}

std::optional<std::int32_t> ValueOf(std::string_view members, std::string_view name) {
  while (!members.empty()) {
    if (auto [known, number] = Next(members); known == name) return number;
  }
  std::int32_t number{};
  auto end = name.data() + name.size();
  auto read = std::from_chars(name.data(), end, number);
  return read.ptr == end && read.ec == std::errc() ? std::optional(number) : std::nullopt;
}

}  // namespace records
