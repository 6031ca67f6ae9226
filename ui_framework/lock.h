#pragma once

#include <concepts>
#include <functional>
#include <memory>
#include <ranges>
#include <type_traits>
#include <utility>

#include "base/same.h"
#include "base/task.h"
#include "engine/controls.h"

/// While a handler of a scope runs, further touches of that scope are ignored: a double tap starts one handler.
class Lock {
 public:
  enum ScopeTypes : int { None = 0, Component = 1, Window = 2 };

  /// Holds the scope when at least one of its bits was free, or nothing at all was locked.
  static Lock TryAcquire(ScopeTypes scope);
  /// The same for the scope of the view to which a pressed item belongs. A window takes the next press when it has
  /// answered the last one, also where another window has freed the scope meanwhile.
  static Lock ForPressOn(const Element& item);
  /// Frees the bits, whoever holds them.
  static void Unlock(ScopeTypes bits);

  Lock(Lock&& other) noexcept
      : Scope(other.Scope),
        isInGame(other.isInGame),
        acquired(std::exchange(other.acquired, false)),
        press(std::move(other.press)) {}
  ~Lock() {
    if (acquired && isInGame) Unlock(Scope);
  }
  explicit operator bool() const { return acquired; }

  const ScopeTypes Scope;

 private:
  Lock(ScopeTypes scope, bool acquired) : Scope(scope), acquired(acquired) {}
  SameGame isInGame;  // what still runs in one that the player has left frees nothing in the next
  bool acquired;
  std::shared_ptr<const void> press;  // known to its window
};

/// An item that carries a button: a list cell, an icon slot, a tab.
class IClickable {
 public:
  virtual ~IClickable() = default;
  virtual Button ClickableButton() const = 0;
};

namespace click {

/// Runs a handler, synchronous or not, under a lock that could be had. By value: a handler that binds its button anew
/// drops the listener.
template <class Handler, class... Args>
Task<> Run(Lock lock, Handler handler, Args... args) {
  auto held = std::move(lock);
  if (!held) co_return;
  if constexpr (std::is_void_v<std::invoke_result_t<Handler, Args...>>) {
    handler(args...);
  } else {
    (void)co_await handler(args...);
  }
}

inline Button ButtonOf(const Button& button) { return button; }
inline Button ButtonOf(const IClickable* item) { return item ? item->ClickableButton() : Button(); }

}  // namespace click

/// Binds the one handler of a button, or of every button of a list. The handler may take the button (or item) that
/// was clicked. The result takes the binding back; most callers drop it.
template <class Receiver, class Handler>
Disposable OnClick(const Receiver& receiver, Handler handler) {
  if constexpr (std::ranges::range<Receiver>) {
    for (auto& one : receiver) OnClick(one, handler);
    return Disposable::Create([all = std::vector(receiver.begin(), receiver.end())] {
      for (auto& one : all) click::ButtonOf(one).SetHandler(nullptr);
    });
  } else {
    auto button = click::ButtonOf(receiver);
    button.SetHandler([button, receiver, handler] {
      auto lock = Lock::ForPressOn(button);
      if constexpr (std::invocable<Handler, Receiver>) {
        click::Run(std::move(lock), handler, receiver).Forget();
      } else {
        click::Run(std::move(lock), handler).Forget();
      }
    });
    return Disposable::Create([button] { button.SetHandler(nullptr); });
  }
}
