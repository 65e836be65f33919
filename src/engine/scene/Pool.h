// Pool.h: objects that are used again instead of made anew. A pool keeps the instances of any number of templates.
//
//   Object* ball = pool->Spawn(ballTemplate, position);   // has woken and is enabled when this returns
//   pool->Despawn(ball);
#pragma once
#include "engine/scene/Component.h"

class Pool : public Component {
  FIELDS(Pool)

  // A free instance of the template, or a new one, at the template's local placement below the parent (or else below
  // this pool), or else at a place and angle in the world. Its OnEnable has run when this returns.
  Object* Spawn(const Object* original, Object* parent = nullptr);
  Object* Spawn(const Object* original, Vec3 position, float angle = 0, Object* parent = nullptr);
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

  // Has so many instances of the template ready or spawned, at least.
  void Prepare(const Object* original, int count);

  // Switches it off and keeps it for later, below this pool. Does nothing with one that is switched off already, be it
  // because it is back.
  void Despawn(Object* object);
  // Also those that were only switched off.
  void DespawnAll();
  void Awake() override;
  // In the order in which they were spawned.
  std::vector<Object*> Spawned() const;

 private:
  Object* Take(const Object* original, Object* parent);
  bool TakeBack(Handle returned);
  struct Instance {
    Handle original;
    Ref<Object> object;
  };
  std::vector<Instance> spawned;
  std::vector<Instance> idle;
};

namespace Pools {
// The pool on the child of this name; both are made when missing.
Pool* Create(std::string_view name, Object* parent);
// The pool on an object of this name, wherever it is; none when missing.
Pool* Find(std::string_view name);
}  // namespace Pools
