#include "engine/core/Routine.h"

#include <algorithm>
#include <queue>

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/scene/Component.h"
#include "engine/scene/Object.h"

// A routine that was started, with all that it awaits. It deletes itself at its end; RoutineHandle refers to it.
class RoutineRun : public Tracked {
 public:
  Routine routine;
  Coroutine* outermost = nullptr;  // the call that was started; the others are those that it awaits
  Ref<Component> owner;
  bool isStepping = false;  // its code is running now
  bool isStopped = false;

  // To be called after each step. Logs an error that has ended the routine, and deletes this if there is nothing more to do.
  void AfterStep(bool hasEnded);
  void Stop();

 private:
  void Delete();
};

// ---- The scheduler: which calls wait for what

namespace {
uint64_t nextOrder = 1;

struct WaitingCall {
  uint64_t order;
  Handle coroutine;
  WaitFor wait;
  double dueTime = 0;  // for Seconds and RealSeconds
};
struct IsDueLater {
  bool operator()(const WaitingCall& a, const WaitingCall& b) const {
    return a.dueTime != b.dueTime ? a.dueTime > b.dueTime : a.order > b.order;
  }
};
using TimedCalls = std::priority_queue<WaitingCall, std::vector<WaitingCall>, IsDueLater>;

struct Scheduler {
  std::vector<WaitingCall> nextFrame, endOfFrame, conditions;
  TimedCalls timed, realTimed;
  std::vector<WaitingCall> spareList;  // empty; kept so that a frame need not allocate one
};
Scheduler& Waits() {
  static Scheduler scheduler;
  return scheduler;
}

void TakeDue(TimedCalls& timed, double now, std::vector<WaitingCall>& due) {
  while (!timed.empty() && timed.top().dueTime <= now) {
    due.push_back(timed.top());
    timed.pop();
  }
}

// Lets the calls go on in the order in which they were started. Those whose condition is still false wait again.
void RunDue(std::vector<WaitingCall>& due) {
  std::ranges::sort(due, {}, &WaitingCall::order);
  for (size_t i = 0; i < due.size(); i++) {
    const WaitingCall call = due[i];
    auto* coroutine = static_cast<Coroutine*>(RefTable::Find(call.coroutine));
    if (!coroutine) continue;
    // The condition of an orphaned call may use the object that is gone, so it must not be asked.
    const bool hasCondition = call.wait.kind == eWait::Condition && !coroutine->Orphaned();
    if (hasCondition && !call.wait.test(call.wait.testData)) {
      Waits().conditions.push_back(call);
      continue;
    }
    coroutine->Resume();
  }
  due.clear();
}
}  // namespace

void Routines::Step() {
  Scheduler& waits = Waits();
  std::vector<WaitingCall> due = std::move(waits.spareList);
  due.clear();
  std::swap(due, waits.nextFrame);
  due.insert(due.end(), waits.conditions.begin(), waits.conditions.end());
  waits.conditions.clear();
  TakeDue(waits.timed, Clock::Time(), due);
  TakeDue(waits.realTimed, Clock::RealTime(), due);
  RunDue(due);
  waits.spareList = std::move(due);
}

void Routines::StepEndOfFrame() {
  std::vector<WaitingCall> due;
  std::swap(due, Waits().endOfFrame);
  RunDue(due);
}

size_t Routines::Waiting() {
  const Scheduler& waits = Waits();
  return waits.nextFrame.size() + waits.endOfFrame.size() + waits.conditions.size() + waits.timed.size() + waits.realTimed.size();
}

// ---- Coroutine

Coroutine::Coroutine() : order(nextOrder++) {}

void Coroutine::Wait(const WaitFor& wait) {
  WaitingCall call{order, GetHandle(), wait};
  const double seconds = wait.seconds > 0 ? wait.seconds : 0;  // also replaces NaN, which would upset the queue
  Scheduler& waits = Waits();
  switch (wait.kind) {
    case eWait::NextFrame: waits.nextFrame.push_back(call); break;
    case eWait::EndOfFrame: waits.endOfFrame.push_back(call); break;
    case eWait::Condition: waits.conditions.push_back(call); break;
    case eWait::Seconds:
      call.dueTime = Clock::Time() + seconds;
      waits.timed.push(call);
      break;
    case eWait::RealSeconds:
      call.dueTime = Clock::RealTime() + seconds;
      waits.realTimed.push(call);
      break;
  }
}

void Coroutine::Resume() {
  const auto started = Ref<RoutineRun>::FromHandle(run);
  if (!started) {  // this is a task
    WhatGoesOn().resume();
    return;
  }
  // The step may end or free anything, even this coroutine. Only the RoutineRun stays until the step is over.
  started->isStepping = true;
  WhatGoesOn().resume();
  started->isStepping = false;
  started->AfterStep(started->outermost->handle.done());
}

// ---- Routines

std::coroutine_handle<> Routine::promise_type::Abandon() {
  if (awaiter) return awaiter->WhatGoesOn();  // as if this routine had ended by itself
  if (const auto started = Ref<RoutineRun>::FromHandle(run)) started->Stop();
  return std::noop_coroutine();
}

void RoutineRun::AfterStep(bool hasEnded) {
  if (hasEnded && outermost->error) {
    try {
      std::rethrow_exception(outermost->error);
    } catch (...) {
      ReportError("a routine");
    }
  }
  if (hasEnded || isStopped) Delete();
}

void RoutineRun::Stop() {
  if (isStopped) return;
  isStopped = true;
  if (!isStepping) Delete();  // otherwise AfterStep does it
}

void RoutineRun::Delete() {
  isStopped = true;  // the routine's variables are destroyed below, and their destructors may call Stop again
  if (Component* component = owner) std::erase(component->object->routines, GetHandle());
  delete this;
}

RoutineHandle StartRoutineOn(Component* owner, Routine routine) {
  if (!owner->object->ActiveInTree()) {
    Log::Error("a routine can't start: \"" + owner->object->name + "\" is not active");
    return {};
  }
  Routine::Promise promise = routine.Release();
  auto* run = new RoutineRun();
  run->owner = owner;
  run->outermost = &promise.promise();
  run->outermost->run = run->GetHandle();
  run->routine = Routine(promise);
  owner->object->routines.push_back(run->GetHandle());
  const RoutineHandle handle{Ref<RoutineRun>(run)};
  run->outermost->Resume();  // may delete the run already
  return handle;
}

bool RoutineHandle::Running() const { return run && !run->isStopped; }

void RoutineHandle::Stop() {
  if (run) run->Stop();
}

void StopRoutinesOf(const Component* owner) {
  const std::vector<Handle> routines = owner->object->routines;  // a copy, since each one takes itself off the list
  for (Handle handle : routines) {
    const auto run = Ref<RoutineRun>::FromHandle(handle);
    if (run && run->owner.GetHandle() == owner->GetHandle()) run->Stop();
  }
}

// ---- Tasks

namespace {
// Logs the error of a task that nobody awaits.
void ReportTaskError(const std::exception_ptr& error) {
  try {
    std::rethrow_exception(error);
  } catch (const Stopped&) {
    // The task's object is gone, and nothing awaits the task: that is no fault.
  } catch (...) {
    ReportError("a task");
  }
}
}  // namespace

void TaskPromise::Finish() {
  done = true;
  holders++;  // keeps this alive while the awaiters run
  const std::vector<Handle> waiting = std::move(awaiters);
  awaiters.clear();
  for (Handle awaiter : waiting)
    if (auto* coroutine = static_cast<Coroutine*>(RefTable::Find(awaiter))) coroutine->Resume();
  Release();
}

std::coroutine_handle<> TaskPromise::Abandon() {
  error = std::make_exception_ptr(Stopped());
  Finish();
  return std::noop_coroutine();
}

void TaskPromise::Release() {
  holders--;
  if (holders > 0 || !done) return;
  if (error && !watched) ReportTaskError(error);
  handle.destroy();
}
