#include "game_ui/maintenance/maintenance.h"

#include "app/application_configuration.h"
#include "app/background_manager.h"
#include "engine/device.h"
#include "engine/templates.h"
#include "game_ui/header/header.h"
#include "ui_framework/navigator.h"

namespace {

class MaintenanceController : public Controller<> {
 public:
  explicit MaintenanceController(IApplicationConfiguration& configuration) : configuration(configuration) {}
  void OpenTwitter() { Device::OpenPage(configuration.TwitterOfficialAccountUrl); }
  ACTIONS(OpenTwitter)

 private:
  IApplicationConfiguration& configuration;
};

struct MaintenanceComponent : ScreenComponent<MaintenanceController> {
  Use<IBackgroundManager> background;
  Use<IHeaderComponent> header;

  Task<bool> ProcessOnCreate(std::shared_ptr<ViewArgs> args) override { return ProcessOnRestore(std::move(args)); }
  Task<bool> ProcessOnRestore(std::shared_ptr<ViewArgs>) override {
    header->Apply().Forget();  // it would wait for the server
    co_await background->TransitionTo(BuiltInBackgroundTypes::Lobby);
    co_return true;
  }
};

}  // namespace

Task<> MoveToMaintenance(IGameNavigator& navigator) { return navigator.MoveToScene("Maintenance"); }

void RegisterMaintenance(Scope& root) {
  root.Scoped<MaintenanceController>();
  Templates::View<MaintenanceComponent>("GameUi/Maintenance", "game_ui/maintenance/Maintenance.qml");
  Templates::Scene("Maintenance", {"GameUi/Maintenance"});
}
