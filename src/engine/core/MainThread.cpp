#include "engine/core/MainThread.h"

#include <deque>
#include <mutex>

#include "engine/core/Event.h"

namespace {
std::recursive_mutex lock;
std::deque<std::function<void()>> queue;
}  // namespace

void MainThread::Post(std::function<void()> work) {
  std::lock_guard guard(lock);
  queue.push_back(std::move(work));
}

void MainThread::Run() {
  std::lock_guard guard(lock);
  while (!queue.empty()) {
    auto work = std::move(queue.front());
    queue.pop_front();
    Guarded("work from another thread", work);
  }
}
