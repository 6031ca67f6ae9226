#pragma once

#include <vector>

#include "base/container.h"
#include "base/disposable.h"
#include "base/fields.h"
#include "base/kept.h"
#include "base/signal.h"
#include "base/task.h"

/// Those who wait for a view to close, the newest last.
template <class T>
class ClosingWaits {
 public:
  /// Ends as cancelled with the token. A wait that has ended, in whatever way, takes no result from a later one.
  Task<T> Add(StopToken stop) {
    struct Wait : OneShot<T> {
      ~Wait() { this->Cancel(); }
    } wait;
    waits.push_back(wait);
    std::stop_callback cancelling(stop, [&wait] { wait.Cancel(); });
    co_return co_await wait;
  }
  /// False when nobody waits.
  template <class... Result>
  bool EndNewest(Result&&... result) {
    std::erase_if(waits, [](auto& wait) { return wait.IsCompleted(); });
    if (waits.empty()) return false;
    auto newest = std::move(waits.back());
    waits.pop_back();
    newest.Complete(std::forward<Result>(result)...);
    return true;
  }

 private:
  std::vector<OneShot<T>> waits;
};

/// What all presenters share. Each view's scope makes its own, with the services that it takes in its constructor.
class ControllerBase : public Kept, public IDisposable {
 public:
  /// Ends the newest wait for this view's closing.
  void Close() { closures.EndNewest(); }
  Task<> AwaitClosure(StopToken stop) { return closures.Add(std::move(stop)); }

  /// Lasts from the view's creation or restoration until it is suspended. Timers, loads and drawings take it.
  StopToken Showing() const { return showing.get_token(); }
  void BeginShowing();
  void EndShowing() { showing.request_stop(); }

  void Dispose() override;

 protected:
  /// Ends with the view.
  CompositeDisposable disposables;
  TaskOwner tasks;

 private:
  ClosingWaits<void> closures;
  StopSource showing;
};

/// The presenter of a view. As a window it closes with a result, which goes to whoever opened it.
template <class TResult = void>
class Controller : public ControllerBase {
 public:
  using ControllerBase::Close;
  void Close(TResult result) {
    if (!results.EndNewest(std::move(result))) ControllerBase::Close();  // whoever opened it wants another result
  }
  Task<TResult> AwaitCompletion(StopToken stop) { return results.Add(std::move(stop)); }

 private:
  ClosingWaits<TResult> results;
};

template <>
class Controller<void> : public ControllerBase {};
