#pragma once

#include <map>
#include <memory>
#include <optional>
#include <ranges>
#include <span>
#include <string>
#include <tuple>
#include <type_traits>
#include <vector>

#include "base/fields.h"
#include "base/geometry.h"
#include "base/instant.h"
#include "base/player_text.h"
#include "base/value.h"

// From C++ to the plain value tree and back, by the one list of fields that each struct has.

/// How values of a type are written into a tree. One compiled function goes through these tables, so that no type that
/// is published needs code of its own.
struct Writer {
  Value (*Write)(const Writer& type, const void* from){};
  std::span<const Listed<Writer>> Fields{};
  /// What a list or an optional thing holds, how large that is, and where it stands.
  const Writer* Inner{};
  std::size_t InnerSize{};
  struct Items {
    const void* First;
    std::size_t Count;
  };
  Items (*Held)(const void* from){};
  /// Its fields are not known from its type.
  bool IsOpen = false;

  Value operator()(const void* from) const { return Write(*this, from); }
  Value ItemAt(const void* list, std::size_t place) const {
    return (*Inner)(static_cast<const std::byte*>(Held(list).First) + place * InnerSize);
  }

  template <class T>
  static const Writer Of;
};

/// Numbers, texts, lists, maps, optional things, enumerations by number, and every struct with `FIELDS`. A type may
/// have a `ToValue` of its own.
template <class T>
Value ToValue(const T& from) {
  return Writer::Of<T>(&from);
}

namespace convert {

Value WriteFields(const Writer& type, const void* from);
Value WriteItems(const Writer& type, const void* from);
Value WriteHeld(const Writer& type, const void* from);
/// Numbers and texts: compiled once.
template <class T>
Value WritePlain(const Writer&, const void* from);

template <class T>
concept IsMap = requires { typename T::mapped_type; };
template <class T>
concept IsList = requires(const T& list) {
  typename T::value_type;
  list.begin();
} && !std::convertible_to<T, std::string_view> && !IsMap<T>;
template <class T>
concept IsOptional = requires(const T& maybe) {
  *maybe;
  static_cast<bool>(maybe);
};
/// Places, regions and colours are lists of their numbers.
template <class T>
auto Numbers(T& of) {
  using Plain = std::remove_const_t<T>;
  if constexpr (std::is_same_v<Plain, Vec2>) return std::tie(of.X, of.Y);
  if constexpr (std::is_same_v<Plain, Vec3>) return std::tie(of.X, of.Y, of.Z);
  if constexpr (std::is_same_v<Plain, Color>) return std::tie(of.R, of.G, of.B, of.A);
  if constexpr (std::is_same_v<Plain, Rect>) return std::tie(of.X, of.Y, of.Width, of.Height);
}
template <class T>
concept HasNumbers = !std::is_void_v<decltype(Numbers(std::declval<T&>()))>;
template <class T>
concept HasOwn = requires(const T& from) {
  { from.ToValue() } -> std::convertible_to<Value>;
};
template <class T>
concept IsPlain = std::is_arithmetic_v<T> || HasNumbers<T> || std::is_same_v<T, std::string> ||
                  std::is_same_v<T, PlayerText> || std::is_same_v<T, Instant>;

template <class T>
Value WriteList(const Writer&, const void* from) {
  Value::List items;
  for (const auto& item : *static_cast<const T*>(from)) items.push_back(ToValue<typename T::value_type>(item));
  return items;
}
template <class T>
Value WriteMap(const Writer&, const void* from) {
  Value::Object members;
  for (auto& [key, value] : *static_cast<const T*>(from)) {
    if constexpr (std::is_arithmetic_v<typename T::key_type>) members.emplace_back(std::to_string(key), ToValue(value));
    else members.emplace_back(key, ToValue(value));
  }
  return members;
}

template <class T>
consteval Writer WriterOf() {
  if constexpr (std::is_same_v<T, Value>) {
    return {.Write = [](const Writer&, const void* from) { return *static_cast<const Value*>(from); }, .IsOpen = true};
  } else if constexpr (HasOwn<T>) {
    return {.Write = [](const Writer&, const void* from) -> Value { return static_cast<const T*>(from)->ToValue(); },
            .IsOpen = true};
  } else if constexpr (std::is_enum_v<T>) {
    return {.Write = &WritePlain<std::underlying_type_t<T>>};
  } else if constexpr (IsPlain<T>) {
    return {.Write = &WritePlain<T>};
  } else if constexpr (std::convertible_to<T, std::string>) {
    return {.Write = [](const Writer&, const void* from) -> Value { return *static_cast<const T*>(from); }};
  } else if constexpr (HasFields<T>) {
    return {.Write = &WriteFields, .Fields = T::template FieldTable<T, Writer>()};
  } else if constexpr (IsMap<T>) {
    return {.Write = &WriteMap<T>, .IsOpen = true};
  } else if constexpr (IsList<T>) {
    using Item = typename T::value_type;
    if constexpr (!std::ranges::contiguous_range<const T>) return {.Write = &WriteList<T>, .Inner = &Writer::Of<Item>};
    else
      return {
          .Write = &WriteItems, .Inner = &Writer::Of<Item>, .InnerSize = sizeof(Item), .Held = [](const void* from) {
            auto& list = *static_cast<const T*>(from);
            return Writer::Items{std::data(list), std::size(list)};
          }};
  } else {
    static_assert(IsOptional<T>, "a published type needs FIELDS");
    using Inner = std::remove_cvref_t<decltype(*std::declval<const T&>())>;
    return {.Write = &WriteHeld, .Inner = &Writer::Of<Inner>, .Held = [](const void* from) {
              auto& maybe = *static_cast<const T*>(from);
              return maybe ? Writer::Items{&*maybe, 1} : Writer::Items{nullptr, 0};
            }};
  }
}

}  // namespace convert

template <class T>
constexpr Writer Writer::Of = convert::WriterOf<T>();

/// The fields that a struct lists, also where it has a `ToValue` of its own.
template <class T>
Value::Object ListedFields(const T& from) {
  return convert::WriteFields({.Fields = T::template FieldTable<T, Writer>()}, &from).Members();
}

/// Fills `to` from a tree. What the tree lacks keeps its value; a null empties an optional field and leaves all others
/// as they are. Members that name no field are ignored.
template <class T>
void FromValue(const Value& from, T& to) {
  if constexpr (std::is_same_v<T, Value>) {
    to = from;
  } else if constexpr (requires { to.FromValue(from); }) {
    to.FromValue(from);
  } else if constexpr (std::is_same_v<T, PlayerText>) {
    to = PlayerText(from.AsText());
  } else if constexpr (convert::HasNumbers<T>) {
    auto set = [place = 0uz, &from](double& number) mutable {
      if (place < from.Items().size()) number = from[place].AsNumber();
      ++place;
    };
    std::apply([&](auto&... number) { (set(number), ...); }, convert::Numbers(to));
  } else if constexpr (std::is_same_v<T, Instant>) {
    to.Ticks = from.AsWhole();
  } else if constexpr (std::is_same_v<T, bool>) {
    to = from.AsBool();
  } else if constexpr (std::is_floating_point_v<T>) {
    to = static_cast<T>(from.AsNumber());
  } else if constexpr (std::is_integral_v<T> || std::is_enum_v<T>) {
    to = static_cast<T>(from.AsWhole());
  } else if constexpr (std::is_same_v<T, std::string>) {
    to = from.AsText();
  } else if constexpr (HasFields<T>) {
    T::EachField(to, [&](std::string_view name, auto& field) {
      using Field = std::remove_reference_t<decltype(field)>;
      if constexpr (!std::is_const_v<Field>) {
        auto& member = from[name];
        if (!member.IsNothing()) {
          FromValue(member, field);
        } else if constexpr (convert::IsOptional<Field>) {
          if (from.Has(name)) field = {};
        }
      }
    });
  } else if constexpr (convert::IsMap<T>) {
    to.clear();
    for (auto& [name, member] : from.Members()) {
      typename T::mapped_type value{};
      FromValue(member, value);
      if constexpr (std::is_integral_v<typename T::key_type>) {
        to.emplace(static_cast<typename T::key_type>(std::strtoll(name.c_str(), nullptr, 10)), std::move(value));
      } else {
        to.emplace(name, std::move(value));
      }
    }
  } else if constexpr (convert::IsList<T>) {
    to.clear();
    for (auto& item : from.Items()) {
      typename T::value_type value{};
      FromValue(item, value);
      to.push_back(std::move(value));
    }
  } else {
    static_assert(convert::IsOptional<T>, "a type that is read needs FIELDS");
    std::remove_cvref_t<decltype(*to)> value{};
    FromValue(from, value);
    to = from.IsNothing() ? T{} : T(std::move(value));
  }
}
