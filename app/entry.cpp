/*
 * Starts the game: it sets up platform, connection, clock, data store and asset sources one after
 * another, and offers another try when a step throws. The constructor of EntryPoint covers the
 * screen and gives the navigator its failure handlers; StartAsync then runs the whole EntryProcess
 * until it succeeds or the player gives up. Only success sets isCompleted and lets the error
 * handler show anything.
 */
#include "app/entry.h"

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/connection/connection_manager.h"
#include "api/store/loading.h"
#include "app/camera_manager.h"
#include "app/emergency_modal.h"
#include "app/error_handler.h"
#include "app/local_settings.h"
#include "assets/asset_bundles.h"
#include "assets/static_content.h"
#include "base/error.h"
#include "base/log.h"
#include "engine/asset_files.h"
#include "engine/engine.h"
#include "ui_framework/navigator.h"

namespace {

constexpr std::string_view RatingFolder = "N/";  // there is one edition, for everybody

/// A file of the bundles or, by a key that begins with "static:", of the static-content store. Empty when there is
/// none; other failures are thrown.
Task<std::string> LoadFile(IAddressablesAssetProvider& bundles, IDirectAssetProvider& files, std::string key) {
  if (key.starts_with(StaticPrefix)) {
    auto content = co_await files.AcquireTexture(key.substr(StaticPrefix.size()));
    if (!content) throw Error(Error::Kinds::Missing, content.error());
    co_return std::move(*content);
  }
  // Asked first, so that a key the bundles do not know ends as an empty text and not as the error
  // of a failed load.
  if (!bundles.Exists(key)) co_return "";
  auto bytes = co_await bundles.Load(std::move(key));
  if (!bytes) throw Error(Error::Kinds::Missing, bytes.error());
  co_return std::move(*bytes);
}

}  // namespace

// Any level but 1 gives half the scale, so an unexpected stored number draws coarsely instead of
// failing.
void ApplyQualityLevel(int level) { Engine::Main().SetRenderScale(level == 1 ? 1 : 0.5); }

// The ASTC answer counts for the browser alone. A platform without a case of its own gets the
// Windows folder.
std::string_view BundleFolderOf(RunningPlatform platform, bool takesAstc) {
  switch (platform) {
    case RunningPlatform::MacDesktopPlayer: return "StandaloneOSX";
    case RunningPlatform::Ios: return "iOS";
    case RunningPlatform::Android: return "Android";
    case RunningPlatform::Browser: return takesAstc ? "WebGL/ASTC" : "WebGL/DXT";
    default: return "StandaloneWindows64";
  }
}

EntryProcess::EntryProcess(IPlatformOnEntry& platform, IConnectionManager& connectionManager,
                           IAdjustedTimeOnEntry& adjustedTime, IMemoryDBOnEntry& memoryDB, IApiClient& apiClient,
                           IAddressablesAssetProvider& assetProvider, IDirectAssetProvider& directAssetProvider,
                           ILocalSettingsManager& localSettings, IApplicationConfiguration& configuration)
    : platform(platform),
      connectionManager(connectionManager),
      adjustedTime(adjustedTime),
      memoryDB(memoryDB),
      apiClient(apiClient),
      assetProvider(assetProvider),
      directAssetProvider(directAssetProvider),
      localSettings(localSettings),
      configuration(configuration) {}

Task<> EntryProcess::Run() {
  co_await platform.Initialize();
  // The token is passed as a function, so each call reads the platform's present one and a later
  // sign-in is noticed without a second Initialize.
  connectionManager.Initialize([this] { return platform.Token(); });
  adjustedTime.Initialize([this] { return !platform.Token().empty(); });
  co_await memoryDB.Initialize(apiClient);

  auto& environment = apiClient.Environment();
  // Copies, because the folders are appended in place and the environment must keep its plain
  // addresses for another run.
  std::string assetsUrl = environment->AssetsUrl, staticContentUrl = environment->StaticContentUrl;
  // No slash is put before "N/", so the address must end with its own. On iOS the result is the
  // address followed by "N/iOS".
  assetsUrl.append(RatingFolder).append(BundleFolderOf(ThisPlatform(), co_await platform.TakesAstc()));
  // Megabytes become bytes. The number is widened before the shift, since 4096 megabytes are
  // 4,294,967,296 bytes, more than 32 bits hold.
  assetProvider.SetCacheLimit(std::int64_t{configuration.AssetCacheMegabytes} << 20);
  co_await assetProvider.Initialize(assetsUrl);
  directAssetProvider.Initialize(staticContentUrl.append(RatingFolder));
  // The source keeps `this`, so this object must live for as long as files are read through it.
  AssetFiles::SetSource(
      [this](std::string key) { return LoadFile(assetProvider, directAssetProvider, std::move(key)); });

  ApplyQualityLevel(localSettings.Load()->System.QualityLevel);
  Log::SetFilter(environment->IsDebugMode ? configuration.MinimalLogLevel : LogLevel::Exception);
  platform.PrepareNotifications();
}

EntryPoint::EntryPoint(IEntryProcess& entryProcess, GameNavigator& navigator, ICameraManager& camera,
                       IApplicationConfiguration& configuration, ErrorHandler& errors, IEmergencyModal& emergency)
    : entryProcess(entryProcess), errors(errors), emergency(emergency) {
  camera.PressNekoNoOnaka();
  navigator.NavigationErrorHandler = [](const std::string& text) { Log::Info(text); };
  navigator.NavigationExceptionHandler = [](std::exception_ptr failure) {
    try {
      std::rethrow_exception(failure);
    } catch (const Cancelled&) {  // a window that went with its page
    } catch (const std::exception& e) {
      Log::Info(e.what());
    }
  };
  navigator.SceneFailureHandler = [&errors](const std::string&) {
    errors.ThrowError("画面を読み込めませんでした。\nもう一度お試しください。");
  };
  navigator.InstanceLifetime = configuration.InstanceLifetime;
  navigator.InstanceQuantityAllowance = configuration.InstanceQuantityAllowance;
}

Task<bool> EntryPoint::StartAsync() {
  while (!isCompleted) {
    try {
      co_await entryProcess.Run();
      isCompleted = true;
    } catch (...) {
      Log::Exception(std::current_exception(), "the game could not start");
    }
    // The question is asked down here because C++ does not allow co_await inside a catch block.
    if (isCompleted) break;
    ModalFrameArgs frame{.LocalizationTableTitleKey = "確認",
                         .OkButton = ModalFrameArgs::CustomButton{"リトライ"},
                         .CancelButton = ModalFrameArgs::CustomButton{"終了する"},
                         .DisableCancelClose = true};
    // A no leaves isCompleted false. It comes from the player or from a newer question that pushed
    // this one aside.
    if (!co_await emergency.Open(frame,
                                 "サーバーに接続できませんでした。\n通信環境を確認して、もう一度お試しください。")) {
      co_return false;
    }
  }
  // Comes after success, because it empties the queue: what failed attempts reported is dropped,
  // and errors from here on are shown.
  errors.BeginShowing();
  co_return true;
}
