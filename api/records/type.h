#pragma once

#include <atomic>
#include <cstddef>
#include <cstdint>
#include <span>
#include <string_view>
#include <type_traits>
#include <utility>

#include "api/records/enumerations.h"
#include "api/records/record.h"

// What the reader, the writer, the store and the log know of a record. describe.cpp fills it in from the lists.

namespace records {

enum class Form : std::uint8_t { Whole32, Whole64, Flag, Real, Text, Written, Time, List, Rates, Record, One, Member };

/// How a value stands in memory and on the wire.
struct Shape {
  Form form{};
  /// Where the mark of a missing value stands behind the value; 0 where it is never missing.
  std::uint8_t missingAt{};
  Union member{};
  /// The type of a nested record, or that of the row that a link names.
  const Type* record{};
  /// The names of an enumeration's members, as they are declared.
  std::string_view members;

  /// Of lists: what their items are, and how to reach them.
  const Shape* item{};
  std::size_t itemSize{};
  std::pair<const void*, std::size_t> (*items)(const void* list){};
  /// Gives the list that many items with their defaults, and returns the first.
  void* (*resize)(void* list, std::size_t count){};
};

/// A list or text that has been filled since it was marked is not missing.
bool IsMissing(const Shape& shape, const void* value);

struct Field {
  const char* name{};
  std::uint32_t offset{};
  /// Masked wherever the record is printed.
  bool secret{};
  /// None where no field has this key.
  const Shape* shape{};
};

struct Type {
  std::string_view name;
  std::span<const Field> fields;
  std::size_t size{};
  void (*construct)(void* at){};
  void (*destroy)(void* at){};
  /// Moves the fields of one record into another one, for all who hold that.
  void (*replace)(void* to, void* from){};
  Union member{};
  i32 key{};
  mutable std::atomic<const void*> empty{};
};

/// By the name of the type, as the server names deleted rows; none if it names no record.
const Type* FindType(std::string_view name);
/// The member of a union with this key. The three kinds of stored record share one union, which each of them names.
const Type* FindType(Union of, i32 key);
std::span<const Type* const> AllTypes();

template <class T>
consteval Shape PlainShape() {
  if constexpr (std::is_enum_v<T>) {
    return {.form = Form::Whole32, .members = MembersOf(T{})};
  } else {
    return {.form = Form::Record, .record = &T::record};
  }
}
consteval Shape MaybeMissing(Shape shape, std::size_t size) {
  shape.missingAt = static_cast<std::uint8_t>(size);
  return shape;
}

template <class T>
inline constexpr Shape ShapeOf = PlainShape<T>();
template <>
inline constexpr Shape ShapeOf<i32>{.form = Form::Whole32};
template <>
inline constexpr Shape ShapeOf<i64>{.form = Form::Whole64};
template <>
inline constexpr Shape ShapeOf<bool>{.form = Form::Flag};
template <>
inline constexpr Shape ShapeOf<f32>{.form = Form::Real};
template <>
inline constexpr Shape ShapeOf<Instant>{.form = Form::Time};
template <>
inline constexpr Shape ShapeOf<text>{.form = Form::Text};
template <>
inline constexpr Shape ShapeOf<PlayerText>{.form = Form::Written};
template <>
inline constexpr Shape ShapeOf<rarity_rates>{.form = Form::Rates};
template <Union of>
inline constexpr Shape ShapeOf<Member<of>>{.form = Form::Member, .member = of};
template <class T>
inline constexpr Shape ShapeOf<ref<T>>{.form = Form::Whole64, .record = &T::record};
template <class T>
inline constexpr Shape ShapeOf<one<T>>{.form = Form::One, .record = &T::record};
template <class T>
inline constexpr Shape ShapeOf<opt<T>> = MaybeMissing(ShapeOf<T>, sizeof(T));
template <class T>
inline constexpr Shape ShapeOf<may<T>> = MaybeMissing(ShapeOf<T>, sizeof(T));
template <class T>
inline constexpr Shape ShapeOf<std::vector<T>>{.form = Form::List,
                                               .item = &ShapeOf<T>,
                                               .itemSize = sizeof(T),
                                               .items = [](const void* list) -> std::pair<const void*, std::size_t> {
                                                 auto& items = *static_cast<const std::vector<T>*>(list);
                                                 return {items.data(), items.size()};
                                               },
                                               .resize = [](void* list, std::size_t count) -> void* {
                                                 auto& items = *static_cast<std::vector<T>*>(list);
                                                 items.resize(count);
                                                 return items.data();
                                               }};

}  // namespace records
