// Coroutine.h: what routines and tasks have in common, and what both can wait for. Routine.h tells how to write them.
//
// The compiler turns `co_await x` into calls of x: `await_ready` (is there no need to wait?), `await_suspend` (the wait
// begins), and `await_resume` (it is over; what this gives is the value of the whole expression).
#pragma once
#include <coroutine>
#include <exception>

#include "engine/core/Ref.h"
#include "engine/routines/Scheduler.h"

// One call of a routine or task: what can wait and go on. A routine that awaits another one makes two of them.
class Coroutine : public Tracked {
 public:
  std::coroutine_handle<> handle;
  // Within a frame, what was started first goes on first. An awaited routine takes over the order of its awaiter.
  uint64_t order = nextOrder++;
  Handle self;                   // the object whose method this is
  bool hasSelf = false;          // false for plain functions
  Handle run;                    // the RoutineRun to which this call belongs; empty for a task, and for what a task awaits
  std::exception_ptr error;

  // Has the scheduler call Resume as soon as the wait is over.
  void Wait(const WaitFor& wait) { Routines::Wait(*this, wait); }
  // Runs the code up to its next wait.
  virtual void Resume() = 0;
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

 private:
  static inline uint64_t nextOrder = 1;
};

// ---- What one can wait for

struct [[nodiscard]] Waiter {  // Nothing waits without co_await.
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
struct [[nodiscard]] Until {
  static_assert(std::is_trivially_copyable_v<F>, "the condition may capture only `this`, references and plain values");
  F condition;
  std::exception_ptr error;
  explicit Until(F condition) : condition(condition) {}
  bool await_ready() { return condition(); }
  template <class P>
  void await_suspend(std::coroutine_handle<P> handle) {
    handle.promise().Wait(WaitFor::Done(*this));
  }
  // An error in the condition becomes an error of the routine that waits for it.
  void await_resume() const {
    if (error) std::rethrow_exception(error);
  }

  // Asked by the scheduler.
  bool Done() {
    try {
      return condition();
    } catch (...) {
      error = std::current_exception();
      return true;
    }
  }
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
