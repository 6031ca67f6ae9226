#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "base/container.h"
#include "base/fields.h"
#include "base/log.h"

enum class GamePlatforms { Unknown = 0, Vantor = 1, GooglePlay = 2, AppStore = 3 };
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
enum class GameDevices { Unknown = 0, Pc = 1, Sp = 2, Client = 3, AppStore = 4, GooglePlay = 5 };

/// Where the client runs. Linux counts as a desktop player.
enum class RunningPlatform { DesktopPlayer, MacDesktopPlayer, WindowsEditor, MacEditor, Ios, Android, Browser };
std::string_view name_of(RunningPlatform platform);
RunningPlatform ThisPlatform();
GameDevices DeviceOf(RunningPlatform platform);

/// The settings of a build: a file that is read at start. Keys, secrets and tokens stand there and never in the code.
class IApplicationConfiguration {
 public:
  virtual ~IApplicationConfiguration() = default;

  std::string DisplayVersion = "0.0.0";
  int VersionCode = 0;
  GamePlatforms GamePlatform{};
  GameEnvironment Environment{};
  GameRatings GameRating{};
  std::string ServerEnvironmentUrl;
  int InstanceLifetime = 0;
  int InstanceQuantityAllowance = 0;
  bool IsSandbox = false;
  bool IsDevelopmentBuild = false;
  bool UseDebugMenu = false;
  LogLevel MinimalLogLevel = LogLevel::Log;

  std::string VantorNormalApplicationId, GooglePlayApplicationId;
  std::string VantorWebGLIAPToken, VantorAndroidIAPToken, VantorClientIAPToken;
  int VantorAndroidApplicationId = 0;
  std::string VantorAndroidConsumerKey, VantorAndroidConsumerSecret;
  std::string AppsFlyerAndroidApiKey, AppsFlyerIOSDevKey, AppsFlyerIOSAppId, AzureApplicationInsightsInstrumentationKey;

  FIELDS(DisplayVersion, VersionCode, GamePlatform, Environment, GameRating, ServerEnvironmentUrl, InstanceLifetime,
         InstanceQuantityAllowance, IsSandbox, IsDevelopmentBuild, UseDebugMenu, MinimalLogLevel,
         VantorNormalApplicationId, GooglePlayApplicationId, VantorWebGLIAPToken, VantorAndroidIAPToken,
         VantorClientIAPToken, VantorAndroidApplicationId, VantorAndroidConsumerKey, VantorAndroidConsumerSecret,
         AppsFlyerAndroidApiKey, AppsFlyerIOSDevKey, AppsFlyerIOSAppId, AzureApplicationInsightsInstrumentationKey)

  GameDevices GameDevice() const { return DeviceOf(ThisPlatform()); }
};

class ApplicationConfiguration : public IApplicationConfiguration {
 public:
  using Exposes = Interfaces<IApplicationConfiguration>;

  ApplicationConfiguration() = default;
  /// Reads the build's settings; what they lack keeps its default. Fails with a message for whoever starts the game.
  static ApplicationConfiguration FromJson(std::string_view text);
};
