// Threads.h: gives each connection to the server a thread of its own. Players who wait for news of their team hold a
// connection all the time, so a fixed number of threads would soon be taken.
//
// When even the largest number of threads is taken, `makeRoom` is called once a second, on a thread of its own. It should end some
// connections.
#pragma once
#include <httplib.h>

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>

class Threads : public httplib::TaskQueue {
 protected:
  // Newer versions of the library ask here whether there was room for the task; older ones don't.
  using Taken = decltype(std::declval<httplib::TaskQueue&>().enqueue({}));

 public:
  explicit Threads(std::function<void()> makeRoom) : makeRoom(std::move(makeRoom)), roomKeeper([this] { KeepRoom(); }) {}

  // The library calls this for each new connection.
  Taken enqueue(std::function<void()> task) override {
    std::lock_guard guard(lock);
    tasks.push_back(std::move(task));
    bool isThreadFree = idle >= tasks.size();
    if (isThreadFree || count >= MOST_THREADS) {
      taskCame.notify_one();
    } else {
      count++;
      std::thread([this] { Work(); }).detach();
    }
    return Taken(true);
  }

  // And this at the end: it returns when all threads have ended.
  void shutdown() override {
    std::unique_lock guard(lock);
    isEnding = true;
    taskCame.notify_all();
    threadEnded.notify_all();
    threadEnded.wait(guard, [this] { return count == 0; });
    guard.unlock();
    roomKeeper.join();
  }

 private:
  // What each thread does: one task after another. It ends when there has been none for a while.
  void Work() {
    constexpr std::chrono::seconds PATIENCE(10);
    std::unique_lock guard(lock);
    while (true) {
      idle++;
      taskCame.wait_for(guard, PATIENCE, [this] { return isEnding || !tasks.empty(); });
      idle--;
      if (tasks.empty()) break;
      std::function<void()> task = std::move(tasks.front());
      tasks.pop_front();
      guard.unlock();
      task();
      guard.lock();
    }
    count--;
    if (count == 0) threadEnded.notify_all();
  }

  void KeepRoom() {
    std::unique_lock guard(lock);
    while (!threadEnded.wait_for(guard, std::chrono::seconds(1), [this] { return isEnding; })) {
      bool isSomebodyWaiting = !tasks.empty() && count >= MOST_THREADS;
      if (!isSomebodyWaiting) continue;
      guard.unlock();
      makeRoom();
      guard.lock();
    }
  }

  // Each connection is an open file, and a program may have 1,024 of them. When all are taken, nobody could even connect.
  static constexpr size_t MOST_THREADS = 900;

  const std::function<void()> makeRoom;
  std::mutex lock;
  std::condition_variable taskCame, threadEnded;
  std::deque<std::function<void()>> tasks;  // for which no thread has had time yet
  size_t count = 0, idle = 0;  // threads, and how many of them wait for a task
  bool isEnding = false;
  std::thread roomKeeper;  // must stay the last member, since it begins at once and uses the others
};
