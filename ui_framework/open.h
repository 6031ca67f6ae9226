#pragma once

#include <memory>
#include <string>
#include <utility>

#include "ui_framework/navigator.h"

/// `if (co_await Open(navigator, ChestArgs{.ChestMasterId = 3})) …` opens the window that the arguments name, and yields
/// what it closes with. Arguments that shall be found again are handed over as a shared pointer.
template <IsWindowArgs TArgs>
Task<WindowResult<TArgs>> Open(IGameNavigator& navigator, std::shared_ptr<TArgs> args,
                               IGameNavigator::Flags flags = IGameNavigator::None) {
  if constexpr (std::is_void_v<WindowResult<TArgs>>) {
    return navigator.OpenWindow(std::string(ViewOf<TArgs>()), std::move(args), flags);
  } else {
    return navigator.OpenWindow<WindowResult<TArgs>>(std::string(ViewOf<TArgs>()), std::move(args), flags);
  }
}
template <IsWindowArgs TArgs>
Task<WindowResult<TArgs>> Open(IGameNavigator& navigator, TArgs args,
                               IGameNavigator::Flags flags = IGameNavigator::None) {
  return Open(navigator, Share(std::move(args)), flags);
}

/// `co_await MoveTo(navigator, MissionArgs{});` leads to the page that the arguments name.
template <IsPageArgs TArgs>
Task<> MoveTo(IGameNavigator& navigator, std::shared_ptr<TArgs> args,
              IGameNavigator::Flags flags = IGameNavigator::None) {
  return navigator.MoveToComponent(std::string(ViewOf<TArgs>()), std::move(args), flags);
}
template <IsPageArgs TArgs>
Task<> MoveTo(IGameNavigator& navigator, TArgs args, IGameNavigator::Flags flags = IGameNavigator::None) {
  return MoveTo(navigator, Share(std::move(args)), flags);
}

/// The same, and whether the player has got there: a page that cannot be shown leaves them where they are.
template <IsPageArgs TArgs>
Task<bool> Reach(IGameNavigator& navigator, TArgs args) {
  auto shared = Share(std::move(args));
  co_await MoveTo(navigator, shared);
  co_return navigator.IsInFront(shared);
}
