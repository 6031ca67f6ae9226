#include "game_ui/services/maze_state_service.h"

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/connection/connection_manager.h"
#include "api/connection/error_handler.h"
#include "api/endpoints/quest.h"
#include "api/records/json.h"
#include "api/records/maze.h"
#include "api/records/maze_run.h"
#include "api/store/loading.h"
#include "base/error.h"
#include "game_ui/kit/failure.h"
#include "game_ui/services/lost_answers.h"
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

std::optional<i64> IMazeStateService::OreAmount() const {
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
  if (!answer) ShowFailure(toast, answer.Error());
  if (!answer && answer.StatusCode && *State) {
    // Refused: who plays on two devices may stand elsewhere by now, and is led there.
    auto now = co_await api(PostApiMaze, *mazeMasterId);
    if (now && now.Data && now.Data->Phase != (*State)->Phase) State = now.Data;
  }
  if (!answer.Data) co_return false;
  State = answer.Data;
  co_return true;
}

/// A search goes on with each command that arrives. Where the answer is lost, the maze tells whether it has, and the
/// player's rows what that has brought and cost.
template <class Call, class IsDone>
Task<Result<one<MazeState>>> MazeStateService::Send(i64 maze, Call call, IsDone isDone) {
  Result<one<MazeState>> answer;
  for (int calls = 0; calls < MostSentAnew; ++calls) {
    answer = co_await call();
    if (!IsLost(answer)) co_return answer;
    auto now = co_await api(PostApiMaze, maze);
    if (!now && now.Error().Message.empty()) co_return now;  // by maintenance, or since the player has left
    if (!now) break;
    if (!isDone(*now.Data)) continue;
    try {
      co_await loading.LoadUserDataAsync();
    } catch (const LoadRefused&) {
      break;
    }
    co_return now;
  }
  errors.ThrowError(RequestFailure::OfUnknownOutcome().Message, IErrorHandler::ActionTypes::ReturnToTitle);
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

void MazeStateService::ForgetPlayer() {
  Clear();
  mazeMasterId.reset();
  lastReplayedLevelNumber.reset();
  expiredAt.reset();
}

Task<> MazeStateService::Publish() {
  if (expiredAt && time.Now() >= *expiredAt) {
    co_await GetState();
  } else {
    State.Notify();
  }
}
