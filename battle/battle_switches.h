#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/container.h"
#include "base/signal.h"

class BattleDataStorageModel;
class CameraOverseer;
class CombatTextOverseer;
class HudOverseer;
class IApiClient;
class IBattleDebugService;
class IBattles;
class TutorialOverseer;
class VisualEffectsOverseer;
struct BattleArguments;

/// What developers can do to a running battle. On servers for development F2 opens a panel with all of it, and S skips.
class BattleSwitches {
 public:
  struct Row {
    std::string Name;
    bool IsOn = false;
    FIELDS(Name, IsOn)
  };
  struct Model {
    bool IsOpen = false;
    std::vector<Row> Rows;
    FIELDS(IsOpen, Rows)
  };
  Property<Model> View;

  void Toggle();
  void Press(std::size_t place);
  void Skip();
  ACTIONS(Toggle, Press, Skip)

  /// One tap plays one event, if that is switched on.
  void Click();
  bool PausesEffects() const { return pauseVfxUpdate; }

  /// The battle of the chosen preset, for a scene that was opened without one. It is a text that the battle service has
  /// copied, kept as "Battle/BattlePresets/Default.json" in the game's data folder.
  std::shared_ptr<BattleArguments> ReadPreset();

 private:
  struct Switch;
  static const std::vector<Switch>& All();
  void Refresh(bool isOpen);

  BattleDataStorageModel& model = Given();
  CameraOverseer& camera = Given();
  CombatTextOverseer& texts = Given();
  HudOverseer& hud = Given();
  IApiClient& api = Given();
  IBattleDebugService& debug = Given();
  IBattles& battles = Given();
  TutorialOverseer& tutorial = Given();
  VisualEffectsOverseer& effects = Given();

  bool processEventOnClick = false, pauseVfxUpdate = false;
};
