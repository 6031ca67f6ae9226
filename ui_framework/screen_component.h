#pragma once

#include <fmt/core.h>

#include <concepts>
#include <memory>
#include <optional>
#include <string_view>
#include <type_traits>

#include "base/container.h"
#include "base/log.h"
#include "base/loop.h"
#include "base/task.h"
#include "engine/element.h"
#include "ui_framework/args.h"
#include "ui_framework/bind.h"
#include "ui_framework/controller.h"
#include "ui_framework/hosts.h"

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

  /// Yields whether the view is ready to be shown.
  virtual Task<bool> Create(ArgsPtr args = nullptr);
  virtual Task<> Suspend() { co_return; }
  virtual Task<> Complete() { co_return; }

  /// Ends when the view's controller closes.
  Task<> AwaitClosure(StopToken stop) { return WaitedOn().AwaitClosure(std::move(stop)); }
  /// The controller's pending result, if it closes with a `TResult`.
  template <class TResult>
  std::optional<Task<TResult>> AwaitCompletion(StopToken stop) {
    auto* controller = dynamic_cast<Controller<TResult>*>(&WaitedOn());
    if (!controller) return std::nullopt;
    return controller->AwaitCompletion(std::move(stop));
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
template <class TController, class TArgs = NoArgs>
class ScreenComponent : public UcsComponent {
 public:
  using ControllerType = TController;
  using ArgsType = TArgs;

  TController& GetController() {
    if (!controller) throw Error(Error::Kinds::Missing, "Trying to access uninitialized controller");
    return *controller;
  }

  Task<bool> Create(ArgsPtr next = nullptr) override {
    auto own = next.template As<TArgs>();
    if (!own && next && !std::is_same_v<TArgs, NoArgs>) {
      Log::Error(fmt::format("{} takes {}, not {}", Owner().Name(), TypeName<TArgs>(), next.TypeName()));
      co_return false;
    }
    if constexpr (std::default_initializable<TArgs>) {
      if (!own) own = std::make_shared<TArgs>();
    }
    // Whoever comes during the first creation waits for it and restores with arguments of their own.
    while (creation) {
      auto first = *creation;
      co_await first;
    }
    args = std::move(own);
    if (created) {
      Visit visit(*controller);
      co_return visit.isReady = co_await ProcessOnRestore(args);
    }
    creation = OneShot<>();
    struct Over {
      std::optional<OneShot<>>& creation;
      ~Over() { std::exchange(creation, std::nullopt)->Complete(); }
    } over{creation};

    if (!controller) {
      controller = &OwnScope().template Get<TController>();
      controllerHome = controller->Hold();
      BindController(Owner(), *controller, bindings);
    }
    auto& entry = OwnScope().template Get<IUCSEntryPoint>();
    co_await Until([&entry] { return entry.IsEntryInitializationCompleted(); });
    InjectAll(Owner());
    Visit visit(*controller);
    co_return created = visit.isReady = co_await ProcessOnCreate(args);
  }

  Task<> Suspend() override {
    if (!controller) co_return;
    controller->EndShowing();
    co_await ProcessOnSuspend();
  }
  Task<> Complete() override {
    if (controller) co_await ProcessOnComplete();
  }

 protected:
  virtual Task<bool> ProcessOnCreate(std::shared_ptr<TArgs> args) = 0;
  virtual Task<bool> ProcessOnRestore(std::shared_ptr<TArgs> args) = 0;
  virtual Task<> ProcessOnSuspend() { co_return; }
  virtual Task<> ProcessOnComplete() { co_return; }

  ControllerBase& WaitedOn() override {
    if (!controller) throw Error(Error::Kinds::Missing, "UcsComponent Controller was not properly initialized");
    return *controller;
  }

  std::shared_ptr<TArgs> args;

 private:
  /// What has begun with a visit ends when the view cannot be shown.
  struct Visit {
    explicit Visit(ControllerBase& controller) : controller(controller) {
      controller.BeginShowing();
      showing = controller.Showing();
    }
    ~Visit() {
      if (!isReady && controller.Showing() == showing) controller.EndShowing();
    }
    ControllerBase& controller;
    StopToken showing;
    bool isReady = false;
  };

  TController* controller{};
  std::shared_ptr<const void> controllerHome;  // steps of this view that still run may need it after the view has gone
  bool created = false;
  std::optional<OneShot<>> creation;
};

/// An ordinary view, which needs no code of its own: the template shows what its controller publishes. The controller
/// may have `Show(TArgs& args)`, which runs at every creation and restoration: plain, or a task, which may answer
/// whether the view can be shown.
template <class TController, class TArgs = NoArgs>
class WindowComponent : public ScreenComponent<TController, TArgs> {
 protected:
  Task<bool> ProcessOnCreate(std::shared_ptr<TArgs> args) override { return Show(std::move(args)); }
  Task<bool> ProcessOnRestore(std::shared_ptr<TArgs> args) override { return Show(std::move(args)); }

 private:
  Task<bool> Show(std::shared_ptr<TArgs> args) {
    auto& controller = this->GetController();
    if constexpr (requires { controller.Show(*args); }) {
      if (!args) co_return false;
      using Answer = decltype(controller.Show(*args));
      if constexpr (std::is_same_v<Answer, Task<bool>>) co_return co_await controller.Show(*args);
      else if constexpr (std::is_same_v<Answer, bool>) co_return controller.Show(*args);
      else if constexpr (std::is_same_v<Answer, Task<>>) co_await controller.Show(*args);
      else controller.Show(*args);
    } else if constexpr (requires { controller.Show(); }) {
      if constexpr (std::is_void_v<decltype(controller.Show())>) controller.Show();
      else co_await controller.Show();
    }
    co_return true;
  }
};
