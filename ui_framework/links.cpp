#include "ui_framework/links.h"

#include "base/loop.h"
#include "engine/engine.h"

namespace {

/// By value: a handler may bind anew, or take the text away.
void Tell(LinkInput::Handler handler, const TextLink& link) {
  if (handler) handler(link);
}

bool AreSame(const std::optional<TextLink>& a, const std::optional<TextLink>& b) {
  return a.has_value() == b.has_value() && (!a || a->Index == b->Index);
}

}  // namespace

void links::Unbind(const Element& text, LinkInput::Handler LinkInput::* event) {
  if (auto* bound = text.Get<LinkInput>()) bound->*event = nullptr;
}

void LinkInput::OnMade() {
  following = Loop::Main().Every(Phase::Update, [this] { Follow(); });
}

void LinkInput::Follow() {
  if (!Interactable || !Owner().IsActive()) return;
  auto kept = Hold();
  auto& pointer = Engine::Main().Pointer();
  auto link = LinkUnder(pointer.Position);
  if (!AreSame(link, hovered)) {
    if (auto before = std::exchange(hovered, link)) Tell(Left, *before);
    if (link) Tell(Entered, *link);
  }
  if (pointer.WentDown) pressed = link;
  if (!pointer.WentUp) return;
  if (auto down = std::exchange(pressed, {}); down && AreSame(down, link)) Tell(Clicked, *link);
}

std::optional<TextLink> LinkInput::LinkUnder(Vec2 pointer) const {
  auto link = Label(Owner()).LinkAt(pointer);
  if (!link) return std::nullopt;
  auto touched = Engine::Main().TopmostAt(pointer);
  for (auto around = Owner(); around; around = around.Parent()) {
    if (around == touched) return link;
  }
  return std::nullopt;  // something covers it
}
