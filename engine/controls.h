#pragma once

#include <functional>
#include <string_view>

#include "base/signal.h"
#include "engine/element.h"
#include "engine/label.h"

/// Anything that can be pressed. It has one handler, which the next binding replaces, and any number of observers,
/// which bindings and refreshed lists leave alone.
class Button : public Element {
 public:
  Button() = default;
  explicit Button(const Element& element);  // the item itself, or the first pressable one in it

  void SetHandler(std::function<void()> handler) const;
  /// Told of every click, after the handler has started.
  [[nodiscard]] Disposable Observe(std::function<void()> observer) const;
  /// Every click in the game on something that answers it, told before its handler starts, which may take it away.
  static const Signal<Button>& Clicks();

  bool IsInteractable() const;
};
