/*
 * Carries a view from its first creation through visits, covering and leaving to its end. Each
 * view gets a scope below the root one when it first needs it, and the components under its
 * element are injected from there. A presented view makes its controller once and keeps it: the
 * first Create that succeeds counts as creation, and later ones restore the same controller with
 * the arguments of the new visit. Leaving, in the view's scope, records whether the player has
 * gone.
 */
#include "ui_framework/screen_component.h"

#include <fmt/core.h>

#include "base/at_end.h"
#include "base/log.h"
#include "base/loop.h"
#include "engine/templates.h"
#include "engine/view_model.h"
#include "ui_framework/hosts.h"
#include "ui_framework/transitions.h"
#include "ui_framework/view_navigator.h"

Scope* UcsComponent::RootScope{};

Scope& UcsComponent::OwnScope() {
  if (!scope) {
    if (!RootScope) throw Error(Error::Kinds::Missing, "RootLifetimeScope was not properly initialized");
    scope = RootScope->MakeChild();
    scope->Single<Leaving>();
    scope->Single<ViewNavigator>();
  }
  return *scope;
}

void UcsComponent::InjectAll(const Element& element) {
  for (auto* component : element.GetAllBelow<Component>()) component->Inject(OwnScope());
}

Task<bool> UcsComponent::Create(ArgsPtr) {
  if (!scope) InjectAll(Owner());
  co_return true;
}

ControllerBase& UcsComponent::WaitedOn() {
  throw Error(Error::Kinds::NotImplemented, Owner().Name() + " has no controller to wait on");
}

Element UcsComponent::Instantiate(std::string_view file, const Element& parent) {
  auto made = Templates::MakeFile(file, parent, true);
  if (scope) InjectAll(made);
  return made;
}

void UcsComponent::OnStart() {
  if (!AllowCreateOnStart) return;
  // It captures nothing and takes the view as a parameter, because the closure is gone when
  // OnStart returns, while the task may still run.
  auto createItself = [](UcsComponent& view) -> Task<> {
    auto owner = view.Owner();
    if (co_await view.Create()) {
      co_await Transitions::TransitionInAndComplete(owner);
    } else {
      Log::Warning("Component: " + owner.Name() + ": creation failed");
    }
  };
  creating.Start(createItself(*this));
}

void UcsComponent::OnDestroyed() {
  // Running steps and bindings may use services of the scope, so the scope goes last.
  creating.StopAll();
  bindings.Dispose();
  scope.reset();
}

namespace {

/// What has begun with a visit ends when the view cannot be shown.
struct Visit {
  Visit(ControllerBase& controller, ArgsPtr args) : controller(controller) {
    controller.ShownWith = std::move(args);
    controller.BeginShowing();
    showing = controller.Showing();
  }
  ~Visit() {
    // A changed token means that this showing is no longer the current one, so a failed visit must
    // not end what came after it.
    if (!isReady && controller.Showing() == showing) controller.EndShowing();
  }
  ControllerBase& controller;
  StopToken showing;
  bool isReady = false;
};

}  // namespace

ArgsPtr PresentedView::ArgsFor(ArgsPtr given) const { return given ? given : TakenArgs().New(); }

Task<bool> PresentedView::Create(ArgsPtr args) {
  auto& taken = TakenArgs();
  if (args && !args.Is(taken.Type)) {
    if (taken.Type != &TypeMark<NoArgs>) {
      Log::Error(fmt::format("{} takes {}, not {}", Owner().Name(), taken.Name, args.TypeName()));
      co_return false;
    }
    // A view that takes nothing drops foreign arguments and gets its own, instead of failing.
    args = nullptr;
  }
  if (!args) args = taken.New();
  // Whoever comes during the first creation waits for it and restores with arguments of their own.
  while (creation) {
    // A copy, because the creator empties the optional before it completes. The loop looks again,
    // since after a failed creation the first to wake may have begun another.
    auto first = *creation;
    co_await first;
  }
  OwnScope().Get<Leaving>().IsOver = false;
  returns = false;
  if (controller) controller->IsCovered = false;
  if (created) {
    Visit visit(*controller, args);
    visit.isReady = co_await BeginVisit(args, true);
    auto* model = Owner().Get<ViewModel>();  // the view may have gone meanwhile
    // Coming back with the arguments of the last visit tells the model nothing.
    if (visit.isReady && model && std::exchange(visited, args) != args) model->TellVisit();
    co_return visit.isReady;
  }
  creation = OneShot<>();
  // Declared before the visit, so that it runs after it, on failure and exceptions too. Those who
  // wait then find it already settled whether the view is created.
  AtEnd letOthersIn([this] { std::exchange(creation, std::nullopt)->Complete(); });

  if (!controller) {
    controller = &MakeController();
    controllerHome = controller->Hold();
  }
  auto& entry = OwnScope().Get<IUCSEntryPoint>();
  co_await Until([&entry] { return entry.IsEntryInitializationCompleted(); });
  InjectAll(Owner());
  Visit visit(*controller, args);
  visited = args;
  co_return created = visit.isReady = co_await BeginVisit(args, false);
}

Task<> PresentedView::Suspend() {
  if (!controller) co_return;
  controller->EndShowing();
  auto last = ProcessOnSuspend();  // what is told now comes over the next page
  if (Owner()) OwnScope().Get<Leaving>().IsOver = true;
  co_await std::move(last);
}

Task<> PresentedView::Cover() {
  if (!controller) co_return;
  // The showing goes on and Leaving stays unset, so that a covered window can still navigate.
  controller->IsCovered = true;
  co_await ProcessOnSuspend();
}

Task<bool> PresentedView::Return(ArgsPtr args) {
  if (!created) return Create(std::move(args));
  returns = true;
  controller->IsCovered = false;
  // No new showing begins here, since Cover has not ended the old one.
  return BeginVisit(std::move(args), true);
}

void PresentedView::GiveUp() {
  if (!controller) return;
  controller->EndShowing();
  if (Owner()) OwnScope().Get<Leaving>().IsOver = true;
  controller->GiveUp();
}

Task<> PresentedView::Complete() {
  if (controller) co_await ProcessOnComplete();
}

ControllerBase& PresentedView::WaitedOn() {
  if (!controller) throw Error(Error::Kinds::Missing, "UcsComponent Controller was not properly initialized");
  return *controller;
}

ControllerBase& PresentedView::Presenter() {
  if (!controller) throw Error(Error::Kinds::Missing, "Trying to access uninitialized controller");
  return *controller;
}

Task<bool> shown::Answer(bool canBeShown) { co_return canBeShown; }
Task<bool> shown::Answer(Task<> over) {
  co_await std::move(over);
  co_return true;
}
