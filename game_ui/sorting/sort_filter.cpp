#include "game_ui/sorting/sort_filter.h"

#include "engine/language.h"

namespace {

template <class... F>
struct Each : F... {
  using F::operator()...;
};

[[noreturn]] std::weak_ordering Refuse() {
  throw Error(Error::Kinds::Argument, "This field of a list cannot be compared like this");
}

}  // namespace

std::weak_ordering Compare(const FieldValue& field, i64 wanted) {
  return std::visit(Each{
                        [&](i64 value) -> std::weak_ordering { return value <=> wanted; },
                        [&](const EnumFlags& flags) -> std::weak_ordering {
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
                          return text.Text.contains(wanted) ? std::weak_ordering::equivalent
                                                            : CompareInLanguage(text.Text, wanted);
                        },
                        [&](const std::string& text) { return CompareInLanguage(text, wanted); },
                        [](const auto&) { return Refuse(); },
                    },
                    field);
}

std::weak_ordering Compare(const FieldValue& a, const FieldValue& b) {
  if (a.index() != b.index()) return Refuse();
  return std::visit(Each{
                        [&](i64 value) -> std::weak_ordering { return value <=> std::get<i64>(b); },
                        [&](Instant time) -> std::weak_ordering { return time <=> std::get<Instant>(b); },
                        [&](const std::string& text) { return CompareInLanguage(text, std::get<std::string>(b)); },
                        [](const auto&) { return Refuse(); },
                    },
                    a);
}
