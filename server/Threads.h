// Threads.h: as many threads as there are callers: each one who waits for news of his team holds a thread for himself. When all are
// taken, somebody is asked to make room.
#pragma once
#include <httplib.h>

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>

class Threads : public httplib::TaskQueue {
 protected:
  using Taken = decltype(std::declval<httplib::TaskQueue&>().enqueue({}));  // newer libraries ask whether there was room

 public:
  explicit Threads(std::function<void()> makeRoom) : makeRoom(std::move(makeRoom)), keeper([this] { KeepRoom(); }) {}
  Taken enqueue(std::function<void()> task) override {
    std::lock_guard guard(lock);
    tasks.push_back(std::move(task));
    if (idle >= tasks.size() || count >= MOST) {
      wake.notify_one();
    } else {
      count++;
      std::thread([this] { Work(); }).detach();
    }
    return Taken(true);
  }
  void shutdown() override {
    std::unique_lock guard(lock);
    ends = true;
    wake.notify_all();
    over.notify_all();
    over.wait(guard, [this] { return count == 0; });
    guard.unlock();
    keeper.join();
  }

 private:
  void Work() {
    std::unique_lock guard(lock);
    while (true) {
      idle++;
      bool called = wake.wait_for(guard, std::chrono::seconds(10), [this] { return ends || !tasks.empty(); });
      idle--;
      if (!called || tasks.empty()) break;
      std::function<void()> task = std::move(tasks.front());
      tasks.pop_front();
      guard.unlock();
      task();
      guard.lock();
    }
    if (--count == 0) over.notify_all();
  }
  // Once a second, as long as somebody waits: when all files are taken, too, nobody can even knock.
  void KeepRoom() {
    std::unique_lock guard(lock);
    while (!over.wait_for(guard, std::chrono::seconds(1), [this] { return ends; })) {
      if (tasks.empty() || count < MOST) continue;
      guard.unlock();
      makeRoom();
      guard.lock();
    }
  }

  static constexpr size_t MOST = 900;  // of the 1,024 files that a program may hold
  const std::function<void()> makeRoom;
  std::mutex lock;
  std::condition_variable wake, over;
  std::deque<std::function<void()>> tasks;
  size_t count = 0, idle = 0;
  bool ends = false;
  std::thread keeper;  // the last one: it begins at once
};
