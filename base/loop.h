#pragma once

#include <array>
#include <atomic>
#include <functional>
#include <memory>
#include <mutex>
#include <vector>

#include "base/disposable.h"
#include "base/task.h"

/// The parts of a frame, in their order.
enum class Phase { Start, Pose, Update, Tween, Layout, End };

enum class TimeKind { Scaled, Unscaled };

/// The game's heartbeat. Whoever owns the window (or the test) steps it once a frame; everything that waits, moves
/// or counts does so here, so time passes only when it is stepped. One loop at a time is `Main`.
class Loop {
 public:
  Loop();
  ~Loop();
  static Loop& Main();

  void Step(double seconds);

  double TimeScale = 1;
  /// Seconds since the loop began, and the length of this frame.
  double Time(TimeKind kind = TimeKind::Scaled) const { return time[static_cast<int>(kind)]; }
  double Delta(TimeKind kind = TimeKind::Scaled) const { return delta[static_cast<int>(kind)]; }
  std::int64_t FrameCount() const { return frame; }

  /// Runs in every frame, in the order of registration, until it is disposed.
  [[nodiscard]] Disposable Every(Phase phase, std::function<void()> action);

  /// From any thread: runs at the beginning of the next frame.
  void Post(std::function<void()> action);

  /// Work outside the loop: a request, a file, a thread. A stepped run lets it finish before time moves.
  class Outside {
   public:
    explicit Outside(Loop& loop) : loop(&loop) { ++loop.outside; }
    Outside(Outside&& other) noexcept : loop(std::exchange(other.loop, nullptr)) {}
    Outside& operator=(Outside&&) = delete;
    ~Outside() {
      if (loop) --loop->outside;
    }

   private:
    Loop* loop;
  };
  int OutsideCount() const { return outside; }
  /// Runs what was posted, without time passing.
  void TakeIn();

 private:
  friend class FrameWait;
  struct Action {
    std::function<void()> run;
    bool over = false;
  };
  void Run(Phase phase);
  void ResumeReady(WaitList& waits);

  double time[2]{}, delta[2]{};
  std::int64_t frame = 0;
  std::array<std::vector<std::shared_ptr<Action>>, 6> actions;
  WaitList updateWaits, endWaits;
  std::mutex guard;
  std::vector<std::function<void()>> posted;
  std::atomic<int> outside{0};
  Loop* before;
};

/// A wait that is tested once a frame. It ends as cancelled when its token stops.
class FrameWait final : public Wait {
 public:
  FrameWait(std::function<bool()> ready, StopToken stop, bool atOnce = false, Phase phase = Phase::Update)
      : ready(std::move(ready)), stop(std::move(stop)), atOnce(atOnce), phase(phase) {}

  bool await_ready() const { return atOnce && !stop.stop_requested() && ready(); }
  template <class Promise>
  bool await_suspend(std::coroutine_handle<Promise> coroutine) {
    auto& loop = Loop::Main();
    return Suspend(coroutine, phase == Phase::End ? loop.endWaits : loop.updateWaits);
  }
  void await_resume() { ThrowIfFailed(); }

 private:
  friend class Loop;
  std::function<bool()> ready;
  StopToken stop;
  bool atOnce;
  Phase phase;
};

FrameWait NextFrame(StopToken stop = {});
FrameWait Frames(int count, StopToken stop = {});
/// After the layout of this frame.
FrameWait EndOfFrame(StopToken stop = {});
/// Goes straight on when the condition holds, else tests it once a frame.
FrameWait Until(std::function<bool()> condition, StopToken stop = {});
/// For so many seconds at the most, however fast the game goes.
FrameWait Until(std::function<bool()> condition, double longest, StopToken stop = {});
/// Whole milliseconds, at least one frame.
FrameWait Delay(double seconds, StopToken stop = {});
FrameWait Delay(double seconds, TimeKind kind, StopToken stop = {});
/// Whether the work ends within this time. It is stopped when it doesn't, or when nobody waits for it any more.
Task<bool> EndsWithin(double seconds, Task<> work, TimeKind kind = TimeKind::Scaled);

/// Runs a function on a worker thread; its result arrives at the beginning of a frame.
template <class F>
auto InBackground(F function) -> Task<std::invoke_result_t<F>>;

void RunOnWorker(std::function<void()> work);

template <class F>
auto InBackground(F function) -> Task<std::invoke_result_t<F>> {
  using T = std::invoke_result_t<F>;
  struct Job {
    F function;
    std::conditional_t<std::is_void_v<T>, std::monostate, std::optional<T>> result;
    std::exception_ptr failure;
  };
  auto job = std::make_shared<Job>(Job{std::move(function), {}, {}});
  OneShot<> done;
  auto& loop = Loop::Main();
  RunOnWorker([job, done, &loop, outside = std::make_shared<Loop::Outside>(loop)]() mutable {
    try {
      if constexpr (std::is_void_v<T>) {
        job->function();
      } else {
        job->result.emplace(job->function());
      }
    } catch (...) {
      job->failure = std::current_exception();
    }
    loop.Post([done = std::move(done), outside = std::move(outside)]() mutable { done.Complete(); });
  });
  co_await done;
  if (job->failure) std::rethrow_exception(job->failure);
  if constexpr (!std::is_void_v<T>) co_return std::move(*job->result);
}
