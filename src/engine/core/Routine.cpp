#include "engine/core/Routine.h"

#include <algorithm>
#include <queue>

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/scene/Component.h"
#include "engine/scene/Object.h"

// A routine that has been started: the outermost function with all that it waits for.
class RoutineRun : public Tracked {
 public:
  Routine routine;
  Coroutine* outermost = nullptr;
  Ref<Component> owner;
  bool stepping = false;
  bool stopped = false;

  // After each step: has it ended, by itself or by being stopped?
  void Check(bool ended);
  void Stop();

 private:
  void Delete();
};

namespace {
uint64_t nextOrder = 1;

struct Entry {
  uint64_t order;
  Handle coroutine;
  WaitFor wait;
  double due = 0;
};
struct Later {
  bool operator()(const Entry& a, const Entry& b) const { return a.due != b.due ? a.due > b.due : a.order > b.order; }
};
using Timed = std::priority_queue<Entry, std::vector<Entry>, Later>;

struct Scheduler {
  std::vector<Entry> nextFrame, endOfFrame, conditions;
  Timed timed, realTimed;
  std::vector<Entry> due;  // kept to save allocations
};
Scheduler& Waits() {
  static Scheduler scheduler;
  return scheduler;
}

Coroutine* Find(const Entry& entry) { return static_cast<Coroutine*>(RefTable::Find(entry.coroutine)); }

void TakeDue(Timed& timed, double now, std::vector<Entry>& due) {
  while (!timed.empty() && timed.top().due <= now) {
    due.push_back(timed.top());
    timed.pop();
  }
}

void RunDue(std::vector<Entry>& due) {
  std::ranges::sort(due, {}, &Entry::order);
  for (size_t i = 0; i < due.size(); i++) {
    Entry entry = due[i];
    Coroutine* coroutine = Find(entry);
    if (!coroutine) continue;
    // Without its object a condition can't be asked any more.
    if (entry.wait.kind == eWait::Condition && !coroutine->Orphaned() && !entry.wait.test(entry.wait.testData)) {
      Waits().conditions.push_back(entry);
      continue;
    }
    coroutine->Resume();
  }
  due.clear();
}
}  // namespace

// ---- Coroutine

Coroutine::Coroutine() : order(nextOrder++) {}

void Coroutine::Wait(const WaitFor& wait) {
  Entry entry{order, GetHandle(), wait};
  double seconds = wait.seconds > 0 ? wait.seconds : 0;  // also of what is no number, which would upset the queue
  Scheduler& waits = Waits();
  switch (wait.kind) {
    case eWait::NextFrame: waits.nextFrame.push_back(entry); break;
    case eWait::EndOfFrame: waits.endOfFrame.push_back(entry); break;
    case eWait::Condition: waits.conditions.push_back(entry); break;
    case eWait::Seconds:
      entry.due = Clock::Time() + seconds;
      waits.timed.push(entry);
      break;
    case eWait::RealSeconds:
      entry.due = Clock::RealTime() + seconds;
      waits.realTimed.push(entry);
      break;
  }
}

void Coroutine::Resume() {
  Ref<RoutineRun> owner = Ref<RoutineRun>::FromHandle(run);
  if (!owner) {
    WhatGoesOn().resume();
    return;
  }
  owner->stepping = true;
  WhatGoesOn().resume();
  // The step may have ended or freed anything but the run itself, which waits while it is stepping.
  owner->stepping = false;
  owner->Check(owner->outermost->handle.done());
}

void Routines::Step() {
  Scheduler& waits = Waits();
  std::vector<Entry> due = std::move(waits.due);
  due.clear();
  std::swap(due, waits.nextFrame);
  due.insert(due.end(), waits.conditions.begin(), waits.conditions.end());
  waits.conditions.clear();
  TakeDue(waits.timed, Clock::Time(), due);
  TakeDue(waits.realTimed, Clock::RealTime(), due);
  RunDue(due);
  waits.due = std::move(due);
}

void Routines::StepEndOfFrame() {
  std::vector<Entry> due;
  std::swap(due, Waits().endOfFrame);
  RunDue(due);
}

size_t Routines::Waiting() {
  const Scheduler& waits = Waits();
  return waits.nextFrame.size() + waits.endOfFrame.size() + waits.conditions.size() + waits.timed.size() + waits.realTimed.size();
}

// ---- Routines

std::coroutine_handle<> Routine::promise_type::Abandon() {
  if (awaiter) return awaiter->WhatGoesOn();  // goes on as if this had ended
  if (Ref<RoutineRun> owner = Ref<RoutineRun>::FromHandle(run)) owner->Stop();
  return std::noop_coroutine();
}

void RoutineRun::Check(bool ended) {
  if (ended && outermost->error) {
    try {
      std::rethrow_exception(outermost->error);
    } catch (...) {
      ReportError("a routine");
    }
  }
  if (ended || stopped) Delete();
}

void RoutineRun::Stop() {
  if (std::exchange(stopped, true) || stepping) return;
  Delete();
}

void RoutineRun::Delete() {
  stopped = true;  // what its variables do when they go may stop it again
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
  RoutineHandle handle{Ref<RoutineRun>(run)};
  run->outermost->Resume();
  return handle;
}

bool RoutineHandle::Running() const { return run && !run->stopped; }

void RoutineHandle::Stop() {
  if (run) run->Stop();
}

void StopRoutinesOf(const Component* owner) {
  std::vector<Handle> routines = owner->object->routines;  // a copy: each one takes itself off the list
  for (Handle handle : routines) {
    auto run = Ref<RoutineRun>::FromHandle(handle);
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
    // Nobody waits for it, so nobody misses it.
  } catch (...) {
    ReportError("a task");
  }
}
}  // namespace

void TaskPromise::Finish() {
  done = true;
  holders++;  // stays alive while the awaiters run
  for (Handle waiting : std::exchange(awaiters, {})) {
    if (auto* coroutine = static_cast<Coroutine*>(RefTable::Find(waiting))) coroutine->Resume();
  }
  Release();
}

std::coroutine_handle<> TaskPromise::Abandon() {
  error = std::make_exception_ptr(Stopped());
  Finish();
  return std::noop_coroutine();
}

void TaskPromise::Release() {
  if (--holders > 0 || !done) return;
  if (error && !watched) ReportTaskError(error);
  handle.destroy();
}
