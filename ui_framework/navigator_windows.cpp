#include <algorithm>

#include "base/at_end.h"
#include "base/log.h"
#include "base/loop.h"
#include "ui_framework/navigator.h"
#include "ui_framework/takes_presses.h"
#include "ui_framework/transitions.h"

using Transitions::CoverAndTransitionOut;
using Transitions::SuspendAndTransitionOut;
using Transitions::TransitionInAndComplete;

namespace {

/// What comes by itself comes before the next press, which may lead elsewhere: nobody would be told then. A window that
/// waits for the server keeps nobody for long.
Task<> KeepPressesOff(std::weak_ptr<const void> coming) {
  constexpr double Patience = 1;
  auto way = OnTheWay();
  co_await Until([&] { return coming.expired(); }, Patience);
}

bool HasBeenRead(const NavigationDescription& window) {
  auto* presses = window.Instance.Get<TakesPresses>();
  return presses && presses->HasTaken;
}

}  // namespace

Task<Telling> EndOf(Task<> window) {
  try {
    co_await std::move(window);
  } catch (const NeverSeen&) {
    co_return Telling::Unseen;
  } catch (const Cancelled&) {
    co_return Telling::Left;
  }
  co_return Telling::Read;
}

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
  AtEnd stopAsking([asked = window->CancellationTokenSource]() mutable { asked.request_stop(); });
  auto showing = ShowWindow(window, std::move(waitForEnd));
  try {
    co_await OnItsOwn(showing);
  } catch (const Cancelled&) {
    if (!showing.IsDone() && !HasBeenRead(*window)) throw NeverSeen{};  // whoever opened it was stopped
    throw;
  }
}

/// It comes and goes in good order, also when it cannot be shown, or whoever asked for it is stopped on the way.
Task<> GameNavigator::ShowWindow(Description given, WaitForEnd waitForEnd) {
  auto window = std::move(given);  // at the end its view is free for the next one
  std::exception_ptr failure;
  try {
    co_await co_await BringWindow(window, std::move(waitForEnd));
  } catch (const Cancelled&) {
    failure = HasBeenRead(*window) ? std::current_exception() : std::make_exception_ptr(NeverSeen{});
    if (NavigationExceptionHandler) NavigationExceptionHandler(failure);
  } catch (...) {
    failure = std::current_exception();
  }
  co_await CloseWindow(window);
  if (failure) std::rethrow_exception(failure);
}

/// Ends when the window stands, and yields the wait for its answer: it may be answered while it still comes in.
Task<Task<>> GameNavigator::BringWindow(Description window, WaitForEnd waitForEnd) {
  auto& key = window->Key;
  auto coming = std::make_shared<char>();
  KeepPressesOff(coming).Forget();
  SameGame isInGame;
  auto turn = co_await gate.EnterWithWindow();
  if (!isInGame && !window->Has(ForceSystemLayer)) throw Cancelled{};  // but for those that tell why
  if (!turn) window->Flags = window->Flags | DoNotCloseExisting;       // what is still on its way stays untouched
  auto parent = AcquireTargetParent(window->Flags, true);
  auto* cached = Cached(key);
  auto instance = cached ? cached->Instance : Element();
  if (instance) {
    cached->Window = window;
    instance.SetParent(parent, true);
  } else {
    instance = co_await assetProvider.Instantiate(key, parent, false);
    if (!instance) co_return Report("Instantiation on key: " + key + ": failed"), Task<>();
    instance.SetName(std::string_view(key).substr(key.rfind('/') + 1));
    std::erase_if(existingInstances, [&](auto& entry) { return !entry.Instance; });
    existingInstances.push_back({key, instance, 0, window});
  }
  window->Instance = instance;
  auto* component = instance.Get<UcsComponent>();
  if (!component) co_return Report("Component: " + instance.Name() + ": UcsComponent is not attached"), Task<>();
  instance.MoveLast();

  windowStack.push_back(window);  // from now on a screen move cancels it
  component->AllowCreateOnStart = false;
  component->LockedAs = Lock::Window;
  window->Args = component->ArgsFor(window->Args);
  auto* known = instance.Get<TakesPresses>();
  auto& presses = known ? *known : instance.Add<TakesPresses>();
  presses.From = TakesPresses::Never;
  presses.HasTaken = false;
  presses.Last.reset();
  auto creating =
      window->Has(ForceSystemLayer) ? component->Create(window->Args) : CreateInGame(*component, window->Args);
  if (!co_await std::move(creating)) {
    co_return Report("Component: " + instance.Name() + ": creation failed"), Task<>();
  }
  auto stop = window->CancellationTokenSource.get_token();
  auto answer = waitForEnd(*component, stop);
  if (stop.stop_requested()) {
    co_await component->Suspend();  // it was made for nothing
    co_return answer;
  }
  auto place = std::ranges::find(windowStack, window);
  auto beneath = place == windowStack.begin() ? nullptr : *(place - 1);
  auto standing = TransitionWindows(window, beneath);
  coming.reset();
  co_await std::move(standing);
  Lock::Unlock(Lock::Window);  // a handler of an earlier window, which led to this one, may still wait for it
  co_return instance ? answer : Task<>();  // it may have gone with everything else
}

Task<> GameNavigator::CloseWindow(Description window) {
  auto* presses = window->Instance.Get<TakesPresses>();
  if (presses) presses->From = TakesPresses::Never;  // its first answer is its last
  bool wasInFront = !windowStack.empty() && windowStack.back() == window;
  std::erase(windowStack, window);
  std::vector<Task<>> together{Finish(window->Instance)};
  if (wasInFront && !windowStack.empty()) co_await OnItsOwn(together.front());
  auto returning = wasInFront ? co_await ReturningWindow() : nullptr;
  if (window->Instance.IsActive()) together.push_back(SuspendAndTransitionOut(window->Instance));
  else if (auto* component = window->Instance.Get<UcsComponent>()) component->GiveUp();  // covered to its end
  if (returning) together.push_back(TransitionInAndComplete(returning->Instance));
  co_await WhenAll(std::move(together));
}

/// The one that the last window had covered, ready to be shown. One that cannot return ends, and its opener goes on.
Task<GameNavigator::Description> GameNavigator::ReturningWindow() {
  while (!windowStack.empty() && windowStack.back()->IsCovered) {
    auto window = windowStack.back();
    bool isReady = co_await CanReturn(*window);
    if (!window->IsCovered) break;  // another one that closed has brought it back
    // Meanwhile the player may have left, or have opened the next one.
    auto place = std::ranges::find(windowStack, window);
    bool hasLeft = place == windowStack.end();
    auto leavesItInView = [](auto& above) { return above->Has(DoNotCloseExisting); };
    if (isReady && !hasLeft && std::all_of(place + 1, windowStack.end(), leavesItInView)) {
      window->IsCovered = false;
      co_return window;
    }
    auto* component = window->Instance.Get<UcsComponent>();
    if (isReady && component) co_await component->Cover();
    if (isReady || hasLeft) break;
    windowStack.erase(place);
    if (component) component->GiveUp();
  }
  co_return nullptr;
}

Task<bool> GameNavigator::CanReturn(const NavigationDescription& window) {
  auto* component = window.Instance.Get<UcsComponent>();
  try {
    if (component && co_await component->Return(window.Args)) co_return true;
  } catch (const std::exception&) {
    Log::Exception(std::current_exception(), window.Key + " cannot return");
  }
  co_return false;
}

Task<> GameNavigator::TransitionWindows(Description in, Description beneath) {
  if (!in->Instance) throw Error(Error::Kinds::InvalidOperation, "Transition to non existent instance");
  if (!beneath || !beneath->Instance || in->Has(DoNotCloseExisting)) {
    co_return co_await TransitionInAndComplete(in->Instance);
  }
  beneath->IsCovered = true;
  co_await WhenAll(CoverAndTransitionOut(beneath->Instance), TransitionInAndComplete(in->Instance));
}

void GameNavigator::CloseWindowStack() {
  while (!windowStack.empty()) {
    auto top = windowStack.back();
    windowStack.pop_back();
    gate.Add(Finish(top->Instance));  // the next page may show what was done there
    top->CancellationTokenSource.request_stop();
  }
}
