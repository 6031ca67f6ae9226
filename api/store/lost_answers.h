#pragma once

#include <type_traits>

#include "api/connection/connection_manager.h"
#include "api/connection/error_handler.h"
#include "api/store/loading.h"
#include "base/container.h"
#include "base/kept.h"
#include "base/same.h"

template <class T>
bool IsLost(const Result<T>& answer) {
  return !answer && answer.Error().Reason == FailureReasons::Lost;
}

/// For calls that count each time that they arrive (`LookedAfter`). Where the answer of one is lost, the player's rows are
/// read anew, and whoever calls looks whether it has arrived, before it is sent again:
///
///   LostAnswers lost;  // in a class that the container makes
///   …
///   auto fought = co_await lost.Send([&] { return api(PostApiBattleStart, …); }, [&] { return HasFought(…); });
///   if (IsLost(fought)) …  // it has arrived, and nobody knows its answer
class LostAnswers : public Kept {
  IConnectionManager& connection = Given();
  IMemoryDBOnEntry& loading = Given();
  IErrorHandler& errors = Given();

 public:
  /// `hasArrived` may be a task. It throws `LoadRefused` where nobody can tell, and the title then reads everything anew.
  template <class Call, class Look>
  std::invoke_result_t<Call> Send(Call call, Look hasArrived) {
    constexpr int Most = 3;  // where the server answers everything else
    IConnectionManager::Change change(connection);
    SameGame isInGame;
    for (int calls = 0; calls < Most; ++calls) {
      auto answer = co_await call();
      if (!IsLost(answer)) co_return answer;
      try {
        co_await loading.LoadUserDataAsync();
        if (co_await Told(hasArrived())) co_return answer;
      } catch (const LoadRefused& refused) {
        change.Miss();
        if (refused.HasEnded()) co_return {{refused.Error}};
        break;
      } catch (const Cancelled&) {
        if (!isInGame) change.Miss();
        throw;
      }
    }
    auto unknown = OfUnknownOutcome();
    errors.ThrowError(unknown.Message, IErrorHandler::ActionTypes::ReturnToTitle);
    co_return {{std::move(unknown)}};
  }

 private:
  static Task<bool> Told(bool hasArrived) { co_return hasArrived; }
  static Task<bool> Told(Task<bool> hasArrived) { return hasArrived; }
};
