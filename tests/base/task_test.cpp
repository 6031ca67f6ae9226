/*
 * Drives coroutine tasks and what is built on them: owners, time limits, turns, work side by side,
 * signals and scopes. A task runs at once up to its first wait and goes on inside Step, or when
 * what it awaits is completed, so the order in the list of numbers shows who ran when. Most tests
 * end by checking that list, and the log shows which failures were reported.
 */
#include "base/task.h"

#include <gmock/gmock.h>

#include "base/container.h"
#include "base/log.h"
#include "base/loop.h"
#include "base/side_by_side.h"
#include "base/turns.h"

using testing::ElementsAre;

struct TaskTest : testing::Test {
  Loop loop;
  std::vector<int> said;
  std::vector<std::string> logged;
  TaskTest() {
    Log::SetSink([this](LogLevel, std::string_view line) { logged.emplace_back(line); });
  }
  // The sink captures this fixture, so it has to be gone before the members are.
  ~TaskTest() override { Log::SetSink({}); }
};

TEST_F(TaskTest, RunsToItsFirstWaitAtOnceAndTimePassesOnlyInSteps) {
  // The lambda is a temporary that dies at the end of this statement. Taking itself by value with
  // "this auto" copies it, captures included, into the coroutine, which is why the code after the
  // wait can still use them.
  auto work = [this](this auto) -> Task<int> {
    said.push_back(1);
    co_await Delay(0.3);
    said.push_back(2);
    co_return 7;
  }();
  EXPECT_THAT(said, ElementsAre(1));
  loop.Step(0.1);
  loop.Step(0.1);
  EXPECT_FALSE(work.IsDone());
  loop.Step(0.1);
  EXPECT_EQ(work.Result(), 7);
}

TEST_F(TaskTest, WaitersResumeOneAtATimeInTheOrderInWhichTheyBegan) {
  bool busy = true;
  auto turn = [&](this auto, int number) -> Task<> {
    co_await Until([&] { return !busy; });
    // Set before the next wait, so a waiter that is asked after this one finds it busy again and
    // goes on waiting.
    busy = true;
    said.push_back(number);
    co_await NextFrame();
    busy = false;
  };
  auto first = turn(1), second = turn(2), third = turn(3);
  busy = false;
  for (int i = 0; i < 8; ++i) loop.Step(0.016);
  EXPECT_THAT(said, ElementsAre(1, 2, 3));
}

TEST_F(TaskTest, AMemberCoroutineKeepsItsObject) {
  struct Window : Kept {
    std::vector<int>& said;
    int number = 5;
    explicit Window(std::vector<int>& said) : said(said) {}
    ~Window() { said.push_back(-1); }
    Task<> CloseAndGoOn() {
      co_await NextFrame();
      said.push_back(number);
    }
  };
  auto window = MakeKept<Window>(said);
  window->CloseAndGoOn().Forget();
  // The coroutine is now the only holder. The destructor's -1 comes after the 5, so the window
  // lives until its work has ended.
  window.reset();
  EXPECT_THAT(said, ElementsAre());
  loop.Step(0);
  EXPECT_THAT(said, ElementsAre(5, -1));
}

/// Somebody often holds a task that holds the holder.
TEST_F(TaskTest, WorkThatHasEndedKeepsOnlyItsResult) {
  auto held = std::make_shared<int>(7);
  auto read = [](std::shared_ptr<int> held) -> Task<int> {
    co_await NextFrame();
    co_return *held;
  };
  auto reading = read(held);
  EXPECT_EQ(held.use_count(), 2);
  loop.Step(0);
  // The ended coroutine has let go of its parameter although the task is still held; only the 7
  // remains.
  EXPECT_EQ(held.use_count(), 1);
  EXPECT_EQ(reading.Result(), 7);
}

TEST_F(TaskTest, WhatTakesTooLongIsStoppedAndSoIsWhatNobodyWaitsFor) {
  auto work = [&](this auto, double seconds) -> Task<> {
    co_await Delay(seconds);
    said.push_back(1);
  };
  // The limit of 1 second gives true for the work of 0.5 and false for that of 2, which is stopped
  // before it says anything.
  auto early = EndsWithin(1, work(0.5)), late = EndsWithin(1, work(2));
  {
    TaskOwner owner;
    // The owner leaves its scope at once and stops this work, so the single 1 in the list comes
    // from the first task.
    owner.Start(EndsWithin(1, work(0.5)));
  }
  for (int i = 0; i < 30; ++i) loop.Step(0.1);
  EXPECT_TRUE(early.Result());
  EXPECT_FALSE(late.Result());
  EXPECT_THAT(said, ElementsAre(1));
  EXPECT_EQ(Work::Count(), 0);
}

TEST_F(TaskTest, StoppingReachesTheInnermostWaitAndIsNoFailure) {
  auto inner = [&](this auto) -> Task<> {
    co_await Delay(1);
    said.push_back(1);
  };
  auto outer = [&](this auto, auto inner) -> Task<> {
    co_await inner();
    said.push_back(2);
  };
  {
    TaskOwner owner;
    owner.Start(outer(inner));
  }
  // Longer than the inner delay, so a wait that had survived the stop would show up in the list.
  loop.Step(2);
  EXPECT_THAT(said, ElementsAre());
  EXPECT_THAT(logged, ElementsAre());
}

/// A name alone doesn't tell which of the two is meant.
template <class Work>
concept CanBeAwaited = requires(Work work) { static_cast<Work&&>(work).operator co_await(); };
static_assert(CanBeAwaited<Task<>> && !CanBeAwaited<Task<>&>);

TEST_F(TaskTest, WorkWithANameEndsWithItsWaiterOrGoesOnByItself) {
  for (bool isOnItsOwn : {false, true}) {
    auto work = [&](this auto) -> Task<> {
      co_await NextFrame();
      said.push_back(isOnItsOwn);
    };
    auto waiter = [&](this auto) -> Task<> {
      auto named = work();
      if (isOnItsOwn) co_await OnItsOwn(named);
      else co_await std::move(named);
    };
    // The waiter has already run into its await, so the stop finds the named work begun. Moved
    // work ends with it; work on its own goes on and says 1.
    waiter().Stop();
    loop.Step(0);
  }
  EXPECT_THAT(said, ElementsAre(1));
}

/// As when the first step of a task ends the view to which it belongs.
TEST_F(TaskTest, StoppingAlsoReachesWhatIsJustBeginningUnlessItGoesItsOwnWay) {
  for (bool isOnItsOwn : {false, true}) {
    TaskOwner owner;
    auto begin = [&](this auto) -> Task<> {
      owner.StopAll();
      co_await NextFrame();
      said.push_back(1);
    };
    auto outer = [&](this auto) -> Task<> {
      // Without this wait, outer would reach StopAll while it is still being passed to Start,
      // before the owner knows of it.
      co_await NextFrame();
      co_await (isOnItsOwn ? OnItsOwn(begin()) : begin());
      said.push_back(2);
    };
    owner.Start(outer());
    for (int i = 0; i < 3; ++i) loop.Step(0);
    // The list isn't cleared between the rounds: the first adds nothing, the second only the 1 of
    // the part on its own. The 2 never comes, since outer is stopped both times.
    EXPECT_EQ(said.size(), isOnItsOwn ? 1u : 0u);
  }
  EXPECT_THAT(said, ElementsAre(1));
}

TEST_F(TaskTest, TurnsAreTakenInOrderAlsoAfterAFailureAndWhenNobodyWaits) {
  Turns turns;
  auto piece = [this](int number) {
    return [this, number](this auto) -> Task<int> {
      co_await NextFrame();
      said.push_back(number);
      if (number == 1) throw std::runtime_error("1");
      co_return number;
    };
  };
  auto first = turns.Run(piece(1)), second = turns.Run(piece(2)), third = turns.Run(piece(3));
  auto over = turns.Over();
  // This ends only the waiting for the second piece. The piece itself still takes its turn, so 2
  // is in the list, just as the failure of the first doesn't hold up the others.
  second.Stop();
  for (int i = 0; i < 4; ++i) loop.Step(0.016);
  EXPECT_THAT(said, ElementsAre(1, 2, 3));
  EXPECT_THROW(first.Result(), std::runtime_error);
  EXPECT_EQ(third.Result(), 3);
  EXPECT_TRUE(over.IsDone() && turns.AreOver());
}

TEST_F(TaskTest, WhatWaitedForItsTurnWhenItsPlayerLeftNeverBegins) {
  Turns turns;
  OneShot<> answer;
  auto write = [&](int number) {
    return turns.Run([&, number](this auto) -> Task<> {
      said.push_back(number);
      co_await answer;
    });
  };
  auto sent = write(1), waiting = write(2);
  // The first has begun and may finish, the second still waits for its turn and is cancelled, and
  // what is queued from here on runs as usual.
  SamePlayer::End();
  auto next = write(3);
  // Ends the first and lets the third begin, which finds the answer already there and ends too,
  // all without a step.
  answer.Complete();
  EXPECT_THAT(said, ElementsAre(1, 3));
  EXPECT_THROW(waiting.Result(), Cancelled);
  EXPECT_TRUE(sent.IsDone() && next.IsDone());
}

TEST_F(TaskTest, SideBySideAFewBeginInOrderAndTheNextWhenOneHasEnded) {
  // Six run at a time. Number 3 ends after 1 second and makes room for 7; the other five end at 2,
  // when 8 begins, and 8 ends at 4.
  auto work = SideBySide<int>({1, 2, 3, 4, 5, 6, 7, 8}, [this](this auto, int number) -> Task<> {
    said.push_back(number);
    co_await Delay(number == 3 ? 1 : 2);
  });
  EXPECT_THAT(said, ElementsAre(1, 2, 3, 4, 5, 6));
  loop.Step(1);
  EXPECT_THAT(said, ElementsAre(1, 2, 3, 4, 5, 6, 7));
  loop.Step(1);
  EXPECT_EQ(said.size(), 8u);
  EXPECT_FALSE(work.IsDone());
  loop.Step(2);
  EXPECT_TRUE(work.IsDone());
}

TEST_F(TaskTest, ATokenCanEndTheWaitWhileTheWorkRunsOn) {
  auto work = [&](this auto) -> Task<int> {
    co_await Delay(1);
    said.push_back(1);
    co_return 1;
  }();
  StopSource stop;
  // The work is passed by name and stays with the test, so only this wait is cancelled and the
  // result can still be read.
  auto wait = EndWaitOn(stop.get_token(), work);
  stop.request_stop();
  EXPECT_THROW(wait.Result(), Cancelled);
  loop.Step(1);
  EXPECT_THAT(said, ElementsAre(1));
  EXPECT_EQ(work.Result(), 1);
}

TEST_F(TaskTest, AllWaitsForTheOthersAfterAFailure) {
  auto fails = [](this auto) -> Task<> {
    co_await NextFrame();
    throw std::runtime_error("no");
  };
  auto works = [&](this auto) -> Task<> {
    co_await Delay(1);
    said.push_back(1);
  };
  auto all = WhenAll(fails(), works());
  loop.Step(0.1);
  // One task has failed by now, but the failure is held back until the other has ended too.
  EXPECT_FALSE(all.IsDone());
  loop.Step(1);
  EXPECT_THROW(all.Result(), std::runtime_error);
  EXPECT_THAT(said, ElementsAre(1));
}

TEST_F(TaskTest, AFailureThatNobodyAwaitsIsLoggedOnce) {
  [](this auto) -> Task<> {
    co_await NextFrame();
    throw std::runtime_error("lost");
  }()
                       .Forget();
  loop.Step(0);
  EXPECT_THAT(logged, ElementsAre(testing::HasSubstr("lost")));
}

TEST_F(TaskTest, BackgroundResultsArriveInAFrame) {
  // The thread may take any number of frames, so the loop is stepped until the result has come in.
  auto work = InBackground([] { return 42; });
  while (!work.IsDone()) loop.Step(0);
  EXPECT_EQ(work.Result(), 42);
}

TEST_F(TaskTest, ObserversMayEndTheSignalThatTellsThem) {
  auto signal = std::make_unique<Signal<int>>();
  CompositeDisposable owner;
  // The signal is destroyed in the middle of its own call, and the second observer must still be
  // told. The owner's subscriptions also outlive the signal and must be able to end after it.
  signal->Subscribe(owner, [&](int) { signal.reset(); });
  signal->Subscribe(owner, [&](int i) { said.push_back(i); });
  (*signal)(3);
  EXPECT_THAT(said, ElementsAre(3));
}

TEST_F(TaskTest, ObserversMayTellTheirOwnSignalAgain) {
  Signal<int> signal;
  CompositeDisposable owner;
  Disposable first = signal.Subscribe([&](int i) {
    if (i > 1) return;
    // Leaves before telling the signal again, so the inner round reaches only the other two: 12
    // and 22. The outer round then goes on with 11 and 21.
    first.Dispose();
    signal(i + 1);
  });
  for (int place : {10, 20}) signal.Subscribe(owner, [&, place](int i) { said.push_back(place + i); });
  signal(1);
  EXPECT_THAT(said, ElementsAre(12, 22, 11, 21));
}

TEST_F(TaskTest, ASignalLetsGoOfWhoLeft) {
  Signal<> seldom;
  auto held = std::make_shared<int>();
  // Nothing is ever signalled here, so the ended subscriptions must be cleared out by subscribing
  // or disposing. A few may linger, hence the limit of 10 and not 1.
  for (int i = 0; i < 100; ++i) seldom.Subscribe([held] {}).Dispose();
  EXPECT_LT(held.use_count(), 10);
}

namespace {

struct IClockwork {
  virtual ~IClockwork() = default;
};
// The counters are static so that the test can read them after the scope and its objects are gone.
struct Clockwork : IClockwork, IDisposable {
  using Exposes = Interfaces<IClockwork>;
  static inline int alive = 0, disposed = 0;
  Clockwork() { ++alive; }
  ~Clockwork() override { --alive; }
  void Dispose() override { ++disposed; }
};
struct ScreenController {
  IClockwork& clockwork;
  explicit ScreenController(IClockwork& clockwork) : clockwork(clockwork) {}
};
struct LostController {
  // Nobody registers a string, so making this one has to fail, and the error must name both the
  // class and what it lacks.
  explicit LostController(ScreenController&, std::string&) {}
};

}  // namespace

TEST_F(TaskTest, EachViewScopeMakesItsOwnAndSharesTheRoots) {
  {
    Scope root;
    root.Single<Clockwork>();
    root.Scoped<ScreenController>();
    root.Scoped<LostController>();
    auto first = root.MakeChild(), second = root.MakeChild();
    EXPECT_NE(&first->Get<ScreenController>(), &second->Get<ScreenController>());
    EXPECT_EQ(&first->Get<ScreenController>(), &first->Get<ScreenController>());
    // The controller of one child and the other child itself get the same clockwork, found by its
    // interface although it was registered by its class.
    EXPECT_EQ(&first->Get<ScreenController>().clockwork, &second->Get<IClockwork>());
    EXPECT_EQ(Clockwork::alive, 1);
    try {
      first->Get<LostController>();
      FAIL();
    } catch (const Error& e) {
      EXPECT_THAT(e.what(), testing::AllOf(testing::HasSubstr("LostController"), testing::HasSubstr("string")));
    }
  }
  EXPECT_EQ(Clockwork::alive, 0);
  EXPECT_EQ(Clockwork::disposed, 1);
}
