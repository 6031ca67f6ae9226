/*
 * Provides the maintenance scene, with the lobby background, the header and an action that opens a
 * web page. RegisterMaintenance ties the view to the scene name that MoveToMaintenance asks for,
 * so it has to run before anyone moves there.
 */
#include "game_ui/maintenance/maintenance.h"

#include "app/application_configuration.h"
#include "app/background_manager.h"
#include "engine/templates.h"
#include "game_ui/header/header.h"
#include "game_ui/kit/web_page.h"
#include "ui_framework/navigator.h"
#include "ui_framework/views.h"

namespace {

class MaintenanceController : public Controller<> {
 public:
  void OpenTwitter() { OpenWebPage(toast, configuration.TwitterOfficialAccountUrl); }
  ACTIONS(OpenTwitter)

 private:
  IApplicationConfiguration& configuration = Given();
  IToastComponent& toast = Given();
};

struct MaintenanceComponent : ScreenComponent<MaintenanceController> {
  Use<IBackgroundManager> background;
  Use<IHeaderComponent> header;

  // Coming back to the screen needs the same steps as opening it, so both share one path.
  Task<bool> ProcessOnCreate(std::shared_ptr<NoArgs> args) override { return ProcessOnRestore(std::move(args)); }
  Task<bool> ProcessOnRestore(std::shared_ptr<NoArgs>) override {
    header->Apply().Forget();  // it would wait for the server
    // The screen reports itself ready only after this transition, but doesn't depend on the
    // header's result.
    co_await background->TransitionTo(BuiltInBackgroundTypes::Lobby);
    co_return true;
  }
};

}  // namespace

Task<> MoveToMaintenance(IGameNavigator& navigator) { return navigator.MoveToScene("Maintenance"); }

void RegisterMaintenance(Scope& root) {
  // The view's name here must match the one in the scene's list below.
  AddView<MaintenanceComponent>(root, "game_ui/maintenance/Maintenance.qml", {}, "GameUi/Maintenance");
  Templates::Scene("Maintenance", {"GameUi/Maintenance"});
}
