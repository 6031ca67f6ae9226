#include "ui_framework/navigator.h"

#include <algorithm>
#include <ranges>

#include "base/at_end.h"
#include "base/log.h"
#include "base/loop.h"
#include "engine/picture.h"
#include "ui_framework/takes_presses.h"
#include "ui_framework/transitions.h"

using Transitions::SuspendAndTransitionOut;
using Transitions::TransitionInAndComplete;

GameNavigator::GameNavigator(IUCSCameraManager& cameraController, IUCSLayoutManager& layoutController,
                             IUCSAssetProvider& assetProvider, IUCSSceneManager& sceneController,
                             IUCSGatekeeper& gatekeeper)
    : cameraController(cameraController),
      layoutController(layoutController),
      assetProvider(assetProvider),
      sceneController(sceneController),
      gatekeeper(gatekeeper) {
  // The history begins with the scene on which the game started.
  if (auto first = Scenes::Active(); first.Root) PushScene(first.Name, nullptr, None, {});
  // Views of later scenes wait for the move that loads them, which has their arguments.
  sceneLoaded = Scenes::WasLoaded().Subscribe([](const Scene& scene) {
    for (auto& root : scene.Roots()) {
      if (auto* view = root.Get<UcsComponent>()) view->AllowCreateOnStart = false;
    }
  });
}

GameNavigator::~GameNavigator() { sceneLoaded.Dispose(); }

void GameNavigator::Report(const std::string& text) const {
  if (NavigationErrorHandler) NavigationErrorHandler(text);
}

bool GameNavigator::IsInFront(const ArgsPtr& args) const {
  return !uiStack.empty() && !uiStack.back().Components.empty() && uiStack.back().Components.back()->Args == args;
}

void GameNavigator::ClearNavigationStack() {
  if (uiStack.empty()) return Log::Warning("ClearStack is failed successfully: ui stack is empty");
  uiStack.erase(uiStack.begin(), uiStack.end() - 1);
}

void GameNavigator::PushScene(const std::string& key, ArgsPtr args, Flags flags, std::vector<Description> components) {
  auto scene = std::make_shared<NavigationDescription>(key, NavigationDescription::Types::Scene, args, flags);
  scene->SceneInstanceName = key;
  uiStack.push_back({scene, std::move(components)});
}

// ---- Components

namespace {

/// A page may open a window as it arrives: nobody is led elsewhere between the two.
Task<> Arrive(std::shared_ptr<Element> next) {
  constexpr int Moment = 2;
  auto way = std::move(next);
  co_await Frames(Moment);
}

}  // namespace

Task<> GameNavigator::MoveToComponent(std::string key, ArgsPtr args, Flags flags) {
  if (!co_await gatekeeper.MayEnter(*this, key)) co_return;
  CloseWindowStack();
  co_await OnItsOwn(EnterComponent(std::move(key), std::move(args), flags, {}));
}

Task<NavigationGate::Turn> GameNavigator::TakeTurn() {
  auto sign = layoutController.ShowLoading();
  auto turn = co_await gate.Enter();
  co_await FinishScreen();
  co_return turn;
}

Task<> GameNavigator::EnterComponent(std::string key, ArgsPtr args, Flags flags, NavigationGate::Turn given) {
  const bool isOnTheWayBack = bool(given);
  auto next = OnTheWay();
  auto turn = given ? std::move(given) : co_await TakeTurn();
  if (uiStack.empty()) throw Error(Error::Kinds::InvalidOperation, key + " has no scene to stand in");
  auto description = std::make_shared<NavigationDescription>(key, NavigationDescription::Types::Component, args, flags);
  description->Parent = AcquireTargetParent(flags, false);
  description->Instance = co_await AcquireInstance(key, description->Parent);
  // One that is shown already ends its visit before the next one begins.
  auto shown = uiStack.back().Components.empty() ? nullptr : uiStack.back().Components.back();
  bool comesAgain = shown && shown->Instance == description->Instance && shown->Instance.IsActive();
  if (comesAgain) co_await Close(shown);
  if (auto* component = description->Instance.Get<UcsComponent>()) {
    component->AllowCreateOnStart = false;
    component->LockedAs = Lock::Component;
    description->Args = component->ArgsFor(args);
    if (!co_await CreateScreen(*component, description->Args)) {
      Report("Component: " + description->Instance.Name() + ": creation failed");
      if (comesAgain) {
        (void)co_await component->Create(shown->Args);  // as it was
        co_await TransitionInAndComplete(description->Instance);
      }
      if (!isOnTheWayBack) co_return;
      uiStack.back().Components.push_back(description);
      co_return co_await MoveBack(0, std::move(turn));
    }
  }

  auto& [scene, components] = uiStack.back();
  auto leaving = components.empty() ? scene : components.back();  // the first component of a scene hides its own views
  // What is opened over the result of a battle stands where the player came from: who has lost returns there stronger.
  if (scene->Has(DoNotReturnTo) && !description->Has(DoNotCloseExisting) && uiStack.size() > 1) uiStack.pop_back();
  if (description->Has(Preserve)) {  // the way back leads over all that the player has come by, but for itself
    for (auto& entry : uiStack) {
      std::erase_if(entry.Components, [&](auto& component) { return component->Key == key; });
    }
  } else {
    TryRewindStackToComponent(key, leaving);
  }
  *next = description->Instance;
  co_await TransitionToComponent(leaving, description, false);
  Arrive(std::move(next)).Forget();
  AgeExistingInstances();
}

Task<> GameNavigator::ReturnToComponent(Description description, NavigationGate::Turn turn) {
  if (!description->Instance.IsActive()) {
    return EnterComponent(description->Key, description->Args, description->Flags, std::move(turn));
  }
  uiStack.back().Components.push_back(description);  // it stayed on the screen all the time
  return [](this auto) -> Task<> { co_return; }();
}

Task<bool> GameNavigator::CreateScreen(UcsComponent& component, ArgsPtr args) {
  auto sign = layoutController.ShowLoading();
  co_return co_await CreateInGame(component, std::move(args));
}

Task<bool> GameNavigator::CreateInGame(UcsComponent& component, ArgsPtr args) {
  auto creating = component.Create(std::move(args));
  TaskOwner both;  // it ends with this wait, however that ends
  both.Start(creating);
  co_return co_await EndWaitOn(gate.Game(), std::move(creating));
}

Task<Element> GameNavigator::AcquireInstance(std::string key, Element parent) {
  auto* cached = Cached(key);
  auto instance = cached ? cached->Instance : Element();
  if (instance) {
    instance.SetParent(parent);
  } else {
    instance = co_await assetProvider.Instantiate(key, parent, false);
    if (!instance) throw Error(Error::Kinds::Missing, "Instantiation failed on key: " + key);
    instance.SetName(std::string_view(key).substr(key.rfind('/') + 1));
  }
  if (auto* known = Cached(key)) {
    *known = {key, instance};
  } else {
    existingInstances.push_back({key, instance});
  }
  instance.MoveLast();
  co_return instance;
}

GameNavigator::CachedInstance* GameNavigator::Cached(std::string_view key) {
  auto found =
      std::ranges::find_if(existingInstances, [&](auto& entry) { return entry.Key == key && entry.Window.expired(); });
  return found == existingInstances.end() ? nullptr : &*found;
}

Element GameNavigator::AcquireTargetParent(Flags flags, bool asWindow) const {
  if (flags & ForceOverlayLayer) return layoutController.Overlay();
  if (flags & ForceSystemLayer) return layoutController.System();
  return asWindow ? layoutController.Overlay() : layoutController.Foreground();
}

Task<> GameNavigator::TransitionToComponent(Description active, Description target, bool isMovingBack) {
  if (!target->Instance) co_return;
  // What is shown stands in the history, also when a step of a view fails.
  AtEnd arrive([&] { uiStack.back().Components.push_back(target); });
  bool stays = target->Has(DoNotCloseExisting);
  if (isMovingBack && (stays || active->Has(DoNotCloseExisting))) {
    co_await Close(active);  // the target never left
  } else if (stays) {
    co_await TransitionInAndComplete(target->Instance);
  } else {
    bool oneAfterTheOther = active->Key == target->Key || target->Has(DoNotTransitionBeforeExistingClosure);
    if (oneAfterTheOther) {
      bool hasLeft = !isMovingBack && active->Instance && active->Instance == target->Instance;
      if (!hasLeft) co_await Close(active);
      co_await TransitionInAndComplete(target->Instance);
    } else {
      co_await WhenAll(Close(active), TransitionInAndComplete(target->Instance));
    }
  }
}

bool GameNavigator::IsNearOnTheWayBack(const Element& view) const {
  constexpr std::size_t Near = 3;  // the page in front, and the two before it
  auto& way = uiStack.back().Components;
  return std::ranges::any_of(way | std::views::reverse | std::views::take(Near),
                             [&](auto& page) { return page->Instance == view; });
}

/// What hidden views show counts as seen. While there are too many pictures, only those that were left last stay.
void GameNavigator::AgeExistingInstances() {
  constexpr int ShortLifetime = 3;
  bool isCrowded = Pictures::AreTooMany();
  int lifetime = isCrowded ? std::min(ShortLifetime, InstanceLifetime) : InstanceLifetime;
  int allowance = isCrowded ? 0 : InstanceQuantityAllowance;
  if (static_cast<int>(existingInstances.size()) <= allowance) return;
  std::vector<Element> expired;
  for (auto& entry : existingInstances) {
    if (entry.Age < lifetime) {
      ++entry.Age;
    } else {
      expired.push_back(entry.Instance);
    }
  }
  int surplus = static_cast<int>(expired.size()) - allowance;
  for (int i = 0; i < surplus; ++i) {
    auto entry = std::ranges::find(existingInstances, expired[i], &CachedInstance::Instance);
    if (expired[i].IsActive() || !entry->Window.expired() || IsNearOnTheWayBack(expired[i])) continue;
    existingInstances.erase(entry);
    expired[i].Destroy();
  }
}

void GameNavigator::ForgetViews() {
  std::erase_if(existingInstances, [](auto& entry) {
    bool isShown = entry.Instance.IsActive() || !entry.Window.expired();
    if (!isShown) entry.Instance.Destroy();
    return !isShown;
  });
}

// ---- Closing and rewinding

/// Work that hangs on the line goes on alone when the player leaves the game.
Task<> GameNavigator::Finish(Element view) {
  auto* component = view.Get<UcsComponent>();
  if (!component) co_return;
  try {
    auto finishing = component->Finish();
    SameGame isInGame;
    if (!finishing.IsDone()) co_await Until([&] { return finishing.IsDone() || !isInGame; });
    if (finishing.IsDone()) co_await std::move(finishing);
  } catch (const Cancelled&) {  // a move goes on without it
  } catch (...) {
    Log::Exception(std::current_exception(), view.Name() + " could not finish its work");
  }
}

Task<> GameNavigator::FinishScreen() {
  if (!uiStack.empty() && !uiStack.back().Components.empty()) {
    co_await Finish(uiStack.back().Components.back()->Instance);
  }
}

Task<> GameNavigator::Close(Description description) {
  std::vector<Task<>> leaving;
  if (description->Instance) leaving.push_back(SuspendAndTransitionOut(description->Instance));
  for (auto& scene : Scenes::Loaded()) {
    if (description->SceneInstanceName.empty() || scene.Name != description->SceneInstanceName) continue;
    for (auto& root : scene.Roots()) leaving.push_back(SuspendAndTransitionOut(root));
    break;
  }
  // What stayed shown underneath goes with it.
  if (!uiStack.empty()) {
    auto& [scene, components] = uiStack.back();
    if (!components.empty() && components.back()->Has(DoNotCloseExisting)) {
      components.pop_back();
      leaving.push_back(Close(components.empty() ? scene : components.back()));
    }
  }
  co_await WhenAll(std::move(leaving));
}

void GameNavigator::TryRewindStackToComponent(const std::string& key, const Description& leaving) {
  auto holds = [&](const SceneEntry& entry) {
    return std::ranges::any_of(entry.Components, [&](auto& component) { return component->Key == key; });
  };
  if (std::ranges::none_of(uiStack, holds)) return;
  while (!holds(uiStack.back())) uiStack.pop_back();

  auto& components = uiStack.back().Components;
  while (!components.empty()) {
    auto top = components.back();
    components.pop_back();
    if (top->Key == key) return;
    // The entry in front leaves by the hand-over that follows.
    if (top != leaving && top->Instance.IsActive()) gate.Add(SuspendAndTransitionOut(top->Instance));
  }
}

void GameNavigator::TryRewindStackToScene(const std::string& key) {
  auto found =
      std::ranges::find_if(uiStack.rbegin(), uiStack.rend(), [&](auto& entry) { return entry.Scene->Key == key; });
  if (found != uiStack.rend()) uiStack.erase(found.base() - 1, uiStack.end());
}

// ---- Scenes

namespace {

Task<> SuspendViewsOf(Scene scene) {
  for (auto& root : scene.Roots()) {
    if (auto* component = root.Get<UcsComponent>()) co_await component->Suspend();
  }
}

}  // namespace

Task<> GameNavigator::MoveToScene(std::string key, ArgsPtr args, Flags flags) {
  CloseWindowStack();
  if (flags & ForceSystemLayer) SameGame::End();
  co_await OnItsOwn(EnterScene(std::move(key), std::move(args), flags, {}, nullptr, {}));
}

Task<bool> GameNavigator::EnterScene(std::string key, ArgsPtr args, Flags flags, std::vector<Description> sceneStack,
                                     RestoreTarget restoreTarget, NavigationGate::Turn given) {
  bool mustLeave = !given && flags & ForceSystemLayer;  // the game, which waits for no page then
  auto turn = given ? std::move(given) : mustLeave ? co_await gate.Enter() : co_await TakeTurn();
  if (mustLeave) FinishScreen().Forget();
  auto loaded = Scenes::Loaded();
  auto found = std::ranges::find(loaded, key, &Scene::Name);
  if (found == loaded.end() || flags & DoNotReturnTo) {  // one battle has nothing of the one before
    bool arrived = false;
    co_await BehindLoadingFade(
        [&](this auto) -> Task<> { arrived = co_await LoadScene(key, args, flags, sceneStack, restoreTarget, turn); });
    co_return arrived;
  }

  auto scene = *found;
  bool created = true;
  if (Scenes::Active().Name != scene.Name) {
    co_await BehindLoadingFade([&](this auto) -> Task<> {
      co_await HideSceneStack(scene);
      Scenes::SetActive(scene.Name);
      if (restoreTarget) {
        co_await restoreTarget(turn);
      } else {
        created = co_await CreateInSceneComponents(scene, args);
      }
    });
  } else {
    auto create = [](GameNavigator& self, Scene scene, ArgsPtr args, bool& created) -> Task<> {
      created = co_await self.CreateInSceneComponents(std::move(scene), std::move(args));
    };
    auto clear = [](GameNavigator& self, Scene scene, Task<> coming) -> Task<> {
      co_await Until([&] { return coming.IsDone() || std::ranges::any_of(scene.Roots(), &Element::IsActive); });
      co_await self.HideSceneStack({});
    };
    gate.Add(SuspendViewsOf(scene));
    std::vector<Task<>> together{create(*this, scene, args, created)};
    together.push_back(clear(*this, scene, together.front()));  // what stands over the scene stays until it comes
    auto restore = [](RestoreTarget target, NavigationGate::Turn& turn) -> Task<> { co_await target(turn); };
    if (restoreTarget) together.push_back(restore(restoreTarget, turn));
    co_await WhenAll(std::move(together));
  }
  TryRewindStackToScene(key);
  PushScene(key, args, flags, std::move(sceneStack));
  if (!created) co_await MoveBack(0, std::move(turn));
  co_return true;
}

/// The player sees the screens again however the work ends.
Task<> GameNavigator::BehindLoadingFade(std::function<Task<>()> work) {
  std::exception_ptr failure;
  co_await cameraController.BlendToLoadingFade();
  try {
    co_await work();
  } catch (...) {
    failure = std::current_exception();
  }
  co_await cameraController.BlendToDefaultUi();
  if (failure) std::rethrow_exception(failure);
}

Task<bool> GameNavigator::LoadScene(std::string key, ArgsPtr args, Flags flags, std::vector<Description> sceneStack,
                                    RestoreTarget restoreTarget, NavigationGate::Turn& turn) {
  auto hidden = ShownViews();
  auto before = Scenes::Loaded();
  for (auto& scene : before) co_await HideSceneStack(scene);

  auto result = co_await sceneController.MoveToSceneAcync(key);
  if (!result.Succeeded || !result.Loaded) {
    Log::Error("MoveTo has failed on key: " + key);
    co_await ShowAgain(std::move(hidden));
    if (SceneFailureHandler) SceneFailureHandler(key);
    co_return false;
  }
  TryRewindStackToScene(key);
  PushScene(key, args, flags, std::move(sceneStack));
  // The scene's own views stay hidden behind the component that comes back.
  if (restoreTarget) std::ranges::for_each(result.Loaded->Roots(), [](auto& view) { view.SetActive(false); });
  if (!restoreTarget || !co_await restoreTarget(turn)) co_await CreateInSceneComponents(*result.Loaded, args);
  co_return true;
}

Task<> GameNavigator::HideSceneStack(Scene scene) {
  co_await gate.Drain();
  gate.Add(SuspendViewsOf(std::move(scene)));
  if (uiStack.empty() || uiStack.back().Components.empty()) co_return;
  auto& components = uiStack.back().Components;
  for (auto component = components.rbegin(); component != components.rend(); ++component) {
    if ((*component)->Instance) gate.Add(SuspendAndTransitionOut((*component)->Instance));
  }
  co_await gate.Drain();
}

std::vector<GameNavigator::HiddenView> GameNavigator::ShownViews() const {
  std::vector<HiddenView> shown;
  if (uiStack.empty()) return shown;
  for (auto& component : uiStack.back().Components) {
    if (component->Instance.IsActive()) shown.push_back({component->Instance, component->Args});
  }
  for (auto& root : Scenes::Active().Roots()) {
    if (root.IsActive() && root.Get<UcsComponent>()) shown.push_back({root, uiStack.back().Scene->Args});
  }
  return shown;
}

Task<> GameNavigator::ShowAgain(std::vector<HiddenView> hidden) {
  co_await gate.Drain();
  for (auto& [view, args] : hidden) {
    auto* component = view.Get<UcsComponent>();
    if (!component || co_await component->Create(args)) co_await TransitionInAndComplete(view);
  }
}

Task<bool> GameNavigator::CreateInSceneComponents(Scene scene, ArgsPtr args) {
  for (auto& root : scene.Roots()) {
    auto* component = root.Get<UcsComponent>();
    if (!component) continue;
    component->LockedAs = Lock::Component;
    if (!co_await component->Create(args)) {
      Log::Warning("Component: " + root.Name() + ": creation failed");
      co_return false;
    }
    co_await TransitionInAndComplete(root);
  }
  co_return true;
}
