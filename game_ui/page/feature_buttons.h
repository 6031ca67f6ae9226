#pragma once

#include <string>
#include <vector>

#include "engine/templates.h"
#include "game_ui/kit/notices.h"
#include "game_ui/kit/unlock_effect.h"
#include "game_ui/services/unlock_function_service.h"
#include "game_ui/tutorial_guide/guided_window.h"

/// A button of a menu that leads to a feature. Until the player has seen that the feature is open, a lock lies over it.
struct FeatureButton {
  std::string Text, Icon;
  std::string LockMessage;  // what opens the feature
  bool PlayUnlockAnimation = false, HasBadge = false;
  UnlockFunctionTypes UnlockType{};
  FIELDS(Text, Icon, LockMessage, PlayUnlockAnimation, HasBadge)
  /// One that has just opened can be pressed at once.
  bool IsLocked() const { return !LockMessage.empty() && !PlayUnlockAnimation; }
};

/// Lays the lock over the button of a gated feature. What is closed has no badge.
inline FeatureButton Gated(const IUnlockFunctionService& functions, UnlockFunctionTypes type, FeatureButton button) {
  auto function = functions.Retrieve(type);
  button.HasBadge = button.HasBadge && function.CanAccess;
  if (function.HasOpenViewed) return button;
  button.UnlockType = type;
  button.LockMessage = function.UnlockMessage;
  button.PlayUnlockAnimation = function.CanAccess;
  return button;
}

/// A window with the `Buttons` of its controller, which stand as `FeatureTile`s in the `menuButtons` of its template. As
/// it comes, the locks of what has opened since spring open one after another, and each feature is explained. Then the
/// guide speaks.
template <class TController, class TArgs>
class FeatureMenu : public GuidedWindow<TController, TArgs> {
 public:
  Use<ITouchBlockComponent> touchBlock;
  Use<IUnlockFunctionService> functions;

 protected:
  Task<> ProcessOnComplete() override {
    telling.Run([this] { return Tell(); }).Forget();
    co_return;
  }
  Task<> ProcessOnSuspend() override {
    telling.Stop();
    co_await GuidedWindow<TController, TArgs>::ProcessOnSuspend();
  }

 private:
  Task<> Tell() {
    auto& menu = this->GetController();
    auto place = this->Owner().Find("menuButtons");
    Templates::Adopt(place);  // they came after the template
    for (auto& tile : place.Children()) {
      if (tile.Name() != "feature") continue;
      auto index = std::size_t(tile.Get("index").AsWhole());
      if (index >= menu.Buttons->size() || !menu.Buttons->at(index).PlayUnlockAnimation) continue;
      {
        auto block = touchBlock->Hold();
        co_await PlayUnlockEffect(tile.Find("unlock"), menu.Showing());
        menu.Buttons.Update([index](auto& buttons) { buttons[index].LockMessage.clear(); });
      }
      co_await functions->OpenUnlockWindow(menu.Buttons->at(index).UnlockType, IGameNavigator::DoNotCloseExisting);
    }
    co_await GuidedWindow<TController, TArgs>::ProcessOnComplete();
  }

  Latest telling;
};
