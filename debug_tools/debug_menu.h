#pragma once

#include <functional>
#include <string>
#include <vector>

#include "api/connection/adjusted_time.h"
#include "app/application_configuration.h"
#include "app/background_manager.h"
#include "app/local_settings.h"
#include "debug_tools/debug_tools.h"
#include "game_ui/kit/notices.h"
#include "game_ui/services/maze_state_service.h"
#include "game_ui/services/notifications_broker.h"
#include "game_ui/services/tutorial_service.h"
#include "platform/platform.h"
#include "ui_framework/views.h"

enum class DebugMenuCategoryTypes { None, Give, Date, Asset, Scenario, Background, Advanced };

/// What the device keeps for the menu, apart from the game's own settings.
struct DebugLocalSettings {
  bool DisableAutoOpenManual = false;
  FIELDS(DisableAutoOpenManual)

  static DebugLocalSettings Load();
  void Save() const;
};

struct TapArea {
  double X{}, Y{}, Radius{};
  FIELDS(X, Y, Radius)
};

class DebugMenuController : public Controller<> {
 public:
  // What its commands work with.
  IAddressablesAssetProvider& assets = Given();
  IAdjustedTime& time = Given();
  IApiClient& api = Given();
  IApplicationConfiguration& configuration = Given();
  IBackgroundManager& background = Given();
  IGameNavigator& navigator = Given();
  IGameNotificationsMessageBroker& notifications = Given();
  ILocalSettingsManager& settings = Given();
  IMazeStateService& maze = Given();
  IMemoryDB& db = Given();
  IPlatform& platform = Given();
  IToastComponent& toast = Given();
  ITouchBlockComponent& touchBlock = Given();
  ITutorialService& tutorials = Given();

  void Show();
  Task<> OpenPanel();
  void ClosePanel() { IsOpen = false; }
  void Pick(int tab);
  Task<> Run(std::size_t command);
  Task<> OpenManual();
  void CopyToken();
  void OpenSwagger();

  /// Above everything else, also above the panel.
  template <class TArgs>
  Task<WindowResult<TArgs>> Ask(TArgs args) {
    return Open(navigator, std::move(args), IGameNavigator::ForceSystemLayer);
  }
  /// The same with the panel out of the way meanwhile.
  template <class TArgs>
  Task<> View(TArgs args) {
    ClosePanel();
    co_await Ask(std::move(args));
    co_await OpenPanel();
  }

  Property<bool> IsEnabled{true};
  Property<bool> IsOpen;
  Property<std::vector<std::string>> Tabs, Buttons;
  Property<int> Category;
  Property<std::vector<std::string>> UserInfo;
  Property<bool> ShowsFps{true}, ShowsMemory, ShowsTapAreas;
  Property<std::string> MemoryText;
  Property<std::vector<TapArea>> TapAreas;
  Property<bool> IsReset;  // the account is new: the game must begin anew
  FIELDS(IsEnabled, IsOpen, Tabs, Buttons, Category, UserInfo, ShowsFps, ShowsMemory, ShowsTapAreas, MemoryText,
         TapAreas, IsReset)
  ACTIONS(OpenPanel, Run, OpenManual, CopyToken, OpenSwagger)
  CHANGES(ClosePanel, Pick)

 private:
  void RefreshUserInfo();
  std::string SwaggerUrl() const;
  void LogTutorials();
  Task<> WatchMemory();

  std::vector<TutorialStageTypes> clearedStages;
  Latest memory;
};

/// One button of the menu, and what the manual says about it, if anything.
struct DebugCommand {
  DebugMenuCategoryTypes Tab{};
  std::string Label, Manual;
  std::function<Task<>(DebugMenuController&)> Run;
};
const std::vector<DebugCommand>& DebugCommands();
