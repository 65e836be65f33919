#include "engine/routines/Worker.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

namespace {
constexpr size_t MOST_THREADS = 2;

// A few threads that share one list of work. They are made when they are first needed.
class WorkerThreads {
 public:
  void Add(std::function<void()> work) {
    std::lock_guard guard(lock);
    waiting.push_back(std::move(work));
    const bool areAllBusy = waiting.size() > idleThreads;
    if (areAllBusy && threads.size() < MOST_THREADS) threads.emplace_back([this] { Run(); });
    hasChanged.notify_one();
  }

  void Finish() {
    std::unique_lock guard(lock);
    hasFinished.wait(guard, [this] { return waiting.empty() && runningWorks == 0; });
  }

  // At the end of the program. Work that has not begun by then is dropped.
  ~WorkerThreads() {
    {
      std::lock_guard guard(lock);
      isEnding = true;
      hasChanged.notify_all();
    }
    for (std::thread& thread : threads) thread.join();
  }

 private:
  void Run() {
    std::unique_lock guard(lock);
    while (true) {
      idleThreads++;
      hasChanged.wait(guard, [this] { return isEnding || !waiting.empty(); });
      idleThreads--;
      if (isEnding) return;
      std::function<void()> work = std::move(waiting.front());
      waiting.pop_front();
      runningWorks++;
      guard.unlock();
      Guarded("work beside the game", work);
      work = nullptr;  // frees what the work has captured, before this thread waits for the next one
      guard.lock();
      runningWorks--;
      hasFinished.notify_all();
    }
  }

  std::mutex lock;  // guards all that follows
  std::condition_variable hasChanged, hasFinished;
  std::deque<std::function<void()>> waiting;
  std::vector<std::thread> threads;
  size_t idleThreads = 0;
  size_t runningWorks = 0;
  bool isEnding = false;
};

WorkerThreads& Threads() {
  static WorkerThreads threads;
  return threads;
}
}  // namespace

void Worker::Run(std::function<void()> work) { Threads().Add(std::move(work)); }
void Worker::Finish() { Threads().Finish(); }
