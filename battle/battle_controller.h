#pragma once

#include "battle/battle_switches.h"
#include "battle/core/battle_data_storage_model.h"
#include "battle/directors/event_processor.h"
#include "battle/hud/hud_overseer.h"
#include "battle/report/statistics.h"
#include "game_ui/services/notifications_broker.h"
#include "ui_framework/controller.h"

class IAdjustedTime;
class IApiClient;
class IBattleDebugService;
class IErrorHandler;
class IGameNavigator;
class IIconDetailNavigator;
class ILocalSettingsManager;
class IMemoryDB;
class ISchoolTacticalExerciseService;
class IToastComponent;
class IUnlockFunctionService;
class TutorialOverseer;

/// Prepares a battle's replay, starts it, and leads on from its result.
class BattleController : public Controller<> {
 public:
  BattleController();

  /// Tells the model all that this battle is about.
  void UpdateDataModel(std::shared_ptr<BattleArguments> arguments);
  /// A battle for developers, who open the scene without one: that of a preset, or the server's rehearsal.
  Task<> TakeRehearsal(BattleArguments& battle);
  void Playback();

  /// Ends as victories and defeats do: before or at the screen where it was started.
  Task<> MoveBack();
  Task<> OpenBattleReport();
  /// A tap beside all buttons.
  void RiseUserClickedEvent();
  ACTIONS(RiseUserClickedEvent)

  BattleSwitches Switches;
  FIELDS(Switches)

 private:
  Task<one<RealBattleResult>> PostBattleStart();
  void ExplainLock(UnlockFunctionTypes function);
  LocalBattleSettings TryLoadLocalSettings() const;
  void TrySaveLocalSettings() const;
  std::vector<IBattleEngineEvent> EventsToReplay();

  IGameNavigator& navigator = Given();
  IToastComponent& toast = Given();
  IApiClient& api = Given();
  IErrorHandler& errors = Given();
  IMemoryDB& db = Given();
  IIconDetailNavigator& details = Given();
  IGameNotificationsMessageBroker& notifications = Given();
  IBattleDebugService& debug = Given();
  IUnlockFunctionService& functions = Given();
  ISchoolTacticalExerciseService& exercises = Given();
  ILocalSettingsManager& settings = Given();
  IAdjustedTime& time = Given();
  BattleDataStorageModel& model = Given();
  EventProcessor& processor = Given();
  HudOverseer& hud = Given();
  TutorialOverseer& tutorial = Given();
  DefeatTips& tips = Given();

  std::shared_ptr<BattleArguments> arguments;
  std::optional<IGameNotificationsMessageBroker::Paused> quiet;  // until its result has been shown
  BattleReport report;
};
