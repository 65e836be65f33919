// Singleton.h: managers that exist once and are reached from anywhere as `GameData::I->…`.
//
//   SingletonMono        found in the scenes or else created on first use; never created while the game shuts down. One
//                        of the interface is a SingletonMono<ShopBar, BaseUIComp>
//   ManualSingletonMono  stands in a scene; the first one to wake registers itself; never created on demand
//   Singleton            a plain object, made on first use
//
// `I` is not a pointer but asks anew each time: `if (X::I)` tells whether there is one, `X::I->` throws when there is none.
#pragma once
#include "engine/scene/Component.h"

// The first active one in the loaded scenes; else a new object gets one, unless the game shuts down.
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

  // Only looks: no search, no creation.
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

  // A manager with handlers of its own calls these first.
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
