/*
 * Checks two kinds of singletons: one that is looked up and, if there is none, created on first
 * use, and one that has to be placed by hand.
 */
#include <gtest/gtest.h>

#include "framework/core/Singleton.h"

struct OnDemand : SingletonMono<OnDemand> {
  FIELDS(OnDemand)
};
FIELDS_OF(OnDemand)
struct FromScene : ManualSingletonMono<FromScene> {
  FIELDS(FromScene)
};
FIELDS_OF(FromScene)

TEST(Singleton, OnDemandOneIsFoundElseCreated) {
  EXPECT_FALSE(OnDemand::IsInstanceValid());
  Object* first = OnDemand::I->object;
  EXPECT_EQ(first->name, "[@OnDemand]");
  EXPECT_EQ(OnDemand::I->object, first);
  DestroyNow(first);
  EXPECT_FALSE(OnDemand::IsInstanceValid());
  OnDemand* placed = Object::Create("Placed")->Add<OnDemand>();
  EXPECT_EQ(OnDemand::I.Get(), placed);
}

TEST(Singleton, FirstToWakeHoldsThePlaceUntilItsEnd) {
  EXPECT_FALSE(FromScene::I);
  EXPECT_THROW(FromScene::I->object, MissingReference);
  FromScene* first = Object::Create("First")->Add<FromScene>();
  FromScene* second = Object::Create("Second")->Add<FromScene>();
  EXPECT_EQ(FromScene::I.Get(), first);
  DestroyNow(second->object);
  EXPECT_EQ(FromScene::I.Get(), first);
  DestroyNow(first->object);
  EXPECT_FALSE(FromScene::I);
}
