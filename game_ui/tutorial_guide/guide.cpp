#include "game_ui/tutorial_guide/guide.h"

#include "api/connection/api_client.h"
#include "api/store/memory_db.h"
#include "app/audio_manager.h"
#include "engine/templates.h"
#include "game_ui/services/unlock_function_service.h"
#include "game_ui/tutorial_guide/guide_controller.h"
#include "ui_framework/bind.h"

namespace {

/// Each overlay has a controller of its own.
class GuideComponent : public Component, public IGuideComponent {
 public:
  using Exposes = Interfaces<IGuideComponent>;
  Use<GuideController> controller;

  void OnStart() override {
    controller->Overlay = Owner();
    BindController(Owner(), *controller, bindings);
  }

  Task<bool> PerformIfRequired(std::string performAt, GuideUiViewModel ui, GuideUiViewModel::Validator validator,
                               bool waitPerformance) override {
    return controller->Perform({.PerformAt = std::move(performAt),
                                .UiModel = std::move(ui),
                                .Validator = std::move(validator),
                                .WaitPerformance = waitPerformance});
  }
  Task<bool> Perform(std::string performAt, GuideUiViewModel ui, GuideUiViewModel::Validator validator,
                     bool waitPerformance, GuideTypes disableTypes) override {
    return controller->Perform({.PerformAt = std::move(performAt),
                                .UiModel = std::move(ui),
                                .Validator = std::move(validator),
                                .WaitPerformance = waitPerformance,
                                .CanPlayDespitePerformed = true,
                                .DisableTypes = disableTypes});
  }
  Task<GuidedTo> Lead(std::string performAt, GuideUiViewModel ui, GuideUiViewModel::Validator validator) override {
    return controller->Lead(
        {.PerformAt = std::move(performAt), .UiModel = std::move(ui), .Validator = std::move(validator)});
  }
  void Apply(std::vector<GuideViewModel> steps) override { controller->Apply(std::move(steps)); }
  void Next() override { controller->Next(); }
  void RefreshFreeArrows(const GuideFreeArrows& arrows) override { controller->RefreshFreeArrows(arrows); }
  void TakeOverTo(IGuideComponent& window) override {
    if (auto guide = controller->HandOver()) window.GoOnWith(std::move(guide));
  }
  void GiveBackTo(IGuideComponent& page) override { controller->GiveBackTo(page); }
  void GoOnWith(std::shared_ptr<RunningGuide> guide) override { controller->GoOnWith(std::move(guide)); }
  void GoOnWith(std::shared_ptr<GuideSpeech> rest) override { controller->GoOnWith(std::move(rest)); }
  void Clear() override { controller->Clear(); }
  GuideDebugInfo GetDebugInfo() const override { return controller->GetDebugInfo(); }

 private:
  CompositeDisposable bindings;
};

}  // namespace

void RegisterTutorialGuide(Scope& root) {
  root.Single<ReportedGuides>();
  root.Scoped<DueGuides>();
  root.Scoped<GuideController>();
  Templates::View<GuideComponent>("GameUi/Guide", "game_ui/tutorial_guide/Guide.qml");
}

IGuideComponent& MakeGuide(const Element& parent, Scope& scope) {
  auto& guide = *Templates::Make("GameUi/Guide", parent, true).Get<GuideComponent>();
  guide.Inject(scope);
  return guide;
}
