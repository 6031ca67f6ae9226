#pragma once

#include <cstddef>
#include <iterator>
#include <span>
#include <string_view>
#include <type_traits>

/// One list of a struct's fields serves QML, JSON and the log:
///   struct RewardCard { std::string Name; bool IsNew{};  FIELDS(Name, IsNew) };
/// `FIELDS_OF(Base, …)` goes on from the list of the base class; a plain `FIELDS` there would hide it.
/// `ACTIONS` names the operations that a template may call: one at a time, under the lock of its view. `CHANGES` names
/// those that take what is typed or dragged, which never wait for another. `WRITES` names tasks that keep what the player
/// has written, one after the other: an action that comes meanwhile waits for them.
///
/// `EachField` visits an object's fields, each in its type. Where all types are treated alike, a table of fields or
/// operations is compiled in and read by one function (see `Listed`).
#define FIELDS(...)                                            \
  template <class Self, class Visit>                           \
  static constexpr void EachField(Self& self, Visit&& visit) { \
    (void)self, (void)visit;                                   \
    FOR_EACH(VISIT_FIELD, __VA_ARGS__)                         \
  }                                                            \
  LIST(FieldTable, FOR_EACH(LIST_FIELD, __VA_ARGS__))
#define FIELDS_OF(Base, ...)                                   \
  template <class Self, class Visit>                           \
  static constexpr void EachField(Self& self, Visit&& visit) { \
    Base::EachField(self, visit);                              \
    FOR_EACH(VISIT_FIELD, __VA_ARGS__)                         \
  }                                                            \
  LIST(FieldTable, LIST_BASE(Base, FieldTable) FOR_EACH(LIST_FIELD, __VA_ARGS__))
#define ACTIONS(...) LIST(ActionTable, FOR_EACH(LIST_OPERATION, __VA_ARGS__))
#define ACTIONS_OF(Base, ...) LIST(ActionTable, LIST_BASE(Base, ActionTable) FOR_EACH(LIST_OPERATION, __VA_ARGS__))
#define CHANGES(...) LIST(ChangeTable, FOR_EACH(LIST_OPERATION, __VA_ARGS__))
#define WRITES(...) LIST(WriteTable, FOR_EACH(LIST_OPERATION, __VA_ARGS__))

#define VISIT_FIELD(name) visit(std::string_view(#name), self.name);

/// A row of such a table: a field or an operation with what is known of its type, or the whole list of the base class.
template <class What>
struct Listed {
  std::string_view Name;
  const What* Of{};
  std::size_t Offset{};  // of a field
  std::span<const Listed> Inherited{};
};

/// Does something with each row: `EachListed(table, [](auto& row) { … })`.
template <class What>
void EachListed(std::span<const Listed<What>> table, auto&& visit) {
  for (auto& row : table) row.Name.empty() ? EachListed(row.Inherited, visit) : visit(row);
}

struct Nothing;
template <class T>
concept HasFields = requires { &T::template FieldTable<T, Nothing>; };
template <class T>
concept HasActions = requires { &T::template ActionTable<T, Nothing>; };
template <class T>
concept HasChanges = requires { &T::template ChangeTable<T, Nothing>; };
template <class T>
concept HasWrites = requires { &T::template WriteTable<T, Nothing>; };

// The last row stands for none and is cut off again: some lists are empty.
#define LIST(Table, ...)                                             \
  template <class Self, class What>                                  \
  static constexpr std::span<const Listed<What>> Table() {           \
    static constexpr Listed<What> rows[] = {__VA_ARGS__{}};          \
    return std::span<const Listed<What>>(rows, std::size(rows) - 1); \
  }
#define LIST_FIELD(name) {#name, &What::template Of<std::remove_cv_t<decltype(Self::name)>>, offsetof(Self, name)},
#define LIST_OPERATION(name) {#name, &What::template Of<Self, &Self::name>},
#define LIST_BASE(Base, Table) {.Inherited = Base::template Table<Self, What>()},

// The preprocessor's way to do something with each argument, up to 256 of them.
#define FOR_EACH(macro, ...) __VA_OPT__(EXPAND(FOR_EACH_STEP(macro, __VA_ARGS__)))
#define FOR_EACH_STEP(macro, first, ...) macro(first) __VA_OPT__(FOR_EACH_AGAIN PARENS(macro, __VA_ARGS__))
#define FOR_EACH_AGAIN() FOR_EACH_STEP
#define PARENS ()
#define EXPAND(...) EXPAND4(EXPAND4(EXPAND4(EXPAND4(__VA_ARGS__))))
#define EXPAND4(...) EXPAND3(EXPAND3(EXPAND3(EXPAND3(__VA_ARGS__))))
#define EXPAND3(...) EXPAND2(EXPAND2(EXPAND2(EXPAND2(__VA_ARGS__))))
#define EXPAND2(...) EXPAND1(EXPAND1(EXPAND1(EXPAND1(__VA_ARGS__))))
#define EXPAND1(...) __VA_ARGS__
