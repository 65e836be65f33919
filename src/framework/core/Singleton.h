// Singleton.h: managers that exist once, and are reached from anywhere as `GameData::I->…`. There are three kinds:
//
//   SingletonMono        a component that its first use finds in the scenes, or else creates
//   ManualSingletonMono  a component that stands in a scene, and registers itself when it wakes. Its use never creates it.
//   Singleton            a plain object that its first use creates
//
// While the game shuts down, no SingletonMono is created. One with another base class than Component names that class:
// SingletonMono<ShopBar, BaseUIComp>.
//
// `I` isn't a pointer, but looks anew each time. `if (X::I)` asks whether there is a manager, and `X::I->` throws if there
// is none.
#pragma once
#include "engine/scene/Component.h"

// The first active component of this type in the loaded scenes. If there is none, `add` creates it on a new object. Null
// while the game shuts down.
Component* FindOrAdd(const TypeInfo& type, Component* (*add)(Object* object));

template <class T>
struct InstanceOf {
  T* Get() const { return T::FindInstance(); }
  explicit operator bool() const { return Get() != nullptr; }
  operator T*() const { return Get(); }
  T& operator*() const { return *operator->(); }
  T* operator->() const {
    T* instance = Get();
    if (!instance) throw MissingReference(PrettyTypeName<T>());
    return instance;
  }
};

template <class T, class Base = Component>
class SingletonMono : public Base {
 public:
  static constexpr InstanceOf<T> I{};

  // Is there one already? Doesn't create any.
  static bool IsInstanceValid() { return singleton.Get() != nullptr; }

  static T* FindInstance() {
    if (T* found = singleton) return found;
    singleton = static_cast<T*>(FindOrAdd(T::StaticType(), [](Object* object) -> Component* { return object->Add<T>(); }));
    return singleton;
  }

 private:
  static inline Ref<T> singleton;
};

template <class T>
class ManualSingletonMono : public Component {
 public:
  static constexpr InstanceOf<T> I{};
  static bool IsInstanceValid() { return FindInstance() != nullptr; }
  static T* FindInstance() { return singleton; }

  // A manager that has an Awake or OnDestroy of its own must call these first.
  void Awake() override {
    if (!singleton) singleton = static_cast<T*>(this);
  }
  void OnDestroy() override {
    if (singleton.Get() == static_cast<T*>(this)) singleton = nullptr;
  }

 private:
  static inline Ref<T> singleton;
};

template <class T>
class Singleton : public Tracked {
 public:
  static constexpr InstanceOf<T> I{};
  static T* FindInstance() {
    static T* singleton = new T();  // lives as long as the program
    return singleton;
  }
};
