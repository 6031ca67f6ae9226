#pragma once

#include <concepts>
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <stop_token>
#include <type_traits>
#include <utility>
#include <variant>
#include <vector>

#include "base/kept.h"
#include "base/type_name.h"

using StopToken = std::stop_token;
using StopSource = std::stop_source;

/// What stopped work throws, and a wait whose token has stopped. It is never logged as a failure.
struct Cancelled : std::exception {
  const char* what() const noexcept override { return "cancelled"; }
};

class Work;
class WaitList;

/// A coroutine that waits, as it stands in the list of what it waits for.
class Wait {
 public:
  Wait() = default;
  Wait(const Wait&) = delete;
  virtual ~Wait();

  void Resume();
  void Fail(std::exception_ptr reason);
  /// The waiting work was stopped.
  virtual void Cancel() { Fail(std::make_exception_ptr(Cancelled{})); }

 protected:
  /// False when the work must not wait any more, because it was stopped.
  template <class Promise>
  bool Suspend(std::coroutine_handle<Promise> coroutine, WaitList& list) {
    return Suspend(coroutine, coroutine.promise().Running(), list);
  }
  void ThrowIfFailed() {
    if (failure) std::rethrow_exception(failure);
  }

 private:
  friend class WaitList;
  bool Suspend(std::coroutine_handle<> coroutine, Work& work, WaitList& list);
  void Unlink();

  std::coroutine_handle<> coroutine;
  Work* work{};
  std::exception_ptr failure;
  WaitList* list{};
  Wait *previous{}, *next{};
};

/// Waiting coroutines, resumed one at a time in the order in which they began to wait. A list that goes away
/// cancels those that are left.
class WaitList {
 public:
  WaitList() = default;
  WaitList(const WaitList&) = delete;
  ~WaitList() { CancelAll(); }

  bool Empty() const { return !first; }
  Wait* First() const { return first; }
  void Append(Wait& wait);
  /// Takes over a wait from another list, as the last one.
  void Take(Wait& wait);
  void ResumeAll();
  void CancelAll();
  /// Takes over all waits of another list, behind its own.
  void Splice(WaitList& other);

 private:
  friend class Wait;
  Wait *first{}, *last{};
};

/// What is known of a coroutine, apart from its result. It stays as long as anybody holds the task; the coroutine itself
/// goes when it ends, with all that its arguments held.
class Work {
 public:
  Work(const Work&) = delete;

  /// Ends the work at its next wait, or at the present one. Work that it awaits and nobody else knows ends with it.
  void Stop();
  bool IsDone() const { return done; }

  /// Stops all work there is: the program, or a test, is over.
  static void StopAll() { StopAllThatKeep(nullptr); }
  /// Stops the member coroutines of an object that has gone. They would go on with pointers to others that have, too.
  static void StopAllOf(const Kept& object) {
    if (auto home = object.Hold()) StopAllThatKeep(home.get());
  }
  /// How many coroutines have not ended yet, for tests: one that stays after a view has gone would wait for ever.
  static int Count();

 protected:
  explicit Work(std::shared_ptr<const void> kept);
  virtual ~Work();

  std::exception_ptr failure;
  bool observed = false;

 private:
  friend class Wait;
  friend class AnyTask;
  template <class>
  friend class Task;
  template <class>
  friend class TaskPromise;

  void Add() { ++holders; }
  void Drop() {
    if (--holders == 0) delete this;
  }
  void End(std::coroutine_handle<> coroutine);
  static void StopAllThatKeep(const void* home);
  bool HasOneHandle() const { return holders == (runs ? 2 : 1); }

  int holders = 2;  // the running coroutine and the first handle
  bool runs = true;
  bool done = false;
  bool stopped = false;
  Wait* waiting{};
  WaitList waiters;
  std::shared_ptr<const void> kept;
  Work *previous{}, *next{};
};

/// The same with its result.
template <class T>
class WorkWithResult final : public Work {
 public:
  using Work::Work;
  void Keep(auto result) { value.emplace(std::move(result)); }
  /// The last who takes it gets it without a copy.
  T Take(bool last) {
    observed = true;
    if (failure) std::rethrow_exception(failure);
    if constexpr (!std::is_void_v<T>) {
      if constexpr (std::copy_constructible<T>) {
        if (!last) return *value;
      }
      return std::move(*value);
    }
  }

 private:
  std::optional<std::conditional_t<std::is_void_v<T>, std::monostate, T>> value;
};

/// A handle to work of any result, to stop it or to see whether it is done.
class AnyTask {
 public:
  AnyTask() = default;
  explicit AnyTask(Work* work) : work(work) {
    if (work) work->Add();
  }
  AnyTask(AnyTask&& other) noexcept : work(std::exchange(other.work, nullptr)) {}
  AnyTask& operator=(AnyTask&& other) noexcept {
    std::swap(work, other.work);
    return *this;
  }
  ~AnyTask() {
    if (work) work->Drop();
  }
  bool IsDone() const { return !work || work->IsDone(); }
  void Stop() {
    if (work) work->Stop();
  }

 private:
  Work* work{};
};

template <class T>
class TaskPromise;

/// Work that started at once and ends some time. It may be awaited by several, and runs on when nobody holds it.
template <class T = void>
class [[nodiscard]] Task {
 public:
  using promise_type = TaskPromise<T>;

  Task() = default;
  Task(const Task& other) : work(other.work) {
    if (work) work->Add();
  }
  Task(Task&& other) noexcept : work(std::exchange(other.work, nullptr)) {}
  Task& operator=(Task other) noexcept {
    std::swap(work, other.work);
    return *this;
  }
  ~Task() {
    if (work) work->Drop();
  }

  explicit operator bool() const { return work; }
  bool IsDone() const { return !work || work->IsDone(); }
  /// See `Work::Stop`.
  void Stop() const {
    if (work) work->Stop();
  }
  operator AnyTask() const { return AnyTask(work); }
  /// Lets the work run on by itself; a failure is logged.
  void Forget() && { Task last(std::move(*this)); }

  /// The result of work that is done.
  T Result() const { return work->Take(false); }

  /// `co_await Begin()` and `co_await std::move(work)`: work that only this wait knows is stopped with the waiting one.
  auto operator co_await() && { return Awaiter(std::move(*this)); }
  /// A name alone doesn't tell whether the work goes on without whoever waits: say `OnItsOwn(work)` or `std::move(work)`.
  void operator co_await() const& = delete;

 private:
  friend TaskPromise<T>;
  explicit Task(WorkWithResult<T>* work) : work(work) {}

  struct Awaiter final : Wait {
    explicit Awaiter(Task task) : task(std::move(task)) {}
    bool await_ready() const { return task.IsDone(); }
    template <class Promise>
    bool await_suspend(std::coroutine_handle<Promise> coroutine) {
      if (Suspend(coroutine, task.work->waiters)) return true;
      if (IsOwner()) task.Stop();  // whoever waits was stopped while this began
      return false;
    }
    T await_resume() {
      ThrowIfFailed();
      if (!task.work) return T();
      return task.work->Take(IsOwner());
    }
    void Cancel() override {
      if (IsOwner()) return task.Stop();
      Wait::Cancel();
    }
    bool IsOwner() const { return task.work->HasOneHandle(); }

    Task task;
  };

  WorkWithResult<T>* work{};
};

/// What a coroutine keeps valid: the object whose member it is, its first argument.
template <class First>
std::shared_ptr<const void> KeptBy(const First& first) {
  if constexpr (std::derived_from<First, Kept>) {
    return first.Hold();
  } else {
    return nullptr;
  }
}

/// How a coroutine gives its result.
template <class T>
class TaskReturn {
 public:
  void return_value(T result) { work->Keep(std::move(result)); }

 protected:
  WorkWithResult<T>* work;
};
template <>
class TaskReturn<void> {
 public:
  void return_void() {}

 protected:
  WorkWithResult<void>* work;
};

template <class T>
class TaskPromise final : public TaskReturn<T> {
 public:
  TaskPromise() { this->work = new WorkWithResult<T>(nullptr); }
  template <class First, class... Rest>
  explicit TaskPromise(First& first, Rest&...) {
    this->work = new WorkWithResult<T>(KeptBy(first));
  }

  Task<T> get_return_object() { return Task<T>(this->work); }
  std::suspend_never initial_suspend() noexcept { return {}; }
  auto final_suspend() noexcept {
    struct Final {
      bool await_ready() noexcept { return false; }
      void await_suspend(std::coroutine_handle<TaskPromise> coroutine) noexcept {
        coroutine.promise().Running().End(coroutine);
      }
      void await_resume() noexcept {}
    };
    return Final{};
  }
  void unhandled_exception() { Running().failure = std::current_exception(); }
  Work& Running() { return *this->work; }
};

/// Refuses lambdas that lose their captures: one is gone as soon as its call has returned, but its work still waits.
template <class T, class Lambda, class... Rest>
  requires(TypeName<std::remove_const_t<Lambda>>().starts_with("(lambda at "))
struct std::coroutine_traits<Task<T>, Lambda&, Rest...> {
  using promise_type = TaskPromise<T>;

 private:
  static void Check() {
    static_assert(std::is_empty_v<Lambda>, "a lambda that waits takes itself by value: [x](this auto) -> Task<> { … }");
  }
  template <auto>
  struct Later;  // when the lambda is complete
  using Checked = Later<&Check>;
};

/// Waits for all. After a failure the others may finish first; then the first failure in the list is reported.
Task<> WhenAll(std::vector<Task<>> tasks);

template <class... T>
  requires(sizeof...(T) > 1)
Task<> WhenAll(Task<T>... tasks) {
  auto plain = [](auto task) -> Task<> { (void)co_await std::move(task); };
  std::vector<Task<>> all;
  (all.push_back(plain(std::move(tasks))), ...);
  return WhenAll(std::move(all));
}

/// Ends the wait, as cancelled, when the token stops. The work itself runs on.
template <class T>
Task<T> EndWaitOn(StopToken stop, Task<T> task);

/// Work that goes on when whoever awaits it is stopped.
template <class T>
Task<T> OnItsOwn(Task<T> task) {
  auto known = task;
  co_return co_await std::move(known);
}

/// Work that belongs to an owner and ends with it. Its failures are logged.
class TaskOwner {
 public:
  TaskOwner() = default;
  TaskOwner(const TaskOwner&) = delete;
  ~TaskOwner() { StopAll(); }

  void Start(AnyTask task);
  void StopAll();

 private:
  std::vector<AnyTask> tasks;
};

/// At most one piece of work at a time: starting the next stops the one before.
class Latest {
 public:
  template <class Start>
  auto Run(Start start) {
    Stop();
    auto task = start();
    current = task;
    return task;
  }
  void Stop() { std::exchange(current, {}).Stop(); }
  bool IsRunning() const { return !current.IsDone(); }
  ~Latest() { Stop(); }

 private:
  AnyTask current;
};

/// A wait that is completed by hand, once: later completions are ignored.
template <class T = void>
class OneShot {
  using Stored = std::conditional_t<std::is_void_v<T>, std::monostate, T>;

 public:
  template <class... Value>
  void Complete(Value&&... result) {
    auto now = state;
    if (now->IsOver()) return;
    now->value.emplace(std::forward<Value>(result)...);
    now->waiters.ResumeAll();
  }
  void Fail(std::exception_ptr reason) {
    auto now = state;
    if (now->IsOver()) return;
    now->failure = std::move(reason);
    now->waiters.ResumeAll();
  }
  void Cancel() { Fail(std::make_exception_ptr(Cancelled{})); }
  bool IsCompleted() const { return state->IsOver(); }

  /// Starts anew. Who still waits for the old one goes on, with an empty result.
  void Renew() {
    auto old = std::exchange(state, std::make_shared<State>());
    if (old->IsOver()) return;
    old->value.emplace();
    old->waiters.ResumeAll();
  }

  auto operator co_await() const { return Awaiter(state); }

 private:
  struct State {
    std::optional<Stored> value;
    std::exception_ptr failure;
    WaitList waiters;
    bool IsOver() const { return value || failure; }
  };
  struct Awaiter final : Wait {
    explicit Awaiter(std::shared_ptr<State> state) : state(std::move(state)) {}
    bool await_ready() const { return state->IsOver(); }
    template <class Promise>
    bool await_suspend(std::coroutine_handle<Promise> coroutine) {
      return Suspend(coroutine, state->waiters);
    }
    T await_resume() {
      ThrowIfFailed();
      if (state->failure) std::rethrow_exception(state->failure);
      if constexpr (!std::is_void_v<T>) return *state->value;
    }
    std::shared_ptr<State> state;
  };

  std::shared_ptr<State> state = std::make_shared<State>();
};

/// An asynchronous sequence: what is pushed is taken in order, one item for each `Next`.
template <class T>
class TaskQueue {
 public:
  void Push(T item) {
    items.push_back(std::move(item));
    if (!waiters.Empty()) waiters.First()->Resume();
  }
  bool Empty() const { return items.empty(); }
  Task<T> Next() {
    while (items.empty()) co_await Arrival(waiters);
    T item = std::move(items.front());
    items.erase(items.begin());
    co_return item;
  }

 private:
  struct Arrival final : Wait {
    explicit Arrival(WaitList& list) : list(list) {}
    bool await_ready() const { return false; }
    template <class Promise>
    bool await_suspend(std::coroutine_handle<Promise> coroutine) {
      return Suspend(coroutine, list);
    }
    void await_resume() { ThrowIfFailed(); }
    WaitList& list;
  };
  std::vector<T> items;
  WaitList waiters;
};

template <class T>
Task<T> EndWaitOn(StopToken stop, Task<T> task) {
  if (task.IsDone()) co_return co_await std::move(task);
  OneShot<> either;
  std::stop_callback stopping(stop, [&either] { either.Complete(); });
  auto follow = [](Task<T> task, OneShot<> either) -> Task<> {
    try {
      (void)co_await std::move(task);
    } catch (...) {  // told to whoever awaits the task itself
    }
    either.Complete();
  };
  follow(task, either).Forget();
  co_await either;
  if (!task.IsDone()) throw Cancelled{};
  co_return co_await std::move(task);
}
