#pragma once

#include <string>

#include "app/application_configuration.h"
#include "base/container.h"
#include "base/kept.h"
#include "base/task.h"
#include "ui_framework/hosts.h"

class ErrorHandler;
class GameNavigator;
class IAddressablesAssetProvider;
class IAdjustedTimeOnEntry;
class IApiClient;
class ICameraManager;
class IConnectionManager;
class IDirectAssetProvider;
class IEmergencyModal;
class ILocalSettingsManager;
class IMemoryDBOnEntry;

/// What start-up needs of the edition.
class IPlatformOnEntry {
 public:
  virtual ~IPlatformOnEntry() = default;
  virtual Task<> Initialize() = 0;
  /// Empty until the player has signed in.
  virtual std::string Token() const = 0;
  /// Whether a browser takes pictures that are packed for phones.
  virtual Task<bool> TakesAstc() { co_return false; }
  /// Where the player can refuse them, the system has to know what the game wants to notify them of.
  virtual void PrepareNotifications() {}
};

/// Brings up, in this order, all that must be there before the first screen. It can be run again after a failure.
class IEntryProcess {
 public:
  virtual ~IEntryProcess() = default;
  virtual Task<> Run() = 0;
};

class EntryProcess : public Kept, public IEntryProcess {
 public:
  using Exposes = Interfaces<IEntryProcess>;

  EntryProcess(IPlatformOnEntry& platform, IConnectionManager& connectionManager, IAdjustedTimeOnEntry& adjustedTime,
               IMemoryDBOnEntry& memoryDB, IApiClient& apiClient, IAddressablesAssetProvider& assetProvider,
               IDirectAssetProvider& directAssetProvider, ILocalSettingsManager& localSettings,
               IApplicationConfiguration& configuration);
  Task<> Run() override;

 private:
  IPlatformOnEntry& platform;
  IConnectionManager& connectionManager;
  IAdjustedTimeOnEntry& adjustedTime;
  IMemoryDBOnEntry& memoryDB;
  IApiClient& apiClient;
  IAddressablesAssetProvider& assetProvider;
  IDirectAssetProvider& directAssetProvider;
  ILocalSettingsManager& localSettings;
  IApplicationConfiguration& configuration;
};

/// The first object that the container makes. Screens wait until its start has succeeded.
class EntryPoint : public Kept, public IUCSEntryPoint {
 public:
  using Exposes = Interfaces<IUCSEntryPoint>;

  EntryPoint(IEntryProcess& entryProcess, GameNavigator& navigator, ICameraManager& camera,
             IApplicationConfiguration& configuration, ErrorHandler& errors, IEmergencyModal& emergency);
  bool IsEntryInitializationCompleted() const override { return isCompleted; }
  /// Ends when the game has started, or when the player gave up on a server that cannot be reached. The loading fade
  /// stays for the first scene to come up behind it.
  Task<bool> StartAsync();

 private:
  IEntryProcess& entryProcess;
  ErrorHandler& errors;
  IEmergencyModal& emergency;
  bool isCompleted = false;
};

/// How finely everything is drawn: 1 is the best, 0 is for slower machines.
void ApplyQualityLevel(int level);

/// The folder below the assets address that holds this platform's bundles.
std::string_view BundleFolderOf(RunningPlatform platform, bool takesAstc);
