/*
 * Keeps one list of views, in which a key added again replaces its older row and moves to the end.
 */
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

// The pointer holds only until the next Add, which may move the rows.
const Row* Find(std::string_view key) {
  auto found = std::ranges::find(Rows(), key, &Row::Key);
  return found == Rows().end() ? nullptr : &*found;
}

}  // namespace Views
