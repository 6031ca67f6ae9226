#pragma once

#include <string>

enum class GamePlatforms { Unknown = 0, Vantor = 1, GooglePlay = 2, AppStore = 3 };
enum class GameDevices { Unknown = 0, Pc = 1, Sp = 2, Client = 3, AppStore = 4, GooglePlay = 5 };

/// What the server is told about this build of the client, and where it is found.
class IClientBuild {
 public:
  virtual ~IClientBuild() = default;

  int VersionCode = 0;
  GamePlatforms GamePlatform{};
  std::string ServerEnvironmentUrl;
  virtual GameDevices GameDevice() const = 0;
};
