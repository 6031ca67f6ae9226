#pragma once

#include <memory>
#include <string_view>
#include <type_traits>

#include "base/container.h"

/// Arguments on their way to a view, or a result on its way back: any value. They are shared, not copied: a screen writes
/// selections back into them and finds them there when the player returns.
class ArgsPtr {
 public:
  ArgsPtr(std::nullptr_t = nullptr) {}
  template <class T>
  ArgsPtr(std::shared_ptr<T> args) : object(std::move(args)), type(&TypeMark<T>), name(::TypeName<T>()) {}

  explicit operator bool() const { return object != nullptr; }
  std::string_view TypeName() const { return name; }
  bool Is(TypeId other) const { return type == other; }
  /// Whether these are the very same, not only equal ones.
  friend bool operator==(const ArgsPtr& a, const ArgsPtr& b) { return a.object == b.object; }
  /// None when they are of another type.
  template <class T>
  std::shared_ptr<T> As() const {
    return type == &TypeMark<T> ? std::static_pointer_cast<T>(object) : nullptr;
  }

 private:
  std::shared_ptr<void> object;
  TypeId type{};
  std::string_view name;
};

/// For views that take no arguments.
struct NoArgs {};

// Arguments name their view, and what it closes with:
//
//   struct ChestArgs {
//     static constexpr auto Window = "GameUi/Chest";  // or Page
//     using Result = bool;                            // nothing without it
//     i64 ChestMasterId{};
//   };

template <class T>
concept IsWindowArgs = requires { T::Window; };
template <class T>
concept IsPageArgs = requires { T::Page; };

template <class T>
struct WindowResultOf {
  using Type = void;
};
template <class T>
  requires requires { typename T::Result; }
struct WindowResultOf<T> {
  using Type = typename T::Result;
};
template <class T>
using WindowResult = typename WindowResultOf<T>::Type;

/// The key of the view that takes these arguments.
template <class T>
constexpr std::string_view ViewOf() {
  if constexpr (IsWindowArgs<T>) return T::Window;
  else return T::Page;
}
