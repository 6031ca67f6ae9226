#pragma once

#include <vector>

#include "base/container.h"
#include "base/disposable.h"
#include "base/fields.h"
#include "base/kept.h"
#include "base/signal.h"
#include "base/task.h"
#include "ui_framework/args.h"

/// Those who wait for a view to close, the newest last. They are told its result, if it has one.
class ClosingWaits {
 public:
  /// Ends as cancelled with the token. A wait that has ended, in whatever way, takes no result from a later one.
  Task<ArgsPtr> Add(StopToken stop);
  /// False when nobody waits.
  bool EndNewest(ArgsPtr result = nullptr);

 private:
  std::vector<OneShot<ArgsPtr>> waits;
};

/// What all presenters share. Each view's scope makes its own, with the services that it takes in its constructor.
class ControllerBase : public Kept, public IDisposable {
 public:
  /// Ends the newest wait for this view's closing.
  void Close() { closures.EndNewest(); }
  /// Ends the newest wait, whatever it is for, without a result.
  void GiveUp();
  /// Yields the result with which it closes if that is of this type, and otherwise nothing when it closes.
  Task<ArgsPtr> AwaitClosure(StopToken stop, TypeId result = nullptr);

  /// Lasts from the view's creation or restoration until the player has left it. Timers, loads and drawings take it.
  StopToken Showing() const { return showing.get_token(); }
  /// Another window stands before this one, which goes on meanwhile.
  bool IsCovered = false;
  /// Its view was shown with these last. An answer that comes when the view has gone may still be written into them.
  ArgsPtr ShownWith;
  void BeginShowing();
  void EndShowing() { showing.request_stop(); }

  void Dispose() override;

 protected:
  /// Ends with the view.
  CompositeDisposable disposables;
  TaskOwner tasks;

  virtual TypeId ResultType() const { return nullptr; }
  bool CloseWith(ArgsPtr result);

 private:
  ClosingWaits closures, results;
  StopSource showing;
};

/// The presenter of a view. As a window it closes with a result, which goes to whoever opened it.
template <class TResult = void>
class Controller : public ControllerBase {
 public:
  using ControllerBase::Close;
  void Close(TResult result) { CloseWith(std::move(result)); }
  /// The same. False when nobody waits for the result any more: the game has led the player elsewhere.
  bool CloseWith(TResult result) { return ControllerBase::CloseWith(Share(std::move(result))); }

 protected:
  TypeId ResultType() const override { return &TypeMark<TResult>; }
};

template <>
class Controller<void> : public ControllerBase {};
