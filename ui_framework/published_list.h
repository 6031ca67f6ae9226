#pragma once

#include <algorithm>
#include <utility>
#include <vector>

#include "base/signal.h"

/// A published list whose rows are known by their `Id`, for long ones of which one row changes at a time. The template
/// sees it like any other list.
template <class Row>
class PublishedList {
 public:
  const std::vector<Row>& Value() const { return rows; }

  void Set(std::vector<Row> next) {
    rows = std::move(next);
    replaced();
  }
  PublishedList& operator=(std::vector<Row> next) {
    Set(std::move(next));
    return *this;
  }
  /// Puts the row in the place of the first one with its `Id`. False when there is none.
  bool Refresh(Row changed) {
    auto old = std::ranges::find(rows, changed.Id, &Row::Id);
    if (old == rows.end()) return false;
    *old = std::move(changed);
    rowChanged(static_cast<std::size_t>(old - rows.begin()));
    return true;
  }

  const Signal<>& Replaced() const { return replaced; }
  const Signal<std::size_t>& RowChanged() const { return rowChanged; }

 private:
  std::vector<Row> rows;
  Signal<> replaced;
  Signal<std::size_t> rowChanged;
};
