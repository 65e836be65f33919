// Pool.h: keeps objects that are needed often, such as balls and sparks, and uses them again instead of making new ones.
//
//   Pool* pool = Pools::Create("Balls", level);
//   Object* ball = pool->Spawn(ballTemplate, position);
//   pool->Despawn(ball);                                  // switched off, and kept for the next Spawn
//
// One pool can keep instances of many templates. A component of a pooled object sees each use as OnEnable and OnDisable; it
// wakes only the first time, and its fields keep the values of the last use.
#pragma once
#include "engine/scene/Component.h"

class Pool : public Component {
  FIELDS(Pool)

  // Gives an unused instance of the template, or a new one. OnEnable has run when this returns. The instance lies below the
  // parent, or below this pool, and has the template's placement.
  Object* Spawn(const Object* original, Object* parent = nullptr);
  // The same at a place in the world; the angle is in degrees.
  Object* Spawn(const Object* original, Vec3 position, float angle = 0, Object* parent = nullptr);
  // The same for a component of the template; gives that of the instance.
  template <class T>
  T* Spawn(const T* original, Object* parent = nullptr) {
    return Spawn(original->object, parent)->template Get<T>();
  }
  template <class T>
  T* Spawn(const T* original, Vec3 position, float angle = 0, Object* parent = nullptr) {
    return Spawn(original->object, position, angle, parent)->template Get<T>();
  }
  template <class T>
  auto Spawn(const Ref<T>& original, Object* parent = nullptr) {
    return Spawn(&*original, parent);
  }
  template <class T>
  auto Spawn(const Ref<T>& original, Vec3 position, float angle = 0, Object* parent = nullptr) {
    return Spawn(&*original, position, angle, parent);
  }

  // Makes instances in advance, until this pool has at least `count` of the template, used or not.
  void Prepare(const Object* original, int count);

  // Switches the object off and keeps it for later. An object that is switched off already is left alone, so a second call
  // does nothing.
  void Despawn(Object* object);
  // Takes back all instances, also those that are switched off.
  void DespawnAll();
  // The instances in use, in the order in which they were spawned.
  std::vector<Object*> Spawned() const;

  void Awake() override;

 private:
  struct Instance {
    Handle original;
    Ref<Object> object;
  };
  Object* Take(const Object* original, Object* parent);
  bool TakeBack(Handle returned);

  std::vector<Instance> spawned;
  std::vector<Instance> idle;
};

namespace Pools {
// The pool on the parent's child of this name. Child and pool are made if they are missing.
Pool* Create(std::string_view name, Object* parent);
// The pool on an object of this name, wherever that is. Null when there is none.
Pool* Find(std::string_view name);
}  // namespace Pools
