#pragma once

#include "api/connection/result.h"
#include "api/store/lost_answers.h"
#include "base/container.h"
#include "base/kept.h"
#include "game_ui/services/battles.h"

class IAdjustedTime;
class IApiClient;
class IBattleDebugService;
class ICameraManager;
class IErrorHandler;
class IGameNavigator;
class IGameNotificationsMessageBroker;
class IMemoryDB;
class ITutorialService;

class Battles : public Kept, public IBattles {
 public:
  using Exposes = Interfaces<IBattles>;
  Task<bool> MoveToBattle(BattleStart start) override;
  Task<bool> MoveToBattle(std::shared_ptr<BattleArguments> fought) override;

 private:
  Task<Result<one<RealBattleResult>>> Fight(BattleStart start);
  BattleTutorialTypes TutorialOf(const QuestMaster& quest) const;
  Task<> Enter(std::shared_ptr<BattleArguments> battle);

  IGameNavigator& navigator = Given();
  ICameraManager& cameras = Given();
  IAdjustedTime& time = Given();
  IApiClient& api = Given();
  IMemoryDB& db = Given();
  LostAnswers lost;
  IErrorHandler& errors = Given();
  IGameNotificationsMessageBroker& notifications = Given();
  ITutorialService& tutorials = Given();
  IBattleDebugService& debug = Given();
};
