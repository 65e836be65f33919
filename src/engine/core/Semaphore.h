// Semaphore.h: lets only so many do something at a time. Who waits longest comes first.
//
//   co_await downloads.Wait();
//   …
//   downloads.Release();
#pragma once
#include "engine/core/Routine.h"

class Semaphore {
 public:
  explicit Semaphore(int permits) : free(permits) {}
  int Free() const { return free; }
  // Gives a permit back, or adds one: there is no upper bound.
  void Release() { free++; }

  struct Turn {
    Semaphore* semaphore;
    int64_t ticket;
    bool operator()() const { return semaphore->free > 0 && semaphore->queue.front() == ticket; }
  };
  struct Permit : Until<Turn> {
    using Until::Until;
    Permit(const Permit&) = delete;
    ~Permit() { std::erase(condition.semaphore->queue, condition.ticket); }  // also of those that are stopped while they wait
    void await_resume() const {
      Until::await_resume();
      condition.semaphore->free--;
    }
  };
  Permit Wait() {
    queue.push_back(++last);
    return Permit(Turn{this, last});
  }

 private:
  int free;
  int64_t last = 0;
  std::vector<int64_t> queue;
};
