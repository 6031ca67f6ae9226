#pragma once

#include <map>
#include <memory>
#include <optional>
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

template <class T>
Value ToValue(const T& from);

namespace convert {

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

}  // namespace convert

/// Numbers, texts, lists, maps, optional things, enumerations by number, and every struct with `FIELDS`.
template <class T>
Value ToValue(const T& from) {
  if constexpr (std::is_same_v<T, Value>) {
    return from;
  } else if constexpr (convert::HasOwn<T>) {
    return from.ToValue();
  } else if constexpr (std::is_same_v<T, PlayerText>) {
    return from.Escaped();
  } else if constexpr (convert::HasNumbers<T>) {
    return std::apply([](auto... number) { return Value::List{number...}; }, convert::Numbers(from));
  } else if constexpr (std::is_same_v<T, Instant>) {
    return from.Ticks;
  } else if constexpr (std::is_enum_v<T>) {
    return static_cast<std::int64_t>(from);
  } else if constexpr (std::is_arithmetic_v<T> || std::convertible_to<T, std::string>) {
    return Value(from);
  } else if constexpr (HasFields<const T>) {
    Value::Object members;
    T::EachField(from, [&](std::string_view name, const auto& field) { members.emplace_back(name, ToValue(field)); });
    return members;
  } else if constexpr (convert::IsMap<T>) {
    Value::Object members;
    for (auto& [key, value] : from) {
      if constexpr (std::is_arithmetic_v<std::remove_cvref_t<decltype(key)>>) {
        members.emplace_back(std::to_string(key), ToValue(value));
      } else {
        members.emplace_back(key, ToValue(value));
      }
    }
    return members;
  } else if constexpr (convert::IsList<T>) {
    Value::List items;
    items.reserve(from.size());
    for (const auto& item : from) items.push_back(ToValue<typename T::value_type>(item));
    return items;
  } else {
    static_assert(convert::IsOptional<T>, "a published type needs FIELDS");
    return from ? ToValue(*from) : Value();
  }
}

/// Fills `to` from a tree. Members that the tree lacks, or holds as nothing, keep what `to` had; others are ignored.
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
