#pragma once

#include <memory>
#include <string>

#include <gmock/gmock.h>

#include "api/connection/api_client.h"
#include "app/local_settings.h"
#include "client/game.h"
#include "engine/hand.h"
#include "standin/game_server.h"
#include "tests/chance.h"
#include "tests/stepped_engine.h"
#include "tests/walk/line.h"

class Strip;

/// The whole client on a device without a screen, against the stand-in server: its settings are those of a player, and
/// answers take a moment. With the environment variable
/// WALK_PICTURES each place that a walk names is also painted into that folder, and with WALK_STRIPS what follows each
/// touch, ten pictures a second; WALK_WIDTH=1440 is a tablet's screen, and 2340 a narrow phone's. Chance takes the same
/// turns in every run, and others with WALK_SEED=2.
struct Walk : testing::Test {
  Walk();
  ~Walk() override;

  SteppedEngine engine;
  std::unique_ptr<GameServer> server;
  Line line;
  std::unique_ptr<Game> game;
  std::vector<std::string> errors;    // lines that the log calls errors
  std::vector<std::string> warnings;  // and warnings
  std::unique_ptr<Strip> strip;
  int strips = 0;

  /// Starts the client; the device keeps what it has stored.
  void Start();
  /// As a player who has been here before: nothing is asked on the way.
  void HasAgreed();

  /// New players are asked for it on their way, and for the volumes they like.
  void TellBirthday();

  /// The same player at home. They have been here today, so that nothing is told any more.
  void GoHome();
  /// Home, through the day's bonuses and news.
  void Arrive(double seconds = 40);
  void CloseWhatIsTold();
  /// The day ends while the player is elsewhere.
  void ComeHomeTomorrow();
  /// An old article is corrected, which is news to whoever is new, too.
  void CorrectOldNews();
  /// The player leads a circle of their own.
  void FoundCircle();

  /// The client's services by their interfaces.
  template <class T>
  T& Get() const {
    return game->Services().Get<T>();
  }
  IGameNavigator& Navigator() const;

  /// Lets time pass until an item is there to be seen.
  void Await(std::string_view item, double seconds = 20);
  /// Lets time pass until a task has ended, for ten seconds at the most.
  template <class T>
  T Await(Task<T> task) {
    for (int i = 0; i < 100 && !task.IsDone(); ++i) engine.Pass(0.1);
    EXPECT_TRUE(task.IsDone());
    return task.Result();
  }
  /// Calls the server, which must not refuse: `Ask(PostApiDebugGiveMoney, 1);`
  template <class... Call>
  void Ask(Call&&... call) {
    EXPECT_TRUE(Await(Get<IApiClient>()(std::forward<Call>(call)...)));
  }
  void Tap(std::string_view item);
  /// Taps it whenever it is there, as somebody who cannot wait for the other.
  void TapUntil(std::string_view item, std::string_view wanted);
  void Picture(const std::string& name);
  /// Begins a strip of pictures of what follows.
  void Film(std::string name);
  bool IsSeen(std::string_view item) const;
  std::string TextOf(std::string_view item) const;
  /// Something lies over the screen, or takes all touches for a while.
  bool HasWindow() const;
  /// How often the client has called the server by a path with this ending.
  std::ptrdiff_t Asked(std::string_view ending) const;
};
