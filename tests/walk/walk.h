#pragma once

#include <memory>
#include <string>

#include <gmock/gmock.h>

#include "app/local_settings.h"
#include "client/game.h"
#include "engine/engine.h"
#include "engine/hand.h"
#include "standin/game_server.h"
#include "standin/till.h"

/// The whole client on a device without a screen, against the stand-in server. With the environment variable
/// WALK_PICTURES each place that a walk names is also painted into that folder.
struct Walk : testing::Test {
  Walk();
  ~Walk() override;

  int argc = 1;
  char program[5] = "test";
  char* argv[2] = {program, nullptr};
  Engine engine{argc, argv, {.Stepped = true}};
  std::unique_ptr<GameServer> server;
  std::unique_ptr<Game> game;
  std::vector<std::string> errors;  // lines that the log calls errors

  /// Starts the client; the device keeps what it has stored.
  void Start();
  /// As a player who has been here before: nothing is asked on the way.
  void HasAgreed();

  /// New players are asked for it on their way, and for the volumes they like.
  void TellBirthday();

  /// The same player at home, when everything there has been told.
  void GoHome();
  /// Home, through the day's bonuses and news.
  void Arrive(double seconds = 40);
  void CloseWhatIsTold();

  /// Lets time pass until an item is there to be seen.
  void Await(std::string_view item, double seconds = 20);
  void Tap(std::string_view item);
  void Picture(const std::string& name);
  bool IsSeen(std::string_view item) const;
  /// Something lies over the screen, or takes all touches for a while.
  bool HasWindow() const;
};
