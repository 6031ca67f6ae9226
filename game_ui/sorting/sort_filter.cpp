/*
 * Decides which rows of a list are shown and in what order. `ShownRows` knows rows by their
 * numbers and asks for fields through callbacks, so the template in the header has only to supply
 * columns and move the chosen rows out. Filters read equivalence from `Compare` as a match and its
 * sign as a side of a range; sorts read the sign alone. Pairs that have no meaningful comparison
 * throw.
 */
#include "game_ui/sorting/sort_filter.h"

#include "base/error.h"
#include "base/text_format.h"
#include "engine/language.h"

namespace {

// Puts several lambdas into one visitor. A lambda for an exact type wins over the one with `const
// auto&`, which thus gets only what is left over.
template <class... F>
struct Each : F... {
  using F::operator()...;
};

/// Names are looked up with and without the blank between their parts, and Japanese keyboards write a wide one.
std::string WithoutBlanks(std::string text) {
  // Ordinary, no-break and wide blanks all go, so "A B" and "AB" become the same text.
  for (auto* blank : {" ", "\u00A0", "\u3000"}) ReplaceAll(text, blank, "");
  return text;
}

// It never returns, but the declared type lets the lambdas that call it agree with the others, as
// `std::visit` demands.
[[noreturn]] std::weak_ordering Refuse() {
  throw Error(Error::Kinds::Argument, "This field of a list cannot be compared like this");
}

}  // namespace

std::weak_ordering Compare(const FieldValue& field, i64 wanted) {
  return std::visit(Each{
                        [&](i64 value) -> std::weak_ordering { return value <=> wanted; },
                        [&](const EnumFlags& flags) -> std::weak_ordering {
                          // All wanted bits must be present. Flags 5 match a wanted 4, but not 6,
                          // whose bit 2 is missing; then the plain numbers decide the order. A
                          // wanted 0 matches any flags.
                          return wanted & ~flags.Value ? flags.Value <=> wanted : std::strong_ordering::equal;
                        },
                        [&](const EnumEquivalent& own) -> std::weak_ordering {
                          bool isEquivalent = std::ranges::count(own.Equivalents, wanted) ||
                                              std::ranges::count(own.Equivalents, own.Value);
                          return isEquivalent ? std::strong_ordering::equal : own.Value <=> wanted;
                        },
                        [](const auto&) { return Refuse(); },
                    },
                    field);
}

std::weak_ordering Compare(const FieldValue& field, const std::string& wanted) {
  return std::visit(Each{
                        [&](const SearchText& text) {
                          // Blanks are dropped on both sides before the search. An empty search is
                          // contained in every text.
                          return WithoutBlanks(text.Text).contains(WithoutBlanks(wanted))
                                     ? std::weak_ordering::equivalent
                                     : CompareInLanguage(text.Text, wanted);
                        },
                        [&](const std::string& text) { return CompareInLanguage(text, wanted); },
                        [](const auto&) { return Refuse(); },
                    },
                    field);
}

std::weak_ordering Compare(const FieldValue& a, const FieldValue& b) {
  // Past this check `std::get` on `b` cannot meet another type.
  if (a.index() != b.index()) return Refuse();
  return std::visit(Each{
                        [&](i64 value) -> std::weak_ordering { return value <=> std::get<i64>(b); },
                        [&](Instant time) -> std::weak_ordering { return time <=> std::get<Instant>(b); },
                        [&](const std::string& text) { return CompareInLanguage(text, std::get<std::string>(b)); },
                        [](const auto&) { return Refuse(); },
                    },
                    a);
}

void NoColumn(i32 kind) { throw Error(Error::Kinds::Argument, "No column of this list is " + std::to_string(kind)); }

std::vector<std::size_t> ShownRows(const AskedRows& rows, const SortFilterArgs& args) {
  // Without conditions every row passes. A group in `AnyOf` that is there but has no conditions
  // passes none.
  auto isShown = [&](std::size_t row) {
    auto meets = [&](auto& condition) { return condition(rows.Filter(row, condition.Type)); };
    return std::ranges::all_of(args.FilterConditions, meets) && std::ranges::all_of(args.FilterStrConditions, meets) &&
           (!args.AnyOf || std::ranges::any_of(args.AnyOf->FilterConditions, meets) ||
            std::ranges::any_of(args.AnyOf->FilterStrConditions, meets));
  };
  std::vector<std::size_t> shown;
  for (std::size_t row = 0; row < rows.Count; ++row) {
    if (isShown(row)) shown.push_back(row);
  }
  if (!args.Sort) return shown;

  // Has a place for every row, so that row numbers serve as indices, but only shown rows are
  // asked. Each key is worked out once instead of at every comparison.
  std::vector<FieldValue> keys(rows.Count);
  for (auto row : shown) keys[row] = rows.Sort(row, args.Sort->Type);
  // Descending swaps the two rows rather than negating the result, so it stays a valid strict
  // order and `Then` is reversed as well. Rows that remain equal keep the order they came in,
  // either way.
  std::ranges::stable_sort(shown, [&](auto a, auto b) {
    if (args.Sort->Descend) std::swap(a, b);
    auto way = Compare(keys[a], keys[b]);
    return way == 0 && rows.Then ? rows.Then(a, b) < 0 : way < 0;
  });
  return shown;
}
