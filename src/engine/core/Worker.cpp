/*
 * Runs pieces of work in the background, on threads that start when they are needed and then stay.
 * Works wait in one queue and begin in the order in which they were added; a lock guards the queue
 * and the counters, but isn't held while a work runs. Finish waits until the queue is empty and
 * nothing runs, so a work must not call it: it would wait for itself.
 */
#include "engine/core/Worker.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

namespace {
constexpr size_t THREADS = 2;

class Crew {
 public:
  void Add(std::function<void()> work) {
    std::lock_guard guard(lock);
    works.push_back(std::move(work));
    // A thread that waits is used before a new one starts: with one idle and one work queued, 1 >
    // 1 is false.
    if (threads.size() < THREADS && works.size() > idle) threads.emplace_back([this] { Run(); });
    changed.notify_one();
  }
  void Finish() {
    std::unique_lock guard(lock);
    finished.wait(guard, [this] { return works.empty() && running == 0; });
  }
  // What has not begun by then is dropped.
  ~Crew() {
    {
      std::lock_guard guard(lock);
      ending = true;
      changed.notify_all();
    }
    for (std::thread& thread : threads) thread.join();
  }

 private:
  void Run() {
    std::unique_lock guard(lock);
    while (true) {
      idle++;
      changed.wait(guard, [this] { return ending || !works.empty(); });
      idle--;
      if (ending) return;
      std::function<void()> work = std::move(works.front());
      works.pop_front();
      running++;
      guard.unlock();
      work();
      work = nullptr;  // what it held goes before the next wait
      guard.lock();
      running--;
      finished.notify_all();
    }
  }

  std::mutex lock;
  std::condition_variable changed, finished;
  std::deque<std::function<void()>> works;
  std::vector<std::thread> threads;
  size_t idle = 0, running = 0;
  bool ending = false;
};
}  // namespace

static Crew& TheCrew() {
  static Crew crew;
  return crew;
}

void Worker::Run(std::function<void()> work) { TheCrew().Add(std::move(work)); }
void Worker::Finish() { TheCrew().Finish(); }
