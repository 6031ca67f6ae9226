#include "game_ui/gacha/gacha.h"

#include "api/records/gacha.h"
#include "api/store/memory_db.h"
#include "assets/figures/figure_view.h"
#include "game_ui/gacha/gacha_controller.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/tutorial_guide/guide.h"

namespace {

struct GachaComponent : PageComponent<GachaController, GachaArgs> {
  Use<IGuideComponent> guide;

 private:
  Task<bool> ProcessOnCreate(std::shared_ptr<GachaArgs> args) override {
    GetController().Calling.Speaks.Subscribe(bindings, [this](const Property<float>* loudness) { Speak(loudness); });
    co_return co_await PageComponent::ProcessOnCreate(std::move(args));
  }
  Task<> ProcessOnComplete() override {
    GetController().Arrive();
    guide->PerformIfRequired(GuidePerformanceAt::Gacha, {.Screen = Owner(), .Owner = Hold()}).Forget();
    co_return;
  }
  Task<> ProcessOnSuspend() override {
    GetController().Leave();
    co_return;
  }

  /// The mouth of whoever calls moves with her voice.
  void Speak(const Property<float>* loudness) {
    auto caller = Owner().Find("caller");
    auto* mouth = caller ? caller.GetBelow<LipSyncAnimator>() : nullptr;
    if (mouth) mouth->Apply(loudness);
  }
};

struct GachaDetailModel {
  std::string Details, Cautions;
  FIELDS(Details, Cautions)
};

class GachaDetailWindowController : public ModalController<> {
  IMemoryDB& db = Given();

 public:
  void Show(const GachaDetailWindowArgs& args) {
    auto gacha = db.GachasMaster[args.GachaMasterId];
    Frame = ClosingFrame("ガチャ説明");
    Model =
        GachaDetailModel{.Details = "<sprite name=sentence_blue> ガチャ名称\n" + std::string(gacha->Name) +
                                    "\n\n<sprite name=sentence_pink> ガチャ説明\n" + std::string(gacha->Description),
                         .Cautions = TextDefinition::GachaCautions()};
  }
  Property<GachaDetailModel> Model;
  FIELDS_OF(ModalController, Model)
};

}  // namespace

void RegisterGacha(Scope& root) {
  AddView<GachaComponent>(root, "game_ui/gacha/Gacha.qml");
  AddWindow<GachaDetailWindowController, GachaDetailWindowArgs>(root, "game_ui/gacha/GachaDetailWindow.qml", {1});
  RegisterGachaRates(root);
  RegisterWishlist(root);
}
