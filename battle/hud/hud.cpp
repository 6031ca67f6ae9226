/*
 * Connects the HUD template to the overseers of a battle. `RegisterHud` makes the overseers and
 * the view known, and `MakeHud` then builds the view and injects the battle's scope into it. Once
 * started, the view plays the HUD's sounds, shows or removes the backdrop of the result, and finds
 * the elements that the tutorial points at.
 */
#include "battle/hud/hud.h"

#include "app/audio_manager.h"
#include "battle/hud/hud_overseer.h"
#include "battle/report/report.h"
#include "battle/tutorial/tutorial_overseer.h"
#include "ui_framework/views.h"

namespace {

/// The items at which explanations point, in the order of `TutorialHighlightTypes`.
constexpr const char* Highlighted[] = {"",
                                       "status0",
                                       "extraGauge0",
                                       "tips",
                                       "queue",
                                       "ap0",
                                       "pp0",
                                       "pp1",
                                       "speedButton",
                                       "cameraChangeButton",
                                       "cockpitViewChangeButton"};

struct HudView : Component {
  Use<HudOverseer> hud;
  Use<TutorialOverseer> tutorial;
  Use<IAudioManager> audio;

  void OnStart() override {
    BindController(Owner(), *hud, bindings);
    hud->OnSound.Subscribe(bindings, [this](const std::string& sound) { return audio->PlaySe(sound); });
    // An uncovered result counts as an empty banner, which takes the backdrop away.
    hud->Result.View.Subscribe(bindings, [this](auto& result) { ShowBackdrop(result.IsCovered ? result.Banner : ""); });
    tutorial->FindHighlighted = [view = Owner()](TutorialHighlightTypes type) {
      // The enum value is the index into `Highlighted`, so a new type needs its entry at the same
      // position. An empty name gives an empty element instead of a search.
      std::string_view name = Highlighted[static_cast<int>(type)];
      return name.empty() ? Element() : view.Find(name);
    };
  }

 private:
  /// The sky of the result hides the world, and the student who led the battle stands before it.
  void ShowBackdrop(const std::string& banner) {
    // The result can be published again with the same banner. Without this check the backdrop
    // would be torn down and rebuilt each time.
    if (banner == shown) return;
    shown = banner;
    backdrop.Destroy();
    if (banner.empty()) return;
    Value::Object published{{"Banner", banner}};
    backdrop = Templates::MakeFile("battle/report/ResultBackdrop.qml", hud->Backdrop, true, published);
  }

  CompositeDisposable bindings;
  std::string shown;
  Element backdrop;
};

}  // namespace

// `RegisterHud` has to run first, as the template is looked up by its key. The view takes its
// overseers from `scope`, and its `OnStart` relies on them.
void MakeHud(const Element& glass, Scope& scope) {
  Templates::Make("Battle/Hud", glass, true).Get<HudView>()->Inject(scope);
}

void RegisterHud(Scope& root) {
  RegisterReport(root);
  root.Scoped<TutorialOverseer>();
  root.Scoped<HudOverseer>();
  Templates::View<HudView>("Battle/Hud", "battle/hud/Hud.qml");
  Views::Add({.Key = "Battle/Hud", .File = "battle/hud/Hud.qml", .Offers = &Offer::Of<HudOverseer>});
}
