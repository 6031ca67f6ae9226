#pragma once

#include "api/connection/result.h"
#include "base/task.h"

// Some calls count each time that they arrive, and what the server holds then tells whether they have. They are not
// sent again by themselves: where the answer is lost, whoever called has a look first.
//
//   auto fought = co_await api(PostApiBattleStart, …, SentOnce());
//   if (IsLost(fought)) …

/// For how long somebody tries, where the server answers everything else.
constexpr int MostSentAnew = 3;

inline StopToken SentOnce() {
  StopSource ended;
  ended.request_stop();
  return ended.get_token();
}

template <class T>
bool IsLost(const Result<T>& answer) {
  return !answer && answer.Error().ErrorCode.empty() && answer.Error().Message.empty();
}
