#include "api/store/loading.h"

#include <algorithm>

#include "api/connection/api_client.h"
#include "api/connection/connection_manager.h"
#include "api/endpoints/account.h"
#include "base/at_end.h"
#include "base/counted.h"
#include "base/error.h"
#include "base/log.h"
#include "base/loop.h"

using records::Union;

namespace {

std::pair<const records::Type*, i64> KeyOf(const IDataObject& row) { return {&row.RecordType(), store::IdOf(row)}; }

}  // namespace

Task<> MemoryDB::Initialize(IApiClient& client) {
  api = &client;
  connection.OnNewMasterDataAvailable.Subscribe(subscriptions, [this](auto& announced) { Follow(announced); });
  connection.OnAnswerMissed.Subscribe(subscriptions, [this] { CatchUp(); });
  connection.OnServerException.Subscribe(subscriptions, [this](auto&) { CatchUp(); });
  co_await client.LoadEnvironment();
}

IApiClient& MemoryDB::Api() const {
  if (!api) throw Error(Error::Kinds::InvalidOperation, "ApiClient must be set");
  return *api;
}

Task<> MemoryDB::LoadMasterDataAsync() {
  auto manifest = co_await Api()(GetApiDataMaster);
  if (!manifest) throw LoadRefused(manifest.Error());
  if (!manifest.Data) throw Error(Error::Kinds::Format, "the server names no definitions");
  reload.Stop();
  auto rows = co_await LoadMasterData(manifest->Uri + manifest->SasToken, OnLoss::AskPlayer);
  Replace({Union::master}, std::move(rows));
  Adopt(manifest->Version);
}

Task<> MemoryDB::LoadUserDataAsync() {
  renewal.Stop();
  isBehind = false;
  return RenewUserData(OnLoss::AskPlayer);
}

/// Reads all of the player's rows anew after an answer was lost, since it may have told of changes.
void MemoryDB::CatchUp() {
  isBehind = true;
  if (!isInGame) return;
  if (!renewal.IsRunning() || isPausing) renewal.Run([this] { return CatchUpWhenConnected(); }).Forget();
}

Task<> MemoryDB::CatchUpWhenConnected() {
  constexpr double SecondsUntilNextTry = 5;
  while (std::exchange(isBehind, false)) {
    isPausing = false;
    co_await Until([this] { return connection.OnConnectionStateChanged.Value() == ConnectionState::Connected; });
    try {
      co_await RenewUserData(OnLoss::StayQuiet);
      continue;
    } catch (const LoadRefused&) {  // where its answer was lost as well, `isBehind` is set again
    }
    isPausing = true;
    co_await Delay(SecondsUntilNextTry, TimeKind::Unscaled);
  }
}

Task<> MemoryDB::CaughtUp() {
  co_await Until([this] {
    bool isRenewing = renewal.IsRunning() && !isPausing;
    return (loadsUnderWay == 0 && !isRenewing) ||
           connection.OnConnectionStateChanged.Value() == ConnectionState::NotConnected;
  });
}

Task<> MemoryDB::RenewUserData(OnLoss onLoss) {
  auto rows = co_await LoadUserData(onLoss);
  isInGame = true;
  if (rows) Replace({Union::user}, std::move(*rows));
  if (isBehind && !renewal.IsRunning()) CatchUp();
}

void MemoryDB::Update(std::vector<IDataObject> present, const std::vector<one<DeletedDataObject>>& deleted) {
  ++updates;
  for (auto& row : present) {
    if (row) changes[KeyOf(row)] = updates;
  }
  for (auto& row : deleted) {
    if (auto* type = records::FindType(row->TypeName)) changes[{type, row->Id}] = updates;
  }
  IMemoryDB::Update(std::move(present), deleted);
}

Task<MemoryDB::Present> MemoryDB::LoadMasterData(std::string path, OnLoss onLoss) {
  auto package = co_await connection.DownloadAsync<one<MasterDataPackage>>(Api().Environment()->MasterDataUrl + path,
                                                                           onLoss == OnLoss::StayQuiet);
  if (!package || !*package || (*package)->MasterData.empty()) {
    throw Error(Error::Kinds::Format,
                "the game's definitions did not load: " + (package ? "there are none" : package.error()));
  }
  co_return std::move(package->Edit().MasterData);
}

/// Several can run at once. The rows of the one that was begun last are the newest, also when it ends first: those that
/// end after it have none.
Task<std::optional<MemoryDB::Present>> MemoryDB::LoadUserData(OnLoss onLoss) {
  Counted underWay(loadsUnderWay);
  SameGame isTheirs;
  auto updated = updates, load = ++loads;
  auto rows = co_await (onLoss == OnLoss::AskPlayer ? Api()(GetApiDataUser) : Api().Meanwhile(GetApiDataUser));
  if (!rows) throw LoadRefused(rows.Error());
  if (!isTheirs) throw Cancelled{};  // whoever waits for them belongs to the game that the player has left
  if (load < newestLoad) co_return std::nullopt;
  newestLoad = load;
  KeepNewer(rows.Data, updated);
  userDataHasAdditionalMasterData =
      std::ranges::any_of(*rows, [](auto& row) { return row && row.RecordType().member == Union::master; });
  co_return std::move(rows.Data);
}

/// All rows at once take long to come. What other answers have changed or deleted meanwhile is newer, and stays so.
void MemoryDB::KeepNewer(Present& loaded, int before) const {
  auto newer = changes;
  std::erase_if(newer, [=](auto& change) { return change.second <= before; });
  auto held = [this](const RowKey& key) {
    auto* row = FindRow(*key.first, key.second);
    return row ? IDataObject(*row) : IDataObject();
  };
  for (auto& row : loaded) {
    if (!row) continue;
    if (auto change = newer.extract(KeyOf(row))) row = held(change.key());
  }
  for (auto& [key, update] : newer) loaded.push_back(held(key));
}

/// Until the first definitions are here there is nothing to renew. Later the server repeats itself in every answer,
/// until it is told that the client has them. So what is lost is asked for again without a word to the player.
void MemoryDB::Follow(const NewMasterDataInfo& announced) {
  if (version.empty() || announced.Version == version || announced.Version == coming) return;
  reload.Run([&] { return Reload(announced); }).Forget();
}

Task<> MemoryDB::Reload(NewMasterDataInfo announced) {
  coming = announced.Version;
  AtEnd arrive([this] { coming.clear(); });

  auto rows = co_await LoadMasterData(announced.Source + announced.SasToken, OnLoss::StayQuiet);
  // Definitions that came with the player's own rows would be lost.
  std::optional<Present> userRows;
  while (userDataHasAdditionalMasterData && !userRows) userRows = co_await LoadUserData(OnLoss::StayQuiet);
  std::vector renewed{Union::master};
  if (userRows && !userRows->empty()) {
    renewed.push_back(Union::user);
    std::ranges::move(*userRows, std::back_inserter(rows));
  }
  Replace(renewed, std::move(rows));
  Adopt(announced.Version);
  OnNewMasterDataLoaded();
  Log::Info("New Master Data Loaded");
}

/// From now on the server is told that the client has these definitions.
void MemoryDB::Adopt(std::string loaded) {
  version = std::move(loaded);
  connection.SetMasterDataVersion(version);
}

void MemoryDB::Dispose() {
  subscriptions.Dispose();
  reload.Stop();
  renewal.Stop();
}
