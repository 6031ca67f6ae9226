#include "game_ui/header/header.h"

#include "api/connection/api_client.h"
#include "api/records/all.h"
#include "engine/controls.h"
#include "engine/templates.h"
#include "game_ui/header/header_controller.h"
#include "game_ui/kit/notices.h"

namespace {

struct HeaderComponent : ScreenComponent<HeaderController>, IHeaderComponent {
  using Exposes = Interfaces<IHeaderComponent>;
  Use<IGuideComponent> guide;
  Use<IApiClient> api;
  Use<IToastComponent> toast;

  Task<bool> ProcessOnCreate(std::shared_ptr<NoArgs>) override {
    GetController().IsMenuOpen.Changed().Subscribe(bindings, [this](bool open) {
      if (open) Guide(GuidePerformanceAt::HeaderOpenMenu).Forget();
    });
    GetController().User.Changed().Subscribe(bindings, [this](auto&) { guide->RefreshFreeArrows(Arrows()); });
    OnClick(Button(Owner().Find("GuideButton")), [this] { return PlayGuide(); });
    created.Complete();
    co_return true;
  }
  Task<bool> ProcessOnRestore(std::shared_ptr<NoArgs>) override { co_return true; }

  Task<> Apply(HeaderArgs next) override {
    co_await created;
    GetController().Refresh(std::move(next));
  }
  void MakeWayFor(const HeaderArgs& next) override { GetController().MakeWayFor(next); }
  const HeaderArgs& Args() const override { return const_cast<HeaderComponent*>(this)->GetController().Args(); }
  void ApplyTmpolaryMoney(std::int64_t count) override { GetController().ShowMoney(count); }
  void EnableBackspaceAction(bool on) override { Owner().Set("listensToBack", on); }
  void Guide() override { Guide(GuidePerformanceAt::HeaderGuide).Forget(); }

 private:
  /// The free arrows are back after it, also when there was nothing to say.
  Task<> Guide(std::string at) {
    co_await guide->PerformIfRequired(std::move(at), GuideUi());
    guide->RefreshFreeArrows(Arrows());
  }
  /// What the guides of the game's data may point to, and what they may call.
  GuideUiViewModel GuideUi() {
    GuideUiViewModel ui{
        .Screen = Owner(),
        .Holes = {{"guideMenuHole", "menuButton"},
                  {"guideGachaHole", "footerGacha"},
                  {"guideStyleHole", "footerStyle"},
                  {"guideQuestHole", "footerQuest"},
                  {"guideMiningHole", "miningButton"},
                  {"guideShopHole", "footerShop"},
                  {"guideHomeHole", Has(Args().EnableFlags, HeaderFlags::Footer) ? "footerHome" : "homeButton"},
                  {"guideSmartDeviceHole", "smartDeviceButton"},
                  {"guideVipHole", "vipRank"},
                  {"guideBackHole", "BackButton"}},
        .FreeArrows = Arrows(),
        .Owner = Hold()};
    ui.Callbacks["GUIDE_TriggerHeaderGuide"] = [this](const GuideDetailViewModel&) { Guide(); };
    ui.Callbacks["GUIDE_PostTutorialProgress"] = [this](const GuideDetailViewModel& guide) {
      return PostTutorialProgress(*api, guide.TutorialMaster);
    };
    ui.Validators["GUIDE_ValidateVip"] = [this](const GuideDetailViewModel&) {
      return Has(Args().EnableFlags, HeaderFlags::VipRank);
    };
    return ui;
  }
  /// The arrows of the header's buttons. A screen that doesn't want them has none, so that all are hidden.
  GuideFreeArrows Arrows() {
    using enum TutorialFreeNavigationTypes;
    GuideFreeArrows arrows;
    for (auto [type, item] : {std::pair{Mining, "guideMiningArrow"},
                              {Mission, "guideMissionArrow"},
                              {Present, "guidePresentArrow"},
                              {Quest, "guideQuestArrow"}}) {
      auto arrow = Owner().Find(item);
      arrow.SetActive(false);
      if (Args().EnableFreeArrow) arrows[type] = {arrow};
    }
    return arrows;
  }

  Task<> PlayGuide() {
    auto wanted = Args().Guide;
    if (!wanted) co_return;
    auto others = static_cast<GuideTypes>(~static_cast<int>(wanted->Types));
    if (!co_await guide->Perform(wanted->PerformAt, wanted->UiModel, {}, false, others)) {
      toast->ThrowWarning("現在再生できません");
    }
  }

  OneShot<> created;
};

}  // namespace

void RegisterHeader(Scope& root) {
  root.Scoped<HeaderController>();
  Templates::Part<HeaderComponent>("Header");
}
