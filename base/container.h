#pragma once

#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <tuple>
#include <unordered_map>
#include <vector>

#include "base/error.h"
#include "base/kept.h"
#include "base/type_name.h"

/// The interfaces under which a class is found, named once in the class:
///   class MemoryDB : public IMemoryDB, public IMemoryDBOnEntry {
///    public:
///     using Exposes = Interfaces<IMemoryDB, IMemoryDBOnEntry>;
template <class... I>
struct Interfaces {};

/// What is disposed when its scope is released, before its memory goes.
class IDisposable {
 public:
  virtual ~IDisposable() = default;
  virtual void Dispose() = 0;
};

/// Its address identifies a type, also one that has only been declared.
template <class T>
inline constexpr char TypeMark = 0;
using TypeId = const char*;

/// Makes objects and hands them to those that ask for them through their constructors. There is one root scope and
/// a child of it for each view. What it makes names the services that it needs in a line each:
/// `IMemoryDB& db = Given();`, or takes them by reference in its constructor.
class Scope {
 public:
  Scope();
  Scope(const Scope&) = delete;
  ~Scope() { Release(); }

  /// A scope for one view. The root must live longer.
  std::unique_ptr<Scope> MakeChild();

  /// One object for the whole run, made when it is first asked for.
  template <class T>
  void Single() {
    Register<T>(Lifetime::Single, &Scope::Make<T>);
  }
  /// One object for each scope that asks.
  template <class T>
  void Scoped() {
    Register<T>(Lifetime::Scoped, &Scope::Make<T>);
  }
  /// An object that somebody else owns.
  template <class T>
  void Existing(T& object) {
    auto& entry = Register<T>(Lifetime::Existing, nullptr);
    entry.instance = std::shared_ptr<void>(std::shared_ptr<void>(), &object);
  }
  /// The same, found under its interface `I`.
  template <class I, class T>
  void ExistingAs(T& object) {
    auto& entry = Register<I>(Lifetime::Existing, nullptr);
    entry.instance = std::shared_ptr<void>(std::shared_ptr<void>(), static_cast<I*>(&object));
  }

  /// The object of this type. A missing one is an error that names it and who asked.
  template <class T>
  T& Get() {
    return *static_cast<T*>(Resolve(&TypeMark<T>, TypeName<T>(), true));
  }
  template <class T>
  T* Find() {
    return static_cast<T*>(Resolve(&TypeMark<T>, TypeName<T>(), false));
  }

  /// The scope that is making an object just now.
  static Scope& Current() {
    if (!current) throw Error(Error::Kinds::InvalidOperation, "only what a scope makes is given services");
    return *current;
  }

  /// Disposes what this scope made, newest first. The memory stays while coroutines of these objects run.
  void Release();

 private:
  enum class Lifetime { Single, Scoped, Existing };
  struct Made {
    void* object;
    void (*destroy)(void* object);
    IDisposable* disposable{};
  };
  using Maker = Made (Scope::*)();
  struct Entry {
    std::string_view name;
    Lifetime lifetime;
    Maker make;
    std::shared_ptr<void> instance;
  };
  struct Face {
    std::shared_ptr<Entry> entry;
    void* (*cast)(void*);
  };
  struct Room {
    std::vector<std::shared_ptr<void>> objects;  // in the order in which they were made
    std::vector<IDisposable*> disposables;
    ~Room();
  };

  /// Becomes a reference to whatever a constructor asks for, but never a copy of the class itself.
  template <class T>
  struct Any {
    Scope& scope;
    template <class U>
      requires(!std::is_same_v<std::remove_cv_t<U>, T>)
    operator U&() const {
      return scope.Get<U>();
    }
  };

  template <class T, class I>
  static void* CastTo(void* object) {
    return static_cast<I*>(static_cast<T*>(object));
  }

  struct Exposed {
    TypeId type;
    void* (*cast)(void*);
  };
  template <class T>
  Entry& Register(Lifetime lifetime, Maker make) {
    if constexpr (requires { typename T::Exposes; }) {
      return Register<T>(lifetime, make, typename T::Exposes{});
    } else {
      return Register<T>(lifetime, make, Interfaces<>{});
    }
  }
  template <class T, class... I>
  Entry& Register(Lifetime lifetime, Maker make, Interfaces<I...>) {
    static constexpr Exposed exposed[] = {{&TypeMark<T>, &CastTo<T, T>}, {&TypeMark<I>, &CastTo<T, I>}...};
    return Register({TypeName<T>(), lifetime, make, nullptr}, exposed);
  }
  Entry& Register(Entry entry, std::span<const Exposed> exposed);

  template <class T, std::size_t... Place>
  static constexpr bool Takes(std::index_sequence<Place...>) {
    return requires(Scope& scope) { new T(((void)Place, Any<T>{scope})...); };
  }
  template <class T, std::size_t Count>
  T* Construct() {
    if constexpr (std::is_default_constructible_v<T>) {
      return new T();
    } else if constexpr (Takes<T>(std::make_index_sequence<Count>{})) {
      return [this]<std::size_t... Place>(std::index_sequence<Place...>) {
        return new T(((void)Place, Any<T>{*this})...);
      }(std::make_index_sequence<Count>{});
    } else {
      static_assert(Count > 0, "no constructor takes only references to services");
      return Construct<T, Count - 1>();
    }
  }
  template <class T>
  Made Make() {
    auto* object = Construct<T, 24>();
    Made made{object, [](void* object) { delete static_cast<T*>(object); }};
    if constexpr (std::is_base_of_v<IDisposable, T>) made.disposable = object;
    return made;
  }

  std::shared_ptr<void> Make(const Entry& entry);
  void* Resolve(TypeId type, std::string_view name, bool needed);

  static inline thread_local Scope* current = nullptr;
  Scope* root{};  // none for the root itself
  std::unordered_map<TypeId, Face> faces;
  std::unordered_map<const Entry*, std::shared_ptr<void>> scoped;
  std::shared_ptr<Room> room = std::make_shared<Room>();
  std::vector<std::string_view> making;  // who is being made, to name the one that asks
};

/// A service from the scope that makes this object: `class ShopController { IMemoryDB& db = Given(); … };`
struct Given {
  template <class T>
  operator T&() const {
    return Scope::Current().Get<T>();
  }
};
