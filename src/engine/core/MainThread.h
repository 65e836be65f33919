// MainThread.h: work that other threads hand over, run at the start of a frame.
#pragma once
#include <functional>

namespace MainThread {
// From any thread. Runs in order; work that is added while the queue runs still runs in it.
void Post(std::function<void()> work);
void Run();
}  // namespace MainThread
