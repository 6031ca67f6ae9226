#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "api/connection/client_build.h"
#include "base/container.h"
#include "base/fields.h"
#include "base/log.h"

enum class GameEnvironment {
  Unknown = 0,
  Local = 1,
  Development = 2,
  Development01 = 3,
  Review = 4,
  Staging = 5,
  Production = 6,
  Development02 = 7,
  PreRegistration = 8,
  Development03 = 9,
};
enum class GameRatings { Normal = 0, Rated = 1 };

/// Where the client runs. Linux counts as a desktop player.
enum class RunningPlatform { DesktopPlayer, MacDesktopPlayer, WindowsEditor, MacEditor, Ios, Android, Browser };
std::string_view name_of(RunningPlatform platform);
RunningPlatform ThisPlatform();
GameDevices DeviceOf(RunningPlatform platform);

/// The settings of a build: a file that is read at start. Keys, secrets and tokens stand there and never in the code.
class IApplicationConfiguration : public IClientBuild {
 public:
  std::string DisplayVersion = "0.0.0";
  GameEnvironment Environment{};
  GameRatings GameRating{};
  std::string GameZone;  // of the servers' days, as "Asia/Tokyo"; the device's own where there is none
  int InstanceLifetime = 0;
  int InstanceQuantityAllowance = 0;
  int AssetCacheMegabytes = 2048;  // of pictures, sounds and figures that stay on the disk
  bool IsSandbox = false;
  bool IsDevelopmentBuild = false;
  bool UseDebugMenu = false;
  LogLevel MinimalLogLevel = LogLevel::Log;
  /// The game's own page on a social network.
  std::string TwitterOfficialAccountUrl;
  /// The room of a chat service that takes files, and its token: where testers send errors to.
  std::string ExceptionReportUrl, ExceptionReportToken;

  std::string VantorNormalApplicationId, GooglePlayApplicationId;
  std::string VantorWebGLIAPToken, VantorAndroidIAPToken, VantorClientIAPToken;
  int VantorAndroidApplicationId = 0;
  std::string VantorAndroidConsumerKey, VantorAndroidConsumerSecret;
  std::string AppsFlyerAndroidApiKey, AppsFlyerIOSDevKey, AppsFlyerIOSAppId, AzureApplicationInsightsInstrumentationKey;

  FIELDS(DisplayVersion, VersionCode, GamePlatform, Environment, GameRating, ServerEnvironmentUrl, GameZone,
         InstanceLifetime, InstanceQuantityAllowance, AssetCacheMegabytes, IsSandbox, IsDevelopmentBuild, UseDebugMenu,
         MinimalLogLevel, TwitterOfficialAccountUrl, ExceptionReportUrl, ExceptionReportToken,
         VantorNormalApplicationId, GooglePlayApplicationId, VantorWebGLIAPToken, VantorAndroidIAPToken,
         VantorClientIAPToken, VantorAndroidApplicationId, VantorAndroidConsumerKey, VantorAndroidConsumerSecret,
         AppsFlyerAndroidApiKey, AppsFlyerIOSDevKey, AppsFlyerIOSAppId, AzureApplicationInsightsInstrumentationKey)

  GameDevices GameDevice() const override { return DeviceOf(ThisPlatform()); }
};

class ApplicationConfiguration : public IApplicationConfiguration {
 public:
  using Exposes = Interfaces<IApplicationConfiguration, IClientBuild>;

  ApplicationConfiguration() = default;
  /// Reads the build's settings; what they lack keeps its default. Fails with a message for whoever starts the game.
  static ApplicationConfiguration FromJson(std::string_view text);
};
