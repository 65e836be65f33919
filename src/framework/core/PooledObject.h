// PooledObject.h: lets a template keep a pool of its copies, and lets each copy return to it.
//
//   Spark* spark = sparkTemplate->GetPooledInstance<Spark>();   // Spark derives from PooledObject
//   spark->ReturnToPool();
#pragma once
#include "engine/scene/Pool.h"

class PooledObject : public Component {
  FIELDS(PooledObject)
  Ref<::Pool> Pool;  // the pool to which this copy belongs

  // Called on a template: its pool, with at least `cacheNum` copies. The pool survives changes of scene.
  ::Pool* GetPool(int cacheNum = 1) const;
  template <class T>
  T* GetPooledInstance() const {
    return static_cast<T*>(Spawn());
  }
  // Destroys the copy if its pool doesn't exist any more.
  virtual void ReturnToPool();

 private:
  PooledObject* Spawn() const;
};
