#include <algorithm>

#include "ui_framework/navigator.h"
#include "ui_framework/takes_presses.h"
#include "ui_framework/transitions.h"

using Transitions::SuspendAndTransitionOut;
using Transitions::TransitionInAndComplete;

namespace {

/// Its first answer is its last.
Task<> AwaitAnswer(Element window, Task<> end) {
  struct Presses {
    TakesPresses& taken;
    std::shared_ptr<const void> kept;  // the window may go first
    ~Presses() { taken.Now = false; }
  } presses{*window.Get<TakesPresses>(), window.Get<TakesPresses>()->Hold()};
  co_await std::move(end);
}

}  // namespace

Task<> IGameNavigator::OpenWindow(std::string key, ArgsPtr args, Flags flags) {
  co_await OpenWindow(std::move(key), std::move(args), flags, nullptr);
}

Task<ArgsPtr> IGameNavigator::OpenWindow(std::string key, ArgsPtr args, Flags flags, TypeId type) {
  auto result = std::make_shared<ArgsPtr>();
  auto keep = [](Task<ArgsPtr> closure, std::shared_ptr<ArgsPtr> result) -> Task<> {
    *result = co_await std::move(closure);
  };
  co_await ShowWindow(std::move(key), std::move(args), flags, [=](UcsComponent& view, StopToken stop) {
    return keep(view.AwaitClosure(std::move(stop), type), result);
  });
  co_return std::move(*result);
}

Task<> GameNavigator::ShowWindow(std::string key, ArgsPtr args, Flags flags, WaitForEnd waitForEnd) {
  if (!co_await gatekeeper.MayEnter(*this, key)) co_return;
  auto window = std::make_shared<NavigationDescription>(key, NavigationDescription::Types::Window, args, flags);
  struct Asker {
    StopSource window;
    ~Asker() { window.request_stop(); }
  } asker{window->CancellationTokenSource};
  co_await OnItsOwn(ShowWindow(std::move(window), std::move(waitForEnd)));
}

/// It comes and goes in good order, also when whoever asked for it is stopped on the way.
Task<> GameNavigator::ShowWindow(Description given, WaitForEnd waitForEnd) {
  auto window = std::move(given);  // at the end its view is free for the next one
  auto& key = window->Key;
  std::exception_ptr failure;
  Task<> answer;
  {
    auto turn = co_await gate.EnterWithWindow();
    if (!turn) window->Flags = window->Flags | DoNotCloseExisting;  // what is still on its way stays untouched
    auto parent = AcquireTargetParent(window->Flags, true);
    auto* cached = Cached(key);
    auto instance = cached ? cached->Instance : Element();
    if (instance) {
      cached->Window = window;
      instance.SetParent(parent, true);
    } else {
      instance = co_await assetProvider.Instantiate(key, parent, false);
      if (!instance) co_return Report("Instantiation on key: " + key + ": failed");
      instance.SetName(std::string_view(key).substr(key.rfind('/') + 1));
      std::erase_if(existingInstances, [&](auto& entry) { return !entry.Instance; });
      existingInstances.push_back({key, instance, 0, window});
    }
    window->Instance = instance;
    auto* component = instance.Get<UcsComponent>();
    if (!component) co_return Report("Component: " + instance.Name() + ": UcsComponent is not attached");
    instance.MoveLast();

    windowStack.push_back(window);  // from now on a screen move cancels it
    struct Opening {
      std::vector<Description>& stack;
      Description window;
      bool succeeded = false;
      ~Opening() {
        if (succeeded) return;
        std::erase(stack, window);
      }
    } opening{windowStack, window};
    component->AllowCreateOnStart = false;
    component->LockedAs = Lock::Window;
    if (!instance.Get<TakesPresses>()) instance.Add<TakesPresses>();
    if (!co_await component->Create(window->Args)) {
      co_return Report("Component: " + instance.Name() + ": creation failed");
    }
    // It may still be busy with its entrance when it is answered.
    answer = AwaitAnswer(instance, waitForEnd(*component, window->CancellationTokenSource.get_token()));
    if (!window->CancellationTokenSource.stop_requested()) {
      auto place = std::ranges::find(windowStack, window);
      auto beneath = place == windowStack.begin() ? nullptr : *(place - 1);
      co_await TransitionWindows(window, beneath, false);
      Lock::Unlock(Lock::Window);  // a handler of an earlier window, which led to this one, may still wait for it
    } else {
      co_await component->Suspend();  // it was made for nothing
    }
    opening.succeeded = true;
  }

  if (!window->Instance.Get<UcsComponent>()) co_return;  // it went with everything else
  try {
    co_await std::move(answer);
  } catch (const Cancelled&) {
    failure = std::current_exception();
    if (NavigationExceptionHandler) NavigationExceptionHandler(failure);
  } catch (...) {
    failure = std::current_exception();
  }
  co_await CloseWindow(window);
  if (failure) std::rethrow_exception(failure);
}

Task<> GameNavigator::CloseWindow(Description window) {
  bool wasInFront = !windowStack.empty() && windowStack.back() == window;
  std::erase(windowStack, window);
  if (!window->Instance.IsActive()) co_return;
  if (!wasInFront) co_return co_await SuspendAndTransitionOut(window->Instance);
  auto beneath = windowStack.empty() ? nullptr : windowStack.back();
  auto* component = beneath ? beneath->Instance.Get<UcsComponent>() : nullptr;
  if (component && (window->Has(DoNotCloseExisting) || co_await component->Create(beneath->Args))) {
    co_return co_await TransitionWindows(beneath, window, true);
  }
  co_await SuspendAndTransitionOut(window->Instance);
}

Task<> GameNavigator::TransitionWindows(Description in, Description out, bool returning) {
  if (!in->Instance) throw Error(Error::Kinds::InvalidOperation, "Transition to non existent instance");
  if (!out || !out->Instance || (!returning && in->Has(DoNotCloseExisting))) {
    co_await TransitionInAndComplete(in->Instance);
  } else if (returning && out->Has(DoNotCloseExisting)) {
    co_await SuspendAndTransitionOut(out->Instance);
  } else {
    co_await WhenAll(SuspendAndTransitionOut(out->Instance), TransitionInAndComplete(in->Instance));
  }
}

void GameNavigator::CloseWindowStack() {
  while (!windowStack.empty()) {
    auto top = windowStack.back();
    windowStack.pop_back();
    top->CancellationTokenSource.request_stop();
  }
}
