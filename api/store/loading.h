#pragma once

#include <map>
#include <optional>
#include <string>
#include <utility>

#include "api/connection/result.h"
#include "api/store/memory_db.h"
#include "base/container.h"
#include "base/kept.h"
#include "base/same.h"
#include "base/task.h"

class IApiClient;
class IConnectionManager;
struct NewMasterDataInfo;

/// Thrown where a load has failed. The player has been told why.
struct LoadRefused : std::exception {
  explicit LoadRefused(ApiError error) : Error(std::move(error)) {}
  const char* what() const noexcept override { return "the server refused it"; }
  /// By maintenance, or since the player has left: the game goes on elsewhere.
  bool HasEnded() const { return Error.Reason == FailureReasons::Ended; }

  ApiError Error;
};

/// How the store is filled. Each load fails without changing anything.
class IMemoryDBOnEntry {
 public:
  virtual ~IMemoryDBOnEntry() = default;
  /// Once, before anything else: also loads the environment.
  virtual Task<> Initialize(IApiClient& api) = 0;
  /// The game's definitions. Later ones follow by themselves when the server announces them.
  virtual Task<> LoadMasterDataAsync() = 0;
  /// They are renewed by themselves until the player leaves the game.
  virtual Task<> LoadUserDataAsync() = 0;
};

class MemoryDB : public Kept, public IMemoryDB, public IMemoryDBOnEntry, public IDisposable {
 public:
  using Exposes = Interfaces<IMemoryDB, IMemoryDBOnEntry, IRecordStore>;

  explicit MemoryDB(IConnectionManager& connection) : connection(connection) {}
  Task<> Initialize(IApiClient& api) override;
  Task<> LoadMasterDataAsync() override;
  Task<> LoadUserDataAsync() override;
  void Dispose() override;
  void Update(std::vector<IDataObject> present, const std::vector<one<DeletedDataObject>>& deleted = {}) override;
  Task<> CaughtUp() override;

 private:
  using Present = std::vector<IDataObject>;
  using RowKey = std::pair<const records::Type*, i64>;
  enum class OnLoss { AskPlayer, StayQuiet };
  Task<Present> LoadMasterData(std::string path, OnLoss onLoss);
  Task<std::optional<Present>> LoadUserData(OnLoss onLoss);
  void KeepNewer(Present& loaded, int before) const;
  void Follow(const NewMasterDataInfo& announced);
  Task<> Reload(NewMasterDataInfo announced);
  void CatchUp();
  Task<> CatchUpWhenConnected();
  Task<> RenewUserData(OnLoss onLoss);
  void Adopt(std::string loaded);
  IApiClient& Api() const;

  IConnectionManager& connection;
  IApiClient* api{};
  CompositeDisposable subscriptions;
  Latest reload, renewal;
  std::string version, coming;  // of the definitions that are here, and of those that are being loaded
  bool userDataHasAdditionalMasterData = false;
  int updates = 0;                                   // that answers have brought
  std::map<RowKey, int> changes;                     // the last of them for each row that they changed or deleted
  int loads = 0, loadsUnderWay = 0, newestLoad = 0;  // of all the player's rows
  bool isInGame = false;
  CompositeDisposable leaving = SameGame::WhenOver([this] {
    isInGame = false;
    renewal.Stop();
  });
  bool isBehind = false;   // an answer was lost
  bool isPausing = false;  // since reading them anew has failed
};
