#pragma once

#include <functional>
#include <string_view>

#include "engine/element.h"

/// Anything that can be pressed. It has one handler, which the next binding replaces, and any number of observers,
/// which bindings and refreshed lists leave alone.
class Button : public Element {
 public:
  Button() = default;
  explicit Button(const Element& element);  // the item itself, or the first pressable one in it

  void SetHandler(std::function<void()> handler) const;
  bool HasHandler() const;
  /// Told of every click, after the handler has started.
  [[nodiscard]] Disposable Observe(std::function<void()> observer) const;
  /// The same way as the player's click.
  void Click() const;

  bool IsInteractable() const;
  void SetInteractable(bool interactable) const;
};

/// A text on the screen. Texts that players wrote come through `PlayerText::Escaped`.
class Label : public Element {
 public:
  Label() = default;
  explicit Label(const Element& element) : Element(element) {}
  std::string Text() const { return Get("text").AsText(); }
  void SetText(std::string_view text) const { Set("text", text); }
};
