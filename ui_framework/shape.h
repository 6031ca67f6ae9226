/*
 * Works out from a C++ type which fields a template may name on a published value. ShapeOf first
 * strips properties, lists and optionals down to the type inside, then gives that type's fields by
 * name, or says whether it can hold anything.
 */
#pragma once

#include <map>
#include <string>
#include <type_traits>

#include "base/convert.h"
#include "base/signal.h"
#include "ui_framework/published_list.h"

/// What a template may ask of a published value: the names of its fields, and what each of them offers in turn.
struct TemplateShape {
  // Functions, not finished shapes, so that a type which contains itself does not recurse without
  // end.
  std::map<std::string, TemplateShape (*)(), std::less<>> Fields;
  bool IsKnown = true;  // false: it can hold anything
};

namespace shape {

template <class T>
struct Inner {
  using Type = T;
};
// Peels one layer at a time: Property<PublishedList<Row>> becomes PublishedList<Row>, then Row,
// which stays if it has fields.
template <class T>
struct Inner<Property<T>> : Inner<T> {};
template <class T>
struct Inner<PublishedList<T>> : Inner<T> {};
// Text is kept out, or a string would shrink to its characters.
template <class T>
  requires(!std::convertible_to<T, std::string> && !HasFields<T> && !convert::HasOwn<T> && !convert::IsMap<T> &&
           convert::IsList<T>)
struct Inner<T> : Inner<typename T::value_type> {};
template <class T>
  requires(!std::convertible_to<T, std::string> && !HasFields<T> && !convert::HasOwn<T> && !convert::IsMap<T> &&
           !convert::IsList<T> && convert::IsOptional<T> && !std::is_pointer_v<T>)
struct Inner<T> : Inner<std::remove_cvref_t<decltype(*std::declval<T&>())>> {};

template <class T>
concept ListsFieldTypes = requires { T::template EachFieldType<T>([](std::string_view, auto) {}); };

}  // namespace shape

template <class T>
TemplateShape ShapeOf() {
  using Type = typename shape::Inner<std::remove_cvref_t<T>>::Type;
  TemplateShape result;
  if constexpr (requires(Type& part) { part.View.Value(); }) {  // a part of a controller
    return ShapeOf<decltype(std::declval<Type&>().View)>();
  } else if constexpr (convert::HasOwn<Type>) {
    result.IsKnown = false;
  } else if constexpr (shape::ListsFieldTypes<Type>) {
    Type::template EachFieldType<Type>([&]<class Field>(std::string_view name, std::type_identity<Field>) {
      result.Fields.emplace(name, &ShapeOf<Field>);
    });
  } else {
    // Numbers, enums and text are known to have no fields; any other type left here may hold
    // anything.
    result.IsKnown = std::is_arithmetic_v<Type> || std::is_enum_v<Type> || std::convertible_to<Type, std::string>;
  }
  return result;
}
