#pragma once

#include <functional>
#include <utility>
#include <vector>

/// Undoes something once: a subscription, a binding. Dropping it undoes nothing; keep what must end with its owner
/// in a `CompositeDisposable`.
class Disposable {
 public:
  Disposable() = default;
  static Disposable Create(std::function<void()> action) { return Disposable(std::move(action)); }

  Disposable(Disposable&& other) noexcept : action(std::exchange(other.action, nullptr)) {}
  Disposable& operator=(Disposable&& other) noexcept {
    action = std::exchange(other.action, nullptr);
    return *this;
  }

  void Dispose() {
    if (auto act = std::exchange(action, nullptr)) act();
  }
  explicit operator bool() const { return action != nullptr; }

 private:
  explicit Disposable(std::function<void()> action) : action(std::move(action)) {}
  std::function<void()> action;
};

/// Disposes all that was added, newest first, when it is disposed or destroyed.
class CompositeDisposable {
 public:
  CompositeDisposable() = default;
  CompositeDisposable(CompositeDisposable&&) = default;
  CompositeDisposable& operator=(CompositeDisposable&& other) noexcept {
    Dispose();
    items = std::move(other.items);
    return *this;
  }
  ~CompositeDisposable() { Dispose(); }

  void Add(Disposable item) { items.push_back(std::move(item)); }
  void operator+=(Disposable item) { Add(std::move(item)); }
  void Dispose() {
    while (!items.empty()) {
      auto last = std::move(items.back());
      items.pop_back();
      last.Dispose();
    }
  }

 private:
  std::vector<Disposable> items;
};
