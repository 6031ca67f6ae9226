#pragma once

#include <concepts>
#include <memory>
#include <optional>
#include <string_view>
#include <type_traits>

#include "base/container.h"
#include "base/task.h"
#include "engine/element.h"
#include "ui_framework/args.h"
#include "ui_framework/bind.h"
#include "ui_framework/controller.h"
#include "ui_framework/lock.h"

/// Any view of the framework: a screen, a window, a cell, a panel. The navigator drives its four steps.
class UcsComponent : public Component {
 public:
  /// The root scope, from which every view's own derives. Set once, before the first view.
  static Scope* RootScope;

  /// Whether the view creates itself when it is first shown. The navigator clears it on those that it creates.
  bool AllowCreateOnStart = true;
  /// Which lock its buttons share. The navigator says so of each view that it shows; parts of a view have that of the
  /// whole.
  Lock::ScopeTypes LockedAs = Lock::None;

  /// What it is shown with: these arguments, or new ones where nobody gives any.
  virtual ArgsPtr ArgsFor(ArgsPtr given) const { return given; }
  /// Yields whether the view is ready to be shown.
  virtual Task<bool> Create(ArgsPtr args = nullptr);
  virtual Task<> Suspend() { co_return; }
  virtual Task<> Complete() { co_return; }
  /// The player leaves. What the next view shows of the work done here is brought to its end first.
  virtual Task<> Finish() { co_return; }

  // A window that another one covers for a while goes on where it was.
  virtual Task<> Cover() { return Suspend(); }
  virtual Task<bool> Return(ArgsPtr args) { return Create(std::move(args)); }
  /// It won't return. Whoever opened it goes on, as if it had never opened.
  virtual void GiveUp() {}

  /// Ends when the view's controller closes, with its result if it has one of this type.
  Task<ArgsPtr> AwaitClosure(StopToken stop, TypeId result = nullptr) {
    return WaitedOn().AwaitClosure(std::move(stop), result);
  }

  /// Makes a template below `parent` whose components get their services from this view's scope.
  Element Instantiate(std::string_view file, const Element& parent);

  void OnStart() override;
  void OnDestroyed() override;

 protected:
  virtual ControllerBase& WaitedOn();
  Scope& OwnScope();
  void InjectAll(const Element& element);

  /// Ends with the view.
  CompositeDisposable bindings;

 private:
  std::unique_ptr<Scope> scope;
  TaskOwner creating;
};

/// A view with its presenter. The template sees the presenter's fields and operations.
class PresentedView : public UcsComponent {
 public:
  ArgsPtr ArgsFor(ArgsPtr given) const override;
  Task<bool> Create(ArgsPtr args = nullptr) override;
  Task<> Suspend() override;
  Task<> Complete() override;
  Task<> Cover() override;
  Task<bool> Return(ArgsPtr args) override;
  void GiveUp() override;

 protected:
  /// What it takes when it is opened. Where nobody gives any, it gets new ones, if they can be made from nothing.
  struct ArgsKind {
    TypeId Type;
    std::string_view Name;
    ArgsPtr (*New)();
  };
  virtual const ArgsKind& TakenArgs() const = 0;
  /// Gives the template what its presenter offers.
  virtual ControllerBase& MakeController() = 0;
  /// Yields whether the view is ready to be shown.
  virtual Task<bool> BeginVisit(ArgsPtr args, bool isRestored) = 0;
  /// Whether the view comes back from behind another window, in the middle of its visit.
  bool Returns() const { return returns; }
  virtual Task<> ProcessOnSuspend() { return {}; }
  virtual Task<> ProcessOnComplete() { return {}; }

  ControllerBase& WaitedOn() override;
  ControllerBase& Presenter();

 private:
  ControllerBase* controller{};
  std::shared_ptr<const void> controllerHome;  // steps of this view that still run may need it after the view has gone
  bool created = false, returns = false;
  ArgsPtr visited;  // the arguments of this visit; others begin a new one
  std::optional<OneShot<>> creation;
};

/// The same with the types of its presenter and its arguments, for those that code drives.
template <class TController, class TArgs = NoArgs>
class ScreenComponent : public PresentedView {
 public:
  using ControllerType = TController;
  using ArgsType = TArgs;

  TController& GetController() { return static_cast<TController&>(Presenter()); }

 protected:
  virtual Task<bool> ProcessOnCreate(std::shared_ptr<TArgs> args) = 0;
  virtual Task<bool> ProcessOnRestore(std::shared_ptr<TArgs> args) = 0;

  std::shared_ptr<TArgs> args;

 private:
  const ArgsKind& TakenArgs() const override {
    static constexpr ArgsKind kind{&TypeMark<TArgs>, TypeName<TArgs>(), []() -> ArgsPtr {
                                     if constexpr (std::default_initializable<TArgs>) return Share(TArgs());
                                     else return nullptr;
                                   }};
    return kind;
  }
  ControllerBase& MakeController() override {
    auto& controller = OwnScope().template Get<TController>();
    BindController(Owner(), controller, bindings);
    return controller;
  }
  Task<bool> BeginVisit(ArgsPtr next, bool isRestored) override {
    args = next.As<TArgs>();
    return isRestored ? ProcessOnRestore(args) : ProcessOnCreate(args);
  }
};

namespace shown {

/// Whether a view can be shown: what its controller says, or yes when it has nothing to say.
Task<bool> Answer(bool canBeShown);
Task<bool> Answer(Task<> over);
inline Task<bool> Answer(Task<bool> answer) { return answer; }

}  // namespace shown

/// An ordinary view, which needs no code of its own: the template shows what its controller publishes. The controller
/// may have `Show(TArgs& args)`, which runs whenever the player comes: plain, or a task, which may answer whether the
/// view can be shown. A window that other windows have covered meanwhile stands as it was left. What may have changed
/// there is read anew by `Return()`.
template <class TController, class TArgs = NoArgs>
class WindowComponent : public ScreenComponent<TController, TArgs> {
 protected:
  Task<bool> ProcessOnCreate(std::shared_ptr<TArgs> args) override { return Show(std::move(args)); }
  Task<bool> ProcessOnRestore(std::shared_ptr<TArgs> args) override { return Show(std::move(args)); }

 private:
  Task<bool> Show(std::shared_ptr<TArgs> args) {
    auto& controller = this->GetController();
    if (this->Returns()) {
      if constexpr (requires { controller.Return(); }) controller.Return();
      return shown::Answer(true);
    }
    if constexpr (requires { controller.Show(*args); }) {
      if (!args) return shown::Answer(false);
      if constexpr (std::is_void_v<decltype(controller.Show(*args))>) controller.Show(*args);
      else return shown::Answer(controller.Show(*args));
    } else if constexpr (requires { controller.Show(); }) {
      if constexpr (std::is_void_v<decltype(controller.Show())>) controller.Show();
      else return shown::Answer(controller.Show());
    }
    return shown::Answer(true);
  }
};
