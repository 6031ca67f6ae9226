#pragma once

#include <concepts>
#include <functional>
#include <memory>
#include <utility>

#include "base/disposable.h"
#include "base/task.h"

/// Those who are told of something, whatever it is. They may come and go during delivery, and one that fails does not
/// keep the others from being told.
class Observers {
 public:
  using Tell = std::function<void(const void* what)>;

  Observers();
  void TellAll(const void* what) const;
  [[nodiscard]] Disposable Add(Tell tell) const;
  Task<> Next(StopToken stop) const;

 private:
  struct List;
  std::shared_ptr<List> list;
};

/// Something that happens again and again, told to all who observe it: `Signal<int>`, or `Signal<>` with no news.
template <class... T>
  requires(sizeof...(T) <= 1)
class Signal {
 public:
  void operator()(const T&... what) const {
    const void* place = nullptr;
    ((place = &what), ...);
    observers.TellAll(place);
  }

  /// The observer may be a task, which is started for every item and not awaited.
  template <std::invocable<const T&...> Tell>
  [[nodiscard]] Disposable Subscribe(Tell tell) const {
    return observers.Add([tell = std::move(tell)]([[maybe_unused]] const void* what) mutable {
      (void)tell(*static_cast<const T*>(what)...);
    });
  }
  template <std::invocable<const T&...> Tell>
  void Subscribe(CompositeDisposable& owner, Tell tell) const {
    owner += Subscribe(std::move(tell));
  }

  /// The next time, once.
  Task<> Next(StopToken stop = {}) const { return observers.Next(std::move(stop)); }

  const Observers& All() const { return observers; }

 private:
  Observers observers;
};

/// Whether a type has `==`. Containers always claim to, so their items are asked.
template <class T>
constexpr bool CanCompare() {
  if constexpr (requires { typename T::first_type; }) {
    return CanCompare<typename T::first_type>() && CanCompare<typename T::second_type>();
  } else if constexpr (requires { typename T::value_type; }) {
    return CanCompare<typename T::value_type>();
  } else {
    return std::equality_comparable<T>;
  }
}

/// A value that can be observed. Observers run inside the setter, after the new value is stored.
template <class T>
class Property {
 public:
  Property() = default;
  explicit Property(T initial) : value(std::move(initial)) {}
  Property(const Property&) = delete;
  Property& operator=(const Property&) = delete;

  const T& Value() const { return value; }
  const T* operator->() const { return &value; }
  const T& operator*() const { return value; }

  /// Silent when the value stays the same.
  void Set(T next) {
    if constexpr (CanCompare<T>()) {
      if (next == value) return;
    }
    value = std::move(next);
    changed(value);
  }
  Property& operator=(T next) {
    Set(std::move(next));
    return *this;
  }
  /// Tells all observers, changed or not.
  void Notify() { changed(value); }
  void SetAndNotify(T next) {
    value = std::move(next);
    changed(value);
  }
  /// Changes the value in place and tells all observers.
  template <class Change>
  void Update(Change change) {
    change(value);
    changed(value);
  }

  /// Tells the present value at once, then every new one.
  template <std::invocable<const T&> Tell>
  [[nodiscard]] Disposable Subscribe(Tell tell) const {
    auto observer = changed.Subscribe(tell);
    (void)tell(value);
    return observer;
  }
  template <std::invocable<const T&> Tell>
  void Subscribe(CompositeDisposable& owner, Tell tell) const {
    owner += Subscribe(std::move(tell));
  }
  /// New values only.
  const Signal<T>& Changed() const { return changed; }

 private:
  T value{};
  Signal<T> changed;
};
