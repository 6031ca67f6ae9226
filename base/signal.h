#pragma once

#include <algorithm>
#include <concepts>
#include <functional>
#include <iterator>
#include <memory>
#include <utility>
#include <vector>

#include "base/disposable.h"
#include "base/log.h"
#include "base/task.h"

/// Something that happens again and again, told to all who observe it. Observers may come and go during delivery,
/// and one that fails does not keep the others from being told.
template <class... A>
class Signal {
 public:
  using Observer = std::function<void(const A&...)>;

  void operator()(const A&... what) const {
    auto list = observers;  // an observer may end this signal's owner
    ++list->telling;
    for (std::size_t i = 0, count = list->all.size(); i < count; ++i) {
      auto observer = list->all[i];
      if (observer->over) continue;
      try {
        observer->tell(what...);
      } catch (...) {
        Log::Exception(std::current_exception(), "an observer failed");
      }
    }
    --list->telling;
    list->LetGo();
  }

  [[nodiscard]] Disposable Subscribe(Observer tell) const {
    if (observers->all.size() == observers->all.capacity()) observers->LetGo();  // also of a signal that seldom comes
    auto added = std::make_shared<Entry>(std::move(tell));
    observers->all.push_back(added);
    return Disposable::Create([added] { added->over = true; });
  }
  void Subscribe(CompositeDisposable& owner, Observer tell) const { owner += Subscribe(std::move(tell)); }
  /// A task, started for every item and not awaited.
  template <class Start>
    requires std::convertible_to<std::invoke_result_t<Start, const A&...>, Task<>>
  void Subscribe(CompositeDisposable& owner, Start start) const {
    owner += Subscribe([start = std::move(start)](const A&... what) { start(what...).Forget(); });
  }

  /// The next time, once.
  Task<> Next(StopToken stop = {}) const {
    OneShot<> next;
    auto observer = Subscribe([next](const A&...) mutable { next.Complete(); });
    std::stop_callback stopping(std::move(stop), [&next] { next.Cancel(); });
    struct Leave {
      Disposable& observer;
      ~Leave() { observer.Dispose(); }
    } leave{observer};
    co_await next;
  }

 private:
  struct Entry {
    Observer tell;
    bool over = false;
  };
  struct Observers {
    std::vector<std::shared_ptr<Entry>> all;
    int telling = 0;  // an observer may tell the same signal again

    void LetGo() {
      if (telling > 0) return;
      std::vector<std::shared_ptr<Entry>> gone;  // what they hold may observe something when it goes
      std::ranges::copy_if(all, std::back_inserter(gone), &Entry::over);
      if (!gone.empty()) std::erase_if(all, [](auto& observer) { return observer->over; });
    }
  };
  std::shared_ptr<Observers> observers = std::make_shared<Observers>();
};

/// Whether two values can be told apart. Containers say they can, whatever they hold.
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
  [[nodiscard]] Disposable Subscribe(typename Signal<T>::Observer tell) const {
    auto observer = changed.Subscribe(tell);
    tell(value);
    return observer;
  }
  void Subscribe(CompositeDisposable& owner, typename Signal<T>::Observer tell) const {
    owner += Subscribe(std::move(tell));
  }
  /// New values only.
  const Signal<T>& Changed() const { return changed; }

 private:
  T value{};
  Signal<T> changed;
};
