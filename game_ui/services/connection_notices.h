/*
 * Turns signals of the connection into windows for the player. The constructor subscribes to them
 * and starts the loop that asks about retries. Notices run as tasks, and lost requests wait in a
 * queue for that loop. Dispose ends the subscriptions before the tasks, so that no signal starts
 * another.
 */
#pragma once

#include "api/connection/connection_manager.h"
#include "base/kept.h"

class IAddressablesAssetProvider;
class IEmergencyModal;
class IGameNavigator;
class IPlatform;
class IUiLayoutManager;
struct ModalFrameArgs;

/// What the connection tells the player: maintenance, newer versions, and requests that were lost on their way.
class ConnectionNotices : public Kept, public IDisposable {
 public:
  ConnectionNotices(IConnectionManager& connection, IGameNavigator& navigator, IEmergencyModal& emergencyModal,
                    IPlatform& platform, IAddressablesAssetProvider& assets, IUiLayoutManager& layout);
  void Dispose() override;

 private:
  Task<> Announce(std::string body, ModalFrameArgs frame);
  Task<> ShowMaintenance(MaintenanceViewModel maintenance);
  Task<> ShowNewVersion();
  Task<> ShowNewAssets();
  Task<bool> HasReloaded();
  Task<> AskToRetry();

  IGameNavigator& navigator;
  IEmergencyModal& emergencyModal;
  IPlatform& platform;
  IAddressablesAssetProvider& assets;
  // Declared before the tasks that read it, because members are destroyed in reverse order.
  TaskQueue<RetryViewModel> retries;
  TaskOwner tasks;
  CompositeDisposable subscriptions;
};
