/*
 * Checks that a pool hands out the same instances again, and that one whose pool is gone is
 * destroyed when it should return.
 */
#include <gtest/gtest.h>

#include "engine/core/Engine.h"
#include "framework/core/PooledObject.h"

struct Spark : PooledObject {
  FIELDS(Spark)
};
FIELDS_OF(Spark)

TEST(PooledObject, FindsItsWayBack) {
  Object* original = Object::CreateTemplate("Spark");
  Pool* pool = original->Add<Spark>()->GetPool(3);
  EXPECT_EQ(pool->object->ChildCount(), 3);
  Spark* first = original->Get<Spark>()->GetPooledInstance<Spark>();
  Ref<Spark> second = original->Get<Spark>()->GetPooledInstance<Spark>();
  EXPECT_EQ(pool->object->ChildCount(), 3);
  first->ReturnToPool();
  EXPECT_FALSE(first->ActiveInTree());
  EXPECT_EQ(original->Get<Spark>()->GetPooledInstance<Spark>(), first);

  // Taken out from under the pool's object first, or it would be destroyed along with it.
  second->object->SetParent(nullptr);
  DestroyNow(pool->object);
  second->ReturnToPool();  // nowhere to go
  Engine::Frame(0.01f);
  EXPECT_FALSE(second);
}
