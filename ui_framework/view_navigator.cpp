#include "ui_framework/view_navigator.h"

#include "ui_framework/screen_component.h"

namespace {

/// Lets one navigator hand a window on to another.
struct Windows : IGameNavigator {
  using IGameNavigator::ShowWindow;
};

}  // namespace

ViewNavigator::ViewNavigator() : game(UcsComponent::RootScope->Get<IGameNavigator>()) {}

Task<> ViewNavigator::MoveToComponent(std::string key, ArgsPtr args, Flags flags) {
  return game.MoveToComponent(std::move(key), std::move(args), flags);
}
Task<> ViewNavigator::MoveToScene(std::string key, ArgsPtr args, Flags flags) {
  return game.MoveToScene(std::move(key), std::move(args), flags);
}

Task<> ViewNavigator::ShowWindow(std::string key, ArgsPtr args, Flags flags, WaitForEnd waitForEnd) {
  if (leaving.IsOver) throw NeverSeen{};
  co_await (game.*&Windows::ShowWindow)(std::move(key), std::move(args), flags, std::move(waitForEnd));
}
