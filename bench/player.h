#pragma once

#include <chrono>
#include <filesystem>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <thread>

#include "app/local_settings.h"
#include "base/log.h"
#include "bench/measure.h"
#include "client/game.h"
#include "engine/files.h"
#include "engine/hand.h"
#include "engine/preferences.h"
#include "standin/game_server.h"
#include "standin/switches.h"
#include "tests/stepped_engine.h"

// How measurements play the whole game.

/// Frame by frame, each of which takes at least `pace`. What never comes ends the measurement.
inline void Await(std::string_view item, std::chrono::microseconds pace = {}) {
  auto next = std::chrono::steady_clock::now();
  for (int frame = 0; frame < 3000 && !Hand::Find(item).IsActive(); ++frame) {
    Engine::Main().Step(1.0 / 60);
    std::this_thread::sleep_until(next += pace);
  }
  if (!Hand::Find(item).IsActive()) throw std::runtime_error(std::string(item) + " did not come");
}

/// As a player who has been here before.
inline void KnowThePlayer(GameServer& server) {
  server.Set().guidesAreSeen = true;
  LocalSettingsManager manager;
  auto settings = manager.Load();
  settings->Legal.AgreementVersion = 1000;
  settings->AssetDownload.IsBulkAssetDownloadConfirmed = true;
  manager.Save(settings);
}

inline ApplicationConfiguration ConfigurationFor(const GameServer& server) {
  ApplicationConfiguration configuration;
  configuration.VersionCode = 100;
  configuration.GamePlatform = GamePlatforms::Vantor;
  configuration.ServerEnvironmentUrl = server.EnvironmentUrl();
  return configuration;
}

inline void CloseWhatIsTold() {
  for (auto* told : {"OkButton", "NewsPopWindow/next", "NewsPopWindow/close", "News/CancelButton"}) {
    if (Hand::Find(told).IsActive()) (void)Hand::Tap(told);
  }
  Engine::Main().Pass(0.5);
}
/// Through what the day has to tell.
inline void Arrive() {
  for (int i = 0; i < 100 && !Hand::Find("screenOnButton").IsActive(); ++i) CloseWhatIsTold();
}

/// From the title on.
inline void GoHome() {
  Await("startButton");
  Engine::Main().Pass(1);
  (void)Hand::Tap("startButton");
  Arrive();
}

/// The whole game on stepped time, with somebody at home.
class PlayedGame {
 public:
  SteppedEngine engine;
  GameServer server{GameServerOptions{.world = WORLD, .content = CONTENT}};
  std::optional<Game> game;

  PlayedGame() {
    KnowThePlayer(server);
    game.emplace(ConfigurationFor(server), std::vector<std::string>{"-open_id=bench", "-onetime_token=bench"});
    game->Start().Forget();
    GoHome();
  }
  ~PlayedGame() { Work::StopAll(); }
  template <class Service>
  Service& Get() {
    return game->Services().Get<Service>();
  }
};

/// `Measure`, with a device of its own for the game.
inline int MeasureGame(int count, char** words, const std::vector<Comparison>& comparisons) {
  Log::SetSink([](LogLevel, std::string_view) {});
  auto folder = std::filesystem::temp_directory_path() / std::filesystem::path(words[0]).filename();
  Files::SetFolders(folder / "data", folder / "cache");
  Preferences::Open("");
  int result = Measure(count, words, comparisons);
  std::filesystem::remove_all(folder);
  return result;
}
