/*
 * Fetches a battle's files early and takes the player into it. LoadAhead starts the downloads in
 * the background, and both MoveToBattle overloads cover the screen before Enter changes the scene.
 * The one that takes a BattleStart calls LoadAhead itself and asks the server through Fight in
 * between, so an earlier LoadAhead only gains time.
 */
#pragma once

#include <string>
#include <vector>

#include "api/connection/result.h"
#include "api/store/lost_answers.h"
#include "assets/asset_bundles.h"
#include "base/container.h"
#include "base/kept.h"
#include "game_ui/services/battles.h"

class IAdjustedTime;
class IApiClient;
class IBattleDebugService;
class IBgmService;
class ICameraManager;
class IErrorHandler;
class IGameNavigator;
class IGameNotificationsMessageBroker;
class IRewardService;
class IMemoryDB;
class ITutorialService;

class Battles : public Kept, public IBattles, public IDisposable {
 public:
  using Exposes = Interfaces<IBattles>;
  void Dispose() override { loading.Stop(); }
  void LoadAhead(const QuestMaster& quest, i64 partyId) override;
  Task<bool> MoveToBattle(BattleStart start) override;
  Task<bool> MoveToBattle(std::shared_ptr<BattleArguments> fought) override;

 private:
  std::vector<std::string> ModelsOf(const QuestMaster& quest, i64 partyId) const;
  std::vector<std::string> FilesOf(const QuestMaster& quest, i64 partyId) const;
  std::vector<std::string> MissingFields() const;
  Task<> Load(std::vector<std::string> files, bool isAtTheUsualPlace);
  Task<> FetchWithPictures(std::string key);
  Task<> Fetch(std::vector<std::string> files, StopToken stop = {});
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
  IRewardService& rewards = Given();
  ITutorialService& tutorials = Given();
  IBattleDebugService& debug = Given();
  IAddressablesAssetProvider& assets = Given();
  IBgmService& music = Given();

  // LoadAhead compares a new list with this one: while the same files are still loading, it
  // returns and leaves that run alone.
  std::vector<std::string> coming;  // for the battle to which the player is on the way
  Latest loading;
  // Made anew by LoadAhead for each run it starts. A stop ends only the fetch of missing fields,
  // as Load passes the token to nothing else.
  StopSource guessing;  // where it is fought
};
