#include "engine/routines/Routine.h"

#include "engine/core/Log.h"
#include "engine/scene/Component.h"
#include "engine/scene/Object.h"

// A routine that was started, with all that it awaits. It deletes itself at its end; RoutineHandle refers to it.
class RoutineRun : public Tracked {
 public:
  const Ref<Component> owner;

  RoutineRun(Component* owner, Routine started) : owner(owner), routine(std::move(started)), outermost(routine.Call()) {
    outermost.run = GetHandle();
  }
  // Runs the code of one of its calls up to the next wait. Afterwards this may be deleted.
  void Step(Coroutine& call);
  void Start() { Step(outermost); }
  void Stop();
  bool IsStopped() const { return isStopped; }

 private:
  void Delete();

  Routine routine;
  Coroutine& outermost;     // the call that was started; the others are those that it awaits
  bool isStepping = false;  // its code is running now, and so can't be destroyed yet
  bool isStopped = false;
};

void RoutineRun::Step(Coroutine& call) {
  isStepping = true;
  call.WhatGoesOn().resume();  // This may end or free anything but the RoutineRun, even `call`.
  isStepping = false;
  const bool hasEnded = outermost.handle.done();
  if (hasEnded && outermost.error) Guarded("a routine", [&] { std::rethrow_exception(outermost.error); });  // logs it
  if (hasEnded || isStopped) Delete();
}

void RoutineRun::Stop() {
  if (isStopped) return;
  isStopped = true;
  if (!isStepping) Delete();  // otherwise Step does it
}

void RoutineRun::Delete() {
  isStopped = true;  // the routine's variables are destroyed below, and their destructors may call Stop again
  if (Component* component = owner) std::erase(component->object->routines, GetHandle());
  delete this;
}

// ---- One call

void Routine::promise_type::Resume() {
  if (const auto started = Ref<RoutineRun>::FromHandle(run)) started->Step(*this);
  else WhatGoesOn().resume();
}

std::coroutine_handle<> Routine::promise_type::Abandon() {
  if (awaiter) return awaiter->WhatGoesOn();  // as if this routine had ended by itself
  if (const auto started = Ref<RoutineRun>::FromHandle(run)) started->Stop();
  return std::noop_coroutine();
}

// ---- For components

RoutineHandle StartRoutineOn(Component* owner, Routine routine) {
  if (!owner->object->ActiveInTree()) {
    Log::Error("a routine can't start: \"" + owner->object->name + "\" is not active");
    return {};
  }
  auto* run = new RoutineRun(owner, std::move(routine));
  owner->object->routines.push_back(run->GetHandle());
  const RoutineHandle handle{Ref<RoutineRun>(run)};
  run->Start();  // may delete the run already
  return handle;
}

bool RoutineHandle::Running() const { return run && !run->IsStopped(); }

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
