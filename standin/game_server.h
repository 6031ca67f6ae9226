#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "standin/rows.h"

/// States into which a test, or a developer, brings the server. Most last until they are taken back.
struct Switches {
  int refuseWith = 0;  // 401 or 403 for every call with a token
  std::string fault;   // every call is refused with this message
  bool maintenance = false;
  std::string maintenanceUntil;  // an HTTP date; empty for "some time"
  int clientVersion = 0;         // announced when it is not 0
  std::string assetsVersion = "1";
  std::string masterDataVersion;  // announced when it is not empty
  bool dropConnections = false;   // hangs up on every request
  bool refuseReceipts = false;
  bool hubIsClosed = false;
  int callsUntilDrop = -1;  // hangs up on that one call, when it counts down to 0
};

struct GameServerOptions {
  std::string world;       // the folder of the game's definitions ("rows") and texts ("static")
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
  class Till& Store();
  const GameWorld& TheWorld() const;
  /// By user code; none before the player's first sign-in.
  Player* FindPlayer(const std::string& userCode);
  Player* NewestPlayer();
  /// The paths of all requests so far, in their order.
  const std::vector<std::string>& Requests() const;

 private:
  struct Parts;
  std::unique_ptr<Parts> parts;
};
