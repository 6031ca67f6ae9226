/*
 * Puts up a window that offers the settings for filling a party and closes with the one picked,
 * while a guide may perform over it.
 */
#include "game_ui/party/auto_party.h"

#include "api/records/by_name.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/tutorial_guide/guided_window.h"
#include "ui_framework/views.h"

namespace {

class AutoPartyWindowController : public ModalController<opt<AutoPartySettingTypes>> {
 public:
  void Show() { Frame = ClosingFrame("確認", "キャンセル"); }
  // What goes into `Close` is the window's result; the cast turns the view's named choice into the
  // enum.
  void Choose(ByName<AutoPartySettingTypes> setting) { Close(AutoPartySettingTypes(setting)); }
  ACTIONS_OF(ModalController, Choose)
};

struct AutoPartyWindowComponent : GuidedWindow<AutoPartyWindowController, AutoPartyWindowArgs> {
  void Guide(IGuideComponent& guide) override {
    guide.PerformIfRequired(GuidePerformanceAt::AutoParty, {.Screen = Owner()}).Forget();
  }
};

}  // namespace

void RegisterAutoParty(Scope& root) { AddView<AutoPartyWindowComponent>(root, "game_ui/party/AutoPartyWindow.qml"); }
