#include "standin/routes.h"

#include <sstream>

namespace standin {

namespace {

std::string_view NextSegment(std::string_view& path) {
  auto end = path.find('/', 1);
  auto segment = path.substr(0, end);
  path.remove_prefix(segment.size());
  return segment;
}

/// The texts of the placeholders, if the address is this one.
std::optional<std::vector<op::Texts>> Placeholders(std::string_view pattern, std::string_view path) {
  std::vector<op::Texts> found;
  pattern = pattern.substr(0, pattern.find('?'));
  while (!pattern.empty() && !path.empty()) {
    auto expected = NextSegment(pattern), given = NextSegment(path);
    if (expected.starts_with("/{")) {
      found.push_back({std::string(given.substr(1))});
    } else if (expected != given) {
      return std::nullopt;
    }
  }
  if (!pattern.empty() || !path.empty()) return std::nullopt;
  return found;
}

}  // namespace

i32 Routes::EnumerationOf(std::string_view members, const std::string& written) {
  std::istringstream parts(written);
  i32 value = 0;
  for (std::string part; std::getline(parts >> std::ws, part, ',');) {
    value |= records::ValueOf(members, part).value_or(std::atoi(part.c_str()));
  }
  return value;
}

void Routes::Add(std::string_view name, std::string_view path, Handler handler) {
  for (auto& route : routes) {
    if (route.path == path && op::IsPost(route.name) == op::IsPost(name)) {
      route.handler = std::move(handler);  // a later answer takes the place of a plain one
      return;
    }
  }
  routes.push_back({name, path, std::move(handler)});
}

std::vector<std::string_view> Routes::NamesOf(std::string_view operation, std::string_view path) {
  std::vector<std::string_view> names;
  for (auto mark = path.find_first_of("{?&"); mark != path.npos; mark = path.find_first_of("{?&", mark + 1)) {
    auto name = path.substr(mark + 1);
    names.push_back(name.substr(0, name.find_first_of("}&")));
  }
  names.push_back(operation);
  return names;
}

std::optional<Routes::Match> Routes::Find(std::string_view verb, std::string_view path,
                                          const std::vector<std::pair<std::string, std::string>>& query) const {
  const Route* best = nullptr;
  std::vector<op::Texts> arguments;
  for (auto& route : routes) {
    if (op::IsPost(route.name) != (verb == "POST")) continue;
    auto found = Placeholders(route.path, path);
    // An address written out wins over one with placeholders: "/inboxes/check" is no inbox.
    if (!found || (best && found->size() >= arguments.size())) continue;
    best = &route;
    arguments = std::move(*found);
  }
  if (!best) return std::nullopt;
  for (auto mark = best->path.find('?'); mark != best->path.npos; mark = best->path.find('&', mark + 1)) {
    auto key = best->path.substr(mark + 1, best->path.find('&', mark + 1) - mark - 1);
    op::Texts values;
    for (auto& [name, value] : query) {
      if (name == key) values.push_back(value);
    }
    arguments.push_back(std::move(values));
  }
  return Match{&best->handler, std::move(arguments)};
}

}  // namespace standin
