#include "engine/routines/MainThread.h"

#include <deque>
#include <mutex>
#include <thread>

#include "engine/core/Event.h"

namespace {
struct PostedWork {
  std::mutex lock;
  std::deque<std::function<void()>> works;
};
// Never destroyed, since other threads may still post something while the program ends.
PostedWork& Posted() {
  static auto* posted = new PostedWork();
  return *posted;
}

// Empty when there is no more work.
std::function<void()> TakeNextPosted() {
  PostedWork& queue = Posted();
  std::lock_guard guard(queue.lock);
  if (queue.works.empty()) return {};
  std::function<void()> work = std::move(queue.works.front());
  queue.works.pop_front();
  return work;
}
}  // namespace

bool MainThread::IsThis() {
  // Global objects ask first, while there is no other thread.
  static const std::thread::id mainThread = std::this_thread::get_id();
  return std::this_thread::get_id() == mainThread;
}

void MainThread::Post(std::function<void()> work) {
  PostedWork& queue = Posted();
  std::lock_guard guard(queue.lock);
  queue.works.push_back(std::move(work));
}

void MainThread::Run() {
  // The queue is not locked while work runs, so the work may wait for other threads.
  for (std::function<void()> work = TakeNextPosted(); work; work = TakeNextPosted()) Guarded("work from another thread", work);
}
