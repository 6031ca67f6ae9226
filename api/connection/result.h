#pragma once

#include <optional>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

/// Why the server's answer did not come, or is none.
enum class FailureReasons {
  Aborted,         // on its way; the player knows nothing yet
  Refused,         // by the server, in its own words
  Failed,          // the player gave up, it was lost too often, or its answer cannot be read
  SessionExpired,  // these three lead back to the title
  LoggedInElsewhere,
  Unknown,  // the server may have carried it out; the title reads everything anew
  Lost,     // the same, but whoever calls finds out whether it arrived (`LostAnswers`), and tells the player
  Ended,    // by maintenance, by the caller's token, since the player has left or nobody waits; nothing is to be shown
};

struct ApiError {
  ApiError(FailureReasons reason, std::string message = {}, std::string code = {}, std::string stackTrace = {})
      : Reason(reason), Message(std::move(message)), ErrorCode(std::move(code)), StackTrace(std::move(stackTrace)) {}

  FailureReasons Reason;
  std::string Message;
  std::string ErrorCode, StackTrace;  // the server's, for the log

  /// Whether the player has been told of it, or needn't be.
  bool IsTold() const { return Reason != FailureReasons::Aborted && Reason != FailureReasons::Lost; }
};

/// How a call ended. It reads like a pointer to what the server answered:
///
///   auto bought = co_await api(PostApiShopPurchase, product.Id);
///   if (HasFailed(toast, bought)) co_return;
///   for (auto& thing : *bought) …
template <class T>
struct [[nodiscard]] Result {
  std::vector<ApiError> Errors;  // none exactly when the call succeeded
  T Data{};
  std::optional<int> StatusCode;

  explicit operator bool() const { return Errors.empty(); }
  const ApiError& Error() const { return Errors.front(); }
  const T& operator*() const { return Data; }
  /// `levelled->IsSuccess`, also where the data is a counted record.
  decltype(auto) operator->() const {
    if constexpr (requires { Data.operator->(); }) {
      return (Data);
    } else {
      return &Data;
    }
  }
};
