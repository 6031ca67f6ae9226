/*
 * Defines two small windows: a plain one with only a title, and one that also starts an effect.
 * The second inherits the first's Show and so its frame, and its component sets PlayEffect from
 * ProcessOnComplete.
 */
#include "game_ui/samples/samples.h"

#include "engine/templates.h"
#include "game_ui/kit/modal_controller.h"
#include "ui_framework/screen_component.h"
#include "ui_framework/views.h"

namespace {

struct SampleArgs {
  static constexpr auto Window = "GameUi/SampleModal";
};
struct SampleLevelUpArgs {
  static constexpr auto Window = "GameUi/SampleLevelUpModal";
};

struct SampleModalController : ModalController<> {
  void Show() { Frame = ClosingFrame("サンプルモーダル"); }
};

struct SampleLevelUpModalController : SampleModalController {
  Property<bool> PlayEffect;
  FIELDS_OF(SampleModalController, PlayEffect)
};

struct SampleLevelUpWindowComponent : WindowComponent<SampleLevelUpModalController, SampleLevelUpArgs> {
  Task<> ProcessOnComplete() override {
    GetController().PlayEffect = true;
    co_return;
  }
};

}  // namespace

void RegisterSamples(Scope& root) {
  AddWindow<SampleModalController, SampleArgs>(root, "game_ui/samples/SampleModal.qml");
  // AddView rather than AddWindow, because this window brings a component of its own, which
  // already names its controller and arguments.
  AddView<SampleLevelUpWindowComponent>(root, "game_ui/samples/SampleLevelUpModal.qml");
}

Task<> OpenSampleModal(IGameNavigator& navigator) { return Open(navigator, SampleArgs{}); }
Task<> OpenSampleLevelUpModal(IGameNavigator& navigator) { return Open(navigator, SampleLevelUpArgs{}); }
