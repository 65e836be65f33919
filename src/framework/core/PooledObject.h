// PooledObject.h: makes a template pool its own instances, and an instance find its way back.
//
//   Spark* spark = sparkTemplate->GetPooledInstance<Spark>();   // Spark derives from PooledObject
//   spark->ReturnToPool();
#pragma once
#include "engine/scene/Pool.h"

class PooledObject : public Component {
  FIELDS(PooledObject)
  Ref<::Pool> Pool;  // that an instance belongs to

  // On a template: its pool, which survives changes of scene, with so many instances at least.
  ::Pool* GetPool(int cacheNum = 1) const;
  template <class T>
  T* GetPooledInstance() const {
    return static_cast<T*>(Spawn());
  }
  // Destroys it when its pool is gone.
  virtual void ReturnToPool();

 private:
  PooledObject* Spawn() const;
};
