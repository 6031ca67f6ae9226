#pragma once

#include <deque>

#include "base/signal.h"

/// What signals and properties tell, changed or filtered on its way. A stream does nothing by itself;
/// each subscription runs it anew.
template <class T>
class Stream {
 public:
  using Observer = std::function<void(const T&)>;
  using Start = std::function<Disposable(Observer)>;

  explicit Stream(Start start) : start(std::move(start)) {}
  /// New items only.
  Stream(const Signal<T>& signal) : start([signal](Observer tell) { return signal.Subscribe(std::move(tell)); }) {}
  /// The present value first. The property must outlive the subscription.
  Stream(const Property<T>& property)
      : start([&property](Observer tell) { return property.Subscribe(std::move(tell)); }) {}

  [[nodiscard]] Disposable Subscribe(Observer tell) const { return start(std::move(tell)); }
  void Subscribe(CompositeDisposable& owner, Observer tell) const { owner += start(std::move(tell)); }

  template <class F>
  auto Map(F change) const {
    using U = std::decay_t<std::invoke_result_t<F, const T&>>;
    return Stream<U>([start = start, change](typename Stream<U>::Observer tell) {
      return start([change, tell = std::move(tell)](const T& item) { tell(change(item)); });
    });
  }
  template <class F>
  Stream Where(F wanted) const {
    return Stream([start = start, wanted](Observer tell) {
      return start([wanted, tell = std::move(tell)](const T& item) {
        if (wanted(item)) tell(item);
      });
    });
  }

 private:
  Start start;
};

template <class T>
Stream(const Signal<T>&) -> Stream<T>;
template <class T>
Stream(const Property<T>&) -> Stream<T>;

/// A signal that tells newcomers the last item, or all of them, before the next one.
template <class T>
class Replay {
 public:
  enum class What { Last, All };
  explicit Replay(What what = What::Last) : what(what) {}

  void operator()(T item) {
    if (what == What::Last) past.clear();
    past.push_back(item);
    signal(item);
  }
  [[nodiscard]] Disposable Subscribe(std::function<void(const T&)> tell) {
    auto old = past;
    auto observer = signal.Subscribe(tell);
    for (auto& item : old) tell(item);
    return observer;
  }
  void Subscribe(CompositeDisposable& owner, std::function<void(const T&)> tell) {
    owner += Subscribe(std::move(tell));
  }
  /// Newcomers are no longer told these items.
  template <class F>
  void Forget(F which) {
    std::erase_if(past, which);
  }

 private:
  What what;
  std::deque<T> past;
  Signal<T> signal;
};
