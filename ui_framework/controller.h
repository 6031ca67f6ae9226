#pragma once

#include <vector>

#include "base/container.h"
#include "base/disposable.h"
#include "base/fields.h"
#include "base/kept.h"
#include "base/signal.h"
#include "base/task.h"

/// What all presenters share. Each view's scope makes its own, with the services that it takes in its constructor.
class ControllerBase : public Kept, public IDisposable {
 public:
  /// Ends the newest wait for this view's closing.
  void Close();
  Task<> AwaitClosure(StopToken stop);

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
  std::vector<OneShot<>> closures;
  StopSource showing;
};

/// The presenter of a view. As a window it closes with a result, which goes to whoever opened it.
template <class TResult = void>
class Controller : public ControllerBase {
 public:
  using ControllerBase::Close;
  void Close(TResult result) {
    if (results.empty()) return ControllerBase::Close();  // opened by someone who wants another result
    auto newest = std::move(results.back());
    results.pop_back();
    newest.Complete(std::move(result));
  }
  Task<TResult> AwaitCompletion(StopToken stop) {
    results.emplace_back();
    auto wait = [](OneShot<TResult> result) -> Task<TResult> { co_return co_await result; };
    return EndWaitOn(std::move(stop), wait(results.back()));
  }

 private:
  std::vector<OneShot<TResult>> results;
};

template <>
class Controller<void> : public ControllerBase {};
