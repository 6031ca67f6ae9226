#include "game_ui/services/maze_state_service.h"

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/endpoints/quest.h"
#include "api/records/json.h"
#include "api/records/maze.h"
#include "api/records/maze_run.h"
#include "api/store/memory_db.h"
#include "base/error.h"
#include "game_ui/kit/failure.h"
#include "game_ui/services/maze_progress.h"
#include "game_ui/services/missing_data.h"

namespace {

/// Where a search stands. What has just been found on the way may be told with it only once.
Value PlaceOf(MazeState state) {
  state.PhaseData.Visit<RouteSelectionPhaseData, RelicSelectionPhaseData, EncounterOutcomePhaseData>([&](auto phase) {
    phase.ReceivedRelics = phase.LostRelics = {};
    state.PhaseData = std::move(phase);
  });
  return RecordToJson(state);
}

}  // namespace

opt<i64> IMazeStateService::OreAmount() const {
  if (!*State) return {};
  return (*State)->OreAmount;
}

i64 MazeStateService::MazeMasterId() const {
  if (!mazeMasterId) throw Error(Error::Kinds::InvalidOperation, "mazeMasterId must be set");
  return *mazeMasterId;
}

/// The game has one maze at a time, and a run goes on in the one in which it began.
template <class Call>
Task<bool> MazeStateService::Ask(Call call) {
  if (!mazeMasterId) {
    auto first = db.MazesMaster.First();
    if (!first) co_return TellMissing("maze"), false;
    mazeMasterId = first->Id;
  }
  auto answer = co_await call(*mazeMasterId);
  if (HasFailed(toast, answer) && answer.StatusCode && *State) {
    // Refused: who plays on two devices may stand elsewhere by now, and is led there.
    auto now = co_await api(PostApiMaze, *mazeMasterId);
    if (now && now.Data && now.Data->Phase != (*State)->Phase) State = now.Data;
  }
  if (!answer.Data) co_return false;
  State = answer.Data;
  co_return true;
}

/// A search goes on with each command that arrives, and the maze tells whether it has.
template <class Call, class IsDone>
Task<Result<one<MazeState>>> MazeStateService::Send(i64 maze, Call call, IsDone isDone) {
  one<MazeState> now;
  auto hasArrived = [&](this auto) -> Task<bool> {
    auto told = co_await api(PostApiMaze, maze);
    if (!told) throw LoadRefused(told.Error());
    now = told.Data;
    co_return isDone(*now);
  };
  auto answer = co_await lost.Send(call, hasArrived);
  if (IsLost(answer)) co_return {.Data = now};
  co_return answer;
}

Task<bool> MazeStateService::GetState() {
  expiredAt = time.NextDailyResetTime();
  return Ask([this](i64 maze) { return api(PostApiMaze, maze); });
}

Task<bool> MazeStateService::PostStart(i64 partyId, i32 levelNumber) {
  StartMazeExplorationPayload run{.PartyId = partyId, .LevelNumber = levelNumber};
  auto start = [&](i64 maze) {
    return Send(
        maze, [this, maze, run] { return api(PostApiMazeStart, maze, run); },
        [](auto& now) { return now.Phase != MazePhases::NoActiveMaze; });
  };
  if (!co_await Ask(start)) co_return false;
  bool isHighest = levelNumber == MazeProgressOf(db, *mazeMasterId).Reachable()->LevelNumber;
  lastReplayedLevelNumber = isHighest ? std::nullopt : std::optional(levelNumber);
  co_return true;
}

Task<bool> MazeStateService::PostCommand(IMazeCommand command) {
  return Ask([this, command, before = *State](i64 maze) {
    return Send(
        maze, [=, this] { return api(PostApiMazeCommand, maze, {.Command = command}); },
        [before](auto& now) { return !before || PlaceOf(now) != PlaceOf(*before); });
  });
}

Task<> MazeStateService::Publish() {
  if (expiredAt && time.Now() >= *expiredAt) {
    co_await GetState();
  } else {
    State.Notify();
  }
}
