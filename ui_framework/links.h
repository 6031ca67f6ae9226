#pragma once

#include <functional>
#include <optional>
#include <ranges>
#include <vector>

#include "engine/label.h"
#include "ui_framework/lock.h"

/// Follows the pointer over the links of a text. The text stands in a `Touch`, since labels take no pointer.
class LinkInput : public Component {
 public:
  using Handler = std::function<void(const TextLink&)>;
  Handler Clicked, Entered, Left;
  bool Interactable = true;

  void OnMade() override;
  void OnDestroyed() override { following.Dispose(); }

 private:
  void Follow();
  std::optional<TextLink> LinkUnder(Vec2 pointer) const;

  std::optional<TextLink> hovered, pressed;
  Disposable following;
};

namespace links {

void Unbind(const Element& text, LinkInput::Handler LinkInput::* event);

template <class Texts, class Function>
Disposable Bind(LinkInput::Handler LinkInput::* event, const Texts& texts, Function handler) {
  if constexpr (std::ranges::range<Texts>) {
    for (auto& text : texts) Bind(event, text, handler);
    return Disposable::Create([event, all = std::vector<Element>(texts.begin(), texts.end())] {
      for (auto& text : all) Unbind(text, event);
    });
  } else {
    auto* input = texts.template Get<LinkInput>();
    if (!input) input = &texts.template Add<LinkInput>();
    input->*event = [text = Element(texts), handler](const TextLink& link) {
      click::Run(Lock::ForPressOn(text), handler, link).Forget();
    };
    return Disposable::Create([event, text = Element(texts)] { Unbind(text, event); });
  }
}

}  // namespace links

/// Bind the one handler for what the pointer does with a link of a text, or of each text of a list:
/// `OnLinkClick(terms, [](TextLink link) { … })`. They share the lock of the buttons.
template <class Texts, class Handler>
Disposable OnLinkClick(const Texts& texts, Handler handler) {
  return links::Bind(&LinkInput::Clicked, texts, std::move(handler));
}
template <class Texts, class Handler>
Disposable OnLinkEnter(const Texts& texts, Handler handler) {
  return links::Bind(&LinkInput::Entered, texts, std::move(handler));
}
template <class Texts, class Handler>
Disposable OnLinkExit(const Texts& texts, Handler handler) {
  return links::Bind(&LinkInput::Left, texts, std::move(handler));
}
