#include "game_ui/samples/samples.h"

#include "engine/templates.h"
#include "game_ui/kit/modal_controller.h"
#include "ui_framework/screen_component.h"

namespace {

struct SampleModalController : ModalController<> {
  Task<bool> Show(std::shared_ptr<ViewArgs>) {
    Frame = ClosingFrame("サンプルモーダル");
    co_return true;
  }
};

struct SampleLevelUpModalController : SampleModalController {
  Property<bool> PlayEffect;
  FIELDS_OF(SampleModalController, PlayEffect)
};

struct SampleLevelUpWindowComponent : WindowComponent<SampleLevelUpModalController> {
  Task<> ProcessOnComplete() override {
    GetController().PlayEffect = true;
    co_return;
  }
};

}  // namespace

void RegisterSamples(Scope& root) {
  root.Scoped<SampleModalController>();
  root.Scoped<SampleLevelUpModalController>();
  Templates::View<WindowComponent<SampleModalController>>("GameUi/SampleModal", "game_ui/samples/SampleModal.qml");
  Templates::View<SampleLevelUpWindowComponent>("GameUi/SampleLevelUpModal", "game_ui/samples/SampleLevelUpModal.qml");
}

Task<> OpenSampleModal(IGameNavigator& navigator) { return navigator.OpenWindow("GameUi/SampleModal"); }
Task<> OpenSampleLevelUpModal(IGameNavigator& navigator) { return navigator.OpenWindow("GameUi/SampleLevelUpModal"); }
