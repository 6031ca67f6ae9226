#pragma once

#include <string_view>

#include "app/local_settings.h"
#include "client/game.h"
#include "engine/engine.h"
#include "engine/hand.h"
#include "standin/game_server.h"

// How measurements play the whole game.

inline void Await(std::string_view item) {
  for (int frame = 0; frame < 3000 && !Hand::Find(item).IsActive(); ++frame) Engine::Main().Step(1.0 / 60);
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
