#include "engine/routines/Task.h"

#include "engine/core/Event.h"

// Logs the error of a task that nobody awaits.
static void ReportTaskError(const std::exception_ptr& error) {
  try {
    std::rethrow_exception(error);
  } catch (const Stopped&) {
    // The task's object is gone, and nothing awaits the task: that is no fault.
  } catch (...) {
    ReportError("a task");
  }
}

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
