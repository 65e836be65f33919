// Event.h: events with many handlers, and actions with one. Both do nothing once their owner is gone.
#pragma once
#include <algorithm>
#include <array>
#include <cstring>
#include <functional>
#include <vector>

#include "engine/core/Ref.h"

// Logs the exception that is being handled; `where` names what was running.
void ReportError(const char* where) noexcept;

// Runs one piece of game code; an error ends it alone and is logged.
template <class F>
bool Guarded(const char* where, F&& call) noexcept {
  try {
    call();
    return true;
  } catch (...) {
    ReportError(where);
    return false;
  }
}

// Event: raised by calling it. Handlers run at once, in the order in which they were added. A handler is an
// object and its method, so adding it twice calls it twice, and removing then adding keeps one. A handler that
// is removed during a raise is not called any more; one that is added waits for the next raise. Handlers whose owner
// is gone end by themselves.
//
//   GameData::OnCoinChanged.Add(this, &CoinBar::Refresh);     as long as the owner lives
//   Listen(GameData::OnCoinChanged, &CoinBar::Refresh);       in a component: until it is disabled
template <class... Args>
class Event {
 public:
  constexpr Event() = default;
  Event(const Event&) = delete;
  Event& operator=(const Event&) = delete;

  // The method takes the event's arguments or none. The handler ends with its owner, and with `until` if that is given.
  template <class T, class C, class R, class... P>
  void Add(T* owner, R (C::*method)(P...), const Tracked* until = nullptr) {
    Handler handler = Make(owner, method);
    if (until) handler.until = until->GetHandle();
    handler.call = [](Tracked* target, const Method& bytes, Args... args) {
      R (C::*method)(P...);
      std::memcpy(&method, &bytes, sizeof method);
      C* object = static_cast<C*>(static_cast<T*>(target));
      if constexpr (sizeof...(P) == 0) (object->*method)();
      else (object->*method)(args...);
    };
    Append(handler);
  }
  void Add(void (*function)(Args...)) {
    Handler handler;
    std::memcpy(&handler.method, &function, sizeof function);
    handler.call = [](Tracked*, const Method& bytes, Args... args) {
      void (*function)(Args...);
      std::memcpy(&function, &bytes, sizeof function);
      function(args...);
    };
    Append(handler);
  }
  template <class T, class C, class R, class... P>
  void Remove(T* owner, R (C::*method)(P...)) {
    RemoveOne(Make(owner, method));
  }
  void Remove(void (*function)(Args...)) {
    Handler handler;
    std::memcpy(&handler.method, &function, sizeof function);
    RemoveOne(handler);
  }
  // Removes it wherever it stands, then adds it once at the end.
  template <class T, class M>
  void AddOnce(T* owner, M method) {
    Remove(owner, method);
    Add(owner, method);
  }
  void Clear() {
    for (Handler& handler : handlers) Drop(handler);
    Tidy();
  }
  bool Empty() const {
    for (const Handler& handler : handlers)
      if (handler.Lives()) return false;
    return true;
  }

  void operator()(Args... args) {
    size_t count = handlers.size();
    raising++;
    for (size_t i = 0; i < count; i++) {
      Handler handler = handlers[i];  // a copy: the list may grow while it runs
      if (!handler.Lives()) {
        Drop(handlers[i]);
        continue;
      }
      Tracked* target = RefTable::Find(handler.owner);
      Guarded("an event handler", [&] { handler.call(target, handler.method, args...); });
    }
    raising--;
    Tidy();
  }

 private:
  using Method = std::array<char, 16>;
  struct Handler {
    Handle owner, until;
    Method method{};
    void (*call)(Tracked*, const Method&, Args...) = nullptr;

    bool Lives() const {
      auto lives = [](Handle handle) { return handle == Handle() || RefTable::Find(handle); };
      return call && lives(owner) && lives(until);
    }
  };

  template <class T, class M>
  static Handler Make(T* owner, M method) {
    static_assert(sizeof(M) <= sizeof(Method));
    Handler handler;
    handler.owner = owner->GetHandle();
    std::memcpy(&handler.method, &method, sizeof method);
    return handler;
  }
  // Before the list grows, it lets go of those that have ended: an event that is seldom raised collects them.
  void Append(const Handler& handler) {
    if (!raising && handlers.size() == handlers.capacity()) {
      std::erase_if(handlers, [](const Handler& each) { return !each.Lives(); });
      handlers.reserve(std::max<size_t>(4, handlers.size() * 2));
    }
    handlers.push_back(handler);
  }
  void RemoveOne(const Handler& same) {
    for (Handler& handler : handlers) {
      if (!handler.Lives() || handler.owner != same.owner || handler.method != same.method) continue;
      Drop(handler);
      break;
    }
    Tidy();
  }
  void Drop(Handler& handler) {
    handler.call = nullptr;
    untidy = true;
  }
  void Tidy() {
    if (!untidy || raising) return;
    untidy = false;
    std::erase_if(handlers, [](const Handler& handler) { return !handler.call; });
  }

  std::vector<Handler> handlers;
  int raising = 0;
  bool untidy = false;
};

// A lambda and the object it belongs to; made by Do, taken by Action.
template <class F>
struct OwnedCall {
  const Tracked* owner;
  F call;
};

// Do(this, [=] { … }): a callback that does nothing once `this` is gone.
template <class F>
OwnedCall<F> Do(const Tracked* owner, F call) {
  return {owner, std::move(call)};
}

// Action: one callback. Made from an object and its method, from Do, or from a lambda that captures nothing.
template <class... Args>
class Action {
 public:
  Action() = default;
  Action(std::nullptr_t) {}
  template <class T, class C, class R, class... P>
  Action(T* owner, R (C::*method)(P...)) : owner(owner->GetHandle()) {
    call = [object = static_cast<C*>(owner), method](Args... args) {
      if constexpr (sizeof...(P) == 0) (object->*method)();
      else (object->*method)(args...);
    };
  }
  template <class F>
  Action(OwnedCall<F> made) : owner(made.owner->GetHandle()) {
    if constexpr (std::is_invocable_v<F, Args...>) call = std::move(made.call);
    else call = [f = std::move(made.call)](Args...) mutable { f(); };
  }
  template <class F>
    requires(std::is_convertible_v<F, void (*)(Args...)>)
  Action(F function) : call(static_cast<void (*)(Args...)>(function)) {}

  // Set, whether or not its owner still lives.
  explicit operator bool() const { return bool(call); }

  void operator()(Args... args) const {
    if (!call) return;
    Action running = *this;  // this one may be replaced while it runs
    running.CallInPlace(args...);
  }
  // Without the copy, for callers that see to it that the action is not replaced meanwhile.
  void CallInPlace(Args... args) const {
    if (!call || (owner != Handle() && !RefTable::Find(owner))) return;
    Guarded("an action", [&] { call(args...); });
  }

 private:
  Handle owner;
  std::function<void(Args...)> call;
};
