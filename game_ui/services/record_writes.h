#pragma once

#include <string>

#include "base/loop.h"
#include "base/turns.h"
#include "game_ui/kit/failure.h"

/// Records that go to the server as a whole: parties, the rooms at home, lent students, wishes.
///
///   auto saved = co_await writes.Run([this, party] { return api(PostApiPartyCharacters, party.Id, party.Slots); });
///
/// Whoever shows such a record to be changed waits first until all are `Over`, or `HaveArrived`. So no change is built on
/// a record that lacks the last one, however fast the player is.
class RecordWrites : public Turns {
 public:
  /// Asked by a page or window before it comes. Where the last change takes long it stays closed, and the player is told.
  Task<bool> HaveArrived(IToastComponent& toast) const {
    constexpr double Patience = 5;
    co_await Until([this] { return AreOver(); }, Patience);
    if (!AreOver()) toast.ThrowWarning("前の変更を保存中のため、まだ開けません");
    co_return AreOver();
  }

  /// For what the player need not wait for, such as a choice that is kept as they leave. It goes out in its turn
  /// whoever still waits for it, and a failure is told. Yields whether the server has it now.
  template <class Start>
  Task<bool> Keep(IToastComponent& toast, std::string refusal, Start start) {
    return OnItsOwn(Tell(toast, std::move(refusal), Run(std::move(start))));
  }

  /// For what the server is only told, such as the room in which the player has left home. It stands in no line, so that
  /// nobody waits for it, and goes out once no change is under way, on which it is built. The next note breaks it off,
  /// and so does whoever changes the same record.
  ///
  ///   writes.Note([&api = api](StopToken stop) { return api.Note(PostApiHomeRandomConfiguration, …, stop); });
  template <class Send>
  void Note(Send send) {
    BreakOffNote();
    noting = StopSource();
    waiting.Run([&] { return SendAfterAll(std::move(send), noting.get_token()); }).Forget();
  }
  void BreakOffNote() { noting.request_stop(); }

 private:
  template <class T>
  static Task<bool> Tell(IToastComponent& toast, std::string refusal, Task<T> sending) {
    co_return !HasFailed(toast, co_await std::move(sending), refusal);
  }

  template <class Send>
  Task<> SendAfterAll(Send send, StopToken stop) {
    SamePlayer isTheirs;
    co_await Over();
    if (isTheirs && !stop.stop_requested()) co_await send(stop);
  }

  StopSource noting;
  Latest waiting;
};
