/*
 * Passes navigation on to the game's navigator while the player is still in the view, and throws
 * NeverSeen once Leaving says that they have left. The moves and windows check this inside their
 * coroutines, so the exception reaches whoever awaits the task.
 */
#include "ui_framework/view_navigator.h"

#include "ui_framework/screen_component.h"

namespace {

/// Lets one navigator hand a window on to another.
struct Windows : IGameNavigator {
  using IGameNavigator::ShowWindow;
};

}  // namespace

ViewNavigator::ViewNavigator() : game(UcsComponent::RootScope->Get<IGameNavigator>()) {}

IGameNavigator& ViewNavigator::FromHere() const {
  if (leaving.IsOver) throw NeverSeen{};
  return game;
}

Task<> ViewNavigator::MoveToComponent(std::string key, ArgsPtr args, Flags flags) {
  co_await FromHere().MoveToComponent(std::move(key), std::move(args), flags);
}
Task<> ViewNavigator::MoveToScene(std::string key, ArgsPtr args, Flags flags) {
  co_await FromHere().MoveToScene(std::move(key), std::move(args), flags);
}
Task<> ViewNavigator::MoveBack(int passOverAmount) { co_await FromHere().MoveBack(passOverAmount); }

Task<> ViewNavigator::ShowWindow(std::string key, ArgsPtr args, Flags flags, WaitForEnd waitForEnd) {
  // Naming it through Windows gives access; the call still goes to the override of the actual
  // navigator.
  co_await (FromHere().*&Windows::ShowWindow)(std::move(key), std::move(args), flags, std::move(waitForEnd));
}
