#pragma once

#include <algorithm>
#include <compare>
#include <numeric>
#include <optional>
#include <span>
#include <string>
#include <variant>
#include <vector>

#include "api/records/record.h"
#include "base/error.h"

// Lists that players sort and filter. Each kind of list has a table that says what its rows answer:
//
//   auto shown = CharacterSortFilter.Extract(std::move(models), args);

/// A text that is asked for any part of it.
struct SearchText {
  std::string Text;
};
/// A set of flags that is asked for some of them.
struct EnumFlags {
  i64 Value{};
};
/// Also answers to the values that it may stand for.
struct EnumEquivalent {
  i64 Value{};
  std::vector<i64> Equivalents;
};
/// What a row has to say about one of its fields. The matchers above answer filters and order nothing.
using FieldValue = std::variant<i64, std::string, Instant, SearchText, EnumFlags, EnumEquivalent>;

/// Of an enumeration, a flag or an id.
template <class T>
FieldValue Number(T value) {
  return static_cast<i64>(value);
}

/// Equivalent: the field is what is wanted.
std::weak_ordering Compare(const FieldValue& field, i64 wanted);
std::weak_ordering Compare(const FieldValue& field, const std::string& wanted);
/// Texts in the order of the player's language.
std::weak_ordering Compare(const FieldValue& a, const FieldValue& b);

/// Any of the values; without any, what lies between these two. A text without bounds matches every row.
template <class T>
struct FilterCondition {
  i32 Type{};
  std::vector<T> Values{};
  std::conditional_t<std::is_same_v<T, i64>, i64, std::optional<T>> MinValue{}, MaxValue{};

  bool operator()(const FieldValue& field) const {
    auto is = [&](const T& value) { return Compare(field, value) == 0; };
    if (!Values.empty()) return std::ranges::any_of(Values, is);
    if constexpr (std::is_same_v<T, i64>) return Compare(field, MinValue) >= 0 && Compare(field, MaxValue) <= 0;
    else return !(MinValue && Compare(field, *MinValue) < 0) && !(MaxValue && Compare(field, *MaxValue) > 0);
  }
};

struct SortCondition {
  i32 Type{};
  bool Descend = false;
};

struct FilterOrCondition {
  std::vector<FilterCondition<i64>> FilterConditions;
  std::vector<FilterCondition<std::string>> FilterStrConditions;
};

struct SortFilterArgs {
  // A row has to meet all of these, and one of the group.
  std::vector<FilterCondition<i64>> FilterConditions;
  std::vector<FilterCondition<std::string>> FilterStrConditions;
  std::optional<FilterOrCondition> AnyOf;
  std::optional<SortCondition> Sort;
};

template <class Model>
struct SortFilter {
  struct Filter {
    i32 Kind;
    FieldValue (*Of)(const Model& row);
  };
  struct Sort {
    i32 Kind;
    const char* Name;
    FieldValue (*Of)(const Model& row);
    /// Decides between rows that are equal otherwise.
    std::weak_ordering (*Then)(const Model& a, const Model& b) = nullptr;
  };
  std::span<const Filter> Filters;
  std::span<const Sort> Sorts;

  std::vector<Model> Extract(std::vector<Model> rows, const SortFilterArgs& args) const {
    auto keep = [&](auto meets) { std::erase_if(rows, [&](auto& row) { return !meets(row); }); };
    auto meets = [this](const Model& row) {
      return [this, &row](auto& condition) { return condition(ColumnOf(Filters, condition.Type).Of(row)); };
    };
    for (auto& condition : args.FilterConditions) keep([&](auto& row) { return meets(row)(condition); });
    for (auto& condition : args.FilterStrConditions) keep([&](auto& row) { return meets(row)(condition); });
    if (args.AnyOf) {
      keep([&](auto& row) {
        return std::ranges::any_of(args.AnyOf->FilterConditions, meets(row)) ||
               std::ranges::any_of(args.AnyOf->FilterStrConditions, meets(row));
      });
    }
    return args.Sort ? Sorted(std::move(rows), *args.Sort) : rows;
  }

  std::string NameOf(i32 sort) const {
    auto column = std::ranges::find(Sorts, sort, &Sort::Kind);
    return column == Sorts.end() ? "" : column->Name;
  }

 private:
  template <class Column>
  static const Column& ColumnOf(std::span<const Column> columns, i32 kind) {
    auto found = std::ranges::find(columns, kind, &Column::Kind);
    if (found == columns.end())
      throw Error(Error::Kinds::Argument, "No column of this list is " + std::to_string(kind));
    return *found;
  }

  std::vector<Model> Sorted(std::vector<Model> rows, SortCondition by) const {
    auto& column = ColumnOf(Sorts, by.Type);
    std::vector<FieldValue> keys;
    for (auto& row : rows) keys.push_back(column.Of(row));
    std::vector<std::size_t> order(rows.size());
    std::iota(order.begin(), order.end(), 0);
    std::ranges::stable_sort(order, [&](auto a, auto b) {
      if (by.Descend) std::swap(a, b);
      auto way = Compare(keys[a], keys[b]);
      return way == 0 && column.Then ? column.Then(rows[a], rows[b]) < 0 : way < 0;
    });
    std::vector<Model> sorted;
    sorted.reserve(rows.size());
    for (auto place : order) sorted.push_back(std::move(rows[place]));
    return sorted;
  }
};
