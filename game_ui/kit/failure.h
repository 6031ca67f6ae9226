#pragma once

#include <string>

#include "api/connection/result.h"
#include "game_ui/kit/notices.h"

/// Says that a call got no answer, unless the player has been told already.
inline void ShowFailure(IToastComponent& toast, const ApiError& error) {
  if (!error.IsTold()) toast.ThrowWarning("通信中にエラーが発生しました");
}

/// A call can fail twice: without an answer, and by one that refuses. Both are told, and nothing is celebrated then. The
/// server may have done it all the same, so the page is drawn anew before, whatever came of it:
///
///   auto saved = co_await api(PostApiPartyName, …);
///   Refresh();
///   if (HasFailed(toast, saved, "保存できませんでした")) co_return;
template <class T>
bool HasFailed(IToastComponent& toast, const Result<T>& answer, const std::string& refusal = "うまくいきませんでした") {
  if (!answer) {
    ShowFailure(toast, answer.Error());
    return true;
  }
  if constexpr (requires { answer->IsSuccess; }) {
    if (!answer->IsSuccess) {
      toast.ThrowWarning(refusal);
      return true;
    }
  }
  return false;
}
