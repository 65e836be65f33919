// Worker.h: long work beside the game, such as unpacking and decoding, while the frames go on.
//
//   std::string text = co_await OnWorker([](const std::string& packed) { return Gzip::Unpack(packed).value_or(""); }, bytes);
//
// The function runs on another thread, so it must not touch objects, managers or resources. It captures nothing. It gets copies
// of the values that are named behind it, here `bytes`, and gives a value back. If it throws, the error is thrown by co_await. If
// the routine or task that waits has been stopped by then, the result is dropped.
#pragma once
#include <atomic>

#include "engine/routines/Routine.h"

namespace Worker {
// Runs the work on one of a few threads. Work that comes first begins first. Any thread may call this. If the work throws, the error is
// logged.
void Run(std::function<void()> work);
// Waits until all work is done. Tests do so before each frame, so that they play alike on every machine.
void Finish();
}  // namespace Worker

// What OnWorker gives: work that has begun, for co_await.
template <class R>
class [[nodiscard]] WorkerResult {
 public:
  template <class F>
  explicit WorkerResult(F work) : state(std::make_shared<State>()) {
    Worker::Run([state = state, work = std::move(work)] {
      try {
        if constexpr (std::is_void_v<R>) work();
        else state->value.emplace(work());
      } catch (...) {
        state->error = std::current_exception();
      }
      state->done = true;
    });
  }
  bool Done() const { return state->done; }

  bool await_ready() const { return false; }
  template <class P>
  void await_suspend(std::coroutine_handle<P> handle) {
    handle.promise().Wait(WaitFor::Done(*this));
  }
  R await_resume() const {
    if (state->error) std::rethrow_exception(state->error);
    if constexpr (!std::is_void_v<R>) return std::move(*state->value);
  }

 private:
  // Shared with the other thread, which may still need it when nobody waits any more.
  struct State {
    std::atomic<bool> done = false;
    std::optional<std::conditional_t<std::is_void_v<R>, char, R>> value;
    std::exception_ptr error;
  };
  std::shared_ptr<State> state;
};

template <class F, class... A>
auto OnWorker(F work, const A&... values) {
  static_assert(std::is_trivially_copyable_v<F>, "name the values behind the function: this compiler frees captured ones twice");
  return WorkerResult<std::invoke_result_t<F, const A&...>>([work, values...] { return work(values...); });
}
