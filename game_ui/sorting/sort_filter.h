#pragma once

#include <algorithm>
#include <compare>
#include <functional>
#include <optional>
#include <span>
#include <string>
#include <variant>
#include <vector>

#include "api/records/record.h"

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

[[noreturn]] void NoColumn(i32 kind);

/// What a list of any rows answers about one of them. `Filter` and `Sort` take the kind of the condition.
struct AskedRows {
  std::size_t Count{};
  std::function<FieldValue(std::size_t row, i32 kind)> Filter, Sort;
  /// Decides between rows that are equal otherwise.
  std::function<std::weak_ordering(std::size_t a, std::size_t b)> Then;
};
/// The places of the rows that are shown, in their order.
std::vector<std::size_t> ShownRows(const AskedRows& rows, const SortFilterArgs& args);

template <class Model>
struct SortFilter {
  struct Filter {
    i32 Kind;
    FieldValue (*Of)(const Model& row);
  };
  struct Sort {
    i32 Kind;
    FieldValue (*Of)(const Model& row);
    /// Decides between rows that are equal otherwise.
    std::weak_ordering (*Then)(const Model& a, const Model& b) = nullptr;
  };
  std::span<const Filter> Filters;
  std::span<const Sort> Sorts;

  std::vector<Model> Extract(std::vector<Model> rows, const SortFilterArgs& args) const {
    AskedRows asked{.Count = rows.size(),
                    .Filter = [&](auto row, i32 kind) { return ColumnOf(Filters, kind).Of(rows[row]); },
                    .Sort = [&](auto row, i32 kind) { return ColumnOf(Sorts, kind).Of(rows[row]); }};
    if (args.Sort) {
      if (auto then = ColumnOf(Sorts, args.Sort->Type).Then) {
        asked.Then = [&rows, then](auto a, auto b) { return then(rows[a], rows[b]); };
      }
    }
    std::vector<Model> shown;
    for (auto place : ShownRows(asked, args)) shown.push_back(std::move(rows[place]));
    return shown;
  }

 private:
  template <class Column>
  static const Column& ColumnOf(std::span<const Column> columns, i32 kind) {
    for (auto& column : columns) {
      if (column.Kind == kind) return column;
    }
    NoColumn(kind);
  }
};
