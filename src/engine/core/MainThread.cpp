#include "engine/core/MainThread.h"

#include <deque>
#include <mutex>

#include "engine/core/Event.h"

namespace {
struct Queue {
  std::mutex lock;
  std::deque<std::function<void()>> works;
};
// Never destroyed: other threads may still hand something over while the program ends.
Queue& TheQueue() {
  static auto* queue = new Queue();
  return *queue;
}

std::function<void()> Take() {
  Queue& queue = TheQueue();
  std::lock_guard guard(queue.lock);
  if (queue.works.empty()) return {};
  std::function<void()> work = std::move(queue.works.front());
  queue.works.pop_front();
  return work;
}
}  // namespace

void MainThread::Post(std::function<void()> work) {
  Queue& queue = TheQueue();
  std::lock_guard guard(queue.lock);
  queue.works.push_back(std::move(work));
}

// Nothing is locked while work runs, so it may wait for other threads.
void MainThread::Run() {
  while (std::function<void()> work = Take()) Guarded("work from another thread", work);
}
