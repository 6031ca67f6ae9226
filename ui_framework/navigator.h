#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/same.h"
#include "ui_framework/hosts.h"
#include "ui_framework/screen_component.h"

/// What the wait for a window ends with when the player got elsewhere without having pressed anything in it.
struct NeverSeen : Cancelled {};

/// What became of a window that has something to tell.
enum class Telling {
  Read,    // and closed
  Left,    // for what the player has pressed in it
  Unseen,  // something else came before
};
Task<Telling> EndOf(Task<> window);

/// The one service through which the game moves between its screens. Whoever asks for a move may be gone before it ends,
/// since it often ends them: the move goes on. A window closes when whoever opened it stops.
class IGameNavigator : public Kept {
 public:
  enum Flags : int {
    None = 0,
    DoNotCloseExisting = 1,
    DoNotTransitionBeforeConfirmation = 2,
    DoNotTransitionBeforeExistingClosure = 4,
    DoNotReturnTo = 8,
    Preserve = 16,
    ForceOverlayLayer = 32,
    ForceSystemLayer = 64,
  };
  friend constexpr Flags operator|(Flags a, Flags b) { return static_cast<Flags>(static_cast<int>(a) | b); }

  virtual ~IGameNavigator() = default;

  // `MoveTo(navigator, ShopArgs{})` and `Open(navigator, ChestArgs{})` name what they lead to (`ui_framework/open.h`).
  // These take the key of a view that the game's data name. Each ends at once where the player may not enter.

  virtual Task<> MoveToComponent(std::string key, ArgsPtr args = nullptr, Flags flags = None) = 0;
  virtual Task<> MoveToScene(std::string key, ArgsPtr args = nullptr, Flags flags = None) = 0;
  /// Returns to the nearest earlier screen that may be returned to, after passing over so many.
  virtual Task<> MoveBack(int passOverAmount = 0) = 0;
  /// Whether the page in front was opened with these very arguments.
  virtual bool IsInFront(const ArgsPtr& args) const = 0;
  /// Forgets all scenes but the present one.
  virtual void ClearNavigationStack() = 0;
  /// Takes down all views that are not shown: another player may sign in next.
  virtual void ForgetViews() {}

  /// Opens a window and yields what its controller closes it with. A screen move cancels it.
  template <class TResult>
  Task<TResult> OpenWindow(std::string key, ArgsPtr args = nullptr, Flags flags = None) {
    auto result = co_await OpenWindow(std::move(key), std::move(args), flags, &TypeMark<TResult>);
    co_return result ? std::move(*result.template As<TResult>()) : TResult{};
  }
  Task<> OpenWindow(std::string key, ArgsPtr args = nullptr, Flags flags = None);

 protected:
  using WaitForEnd = std::function<Task<>(UcsComponent& view, StopToken stop)>;
  virtual Task<> ShowWindow(std::string key, ArgsPtr args, Flags flags, WaitForEnd waitForEnd) = 0;

 private:
  Task<ArgsPtr> OpenWindow(std::string key, ArgsPtr args, Flags flags, TypeId result);
};

/// One entry of the navigator's stacks. It is shared by the stack and the operation that made it.
struct NavigationDescription {
  enum class Types { Undefined, Scene, Component, Window };

  const std::string Key;
  const Types Type;
  ArgsPtr Args;  // the same at every return
  IGameNavigator::Flags Flags;

  Element Parent;
  Element Instance;
  std::string SceneInstanceName;
  StopSource CancellationTokenSource;
  bool IsCovered = false;  // a window, by a later one

  bool Has(IGameNavigator::Flags flag) const { return Flags & flag; }
};

/// Lets one navigation through at a time, in the order of their arrival. Those that still wait when the player leaves the
/// game never begin.
class NavigationGate {
 public:
  class Turn {
   public:
    Turn() = default;
    explicit Turn(NavigationGate& gate) : gate(&gate) {}
    Turn(Turn&& other) noexcept : gate(std::exchange(other.gate, nullptr)) {}
    ~Turn() { Leave(); }
    explicit operator bool() const { return gate; }
    /// Ends the turn early, before handing over to another navigation.
    void Leave() {
      if (auto* held = std::exchange(gate, nullptr)) held->busy = false;
    }

   private:
    NavigationGate* gate{};
  };

  /// Waits for its turn, and then for the work that earlier navigations have added.
  Task<Turn> Enter();
  /// After a moment the window comes in without a turn: the view that keeps all others waiting may itself be waiting
  /// for this window, which tells that something has failed.
  Task<Turn> EnterWithWindow();

  /// Stops when the player leaves the game: no view is waited for that still asks the server.
  StopToken Game() const { return game.get_token(); }

  /// Work that the next navigation must wait for.
  void Add(Task<> task) { buffer.push_back(std::move(task)); }
  Task<> Drain();

 private:
  struct Place;
  bool busy = false;
  std::deque<int> queue;
  int next = 0;
  StopSource game;
  CompositeDisposable leaving = SameGame::WhenOver([this] { std::exchange(game, StopSource()).request_stop(); });
  std::vector<Task<>> buffer;
};

class GameNavigator : public IGameNavigator {
 public:
  using Exposes = Interfaces<IGameNavigator>;

  GameNavigator(IUCSCameraManager& cameraController, IUCSLayoutManager& layoutController,
                IUCSAssetProvider& assetProvider, IUCSSceneManager& sceneController, IUCSGatekeeper& gatekeeper);
  ~GameNavigator() override;

  Task<> MoveToComponent(std::string key, ArgsPtr args, Flags flags) override;
  Task<> MoveToScene(std::string key, ArgsPtr args, Flags flags) override;
  Task<> MoveBack(int passOverAmount) override;
  bool IsInFront(const ArgsPtr& args) const override;
  void ClearNavigationStack() override;
  void ForgetViews() override;

  std::function<void(const std::string&)> NavigationErrorHandler;
  std::function<void(std::exception_ptr)> NavigationExceptionHandler;
  /// A scene could not be loaded, and the player still stands where they were.
  std::function<void(const std::string& key)> SceneFailureHandler;

  /// The age at which a cached view has expired, and how many views stay cached without ageing.
  int InstanceLifetime = 0;
  int InstanceQuantityAllowance = 0;

  int CachedInstances() const { return static_cast<int>(existingInstances.size()); }

 private:
  using Description = std::shared_ptr<NavigationDescription>;
  struct SceneEntry {
    Description Scene;
    std::vector<Description> Components;  // the last one is in front
  };
  using History = std::vector<SceneEntry>;
  /// Brings a component back into a scene that is entered anew; false when there is none to bring back.
  using RestoreTarget = std::function<Task<bool>(NavigationGate::Turn&)>;
  struct HiddenView {
    Element View;
    ArgsPtr Args;
  };
  struct CachedInstance {
    std::string Key;
    Element Instance;
    int Age = 0;
    std::weak_ptr<NavigationDescription> Window;  // lives until the window that shows the view has closed
  };
  struct WayBack {
    Description Active, Target;
    SceneEntry Scene;  // of the target, without it
    History Left;      // the history without the active entry, the target and all between
  };

  Task<> ShowWindow(std::string key, ArgsPtr args, Flags flags, WaitForEnd waitForEnd) override;
  Task<> ShowWindow(Description window, WaitForEnd waitForEnd);
  Task<Task<>> BringWindow(Description window, WaitForEnd waitForEnd);
  Task<> CloseWindow(Description window);
  Task<Description> ReturningWindow();
  Task<bool> CanReturn(const NavigationDescription& window);
  Task<> TransitionWindows(Description in, Description beneath);

  /// When the screen in front has finished its work.
  Task<NavigationGate::Turn> TakeTurn();
  /// Takes a turn of its own, or goes on with that of the way back to which it belongs. So does `EnterScene`.
  Task<> EnterComponent(std::string key, ArgsPtr args, Flags flags, NavigationGate::Turn given);
  Task<> ReturnToComponent(Description description, NavigationGate::Turn turn);
  Task<> TransitionToComponent(Description active, Description target, bool isMovingBack);
  /// These two answer whether the player has arrived.
  Task<bool> EnterScene(std::string key, ArgsPtr args, Flags flags, std::vector<Description> sceneStack,
                        RestoreTarget restoreTarget, NavigationGate::Turn given);
  Task<bool> LoadScene(std::string key, ArgsPtr args, Flags flags, std::vector<Description> sceneStack,
                       RestoreTarget restoreTarget, NavigationGate::Turn& turn);
  Task<> BehindLoadingFade(std::function<Task<>()> work);
  Task<> HideSceneStack(Scene scene);
  std::vector<HiddenView> ShownViews() const;
  Task<> ShowAgain(std::vector<HiddenView> hidden);
  Task<bool> CreateInSceneComponents(Scene scene, ArgsPtr args);

  /// Goes on with the turn of a move whose view could not be shown, so that no other comes between.
  Task<> MoveBack(int passOverAmount, NavigationGate::Turn given);
  std::optional<WayBack> FindWayBack(int passOverAmount) const;
  Task<bool> ReturnWithinScene(WayBack way);
  Task<bool> ReturnToScene(WayBack way, NavigationGate::Turn turn);

  /// With a sign for the player, who may have to wait for the server.
  Task<bool> CreateScreen(UcsComponent& component, ArgsPtr args);
  /// Stops when the player leaves the game.
  Task<bool> CreateInGame(UcsComponent& component, ArgsPtr args);
  Task<Element> AcquireInstance(std::string key, Element parent);
  Element AcquireTargetParent(Flags flags, bool asWindow) const;
  void AgeExistingInstances();
  bool IsNearOnTheWayBack(const Element& view) const;
  /// A view of this key that no window shows.
  CachedInstance* Cached(std::string_view key);

  Task<> Finish(Element view);
  /// Finishes the screen in front.
  Task<> FinishScreen();
  Task<> Close(Description description);
  void CloseWindowStack();
  void TryRewindStackToComponent(const std::string& key, const Description& leaving);
  void TryRewindStackToScene(const std::string& key);
  void PushScene(const std::string& key, ArgsPtr args, Flags flags, std::vector<Description> components);
  void Report(const std::string& text) const;

  IUCSCameraManager& cameraController;
  IUCSLayoutManager& layoutController;
  IUCSAssetProvider& assetProvider;
  IUCSSceneManager& sceneController;
  IUCSGatekeeper& gatekeeper;

  History uiStack;
  std::vector<Description> windowStack;
  std::vector<CachedInstance> existingInstances;
  NavigationGate gate;
  Disposable sceneLoaded;
};
