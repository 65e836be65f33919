// Ref.h: references that know when their target has been destroyed.
//
// Objects of the game come and go, and a plain pointer to a destroyed one would crash. A Ref reads as "none" instead:
//
//   Ref<Button> button;                   // a field that points to another component
//   if (button) button->SetEnabled(true);
//   button->SetEnabled(true);             // throws MissingReference if there is no button any more
//
// All of this works on the main thread only.
#pragma once
#include <concepts>
#include <cstdint>
#include <stdexcept>
#include <type_traits>
#include <vector>

// What a reference stores: a slot in RefTable, and how often that slot had been given back when the target took it. An
// empty handle refers to nothing.
struct Handle {
  uint32_t slot = 0;
  uint32_t generation = 0;
  constexpr bool operator==(const Handle&) const = default;
};

// Base of everything that a Ref can point to: objects, components, managers, running routines.
class Tracked {
 public:
  Tracked();
  virtual ~Tracked();
  Tracked(const Tracked&) = delete;
  Tracked& operator=(const Tracked&) = delete;

  // Once the target is gone, this is a handle that never finds anything.
  Handle GetHandle() const { return handle; }
  // Makes every reference to this read as none, before the destructor would. Calling it again does nothing.
  void Forget();

 private:
  Handle handle;
};

// Knows where each living Tracked is. A slot is used again after its target's end, with the next generation. So old handles
// find nothing, rather than the slot's new target.
struct RefTable {
  struct Slot {
    Tracked* target;
    uint32_t generation;
  };
  static std::vector<Slot>& Slots() { return slots; }
  // Null when the target has been destroyed.
  static Tracked* Find(Handle handle) {
    const Slot& slot = slots[handle.slot];
    return slot.generation == handle.generation ? slot.target : nullptr;
  }

 private:
  static inline std::vector<Slot> slots = std::vector<Slot>(1);  // the first slot stays empty, for empty handles
};

// Thrown when a reference without a target is used.
struct MissingReference : std::runtime_error {
  explicit MissingReference(const char* prettyTypeName);
};

// The compiler's text for a type, which may be only declared, as in "… [with T = Button]". TypeNameOf (ValueType.h) takes the
// bare name out of it.
template <class T>
constexpr const char* PrettyTypeName() {
  return __PRETTY_FUNCTION__;
}

template <class T>
class Ref {
 public:
  constexpr Ref() = default;
  constexpr Ref(std::nullptr_t) {}
  Ref(const T* target) : handle(target ? target->GetHandle() : Handle()) {}
  template <class U>
    requires(!std::same_as<U, T> && std::convertible_to<U*, T*>)
  Ref(const Ref<U>& other) : handle(other.GetHandle()) {}
  // The caller knows that the handle belongs to a T.
  static Ref FromHandle(Handle handle) {
    Ref ref;
    ref.handle = handle;
    return ref;
  }

  // Null when there is no target (any more). The operators -> and * throw MissingReference instead.
  T* Get() const { return static_cast<T*>(RefTable::Find(handle)); }
  operator T*() const { return Get(); }
  T* operator->() const {
    Tracked* target = RefTable::Find(handle);
    if (!target) throw MissingReference(PrettyTypeName<T>());
    return static_cast<T*>(target);
  }
  T& operator*() const { return *operator->(); }
  // Works even where T is only declared.
  explicit operator bool() const { return RefTable::Find(handle) != nullptr; }
  Handle GetHandle() const { return handle; }

 private:
  Handle handle;
};
