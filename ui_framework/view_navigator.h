#pragma once

#include "ui_framework/navigator.h"

/// Whether the player has left the view to which a scope belongs.
struct Leaving {
  bool IsOver = false;
};

/// The navigator as a view is given it: once the player has left the view, nothing that still runs there opens a window
/// over whatever they look at now, or leads them away. Whoever asks for it learns that it is never seen.
class ViewNavigator : public IGameNavigator {
 public:
  using Exposes = Interfaces<IGameNavigator>;
  ViewNavigator();

  Task<> MoveToComponent(std::string key, ArgsPtr args, Flags flags) override;
  Task<> MoveToScene(std::string key, ArgsPtr args, Flags flags) override;
  Task<> MoveBack(int passOverAmount) override;
  bool IsInFront(const ArgsPtr& args) const override { return game.IsInFront(args); }
  void ClearNavigationStack() override { game.ClearNavigationStack(); }
  void ForgetViews() override { game.ForgetViews(); }

 private:
  Task<> ShowWindow(std::string key, ArgsPtr args, Flags flags, WaitForEnd waitForEnd) override;

  /// Throws when the player has left.
  IGameNavigator& FromHere() const;

  IGameNavigator& game;
  Leaving& leaving = Given();
};
