#pragma once

#include <optional>

#include "api/connection/result.h"
#include "api/records/record.h"
#include "api/store/lost_answers.h"
#include "base/container.h"
#include "base/kept.h"
#include "base/same.h"
#include "base/signal.h"
#include "base/task.h"

class IAdjustedTime;
class IApiClient;
class IMemoryDB;
class IToastComponent;
struct MazeState;

/// The player's run through the maze, as the server told it last. Calls that bring no new state tell the player why,
/// answer false and leave the one before: whoever had the player choose lets them choose again.
class IMazeStateService {
 public:
  virtual ~IMazeStateService() = default;
  /// What the server last said. Nothing is known before the first answer, and after `Clear`.
  Property<one<MazeState>> State;

  virtual Task<bool> GetState() = 0;
  virtual Task<bool> PostStart(i64 partyId, i32 levelNumber) = 0;
  virtual Task<bool> PostCommand(IMazeCommand command) = 0;
  /// Tells the present state again, or asks for a new one when the day has ended.
  virtual Task<> Publish() = 0;
  void Clear() { State = nullptr; }

  /// The maze that is being searched. It is known after one of the calls.
  virtual i64 MazeMasterId() const = 0;
  opt<i64> OreAmount() const;
  /// The level of the last run that did not begin at the highest one open to the player.
  virtual opt<i32> LastReplayedLevelNumber() const = 0;
};

class MazeStateService : public Kept, public IMazeStateService {
 public:
  using Exposes = Interfaces<IMazeStateService>;
  Task<bool> GetState() override;
  Task<bool> PostStart(i64 partyId, i32 levelNumber) override;
  Task<bool> PostCommand(IMazeCommand command) override;
  Task<> Publish() override;
  i64 MazeMasterId() const override;
  opt<i32> LastReplayedLevelNumber() const override { return lastReplayedLevelNumber; }

 private:
  template <class Call>
  Task<bool> Ask(Call call);
  template <class Call, class IsDone>
  Task<Result<one<MazeState>>> Send(i64 maze, Call call, IsDone isDone);

  IApiClient& api = Given();
  IMemoryDB& db = Given();
  LostAnswers lost;
  IAdjustedTime& time = Given();
  IToastComponent& toast = Given();
  opt<i64> mazeMasterId;
  opt<i32> lastReplayedLevelNumber;
  opt<Instant> expiredAt;
  CompositeDisposable forgetting = SameGame::WhenOver([this] {
    Clear();
    mazeMasterId.reset();
    lastReplayedLevelNumber.reset();
    expiredAt.reset();
  });
};
