// Routine.h: work that goes on over many frames, written as one function.
//
//   Routine Door::CROpen() {
//     co_await Seconds(0.5f);                        // game time; RealSeconds goes on while the game is paused
//     co_await NextFrame();                          // also EndOfFrame(), after drawing
//     co_await Until([this] { return !moving; });    // tested once a frame; costs none when it holds already
//     co_await CRShake();                            // another routine, to its end
//   }
//   StartRoutine(CROpen());                          // the first step runs at once
//
// A routine belongs to the component that starts it and ends when that object is switched off or destroyed, or when the
// object whose method it is is destroyed. A Task runs from its call on, whatever becomes of any object's activity; it
// can give a value and can be awaited by routines and tasks.
//
// With this compiler a co_await stands alone or sets a variable (never inside a condition), its arguments hold no list or
// record made in place, parameters come by value, and no capturing lambda is itself a coroutine.
#pragma once
#include <coroutine>
#include <exception>
#include <memory>
#include <optional>

#include "engine/core/Event.h"
#include "engine/core/Ref.h"

class Component;

// Ends a coroutine whose object is gone; whoever awaits a task that ended so is told by this error.
struct Stopped : std::runtime_error {
  Stopped() : std::runtime_error("the object of a task is gone") {}
};

enum class eWait : uint8_t { NextFrame, EndOfFrame, Seconds, RealSeconds, Condition };

// What a coroutine waits for.
struct WaitFor {
  eWait kind = eWait::NextFrame;
  double seconds = 0;
  bool (*test)(void*) = nullptr;
  void* testData = nullptr;
};

class RoutineRun;

// One function that can be suspended: what the scheduler resumes.
class Coroutine : public Tracked {
 public:
  std::coroutine_handle<> handle;
  uint64_t order;       // of start; nested ones share that of the outermost
  Handle self;          // the object whose method this is
  bool hasSelf = false;
  Handle run;           // the RoutineRun that this belongs to; none for tasks
  std::exception_ptr error;

  Coroutine();
  void Wait(const WaitFor& wait);
  void Resume();
  // Its object is gone: it must not go on.
  bool Orphaned() const { return hasSelf && !RefTable::Find(self); }
  // What runs now that it need not wait any more: this, or without its object whoever waits for it.
  std::coroutine_handle<> Next() { return Orphaned() ? Abandon() : handle; }
  // Ends here, and gives what goes on instead.
  virtual std::coroutine_handle<> Abandon() = 0;

  // The first parameter of a method is its object.
  template <class T>
  void TakeSelf(const T& first) {
    if constexpr (std::is_convertible_v<const T*, const Tracked*>) {
      self = static_cast<const Tracked&>(first).GetHandle();
      hasSelf = true;
    }
  }
};

namespace Routines {
// Resume what is due, in order of start. Called by the frame.
void Step();
void StepEndOfFrame();
size_t Waiting();
}  // namespace Routines

// ---- Waits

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
// After this frame's drawing.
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
  void await_resume() const {
    if (error) std::rethrow_exception(error);
  }
  // An error in the condition is an error of the routine that waits for it.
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

class [[nodiscard]] Routine {
 public:
  struct promise_type : Coroutine {
    Coroutine* awaiter = nullptr;  // the routine or task that this runs in

    promise_type() { handle = std::coroutine_handle<promise_type>::from_promise(*this); }
    template <class T, class... Rest>
    explicit promise_type(T& first, Rest&...) : promise_type() {
      TakeSelf(first);
    }

    Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    struct End {
      bool await_ready() noexcept { return false; }
      std::coroutine_handle<> await_suspend(std::coroutine_handle<promise_type> ended) noexcept {
        Coroutine* awaiter = ended.promise().awaiter;
        return awaiter ? awaiter->Next() : std::noop_coroutine();
      }
      void await_resume() noexcept {}
    };
    End final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { error = std::current_exception(); }
    std::coroutine_handle<> Abandon() override;
  };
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
  Promise Release() { return std::exchange(handle, {}); }

  // Awaiting a routine runs it in place; an error in it goes on in the one that waits.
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

// A started routine. Can be kept, copied and asked after its end.
class RoutineHandle {
 public:
  RoutineHandle() = default;
  explicit RoutineHandle(Ref<RoutineRun> run) : run(run) {}
  bool Running() const;
  explicit operator bool() const { return Running(); }
  // Also stops what it waits for. A routine that stops itself runs on to its next wait.
  void Stop();

  // co_await of a started routine waits for its end, however it comes.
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

// Used by Component::StartRoutine.
RoutineHandle StartRoutineOn(Component* owner, Routine routine);
void StopRoutinesOf(const Component* owner);

// ---- Tasks

// Logs the error of a task that nobody awaits.
void ReportTaskError(const std::exception_ptr& error);

struct TaskPromise : Coroutine {
  bool done = false;
  bool watched = false;  // somebody has taken or will take the result, or its error
  int holders = 0;       // Task values that refer to this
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
  // Lets the awaiters go on; frees itself when nobody holds it.
  void Finish();
  void Release();
};

template <class T = void>
class Task {
 public:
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

// ---- Parameters

// A coroutine outlives its call, so what it took by reference would be gone. The first may be a method's own object.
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
