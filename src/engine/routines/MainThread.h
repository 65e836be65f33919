// MainThread.h: how other threads let the main thread do something. Objects, events and references belong to the main thread
// alone, so a thread that has downloaded something hands its result over here.
//
//   MainThread::Post([answer] { ShowAnswer(answer); });
#pragma once
#include <functional>

namespace MainThread {
// Is the caller the main thread?
bool IsThis();
// From any thread. The work runs at the start of the next frame, in the order in which it was posted.
void Post(std::function<void()> work);
// Called by the frame. Work that is posted meanwhile runs, too.
void Run();
}  // namespace MainThread
