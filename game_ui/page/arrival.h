#pragma once

#include "game_ui/page/page.h"

/// A page that begins to tell something when it has come into view: what has opened, or what is new. It stops when the
/// player leaves.
template <class TController, class TArgs>
class TellingPage : public PageComponent<TController, TArgs> {
 protected:
  virtual Task<> Tell() = 0;

  /// The navigator waits for this step, and the windows that open here for the navigator.
  Task<> ProcessOnComplete() override {
    telling.Run([this] { return Tell(); }).Forget();
    co_return;
  }
  Task<> ProcessOnSuspend() override {
    telling.Stop();
    co_return;
  }

 private:
  Latest telling;
};
