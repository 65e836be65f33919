// Semaphore.h: lets only a few tasks do something at the same time. The others wait, and the one that has waited longest comes next.
//
//   Semaphore downloads{6};                                     // in the object to which the tasks belong
//
//   const Semaphore::Permit permit = co_await downloads.Wait();
//   …                                                           // at most six tasks are here at the same time
//
// The permit is given back at the end of the scope, even if the task fails or is stopped.
#pragma once
#include "engine/routines/Routine.h"

class Semaphore {
  // Shared with permits and waiting tasks, since these may outlive the semaphore.
  struct State {
    int freePermits = 0;
    int64_t lastTicket = 0;
    std::vector<int64_t> queue;  // a ticket for each task that waits
  };
  struct IsNext {
    State* state;
    int64_t ticket;
    bool operator()() const { return state->freePermits > 0 && state->queue.front() == ticket; }
  };

 public:
  class [[nodiscard]] Permit {
   public:
    explicit Permit(std::shared_ptr<State> state) : state(std::move(state)) {}
    Permit(Permit&& other) noexcept = default;
    ~Permit() {
      if (state) state->freePermits++;
    }

   private:
    std::shared_ptr<State> state;  // none once the permit has moved elsewhere
  };

  // What co_await needs. A task that is stopped while it waits leaves the queue.
  class [[nodiscard]] Turn : public Until<IsNext> {
   public:
    explicit Turn(const std::shared_ptr<State>& state) : Until(IsNext{state.get(), ++state->lastTicket}), state(state) {
      state->queue.push_back(condition.ticket);
    }
    Turn(const Turn&) = delete;
    ~Turn() { std::erase(state->queue, condition.ticket); }
    Permit await_resume() const {
      Until::await_resume();
      state->freePermits--;
      return Permit(state);
    }

   private:
    std::shared_ptr<State> state;
  };

  explicit Semaphore(int permits) {
    assert(permits > 0);
    state->freePermits = permits;
  }
  Turn Wait() { return Turn(state); }

 private:
  std::shared_ptr<State> state = std::make_shared<State>();
};
