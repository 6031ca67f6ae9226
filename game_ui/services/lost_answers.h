#pragma once

#include "api/connection/connection_manager.h"
#include "api/connection/result.h"

// Some calls count each time that they arrive, and what the server holds tells whether they have. Where the answer of
// such a call is lost, whoever called has a look before it is sent again:
//
//   auto fought = co_await api(PostApiBattleStart, …);
//   if (IsLost(fought)) …

/// For how long somebody tries, where the server answers everything else.
constexpr int MostSentAnew = 3;

template <class T>
bool IsLost(const Result<T>& answer) {
  return !answer && answer.Error().ErrorCode == RequestFailure::Lost;
}
