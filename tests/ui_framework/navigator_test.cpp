/*
 * Drives a GameNavigator through screens, windows and scenes on an engine that moves only when a
 * test steps it. Views are made from a few small templates, and the name in their TestArgs decides
 * whether they are slow, fail, refuse or ask something; what happens to them goes into told, in
 * order. Host stands in for the services around the navigator. Moves that are begun without Await
 * overlap, which is how the tests reach the moments between two steps. State outside the fixture,
 * such as asking, workAfterAnswer and the default transitions, has to be put back by the test that
 * changes it.
 */
#include "ui_framework/navigator.h"

#include <array>
#include <random>
#include <set>

#include <gmock/gmock.h>

#include "base/log.h"
#include "engine/hand.h"
#include "engine/picture.h"
#include "engine/templates.h"
#include "tests/stepped_engine.h"
#include "ui_framework/links.h"
#include "ui_framework/transitions.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

std::vector<std::string> told;  // what happened to the views, in order
// Tells whether the navigator has really let go of a view, which told cannot show.
int controllersAlive = 0;
std::string asking;  // the step in which views named "asking" wait for an answer

// Name selects the behaviour in TestView, and Works is what creating or restoring returns. A test
// that keeps the pointer can change Works later, so that a view which opened well refuses to come
// back.
struct TestArgs {
  std::string Name{};
  bool Works = true;
};
ArgsPtr Named(std::string name, bool works = true) { return std::make_shared<TestArgs>(std::move(name), works); }

// newest is the controller made last, not the one shown last: a view from the cache makes none.
// The destructor does not reset it, so use it only while that view still exists.
struct TestController : Controller<int> {
  explicit TestController(IGameNavigator& navigator) : navigator(navigator) {
    ++controllersAlive;
    newest = this;
  }
  ~TestController() { --controllersAlive; }

  // The action goes on for workAfterAnswer seconds after its window has closed, which lets a test
  // press the button while the last press is still being dealt with.
  Task<> Open() {
    auto answer = co_await navigator.OpenWindow<int>("Window1", Named("asked"));
    told.push_back("answer " + std::to_string(answer));
    co_await Delay(workAfterAnswer);
  }
  void Answer(int offer) {
    // Counted before closing, so a test can tell a press that reached the action from one that
    // only landed on the button.
    ++answers;
    Close(offer);
  }

  static inline TestController* newest{};
  static inline double workAfterAnswer = 0;
  int answers = 0;
  // What the "yes" button gives as the result of a window: hence the 7 in so many expectations. A
  // window that refuses or cannot return gives 0.
  Property<int> Offer{7};
  IGameNavigator& navigator;
  FIELDS(Offer)
  ACTIONS(Open, Answer)
};

// The name chooses the behaviour. "slow", "hanging" and "endless" take 0.2, 3 and 60 seconds to be
// created or restored, and "busy" takes 0.2 to finish. "lost" throws when restored, "broken" when
// completed, "clinging" when suspended. "tells x" opens Window3 under the name x, and "asking"
// opens it in the step that the variable asking names.
struct TestView : ScreenComponent<TestController, TestArgs> {
  Task<bool> ProcessOnCreate(std::shared_ptr<TestArgs> args) override { return Say("create", args); }
  Task<bool> ProcessOnRestore(std::shared_ptr<TestArgs> args) override { return Say("restore", args); }
  Task<> ProcessOnSuspend() override {
    // Noted before anything can throw, so a failing suspension is in told as well.
    told.push_back("suspend " + name);
    isHere = false;
    if (name == "clinging") throw Error(Error::Kinds::Missing, name);
    co_await Ask("suspend");
  }
  Task<> ProcessOnComplete() override {
    isHere = true;
    if (name == "broken") throw Error(Error::Kinds::Missing, "broken");
    // "tells slow" opens a window named "slow", since the prefix has six characters. Forget lets
    // the page complete without waiting for that window.
    if (name.starts_with("tells "))
      GetController().navigator.OpenWindow<int>("Window3", Named(name.substr(6))).Forget();
    co_await Ask("complete");
  }
  // Shared by creating and restoring. The parameters are taken by value because the coroutine
  // outlives the call that started it. The entry is written before the delays, so told shows the
  // order in which steps begin, not the one in which they end.
  Task<bool> Say(std::string step, std::shared_ptr<TestArgs> args) {
    name = args ? args->Name : Owner().Name();
    told.push_back(step + " " + name);
    // Only the restoring of "lost" throws; it can be created like any other.
    if (step + name == "restorelost") throw Error(Error::Kinds::Missing, name);
    if (name == "slow") co_await Delay(0.2);
    if (name == "hanging") co_await Delay(3);
    if (name == "endless") co_await Delay(60);
    co_await Ask(step);
    // Without arguments a view counts as working, and its name is that of its element.
    co_return !args || args->Works;
  }
  Task<> Ask(std::string step) {
    if (name == "asking" && step == asking) {
      // The step waits for the answer, and the move waits for the step. If the navigator kept this
      // window waiting for the move, neither would ever end.
      co_await GetController().navigator.OpenWindow<int>("Window3", Named("why"), IGameNavigator::None);
    }
  }
  Task<> Finish() override {
    if (name == "busy") co_await Delay(0.2);
  }
  /// What the player has chosen here.
  TestArgs& Chosen() { return *args; }
  std::string name;
  // True from completion to suspension, so a view that was left properly has false here even if it
  // stays in the cache.
  bool isHere = false;
};

// Given to the navigator for each of its five constructor parameters, and to the views as
// IUCSEntryPoint through the root scope.
struct Host : IUCSLayoutManager,
              IUCSSceneManager,
              IUCSCameraManager,
              IUCSAssetProvider,
              IUCSEntryPoint,
              IUCSGatekeeper {
  Element foreground, overlay, system, world;
  bool ready = true, isCovered = false;
  // Keys that MayEnter refuses. An empty set lets everybody in.
  std::set<std::string> closed;
  Element Foreground() const override { return foreground; }
  Element Overlay() const override { return overlay; }
  Element System() const override { return system; }
  std::shared_ptr<const void> ShowLoading() override { return nullptr; }
  Task<LoadSceneResult> MoveToSceneAcync(std::string key) override {
    auto scene = Scenes::Load(key, world);
    // A key that was never registered as a scene gives no root. The result is then false without a
    // scene, which is how the tests bring about a failed load.
    co_return {static_cast<bool>(scene.Root), scene.Root ? std::optional(scene) : std::nullopt};
  }
  Task<> BlendToLoadingFade() override {
    // Set at once, before the frame of waiting, so a test can see afterwards whether each covering
    // was followed by an uncovering.
    isCovered = true;
    co_await NextFrame();
  }
  Task<> BlendToDefaultUi() override {
    isCovered = false;
    co_await NextFrame();
  }
  Task<Element> Instantiate(std::string key, Element parent, bool active) override {
    co_return Templates::Make(key, parent, active);
  }
  bool IsEntryInitializationCompleted() const override { return ready; }
  Task<bool> MayEnter(IGameNavigator&, std::string key) override {
    if (!closed.contains(key)) co_return true;
    co_await Delay(0.2);  // the player is told why
    co_return false;
  }
};

// Members are destroyed from the last to the first, so the navigator goes before the scope, the
// host and the engine it works with. The destructor's body runs earlier still: it removes the sink
// that writes into logged, and stops the work while all of them exist.
struct NavigatorTest : testing::Test {
  SteppedEngine engine;
  Host host;
  Scope root;
  std::unique_ptr<GameNavigator> navigator;
  std::vector<std::string> logged;

  NavigatorTest() {
    Log::SetSink([this](LogLevel, std::string_view line) { logged.emplace_back(line); });
    told.clear();
    Templates::ReadFrom(TEMPLATES);
    // Seven keys share one template, so they differ only in the name by which Hand finds them.
    for (auto key : {"A", "B", "C", "D", "Window1", "Window2", "Window3"}) Templates::View<TestView>(key, "View.qml");
    Templates::Scene("World", {"Title"});
    Templates::Scene("Other", {"Title"});
    Templates::View<TestView>("Title", "Title.qml");
    host.world = Templates::MakeFile("Layer.qml", engine.Canvas(), true);
    host.foreground = Templates::MakeFile("Layer.qml", engine.Canvas(), true);
    host.overlay = Templates::MakeFile("Layer.qml", engine.Canvas(), true);
    host.system = Templates::MakeFile("Layer.qml", engine.Canvas(), true);
    root.ExistingAs<IUCSEntryPoint>(host);
    root.Scoped<TestController>();
    // Set before the scene is loaded, since the views get their controllers from this scope.
    UcsComponent::RootScope = &root;
    Scenes::Load("World", host.world);
    navigator = std::make_unique<GameNavigator>(host, host, host, host, host);
    // Enough that no view is dropped for want of space. The tests of the cache lower it.
    navigator->InstanceQuantityAllowance = 100;
    root.ExistingAs<IGameNavigator>(*navigator);
    navigator->NavigationErrorHandler = [this](const std::string& text) { logged.push_back(text); };
    engine.Pass(0.5);
    // The scene's own view has left entries by now, which would disturb tests that compare told as
    // a whole.
    told.clear();
  }
  ~NavigatorTest() override {
    Log::SetSink({});
    Work::StopAll();
  }

  /// Lets a navigation run to its end.
  void Await(const AnyTask& task) {
    // At most 200 frames, about 3.3 seconds. What takes longer fails here instead of blocking the
    // run.
    for (int i = 0; i < 200 && !task.IsDone(); ++i) engine.Step(1.0 / 60);
    EXPECT_TRUE(task.IsDone());
  }

  /// The same, as a player who answers whatever is asked on the way.
  int Answer(const AnyTask& task) {
    int answers = 0;
    // About 17 seconds at most, as a move can be held up by several questions.
    for (int i = 0; i < 1000 && !task.IsDone(); ++i) {
      engine.Step(1.0 / 60);
      // Tap returns an empty text when the press has landed, so only those are counted.
      if (Hand::Find("Window3") && Hand::Tap("Window3/yes").empty()) ++answers;
    }
    EXPECT_TRUE(task.IsDone());
    return answers;
  }
};

}  // namespace

TEST_F(NavigatorTest, ScreensAndWindowsStackAnswerAndGoBack) {
  Await(navigator->MoveToComponent("A", Named("a"), IGameNavigator::None));
  // B may be covered by C, but is left out on the way back.
  Await(navigator->MoveToComponent("B", Named("b"), IGameNavigator::DoNotReturnTo));
  Await(navigator->MoveToComponent("C", Named("c"), IGameNavigator::None));
  EXPECT_THAT(told, testing::IsSupersetOf({"create a", "create b", "suspend a", "create c", "suspend b"}));

  told.clear();
  EXPECT_EQ(Hand::Tap("C/open"), "");
  engine.Pass(0.7);
  auto second = navigator->OpenWindow<int>("Window2", Named("second"), IGameNavigator::DoNotCloseExisting);
  engine.Pass(0.7);
  auto third = navigator->OpenWindow<int>("Window3", Named("third"));
  engine.Pass(0.7);
  // The second window left the first alone because it was opened with DoNotCloseExisting. The
  // third was not, and suspends only the one directly beneath it.
  EXPECT_THAT(told, ElementsAre("create asked", "create second", "create third", "suspend second"));
  EXPECT_EQ(Hand::Tap("Window3/yes"), "");
  Await(third);
  EXPECT_EQ(third.Result(), 7);
  EXPECT_EQ(Hand::Tap("Window2/yes"), "");
  Await(second);
  EXPECT_EQ(Hand::Tap("Window1/yes"), "");
  engine.Pass(0.7);
  EXPECT_EQ(told.back(), "answer 7");

  told.clear();
  UcsComponent::RootScope = nullptr;  // a cached screen makes nothing anew
  Await(navigator->MoveBack(0));      // past B
  EXPECT_THAT(told, ElementsAre("restore a", "suspend c"));
  EXPECT_TRUE(Hand::Find("A"));
  EXPECT_FALSE(Hand::Find("C"));
  // A, B, C and the three windows make six. The seventh controller belongs to the title view,
  // which the navigator does not count.
  EXPECT_EQ(navigator->CachedInstances(), 6);
  EXPECT_EQ(controllersAlive, 7);  // and the scene's own view
  EXPECT_THAT(logged, IsEmpty());
}

TEST_F(NavigatorTest, ScreensMoveOneAfterTheOther) {
  // All three are asked for at once. The third wants A again, which by then is cached and
  // therefore restored with the new arguments.
  auto first = navigator->MoveToComponent("A", Named("a"), IGameNavigator::None);
  auto second = navigator->MoveToComponent("B", Named("b"), IGameNavigator::None);
  auto third = navigator->MoveToComponent("A", Named("a2"), IGameNavigator::None);
  Await(third);
  // The next screen is created before the last one is suspended, so the player has something to
  // look at meanwhile.
  EXPECT_THAT(told, ElementsAre("create a", testing::_, "create b", "suspend a", "restore a2", "suspend b"));
}

TEST_F(NavigatorTest, MovesKeepTheirOrderWhileAWindowFinishesItsWork) {
  // "busy" needs 0.2 seconds to finish, and both moves are begun before that is over. If the first
  // were held up by it and the second not, A would be in front at the end.
  auto window = navigator->OpenWindow<int>("Window1", Named("busy"));
  engine.Pass(0.5);
  auto first = navigator->MoveToComponent("A", nullptr, IGameNavigator::None);
  auto second = navigator->MoveToComponent("B", nullptr, IGameNavigator::None);
  Await(first);
  Await(second);
  EXPECT_TRUE(Hand::Find("B"));
}

/// As by a link of the help to the screen over which it is open.
TEST_F(NavigatorTest, AScreenThatComesAgainEndsItsVisitFirst) {
  Await(navigator->MoveToComponent("A", Named("a"), IGameNavigator::None));
  told.clear();
  Await(navigator->MoveToComponent("A", Named("again"), IGameNavigator::None));
  // Between two different screens the new one comes first. Here both are the same instance, so it
  // has to be suspended before it can be restored.
  EXPECT_THAT(told, ElementsAre("suspend a", "restore again"));
  EXPECT_TRUE(Hand::Find("A"));
}

TEST_F(NavigatorTest, AMoveCancelsWindowsAlsoThoseThatAreStillOpening) {
  auto open = navigator->OpenWindow<int>("Window1", Named("open"));
  engine.Pass(0.5);
  auto opening = navigator->OpenWindow<int>("Window2", Named("opening"));
  // One short step: the second window has begun to open but does not stand yet.
  engine.Step(0.01);
  Await(navigator->MoveToComponent("A", Named("a"), IGameNavigator::None));
  engine.Pass(0.5);
  EXPECT_THROW(open.Result(), Cancelled);
  EXPECT_THROW(opening.Result(), Cancelled);
  EXPECT_FALSE(Hand::Find("Window1"));
  EXPECT_FALSE(Hand::Find("Window2"));
}

/// Leaving a view stops its tasks, also the one that leaves it.
TEST_F(NavigatorTest, AMoveGoesOnWithoutWhoeverAskedForIt) {
  // Captures nothing and takes its text by value, so the coroutine depends on no temporary.
  // "never" is reached only if the waiting goes on after the move.
  auto lead = [](IGameNavigator& navigator, std::string way) -> Task<> {
    if (way == "component") co_await navigator.MoveToComponent("B", Named("b"));
    if (way == "scene") co_await navigator.MoveToScene("Other", nullptr);
    if (way == "back") co_await navigator.MoveBack();
    told.push_back("never");
  };
  Await(navigator->MoveToComponent("A", Named("a"), IGameNavigator::None));
  Await(navigator->MoveToComponent("C", Named("c"), IGameNavigator::None));
  for (auto [way, arrived] : {std::pair{"back", "A"}, {"component", "B"}, {"scene", "TitleView"}}) {
    auto leaving = lead(*navigator, way);
    engine.Step(0.01);
    // Stops the one who asked, while the move is under way. The move itself has to arrive all the
    // same.
    leaving.Stop();
    EXPECT_TRUE(leaving.IsDone());
    engine.Pass(1);
    EXPECT_TRUE(Hand::Find(arrived)) << way;
  }
  EXPECT_THAT(told, testing::Not(testing::Contains("never")));
}

TEST_F(NavigatorTest, AWindowClosesWithWhoeverOpenedItAtAnyMoment) {
  struct SlowIn : InTransition {
    void Kill() override {}
    void Prepare() override {}
    Task<> Playback() override { co_await Delay(0.1); }
  };
  Transitions::ApplyDefaultIn([](const Element& view) { view.Add<SlowIn>(); });
  auto beneath = navigator->OpenWindow<int>("Window1", Named("beneath"));
  engine.Pass(0.5);
  // Creating "slow" takes 0.2 seconds and the transition 0.1. With steps of 0.08 the asker goes
  // before the first frame, at 0.08 while the view is being created, at 0.24 during its
  // transition, and at 2.4 when it has long been standing.
  for (int steps : {0, 1, 3, 30}) {
    {
      // Leaving this block destroys the owner and with it the task, which must close the window at
      // whatever point it is.
      TaskOwner asker;
      asker.Start(navigator->OpenWindow<int>("Window2", Named("slow")));
      for (int i = 0; i < steps; ++i) engine.Step(0.08);
    }
    engine.Pass(1);
    EXPECT_FALSE(Hand::Find("Window2")) << "after " << steps << " steps";
    EXPECT_TRUE(Hand::Find("Window1"));
  }
  // The defaults belong to no fixture, and would slow down the tests that follow.
  Transitions::ClearDefaults();
}

TEST_F(NavigatorTest, WhatIsNeverShownDoesNotGoOn) {
  Await(navigator->MoveToComponent("A", Named("a", false), IGameNavigator::None));
  // The refused view got a controller before it refused. What that started has to stop, though the
  // view was never left in the usual way.
  EXPECT_TRUE(TestController::newest->Showing().stop_requested());

  auto opening = navigator->OpenWindow<int>("Window2", Named("slow"));
  engine.Step(0.01);
  EXPECT_FALSE(TestController::newest->Showing().stop_requested());
  Await(navigator->MoveToComponent("A", Named("a"), IGameNavigator::None));
  EXPECT_THROW(opening.Result(), Cancelled);
  // It was never completed, but still gets its suspension, so that it can put away what it began.
  EXPECT_THAT(told, testing::Contains("suspend slow"));
}

TEST_F(NavigatorTest, AQuestionComesThroughInWhateverStepAViewAsksIt) {
  // "create" comes first, while A is still to be made. Later rounds find it in the cache and
  // restore it.
  for (auto step : {"create", "restore", "complete", "suspend"}) {
    SCOPED_TRACE(step);
    asking = step;
    // The three moves take A through creation, completion, suspension and restoring. So the
    // question comes up in one of them, whichever step it is bound to.
    int answers = Answer(navigator->MoveToComponent("A", Named("asking"), IGameNavigator::None));
    answers += Answer(navigator->MoveToComponent("B", Named("b"), IGameNavigator::None));
    answers += Answer(navigator->MoveBack(0));
    EXPECT_GT(answers, 0);
    answers = Answer(navigator->MoveToScene("Other", Named("asking"), IGameNavigator::None));
    answers += Answer(navigator->MoveToScene("Other", Named("asking"), IGameNavigator::None));
    answers += Answer(navigator->MoveToScene("World", nullptr, IGameNavigator::None));
    EXPECT_GT(answers, 0);
    auto window = navigator->OpenWindow<int>("Window1", Named("asking"));
    for (int i = 0; i < 200 && !window.IsDone(); ++i) {
      engine.Pass(0.05);
      // From the front to the back: a second copy of Window3, the first, then the window that
      // asks. One press in a round of 0.05 seconds is enough.
      for (auto button : {"Window3#1/yes", "Window3/yes", "Window1/yes"}) {  // whichever is in front
        if (Hand::Tap(button).empty()) break;
      }
    }
    EXPECT_TRUE(window.IsDone());
  }
  // The variable is shared by the whole program, and would make later views with this name ask
  // again.
  asking.clear();
}

TEST_F(NavigatorTest, TheReasonWhyAScreenDidNotOpenStaysUntilItIsRead) {
  Await(navigator->MoveToScene("Other", nullptr, IGameNavigator::None));
  // The scene refuses to come, and the window that tells why is opened before the move has ended.
  // Closing windows as part of the failed move would take the reason away unread.
  auto move = navigator->MoveToScene("Other", Named("closed", false), IGameNavigator::None);
  auto reason = navigator->OpenWindow<int>("Window1", Named("reason"));
  Await(move);
  engine.Pass(2);
  EXPECT_FALSE(reason.IsDone());
  EXPECT_EQ(Hand::Tap("Window1/yes"), "");
  Await(reason);
  EXPECT_EQ(reason.Result(), 7);
}

TEST_F(NavigatorTest, WhoComesBackFindsWhatTheyLeft) {
  Await(navigator->MoveToComponent("A", nullptr, IGameNavigator::None));  // by the footer, which names no tab
  // Nobody passed arguments, so the view works on some of its own. What it writes there has to be
  // in the history, or "second tab" would not be restored.
  Hand::Find("A").Get<TestView>()->Chosen().Name = "second tab";
  Await(navigator->MoveToComponent("B", nullptr, IGameNavigator::None));
  Await(navigator->MoveBack(0));
  EXPECT_THAT(told, testing::Contains("restore second tab"));

  auto window = navigator->OpenWindow<int>("Window1");
  engine.Pass(0.7);
  // A copy of the token, to be asked after the window is covered and after it has ended. Being
  // covered must not stop it, but the move to A must.
  auto showing = TestController::newest->Showing();
  auto over = navigator->OpenWindow<int>("Window2", Named("over"));
  engine.Pass(0.7);
  EXPECT_FALSE(Hand::Find("Window1"));
  EXPECT_FALSE(showing.stop_requested());  // what it counts or loads goes on
  EXPECT_EQ(Hand::Tap("Window2/yes"), "");
  Await(over);
  EXPECT_TRUE(Hand::Find("Window1"));
  Await(navigator->MoveToComponent("A", nullptr, IGameNavigator::None));
  EXPECT_TRUE(showing.stop_requested());
}

TEST_F(NavigatorTest, AWindowThatCannotReturnEndsAndTheOneBeneathComes) {
  auto first = navigator->OpenWindow<int>("Window1", Named("first"));
  engine.Pass(0.7);
  auto second = navigator->OpenWindow<int>("Window2", Named("second"));
  engine.Pass(0.7);
  // Changed while the window stands: it opened well, but refuses when the third one closes and it
  // should return. It then ends with 0, and the first comes into sight instead.
  Hand::Find("Window2").Get<TestView>()->Chosen().Works = false;
  auto third = navigator->OpenWindow<int>("Window3", Named("third"));
  engine.Pass(0.7);
  EXPECT_EQ(Hand::Tap("Window3/yes"), "");
  Await(third);
  Await(second);
  EXPECT_EQ(second.Result(), 0);
  EXPECT_EQ(Hand::Tap("Window1/yes"), "");
  Await(first);
  EXPECT_EQ(first.Result(), 7);
}

TEST_F(NavigatorTest, AWindowReturnsNeitherAfterAMoveNorBeforeTheNextOne) {
  for (std::string meanwhile : {"a move", "another window", "a window beside it"}) {
    SCOPED_TRACE(meanwhile);
    auto slow = navigator->OpenWindow<int>("Window1", Named("slow"));
    engine.Pass(0.7);
    auto over = navigator->OpenWindow<int>("Window2", Named("over"));
    engine.Pass(0.7);
    EXPECT_EQ(Hand::Tap("Window2/yes"), "");
    // Restoring "slow" takes 0.2 seconds, so after 0.05 it is still on its way back. Everything
    // below happens in that gap.
    engine.Step(0.05);  // the slow one is still getting ready
    if (meanwhile == "a move") {
      Await(navigator->MoveToComponent("A", nullptr, IGameNavigator::None));
      engine.Pass(0.7);
      EXPECT_FALSE(Hand::Find("Window1"));
      EXPECT_TRUE(slow.IsDone());
      continue;
    }
    bool covers = meanwhile == "another window";
    auto next = navigator->OpenWindow<int>("Window3", Named("next"),
                                           covers ? IGameNavigator::None : IGameNavigator::DoNotCloseExisting);
    engine.Pass(0.7);
    // A window that covers keeps the returning one out of sight until it is answered itself. One
    // opened beside it lets it come.
    EXPECT_EQ(static_cast<bool>(Hand::Find("Window1")), !covers);
    EXPECT_EQ(Hand::Tap("Window3/yes"), "");
    Await(next);
    EXPECT_EQ(Hand::Tap("Window1/yes"), "");
    Await(slow);
  }
}

TEST_F(NavigatorTest, AWindowThatDoesNotComeLeavesTheOnesBeneath) {
  for (std::string fault : {"refuses", "fails"}) {
    SCOPED_TRACE(fault);
    auto first = navigator->OpenWindow<int>("Window1", Named("first"));
    engine.Pass(0.7);
    auto second = navigator->OpenWindow<int>("Window2", Named("second"));
    engine.Pass(0.7);
    bool refuses = fault == "refuses";
    // The refusing window is slow, so the second can be answered before the refusal is known. The
    // failing one throws on completion, when the others have already made way, so the second has
    // to be brought back before it can be pressed.
    auto third = navigator->OpenWindow<int>("Window3", Named(refuses ? "slow" : "broken", !refuses));
    engine.Step(0.05);
    if (refuses) {
      EXPECT_EQ(Hand::Tap("Window2/yes"), "");  // while the third is on its way
    }
    Await(third);
    engine.Pass(0.7);
    EXPECT_FALSE(Hand::Find("Window3"));
    if (!refuses) {
      EXPECT_EQ(Hand::Tap("Window2/yes"), "");
    }
    Await(second);
    EXPECT_EQ(Hand::Tap("Window1/yes"), "");
    Await(first);
  }
}

TEST_F(NavigatorTest, TheWayBackBeginsWhereTheMoveBeforeItHasLed) {
  Await(navigator->MoveToComponent("A", Named("a"), IGameNavigator::None));
  auto scene = navigator->MoveToScene("Other", nullptr, IGameNavigator::None);
  // Asked for while the scene is still changing. The way back has to be worked out when its turn
  // comes, from "Other", and not from where the player stood at the time of the call.
  auto back = navigator->MoveBack(0);
  Await(scene);
  Await(back);
  EXPECT_EQ(Scenes::Active().Name, "World");
  EXPECT_TRUE(Hand::Find("A"));
}

TEST_F(NavigatorTest, AScreenThatGoesWhileItGetsReadyTakesNothingWithIt) {
  for (auto key : {"A", "B"}) Await(navigator->MoveToComponent(key, Named(key), IGameNavigator::None));
  // A number of controllers, not a view: the count while A and B are both cached.
  auto view = controllersAlive;
  auto back = navigator->MoveToComponent("A", Named("slow"), IGameNavigator::None);
  engine.Step(0.05);
  // Something other than the navigator destroys the view in the middle of its 0.2 seconds of
  // restoring. The move has to end nonetheless, and the controller must not be kept.
  host.foreground.Find("A").Destroy();
  Await(back);
  EXPECT_LT(controllersAlive, view);
}

/// Where the player was is written into them, also by an answer that comes long after.
TEST_F(NavigatorTest, ArgumentsLastAsLongAsAnybodyStillWorksForTheirScreen) {
  auto args = std::make_shared<TestArgs>("a");
  std::weak_ptr<TestArgs> left = args;
  // The exchange leaves the test without a share in the arguments, so the weak pointer shows
  // whether anybody else still has one.
  Await(navigator->MoveToComponent("A", std::exchange(args, nullptr), IGameNavigator::None));
  // Stands for a call that is still waiting for its answer. Once the history and the cache are
  // emptied, this alone keeps the arguments alive.
  auto work = TestController::newest->Hold();
  Await(navigator->MoveToScene("Other", nullptr, IGameNavigator::None));
  navigator->ClearNavigationStack();
  navigator->ForgetViews();
  engine.Pass(0.1);
  EXPECT_FALSE(left.expired());
  work = nullptr;
  EXPECT_TRUE(left.expired());
}

TEST_F(NavigatorTest, WindowsOfOneKindAreAnsweredOneByOne) {
  auto first = navigator->OpenWindow<int>("Window1", Named("first"));
  engine.Pass(0.7);
  auto second = navigator->OpenWindow<int>("Window1", Named("second"), IGameNavigator::DoNotCloseExisting);
  engine.Pass(0.7);
  // The second copy of a key is found under "#1", the first under the plain key. Answering one
  // must not give its result to the other.
  EXPECT_EQ(Hand::Tap("Window1#1/yes"), "");
  Await(second);
  EXPECT_EQ(second.Result(), 7);
  EXPECT_FALSE(first.IsDone());
  EXPECT_EQ(Hand::Tap("Window1/yes"), "");
  Await(first);
  EXPECT_EQ(first.Result(), 7);
}

// Takes a tenth of a second without changing anything to be seen, for opening or for closing,
// depending on Way. A test can then act in the middle of a transition.
template <class Way>
struct Slow : Way {
  void Kill() override {}
  void Prepare() override {}
  Task<> Playback() override { co_await Delay(0.1); }
};

TEST_F(NavigatorTest, AWindowIsAnsweredOnceAndNotBeforeItStands) {
  Transitions::ApplyDefaultIn([](const Element& view) { view.Add<Slow<InTransition>>(); });
  Transitions::ApplyDefaultOut([](const Element& view) { view.Add<Slow<OutTransition>>(); });
  for (int time = 0; time < 2; ++time) {  // the second time it comes from the cache
    auto window = navigator->OpenWindow<int>("Window1", Named("impatient"));
    engine.Pass(0.1);
    int before = TestController::newest->answers;
    // Returns how many of three presses reached the action. Each has to land on the button, so a
    // count of 0 means that the window refused them, not that the press missed.
    auto press = [&] {
      for (int presses = 0; presses < 3; ++presses) {
        EXPECT_EQ(Hand::Tap("Window1/yes"), "");
        engine.Step(1.0 / 60);
      }
      return TestController::newest->answers - before;
    };
    EXPECT_EQ(press(), 0);
    engine.Pass(0.5);
    // The closing transition keeps the button in sight, so the second and third press land as
    // well, but only the first may answer.
    EXPECT_EQ(press(), 1);
    Await(window);
    EXPECT_EQ(window.Result(), 7);

    auto answeredByItself = navigator->OpenWindow<int>("Window1", Named("late"));
    engine.Pass(0.1);
    // Closed by its own code before it stands. Presses that follow must neither count nor replace
    // the result 3 by 7.
    TestController::newest->Close(3);
    before = TestController::newest->answers;
    for (int i = 0; i < 100 && !answeredByItself.IsDone(); ++i) {
      (void)Hand::Tap("Window1/yes");
      engine.Step(1.0 / 60);
    }
    EXPECT_EQ(TestController::newest->answers, before);
    EXPECT_EQ(answeredByItself.Result(), 3);
  }
  Transitions::ClearDefaults();
}

/// Its call may hang for a minute.
TEST_F(NavigatorTest, WhoLeavesTheGameWaitsForNothingThatStillOpens) {
  for (bool isWindow : {false, true}) {
    Await(navigator->MoveToScene("World", nullptr, IGameNavigator::None));
    AnyTask opening = isWindow ? AnyTask(navigator->OpenWindow<int>("Window1", Named("endless")))
                               : AnyTask(navigator->MoveToComponent("A", Named("endless"), IGameNavigator::None));
    engine.Pass(0.5);
    // "endless" needs 60 seconds and Await gives up after 3.3, so the move can only pass if it
    // does not wait for the view that is opening.
    Await(navigator->MoveToScene("Other", nullptr, IGameNavigator::ForceSystemLayer));
    EXPECT_EQ(Scenes::Active().Name, "Other");
    EXPECT_TRUE(opening.IsDone());
    EXPECT_FALSE(Hand::Find("A") || Hand::Find("Window1"));
  }
}

/// Their openers may show them another time.
TEST_F(NavigatorTest, AWindowTellsWhetherItWasEverSeen) {
  for (auto* name : {"slow", "shown"}) {
    auto window = navigator->OpenWindow<int>("Window1", Named(name));
    // After 0.1 seconds "slow" is still being created, so it ends as NeverSeen. "shown" has stood
    // for a while by then and ends as Cancelled.
    engine.Pass(name == std::string("slow") ? 0.1 : 1);
    Await(navigator->MoveToComponent("A", nullptr, IGameNavigator::None));
    Await(window);
    if (name == std::string("slow")) EXPECT_THROW(window.Result(), NeverSeen);
    else EXPECT_THROW(window.Result(), Cancelled);
  }
}

/// A purchase, for example, is asked about in another window, and goes on when that has closed.
TEST_F(NavigatorTest, AWindowTakesTheNextPressWhenItHasDoneWithTheLast) {
  TestController::workAfterAnswer = 2;
  auto window = navigator->OpenWindow<int>("Window2", Named("shop"));
  engine.Pass(0.7);
  // Tells whether the press opened Window1. Tap must succeed either way: the button is there, only
  // its action may still be busy.
  auto press = [&] {
    EXPECT_EQ(Hand::Tap("Window2/open"), "");
    engine.Pass(0.7);
    return bool(Hand::Find("Window1"));
  };
  EXPECT_TRUE(press());
  EXPECT_EQ(Hand::Tap("Window1/yes"), "");
  engine.Pass(0.7);
  // The answer came 0.7 seconds ago and the action goes on for 2, so this press is not taken.
  // After two more seconds the next one is.
  EXPECT_FALSE(press());
  engine.Pass(2);
  TestController::workAfterAnswer = 0;
  EXPECT_TRUE(press());
}

TEST_F(NavigatorTest, AWindowOpensAgainWhileItIsStillClosing) {
  Transitions::ApplyDefaultOut([](const Element& view) { view.Add<Slow<OutTransition>>(); });
  auto first = navigator->OpenWindow<int>("Window1", Named("first"));
  engine.Pass(0.7);
  EXPECT_EQ(Hand::Tap("Window1/yes"), "");
  // The result comes only after the closing transition, so the second call finds the same window
  // on its way out.
  EXPECT_FALSE(first.IsDone());
  auto second = navigator->OpenWindow<int>("Window1", Named("second"));
  engine.Pass(0.7);
  EXPECT_EQ(Hand::Tap("Window1/yes"), "");
  Await(second);
  EXPECT_EQ(second.Result(), 7);
  Transitions::ClearDefaults();
}

/// As by a notice of the server that leads elsewhere.
TEST_F(NavigatorTest, AWindowThatIsLeftAsItReturnsBeginsAnewTheNextTime) {
  Transitions::ApplyDefaultIn([](const Element& view) { view.Add<Slow<InTransition>>(); });
  Transitions::ApplyDefaultOut([](const Element& view) { view.Add<Slow<OutTransition>>(); });
  // At 60 frames a second, 5 frames are about 0.08 seconds and 14 about 0.23.
  for (int frames : {5, 14}) {  // before it stands, and when it nearly does
    auto left = navigator->OpenWindow<int>("Window1", Named("left"));
    engine.Pass(0.7);
    // Stays valid after the window is left because the instance remains in the cache. Without a
    // suspension to match its completion, isHere would still be true.
    auto& view = *Hand::Find("Window1").Get<TestView>();
    auto over = navigator->OpenWindow<int>("Window2", Named("over"));
    engine.Pass(0.7);
    EXPECT_EQ(Hand::Tap("Window2/yes"), "");
    for (int i = 0; i < frames; ++i) engine.Step(1.0 / 60);
    Await(navigator->MoveToComponent("A", nullptr, IGameNavigator::None));
    engine.Pass(0.7);
    EXPECT_FALSE(view.isHere);

    auto next = navigator->OpenWindow<int>("Window1", Named("next"));
    engine.Pass(0.1);
    // The press lands while the window opens from the cache. If the interrupted return had left it
    // marked as standing, this would already answer it.
    EXPECT_EQ(Hand::Tap("Window1/yes"), "");
    engine.Pass(0.7);
    EXPECT_FALSE(next.IsDone()) << "it was answered before it stood";
    EXPECT_EQ(Hand::Tap("Window1/yes"), "");
    Await(next);
  }
  Transitions::ClearDefaults();
}

TEST_F(NavigatorTest, ACancelledWaitTakesNoLaterResult) {
  auto cancelled = navigator->OpenWindow<int>("Window1", Named("cancelled"));
  engine.Pass(0.7);
  Await(navigator->MoveToComponent("A", Named("a"), IGameNavigator::None));
  // Uses the same cached window, but asks for no result. The answer must end this wait and not be
  // handed to the cancelled one, which expected an int.
  auto withoutResult = navigator->OpenWindow("Window1", Named("without a result"), IGameNavigator::None);
  engine.Pass(0.7);
  EXPECT_EQ(Hand::Tap("Window1/yes"), "");
  Await(withoutResult);
}

TEST_F(NavigatorTest, AFailingViewBlocksNeitherTheSceneNorTheWayBack) {
  Await(navigator->MoveToComponent("A", Named("a"), IGameNavigator::None));
  auto screen = navigator->MoveToComponent("B", Named("broken"), IGameNavigator::None);
  Await(screen);
  // "broken" throws on completion, when B has already been created. The error belongs to whoever
  // waits for the move, and the way back to A stays open.
  EXPECT_THROW(screen.Result(), Error);
  Await(navigator->MoveBack(0));
  EXPECT_TRUE(Hand::Find("A"));
  EXPECT_FALSE(Hand::Find("B"));

  auto scene = navigator->MoveToScene("Other", Named("broken"), IGameNavigator::None);
  Await(scene);
  EXPECT_THROW(scene.Result(), Error);
  // The cover put up for loading has to be lifted on failure, too, or the player would see nothing
  // else.
  EXPECT_FALSE(host.isCovered);
}

TEST_F(NavigatorTest, AFailureStaysWithItsOwnMove) {
  Await(navigator->MoveToComponent("A", Named("lost"), IGameNavigator::None));
  Await(navigator->MoveToComponent("B", Named("b"), IGameNavigator::None));
  auto back = navigator->MoveBack(0);
  Await(back);
  // A cannot be restored. The error goes to this move, and B stays because nothing has replaced
  // it.
  EXPECT_THROW(back.Result(), Error);
  EXPECT_TRUE(Hand::Find("B"));
  Await(navigator->MoveToComponent("C", Named("c"), IGameNavigator::None));
  EXPECT_FALSE(Hand::Find("B"));

  // The view of this scene throws when it is suspended, so the fault shows up while leaving for
  // "World". The move after that must know nothing of it.
  Await(navigator->MoveToScene("Other", Named("clinging"), IGameNavigator::None));
  Await(navigator->MoveToScene("World", nullptr, IGameNavigator::None));
  auto next = navigator->MoveToComponent("A", Named("a"), IGameNavigator::None);
  Await(next);
  EXPECT_NO_THROW(next.Result());
}

TEST_F(NavigatorTest, AWayBackThatFailsLeavesAWayOn) {
  Await(navigator->MoveToScene("Other", Named("lost"), IGameNavigator::None));
  // Empties the history, so that behind A there is only the scene, whose view throws when
  // restored.
  navigator->ClearNavigationStack();
  Await(navigator->MoveToComponent("A", Named("a"), IGameNavigator::None));
  auto back = navigator->MoveBack(0);
  Await(back);
  EXPECT_THROW(back.Result(), Error);
  Await(navigator->MoveToComponent("B", Named("b"), IGameNavigator::None));
  EXPECT_TRUE(Hand::Find("B"));
}

TEST_F(NavigatorTest, AViewThatIsNotReadyLeavesThePlayerWhereTheyAre) {
  Await(navigator->MoveToComponent("A", Named("a"), IGameNavigator::None));
  Await(navigator->MoveToComponent("B", Named("b", false), IGameNavigator::None));
  EXPECT_THAT(logged, ElementsAre("Component: B: creation failed"));
  EXPECT_TRUE(Hand::Find("A"));
  told.clear();
  Await(navigator->MoveToComponent("B", Named("b2"), IGameNavigator::None));
  // A view that refused is not cached as if it were complete: the second attempt creates it again
  // instead of restoring it.
  EXPECT_EQ(told.front(), "create b2");  // only success counts as created
}

TEST_F(NavigatorTest, WhoMayNotEnterStaysWhereTheyAre) {
  Await(navigator->MoveToComponent("A", Named("a"), IGameNavigator::None));
  Await(navigator->MoveToComponent("B", Named("b"), IGameNavigator::None));
  auto open = navigator->OpenWindow<int>("Window1", Named("open"));
  engine.Pass(0.5);
  // Closed only after A has been visited, so the same key can be tried both as a new move and as
  // the way back.
  host.closed = {"A", "Window2"};
  told.clear();
  Await(navigator->MoveToComponent("A", Named("closed"), IGameNavigator::None));
  auto refused = navigator->OpenWindow<int>("Window2", Named("closed"));
  Await(refused);
  // A refusal is not an error for the caller: the result is 0, nothing is created, and the open
  // window is not cancelled.
  EXPECT_EQ(refused.Result(), 0);
  EXPECT_THAT(told, IsEmpty());
  EXPECT_TRUE(Hand::Find("B") && Hand::Find("Window1") && !open.IsDone());

  Await(navigator->MoveBack(0));  // who was there already comes back
  EXPECT_THAT(told, testing::Contains("restore a"));
}

TEST_F(NavigatorTest, ASceneThatCannotBeLoadedShowsAgainWhatWasHidden) {
  std::string failed;
  navigator->SceneFailureHandler = [&](const std::string& key) { failed = key; };
  Await(navigator->MoveToComponent("A", Named("a"), IGameNavigator::None));
  // No scene has this key, so loading fails after A was hidden for it. The handler gets the key
  // and A has to be shown again.
  Await(navigator->MoveToScene("Nowhere", nullptr, IGameNavigator::None));
  EXPECT_EQ(failed, "Nowhere");
  EXPECT_TRUE(Hand::Find("A"));
  Await(navigator->MoveToScene("Other", nullptr, IGameNavigator::None));
  EXPECT_FALSE(Hand::Find("A"));
  EXPECT_EQ(Scenes::Active().Name, "Other");

  Await(navigator->MoveBack(0));  // into the scene before, and its screen
  EXPECT_EQ(Scenes::Active().Name, "World");
  EXPECT_TRUE(Hand::Find("A"));
}

TEST_F(NavigatorTest, ASceneStaysHiddenBehindTheScreenThatComesBack) {
  for (auto key : {"A", "B"}) Await(navigator->MoveToComponent(key, Named(key), IGameNavigator::None));
  Await(navigator->MoveToScene("Other", nullptr, IGameNavigator::None));
  // The first root of the active scene. A screen over it hides it, so it may be active only when
  // no screen is left.
  auto isSceneSeen = [] { return Scenes::Active().Roots().front().IsActive(); };
  // The first step leads from "Other" to B in "World", the second to A, the third to the bare
  // scene. Loading "World" anew must not show its root under B.
  Await(navigator->MoveBack(0));
  EXPECT_TRUE(Hand::Find("B"));
  EXPECT_FALSE(isSceneSeen());
  Await(navigator->MoveBack(0));
  EXPECT_FALSE(isSceneSeen());
  Await(navigator->MoveBack(0));
  EXPECT_TRUE(isSceneSeen());
}

/// As from the result of a battle: the player is back where they prepared for it, and the next battle is a new one.
TEST_F(NavigatorTest, AScreenOpenedOverASceneWithoutReturnLeavesIt) {
  for (auto* key : {"B", "A"}) {  // a new one, and one that is already on the way back
    Await(navigator->MoveToComponent("A", Named("a"), IGameNavigator::None));
    Await(navigator->MoveToScene("Other", nullptr, IGameNavigator::DoNotReturnTo));
    // Kept to see two things: that the screen hides this scene, and that the next visit gets
    // another root instead of this one.
    auto first = Scenes::Active().Roots().front();
    Await(navigator->MoveToComponent(key, Named("next"), IGameNavigator::None));
    EXPECT_FALSE(first.IsActive()) << key;
    if (key == std::string("B")) {
      Await(navigator->MoveBack(0));
      EXPECT_TRUE(Hand::Find("A"));
    }
    Await(navigator->MoveToScene("Other", nullptr, IGameNavigator::DoNotReturnTo));
    EXPECT_NE(Scenes::Active().Roots().front(), first) << key;
    Await(navigator->MoveBack(0));
    EXPECT_EQ(Scenes::Active().Name, "World");
    EXPECT_TRUE(Hand::Find("A"));
  }
}

/// A page that prepares battles for several others leads back to the one from which it was opened.
TEST_F(NavigatorTest, AScreenThatPreservesTheHistoryGoesBackOverAllOthers) {
  for (auto* key : {"A", "B", "C"}) Await(navigator->MoveToComponent(key, Named(key), IGameNavigator::None));
  // B was in the history between A and C. Preserve moves it to the end, A, C, B, so the way back
  // leads to C and then straight to A.
  Await(navigator->MoveToComponent("B", Named("b"), IGameNavigator::Preserve));
  for (auto* key : {"C", "A"}) {
    Await(navigator->MoveBack(0));
    EXPECT_TRUE(Hand::Find(key)) << key;
  }
}

TEST_F(NavigatorTest, AMoveDuringTheWayBackIntoASceneGoesOnThere) {
  Await(navigator->MoveToComponent("A", Named("a"), IGameNavigator::None));
  Await(navigator->MoveToScene("Other", nullptr, IGameNavigator::None));
  auto back = navigator->MoveBack(0);
  // Asked for while the way back still has to load "World". It has to wait and then open there,
  // not in the scene that is being left.
  auto screen = navigator->MoveToComponent("B", Named("b"), IGameNavigator::None);
  Await(back);
  Await(screen);
  EXPECT_EQ(Scenes::Active().Name, "World");
  Await(navigator->MoveToComponent("C", Named("c"), IGameNavigator::None));
  Await(navigator->MoveBack(0));
  // Either is accepted. What matters is that the history still leads to a screen.
  EXPECT_TRUE(Hand::Find("A") || Hand::Find("B"));
}

TEST_F(NavigatorTest, AWayBackPastAScreenThatCannotReturnIsOneMove) {
  // The test keeps these arguments so that B can open now and refuse later. Being slow, B takes
  // 0.2 seconds over its refusal.
  auto middle = std::make_shared<TestArgs>("slow");
  Await(navigator->MoveToComponent("A", Named("a"), IGameNavigator::None));
  Await(navigator->MoveToComponent("B", middle, IGameNavigator::None));
  Await(navigator->MoveToComponent("C", Named("c"), IGameNavigator::None));
  middle->Works = false;
  auto back = navigator->MoveBack(0);
  // Waits behind the whole way back. It must not slip in between the refusal of B and the
  // restoring of A.
  auto next = navigator->MoveToComponent("C", Named("again"), IGameNavigator::None);
  Await(back);
  Await(next);
  EXPECT_TRUE(Hand::Find("C"));
  EXPECT_THAT(told, testing::IsSupersetOf({"restore a", "restore again"}));
}

TEST_F(NavigatorTest, GoingBackWithNowhereToGoKeepsTheHistory) {
  Await(navigator->MoveToComponent("A", Named("a"), IGameNavigator::None));
  Await(navigator->MoveBack(5));
  EXPECT_TRUE(Hand::Find("A"));
  // A move after the failed way back shows that the navigator still knows A as the screen to be
  // replaced.
  Await(navigator->MoveToComponent("B", Named("b"), IGameNavigator::None));
  EXPECT_FALSE(Hand::Find("A"));
}

/// Somebody who waits for nothing, whatever is still on its way.
TEST_F(NavigatorTest, WhoeverIsInAHurryGetsOn) {
  Transitions::ApplyDefaultIn([](const Element& view) { view.Add<Slow<InTransition>>(); });
  Transitions::ApplyDefaultOut([](const Element& view) { view.Add<Slow<OutTransition>>(); });
  IGameNavigator& game = *navigator;
  // A fixed seed repeats the same steps in every run of a build, so a failing round can be run
  // again.
  std::minstd_rand chance(7);
  auto below = [&](unsigned most) { return chance() % most; };
  // One in ten refuses to open or to return.
  auto args = [&] { return Named(std::array{"quick", "slow", "busy"}[below(3)], below(10) > 0); };
  auto answer = [] {
    for (std::string window : {"Window3", "Window2", "Window1"}) {
      // The copy opened last lies in front, so the highest number is tried first and the plain key
      // last. Returns at the first press that lands.
      for (auto* copy : {"#5", "#4", "#3", "#2", "#1", ""}) {
        if (Hand::Tap(window + copy + "/yes").empty()) return true;
      }
    }
    return false;
  };
  // The navigator is not set up anew between rounds, so each begins with the history and cache of
  // those before. The first failure ends the loop, as later ones would only follow from it.
  for (int round = 0; round < 100 && !HasFailure(); ++round) {
    std::string did;
    std::vector<AnyTask> begun;
    for (int step = 0; step < 12; ++step) {
      // 0 opens a window, 1 answers one, 2 and 3 move to a screen, 4 to a scene, 5 and 6 go back,
      // and 7 stops one of the tasks begun so far. These digits are what the trace shows on
      // failure.
      auto what = below(8);
      did += " " + std::to_string(what);
      if (what < 1) begun.push_back(game.OpenWindow<int>("Window" + std::to_string(1 + below(3)), args()));
      else if (what < 2) answer();
      else if (what < 4) begun.push_back(game.MoveToComponent(std::array{"A", "B", "C"}[below(3)], args()));
      else if (what < 5) begun.push_back(game.MoveToScene(below(2) ? "World" : "Other"));
      else if (what < 7) begun.push_back(game.MoveBack());
      else if (!begun.empty()) begun[below(unsigned(begun.size()))].Stop();
      engine.Pass(std::array{0.0, 0.02, 0.1, 0.2, 0.4}[below(5)]);
    }
    // Twelve seconds of answering, enough for what is still under way. A task that is not done
    // after that hangs.
    for (int i = 0; i < 60; ++i) {
      answer();
      engine.Pass(0.2);
    }
    SCOPED_TRACE(did);
    EXPECT_TRUE(std::ranges::all_of(begun, &AnyTask::IsDone));
    // One more ordinary move: whatever the round has done, it must arrive and leave nothing else
    // in sight.
    Await(game.MoveToComponent("A", nullptr, IGameNavigator::None));
    engine.Pass(0.5);
    EXPECT_TRUE(Hand::Find("A"));
    for (auto* left : {"B", "C", "TitleView", "Window1", "Window2", "Window3"}) EXPECT_FALSE(Hand::Find(left)) << left;
  }
  Transitions::ClearDefaults();
}

TEST_F(NavigatorTest, APageComesWithinAQuarterOfASecondOnEveryDevice) {
  Await(navigator->MoveToComponent("A", Named("A"), IGameNavigator::None));
  for (auto [key, perSecond] : {std::pair("B", 8), {"A", 60}, {"B", 240}}) {
    auto move = navigator->MoveToComponent(key, Named(key), IGameNavigator::None);
    int frames = 0;
    for (; !move.IsDone(); ++frames) engine.Step(1.0 / perSecond);
    // A limit in frames: 2 at 8 a second, 15 at 60 and 60 at 240. A move that waits for a fixed
    // number of frames would fail on the slow device, one that waits too long on the fast ones.
    EXPECT_LE(frames, perSecond / 4) << perSecond;
  }
}

TEST_F(NavigatorTest, OnlyExpiredAndHiddenViewsLeaveTheCache) {
  navigator->InstanceQuantityAllowance = 1;
  // With room for one and a short lifetime the first screens expire during the five moves. The one
  // in sight must stay even so.
  navigator->InstanceLifetime = 1;
  for (auto key : {"A", "B", "C", "A", "B"}) Await(navigator->MoveToComponent(key, Named(key), IGameNavigator::None));
  EXPECT_LE(navigator->CachedInstances(), 3);
  EXPECT_TRUE(Hand::Find("B"));
}

TEST_F(NavigatorTest, WhileThereAreTooManyPicturesOnlyTheViewsThatWereLeftLastStay) {
  // Both high enough that neither drops a view here, so only the limit for pictures can.
  navigator->InstanceQuantityAllowance = navigator->InstanceLifetime = 10;
  // With a limit of 1 the four screens stay. No amount of pictures can keep to -1, so the views
  // left longest ago go and three remain.
  for (auto [limit, kept] : {std::pair(1, 4), {-1, 3}}) {
    Pictures::SetLimit(limit);
    for (auto key : {"D", "C", "A", "B", "A", "B", "A", "B"}) {
      Await(navigator->MoveToComponent(key, Named(key), IGameNavigator::None));
    }
    EXPECT_EQ(navigator->CachedInstances(), kept);
  }
  // The limit is shared by the whole program, so later tests need a usual one again: 128 times 2
  // to the 20th.
  Pictures::SetLimit(128 << 20);
}

TEST_F(NavigatorTest, LinksAnswerThePointer) {
  Label text(Templates::MakeFile("Links.qml", engine.Canvas(), true).Find("text"));
  auto tell = [](std::string what) { return [what](TextLink link) { told.push_back(what + " " + link.Id); }; };
  OnLinkEnter(text, tell("enter"));
  OnLinkExit(std::vector{text}, tell("leave"));
  // Clicks last as long as this binding, which is disposed of below.
  auto binding = OnLinkClick(text, tell("click"));
  EXPECT_EQ(Hand::Press("text"), "");
  engine.Step(0.1);
  Hand::Release();
  engine.Step(0.1);
  // A press elsewhere takes the pointer off the link, which is what reports the leaving.
  EXPECT_EQ(Hand::Tap("elsewhere"), "");
  engine.Step(0.1);
  EXPECT_THAT(told, ElementsAre("enter help", "click help", "leave help"));

  binding.Dispose();
  auto screen = Lock::TryAcquire(Lock::Component);  // a button's handler is still running
  EXPECT_EQ(Hand::Tap("text"), "");
  engine.Step(0.1);
  // Still three entries: the press lands on the text, but with the lock held and the binding gone
  // neither "enter" nor "click" is told.
  EXPECT_EQ(told.size(), 3);
}

/// A window may have led the player away: nobody else waits for the move then.
TEST_F(NavigatorTest, NothingAroundAPageTakesAPressUntilItHasBeenLeft) {
  Await(navigator->MoveToComponent("A", nullptr, IGameNavigator::None));
  // Stands for what surrounds a page: it lies on the canvas itself, outside the layers in which
  // the navigator puts its views.
  Label header(Templates::MakeFile("Links.qml", engine.Canvas(), true).Find("text"));
  int presses = 0;
  auto binding = OnLinkClick(header, [&](TextLink) { ++presses; });
  auto move = navigator->MoveToComponent("B", Named("slow"), IGameNavigator::None);
  // Half of the 0.2 seconds that "slow" needs. The press lands on the text, but its handler must
  // not run while the move is under way.
  engine.Pass(0.1);
  EXPECT_EQ(Hand::Tap("text"), "");
  Await(move);
  EXPECT_EQ(presses, 0);
  engine.Pass(0.1);
  EXPECT_EQ(Hand::Tap("text"), "");
  engine.Step(0.1);
  EXPECT_EQ(presses, 1);
}

/// An answer can come late, and what it opens would stand over the next page, or over the title.
TEST_F(NavigatorTest, AViewThatHasBeenLeftOpensNothingAndLeadsNowhere) {
  Await(navigator->MoveToComponent("A", nullptr, IGameNavigator::None));
  // The navigator as the controller of A received it, and not the one the test holds. Fetched
  // before B is made, since newest then belongs to B.
  auto& left = TestController::newest->navigator;
  Await(navigator->MoveToComponent("B", nullptr, IGameNavigator::None));
  auto window = left.OpenWindow("Window1");
  left.MoveToComponent("C").Forget();
  left.MoveBack().Forget();
  engine.Pass(0.5);
  EXPECT_FALSE(Hand::Find("Window1"));
  // The call does not fail at once or wait for ever: the task ends, and tells its opener that
  // nobody saw the window.
  EXPECT_THROW(window.Result(), NeverSeen);
  EXPECT_TRUE(Hand::Find("B"));

  Await(navigator->MoveBack(0));
  // The very same reference works again once A is back, so the refusal depends on whether its view
  // is showing.
  left.OpenWindow("Window1").Forget();
  engine.Pass(0.5);
  EXPECT_TRUE(Hand::Find("Window1"));
}

/// Who is quick would never be told what the page has to say. One that hangs on the line keeps nobody.
TEST_F(NavigatorTest, NothingAroundAPageTakesAPressBeforeItsFirstWindow) {
  Label header(Templates::MakeFile("Links.qml", engine.Canvas(), true).Find("text"));
  int presses = 0;
  auto binding = OnLinkClick(header, [&](TextLink) { ++presses; });
  // "slow" comes after 0.2 seconds, "hanging" after 3. The loop lasts 100 frames, about 1.7
  // seconds, so the second window never appears in it.
  for (auto* window : {"slow", "hanging"}) {
    presses = 0;
    auto move = navigator->MoveToComponent("A", Named("tells " + std::string(window)), IGameNavigator::None);
    for (int i = 0; i < 100 && !Hand::Find("Window3"); ++i) {
      EXPECT_EQ(Hand::Tap("text"), "");
      // From here the page has completed and its window is being created. In this gap the lock
      // must also refuse presses on A itself.
      if (std::ranges::count(told, "create slow") && !Hand::Find("Window3")) {
        EXPECT_FALSE(Lock::ForPressOn(Hand::Find("A"))) << "its own buttons lead elsewhere, too";
      }
      engine.Step(1 / 60.);
    }
    told.clear();
    bool hangs = window == std::string("hanging");
    // Presses get through only when the window hangs: waiting for it has an end, and the header
    // works again before it has come.
    EXPECT_EQ(presses > 0, hangs) << window;
    EXPECT_EQ(bool(Hand::Find("Window3")), !hangs);
    Await(navigator->MoveToComponent("B", nullptr, IGameNavigator::None));
  }
}

TEST(Lock, OneHandlerRunsAtATimeInEachScope) {
  // Held until the end of the test. A second one for the same scope is refused meanwhile, while
  // the scope of windows is independent of it.
  auto screen = Lock::TryAcquire(Lock::Component);
  EXPECT_TRUE(screen);
  EXPECT_FALSE(Lock::TryAcquire(Lock::Component));
  EXPECT_TRUE(Lock::TryAcquire(Lock::Window));
}
