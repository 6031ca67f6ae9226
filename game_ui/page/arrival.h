#pragma once

#include "game_ui/page/page.h"

/// A page that begins to tell something when it has come into view: what has opened, or what is new. It stops when the
/// player leaves.
template <class TController, class TArgs>
class TellingPage : public PageComponent<TController, TArgs> {
 protected:
  virtual Task<> Tell() = 0;
  /// What a guide finds here, also one that the page's title plays again.
  virtual GuideUiViewModel GuideUi() { return {.Screen = this->Owner(), .Owner = this->Hold()}; }

  Task<bool> ProcessOnCreate(std::shared_ptr<TArgs> args) override {
    this->GetController().GuideUi = [this] { return GuideUi(); };
    return PageComponent<TController, TArgs>::ProcessOnCreate(std::move(args));
  }
  /// The navigator waits for this step, and the windows that open here for the navigator.
  Task<> ProcessOnComplete() override {
    telling.Run([this] { return Tell(); }).Forget();
    co_return;
  }
  Task<> ProcessOnSuspend() override {
    telling.Stop();
    co_return;
  }

  Latest telling;
};
