// Ref.h: safe references. A Ref reads as none once its target is destroyed.
#pragma once
#include <concepts>
#include <cstdint>
#include <stdexcept>
#include <type_traits>
#include <vector>

// A slot in the table of living things, and the generation that the slot had.
struct Handle {
  uint32_t slot = 0;
  uint32_t generation = 0;
  constexpr bool operator==(const Handle&) const = default;
};

// Base of everything that can be referred to safely: objects, components, managers, running routines.
// Lives on the main thread only.
class Tracked {
 public:
  Tracked();
  virtual ~Tracked();
  Tracked(const Tracked&) = delete;
  Tracked& operator=(const Tracked&) = delete;

  Handle GetHandle() const { return handle; }
  // From now on every reference to this reads as none.
  void Forget();

 private:
  Handle handle;
};

struct RefTable {
  struct Slot {
    Tracked* target;
    uint32_t generation;
  };
  static std::vector<Slot>& Slots() { return slots; }
  static Tracked* Find(Handle handle) {
    const Slot& slot = slots[handle.slot];
    return slot.generation == handle.generation ? slot.target : nullptr;
  }

 private:
  // Slot 0 stays empty: it is what an empty handle finds.
  static inline std::vector<Slot> slots = std::vector<Slot>(1);
};

// Thrown when a reference is used that has no target.
struct MissingReference : std::runtime_error {
  explicit MissingReference(const char* type);
};

// The name of a type that may be only declared, for messages and for look-ups by name.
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
  static Ref FromHandle(Handle handle) {
    Ref ref;
    ref.handle = handle;
    return ref;
  }

  T* Get() const { return static_cast<T*>(RefTable::Find(handle)); }
  T* operator->() const {
    Tracked* target = RefTable::Find(handle);
    if (!target) throw MissingReference(PrettyTypeName<T>());
    return static_cast<T*>(target);
  }
  T& operator*() const { return *operator->(); }
  operator T*() const { return Get(); }
  // Asks only whether there is one, so T need only be declared.
  explicit operator bool() const { return RefTable::Find(handle) != nullptr; }
  Handle GetHandle() const { return handle; }

 private:
  Handle handle;
};
