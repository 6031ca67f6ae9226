#pragma once

#include <memory>
#include <string>
#include <vector>

#include "api/records/record.h"

namespace standin {

class GameWorld;
class Hub;
class Player;
class Till;
struct Switches;

struct GameServerOptions {
  std::string world;       // the folder of the game's definitions ("rows"), players, scenes and texts ("static")
  std::string content;     // the folder of drawn pictures, sounds and figures
  std::string savedGames;  // where players are kept between runs; empty for none
  int port = 0;            // 0 takes any free one
};

/// The stand-in for the game's server: it speaks the real protocol on this machine alone and keeps a world that
/// changes.
class GameServer {
 public:
  explicit GameServer(GameServerOptions options);
  ~GameServer();

  /// Where the client finds the environment document.
  std::string EnvironmentUrl() const;
  Switches& Set();
  Till& Store();
  Hub& TheHub();
  const GameWorld& TheWorld() const;
  /// Takes the place of the world's own row, for tests.
  void Define(IDataObject definition);
  /// The player with this user code. Before the first sign-in there is none.
  Player* FindPlayer(const std::string& userCode);
  Player* NewestPlayer();
  /// The paths of all requests so far, in their order.
  const std::vector<std::string>& Requests() const;

 private:
  struct Parts;
  std::unique_ptr<Parts> parts;
};

}  // namespace standin

// Tests of all parts of the game begin with one.
using standin::GameServer;
using standin::GameServerOptions;
