#include "app/application_configuration.h"

#include "base/convert.h"
#include "base/error.h"
#include "base/json.h"

std::string_view name_of(RunningPlatform platform) {
  constexpr std::string_view Names[] = {"DesktopPlayer", "MacDesktopPlayer", "WindowsEditor", "MacEditor",
                                        "Ios",           "Android",          "Browser"};
  return Names[static_cast<int>(platform)];
}

RunningPlatform ThisPlatform() {
#if defined(__EMSCRIPTEN__)
  return RunningPlatform::Browser;
#elif defined(__ANDROID__)
  return RunningPlatform::Android;
#elif defined(__APPLE__)
  return RunningPlatform::MacDesktopPlayer;
#else
  return RunningPlatform::DesktopPlayer;
#endif
}

GameDevices DeviceOf(RunningPlatform platform) {
  switch (platform) {
    case RunningPlatform::DesktopPlayer:
    case RunningPlatform::MacDesktopPlayer: return GameDevices::Client;
    case RunningPlatform::WindowsEditor:
    case RunningPlatform::Ios:
    case RunningPlatform::Android: return GameDevices::Sp;
    case RunningPlatform::Browser: return GameDevices::Pc;
    default: break;
  }
  throw Error(Error::Kinds::Argument, "unsupported platform " + std::string(name_of(platform)));
}

ApplicationConfiguration ApplicationConfiguration::FromJson(std::string_view text) {
  auto settings = ReadJson(text);
  if (!settings) throw Error(Error::Kinds::Format, "the build's settings cannot be read: " + settings.error());
  ApplicationConfiguration configuration;
  FromValue(*settings, static_cast<IApplicationConfiguration&>(configuration));
  return configuration;
}
