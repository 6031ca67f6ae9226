#pragma once

#include "ui_framework/navigator.h"

/// Whether the player has left the view to which a scope belongs.
struct Leaving {
  bool IsOver = false;
};

/// The navigator as a view is given it: once the player has left the view, it opens nothing any more over whatever they
/// look at now. Whoever asks for a window then learns that it is never seen.
class ViewNavigator : public IGameNavigator {
 public:
  using Exposes = Interfaces<IGameNavigator>;
  ViewNavigator();

  Task<> MoveToComponent(std::string key, ArgsPtr args, Flags flags) override;
  Task<> MoveToScene(std::string key, ArgsPtr args, Flags flags) override;
  Task<> MoveBack(int passOverAmount) override { return game.MoveBack(passOverAmount); }
  bool IsInFront(const ArgsPtr& args) const override { return game.IsInFront(args); }
  void ClearNavigationStack() override { game.ClearNavigationStack(); }
  void ForgetViews() override { game.ForgetViews(); }
  void DropWaitingMoves() override { game.DropWaitingMoves(); }

 private:
  Task<> ShowWindow(std::string key, ArgsPtr args, Flags flags, WaitForEnd waitForEnd) override;

  IGameNavigator& game;
  Leaving& leaving = Given();
};
