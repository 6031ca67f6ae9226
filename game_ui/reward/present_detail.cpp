/*
 * Shows icons that the caller has already made in the QML window that other rewards use, with no
 * title, message or names.
 */
#include "engine/templates.h"
#include "game_ui/reward/reward.h"
#include "game_ui/reward/reward_parts.h"
#include "ui_framework/views.h"

namespace {

class PresentDetailWindowController : public RewardListController {
 public:
  void Show(const PresentDetailWindowArgs& args) {
    RewardModalWindowViewModel model;
    for (auto& icon : args.Icons) model.Rewards.push_back({.Icon = icon});
    Frame = ClosingFrame("");
    // jumpFrom isn't set here, so SelectReward passes its default on to the details.
    Model = std::move(model);
  }
};

}  // namespace

void RegisterPresentDetail(Scope& root) {
  AddWindow<PresentDetailWindowController, PresentDetailWindowArgs>(root, "game_ui/reward/RewardModalWindow.qml");
}

Task<> OpenPresentDetailWindow(IGameNavigator& navigator, PresentDetailWindowArgs args) {
  return Open(navigator, std::move(args));
}
