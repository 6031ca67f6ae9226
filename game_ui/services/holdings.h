#pragma once

#include <map>
#include <optional>
#include <utility>

#include "api/connection/result.h"
#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "base/container.h"
#include "base/same.h"
#include "base/task.h"

class IApiClient;
class IConnectionManager;
class IMemoryDB;
struct ReceivedThing;

/// What the player held at a moment, of all that is counted. Where an answer was lost, what has come since tells what it
/// would have:
///
///   Holdings before(db);
///   auto claimed = co_await lost.Send(…);
///   auto things = IsLost(claimed) ? before.Gains() : *claimed;
class Holdings {
 public:
  explicit Holdings(const IMemoryDB& db);
  list<one<ReceivedThing>> Gains() const;

 private:
  std::map<std::pair<ThingTypes, i64>, i64> Count() const;

  const IMemoryDB& db;
  std::map<std::pair<ThingTypes, i64>, i64> before;
};

/// Whether the player has a thing that can be owned only once; none for all others.
opt<bool> IsOwned(const IMemoryDB& db, ThingTypes type, i64 id);

/// What has come by a change whose answer nobody heard, as an error led the player to the title. There their rows are read
/// anew, and tell.
class MissedGains : public Kept {
 public:
  MissedGains();
  /// Before the rows are read anew, maybe those of somebody else. Nobody waits any more for what is still on its way.
  void EnterAnew();
  /// After it, once.
  list<one<ReceivedThing>> Take();
  /// Whether the last entry into the game has brought any.
  bool HaveCome() const { return haveCome; }

 private:
  void Remember();

  IConnectionManager& connection = Given();
  IMemoryDB& db = Given();
  std::optional<Holdings> before;
  bool haveCome = false;
  CompositeDisposable missing, forgetting = SamePlayer::WhenOver([this] { before.reset(); });
};

/// The player has come to the end of a tutorial that gives something: yields what that is.
Task<Result<list<one<ReceivedThing>>>> ReceiveTutorialRewards(IApiClient& api, const IMemoryDB& db,
                                                              i64 tutorialMasterId);
