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
#include <cassert>

#include "engine/core/Event.h"
#include "engine/routines/Coroutine.h"
#include "engine/routines/Task.h"

class Component;
class RoutineRun;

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
  Coroutine& Call() const {
    assert(handle);
    return handle.promise();
  }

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
    void Resume() override;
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
  auto operator co_await() const {
    return Until([routine = *this] { return !routine.Running(); });
  }

 private:
  Ref<RoutineRun> run;
};

// What Component::StartRoutine and StopAllRoutines do.
RoutineHandle StartRoutineOn(Component* owner, Routine routine);
void StopRoutinesOf(const Component* owner);

template <class... P>
struct std::coroutine_traits<Routine, P...> {
  static_assert(TAKES_VALUES<P...>, "routines take their parameters by value");
  using promise_type = Routine::promise_type;
};
