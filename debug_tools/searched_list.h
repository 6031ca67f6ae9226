#pragma once

#include <functional>
#include <string>
#include <vector>

#include "api/records/record.h"
#include "base/fields.h"
#include "base/signal.h"
#include "base/task.h"

/// A list with a search field above it, as a part of a controller: `SearchList { list: vm.Places; … }`. A row is shown
/// when its text contains what was typed, letter for letter.
class SearchedList {
 public:
  struct Row {
    std::string Text;
    i64 Number{};
    std::string Value;
    FIELDS(Text)
  };
  struct Shown {
    std::vector<Row> Rows;
    int Selected = -1;
    std::string Typed;
    FIELDS(Rows, Selected, Typed)
  };

  std::function<Task<>(const Row&)> Picked;

  void Set(std::vector<Row> rows) {
    all = std::move(rows);
    Search(typed);
  }
  void Search(std::string text) {
    typed = std::move(text);
    Shown shown{.Typed = typed};
    for (auto& row : all) {
      if (row.Text.find(typed) != row.Text.npos) shown.Rows.push_back(row);
    }
    View = std::move(shown);
  }
  Task<> Pick(std::size_t place) {
    if (place >= View->Rows.size()) co_return;
    auto row = View->Rows[place];
    View.Update([place](Shown& shown) { shown.Selected = static_cast<int>(place); });
    if (Picked) co_await Picked(row);
  }

  Property<Shown> View;
  ACTIONS(Pick)
  CHANGES(Search)

 private:
  std::vector<Row> all;
  std::string typed;
};
