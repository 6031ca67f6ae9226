#pragma once

#include <algorithm>
#include <optional>
#include <string>
#include <vector>

#include "api/records/circle.h"
#include "game_ui/kit/notices.h"
#include "game_ui/kit/text_modal.h"
#include "game_ui/services/throttled_api_service.h"

/// Whatever changes a circle goes the same way: reasons against it, a question, the call, and a word about how it
/// ended.
struct CircleOperation {
  struct Refusal {
    bool Holds;
    std::string Text;
  };
  /// What an answer means that is neither done nor failed. Without a text nothing is said.
  struct Outcome {
    i32 Status;
    std::string Text{};
    bool IsDialog = false;
  };
  std::vector<Refusal> Refusals{};  // the first that holds is told
  std::string Title{}, Question{};
  std::string Done{}, Failed{};
  std::vector<Outcome> Outcomes{};
  /// Whether the player stands where this should lead.
  bool (*IsThere)(CircleCurrentStatuses) = nullptr;
};

class CircleOperations {
 public:
  static constexpr i32 Done = 0, Failed = -1;

  /// What the server said, or none when it was not asked.
  template <class Post>
  Task<opt<i32>> Do(CircleOperation operation, Post post) {
    auto no = std::ranges::find(operation.Refusals, true, &CircleOperation::Refusal::Holds);
    if (no != operation.Refusals.end()) {
      toast.ThrowWarning(no->Text);
      co_return std::nullopt;
    }
    if (!operation.Question.empty()) {
      if (!co_await Ask(navigator, operation.Question, {.Title = operation.Title})) co_return std::nullopt;
      if (co_await IsThere(operation.IsThere)) co_return Succeed(operation);  // others have decided meanwhile
    }

    auto answer = co_await post();
    auto status = answer && *answer ? StatusOf(**answer) : Failed;
    auto outcome = std::ranges::find(operation.Outcomes, status, &CircleOperation::Outcome::Status);
    bool isDone = status == Done || (outcome != operation.Outcomes.end() && outcome->Text.empty());
    if (!isDone && co_await IsThere(operation.IsThere)) {
      status = Done;
      outcome = operation.Outcomes.end();
    } else if (!answer && answer.Error().IsTold()) {
      co_return Failed;
    }
    if (outcome == operation.Outcomes.end()) {
      if (status == Done) co_return Succeed(operation);
      toast.ThrowWarning(operation.Failed);
    } else if (outcome->IsDialog) {
      co_await Tell(navigator, outcome->Text, operation.Title, "OK");
    } else if (!outcome->Text.empty()) {
      toast.ThrowWarning(outcome->Text);
    }
    co_return status;
  }

  /// What was asked for may have been done although its answer was lost: then it is refused when it is repeated. So the
  /// server is asked how the player stands before anything is said of a failure.
  Task<bool> IsThere(bool (*wanted)(CircleCurrentStatuses)) {
    if (!wanted) co_return false;
    auto now = co_await throttledApi.RenewCircleStatus();
    co_return now && *now&& wanted(now->Status);
  }

 private:
  i32 Succeed(const CircleOperation& operation) {
    if (!operation.Done.empty()) toast.ThrowMessage(operation.Done);
    return Done;
  }
  template <class Answer>
  static i32 StatusOf(const Answer& answer) {
    if constexpr (requires { answer.Status; }) return static_cast<i32>(answer.Status);
    else return answer.IsSuccess ? Done : Failed;
  }

  IGameNavigator& navigator = Given();
  IThrottledApiService& throttledApi = Given();
  IToastComponent& toast = Given();
};
