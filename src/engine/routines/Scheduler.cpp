#include "engine/routines/Scheduler.h"

#include <algorithm>
#include <queue>

#include "engine/core/Clock.h"
#include "engine/routines/Coroutine.h"

namespace {
struct WaitingCall {
  uint64_t order;  // that of the coroutine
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

void Routines::Wait(const Coroutine& coroutine, const WaitFor& wait) {
  WaitingCall call{coroutine.order, coroutine.GetHandle(), wait};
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
