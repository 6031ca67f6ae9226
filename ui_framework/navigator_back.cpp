#include "base/at_end.h"
#include "base/log.h"
#include "ui_framework/navigator.h"

std::optional<GameNavigator::WayBack> GameNavigator::FindWayBack(int passOverAmount) const {
  auto mayBeOpened = [](const Description& entry) { return !entry->Has(DoNotReturnTo); };
  WayBack way{.Left = uiStack};
  auto& left = way.Left;
  while (!left.empty()) {
    auto& top = left.back();
    if (!way.Active) {
      if (top.Components.empty()) {
        way.Active = top.Scene;
        left.pop_back();
        continue;
      }
      way.Active = top.Components.back();
      top.Components.pop_back();
    }
    bool isWanted = --passOverAmount < 0;
    bool isScene = top.Components.empty();
    auto candidate = isScene ? top.Scene : top.Components.back();
    if (!isScene) top.Components.pop_back();
    way.Scene = top;
    if (isScene) left.pop_back();
    if (isWanted && mayBeOpened(candidate)) {
      way.Target = candidate;
      return way;
    }
  }
  return std::nullopt;
}

Task<> GameNavigator::MoveBack(int passOverAmount) { return OnItsOwn(MoveBack(passOverAmount, {})); }

Task<> GameNavigator::MoveBack(int passOverAmount, NavigationGate::Turn given) {
  const bool isAfterFailure = bool(given);
  if (uiStack.empty()) {
    Log::Warning("Move back task is failed successfully: ui stack is empty");
    co_return;
  }
  auto turn = given ? std::move(given) : co_await TakeTurn();
  auto way = FindWayBack(passOverAmount);
  if (!way) {
    Log::Warning("Move back task is failed successfully: active stack is empty");
    co_return;
  }
  auto startScene = uiStack.back().Scene->Key;
  auto before = std::exchange(uiStack, way->Left);

  bool isComponent = way->Target->Type == NavigationDescription::Types::Component;
  if (!isComponent || way->Scene.Scene->Key != startScene) {
    if (isComponent) uiStack.pop_back();      // the scene is entered anew
    if (!isAfterFailure) CloseWindowStack();  // a view that failed may have told why
    co_await gate.Drain();
    bool hasArrived = false;
    // A way that leads nowhere, or fails before the scene is there, leaves the history as it was.
    AtEnd stay([&, left = uiStack.size()] {
      if (!hasArrived && uiStack.size() <= left) uiStack = std::move(before);
    });
    hasArrived = co_await ReturnToScene(std::move(*way), std::move(turn));
    co_return;
  }
  if (!co_await ReturnWithinScene(std::move(*way))) co_await MoveBack(0, std::move(turn));
}

Task<bool> GameNavigator::ReturnWithinScene(WayBack way) {
  auto& [active, target, scene, left] = way;
  bool isReady = false;
  AtEnd stay([&] {  // the player stands where they were until the target is ready
    if (!isReady) uiStack.back().Components.push_back(active);
  });
  if (!target->Instance) target->Instance = co_await AcquireInstance(target->Key, target->Parent);
  if (auto* component = target->Instance.Get<UcsComponent>()) {
    component->AllowCreateOnStart = false;
    if (!active->Has(DoNotCloseExisting) && !co_await CreateScreen(*component, target->Args)) {
      Log::Warning("Component: " + target->Instance.Name() + ": creation failed");
      co_return false;
    }
  }
  isReady = true;
  if (auto* view = Cached(target->Key)) view->Age = 0;  // it will be among those that were left last
  co_await TransitionToComponent(active, target, true);
  co_return true;
}

Task<bool> GameNavigator::ReturnToScene(WayBack way, NavigationGate::Turn turn) {
  auto& [active, target, entry, left] = way;
  bool isComponent = target->Type == NavigationDescription::Types::Component;
  if (active->Has(DoNotCloseExisting)) {  // the scene underneath was never closed
    co_await Close(active);
    if (isComponent) entry.Components.push_back(target);
    uiStack.push_back(entry);
    co_return true;
  }
  auto restore = [this, active = active, target = target, isComponent](this auto,
                                                                       NavigationGate::Turn& turn) -> Task<bool> {
    if (active->Type != NavigationDescription::Types::Scene) co_await Close(active);
    if (!isComponent) co_return false;
    co_await ReturnToComponent(target, std::move(turn));
    co_return true;
  };
  co_return co_await EnterScene(entry.Scene->Key, entry.Scene->Args, entry.Scene->Flags, entry.Components, restore,
                                std::move(turn));
}
