// Task.h: the kind of coroutine that can give a value, and that ends only by itself or with the object whose method it is.
// Routine.h compares it with routines, and shows how to write both.
#pragma once
#include <memory>
#include <optional>
#include <stdexcept>
#include <utility>
#include <vector>

#include "engine/routines/Coroutine.h"

// `co_await task` throws this when the task was stopped because its object has been destroyed.
struct Stopped : std::runtime_error {
  Stopped() : std::runtime_error("the object of a task is gone") {}
};

struct TaskPromise : Coroutine {
  bool done = false;
  bool watched = false;  // Somebody awaits or has awaited this task, and so hears of its error. Otherwise the error is logged.
  int holders = 0;       // how many Task values refer to this; the last one frees it
  std::vector<Handle> awaiters;

  std::suspend_never initial_suspend() noexcept { return {}; }
  struct End {
    TaskPromise* promise;
    bool await_ready() noexcept { return false; }
    void await_suspend(std::coroutine_handle<>) noexcept { promise->Finish(); }
    void await_resume() noexcept {}
  };
  End final_suspend() noexcept { return {this}; }
  void unhandled_exception() { error = std::current_exception(); }
  void Resume() override { WhatGoesOn().resume(); }
  std::coroutine_handle<> Abandon() override;
  // Lets the awaiters go on, and frees this if no Task refers to it any more.
  void Finish();
  // One Task value fewer refers to this.
  void Release();
};

// What a task gives back at once, while it still runs. Copies refer to the same task; dropping them doesn't stop it.
template <class T = void>
class Task {
 public:
  struct promise_type;

  Task() = default;
  Task(const Task& other) : promise(other.promise) {
    if (promise) promise->holders++;
  }
  Task(Task&& other) noexcept : promise(std::exchange(other.promise, nullptr)) {}
  Task& operator=(Task other) noexcept {
    std::swap(promise, other.promise);
    return *this;
  }
  ~Task() {
    if (promise) promise->Release();
  }

  bool Done() const { return !promise || promise->done; }

  // From here on: what the compiler asks for.
  struct ValuePromise : TaskPromise {
    std::optional<std::conditional_t<std::is_void_v<T>, char, T>> value;
    template <class U>
    void return_value(U&& result) {
      value.emplace(std::forward<U>(result));
    }
  };
  struct VoidPromise : TaskPromise {
    void return_void() {}
  };
  struct promise_type : std::conditional_t<std::is_void_v<T>, VoidPromise, ValuePromise> {
    promise_type() { this->handle = std::coroutine_handle<promise_type>::from_promise(*this); }
    template <class F, class... Rest>
    explicit promise_type(F& first, Rest&...) : promise_type() {
      this->TakeSelf(first);
    }
    Task get_return_object() { return Task(this); }
  };

  // The value of `co_await task` is what the task has returned. What it has thrown is thrown here, too.
  struct Awaiter {
    promise_type* task;
    bool await_ready() const { return !task || task->done; }
    template <class P>
    void await_suspend(std::coroutine_handle<P> outer) {
      task->awaiters.push_back(outer.promise().GetHandle());
    }
    T await_resume() const {
      if (task && task->error) std::rethrow_exception(task->error);
      if constexpr (!std::is_void_v<T>) {
        if (!task) throw Stopped();
        return *task->value;
      }
    }
  };
  Awaiter operator co_await() const {
    if (promise) promise->watched = true;
    return {promise};
  }

 private:
  explicit Task(promise_type* promise) : promise(promise) { promise->holders = 1; }
  promise_type* promise = nullptr;
};

template <class T, class... P>
struct std::coroutine_traits<Task<T>, P...> {
  static_assert(TAKES_VALUES<P...>, "tasks take their parameters by value");
  using promise_type = typename Task<T>::promise_type;
};
