#pragma once

#include <algorithm>
#include <initializer_list>
#include <optional>
#include <string>

/// What each value of an enumeration is called. Values without a row, and none at all, share one text.
template <class E>
struct Words {
  struct Row {
    E Value;
    const char* Text;
  };
  std::initializer_list<Row> Rows;
  const char* Otherwise = "";

  std::string operator()(std::optional<E> value) const {
    auto row = std::ranges::find(Rows, value, [](const Row& row) { return std::optional(row.Value); });
    return row == Rows.end() ? Otherwise : row->Text;
  }
};
