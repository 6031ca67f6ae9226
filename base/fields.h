#pragma once

#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

/// One list of a struct's fields serves QML, JSON and the log:
///   struct RewardCard { std::string Name; bool IsNew{};  FIELDS(Name, IsNew) };
/// `FIELDS_OF(Base, …)` goes on from the list of the base class; a plain `FIELDS` there would hide it.
/// `ACTIONS` names the operations that a template may call: one at a time, under the lock of its view. `CHANGES` names
/// those that take what is typed or dragged, which never wait for another.
#define FIELDS(...)                                            \
  template <class Self, class Visit>                           \
  static constexpr void EachField(Self& self, Visit&& visit) { \
    (void)self, (void)visit;                                   \
    FOR_EACH(VISIT_FIELD, __VA_ARGS__)                         \
  }                                                            \
  template <class Self, class Visit>                           \
  static constexpr void EachFieldType(Visit&& visit) {         \
    (void)visit;                                               \
    FOR_EACH(VISIT_FIELD_TYPE, __VA_ARGS__)                    \
  }
#define FIELDS_OF(Base, ...)                                   \
  template <class Self, class Visit>                           \
  static constexpr void EachField(Self& self, Visit&& visit) { \
    Base::EachField(self, visit);                              \
    FOR_EACH(VISIT_FIELD, __VA_ARGS__)                         \
  }                                                            \
  template <class Self, class Visit>                           \
  static constexpr void EachFieldType(Visit&& visit) {         \
    Base::template EachFieldType<Self>(visit);                 \
    FOR_EACH(VISIT_FIELD_TYPE, __VA_ARGS__)                    \
  }
#define ACTIONS(...)                                            \
  static std::string ActionNames() { return #__VA_ARGS__; }     \
  template <class Self, class Visit>                            \
  static constexpr void EachAction(Self& self, Visit&& visit) { \
    (void)self, (void)visit;                                    \
    FOR_EACH(VISIT_ACTION, __VA_ARGS__)                         \
  }
#define ACTIONS_OF(Base, ...)                                   \
  static std::string ActionNames() {                            \
    return Base::ActionNames() + ", " #__VA_ARGS__;             \
  }                                                             \
  template <class Self, class Visit>                            \
  static constexpr void EachAction(Self& self, Visit&& visit) { \
    Base::EachAction(self, visit);                              \
    FOR_EACH(VISIT_ACTION, __VA_ARGS__)                         \
  }
#define CHANGES(...)                                            \
  static std::string ChangeNames() { return #__VA_ARGS__; }     \
  template <class Self, class Visit>                            \
  static constexpr void EachChange(Self& self, Visit&& visit) { \
    (void)self, (void)visit;                                    \
    FOR_EACH(VISIT_ACTION, __VA_ARGS__)                         \
  }
#define CHANGES_OF(Base, ...)                                   \
  static std::string ChangeNames() {                            \
    return Base::ChangeNames() + ", " #__VA_ARGS__;             \
  }                                                             \
  template <class Self, class Visit>                            \
  static constexpr void EachChange(Self& self, Visit&& visit) { \
    Base::EachChange(self, visit);                              \
    FOR_EACH(VISIT_ACTION, __VA_ARGS__)                         \
  }

#define VISIT_FIELD(name) visit(std::string_view(#name), self.name);
#define VISIT_FIELD_TYPE(name) \
  visit(std::string_view(#name), std::type_identity<std::remove_cvref_t<decltype(std::declval<Self&>().name)>>());
#define VISIT_ACTION(name) visit(std::string_view(#name), &std::remove_cvref_t<Self>::name);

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

template <class T>
concept HasFields = requires(T& value) { T::EachField(value, [](std::string_view, auto&) {}); };
template <class T>
concept HasActions = requires(T& value) { T::EachAction(value, [](std::string_view, auto) {}); };
template <class T>
concept HasChanges = requires(T& value) { T::EachChange(value, [](std::string_view, auto) {}); };
