// Scheduler.h: knows what each routine and task waits for, and lets it go on when that has come. Engine::Frame drives it. How to
// write a routine: Routine.h.
#pragma once
#include <cstddef>
#include <cstdint>

class Coroutine;

enum class eWait : uint8_t { NextFrame, EndOfFrame, Seconds, RealSeconds, Condition };

struct WaitFor {
  eWait kind = eWait::NextFrame;
  double seconds = 0;             // for Seconds and RealSeconds
  bool (*test)(void*) = nullptr;  // for Condition: called with testData once a frame, until it gives true
  void* testData = nullptr;

  // Waits until `work.Done()` is true. The work must last as long as the wait, as every value does that stands behind co_await.
  template <class T>
  static WaitFor Done(T& work) {
    return {.kind = eWait::Condition, .test = [](void* data) { return static_cast<T*>(data)->Done(); }, .testData = &work};
  }
};

namespace Routines {
// Calls coroutine.Resume() when the wait is over, unless the coroutine has been destroyed by then.
void Wait(const Coroutine& coroutine, const WaitFor& wait);
// Lets all go on whose waits are over, in the order in which they were started.
void Step();
// The same for those that wait for the end of the frame.
void StepEndOfFrame();
// How many calls wait for anything.
size_t Waiting();
}  // namespace Routines
