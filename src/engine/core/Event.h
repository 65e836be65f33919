// Event.h: how one part of the game tells others that something has happened.
//
// An Event calls any number of handlers, an Action is a single callback that is handed to somebody. Neither of them ever
// calls an object that has been destroyed, so nobody has to unsubscribe before the end.
//
//   static inline constinit Event<int, int> OnCoinChanged;    // GameData, which owns the balance, declares the event,
//   OnCoinChanged(balanceBefore, balance);                    // and raises it by calling it
//
//   GameData::OnCoinChanged.Add(this, &CoinBar::OnCoinChanged);     // calls it as long as this object lives
//   Listen(GameData::OnCoinChanged, &CoinBar::OnCoinChanged);       // in a component's OnEnable: until it is disabled
#pragma once
#include <algorithm>
#include <array>
#include <cassert>
#include <cstring>
#include <functional>
#include <vector>

#include "engine/core/Ref.h"

// Logs the exception that is being handled now; `where` names the code that threw it, as in "an event handler".
void ReportError(const char* where) noexcept;

// Runs a piece of game code and gives true. If it throws, the error is logged, nothing else is harmed, and this gives false.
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

// A handler is an object and one of its methods, or a plain function. Handlers run at once, in the order in which they
// were added. What was added twice is called twice. While the event is being raised, handlers may add and remove others:
// a removed one is not called any more, an added one waits for the next raise.
//
// The event must live until all its handlers have returned. The event of a component does, even if a handler destroys the component.
template <class... Args>
class Event {
 public:
  constexpr Event() = default;
  ~Event() { assert(runningRaises == 0); }
  Event(const Event&) = delete;
  Event& operator=(const Event&) = delete;

  // Raises the event. An error in one handler is logged, and the others are called all the same.
  void operator()(Args... args) {
    const size_t countBefore = handlers.size();
    runningRaises++;
    for (size_t i = 0; i < countBefore; i++) {
      Handler handler = handlers[i];  // a copy, since the list may grow and move while the handler runs
      if (!handler.Lives()) {
        MarkRemoved(handlers[i]);
        continue;
      }
      Tracked* owner = RefTable::Find(handler.owner);
      Guarded("an event handler", [&] { handler.call(owner, handler.method, args...); });
    }
    runningRaises--;
    EraseRemoved();
  }

  // The method takes either all arguments of the event or none. The handler ends when its owner is destroyed, and also when
  // `until` is, if that is given.
  template <class T, class C, class R, class... P>
  void Add(T* owner, R (C::*method)(P...), const Tracked* until = nullptr) {
    Handler handler = MakeHandler(owner, method);
    if (until) handler.until = until->GetHandle();
    handler.call = [](Tracked* owner, const MethodBytes& bytes, Args... args) {
      R (C::*method)(P...);
      std::memcpy(&method, &bytes, sizeof method);
      C* object = static_cast<C*>(static_cast<T*>(owner));
      if constexpr (sizeof...(P) == 0) (object->*method)();
      else (object->*method)(args...);
    };
    Append(handler);
  }
  void Add(void (*function)(Args...)) {
    Handler handler = MakeHandler(function);
    handler.call = [](Tracked*, const MethodBytes& bytes, Args... args) {
      void (*function)(Args...);
      std::memcpy(&function, &bytes, sizeof function);
      function(args...);
    };
    Append(handler);
  }

  // Removes the first handler that is equal; does nothing if there is none.
  template <class T, class C, class R, class... P>
  void Remove(T* owner, R (C::*method)(P...)) {
    RemoveFirst(MakeHandler(owner, method));
  }
  void Remove(void (*function)(Args...)) { RemoveFirst(MakeHandler(function)); }

  // For an owner that may have added the method before: afterwards it is called once, as the last one.
  template <class T, class M>
  void AddOnce(T* owner, M method) {
    Remove(owner, method);
    Add(owner, method);
  }

  void Clear() {
    for (Handler& handler : handlers) MarkRemoved(handler);
    EraseRemoved();
  }
  bool Empty() const {
    return std::none_of(handlers.begin(), handlers.end(), [](const Handler& handler) { return handler.Lives(); });
  }

 private:
  // Handlers of all classes lie in one list, and Remove has to compare them. So each keeps its method as bytes, beside a
  // function that knows the true type.
  using MethodBytes = std::array<char, 16>;
  struct Handler {
    Handle owner;  // empty for a plain function
    Handle until;  // empty if only the owner counts
    MethodBytes method{};
    void (*call)(Tracked* owner, const MethodBytes& method, Args...) = nullptr;  // none once it has been removed

    bool Lives() const { return call && IsEmptyOrAlive(owner) && IsEmptyOrAlive(until); }
    static bool IsEmptyOrAlive(Handle handle) { return handle == Handle() || RefTable::Find(handle); }
  };

  template <class T, class M>
  static Handler MakeHandler(T* owner, M method) {
    static_assert(sizeof(M) <= sizeof(MethodBytes));
    Handler handler;
    handler.owner = owner->GetHandle();
    std::memcpy(&handler.method, &method, sizeof method);
    return handler;
  }
  static Handler MakeHandler(void (*function)(Args...)) {
    Handler handler;
    std::memcpy(&handler.method, &function, sizeof function);
    return handler;
  }

  // An event that is never raised would collect handlers of destroyed owners. They are dropped here, before the list grows.
  void Append(const Handler& handler) {
    const bool isFull = handlers.size() == handlers.capacity();
    if (isFull && runningRaises == 0) {
      std::erase_if(handlers, [](const Handler& each) { return !each.Lives(); });
      handlers.reserve(std::max<size_t>(4, handlers.size() * 2));
    }
    handlers.push_back(handler);
  }
  void RemoveFirst(const Handler& wanted) {
    for (Handler& handler : handlers) {
      if (!handler.Lives() || handler.owner != wanted.owner || handler.method != wanted.method) continue;
      MarkRemoved(handler);
      break;
    }
    EraseRemoved();
  }

  // While the event is being raised, the list must not shrink: removed handlers are marked first, and erased when it is over.
  void MarkRemoved(Handler& handler) {
    handler.call = nullptr;
    hasRemoved = true;
  }
  void EraseRemoved() {
    if (!hasRemoved || runningRaises > 0) return;
    hasRemoved = false;
    std::erase_if(handlers, [](const Handler& handler) { return !handler.call; });
  }

  std::vector<Handler> handlers;
  int runningRaises = 0;  // more than one when a handler raises the same event again
  bool hasRemoved = false;
};

// A lambda and the object to which it belongs; made by Do, taken by Action.
template <class F>
struct [[nodiscard]] OwnedCall {
  const Tracked* owner;
  F call;
};

// Do(this, [=] { … }): a callback that does nothing once `this` has been destroyed.
template <class F>
OwnedCall<F> Do(const Tracked* owner, F call) {
  return {owner, std::move(call)};
}

// One callback, for "call me when you are done". It can be empty; calling an empty one does nothing.
//
//   void LoadPicture(std::string address, Action<Picture> onLoaded);
//
//   LoadPicture(address, {this, &Avatar::Show});                             // an object and its method
//   LoadPicture(address, Do(this, [=](Picture picture) { Show(picture); })); // a lambda that belongs to an object
//   LoadPicture(address, [](Picture picture) { Keep(picture); });            // a lambda that captures nothing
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

  // True if a callback was given, even if its owner has been destroyed since.
  explicit operator bool() const { return bool(call); }

  // Does nothing once the owner has been destroyed. An error in the callback is logged and goes no further.
  void operator()(Args... args) const {
    if (!call) return;
    Action copy = *this;  // the callback may replace the very action that is running
    copy.CallInPlace(args...);
  }
  // Saves the copy. Only for callers that keep this action unchanged while it runs.
  void CallInPlace(Args... args) const {
    const bool isOwnerGone = owner != Handle() && !RefTable::Find(owner);
    if (!call || isOwnerGone) return;
    Guarded("an action", [&] { call(args...); });
  }

 private:
  Handle owner;  // empty for a lambda that captures nothing
  std::function<void(Args...)> call;
};
