#include "game_ui/party/auto_party.h"

#include "game_ui/guide/guide.h"
#include "game_ui/kit/modal_controller.h"
#include "ui_framework/views.h"

namespace {

class AutoPartyWindowController : public ModalController<std::optional<AutoPartySettingTypes>> {
 public:
  void Show() {
    Frame =
        ModalFrameArgs{.LocalizationTableTitleKey = "確認", .CancelButton = ModalFrameArgs::CustomButton{"キャンセル"}};
  }
  void Choose(int setting) { Close(static_cast<AutoPartySettingTypes>(setting)); }
  ACTIONS_OF(ModalController, Choose)
};

struct AutoPartyWindowComponent : WindowComponent<AutoPartyWindowController, AutoPartyWindowArgs> {
  Element guideBalanceHole;
  FIELDS(guideBalanceHole)
  Use<IGuideComponent> sceneGuide;

  /// The tutorial goes on in front of this window.
  Task<> ProcessOnComplete() override {
    if (!guide) guide = &MakeGuide(Owner(), OwnScope());
    sceneGuide->TakeOverTo(*guide);
    guide->PerformIfRequired(GuidePerformanceAt::AutoParty, {.Holes = {{"guideBalanceHole", guideBalanceHole}}})
        .Forget();
    co_return;
  }
  Task<> ProcessOnSuspend() override {
    if (guide) guide->Clear();
    co_return;
  }

 private:
  IGuideComponent* guide{};
};

}  // namespace

void RegisterAutoParty(Scope& root) { AddView<AutoPartyWindowComponent>(root, "game_ui/party/AutoPartyWindow.qml"); }
