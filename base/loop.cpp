#include "base/loop.h"

#include <algorithm>
#include <cmath>
#include <condition_variable>
#include <deque>
#include <iterator>
#include <thread>

#include "base/error.h"
#include "base/log.h"

namespace {

Loop* current{};

/// A few threads for decoding and files. The loop does not end before their work (`Loop::Outside`).
class Workers {
 public:
  Workers() {
    auto count = std::clamp(std::thread::hardware_concurrency(), 2u, 4u);
    for (unsigned i = 0; i < count; ++i) threads.emplace_back([this](std::stop_token stop) { Serve(stop); });
  }
  ~Workers() {
    for (auto& thread : threads) thread.request_stop();
    arrived.notify_all();
  }
  void Add(std::function<void()> job) {
    {
      std::lock_guard lock(guard);
      jobs.push_back(std::move(job));
    }
    arrived.notify_one();
  }

 private:
  void Serve(std::stop_token stop) {
    while (true) {
      std::unique_lock lock(guard);
      if (!arrived.wait(lock, stop, [this] { return !jobs.empty(); })) return;
      auto job = std::move(jobs.front());
      jobs.pop_front();
      lock.unlock();
      job();
    }
  }

  std::mutex guard;
  std::condition_variable_any arrived;
  std::deque<std::function<void()>> jobs;
  std::vector<std::jthread> threads;
};

void Guarded(const std::function<void()>& action) {
  try {
    action();
  } catch (...) {
    Log::Exception(std::current_exception(), "an update failed");
  }
}

}  // namespace

void RunOnWorker(std::function<void()> work) {
  static Workers workers;
  workers.Add(std::move(work));
}

Loop::Loop() : before(std::exchange(current, this)) {}

Loop::~Loop() {
  Work::StopAll();
  while (outside > 0) {  // a worker still holds this loop
    TakeIn();
    std::this_thread::yield();
  }
  current = before;
}

Loop& Loop::Main() {
  if (!current) throw Error(Error::Kinds::InvalidOperation, "there is no loop yet");
  return *current;
}

void Loop::Step(double seconds) {
  TakeIn();
  ++frame;
  delta[1] = seconds;
  delta[0] = seconds * TimeScale;
  for (int kind : {0, 1}) time[kind] += delta[kind];

  Run(Phase::Start);
  Run(Phase::Pose);
  Run(Phase::Update);
  ResumeReady(updateWaits);
  Run(Phase::Tween);
  Run(Phase::Layout);
  Run(Phase::End);
  ResumeReady(endWaits);
}

Disposable Loop::Every(Phase phase, std::function<void()> action) {
  auto added = std::make_shared<Action>(std::move(action));
  actions[static_cast<int>(phase)].push_back(added);
  // The loop alone holds the action, which may hold the very thing that keeps this disposable.
  return Disposable::Create([weak = std::weak_ptr(added)] {
    if (auto action = weak.lock()) action->over = true;
  });
}

void Loop::Post(std::function<void()> action) {
  std::lock_guard lock(guard);
  posted.push_back(std::move(action));
}

void Loop::TakeIn() {
  std::vector<std::function<void()>> now;
  {
    std::lock_guard lock(guard);
    now.swap(posted);
  }
  for (auto& action : now) Guarded(action);
}

void Loop::Run(Phase phase) {
  auto& all = actions[static_cast<int>(phase)];
  for (std::size_t i = 0, count = all.size(); i < count; ++i) {
    auto action = all[i];  // the list may grow while it runs
    if (!action->over) Guarded(action->run);
  }
  std::vector<std::shared_ptr<Action>> gone;  // what they hold may begin something here when it goes
  std::ranges::copy_if(all, std::back_inserter(gone), &Action::over);
  if (!gone.empty()) std::erase_if(all, [](auto& action) { return action->over; });
}

void Loop::ResumeReady(WaitList& waits) {
  WaitList now, later;
  now.Splice(waits);
  while (auto* wait = static_cast<FrameWait*>(now.First())) {
    if (wait->stop.stop_requested()) {
      wait->Fail(std::make_exception_ptr(Cancelled{}));
      continue;
    }
    bool ready = false;
    std::exception_ptr failure;
    try {
      ready = wait->ready();
    } catch (...) {
      failure = std::current_exception();
    }
    if (failure) {
      wait->Fail(failure);
    } else if (ready) {
      wait->Resume();
    } else {
      later.Take(*wait);
    }
  }
  later.Splice(waits);  // those that began meanwhile stand behind the older ones
  waits.Splice(later);
}

FrameWait NextFrame(StopToken stop) {
  return FrameWait([] { return true; }, std::move(stop));
}

FrameWait Frames(int count, StopToken stop) {
  return FrameWait([left = count]() mutable { return --left <= 0; }, std::move(stop));
}

FrameWait EndOfFrame(StopToken stop) {
  return FrameWait([] { return true; }, std::move(stop), false, Phase::End);
}

FrameWait Until(std::function<bool()> condition, StopToken stop) {
  return FrameWait(std::move(condition), std::move(stop), true);
}

FrameWait Until(std::function<bool()> condition, double longest, StopToken stop) {
  auto now = [] { return Loop::Main().Time(TimeKind::Unscaled); };
  return Until([condition = std::move(condition), now, end = now() + longest] { return condition() || now() >= end; },
               std::move(stop));
}
FrameWait Delay(double seconds, StopToken stop) { return Delay(seconds, TimeKind::Scaled, std::move(stop)); }

FrameWait Delay(double seconds, TimeKind kind, StopToken stop) {
  auto& loop = Loop::Main();
  // The small allowance keeps a sum of frame lengths from missing its end by a rounding error.
  double end = loop.Time(kind) + std::trunc(seconds * 1000 + 1e-6) / 1000 - 1e-9;
  return FrameWait([&loop, kind, end] { return loop.Time(kind) >= end; }, std::move(stop));
}

Task<bool> EndsWithin(double seconds, Task<> work, TimeKind kind) {
  bool isLate = false;
  auto limit = [&](this auto) -> Task<> {
    co_await Delay(seconds, kind);
    isLate = true;
    work.Stop();
  };
  TaskOwner both;  // they end with this wait, however it ends
  both.Start(work);
  both.Start(limit());
  try {
    co_await OnItsOwn(work);
  } catch (const Cancelled&) {
    if (!isLate) throw;
  }
  co_return !isLate;
}
