// Routine.h: work that goes on over many frames, written as one function.
//
//   Routine Door::CROpen() {
//     co_await Seconds(0.5f);                        // game time; RealSeconds also passes while the game is paused
//     co_await NextFrame();                          // also EndOfFrame(), which is after drawing
//     co_await Until([this] { return !isMoving; });  // asked once a frame; goes on at once if it is true already
//     co_await CRShake();                            // another routine, to its end
//   }
//
//   StartRoutine(CROpen());                          // in a component: runs at once as far as the first wait
//
// There are two kinds. They differ in what ends them:
//
// A Routine belongs to the component that starts it. It ends early when that component's object is switched off or
// destroyed, and when the object whose method it is (here the door) is destroyed.
//
// A Task runs from its call on, even while objects are switched off. Only the end of the object whose method it is stops it.
// It can give a value, and routines and other tasks can wait for it: `Profile profile = co_await LoadProfile(id);`
//
// Rules, most of them for the compiler of Debian 12, which breaks other code without a warning:
// - `co_await` stands in a statement of its own, or sets a variable. It never stands inside a condition.
// - What is awaited gets no list or record that is made in its arguments: `CRShow({1, 2})`.
// - Parameters are taken by value, since the caller's variables may be gone after the first wait.
// - A lambda that captures something is never a coroutine itself.
#pragma once
#include <coroutine>
#include <exception>
#include <memory>
#include <optional>

#include "engine/core/Event.h"
#include "engine/core/Ref.h"

class Component;
class RoutineRun;

// `co_await task` throws this when the task was stopped because its object has been destroyed.
struct Stopped : std::runtime_error {
  Stopped() : std::runtime_error("the object of a task is gone") {}
};

// ---- What both kinds have in common

enum class eWait : uint8_t { NextFrame, EndOfFrame, Seconds, RealSeconds, Condition };

struct WaitFor {
  eWait kind = eWait::NextFrame;
  double seconds = 0;             // for Seconds and RealSeconds
  bool (*test)(void*) = nullptr;  // for Condition: called with testData once a frame, until it gives true
  void* testData = nullptr;
};

// One call of a routine or task: what can wait and go on. A routine that awaits another one makes two of them.
class Coroutine : public Tracked {
 public:
  std::coroutine_handle<> handle;
  uint64_t order;        // Within a frame, what was started first goes on first. An awaited routine takes over its awaiter's.
  Handle self;           // the object whose method this is
  bool hasSelf = false;  // false for plain functions
  Handle run;            // the RoutineRun to which this call belongs; empty for tasks
  std::exception_ptr error;

  Coroutine();
  // Has the scheduler call Resume as soon as the wait is over.
  void Wait(const WaitFor& wait);
  void Resume();
  // True when the object whose method this is has been destroyed. Then the rest of the method must never run.
  bool Orphaned() const { return hasSelf && !RefTable::Find(self); }
  // What has to run when the wait is over: this call. If it is orphaned, it ends instead, and the one that awaits it goes on.
  std::coroutine_handle<> WhatGoesOn() { return Orphaned() ? Abandon() : handle; }
  // Ends this call before its last line, and gives what goes on instead.
  virtual std::coroutine_handle<> Abandon() = 0;

  // Called with the first parameter of the function, which for a method is its object.
  template <class T>
  void TakeSelf(const T& first) {
    if constexpr (std::is_convertible_v<const T*, const Tracked*>) {
      self = static_cast<const Tracked&>(first).GetHandle();
      hasSelf = true;
    }
  }
};

// The scheduler, which Engine::Frame drives.
namespace Routines {
// Lets all go on whose waits are over, in the order in which they were started.
void Step();
// The same for those that wait for the end of the frame.
void StepEndOfFrame();
// How many calls wait for anything.
size_t Waiting();
}  // namespace Routines

// ---- What one can wait for
//
// The compiler turns `co_await x` into calls of x: `await_ready` (is there no need to wait?), `await_suspend` (the wait
// begins), and `await_resume` (it is over; what this gives is the value of the whole expression).

struct Waiter {
  WaitFor wait;
  bool await_ready() const { return false; }
  template <class P>
  void await_suspend(std::coroutine_handle<P> handle) {
    handle.promise().Wait(wait);
  }
  void await_resume() const {}
};

inline Waiter NextFrame() { return {{eWait::NextFrame}}; }
// After this frame has been drawn.
inline Waiter EndOfFrame() { return {{eWait::EndOfFrame}}; }
inline Waiter Seconds(double seconds) { return {{eWait::Seconds, seconds}}; }
inline Waiter RealSeconds(double seconds) { return {{eWait::RealSeconds, seconds}}; }

template <class F>
struct Until {
  static_assert(std::is_trivially_copyable_v<F>, "the condition may capture only `this`, references and plain values");
  F condition;
  std::exception_ptr error;
  explicit Until(F condition) : condition(condition) {}
  bool await_ready() { return condition(); }
  template <class P>
  void await_suspend(std::coroutine_handle<P> handle) {
    WaitFor wait{eWait::Condition};
    wait.test = [](void* data) { return static_cast<Until*>(data)->Test(); };
    wait.testData = this;
    handle.promise().Wait(wait);
  }
  // An error in the condition becomes an error of the routine that waits for it.
  void await_resume() const {
    if (error) std::rethrow_exception(error);
  }

 private:
  bool Test() {
    try {
      return condition();
    } catch (...) {
      error = std::current_exception();
      return true;
    }
  }
};

// ---- Routines

// What a function that waits gives back. Nothing of it runs before it is started or awaited.
class [[nodiscard]] Routine {
 public:
  struct promise_type;
  using Promise = std::coroutine_handle<promise_type>;

  Routine() = default;
  explicit Routine(Promise handle) : handle(handle) {}
  Routine(Routine&& other) noexcept : handle(std::exchange(other.handle, {})) {}
  Routine& operator=(Routine&& other) noexcept {
    std::swap(handle, other.handle);
    return *this;
  }
  ~Routine() {
    if (handle) handle.destroy();
  }
  // The caller becomes responsible for destroying it.
  Promise Release() { return std::exchange(handle, {}); }

  // From here on: what the compiler asks for. The name `promise_type` is the compiler's.
  struct promise_type : Coroutine {
    Coroutine* awaiter = nullptr;  // the routine or task that awaits this one; none for one that was started

    promise_type() { handle = std::coroutine_handle<promise_type>::from_promise(*this); }
    template <class T, class... Rest>
    explicit promise_type(T& first, Rest&...) : promise_type() {
      TakeSelf(first);
    }

    Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    // At its end a routine hands over to the one that awaits it.
    struct End {
      bool await_ready() noexcept { return false; }
      std::coroutine_handle<> await_suspend(std::coroutine_handle<promise_type> ended) noexcept {
        Coroutine* awaiter = ended.promise().awaiter;
        return awaiter ? awaiter->WhatGoesOn() : std::noop_coroutine();
      }
      void await_resume() noexcept {}
    };
    End final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { error = std::current_exception(); }
    std::coroutine_handle<> Abandon() override;
  };

  // `co_await CRShake()` runs the inner routine as a part of the outer one. An error in it goes on in the outer one.
  struct Nested {
    Promise inner;
    bool await_ready() const { return !inner || inner.done(); }
    template <class P>
    std::coroutine_handle<> await_suspend(std::coroutine_handle<P> outer) {
      inner.promise().awaiter = &outer.promise();
      inner.promise().run = outer.promise().run;
      inner.promise().order = outer.promise().order;
      return inner;
    }
    void await_resume() const {
      if (inner && inner.promise().error) std::rethrow_exception(inner.promise().error);
    }
  };
  Nested operator co_await() const& { return {handle}; }
  Nested operator co_await() && { return {handle}; }

 private:
  Promise handle;
};

// A routine that was started, as StartRoutine gives it. It can be kept and copied, and asked even after the routine's end.
//
//   RoutineHandle opening = StartRoutine(CROpen());
//   opening.Stop();
//   co_await opening;   // in another routine: waits until it has ended or was stopped
class RoutineHandle {
 public:
  RoutineHandle() = default;
  explicit RoutineHandle(Ref<RoutineRun> run) : run(run) {}
  bool Running() const;
  explicit operator bool() const { return Running(); }
  // Also stops the routines that it awaits. A routine that stops itself still runs as far as its next wait.
  void Stop();

  bool await_ready() const { return !Running(); }
  template <class P>
  void await_suspend(std::coroutine_handle<P> handle) {
    WaitFor wait{eWait::Condition};
    wait.test = [](void* data) { return !static_cast<RoutineHandle*>(data)->Running(); };
    wait.testData = this;
    handle.promise().Wait(wait);
  }
  void await_resume() const {}

 private:
  Ref<RoutineRun> run;
};

// What Component::StartRoutine and StopAllRoutines do.
RoutineHandle StartRoutineOn(Component* owner, Routine routine);
void StopRoutinesOf(const Component* owner);

// ---- Tasks

struct TaskPromise : Coroutine {
  bool done = false;
  bool watched = false;  // Somebody awaits or has awaited this task, and so hears of its error. Otherwise the error is logged.
  int holders = 0;       // how many Task values refer to this; the last one frees it
  std::vector<Handle> awaiters;

  std::suspend_never initial_suspend() noexcept { return {}; }
  struct End {
    TaskPromise* promise;
    bool await_ready() noexcept { return false; }
    void await_suspend(std::coroutine_handle<>) noexcept { promise->Finish(); }
    void await_resume() noexcept {}
  };
  End final_suspend() noexcept { return {this}; }
  void unhandled_exception() { error = std::current_exception(); }
  std::coroutine_handle<> Abandon() override;
  // Lets the awaiters go on, and frees this if no Task refers to it any more.
  void Finish();
  // One Task value fewer refers to this.
  void Release();
};

// What a task gives back at once, while it still runs. Copies refer to the same task; dropping them doesn't stop it.
template <class T = void>
class Task {
 public:
  struct promise_type;

  Task() = default;
  Task(const Task& other) : promise(other.promise) {
    if (promise) promise->holders++;
  }
  Task(Task&& other) noexcept : promise(std::exchange(other.promise, nullptr)) {}
  Task& operator=(Task other) noexcept {
    std::swap(promise, other.promise);
    return *this;
  }
  ~Task() {
    if (promise) promise->Release();
  }

  bool Done() const { return !promise || promise->done; }

  // From here on: what the compiler asks for.
  struct ValuePromise : TaskPromise {
    std::optional<std::conditional_t<std::is_void_v<T>, char, T>> value;
    template <class U>
    void return_value(U&& result) {
      value.emplace(std::forward<U>(result));
    }
  };
  struct VoidPromise : TaskPromise {
    void return_void() {}
  };
  struct promise_type : std::conditional_t<std::is_void_v<T>, VoidPromise, ValuePromise> {
    promise_type() { this->handle = std::coroutine_handle<promise_type>::from_promise(*this); }
    template <class F, class... Rest>
    explicit promise_type(F& first, Rest&...) : promise_type() {
      this->TakeSelf(first);
    }
    Task get_return_object() { return Task(this); }
  };

  // The value of `co_await task` is what the task has returned. What it has thrown is thrown here, too.
  struct Awaiter {
    promise_type* task;
    bool await_ready() const { return !task || task->done; }
    template <class P>
    void await_suspend(std::coroutine_handle<P> outer) {
      task->awaiters.push_back(outer.promise().GetHandle());
    }
    T await_resume() const {
      if (task && task->error) std::rethrow_exception(task->error);
      if constexpr (!std::is_void_v<T>) {
        if (!task) throw Stopped();
        return *task->value;
      }
    }
  };
  Awaiter operator co_await() const {
    if (promise) promise->watched = true;
    return {promise};
  }

 private:
  explicit Task(promise_type* promise) : promise(promise) { promise->holders = 1; }
  promise_type* promise = nullptr;
};

// ---- The check that parameters are taken by value

// True for the parameters that a routine or task may have. The first one may be a reference, since it may be the object of a
// method, which can't be copied, or a lambda that captures nothing.
template <class... P>
constexpr bool TAKES_VALUES = true;
template <class First, class... Rest>
constexpr bool TAKES_VALUES<First, Rest...> = (!std::is_reference_v<Rest> && ...) &&
                                              (!std::is_reference_v<First> || std::is_empty_v<std::remove_cvref_t<First>> ||
                                               !std::is_copy_constructible_v<std::remove_cvref_t<First>>);

template <class... P>
struct std::coroutine_traits<Routine, P...> {
  static_assert(TAKES_VALUES<P...>, "routines take their parameters by value");
  using promise_type = Routine::promise_type;
};
template <class T, class... P>
struct std::coroutine_traits<Task<T>, P...> {
  static_assert(TAKES_VALUES<P...>, "tasks take their parameters by value");
  using promise_type = typename Task<T>::promise_type;
};
