/*
 * Links waiting coroutines into lists that are resumed or cancelled together, and all work into
 * one chain from newest to oldest. Stopping work marks it and cancels the wait it stands at; from
 * then on `Suspend` refuses new waits with `Cancelled`. The chain and the lists have no lock, so
 * they must stay on one thread.
 */
#include "base/task.h"

#include "base/at_end.h"
#include "base/log.h"

namespace {

Work* running{};  // the newest of all work there is

}  // namespace

Wait::~Wait() { Unlink(); }

bool Wait::Suspend(std::coroutine_handle<> handle, Work& waitingWork, WaitList& where) {
  if (waitingWork.stopped) {
    failure = std::make_exception_ptr(Cancelled{});
    return false;
  }
  coroutine = handle;
  work = &waitingWork;
  work->waiting = this;
  where.Append(*this);
  return true;
}

void Wait::Resume() {
  // Both links are cut first, since the resumed coroutine may destroy this wait or begin another.
  // Nothing here may be touched afterwards.
  Unlink();
  work->waiting = nullptr;
  coroutine.resume();
}

void Wait::Fail(std::exception_ptr reason) {
  failure = std::move(reason);
  Resume();
}

void Wait::Unlink() {
  if (!list) return;
  (previous ? previous->next : list->first) = next;
  (next ? next->previous : list->last) = previous;
  list = nullptr;
  previous = next = nullptr;
}

void WaitList::Append(Wait& wait) {
  wait.list = this;
  wait.previous = last;
  (last ? last->next : first) = &wait;
  last = &wait;
}

void WaitList::Take(Wait& wait) {
  wait.Unlink();
  Append(wait);
}

void WaitList::ResumeAll() {
  WaitList now;  // who begins to wait meanwhile waits for the next time
  now.Splice(*this);
  while (now.first) now.first->Resume();
}

// Goes through the list itself, unlike `ResumeAll`, so a wait that joins meanwhile is cancelled
// too.
void WaitList::CancelAll() {
  while (first) first->Fail(std::make_exception_ptr(Cancelled{}));
}

void WaitList::Splice(WaitList& other) {
  while (other.first) Take(*other.first);
}

Work::Work(std::shared_ptr<const void> kept) : kept(std::move(kept)), previous(running) {
  if (running) running->next = this;
  running = this;
}

Work::~Work() {
  if (previous) previous->next = next;
  (next ? next->previous : running) = previous;
  if (failure && !observed) Log::Exception(failure, "a task failed");
}

void Work::Stop() {
  if (done || stopped) return;
  stopped = true;
  if (waiting) waiting->Cancel();
}

void Work::StopAllThatKeep(const void* home) {
  // Each stop may end other work, so look anew every time.
  for (bool found = true; found;) {
    found = false;
    for (auto* work = running; work; work = work->previous) {
      // Without a home, all work is meant. Stopped work is passed over, or the search would find
      // it again forever.
      if (work->done || work->stopped || (home && work->kept.get() != home)) continue;
      found = true;
      work->Stop();
      break;
    }
  }
}

int Work::Count() {
  int count = 0;
  for (auto* work = running; work; work = work->previous) count += !work->done;
  return count;
}

void Work::End(std::coroutine_handle<> coroutine) {
  done = true;
  // What the work keeps must outlive the coroutine's frame, whose locals may still use it when
  // they are destroyed.
  auto last = std::move(kept);
  coroutine.destroy();
  waiters.ResumeAll();
  runs = false;
  Drop();
}

// One failure does not cut the others short: all tasks are awaited, then the first failure is
// thrown. If the wait itself is stopped, `stopRest` stops those still running.
Task<> WhenAll(std::vector<Task<>> tasks) {
  AtEnd stopRest([&] {
    for (auto& task : tasks) task.Stop();
  });
  std::exception_ptr first;
  for (auto& task : tasks) {
    try {
      co_await OnItsOwn(task);
    } catch (...) {
      if (!task.IsDone()) throw;  // this wait itself was stopped
      if (!first) first = std::current_exception();
    }
  }
  if (first) std::rethrow_exception(first);
}

void TaskOwner::Start(AnyTask task) {
  std::erase_if(tasks, [](const AnyTask& old) { return old.IsDone(); });
  if (!task.IsDone()) tasks.push_back(std::move(task));
}

void TaskOwner::StopAll() {
  // Emptied first, because a task that is being stopped may start another here during the loop.
  auto all = std::exchange(tasks, {});
  for (auto& task : all) task.Stop();
}
