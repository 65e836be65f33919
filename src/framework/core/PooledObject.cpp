/*
 * Finds or creates a template's pool, and notes it in each spawned copy so that ReturnToPool can
 * give the copy back.
 */
#include "framework/core/PooledObject.h"

#include "engine/scene/Scene.h"

FIELDS_OF(PooledObject)

Pool* PooledObject::GetPool(int cacheNum) const {
  // Pools are found by name, so templates of the same name share one.
  std::string name = object->name + " Pool";
  ::Pool* pool = Pools::Find(name);
  if (!pool) {
    pool = Pools::Create(name, nullptr);
    Scene::Keep(pool->object);
  }
  pool->Prepare(object, cacheNum);
  return pool;
}

PooledObject* PooledObject::Spawn() const {
  ::Pool* pool = GetPool();
  auto* instance = pool->Spawn(object)->Get<PooledObject>();
  instance->Pool = pool;
  return instance;
}

void PooledObject::ReturnToPool() {
  if (Pool) Pool->Despawn(object);
  else Destroy(object);
}
