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
  /// Behind another window it goes on where it was when that has closed.
  Task<> ProcessOnSuspend() override {
    if (!this->GetController().IsCovered) LetGuideGo();
    co_return;
  }
  void GiveUp() override {
    LetGuideGo();
    WindowComponent<TController, TArgs>::GiveUp();
  }

 private:
  void LetGuideGo() {
    if (guide) guide->GiveBackTo(*sceneGuide);
  }

  IGuideComponent* guide{};
};
