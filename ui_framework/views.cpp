#include "ui_framework/views.h"

#include <algorithm>

namespace Views {

namespace {

std::vector<Row>& Rows() {
  static std::vector<Row> rows;
  return rows;
}

}  // namespace

void Add(Row row) {
  std::erase_if(Rows(), [&](auto& known) { return known.Key == row.Key; });
  Rows().push_back(std::move(row));
}

const std::vector<Row>& All() { return Rows(); }

const Row* Find(std::string_view key) {
  auto found = std::ranges::find(Rows(), key, &Row::Key);
  return found == Rows().end() ? nullptr : &*found;
}

void AddNames(std::set<std::string>& names, std::string_view prefix, std::string_view listed) {
  while (!listed.empty()) {
    auto end = std::min(listed.find(','), listed.size());
    auto name = listed.substr(0, end);
    name.remove_prefix(std::min(name.find_first_not_of(' '), name.size()));
    names.insert(std::string(prefix) + std::string(name));
    listed.remove_prefix(std::min(end + 1, listed.size()));
  }
}

}  // namespace Views
