#include "game_ui/services/maze_state_service.h"

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/connection/connection_manager.h"
#include "api/connection/error_handler.h"
#include "api/endpoints/quest.h"
#include "api/records/json.h"
#include "api/records/maze.h"
#include "api/records/maze_run.h"
#include "api/store/memory_db.h"
#include "base/error.h"
#include "game_ui/kit/failure.h"
#include "game_ui/services/lost_answers.h"
#include "game_ui/services/maze_progress.h"
#include "game_ui/services/missing_data.h"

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

/// A search goes on with each command that arrives. Where the answer is lost, the maze tells whether it has.
template <class Call>
Task<Result<one<MazeState>>> MazeStateService::Send(i64 maze, Call call) {
  auto before = *State;
  Result<one<MazeState>> answer;
  for (int calls = 0; calls < MostSentAnew; ++calls) {
    answer = co_await call();
    if (!IsLost(answer)) co_return answer;
    answer = co_await api(PostApiMaze, maze);
    if (!answer && answer.Error().Message.empty()) co_return answer;  // by maintenance, or since the player has left
    if (!answer) break;
    if (!before || RecordToJson(*answer.Data) != RecordToJson(*before)) co_return answer;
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
  if (!co_await Ask(
          [&](i64 maze) { return Send(maze, [this, maze, run] { return api(PostApiMazeStart, maze, run); }); }))
    co_return false;
  bool isHighest = levelNumber == MazeProgressOf(db, *mazeMasterId).Reachable()->LevelNumber;
  lastReplayedLevelNumber = isHighest ? std::nullopt : std::optional(levelNumber);
  co_return true;
}

Task<bool> MazeStateService::PostCommand(IMazeCommand command) {
  return Ask([this, command](i64 maze) {
    return Send(maze, [=, this] { return api(PostApiMazeCommand, maze, {.Command = command}); });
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
