#pragma once

#include "game_ui/tutorial_guide/guide.h"
#include "ui_framework/views.h"

/// A window in front of which a guide goes on that began on the screen behind it, or begins anew.
template <class TController, class TArgs>
class GuidedWindow : public WindowComponent<TController, TArgs> {
 public:
  Use<IGuideComponent> sceneGuide;

 protected:
  /// What is due when the window has come.
  virtual void Guide(IGuideComponent&) {}

  Task<> ProcessOnComplete() override {
    if (!guide) guide = &MakeGuide(this->Owner(), this->OwnScope());
    sceneGuide->TakeOverTo(*guide);
    Guide(*guide);
    co_return;
  }
  Task<> ProcessOnSuspend() override {
    if (guide) guide->Clear();
    co_return;
  }

 private:
  IGuideComponent* guide{};
};
